#pragma once

// Where those who hold some ranks of the arena end a season of the grade race.
void compareSeasons(int seed);

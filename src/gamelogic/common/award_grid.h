// Any number of awards in a popup, five in a row: <award_grid/> in a layout. It is as high as its rows; of more than
// two, half a row shows that there are more.
#pragma once
#include <vector>

#include "engine/list_view.h"
#include "gamebase/award.h"

void showAwardGrid(ListView& grid, const std::vector<Award>& awards);

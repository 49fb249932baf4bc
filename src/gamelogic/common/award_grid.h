// Any number of awards in a popup, five in a row: <award_grid/> in a layout. It is as high as its rows; of more than
// two, half a row shows that there are more.
#pragma once
#include <functional>
#include <vector>

#include "engine/list_view.h"
#include "gamebase/award.h"

using ShowAward = std::function<void(Node& cell, const Award& award)>;
void showNameless(Node& cell, const Award& award);

void showAwardGrid(ListView& grid, const std::vector<Award>& awards, ShowAward show = showNameless);

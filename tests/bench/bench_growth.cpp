// Long lists of gear use their cells again and again.
#include <set>

#include "bench.h"
#include "bench_game.h"
#include "drive/finder.h"
#include "drive/player_file.h"
#include "engine/list_view.h"
#include "gamecore/requests.h"
#include "gamelogic/inscriptions/screens.h"
#include "gamelogic/smelting/screens.h"

namespace {
// They are held, so that no new node can take the address of an old one.
void collect(Node& node, std::vector<Ref<Node>>& held, std::set<const Node*>& known) {
  if (known.insert(&node).second) held.emplace_back(&node);
  for (const auto& child : node.children()) collect(*child, held, known);
}

// From its second screenful to its end.
double nodesMadeByScrolling(int cells, std::string_view goods, void (*open)()) {
  BenchGame game;
  game.driver.enter("tests/players/veteran.json");
  layOver(game.driver.player(), parseJson(goods).value());
  g_SendRequest("GS_Game_Data_Req", json::object());
  game.driver.wait(0.2);
  open();
  game.driver.wait(0.5);
  auto& list = dynamic_cast<ListView&>(*findControl("list"));
  if (list.count() != cells) throw Failure("the list has " + numText(list.count()) + " cells");
  std::vector<Ref<Node>> held;
  std::set<const Node*> known;
  const auto scroll = [&](int from, int to) {
    for (int cell = from; cell < to; ++cell) {
      list.scrollToCell(cell);
      game.driver.frame();
      collect(list, held, known);
    }
    return known.size();
  };
  constexpr int screenful = 60;
  const size_t atFirst = scroll(0, screenful);
  return double(scroll(screenful, list.count()) - atFirst);
}
}  // namespace

FIGURE(scroll_200_inscriptions_new_nodes, "nodes") {
  return nodesMadeByScrolling(200, R"({"give": [[10, 4011, 99], [10, 4091, 100]]})", showMowenDecomposeWnd);
}

FIGURE(scroll_500_pieces_new_nodes, "nodes") {
  return nodesMadeByScrolling(500, R"({"give": [[4, 1020101, 250], [4, 1050101, 245]]})", showEuipSmeltWnd);
}

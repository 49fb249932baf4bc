/*
 * Measures how many messages a second go through the client's handler, the cost of making them
 * included. It first sets up the globals that stand behind the handler, then times batches of
 * 1000, and takes the globals down again.
 */
#include "bench.h"
#include "gamebase/game_state_machine.h"
#include "gamebase/message_table.h"
#include "gamebase/services.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/messages/ws_handler.h"

// Small messages packed and signed, then checked and handed to their answers.
FIGURE(messages_per_s, "1/s") {
  constexpr std::string_view secret = "0123456789abcdef0123456789abcdef";
  constexpr int count = 1000;
  mxGameStateMachine machine;
  g_GameStateMachine = &machine;
  // The packets below are signed with this same secret.
  g_Services.appsecret = secret;
  g_Self = std::make_unique<mxSelfRole>();
  g_GameData.set({});
  g_WsMsgHandler = std::make_unique<mxWsMsgHandler>();
  const int message = MSG_ID("GS_Exchange_Discount_Ack");
  const double milliseconds = millisecondsPer([&] {
    for (int i = 0; i < count; ++i) {
      const json::object record{{"DiscountList", {{{"MoneyType", 1}, {"State", i}}}}};
      g_WsMsgHandler->wsOnMessage(toText(makePacket(message, record, i, 1'700'000'000.25, secret)));
    }
  });
  g_WsMsgHandler.reset();
  g_GameData.reset();
  g_Self.reset();
  // The machine is a local, so the global must not point to it after the return.
  g_GameStateMachine = nullptr;
  // A batch that takes 20 ms gives 1000 / 20 * 1000 = 50000 messages a second.
  return count / milliseconds * 1000;
}

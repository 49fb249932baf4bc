// The chat under a stream of lines.
#include "bench.h"
#include "bench_game.h"
#include "engine/stage.h"
#include "gamebase/mem_mgr.h"
#include "gamebase/message_table.h"
#include "gamecore/social/chat_record.h"
#include "gamelogic/chat/screens.h"
#include "gamelogic/messages/answer_table.h"

namespace {
struct OpenChat : BenchGame {
  OpenChat() {
    driver.enter("tests/players/veteran.json");
    showChat();
    driver.wait(1);
  }
  // Of 200 characters, with faces.
  void receive() {
    std::string words = numText(++count);
    while (words.size() < 200) words += " rattan armour burns well #018";
    const ChatRecord line = textLine(EChatType::EWorld, {.RoleId = 9, .RoleName = "Ann"}, words.substr(0, 200), 0);
    runAnswer(*gameServerAnswers().find(MSG_ID("CS_Chat_Receive_Ntf")),
              json::object{{"ReceiveList", json::array{toJson(line)}}}, {});
  }
  int count = 0;
};
}  // namespace

// Received, laid out and drawn, without the renderer's own work.
FIGURE(chat_line_ms, "ms") {
  OpenChat chat;
  return medianFrame(300, [&] {
    chat.receive();
    stage().draw();
  });
}

// What 10,000 more lines cost once the channel is full.
FIGURE(chat_growth_kb, "KB") {
  OpenChat chat;
  for (int i = 0; i < 500; ++i) chat.receive();
  const int before = memoryInUseKb();
  for (int i = 0; i < 10'000; ++i) chat.receive();
  return memoryInUseKb() - before;
}

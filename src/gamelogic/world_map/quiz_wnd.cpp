// A scholar's questions, one after the other; he pays for the right answers at the end.
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamelogic/world_map/msg_world_map.h"
#include "gamelogic/world_map/parts.h"
#include "gamelogic/world_map/screens.h"

// Puts the questions of domain().AskInfo to the player one at a time and sends each choice to the
// server. refresh goes to the first question whose Select is still -1, and refreshQuestionInfo
// draws it. The answer to a choice only redraws, so the same question stays with its marks until
// the next button calls onNext. That moves on while a question is open and otherwise asks for the
// end, whose answer hides the window.
class qnWorldEventAskWnd : public Wnd<qnWorldEventAskWnd> {
 public:
  static constexpr WndTraits traits{.layout = "world_eventask", .keep = ERetainLevel::Lv2, .full = true};

  qnWorldEventAskWnd() {
    whileShown({Event_WorldEvent_Ask_Ack}, [this] { refreshQuestionInfo(); });
    whileShown({Event_WorldEvent_AskEnd_Ack}, [this] { hide(); });
  }

  void refresh() {
    // With every question answered firstOpen gives the size of the list, so the index is held to
    // the last one: 4 for five questions. The max keeps an empty list from wrapping below zero;
    // index 0 then finds no question.
    curIndex_ = std::min(firstOpen(), std::max<size_t>(questions().size(), 1) - 1);
    refreshQuestionInfo();
  }

 private:
  static const std::vector<WorldQuestion>& questions() { return domain().AskInfo.QuestionList; }
  static size_t firstOpen() {
    return size_t(std::ranges::find(questions(), -1, &WorldQuestion::Select) - questions().begin());
  }

  void refreshQuestionInfo() {
    const WorldQuestion* const question = curIndex_ < questions().size() ? &questions()[curIndex_] : nullptr;
    const WorldEventAskRow* const row = question ? mxWorldEventAskTable.getRecord(question->QuestionId) : nullptr;
    at("quiz").visible = row != nullptr;
    at("empty").visible = row == nullptr;
    btnNext_.setEnabled(question && question->Select != -1);
    if (!row) return;
    at<Label>("lbStep").setText(outOf(curIndex_ + 1, questions().size()));
    at<Label>("lbQuestion").setText(row->ask);
    int number = 0;
    for (const Text& option : {row->opt1, row->opt2, row->opt3, row->opt4}) refreshAnswer(++number, option, *question);
  }

  void refreshAnswer(int number, const Text& option, const WorldQuestion& question) {
    auto& answer = at<Button>("answer" + numText(number));
    answer.at<Label>("lbAnswer").setText(option);
    answer.at("right").visible = number == question.Right;
    answer.at("wrong").visible = number == question.Select && number != question.Right;
    answer.setSelected(number == question.Select);
    // The question is captured as a copy, so a tap judges by the Select of the last drawing. The
    // redraw after the server's answer brings the new one.
    answer.onTap([number, question] {
      if (question.Select == -1) GS_WorldEvent_Ask_Req(domain().AskInfo.NodeId, question.QuestionId, number);
    });
  }

  void onNext() { firstOpen() < questions().size() ? refresh() : GS_WorldEvent_AskEnd_Req(domain().AskInfo.NodeId); }

  Button& btnNext_ = button("btnNext", [this] { onNext(); });
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold}};
  size_t curIndex_ = 0;
};

void showWorldEventAskWnd() { openWnd<qnWorldEventAskWnd>(); }

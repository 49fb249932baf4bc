/*
 * Fills a single toast node, made at its first use, and leaves its timing to a chain of actions.
 */
#include "gamebase/bubble.h"

#include "engine/number_text.h"
#include "engine/stage.h"
#include "gamebase/layout.h"

qnBubble& g_Bubble = *new qnBubble;

void qnBubble::bubbleErrorCode(std::string_view text, int code, float wait, float hold) {
  bubbleMsg(text, numText(code), wait, hold);
}

void qnBubble::bubbleMsg(std::string_view text, std::string_view code, float wait, float hold) {
  if (!root_) root_ = LayoutReaderLoad("bubble");
  stage().overlay().addChild(root_, 10);
  root_->at<Label>("lbText").setText(std::string(text));
  auto& codeLabel = root_->at<Label>("lbCode");
  codeLabel.setText(std::string(code));
  codeLabel.visible = !code.empty();

  Node& toast = root_->at("toast");
  // A wait of 0.5 delays the toast; 0 or 2 shows it at once.
  const bool waits = wait > 0 && wait < 2;
  // The hide at the end of the previous chain would otherwise cut the new text short.
  toast.stopActions();
  toast.opacity = 0;
  toast.visible = !waits;
  toast.run(sequence({delay(waits ? wait : 0), show(), fadeTo(0.2f, 1), delay(hold), fadeTo(0.3f, 0), hide()}));
}

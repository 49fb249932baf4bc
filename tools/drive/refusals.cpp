/*
 * Counts refusals under the path of the control touched last, then passes each on to Effects.
 */
#include "refusals.h"

#include "engine/button.h"
#include "engine/number_text.h"
#include "practice/refusal.h"

void Refusals::afterTouch(std::string path, const Node& control) {
  const auto* const button = dynamic_cast<const Button*>(&control);
  // An empty path keeps refusals after a gray or disabled button from being counted.
  touched_ = button && (button->isGray() || !button->isEnabled()) ? "" : std::move(path);
}

void Refusals::toastError(const std::string& text, int code) {
  const bool isOfBadLine = code == ERefusal::NotSupported;
  if (!touched_.empty() && !isOfBadLine) ++counts[touched_ + ": " + text + " (" + numText(code) + ")"];
  Effects::toastError(text, code);
}

/*
 * Walks the tree of a window and writes a line for each fault, led by the path of names down to
 * the node. Reading judges labels by their text first and then by their layout, and buttons by
 * whether they have a deed. Reaching asks the stage which nodes lie at a few points of a button.
 * Both need a settled layout, so the public functions settle before they walk.
 */
#include "proofreader.h"

#include <algorithm>
#include <regex>

#include "engine/button.h"
#include "engine/files.h"
#include "engine/scroll_view.h"
#include "engine/stage.h"
#include "gamebase/language.h"
#include "gamebase/rich_label.h"
#include "gamebase/screen_fit.h"

namespace {
// An ellipsis that the text itself contains is no sign of cutting, so such a label passes.
bool isCutOff(const Label& label) {
  return label.lines().back().characters.find(U'…') != std::u32string::npos &&
         label.text().find("…") == label.text().npos;
}

// A word that is longer than its line ends where the line does.
bool breaksWord(const Label& label) {
  std::u32string text;
  for (std::string_view rest = label.text(); !rest.empty();) text += nextCharacter(rest);
  return std::ranges::adjacent_find(label.lines(), [&text](const TextLine& line, const TextLine& next) {
           // Chinese may break between any two characters, so a break counts only with characters
           // below 0x2e80 on both sides.
           const bool inWords = !line.characters.empty() && !next.characters.empty() &&
                                line.characters.back() < 0x2e80 && next.characters.front() < 0x2e80;
           // The joined lines occur in the text only if nothing stood between them: "won" and
           // "derful" are found in "wonderful", but "well" and "done" are not found in "well
           // done".
           return inWords && text.find(line.characters + next.characters) != text.npos;
         }) != label.lines().end();
}

// Lines that are higher than the room kept for them lie on what stands above and below.
bool outgrowsPlace(Label& label) {
  const float height = label.textSize().h, lines = float(label.lines().size());
  // The last line counts with its font size instead of its full height: three lines of 90 in all
  // at size 24 need 90 - 30 + 24 = 84, too much for a place of 80 even with 1 to spare. A place
  // without height sets no limit.
  return label.place().height > 0 && height - height / lines + label.drawnFontSize() > label.place().height + 1;
}

bool hasChinese(const Label& label) {
  return std::ranges::any_of(label.lines(), [](const TextLine& line) {
    return std::ranges::any_of(line.characters, [](char32_t c) { return c >= 0x4e00 && c <= 0x9fff; });
  });
}

// Keys begin with the name of their table: "hero.name.1001".
bool hasKey(const std::string& text) {
  static const std::regex dotted(R"(([A-Za-z]+)\.\w)");
  // In "hero.name.1001" the first match yields "hero", and the text is a key if a table of that
  // name exists. Other dotted words are passed over.
  for (std::sregex_iterator word(text.begin(), text.end(), dotted), end; word != end; ++word)
    if ((*word)[1] == "stringTable" || resourceExists("config/language/chinese/" + word->str(1) + ".json")) return true;
  return false;
}

// The letters without the air above and below them, in the label's own space.
Rect inkOf(Label& label) {
  const float air = label.drawnFontSize() * 0.3f, width = label.textSize().w;
  // At font size 20 the air is 6, so a label 40 high has ink from 6 to 34.
  return {(label.size.w - width) / 2, air, width, label.size.h - 2 * air};
}

bool liesIn(const Rect& ink, const Affine& space, Size room) {
  constexpr float slack = 3;
  // Two opposite corners are enough as long as the space is not rotated.
  return std::ranges::all_of(std::array{Vec2{ink.x, ink.y}, Vec2{ink.x + ink.w, ink.y + ink.h}}, [&](Vec2 corner) {
    const Vec2 at = space * corner;
    return at.x >= -slack && at.y >= -slack && at.x <= room.w + slack && at.y <= room.h + slack;
  });
}

Size screen() { return {g_Layout.FRAME_WIDTH, g_Layout.FRAME_HEIGHT}; }

// What is pinned may stand out of its box, and what scrolls out of its view.
const char* overrun(Node& text, const Rect& ink) {
  Affine space;
  bool flows = true;
  // Climbs towards the root while space turns the text's coordinates into those of the parent just
  // reached. A parent that clips, or a node in motion, ends the check without a fault.
  for (Node* node = &text; node->parent(); node = node->parent()) {
    if (node->parent()->clips || node->isRunning()) return nullptr;
    space = node->toParent() * space;
    auto* const box = dynamic_cast<Box*>(node->parent());
    // Once a node is pinned or its parent is no Box, flows stays false for all boxes further up,
    // and only the screen is left as a limit.
    flows = flows && box && !node->place().isPinned();
    const bool isSeen = box && (box->ground() || box->touchable);
    if (flows && isSeen && !liesIn(ink, space, box->size)) return "leaves its box";
  }
  return liesIn(ink, text.toWorld(), screen()) ? nullptr : "leaves the screen";
}

bool hasForeignPoint(const std::string& text) {
  static const std::regex percentage(R"(\d\.\d+ ?%)");
  // Where digits are not grouped by commas, "12.5%" is reported.
  return getLanguageDigitGroupMark() != "," && std::regex_search(text, percentage);
}

// French keeps its marks at a distance, with a blank that never breaks. What players say in English has colons too.
bool hasForeignMark(const std::string& text) {
  static const std::regex mark(R"( [:;!?%]|\d%)");
  // The pattern has an ordinary blank, so " !" is reported while a no-break space before the mark
  // passes; "50%" is reported too.
  return getLanguageDigitGroupMark() == "\u00a0" && std::regex_search(text, mark);
}

bool countsWithX(const std::string& text) {
  // The x must open the text or follow a blank: "x3" and "Gold x 3" match, "max3" does not.
  static const std::regex times(R"((^|\s)x ?\d)");
  return std::regex_search(text, times);
}

// Gives the first fault only, so a label gets one line at most; nullptr means that none was found.
const char* faultOf(Label& label) {
  const std::string& text = label.text();
  if (hasKey(text)) return "shows a key";
  if (text.find("%s") != text.npos || text.find("%d") != text.npos || text.find("{s}") != text.npos)
    return "shows a placeholder";
  if (!isLanguageZh() && hasChinese(label)) return "is not translated";
  if (hasForeignPoint(text)) return "has a point for a comma";
  if (hasForeignMark(text)) return "has marks of another language";
  if (countsWithX(text)) return "counts with the letter x";
  if (isCutOff(label)) return "is cut off";
  if (breaksWord(label)) return "breaks a word";
  if (outgrowsPlace(label)) return "is higher than its place";
  return overrun(label, inkOf(label));
}

// Without a face of its own it is no button to the eye, such as the portrait of somebody who has no card.
bool looksLikeMore(const Button& button) {
  return button.ground() && button.touchable && button.isEnabled() && !button.hasDeed();
}

void read(Node& node, const std::string& above, std::vector<std::string>& faults) {
  // A hidden or fully transparent node takes its whole subtree out of the reading.
  if (!node.visible || node.opacity <= 0) return;
  const std::string path = node.name.empty() ? above : above + "/" + node.name;
  if (auto* const label = dynamic_cast<Label*>(&node); label && !label->text().empty())
    if (const char* const fault = faultOf(*label)) faults.push_back(path + " \"" + label->text() + "\" " + fault);
  if (auto* const rich = dynamic_cast<RichLabel*>(&node))
    if (const char* const fault = overrun(*rich, {0, rich->size.h / 2, rich->textSize().w, 0}))
      faults.push_back(path + " " + fault);
  if (const auto* const button = dynamic_cast<Button*>(&node); button && looksLikeMore(*button))
    faults.push_back(path + " does nothing");
  for (const auto& child : node.children()) read(*child, path, faults);
}

bool scrolls(const Node& node) {
  // Starts at the parent: a scroll view is not counted as scrolling because of itself.
  for (const Node* around = node.parent(); around; around = around->parent())
    if (dynamic_cast<const ScrollView*>(around) || dynamic_cast<const Pinchable*>(around)) return true;
  return false;
}

std::string obstacleAt(const Button& button, Vec2 point) {
  if (point.x < 0 || point.y < 0 || point.x > screen().w || point.y > screen().h) return "beyond the edge";
  for (const Ref<Node>& touched : stage().nodesAt(point)) {
    // The button's own parts and the nodes around it are no obstacle, and the search ends there.
    // Nodes that pass touches on are skipped.
    if (touched->isWithin(button) || button.isWithin(*touched)) return "";
    if (!touched->passesTouches) return "under " + (touched->name.empty() ? "something" : touched->name);
  }
  return "";
}

void reach(Node& node, const std::string& above, std::vector<std::string>& faults) {
  if (!node.visible || node.opacity <= 0) return;
  const std::string path = node.name.empty() ? above : above + "/" + node.name;
  if (const auto* const button = dynamic_cast<Button*>(&node); button && !scrolls(node))
    for (const Vec2 part : {Vec2{0.5f, 0.5f}, {0.2f, 0.5f}, {0.8f, 0.5f}, {0.5f, 0.2f}, {0.5f, 0.8f}})
      if (const std::string obstacle = obstacleAt(*button, node.worldOf({node.size.w * part.x, node.size.h * part.y}));
          !obstacle.empty()) {
        faults.push_back(path + " lies " + obstacle);
        break;
      }
  for (const auto& child : node.children()) reach(*child, path, faults);
}
}  // namespace

std::vector<std::string> outOfReach(Node& window) {
  std::vector<std::string> faults;
  // The whole stage settles, not just the window, since nodes outside it may cover a button.
  stage().settle();
  reach(window, "", faults);
  return faults;
}

std::vector<std::string> proofread(Node& window) {
  std::vector<std::string> faults;
  window.settle();
  read(window, "", faults);
  return faults;
}

std::string withoutTimes(const std::string& text) {
  // "Ends in 3h" becomes "Ends in " and "1:02:03" vanishes, while the word boundary keeps "3
  // heroes" whole.
  static const std::regex time(R"(\d+(:\d\d)+|\d+ ?(j|d|h|min|s)\b)");
  return std::regex_replace(text, time, "");
}

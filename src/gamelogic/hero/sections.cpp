/*
 * Turns sections into the lines of one list, each either a heading or a row of entries. The lines
 * hold only numbers; the sections move into the list's callback, which finds titles and fillers by
 * them whenever a cell is drawn.
 */
#include "gamelogic/hero/sections.h"

#include <algorithm>
#include <numeric>

#include "engine/sprite.h"
#include "gamebase/slots.h"

namespace {
// Without entries it is the heading.
struct SectionLine {
  size_t section;
  std::vector<size_t> entries;
};

void showHeading(Node& heading, const Section& section) {
  heading.at<Label>("lbHeading").setText(section.title);
  auto& picture = heading.at<Sprite>("headingMark");
  picture.visible = !section.picture.empty();
  if (picture.visible) picture.swapPicture(section.picture);
}
}  // namespace

int fillSections(ListView& list, size_t columns, std::vector<Section> sections) {
  std::vector<SectionLine> lines;
  int lastStart = 0;
  for (size_t number = 0; number < sections.size(); ++number) {
    const Section& section = sections[number];
    // Taken before the heading is added, so it points at the heading if there is one.
    lastStart = int(lines.size());
    if (!section.title.empty() || !section.picture.empty()) lines.push_back({number, {}});
    // Ten entries in 4 columns give lines of 4, 4 and 2. columns must be above 0, or the loop
    // would not end.
    for (size_t first = 0; first < section.count; first += columns) {
      std::vector<size_t> entries(std::min(columns, section.count - first));
      std::iota(entries.begin(), entries.end(), first);
      lines.push_back({number, std::move(entries)});
    }
  }
  list.fill(std::move(lines), [sections = std::move(sections)](Node& cell, const SectionLine& line) {
    Node &heading = cell.at("heading"), &cells = cell.at("cells");
    heading.visible = line.entries.empty();
    cells.visible = !heading.visible;
    if (heading.visible) showHeading(heading, sections[line.section]);
    fillSlots(cells, line.entries, sections[line.section].show);
  });
  return lastStart;
}

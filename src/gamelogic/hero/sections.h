// A grid of things in sections, each under its heading. The list's cell is one line of it:
//
//   <list uneven="yes"><sections_line><hero_face repeat="4"/></sections_line></list>
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/list_view.h"

struct Section {
  template <class Entry, class Fill>
  Section(std::string title, std::vector<Entry> entries, Fill fill, std::string picture = {})
      : title(std::move(title)),
        picture(std::move(picture)),
        count(entries.size()),
        show([entries = std::move(entries), fill](Node& cell, size_t index) { fill(cell, entries[index]); }) {}

  std::string title, picture;  // with neither it has no heading
  size_t count;
  std::function<void(Node& cell, size_t index)> show;
};

// Returns the line on which the last section begins.
int fillSections(ListView& list, size_t columns, std::vector<Section> sections);

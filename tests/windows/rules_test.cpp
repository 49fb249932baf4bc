// The rules that a "?" shows.
#include "gamelogic/common/rules.h"

#include <gtest/gtest.h>

#include "gamebase/layout.h"

// Shows two texts, as the second must replace the rows of the first. Numbers are split off only
// where a line starts, so "7." stays text; empty lines give no row.
TEST(Rules, StandBesideTheirNumbers) {
  const Ref<Node> rules = loadLayoutNode("rules");
  showRules(*rules, "1. Of before.");
  showRules(*rules, "Read this:\n\n1. Two lines of 7. each.\n12. 30% more.");
  std::string read;
  for (const auto& rule : rules->children()) {
    const Label& number = rule->at<Label>("lbNumber");
    read += (number.visible ? number.text() : "") + "|" + rule->at<Label>("lbRule").text() + "|";
  }
  EXPECT_EQ(read, "|Read this:|1.|Two lines of 7. each.|12.|30% more.|");
}

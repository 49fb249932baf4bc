/*
 * Opens the guide's windows through the tour, then puts the description of each talk row into a
 * tip window and a talk window, in three languages, to see whether it fits.
 */
#include "gamecore/player/guide_talk_table.h"
#include "gamelogic/guide/screens.h"
#include "tour.h"

TEST_F(Tour, Guide) {
  visit({{"qnGuideWnd",
          [] {
            showGuideWnd({260, 40, 200, 100}, {});
          }},
         {"qnGuideTipWnd",
          [] {
            showGuideTipWnd(Vec2{482, 800}, 4002, 1100);
          },
          {.seconds = 1}},
         {"qnGuideTalkWnd", [] { showGuideTalkWnd(1001); }},
         {"qnGuideLabelWnd", showGuideLabelWnd, {.seconds = 16}}});
}

TEST_F(Tour, EveryLineOfTheTutorialFitsBothItsWindows) {
  for (const ELanguageType language : {ELanguageType::zh_cn, ELanguageType::en, ELanguageType::fr}) {
    setLanguageConfig(language);
    // Both windows are opened again after the language is set; the loop below then only swaps the
    // text of their labels.
    showGuideTipWnd({}, 1002);
    showGuideTalkWnd(1001);
    for (const char* name : {"qnGuideTipWnd", "qnGuideTalkWnd"})
      for (const GuideTalkRow& row : mxGuideTalkTable.records) {
        mxBaseWnd& window = *g_Windows.findExistWin(name);
        auto& line = window.at<Label>("lbDesc");
        line.setText(row.desc);
        window.settle();
        // A last shown character of "…" means that the text was cut, unless the row itself ends
        // with one.
        EXPECT_TRUE(row.desc.str().ends_with("…") || !line.lines().back().characters.ends_with(U'…')) << line.text();
      }
  }
}

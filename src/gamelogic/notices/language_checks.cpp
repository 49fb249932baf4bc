/*
 * Sweeps the game's text tables and layouts and logs what looks wrong in them. Templates are
 * filled with sample numbers and searched for placeholders that are left over; other texts are
 * laid out and measured against a fixed width or that of their button. The checks share no state
 * and can run in any order, but they read the current language's texts, so a language must be set
 * before they are called. Each ends with an OK line, which says that the sweep is finished and not
 * that it found nothing.
 */
#include "gamelogic/notices/language_checks.h"

#include <filesystem>

#include "engine/button.h"
#include "engine/files.h"
#include "engine/log.h"
#include "gamebase/language.h"
#include "gamebase/layout.h"
#include "gamebase/markup.h"
#include "gamecore/formation/formation_tables.h"
#include "gamecore/goals/task_tables.h"
#include "gamecore/hero/skill_tables.h"
#include "gamecore/social/message_tables.h"
#include "gamecore/trade/vip_tables.h"

namespace {
void logFramed(std::string_view sweep, std::string_view what) {
  echo(fillText("-------------------%d %s: %s-------------------", int(g_eLanguage), sweep, what));
}
void logEnd(std::string_view sweep) { logFramed(sweep, "OKOKOKOKOK"); }

// Fills the placeholders with "1", "2" and so on, so the log shows which argument landed where.
// count may be 15 at most: the arguments are copied from the array by pointer, and a larger count
// would read past its end.
std::string filledWithNumbers(std::string_view format, size_t count) {
  static constexpr std::string_view numbers[] = {"1", "2",  "3",  "4",  "5",  "6",  "7", "8",
                                                 "9", "10", "11", "12", "13", "14", "15"};
  const std::vector<TextArg> args(numbers, numbers + count);
  return fillText(format, std::span(args));
}

// Logs the id first, so that the last framed line names the template at work if the sweep stops.
// The test relies on fillText leaving a placeholder without an argument in the text.
void tryTemplate(std::string_view sweep, const std::string& id, std::string_view filled) {
  logFramed(sweep, id);
  if (filled.find("%s") != filled.npos || filled.find("%d") != filled.npos)
    warn(fillText("%s %s wants more than it gets: %s", sweep, id, filled));
}

// fill turns a row into a pair of its id and its filled text. The pair lives through the loop
// step, so the view handed to tryTemplate stays valid.
template <class Rows, class Fill>
void sweepTemplates(std::string_view sweep, const Rows& rows, Fill fill) {
  for (const auto& row : rows) {
    const auto [id, filled] = fill(row);
    tryTemplate(sweep, id, filled);
  }
  logEnd(sweep);
}

// count is the number of arguments that a template of this table may use; one that asks for more
// is reported.
void sweepMessages(std::string_view sweep, const MessageTemps& table, size_t count) {
  sweepTemplates(sweep, table.records, [count](const auto& row) {
    return std::pair{numText(row.id), filledWithNumbers(row.temp, count)};
  });
}

// Level 3 with id 2 becomes "3.2".
std::string nameOfPrivilege(const VipDescRow& row) { return fillText("%d.%d", row.level, row.id); }

// Lists the whole folder of the shipped file, that file included. With the error code given, a
// folder that can't be opened yields an empty list and no exception.
std::vector<std::filesystem::path> filesBeside(std::string_view shippedFile) {
  std::error_code none;
  const std::filesystem::directory_iterator files(std::filesystem::path(resourcePath(shippedFile)).parent_path(), none);
  return {begin(files), end(files)};
}

void logWideButtons(Node& node, const std::string& layout) {
  // Buttons without a title or a width are passed over, but their children are still visited. The
  // title is measured in its own font and size.
  if (auto* const button = dynamic_cast<Button*>(&node); button && button->hasTitle() && button->size.w > 0) {
    const Label& title = button->titleLabel();
    if (layOut(title.text(), title.style().font, title.style().size).bounds.w > button->size.w)
      echo("layout UI:", layout, title.text());
  }
  for (const auto& child : node.children()) logWideButtons(*child, layout);
}
}  // namespace

void checkFormats() {
  sweepTemplates("formationSkill", mxFormationSkillCsvTable.records, [](const auto& row) {
    return std::pair{numText(row.id), mxFormationSkillCsvTable.getSkillLabel(row.id, 1)};
  });
  sweepTemplates("heroSkill", mxHeroSkillTable.records, [](const auto& row) {
    return std::pair{numText(row.id), mxHeroSkillTable.getSkillLabel(1, row).current};
  });
  // These texts get no arguments here, so a %s or %d in them is reported.
  sweepTemplates("viptdesc", mxViptequandescTable.records, [](const auto& row) {
    return std::pair{nameOfPrivilege(row), row.desc.str()};
  });
  sweepTemplates("taskType", mxTaskTypeTable.records, [](const auto& row) {
    return std::pair{numText(row.type), fillText(row.desc, 1, 1)};
  });
  sweepMessages("chatTemp", mxChatTempTable, 4);
  sweepMessages("logTemp", mxLogTempTable, 8);
  // Mail names are asked for by key, from 1 to 30, and not by walking a table; a new id above 30
  // needs a higher limit.
  for (int n = 1; n <= 30; ++n)
    tryTemplate("mailTemp", numText(n), filledWithNumbers(getConfigTable("mailTemp.sender_name." + numText(n)), 8));
  logEnd("mailTemp");
  sweepMessages("scrollTemp", mxScrollTempTable, 15);
}

void checkUntranslated() {
  // In Chinese each text would equal its original, so only the end line is logged. In other
  // languages an empty text isn't reported, and a file that can't be read or parsed counts as
  // empty.
  if (!isLanguageZh())
    for (const auto& file : filesBeside("config/language/chinese/stringtable.json"))
      for (const auto& [key, chinese] :
           fromJson<std::map<std::string, std::string>>(parseJson(readFile(file).value_or("")).value_or(Json())))
        if (const std::string& own = getConfigTable(key); !own.empty() && (own == chinese || own == "#N/A")) echo(key);
  logEnd("key");
}

void checkErrorWidths() {
  for (int code = 29'999; code <= 35'205; ++code)
    if (layOut(getConfigTable("EErrorCode." + numText(code)), Font::Text, 24).bounds.w >= 710)
      echo("errorCode UI:", code);
  logEnd("errorCode UI");
}

void checkVipWidths() {
  // The colour marks are removed first, as their characters would otherwise add to the width.
  for (const VipDescRow& row : mxViptequandescTable.records)
    if (layOut(removeColorString(row.desc), Font::Text, 20).bounds.w >= 690) echo("viptdesc UI:", nameOfPrivilege(row));
  logEnd("viptdesc UI");
}

void checkButtonWidths() {
  for (const auto& file : filesBeside("res/layout/styles.xml")) {
    // styles.xml lies among the layouts but isn't one. The others are loaded by their bare name:
    // "talk.xml" as "talk".
    if (file.extension() != ".xml" || file.stem() == "styles") continue;
    const Ref<Node> layout = loadLayoutNode(file.stem().string());
    // Must come before the measuring, which reads the sizes of the buttons.
    layout->settle();
    logWideButtons(*layout, file.stem());
  }
  logEnd("layout UI");
}

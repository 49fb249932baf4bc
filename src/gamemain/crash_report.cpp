/*
 * Turns the message of an unhandled fault into a report and puts it where it can be read.
 * installCrashReport makes onScriptError the reporter; this has buildReport write the text, echoes
 * it, and then appends it to a file on a phone or shows it in a dialog elsewhere. The dialog is
 * made once and kept, and a flag stops a fault within the report from starting another.
 */
#include "gamemain/crash_report.h"

#include <filesystem>

#include "engine/encoding.h"
#include "engine/files.h"
#include "engine/guard.h"
#include "engine/log.h"
#include "engine/settings.h"
#include "engine/stage.h"
#include "gamebase/language.h"
#include "gamebase/layout.h"
#include "gamebase/native.h"
#include "gamecore/combat_system.h"
#include "gamecore/player/self_role.h"
#include "gamemain/call_trace.h"

namespace {
constexpr std::uintmax_t kLargestFile = 204'800;
const std::string kLine = std::string(40, '-') + "\n";

std::string buildReport(const std::string& message) {
  // Until there is a g_Self, the name and account kept in the settings have to do.
  std::string who = getConfigValue("username"), account = getConfigValue("account");
  if (g_Self) {
    who = g_Self->getName();
    account = numText(g_Self->getPlayerId());
  }
  std::string report = kLine;
  report += "PLAT: " + std::string(getTargetPlatform()) + "\n";
  report += "NAME: " + who + ", guid: " + getConfigValue("guid") + ", ACCOUNT: " + account +
            ", Lang:" + numText(int(g_eLanguage)) + ", " + getConfigValue("playformType") + "\n";
  report += "CUR VERSION: " + getConfigValue("current-version-code");
  if (g_CombatSystem) report += " CombatType:" + numText(g_CombatSystem->combatData.combatType);
  report += "\n";
  report += "SCRIPT ERROR: " + message + "\n";
  return report + callTraceOfLastThrow() + "\n" + kLine;
}

void showReport(const std::string& report) {
  // Made by the first report and used again by later ones. If the loading throws, the static stays
  // unset and the next report tries again.
  static const Ref<Node> dialog = [] {
    const Ref<Node> made = LayoutReaderLoad("script_error_dialog");
    made->modal = true;
    // The button holds a plain pointer; a Ref would make the dialog keep itself alive.
    made->at<Button>("btnClose").onTap([made = made.get()] { made->visible = false; });
    stage().overlay().addChild(made, 20);
    return made;
  }();
  dialog->at<Label>("lbReport").setText(report);
  dialog->visible = true;
}

void onScriptError(const std::string& message) {
  // A fault of the report itself must not begin another one.
  static bool reporting = false;
  if (std::exchange(reporting, true)) return warn("fault: " + message);
  const std::string report = buildReport(message);
  echo(report);
  if (isPhone())
    keepReport(reportFile(getTargetPlatform(), writableFolder()), report);
  else
    guarded([&] { showReport(report); });
  reporting = false;
}
}  // namespace

void installCrashReport() { setFaultReporter(onScriptError); }

std::string reportFile(std::string_view platform, const std::string& writableFolder) {
  if (platform == TARGET_PLATFORM_ANDROID) return writableFolder + "/gamedmp/scriptLog.txt";
  if (platform == TARGET_PLATFORM_IOS) return writableFolder + "/../Library/Caches/Breakpad/scriptLog.txt";
  return {};
}

void keepReport(const std::string& file, std::string_view report) {
  std::error_code missing;
  const auto size = std::filesystem::file_size(file, missing);
  // The size is checked before the append, so the last report may carry the file past the limit. A
  // size that can't be read, as when there is no file yet, doesn't stop the append.
  if (missing || size <= kLargestFile) appendFile(file, encodeBase64(report) + "\n");
}

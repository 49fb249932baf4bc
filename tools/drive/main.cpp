// Plays the client from a script, without a window:
//
//   build/drive tests/road.drive          in a folder of its own, which goes when the script has ended
//   build/drive FILE --folder DIR         with what an earlier play left there
//   build/drive FILE --language fr        on a device in that language; its pictures end in .fr.png
//   build/drive FILE --version v3.0       with the content of a later release
//   build/drive FILE --screen 720x1280    on a screen of that size
//   build/drive FILE --sides 600          in a window that shows so much more at each side
//   build/drive FILE --line 800           each answer takes so many milliseconds, and meanwhile others chat
//
//   enter tests/players/veteran.json      first line only: past the login windows; without a file as a new player
//   training                              the same: the training ground, without a server; "training test" its twin
//                                         for developers, "training battle" the test battle at once
//   until window qnMainWnd                waits; also: until closed, control, event NAME
//   tap btnOk                             how controls are named: finder.h
//   type edName "Zhang San"
//   drag list 0 300                       right and up
//   key back
//   battle tests/battles/waves.json       starts it on the screen
//   roam 500 7                            so many touches at random, from this seed; fails at a fault, at a screen
//                                         that he can't leave, and when the client's player is not the server's;
//                                         names the lit buttons whose requests the server has refused
//   roam 500 7 rough                      the same while days pass and answers are refused, late or lost
//   follow qnBarWnd                       does what the tutorial shows until that window comes, or else until it ends
//   wait 1.5
//   expect text lbLevel "Lv.2"
//   shot road/main.png                    in build/shots/
//   dump                                  the windows with their controls and texts
//   restart                               closes the client and starts it again
//   language en                           from the next start on
#include <filesystem>
#include <iostream>

#include <unistd.h>

#include "bad_line.h"
#include "driver.h"
#include "engine/canvas.h"
#include "engine/files.h"
#include "engine/options.h"
#include "engine/settings.h"
#include "finder.h"
#include "gamebase/types.h"
#include "gamebase/version.h"

namespace {
struct Options {
  std::string script, folder, language, version = mxVersionMgr().getCurVersion();
  std::string screen = "720x1480";
  int sides = 0, line = 0;
  int from = 0;  // the line to go on at, after a restart
};

Options readOptions(const std::vector<std::string>& words) {
  Options options;
  for (size_t i = 0; i < words.size(); ++i) {
    if (words[i] == "--folder" && i + 1 < words.size())
      options.folder = words[++i];
    else if (words[i] == "--language" && i + 1 < words.size())
      options.language = words[++i];
    else if (words[i] == "--version" && i + 1 < words.size())
      options.version = words[++i];
    else if (words[i] == "--screen" && i + 1 < words.size())
      options.screen = words[++i];
    else if (words[i] == "--sides" && i + 1 < words.size())
      options.sides = optionNumber("--sides", words[++i], 0, 10000);
    else if (words[i] == "--line" && i + 1 < words.size())
      options.line = optionNumber("--line", words[++i], 0, 60000);
    else if (words[i] == "--from" && i + 1 < words.size())
      options.from = optionNumber("--from", words[++i]);
    else if (options.script.empty() && !words[i].starts_with("--"))
      options.script = words[i];
    else
      refuseOption("\"" + words[i] + "\" is no option, or lacks its value");
  }
  if (!mxVersionMgr(options.version).isReleased("v1.0")) refuseOption("there is no version " + options.version);
  return options;
}

CanvasOptions canvasOf(const Options& options) {
  const std::string_view screen = options.screen;
  const size_t by = screen.find('x');
  const auto length = [](std::string_view text) { return optionNumber("--screen WIDTHxHEIGHT", text, 100, 10000); };
  return {.width = length(screen.substr(0, by)),
          .height = length(by == screen.npos ? "" : screen.substr(by + 1)),
          .sides = options.sides,
          .headless = true};
}

// A start is only a true one in a process of its own.
[[noreturn]] void restart(const char* program, const Options& options, int line) {
  const std::string from = std::to_string(line);
  const std::string sides = std::to_string(options.sides), delay = std::to_string(options.line);
  execl(program, program, options.script.c_str(), "--folder", options.folder.c_str(), "--from", from.c_str(),
        "--language", options.language.c_str(), "--version", options.version.c_str(), "--screen",
        options.screen.c_str(), "--sides", sides.c_str(), "--line", delay.c_str(), nullptr);
  std::perror("restart");
  std::exit(1);
}

void setLanguage(const std::string& name) {
  const std::optional<int> language = enumValue<ELanguageType>(name);
  if (!language) throw Failure("there is no language " + name);
  setConfigValue("gamelanguage", *language);
}

// 0 when all went as the script says; else the line to go on at after a restart.
int play(const std::vector<Command>& commands, const Options& options) {
  if (options.from == 0 && !options.language.empty()) setLanguage(options.language);
  g_VersionMgr = mxVersionMgr(options.version);
  Client client;
  Driver driver(client);
  driver.line().delay = options.line / 1000.0;
  driver.line().chats = options.line > 0;
  for (Command command : commands) {
    if (command.line <= options.from) continue;
    std::cout << "> " << command.text() << std::endl;
    if (command.words[0] == "restart") return command.line;
    if (command.words[0] == "language") {
      setLanguage(command.words.at(1));
      continue;
    }
    if (command.words[0] == "shot" && !options.language.empty())
      command.words.back() = std::filesystem::path(command.words.back()).replace_extension(options.language + ".png");
    try {
      driver.run(command);
    } catch (const std::exception& failure) {
      throw Failure("line " + std::to_string(command.line) + ": " + command.text() + "\n  " + failure.what() +
                    "\nOn the screen:\n" + dumpScreen());
    }
  }
  return 0;
}
}  // namespace

int main(int count, char** arguments) {
  Options options = readOptions({arguments + 1, arguments + count});
  const auto text = readFile(options.script);
  if (!text) {
    std::cerr << "usage: drive FILE [--folder DIR] [--language NAME] [--version VERSION]\n";
    return 2;
  }
  const bool ownFolder = options.folder.empty() || options.folder.starts_with("/tmp/drive_");
  if (options.folder.empty()) options.folder = "/tmp/drive_" + std::to_string(getpid());
  setWritableFolder(options.folder);
  if (!openCanvas(canvasOf(options))) return 1;
  int result = 0;
  try {
    if (const int line = play(readScript(*text), options)) restart(arguments[0], options, line);
  } catch (const std::runtime_error& failure) {
    std::cerr << options.script << ", " << failure.what();
    result = 1;
  }
  if (ownFolder) std::filesystem::remove_all(options.folder);
  return result;
}

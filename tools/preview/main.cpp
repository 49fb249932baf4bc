// Draws layouts as they stand in their files, with the samples that they give:
//
//   build/preview bag shop        build/shots/bag.png and shop.png
//   build/preview -fr bag         in French
#include <filesystem>
#include <iostream>

#include "engine/app.h"
#include "engine/canvas.h"
#include "engine/options.h"
#include "engine/scheduler.h"
#include "engine/stage.h"
#include "gamebase/language.h"
#include "gamebase/layout.h"

namespace {
bool draw(const std::string& layout, const std::string& suffix) {
  const Ref<Node> scene = make<Node>();
  scene->addChild(LayoutReaderLoad(layout));
  stage().replaceScene(scene);
  scheduler().step(0.7f);  // figures take up their places
  canvas().begin();
  stage().draw();
  const std::string path = "build/shots/" + layout + suffix + ".png";
  std::filesystem::create_directories(std::filesystem::path(path).parent_path());
  if (!canvas().savePng(path)) return false;
  std::cout << path << "\n";
  return true;
}
}  // namespace

int main(int count, char** arguments) {
  if (!openCanvas({.headless = true})) return 1;
  g_ShowLayoutSamples = true;
  setLanguageConfig(ELanguageType::zh_cn);
  std::string suffix;
  for (const std::string& argument : std::vector<std::string>(arguments + 1, arguments + count)) {
    if (argument.starts_with("-")) {
      const auto language = enumValue<ELanguageType>(argument.substr(1));
      if (!language) refuseOption("there is no language " + argument.substr(1));
      setLanguageConfig(ELanguageType(*language));
      suffix = "_" + argument.substr(1);
      continue;
    }
    try {
      if (!draw(argument, suffix)) return 1;
    } catch (const std::runtime_error& fault) {
      std::cerr << fault.what() << "\n";
      return 1;
    }
  }
}

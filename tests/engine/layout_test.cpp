// Layout files become nodes.
#include "gamebase/layout.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <set>

#include "engine/atlas.h"
#include "engine/files.h"
#include "engine/lists.h"
#include "engine/log.h"
#include "gamebase/color.h"
#include "gamebase/layout_source.h"
#include "gamebase/screen_fit.h"
#include "gamebase/text.h"
#include "gamebase/text_style.h"
#include "in_language.h"
#include "own_files.h"

namespace fs = std::filesystem;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {
// The texts below a node, in their order.
std::vector<std::string> textsOf(Node& node) {
  std::vector<std::string> found;
  if (auto* label = dynamic_cast<Label*>(&node)) found.push_back(label->text());
  for (const auto& child : node.children()) append(found, textsOf(*child));
  return found;
}

// Names as LayoutReaderLoad takes them: relative to the folder and without the extension, such as
// "model/controls". The styles are left out, as they are no layout.
std::vector<std::string> allLayouts() {
  std::vector<std::string> names;
  const fs::path folder = fs::path(resourcePath("res/layout/styles.xml")).parent_path();
  for (const auto& file : fs::recursive_directory_iterator(folder))
    if (file.path().extension() == ".xml" && file.path().stem() != "styles")
      names.push_back(fs::relative(file.path(), folder).replace_extension().string());
  return names;
}

// The Chinese texts that a layout itself gives, without its samples.
void collectTexts(pugi::xml_node element, std::set<std::string>& texts) {
  for (const char* attribute : {"text", "placeholder"}) {
    const std::string text = element.attribute(attribute).value();
    // In UTF-8 a byte from 0xe3 up begins a character from U+3000 on, where the Chinese ones are;
    // the bytes that continue a character stay below 0xc0. Accented Latin letters and "…" (0xe2
    // first) thus don't count. The cast is needed because char may be signed.
    if (std::ranges::any_of(text, [](char byte) { return std::uint8_t(byte) >= 0xe3; })) texts.insert(text);
  }
  for (const pugi::xml_node child : element.children()) collectTexts(child, texts);
}
}  // namespace

// Texts that had to be cut to fit, in the layout `name`.
void expectWhole(Node& node, const std::string& name) {
  // A text that has "…" of its own is passed over, since it would look the same as one that was
  // cut. For the others the mark can come only from the cutting, which shows in the last line.
  if (auto* label = dynamic_cast<Label*>(&node); label && label->text().find("…") == std::string::npos) {
    const bool cut = label->lines().back().characters.find(U'…') != std::u32string::npos;
    EXPECT_FALSE(cut) << getLanguageKey() << " " << name << ": no room for " << label->text();
  }
  for (const auto& child : node.children()) expectWhole(*child, name);
}

TEST(Layouts, HaveRoomForTheirTextsInEveryLanguage) {
  for (const ELanguageType language : {ELanguageType::zh_cn, ELanguageType::en, ELanguageType::fr}) {
    const InLanguage use(language);
    for (const std::string& name : allLayouts()) {
      const Ref<Node> root = LayoutReaderLoad(name);
      // The lines of a label are looked at next, so the layout must have found its sizes in this
      // language first.
      root->settle();
      expectWhole(*root, name);
    }
  }
}

TEST(Layouts, LoadWithoutFaultAndAreTranslated) {
  // A set, as many layouts share a text and each needs to be looked up just once per language.
  std::set<std::string> texts;
  for (const std::string& name : allLayouts()) {
    const LogCapture log;
    LayoutReaderLoad(name);
    EXPECT_THAT(log.lines, IsEmpty()) << name;
    collectTexts(layoutSource(name), texts);
  }
  for (const ELanguageType language : {ELanguageType::en, ELanguageType::fr}) {
    const InLanguage use(language);
    // A text that comes back unchanged counts as not translated.
    for (const std::string& text : texts)
      EXPECT_TRUE(getLayoutTextTable(text) != text) << "no " << getLanguageFolder() << " text for " << text;
  }
}

TEST(Layouts, AreNamedAtTheStartWhenTheyAreBrokenAndSoIsTheIndexOfPictures) {
  testWithOwnFiles([](const OwnFiles& files) {
    const fs::path own = writableFolder() + "own/res";
    fs::create_directories(own);
    fs::copy("res/layout", own / "layout", fs::copy_options::recursive);
    const LogCapture log;
    // The untouched copy must pass, or the faults below would prove nothing.
    checkLayouts();
    for (size_t share = 0; const char* name : {"styles", "login", "script_error_dialog", "combat", "model/controls"}) {
      const std::string path = "res/layout/" + std::string(name) + ".xml", whole = *readResource(path);
      // Reckoned from left to right: 0 * size / 2, then 1 * size / 2, and so on in turn. The
      // styles, script_error_dialog and model/controls become empty; login and combat lose their
      // second half.
      files.write(path, whole.substr(0, share++ % 2 * whole.size() / 2));  // empty, or half of it
      EXPECT_THAT(checkLayouts, testing::ThrowsMessage<std::runtime_error>("The file " + path + " is broken."));
      // Made whole again, so that the next broken file is the one that gets named.
      files.write(path, whole);
    }
    // This is sound JSON. It is the content that must be refused: a picture is listed, but there
    // are no pages to hold it.
    files.write("art/index.json", R"({"kit": {"pages": [], "pictures": {"kit/panel": [0, 1, 2, 3, 4]}}})");
    EXPECT_THAT(readAtlas, testing::ThrowsMessage<std::runtime_error>("The file art/index.json is broken."));
  });
}

TEST(Layout, NamesTheControlThatItLacks) {
  addLayoutSource("bare", "<row/>");
  const LogCapture log;
  const Ref<Node> root = LayoutReaderLoad("bare");
  // A control that is missing is noted in the log, and the caller still gets something to work on,
  // so a screen goes on without its button.
  root->at<Button>("btnOk").onTap([] {});
  root->at<Label>("lbName").setText("nobody sees it");
  EXPECT_TRUE(log.contains("no control \"btnOk\" in bare"));
  EXPECT_THROW(LayoutReaderLoad("no_such_layout"), std::runtime_error);
}

TEST(Layout, PutsSharedPiecesInTheirPlace) {
  // The attributes of <define> are the parameters with their defaults, <content/> is where the
  // children of the user go, and an element whose `if` comes out empty is left out.
  addLayoutSource("price_of", R"(
    <define title="price" amount="">
      <row gap="4"><text>{title}</text><content/><text name="amount" if="{amount}">{amount}</text></row>
    </define>)");
  addLayoutSource("prices", R"(
    <column>
      <price_of name="first" gap="9"><text>gold</text></price_of>
      <price_of repeat="2" name="price{n}" title="no {n}" amount="{n}0"/>
    </column>)");
  // "first" gives no amount, so it has the default title and its own child, but no amount text.
  // The repeated one counts {n} from 1: for n = 2 the title is "no 2" and the amount "{n}0"
  // becomes "20".
  const Ref<Node> root = loadLayoutNode("prices");
  EXPECT_THAT(textsOf(*root), ElementsAre("price", "gold", "no 1", "10", "no 2", "20"));
  // An attribute given where the piece is used wins over the 4 in the piece itself.
  EXPECT_EQ(root->at<Box>("first").gap.x, 9);
  EXPECT_THAT(textsOf(root->at("price2")), ElementsAre("no 2", "20"));
  EXPECT_EQ(root->at<Label>("price2/amount").text(), "20");
  EXPECT_EQ(root->find("price3/amount"), nullptr);
}

TEST(Layout, NamesWhatItCannotRead) {
  // Five faults in one layout: an unknown attribute, an unknown element, a colour that can't be
  // read, a parameter without a value and a piece that contains itself. One load must name them
  // all, so it can't stop at the first, nor follow the last without end.
  addLayoutSource("odd", R"(<row gpa="2"><box/><text color="red">{who}</text><odd_inside/></row>)");
  addLayoutSource("odd_inside", "<row><odd_inside/><odd_inside/></row>");
  const LogCapture log;
  loadLayoutNode("odd");
  for (const char* fault : {"\"gpa\"", "<box>", "\"red\"", "{who}", "<odd_inside> holds itself"})
    EXPECT_TRUE(log.contains(fault)) << fault;
}

TEST(Layout, SpeaksTheLanguageInUse) {
  addLayoutSource("spoken", R"(<column><text>任务</text><button name="btn">商店</button></column>)");
  const InLanguage english(ELanguageType::en);
  const Ref<Node> root = loadLayoutNode("spoken");
  EXPECT_THAT(textsOf(*root), ElementsAre("Tasks", "Shop"));
  // This switch is global and has to be turned on again right after the load, or later layouts
  // would stay in Chinese.
  g_NeedLayoutTranslate = false;
  const Ref<Node> asWritten = loadLayoutNode("spoken");
  g_NeedLayoutTranslate = true;
  EXPECT_THAT(textsOf(*asWritten), ElementsAre("任务", "商店"));
  // Nodes that were loaded as written can still be translated afterwards, in place.
  translateLayoutNode(*asWritten);
  EXPECT_THAT(textsOf(*asWritten), ElementsAre("Tasks", "Shop"));
}

TEST(Layout, GivesTextsTheLookOfTheirTag) {
  addLayoutSource("tagged", R"(
    <column>
      <text tag="6999">a</text><text tag="7000">b</text><text tag="8999">c</text><text tag="9000">d</text>
      <text tag="1" size="30">g</text><text tag="9100">e</text><touch tag="7500" style="tab">f</touch>
    </column>)");
  const InLanguage russian(ELanguageType::ru);
  const Ref<Node> root = loadLayoutNode("tagged");
  const auto style = [&](int tag) { return dynamic_cast<Label&>(*root->findTag(tag)).style(); };
  // 6999 lies just below the tags that have a look of their own and keeps the plain one; 7000 and
  // 8999 are tried as the edges of what follows.
  EXPECT_EQ(style(6999).fill, textStyle("text").fill);
  EXPECT_EQ(style(7000).fillBottom, LABEL_COLOR_DEFAULT.bottom);
  EXPECT_EQ(style(8999).stroke, TAB_SELECT_STOKE_COLOR);
  // In Russian 2 is taken off the size, as the next line shows with 30 becoming 28. Tag 9000 takes
  // off 6 more.
  EXPECT_EQ(style(9000).size, textStyle("text").size - 2 - 6);
  EXPECT_EQ(style(1).size, 28);
  EXPECT_EQ(style(9100).fill, (Color{255, 240, 170}));
  EXPECT_EQ(dynamic_cast<Button&>(*root->findTag(7500)).titleStyle().fillBottom, LABEL_COLOR_YELLOW.bottom);
}

TEST(ScreenFit, KeepsTheDesignWholeOnEveryScreen) {
  // The design is 720 wide and up to 1480 high. On 1080 x 1920 the scale is 1080 / 720 = 1.5,
  // which leaves 1920 / 1.5 = 1280 of the height; half of the missing 200 is the offset of 100, in
  // units of the design. On 1536 x 2048 the height decides: 2048 / 1480 = 1.38378, and (1536 - 720
  // * 1.38378) / 2 = 269.84 pixels stay free on each side.
  const struct {
    Size frame;
    float scale, offsetX, offsetY, height;
  } screens[] = {
      {{1080, 1920}, 1.5f, 0, 100, 1280},     {{1536, 2048}, 1.38378f, 269.84f, 0, 1480},
      {{1080, 2340}, 1.5f, 0, 0, 1480},       {{1000, 2000}, 1.38889f, 0, 0, 1480},
      {{1000, 1775}, 1.38889f, 0, 101, 1278},
  };
  for (const auto& screen : screens) {
    const mxLayout fit(screen.frame);
    EXPECT_NEAR(fit.SCALE_X, screen.scale, 1e-4) << screen.frame.h;
    EXPECT_NEAR(fit.offsetX, screen.offsetX, 0.01) << screen.frame.h;
    EXPECT_NEAR(fit.fullScreenWndOffsetY(), screen.offsetY, 0.01) << screen.frame.h;
    EXPECT_NEAR(fit.HEIGHT, screen.height, 0.01) << screen.frame.h;
  }
}

// Pictures on their way from the drawings to the screen.
#include <SDL_image.h>
#include <gmock/gmock.h>

#include <filesystem>

#include "engine/atlas.h"
#include "engine/canvas.h"
#include "engine/clock.h"
#include "engine/files.h"
#include "engine/font.h"
#include "engine/log.h"
#include "engine/pictures.h"
#include "engine/skeleton.h"
#include "engine/sprite.h"
#include "gamebase/figures.h"
#include "gamebase/language.h"
#include "headless_canvas.h"
#include "own_files.h"

namespace {
// The largest difference of a colour between a drawing's file on black and its sprite, drawn at 10,10.
int difference(const std::string& name) {
  // The drawing's file is the measure here: each of its pixels is looked up in a shot of a scene
  // that holds nothing but the sprite. With the anchor at 0,0 the position names the sprite's
  // lower left corner.
  Node scene;
  Sprite& sprite = scene.add(make<Sprite>(name));
  sprite.anchor = {0, 0};
  sprite.position = {10, 10};
  const Shot shot(scene);
  SDL_Surface* loaded = IMG_Load(resourcePath("res/" + name + ".svg").c_str());
  // RGBA32 puts the bytes in the order red, green, blue, alpha on any machine, which the indexing
  // of pixel[0] to pixel[3] below relies on.
  SDL_Surface* file = SDL_ConvertSurfaceFormat(loaded, SDL_PIXELFORMAT_RGBA32, 0);
  int worst = 0;
  for (int y = 0; y < file->h; ++y)
    for (int x = 0; x < file->w; ++x) {
      // Rows are stepped by pitch, since SDL may pad a row beyond 4 * w bytes.
      const auto* pixel = static_cast<const std::uint8_t*>(file->pixels) + y * file->pitch + 4 * x;
      // The file counts its rows from the top, the shot from the bottom. In a drawing 100 high,
      // row 0 is looked up at y = 109 and row 99 at y = 10.
      const Color drawn = shot.at(10 + x, 10 + file->h - 1 - y);
      const int seen[] = {drawn.r, drawn.g, drawn.b};
      // On black a colour shrinks with its alpha: 200 at alpha 128 must be seen as 200 * 128 / 255
      // = 100. Clear pixels thus count as black, whatever colour the file gives them.
      for (int part = 0; part < 3; ++part) worst = std::max(worst, std::abs(seen[part] - pixel[part] * pixel[3] / 255));
    }
  // The conversion made a second surface, so both have to be freed.
  SDL_FreeSurface(loaded);
  SDL_FreeSurface(file);
  return worst;
}
}  // namespace

TEST(Pictures, FromTexturePagesLookLikeTheirDrawings) {
  const HeadlessCanvas canvas;
  // A nine-slice, an icon with clear borders, a scene layer, a limb, an effect.
  for (const char* name : {"kit/panel", "kit/icon/war", "kit/map/island", "heroes/zhaoyun/head", "kit/fx/img/star"})
    EXPECT_LE(difference(name), 2) << name;
}

TEST(Pictures, StretchBetweenTheirInsets) {
  const HeadlessCanvas canvas;
  Node scene;
  Sprite& wide = scene.add(make<Sprite>("kit/panel_plain", Size{400, 300}));
  wide.anchor = {0, 0};
  Sprite& small = scene.add(make<Sprite>("kit/panel_plain"));
  small.anchor = {0, 0};
  // The wide sprite ends at y = 300, so the small one at 400 can't cover any of it.
  small.position = {0, 400};
  const Shot shot(scene);
  // The corners stay as they are, the middle fills the rest.
  for (int i = 0; i < 30; ++i) {
    // Compares the lower left corners along their diagonal.
    EXPECT_EQ(shot.at(i, i), shot.at(i, 400 + i)) << i;
    // The same from the upper right corner inwards: 399,299 is the last pixel of 400 x 300, and
    // 119,127 that of the unstretched picture, which lies 400 higher.
    EXPECT_EQ(shot.at(399 - i, 299 - i), shot.at(119 - i, 400 + 127 - i)) << i;
  }
  EXPECT_EQ(shot.at(200, 150), shot.at(60, 460));
}

TEST(Pictures, ShowACardForWhatNobodyKnowsAndSayItOnce) {
  const HeadlessCanvas canvas;
  LogCapture log;
  // The card stays referenced through the release below, while the second request for the same
  // name drops its result at once.
  const Ref<Picture> card = picture("image/no/such.png");
  EXPECT_EQ(card->size, picture("unknown")->size);
  releaseUnusedPictures();
  picture("image/no/such.png");
  // Exactly one line is allowed for two requests, so the release in between must not make the name
  // count as new.
  EXPECT_THAT(log.lines, testing::ElementsAre("warning: no picture image/no/such.png"));
}

TEST(Pictures, LoadAgainWhenDrawnAfterAPurge) {
  const HeadlessCanvas canvas;
  ManualClock clock;
  Node scene;
  Sprite& sprite = scene.add(make<Sprite>("kit/icon/war"));
  sprite.position = {100, 100};
  const Color before = Shot(scene).at(100, 100);
  // Refers to the texture page itself, not to its pixels, so it can still be asked about them once
  // they are unloaded.
  const Texture& page = *sprite.picture()->texture;
  // The order matters: the global time is taken from the manual clock after that has moved, and
  // the release comes last so that it judges by the new time.
  const auto purgeAfter = [&](double seconds) {
    clock.advance(seconds);
    updateGlobalTime();
    releaseUnusedPictures();
  };
  purgeAfter(1);
  EXPECT_TRUE(page.isLoaded());
  // Now 61 seconds have passed since the sprite was drawn; after the first of them the page was
  // still kept.
  purgeAfter(60);
  EXPECT_FALSE(page.isLoaded());
  // Nobody asks for the page to be loaded again: drawing the same sprite has to bring it back,
  // with the same colour.
  EXPECT_EQ(Shot(scene).at(100, 100), before);
}

TEST(Pictures, LieOverEachOther) {
  const HeadlessCanvas canvas;
  Node scene;
  // An icon on a slot: the slot's corner and the icon's middle are seen.
  const char* const names[] = {"kit/slot_4", "kit/item/bomb", "kit/slot_4+kit/item/bomb"};
  // The three stand at y = 100, 250 and 400: the slot, the icon, and both joined by a plus sign,
  // the first name undermost.
  for (int i = 0; i < 3; ++i) scene.add(make<Sprite>(names[i])).position = {100, 100 + 150.f * float(i)};
  const Shot shot(scene);
  EXPECT_EQ(shot.at(100, 400), shot.at(100, 250));
  EXPECT_NE(shot.at(100, 400), shot.at(100, 100));
  // 50 to the left of the middle the icon leaves the slot uncovered, so the joined picture matches
  // the slot there.
  EXPECT_EQ(shot.at(50, 400), shot.at(50, 100));
}

TEST(Pictures, OfOnesOwnTakeOverAndSoDoesAFont) {
  // If both fonts were equally wide from the start, their being equal at the end would prove
  // nothing, so the test stops here.
  ASSERT_NE(advance(Font::Text, 20, 'W'), advance(Font::Title, 20, 'W'));
  testWithOwnFiles([](const OwnFiles& files) {
    for (const char* name : {"panel", "icon/war"}) files.paint("res/kit/" + std::string(name) + ".png", 70, 80);
    // An iterator that is never advanced stands at the folder's first entry; which font that is
    // doesn't matter, as long as both kinds of text end up using it.
    const std::filesystem::directory_iterator fonts("/usr/share/fonts/truetype/lxgw-wenkai");
    files.write("res/ui/font/mxft.ttf", *readFile(fonts->path()));
    EXPECT_EQ(picture("kit/icon/war")->size, Size(70, 80));
    EXPECT_EQ(picture("kit/panel")->size, Size(70, 80));
    // A picture of one's own brings its own size, but the insets for stretching are still those of
    // the atlas.
    EXPECT_EQ(picture("kit/panel")->slice, atlasPicture("kit/panel")->slice);
    // The font file has to be in place before the language is set, since the widths are measured
    // right after.
    setLanguageConfig(ELanguageType::en);
    EXPECT_EQ(advance(Font::Text, 20, 'W'), advance(Font::Title, 20, 'W'));
  });
}

TEST(Pictures, OfOnesOwnThatCantBeShownLeaveTheirPlaceToTheGames) {
  testWithOwnFiles([](const OwnFiles& files) {
    const HeadlessCanvas canvas;
    files.paint("res/kit/icon/war.png", 100'000, 1);  // more than any graphics take
    files.paint("res/image/qn_star/star_1.png", 100'000, 1);
    files.write("res/kit/icon/heart.png", "not a picture");
    for (const auto& [path, own] :
         {std::pair("kit/icon/war", "kit/icon/war"), std::pair("kit/icon/heart", "kit/icon/heart"),
          std::pair("image/qn_star/star_1.png", "kit/mark/star_gold")}) {
      // A fresh capture in each turn makes the count of one hold for each picture by itself.
      const LogCapture log;
      // The same area as in the atlas shows that the game's picture was taken, though the own file
      // was there to be tried.
      EXPECT_EQ(picture(path)->area, atlasPicture(own)->area) << path;
      EXPECT_EQ(log.lines.size(), 1u) << path;
      EXPECT_TRUE(log.contains("own/res/" + std::string(path))) << path;
    }
  });
}

TEST(Figures, HangTheirPicturesOnTheirBones) {
  const HeadlessCanvas canvas;
  // The file counts y downwards and the scene upwards, so from a figure at 300,300 the arm's bone
  // lies at 400,350.
  const Json file = *parseJson(R"({"bones": [{"name": "arm", "x": 100, "y": -50}],
    "sequences": {"down": {"length": 1, "keys": {"arm.rotate": [[0, 90]]}}}})");
  const Json slots = *parseJson(R"([{"name": "hand", "bone": "arm", "image": "dot", "x": 30, "y": -16}])");
  // Whatever image the slot names, it gets this picture, so "dot" need not exist.
  const auto dot = [](std::string_view) { return packedPicture("kit/round_red"); };
  Node scene;
  auto& figure = scene.add(make<Skeleton>(readSkeleton(readMotions(file), slots, dot)));
  figure.position = {300, 300};
  figure.setAnimation("down", false);
  const Shot turned(scene);
  const Size size = dot("")->size;
  // The picture's middle as seen from its bone before the turn. One of 40 x 40 would give 50 along
  // and 4 beside, and after the turn be looked for at 396,300.
  const int along = int(30 + size.w / 2), beside = int(size.h / 2 - 16);
  const Color black = rgb(0);
  EXPECT_NE(turned.at(400 - beside, 350 - along), black);  // clockwise: what was to the right hangs below
  // Here the middle would be if the key at time 0 had not turned the bone.
  EXPECT_EQ(turned.at(400 + along, 350), black);
  // Mirrors about the figure's own x of 300: the bone moves from 400 to 200, and what was left of
  // it is now right.
  figure.scale.x = -1;
  EXPECT_NE(Shot(scene).at(200 + beside, 350 - along), black);
}

TEST(Figures, CoverNoMoreThanAll) {
  const HeadlessCanvas canvas;
  // Gives the colour at the middle of a figure's only picture. Both arguments are pasted into the
  // JSON as they are, so they must be valid there; empty keys leave the slot's own opacity in
  // force.
  const auto colorOf = [](const char* opacity, const char* keys) {
    const Json motions = *parseJson(R"({"sequences": {"glow": {"length": 1, "keys": {)" + std::string(keys) + "}}}}");
    const Json slots = *parseJson(R"([{"name": "hand", "image": "dot", "opacity": )" + std::string(opacity) + "}]");
    Node scene;
    auto& figure = scene.add(make<Skeleton>(
        readSkeleton(readMotions(motions), slots, [](std::string_view) { return packedPicture("kit/round_red"); })));
    figure.position = {300, 300};
    figure.setAnimation("glow", false);
    const Size size = packedPicture("kit/round_red")->size;
    return Shot(scene).at(int(300 + size.w / 2), int(300 - size.h / 2));
  };
  const Color whole = colorOf("1", "");
  EXPECT_EQ(colorOf("1.5", ""), whole);
  // The key replaces the slot's opacity and isn't multiplied with it, or the 0 would leave nothing
  // to see. Its 1.5 then counts as 1.
  EXPECT_EQ(colorOf("0", R"("hand.opacity": [[0, 1.5]])"), whole);
}

TEST(Figures, HaveAllTheirPicturesAndSequences) {
  LogCapture log;
  const Json roster = readJson("res/heroes/roster.json");
  // An empty or shortened roster would let the loop below pass without testing much.
  ASSERT_GT(listOf(roster).size(), 100u);
  for (const Json& hero : listOf(roster)) {
    const std::string unit = textOf(at(hero, "unit"));
    const auto figure = figureData("animation/hero/" + unit + "/" + unit + ".json");
    // Ends the test at a missing figure, because the next lines look into it.
    ASSERT_TRUE(figure) << unit;
    EXPECT_GT(figure->slots.size(), 0u) << unit;
    for (const char* sequence : {"idle", "run", "phyattack", "behit", "die", "win"})
      EXPECT_GT(figure->duration(sequence), 0) << unit << " " << sequence;
  }
  int effects = 0;
  for (const auto& file :
       std::filesystem::directory_iterator(std::filesystem::path(resourcePath("res/kit/fx/hit.json")).parent_path())) {
    // Other files may lie in the folder; just the JSON ones are figures, asked for without their
    // ending, as "kit/fx/hit".
    if (file.path().extension() != ".json") continue;
    ++effects;
    EXPECT_TRUE(figureData("kit/fx/" + file.path().stem().string())) << file.path();
  }
  EXPECT_GT(effects, 80);
  EXPECT_THAT(log.lines, testing::IsEmpty());
}

// The list holds a path of each kind that the client's code names.
TEST(ArtRules, KnowEveryPathOfTheGame) {
  LogCapture log;
  const std::string list = *readResource("tests/art_paths.txt");
  // Trimming first keeps a line break at the end of the list from becoming an empty path.
  for (const std::string_view path : split(trim(list), "\n")) {
    if (path.find("image/") != path.npos || path.ends_with(".png"))
      picture(path);
    else
      figureData(path);
  }
  // The results above are dropped, since a path that leads nowhere is expected to show as a
  // warning in the log.
  EXPECT_THAT(log.lines, testing::IsEmpty());
}

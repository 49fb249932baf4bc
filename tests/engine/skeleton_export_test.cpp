// Figures as the artists' tool writes them.
#include "engine/skeleton_export.h"

#include <gmock/gmock.h>

#include "engine/log.h"
#include "engine/skeleton.h"
#include "gamebase/figures.h"
#include "headless_canvas.h"
#include "own_files.h"

using testing::ElementsAre;

namespace {
// white{} relies on a default Color being white: the cases tint the picture "white" and expect
// just the tint back.
constexpr Color red{255, 0, 0}, green{0, 255, 0}, blue{0, 0, 255}, white{}, black{0, 0, 0};

// Four pictures of 20 by 10: "red", "white", "two" (green, its right half blue), which lies turned, and "cut", whose
// clear border was cut away: of its 40 by 30 there are 20 by 10 left, 15 from the left and 5 from below.
constexpr std::string_view kAtlas = R"(
page.png
size: 64, 64
format: RGBA8888
filter: Linear, Linear
repeat: none
red
  rotate: false
  xy: 0, 0
  size: 20, 10
  orig: 20, 10
  offset: 0, 0
  index: -1
two
  rotate: true
  xy: 30, 0
  size: 20, 10
  orig: 20, 10
  offset: 0, 0
  index: -1

newer.png
size: 64, 64
white
bounds: 0, 20, 20, 10
cut
bounds: 0, 0, 20, 10
offsets: 15, 5, 40, 30
beyond
bounds: 60, 0, 20, 10
)";

// The four patches lie under the regions of kAtlas. "two" is stored turned, 10 wide and 20 high
// from 30, 0 on, so its upper ten rows are blue and its lower ten green; set upright again, blue
// is on the right. "red" and "cut" both lie on the red patch. A region that moves in kAtlas needs
// its patch moved here too.
Color colorOfPage(int x, int y) {
  if (x >= 30) return y < 10 ? blue : green;
  return y < 10 ? red : white;
}

Ref<Picture> page(std::string_view = {}, bool = false) {
  std::vector<Color> pixels;
  for (int i = 0; i < 64 * 64; ++i) pixels.push_back(colorOfPage(i % 64, i / 64));
  auto picture = make<Picture>();
  picture->texture = make<Texture>(64, 64);
  picture->texture->update(0, 0, 64, 64, pixels.data());
  picture->size = {64, 64};
  picture->area = {0, 0, 64, 64};
  return picture;
}

// Null comes back for text that isn't JSON, which also fails the test, and for a figure that
// readExport refuses, which doesn't. So a case that expects a refusal can't pass because of a slip
// in its JSON. The faults are dropped here; the test of the heroes checks what is told about them.
Ref<SkeletonData> read(std::string_view text, bool mirrored = false) {
  const auto file = parseJson(text);
  EXPECT_TRUE(file) << text;
  std::vector<std::string> faults;
  return file ? readExport(*file, readRegions(kAtlas, page), mirrored, faults) : nullptr;
}

// One picture of "red" at 0,0 in a bone at 100,100, and what a case has besides.
std::string figure(std::string_view attachments, std::string_view more = {}, std::string_view animation = {}) {
  // The parts are pasted in as they are: "more" goes on inside the slot "slot" and so has to open
  // with a comma, and "animation" takes the place of an empty "bones". The event at 2 makes "go"
  // at least 2 seconds long, so a case without later keys has its middle at 1. "below" is listed
  // first and drawn first, under "slot". Weighted meshes name bones by their number here: root 0,
  // bone 1, side 2.
  return R"({"skeleton": {"spine": "3.8.99"}, "bones": [{"name": "root"}, {"name": "bone", "parent": "root", "x": 100,
    "y": 100}, {"name": "side", "parent": "root", "x": 200, "y": 100}], "slots": [{"name": "below", "bone": "bone",
    "attachment": "ground"}, {"name": "slot", "bone": "bone", "attachment": "it")" +
         std::string(more) + R"(}], "skins": [{"name": "default", "attachments": {)" + std::string(attachments) +
         R"(}}], "animations": {"go": {"events": [{"time": 2, "name": "end"}], )" +
         std::string(animation.empty() ? R"("bones": {})" : animation) + "}}}";
}

// A point of the scene, with y growing upwards, and the colour wanted there. Black stands for a
// point where nothing is drawn.
struct Seen {
  Vec2 at;
  Color color;
};
struct Look {
  const char* what;
  std::string file;
  float time;
  std::vector<Seen> seen;
};

// Each channel may be off by up to 5, since tinting, blending and half-way colours round: half of
// 255 may come out as 127 or 128.
bool isLike(Color one, Color other) {
  return std::abs(one.r - other.r) < 6 && std::abs(one.g - other.g) < 6 && std::abs(one.b - other.b) < 6;
}

// The corners run from the lower left anticlockwise, v growing downwards, and two triangles share
// the diagonal from 0 to 2. The vertices are left out for each case to add: eight numbers for
// plain corners, or for each corner a count of bones followed by bone, x, y and weight.
const std::string kMesh = R"("type": "mesh", "path": "two", "uvs": [0, 1, 1, 1, 1, 0, 0, 0],
  "triangles": [0, 1, 2, 0, 2, 3])";
}  // namespace

TEST(ExportedFigures, LookAsTheirFilesSay) {
  // The tests that take a Shot keep a canvas for their whole length; those that only ask for the
  // places of bones do without one.
  const HeadlessCanvas canvas;
  // Covers 70 to 130 both ways, well beyond the 20 by 10 of "red", so it shows around whatever
  // lies on it. The comma at its end lets another slot follow.
  const std::string ground = R"("below": {"ground": {"path": "white", "width": 60, "height": 60}}, )";
  const std::string plain = R"("slot": {"it": {"path": "red"}})";
  const std::string square = "\"vertices\": [0, 0, 40, 0, 40, 40, 0, 40]";
  // The points lie just inside and outside the edges. A 20 by 10 picture centred on the bone
  // reaches from 95 to 105 in height, so 100, 108 is black. With width 40, scaleX 2 and a quarter
  // turn it stands 80 high, from 60 to 140, green below. "cut" is centred by its full 40 by 30,
  // thus from 80, 85 on; 15 and 5 further its remains begin at 95, 90. Adding puts half of 128 on
  // the ground's 64 and gives 128; screening 128 over 128 gives 192.
  const Look looks[] = {
      {"a turned picture",
       figure(R"("slot": {"it": {"path": "two"}})"),
       0,
       {{{92, 100}, green}, {{108, 100}, blue}, {{100, 108}, black}}},
      {"turned, moved and stretched on its bone",
       figure(R"("slot": {"it": {"path": "two", "x": 50, "rotation": 90, "scaleX": 2, "width": 40}})"),
       0,
       {{{150, 80}, green}, {{150, 130}, blue}, {{150, 142}, black}, {{170, 100}, black}}},
      {"a clear border that was cut away",
       figure(R"("slot": {"it": {"path": "cut"}})"),
       0,
       {{{96, 92}, red}, {{114, 98}, red}, {{93, 95}, black}, {{105, 102}, black}}},
      {"colours of the slot and of what hangs on it",
       figure(R"("slot": {"it": {"path": "white", "color": "ffff80ff"}})", R"(, "color": "80ffffff")"),
       0,
       {{{100, 100}, {128, 255, 128}}}},
      {"adding light",
       figure(R"("below": {"ground": {"path": "white", "color": "400080ff"}}, )" + plain,
              R"(, "blend": "additive", "color": "80ff8080")"),
       0,
       {{{100, 100}, {128, 0, 128}}}},
      {"multiplying",
       figure(ground + R"("slot": {"it": {"path": "white", "color": "8040ffff"}})", R"(, "blend": "multiply")"),
       0,
       {{{100, 100}, {128, 64, 255}}}},
      {"screening",
       figure(R"("below": {"ground": {"path": "white", "color": "808080ff"}}, "slot": {"it": {"path":
        "white", "color": "80ff00ff"}})",
              R"(, "blend": "screen")"),
       0,
       {{{100, 100}, {192, 255, 128}}}},
      {"a mesh",
       figure("\"slot\": {\"it\": {" + kMesh + ", " + square + "}}"),
       0,
       {{{110, 130}, green}, {{130, 110}, blue}, {{95, 105}, black}}},
      // Of the mesh of 80 by 60 only the part that the page still has, and nothing of what lies beside it there.
      {"a mesh over a clear border that was cut away",
       figure(R"("slot": {"it": {"type": "mesh", "path": "cut", "uvs": [0, 1, 1, 1, 1, 0, 0, 0],
        "triangles": [0, 1, 2, 0, 2, 3], "vertices": [0, 0, 80, 0, 80, 60, 0, 60]}})"),
       0,
       {{{132, 112}, red},
        {{168, 128}, red},
        {{126, 120}, black},
        {{174, 120}, black},
        {{150, 106}, black},
        {{150, 134}, black}}},
      // Its right points hang on both bones, half on each: 100 + 40 and 200 + 0 make 170.
      {"a weighted mesh",
       figure("\"slot\": {\"it\": {" + kMesh + R"(, "vertices": [1, 1, 0, 0, 1,
        2, 1, 40, 0, 0.5, 2, 0, 0, 0.5, 2, 1, 40, 40, 0.5, 2, 0, 40, 0.5, 1, 1, 0, 40, 1]}})"),
       0,
       {{{130, 120}, green}, {{140, 120}, blue}, {{167, 120}, blue}, {{173, 120}, black}}},
      {"a mesh linked to another, bending as it does",
       figure("\"slot\": {\"first\": {" + kMesh + ", " + square + R"(}, "it": {"type": "linkedmesh", "parent": "first",
        "path": "red"}})",
              "", R"("deform": {"default": {"slot": {"first": [{"time": 0}, {"time": 2, "offset": 2,
        "vertices": [60, 0, 60]}]}}})"),
       1,
       {{{165, 120}, red}, {{175, 120}, black}}},
      {"colours on their way",
       figure(R"("slot": {"it": {"path": "white"}})", "", R"("slots": {"slot": {"color":
        [{"time": 0, "color": "ffffffff"}, {"time": 2, "color": "ff0000ff"}]}})"),
       1,
       {{{100, 100}, {255, 127, 127}}}},
      {"another picture from its time on",
       figure(R"("slot": {"it": {"path": "white"}, "other": {"path": "red"}})", "",
              R"("slots": {"slot": {"attachment": [{"time": 1, "name": "other"}]}})"),
       0.9f,
       {{{100, 100}, white}}},
      {"the other picture",
       figure(R"("slot": {"it": {"path": "white"}, "other": {"path": "red"}})", "",
              R"("slots": {"slot": {"attachment": [{"time": 1, "name": "other"}]}})"),
       1.1f,
       {{{100, 100}, red}}},
      {"nothing",
       figure(plain, "", R"("slots": {"slot": {"attachment": [{"name": null}]}})"),
       1,
       {{{100, 100}, black}}},
      {"another order",
       figure(ground + plain, "", R"("drawOrder": [{"offsets": [{"slot": "below", "offset": 1}]},
        {"time": 1.5}])"),
       1,
       {{{100, 100}, white}}},
      {"and the first one again",
       figure(ground + plain, "", R"("drawOrder": [{"offsets": [{"slot": "below", "offset":
        1}]}, {"time": 1.5}])"),
       1.6f,
       {{{100, 100}, red}, {{100, 110}, white}}},
      // An arrowhead, open to the right.
      {"what lies outside a shape",
       figure(R"("below": {"ground": {"type": "clipping", "end": "slot", "vertices":
        [-30, 0, 30, 30, 0, 0, 30, -30]}}, "slot": {"it": {"path": "white", "width": 60, "height": 60}})"),
       0,
       {{{90, 100}, white}, {{115, 118}, white}, {{115, 82}, white}, {{115, 100}, black}, {{80, 115}, black}}},
  };
  for (const auto& [what, text, time, seen] : looks) {
    const auto data = read(text);
    // A null figure can't be played, so this ends the whole test and leaves the rows after it
    // unchecked.
    ASSERT_TRUE(data) << what;
    Node scene;
    // The reference points at the node in the scene, so the scene has to live as long as it is
    // used.
    auto& shown = scene.add(make<Skeleton>(data));
    shown.setAnimation("go", false);
    // One step leads from 0 to the wanted time. Half way to the key at 2, white to red is 255,
    // 127, 127. The deform skips two numbers, the first corner, and adds 60 to the x of the next
    // two; half of it moves the right edge from 140 to 170. Pictures and drawing order don't blend
    // but switch at their key, so they are looked at on both sides of it.
    shown.update(time);
    const Shot shot(scene);
    // In the clipping case the inner corner of the arrowhead is at 100, 100. At x 115 its upper
    // arm reaches from 115 to 122.5, so 118 is white, while 100 lies in the notch and stays black.
    for (const auto& [at, color] : seen) {
      const Color found = shot.at(int(at.x), int(at.y));
      EXPECT_TRUE(isLike(found, color)) << what << " at " << at.x << ", " << at.y << ": " << int(found.r) << " "
                                        << int(found.g) << " " << int(found.b);
    }
  }
}

TEST(ExportedFigures, MoveAsTheirFilesSay) {
  // "arm" and "timelines" are pieces of JSON, the first one opening with a comma because it
  // follows the x of the bone. "transform" says what "hand" takes over from "arm".
  struct Move {
    const char* what;
    std::string_view arm, transform, timelines;
    float time;
    Vec2 tip;  // 10 to the right of "hand", which stands on "arm" at 100,0
  };
  // Keys count from the pose at rest: a rotation of 30 and half of 120 make 90, so the tip stands
  // above 100. From 170 to -170 the way leads through 180, not through 0. A stepped key holds its
  // 5 and 7 until the next one: 100 + 5 + 10 = 115. On the curve, a quarter of the time is about
  // 0.106 of the way: 100 + 10.6 + 10 = 120.6. The names c2 and c4, when left out, count as 0 and
  // 1.
  const Move moves[] = {
      {"rest", "", "", "", 1, {110, 0}},
      {"turned anticlockwise", R"(, "rotation": 90)", "", "", 1, {100, 10}},
      {"sheared", R"(, "shearX": 90, "scaleX": 2)", "", "", 1, {100, 20}},
      {"more and more",
       R"(, "rotation": 30)",
       "",
       R"("rotate": [{"angle": 0}, {"time": 2, "angle": 120}])",
       1,
       {100, 10}},
      {"the shorter way", "", "", R"("rotate": [{"angle": 170}, {"time": 2, "angle": -170}])", 1, {90, 0}},
      {"all at once",
       "",
       "",
       R"("translate": [{"x": 5, "y": 7, "curve": "stepped"}, {"time": 2, "x": 50}])",
       1.9f,
       {115, 7}},
      {"on a curve, told by four numbers",
       "",
       "",
       R"("translate": [{"x": 0, "curve": [0.5, 0, 0.5, 1]}, {"time": 2, "x": 100}])",
       0.5f,
       {120.6f, 0}},
      {"on a curve, told by names",
       "",
       "",
       R"("translate": [{"x": 0, "curve": 0.5, "c3": 0.5}, {"time": 2, "x": 100}])",
       0.5f,
       {120.6f, 0}},
      {"from its first key on", "", "", R"("scale": [{"time": 1, "x": 3}])", 0.9f, {110, 0}},
      {"stretched", "", "", R"("scale": [{"time": 1, "x": 3}])", 1.1f, {130, 0}},
      {"without the turn of what it stands on",
       R"(, "rotation": 90, "scaleX": 3)",
       "noRotationOrReflection",
       "",
       1,
       {130, 0}},
      {"without its scale", R"(, "rotation": 90, "scaleX": 3)", "noScale", "", 1, {100, 10}},
      {"without either", R"(, "rotation": 90, "scaleX": 3)", "onlyTranslation", "", 1, {110, 0}},
  };
  for (const auto& [what, arm, transform, timelines, time, wanted] : moves) {
    // "tip" hangs 10 along the x axis of "hand", so its place shows the turn, the stretch and the
    // shear of that bone at once.
    const auto data = read(
        R"({"bones": [{"name": "root"}, {"name": "arm", "parent": "root", "x": 100)" + std::string(arm) +
        R"(}, {"name": "hand", "parent": "arm", "transform": ")" + std::string(transform) +
        R"("}, {"name": "tip", "parent": "hand", "x": 10}], "animations": {"go": {"events": [{"time": 2, "name": "end"}], "bones": {"arm": {)" +
        std::string(timelines) + "}}}}}");
    ASSERT_TRUE(data) << what;
    Skeleton moving(data);
    moving.setAnimation("go", false);
    moving.update(time);
    const auto place = moving.findBone("tip");
    // A whole unit of play is enough here: the wrong outcomes, such as the long way round or a
    // straight line in place of the curve, are far more than 1 away.
    EXPECT_NEAR(place->position.x, wanted.x, 1) << what;
    EXPECT_NEAR(place->position.y, wanted.y, 1) << what;
  }
}

TEST(ExportedFigures, ReachForTheirTargets) {
  // "ik" is the inside of the constraint after its target, "keys" a whole list for the sequence.
  // The elbow is where "lower" begins, the hand where "hand" does.
  struct Reaching {
    const char* what;
    std::string_view ik, keys;
    Vec2 elbow, hand;
  };
  // An upper arm of 30 and a lower one of 40, both stretched to the right; the target stands 50 above the shoulder.
  const Reaching cases[] = {
      {"bent anticlockwise", R"("bones": ["upper", "lower"])", "", {24, 18}, {0, 50}},
      {"bent clockwise", R"("bones": ["upper", "lower"], "bendPositive": false)", "", {-24, 18}, {0, 50}},
      {"bent the other way by a sequence",
       R"("bones": ["upper", "lower"])",
       R"([{"bendPositive": false}])",
       {-24, 18},
       {0, 50}},
      {"one bone", R"("bones": ["upper"])", "", {0, 30}, {0, 70}},
      {"half of the way", R"("bones": ["upper"], "mix": 0.5)", "", {21.2f, 21.2f}, {49.5f, 49.5f}},
      {"not at all", R"("bones": ["upper"])", R"([{"mix": 0}])", {30, 0}, {70, 0}},
  };
  for (const auto& [what, ik, keys, elbow, hand] : cases) {
    // The bones name no length; 30 and 40 are the places where the next bone hangs on each.
    // Without keys the sequence gets an empty list, and the bend and mix of the constraint itself
    // hold.
    const auto data = read(R"({"bones": [{"name": "upper"}, {"name": "lower", "parent": "upper", "x": 30},
      {"name": "hand", "parent": "lower", "x": 40}, {"name": "target", "y": 50}], "ik": [{"name": "arm", "target":
      "target", )" + std::string(ik) +
                           R"(}], "animations": {"go": {"ik": {"arm": )" + std::string(keys.empty() ? "[]" : keys) +
                           "}}}}");
    ASSERT_TRUE(data) << what;
    Skeleton reaching(data);
    // No update follows, so setting the sequence has to put the bones in place by itself, with the
    // constraint and its first key applied.
    reaching.setAnimation("go", true);
    for (const auto& [bone, wanted] : {std::pair("lower", elbow), std::pair("hand", hand)}) {
      const Vec2 found = reaching.findBone(bone)->position;
      EXPECT_LT((found - wanted).length(), 0.1f) << what << ", " << bone << ": " << found.x << ", " << found.y;
    }
  }
}

TEST(ExportedFigures, TellWhenThingsHappenAndHowLongTheyTake) {
  const auto data = read(R"({"bones": [{"name": "root"}], "animations": {
    "idle": {"bones": {"root": {"rotate": [{"angle": 5}, {"time": 1.5, "angle": 5}]}}},
    "win": {"events": [{"time": 0.5, "name": "second"}, {"time": 0.25, "name": "first"}]}}})");
  // The last key counts, even though the angle doesn't change up to it.
  EXPECT_FLOAT_EQ(data->duration("idle"), 1.5f);
  // The length is that of the latest event, not of the last one listed: 0.5 comes first in the
  // file. A sequence that isn't there has length 0.
  EXPECT_FLOAT_EQ(data->duration("win"), 0.5f);
  EXPECT_EQ(data->duration("run"), 0);
  Skeleton winning(data);
  std::vector<std::string> events;
  winning.onEvent = [&](const std::string& event) { events.push_back(event); };
  winning.setAnimation("win", false);
  // One step passes both events and the end at 0.5. They are raised in order of time, not in that
  // of the file.
  winning.update(1);
  EXPECT_THAT(events, ElementsAre("first", "second"));
}

// What these figures look like is left open. Each may be refused or played, as long as reading,
// moving and drawing it come to an end without a crash.
TEST(ExportedFigures, DoNoHarmWithWhatIsWrongInThem) {
  const HeadlessCanvas canvas;
  const std::string plain = R"("slot": {"it": {"path": "red"}})";
  // Each file breaks one kind of rule: too few vertices, counts and bone numbers out of range, a
  // triangle naming a corner that isn't there, a mesh linked to itself, a picture beyond its page,
  // numbers too large for a float, keys out of order, parents in a circle, and lists where objects
  // belong or the other way round.
  const std::string files[] = {
      figure("\"slot\": {\"it\": {" + kMesh + R"(, "vertices": [0, 0, 40]}})"),
      figure("\"slot\": {\"it\": {" + kMesh + R"(, "vertices": [1000000000, 0, 0, 1, 1, 1, 1, 1, 1]}})"),
      figure("\"slot\": {\"it\": {" + kMesh + R"(, "vertices": [1, 99, 0, 0, 1, 1, -1, 0, 0, 1, 0, 0]}})"),
      figure(R"("slot": {"it": {"type": "mesh", "path": "red", "uvs": [0, 0, 1, 1, 9e99, -9e99], "triangles": [0, 1, 7],
        "vertices": [0, 0, 1, 1, 2, 2]}})"),
      figure(R"("slot": {"it": {"type": "linkedmesh", "parent": "it", "path": "red"}})"),
      figure(R"("slot": {"it": {"path": "beyond"}})"),
      figure(R"("slot": {"it": {"path": "red", "width": 1e300, "rotation": 1e300, "scaleX": 1e300}})"),
      figure(plain, "",
             R"("drawOrder": [{"offsets": [{"slot": "slot", "offset": 9}, {"slot": "below", "offset": -1e300},
        {"slot": "slot", "offset": -1}, {"slot": "slot", "offset": 0}]}])"),
      figure(plain, "", R"("deform": {"default": {"slot": {"it": [{"offset": 1e300, "vertices": [1, 2, 3], "curve":
        [0, -50, 1, 50]}, {"time": 2, "offset": -5, "vertices": [1]}]}}})"),
      figure(plain, "", R"("bones": {"bone": {"rotate": [{"time": 5}, {"time": -5, "angle": 1e300}, {}]}})"),
      R"({"bones": [{"name": "a", "parent": "b"}, {"name": "b", "parent": "a"}, {"name": "c", "parent": "c"}],
        "ik": [{"bones": ["a", "b"], "target": "a"}, {"bones": ["a"], "target": "a"}, {"bones": [], "target": "x"}],
        "animations": {"go": {}}})",
      R"({"bones": 5, "slots": {"a": 1}, "skins": [[]], "animations": {"go": [], "run": {"bones": {"root": 7}}}})",
  };
  for (const std::string& text : files) {
    const auto data = read(text);
    if (!data) continue;
    Node scene;
    auto& shown = scene.add(make<Skeleton>(data));
    shown.setAnimation("go", true);
    // Ten steps of 0.3 make 3 seconds, so a "go" of 2 seconds also passes its end and starts
    // again. The shot after each step sends the odd numbers through the drawing as well.
    for (int i = 0; i < 10; ++i) {
      shown.update(0.3f);
      const Shot shot(scene);
    }
  }
  std::string many = R"({"bones": [{"name": "root"})";
  for (int i = 0; i < 6000; ++i) many += R"(, {"name": "b"})";
  // 6001 bones are refused as a whole, not cut down to fewer.
  EXPECT_FALSE(read(many + R"(], "animations": {"go": {}}})"));
  // A version other than 3 is refused, while a file that names none is read, as the figures made
  // of bones alone show.
  EXPECT_FALSE(read(R"({"skeleton": {"spine": "4.1"}, "bones": [{"name": "root"}], "animations": {"go": {}}})"));
}

// A hero whose picture hangs on the slot "slot".
std::string heroFile() {
  std::string file = figure(R"("below": {"ground": {"path": "white"}}, "slot": {"it": {"path": "red"}})");
  // The quotes belong to the search: it has to hit the name of the sequence, 4 characters with
  // them, and no word that merely begins like it.
  return file.replace(file.find("\"go\""), 4, "\"idle\"");
}

TEST(ExportedFigures, TakeOverWhereTheyLieUnlessNobodyWouldSeeThem) {
  testWithOwnFiles([](const OwnFiles& files) {
    const HeadlessCanvas canvas;
    // Changes the first place where the part occurs. It has to occur in heroFile, or replace
    // throws; the quotes in the calls keep it to whole names.
    const auto with = [](std::string part, std::string_view other) {
      std::string file = heroFile();
      return file.replace(file.find(part), part.size(), other);
    };
    const std::string atlas(kAtlas);
    struct Hero {
      const char* name;
      std::string file, atlas;
      bool takesOver;
      const char* told;  // nothing: all is well
    };
    // One picture that can be drawn is enough to take over, and the other is then told as a fault.
    // With none, without "idle" or with another version the figure isn't taken. A page that is
    // missing counts only when a picture in use lies on it, and a byte order mark before the atlas
    // does no harm.
    const Hero heroes[] = {
        {"caocao", heroFile(), atlas, true, ""},
        {"guanyu", heroFile(), "\xEF\xBB\xBF" + atlas, true, ""},
        {"zhaoyun", heroFile(), "", false, "nothing to see, no picture white, no picture red"},
        // Each figure has a line of its own, though the same is wrong in it.
        {"dianwei", heroFile(), "", false, "nothing to see, no picture white, no picture red"},
        {"guojia", with("\"default\"", "\"armour\""), atlas, false,
         "nothing to see, no ground in the skin default, no it in the skin default"},
        {"xuchu", with("\"idle\"", "\"run\""), atlas, false, "no idle"},
        {"simayi", with("3.8.99", "4.1"), atlas, false, "it can't be read, version 4.1 in place of 3"},
        {"xunyu", heroFile(), atlas + "\nlost.png\nhead\nbounds: 0, 0, 9, 9\n", true, ""},
        {"zhangliao", with("\"white\"", "\"beyond\""), atlas, true, "beyond beyond newer.png"},
        {"zhangfei", with("\"white\"", "\"head\""), atlas + "\nlost.png\nhead\nbounds: 0, 0, 9, 9\n", true,
         "no lost.png"},
    };
    for (const auto& [name, file, atlas, takesOver, told] : heroes) {
      const std::string path = "animation/hero/" + std::string(name) + "/" + name;
      files.write("res/" + path + ".json", file);
      files.write("res/" + path + ".atlas", atlas);
      // Painted in the size that the atlas gives them. lost.png is left out on purpose, for the
      // two rows that name it.
      for (const char* page : {"page.png", "newer.png"})
        files.paint("res/animation/hero/" + std::string(name) + "/" + page, 64, 64);
      // Made anew for each hero and before figureData, so its lines hold what this one figure
      // caused and nothing else.
      const LogCapture log;
      const auto made = figureData(path);
      EXPECT_EQ(made->standIns.empty(), takesOver) << name;
      // This holds for the refused figures too, so whoever plays "idle" gets a sequence with a
      // length either way.
      EXPECT_GT(made->duration("idle"), 0) << name;
      // The whole log is compared: one line that joins all faults, or no line when nothing is to
      // be told.
      EXPECT_EQ(log.lines, *told ? std::vector{"warning: res/" + path + ".json: " + told} : std::vector<std::string>())
          << name;
    }
    // The picture reaches from 90 to 110 in the file; mirrored, that is -110 to -90.
    EXPECT_FLOAT_EQ(figureData("animation/hero/caocao/caocao")->left, -110);  // it looked to the left

    files.write("res/kit/fx/missile_arrow.json", heroFile());  // without its pictures
    // The file only has "idle", so a length for "loop" can't come from it.
    EXPECT_GT(figureData("kit/fx/missile_arrow")->duration("loop"), 0);

    // Our form, with the same pictures.
    files.write("res/effect/made/ours.json",
                R"({"slots": [{"name": "a", "image": "page.png", "x": 5}], "sequences": {"go": {"length": 1}}})");
    files.paint("res/effect/made/page.png", 64, 64);
    // In this form x is the left edge of the picture, not its middle: 5 + 64 = 69.
    EXPECT_FLOAT_EQ(figureData("effect/made/ours")->right, 69);
  });
}

/*
 * Turns the XML elements of a layout into nodes. Each element name stands for a Kind, which holds
 * a function that makes the node and a table that leads from attribute names to setters. makeNode
 * creates the node, applies its attributes, styles it and then lets addChildren call makeNode
 * again for the elements inside, so a tree is built from the top down. The tables of setters are
 * shared between kinds, and a kind's own meaning of an attribute goes before the general one.
 */
#include "gamebase/layout_nodes.h"

#include <unordered_map>

#include "engine/button.h"
#include "engine/cutout_layer.h"
#include "engine/edit_box.h"
#include "engine/list_view.h"
#include "engine/lists.h"
#include "engine/progress_bar.h"
#include "engine/slider.h"
#include "gamebase/audio_system.h"
#include "gamebase/language.h"
#include "gamebase/layout.h"
#include "gamebase/layout_values.h"
#include "gamebase/rich_label.h"
#include "gamebase/scenery.h"
#include "gamebase/tag_style.h"
#include "gamebase/text.h"
#include "gamebase/text_style.h"
#include "gamebase/ui_animation.h"
#include "gamebase/ui_effect.h"

namespace {
using Value = const LayoutValue&;
using Setter = std::function<void(Node&, Value)>;
using Setters = std::unordered_map<std::string_view, Setter>;

// Wraps a function for one type of node so that all setters fit in the same tables. The cast is
// not checked at run time: a table may be given only to kinds whose nodes are a T, or the setter
// writes into an object of another type.
template <class T>
Setter on(void (*set)(T&, Value)) {
  return [set](Node& node, Value value) { set(static_cast<T&>(node), value); };
}
template <class T>
Setter pin(std::optional<float> Place::*edge) {
  return [edge](Node& node, Value value) { node.place().*edge = value.number(); };
}

// Finds the word among the choices. An unknown word is reported and gets the first choice, so the
// order of a list matters: put the one that serves best as a fallback in front. For instance,
// align="middle" warns and aligns left. The list must not be empty.
template <class Choice>
Choice choose(Value value, std::initializer_list<std::pair<std::string_view, Choice>> choices) {
  for (const auto& [name, choice] : choices)
    if (name == value.text) return choice;
  warnOnce("no such choice in a layout: \"" + std::string(value.text) + "\"");
  return choices.begin()->second;
}
Align alignOf(Value value) {
  return choose<Align>(value, {{"left", Align::Left}, {"center", Align::Center}, {"right", Align::Right}});
}
Level levelOf(Value value) {
  return choose<Level>(value, {{"top", Level::Top}, {"middle", Level::Middle}, {"bottom", Level::Bottom}});
}

// Texts in a layout are keys to the text table; with translation off the key itself is shown.
std::string translated(Value value) {
  return g_NeedLayoutTranslate ? getLayoutTextTable(value.text) : std::string(value.text);
}
// Adds the correction of the current language, which is -2 for Russian: a size of 20 becomes 18.
// With translation off the size stays as written, like the text. The size is fixed when the node
// is made, so a later change of language does not reach it.
float inLanguage(float size) { return g_NeedLayoutTranslate ? size + float(g_FontSizeAdd) : size; }
TextStyle inLanguage(TextStyle style) {
  style.size = inLanguage(style.size);
  return style;
}

// --- What can be said of each kind

const Setters nodeSetters{
    {"name", on<Node>([](Node& node, Value value) { node.name = value.text; })},
    {"tag", on<Node>([](Node& node, Value value) { node.tag = int(value.number()); })},
    {"sample", on<Node>([](Node& node, Value value) {
       // Hangs another layout below this node. As that layout is built by makeNode too, it must
       // not name this one as its own sample, directly or through others, or loading would not
       // end.
       if (g_ShowLayoutSamples) node.addChild(loadLayoutNode(value.text));
     })},
    {"visible", on<Node>([](Node& node, Value value) { node.visible = value.flag(); })},
    {"opacity", on<Node>([](Node& node, Value value) { node.opacity = value.number(); })},
    {"color", on<Node>([](Node& node, Value value) { node.color = value.color(); })},
    {"gray", on<Node>([](Node& node, Value value) { node.gray = value.flag(); })},
    {"scale", on<Node>([](Node& node, Value value) { node.scale = value.pair(); })},
    {"rotation", on<Node>([](Node& node, Value value) { node.rotation = value.number(); })},
    {"z", on<Node>([](Node& node, Value value) { node.setZ(int(value.number())); })},
    {"clips", on<Node>([](Node& node, Value value) { node.clips = value.flag(); })},
    {"modal", on<Node>([](Node& node, Value value) { node.modal = value.flag(); })},
    // Its place in the box around it.
    {"width", on<Node>([](Node& node, Value value) {
       // "50%" loses its sign and is kept as a part of 0.5, while "50" is a fixed width. Only the
       // width knows percentages; the height is read as a plain number.
       if (value.text.ends_with('%'))
         node.place().part = LayoutValue{value.text.substr(0, value.text.size() - 1)}.number() / 100;
       else
         node.place().width = value.number();
     })},
    {"height", on<Node>([](Node& node, Value value) { node.place().height = value.number(); })},
    {"grow", on<Node>([](Node& node, Value value) { node.place().grow = value.number(); })},
    {"shrink", on<Node>([](Node& node, Value value) { node.place().shrink = value.number(); })},
    {"margin", on<Node>([](Node& node, Value value) { node.place().margin = value.edges(); })},
    {"fill", on<Node>([](Node& node, Value value) { node.place().fill = value.flag(); })},
    {"left", on<Node>([](Node& node, Value value) { node.place().left = value.number(); })},
    {"top", on<Node>([](Node& node, Value value) { node.place().top = value.number(); })},
    {"right", on<Node>([](Node& node, Value value) { node.place().right = value.number(); })},
    {"bottom", on<Node>([](Node& node, Value value) { node.place().bottom = value.number(); })},
    {"at", on<Node>([](Node& node, Value value) {
       // Two numbers, across and then down, that place the node by its middle rather than by an
       // edge.
       node.place().middleX = value.number(0);
       node.place().middleY = value.number(1);
     })},
};

// For boxes and for the kinds built on them, such as buttons and progress bars. Here "align" and
// "level" arrange what is inside the box, whereas a label's "align" arranges its text.
const Setters boxSetters{
    {"ground", on<Box>([](Box& box, Value value) { box.setGround(value.text); })},
    {"gap", on<Box>([](Box& box, Value value) { box.gap = value.pair(); })},
    {"padding", on<Box>([](Box& box, Value value) { box.padding = value.edges(); })},
    {"align", on<Box>([](Box& box, Value value) { box.across = alignOf(value); })},
    {"level", on<Box>([](Box& box, Value value) { box.down = levelOf(value); })},
    {"columns", on<Box>([](Box& box, Value value) { box.columns = int(value.number()); })},
    {"even", on<Box>([](Box& box, Value value) { box.even = value.flag(); })},
    {"alike", on<Box>([](Box& box, Value value) { box.alike = value.flag(); })},
};

// "sample" and "color" are also found among nodeSetters, but labels take these. Both "style" and
// "size" pass through inLanguage, so a layout states its sizes without regard to the language.
const Setters labelSetters{
    {"style", on<Label>([](Label& label, Value value) { label.setStyle(inLanguage(textStyle(value.text))); })},
    {"text", on<Label>([](Label& label, Value value) { label.setText(translated(value)); })},
    {"sample", on<Label>([](Label& label, Value value) {
       // A sample is shown as written, without a look into the text table, for it stands for what
       // code will fill in. An empty one leaves the label alone.
       if (g_ShowLayoutSamples && !value.text.empty()) label.setText(std::string(value.text));
     })},
    {"lines", on<Label>([](Label& label, Value value) { label.fit(0, int(value.number())); })},
    {"align", on<Label>([](Label& label, Value value) { label.setAlign(alignOf(value)); })},
    {"size", on<Label>([](Label& label, Value value) { label.setFontSize(inLanguage(value.number())); })},
    {"color", on<Label>([](Label& label, Value value) {
       // Changes the two fill colors in a copy of the present style and keeps the rest, such as
       // the size. It must therefore come after "style", which would replace the colors again;
       // makeNode sees to that order.
       TextStyle style = label.style();
       style.fill = value.color();
       style.fillBottom = value.secondColor();
       label.setStyle(style);
     })},
};

// There is no "text" here: a layout can give a rich label only a style and a sample, and the real
// string has to come from code.
const Setters richSetters{
    {"style", on<RichLabel>([](RichLabel& label, Value value) { label.setStyle(inLanguage(textStyle(value.text))); })},
    {"sample", on<RichLabel>([](RichLabel& label, Value value) {
       if (g_ShowLayoutSamples) label.setRichString(value.text);
     })},
};

// "mirrored" writes the horizontal scale itself, as -1 or 1, so of "mirrored" and "scale" the one
// that stands later in the element decides. A scale of 0.5 followed by mirroring ends up as -1
// across and not as -0.5.
const Setters imageSetters{
    {"picture", on<Sprite>([](Sprite& sprite, Value value) { sprite.setPicture(value.text); })},
    {"sample", on<Sprite>([](Sprite& sprite, Value value) {
       if (g_ShowLayoutSamples) sprite.setPicture(value.text);
     })},
    {"whole", on<Sprite>([](Sprite& sprite, Value value) { sprite.whole = value.flag(); })},
    {"glow", on<Sprite>([](Sprite& sprite, Value value) { sprite.glow = value.flag(); })},
    {"mirrored", on<Sprite>([](Sprite& sprite, Value value) { sprite.scale.x = value.flag() ? -1 : 1; })},
};

const Setters colorSetters{
    {"color", on<ColorLayer>([](ColorLayer& layer, Value value) {
       // Takes the place of the general "color", which would set the first color alone and leave
       // the bottom one as it was.
       layer.color = value.color();
       layer.bottom = value.secondColor();
     })},
};

const Setters cutoutSetters{
    {"hole", on<CutoutLayer>([](CutoutLayer& layer, Value value) {
       // Three numbers in one attribute: "300 200 80" sets the center at 300, 200 and the radius
       // to 80.
       layer.setCenterRadius({value.number(0), value.number(1)}, value.number(2));
     })},
};

// "of" is among the names that makeNode applies first, so the scenery has been chosen before "up"
// and "hide" are applied to it, wherever they stand in the element.
const Setters scenerySetters{
    {"of", on<Scenery>([](Scenery& scenery, Value value) { scenery.show(value.text); })},
    {"up", on<Scenery>([](Scenery& scenery, Value value) { scenery.lift(value.number()); })},
    {"hide", on<Scenery>([](Scenery& scenery, Value value) { scenery.hide(value.text); })},
};

// As with scenery, "of" goes first, so "plays" reaches a figure that has already been given its
// bones.
const Setters figureSetters{
    {"of", on<mxUIAnimation>([](mxUIAnimation& figure, Value value) { figure.refreshBone(value.text); })},
    {"plays", on<mxUIAnimation>([](mxUIAnimation& figure, Value value) { figure.setAnimation(value.text, true); })},
};

// The state is a template argument because on() takes a plain function pointer, and a lambda that
// captured the state could not be turned into one.
template <ButtonState state>
const Setter titleStyle = on<Button>([](Button& button, Value value) {
  button.setTitleStyle(inLanguage(textStyle(value.text)), state);
});
template <ButtonState state>
const Setter statePicture = on<Button>([](Button& button, Value value) { button.setPicture(value.text, state); });

// "picture" and "style" set the normal state alone; the other states have attributes of their own.
// A name that is missing here, such as "padding" or "ground", is looked for among the boxSetters
// and then the nodeSetters. "on" means selected, which is not the same as "enabled".
const Setters buttonSetters{
    {"picture", statePicture<ButtonState::Normal>},
    {"pressed", statePicture<ButtonState::Pressed>},
    {"disabled", statePicture<ButtonState::Disabled>},
    {"selected", statePicture<ButtonState::Selected>},
    {"style", titleStyle<ButtonState::Normal>},
    {"disabledStyle", titleStyle<ButtonState::Disabled>},
    {"selectedStyle", titleStyle<ButtonState::Selected>},
    {"text", on<Button>([](Button& button, Value value) { button.setTitle(translated(value)); })},
    {"sample", on<Button>([](Button& button, Value value) {
       if (g_ShowLayoutSamples) button.setTitle(value.text);
     })},
    {"enabled", on<Button>([](Button& button, Value value) { button.setEnabled(value.flag()); })},
    {"on", on<Button>([](Button& button, Value value) { button.setSelected(value.flag()); })},
    {"named", on<Button>([](Button& button, Value value) { button.named = value.flag(); })},
    {"sound", on<Button>([](Button& button, Value value) {
       // "none" stands first, so a misspelt sound is reported and the button stays silent.
       button.soundTag = choose<int>(value, {{"none", SOUNDTAG_NOSOUND},
                                             {"click", SOUNDTAG_CLICK},
                                             {"cancel", SOUNDTAG_CANCEL},
                                             {"tab", SOUNDTAG_TAB},
                                             {"select", SOUNDTAG_SELECT},
                                             {"open", SOUNDTAG_OPEN},
                                             {"tip", SOUNDTAG_TIP}});
     })},
    {"sink", on<Button>([](Button& button, Value value) { button.sink = value.number(); })},
};

const Setters switchSetters{
    {"marks", on<CheckBox>([](CheckBox& box, Value value) { box.setMarks(value.word(0), value.word(1)); })},
};

// "picture" is what fills the bar. The picture behind it is the "ground" of the boxSetters.
const Setters progressSetters{
    {"picture", on<ProgressBar>([](ProgressBar& bar, Value value) { bar.setFill(value.text); })},
    {"percent", on<ProgressBar>([](ProgressBar& bar, Value value) { bar.setPercentage(value.number()); })},
    {"sample", on<ProgressBar>([](ProgressBar& bar, Value value) {
       if (g_ShowLayoutSamples) bar.setPercentage(value.number());
     })},
    {"from", on<ProgressBar>([](ProgressBar& bar, Value value) {
       // An unknown word fills from the left, the first choice.
       bar.from = choose<FillFrom>(value, {{"left", FillFrom::Left},
                                           {"right", FillFrom::Right},
                                           {"bottom", FillFrom::Bottom},
                                           {"top", FillFrom::Top},
                                           {"around", FillFrom::Around}});
     })},
};

// Neither "range" nor "value" is among the names that go first, so they are applied in the order
// in which the element lists them.
const Setters slideSetters{
    {"pictures",
     on<Slider>([](Slider& slider, Value value) { slider.setPictures(value.word(0), value.word(1), value.word(2)); })},
    {"thickness", on<Slider>([](Slider& slider, Value value) { slider.thickness = value.number(); })},
    {"range", on<Slider>([](Slider& slider, Value value) { slider.setRange(value.number(0), value.number(1)); })},
    {"value", on<Slider>([](Slider& slider, Value value) { slider.setValue(value.number()); })},
};

const Setters inputSetters{
    {"styles", on<EditBox>([](EditBox& edit, Value value) {
       // One attribute names two text styles, the first word and the second, and both get the
       // correction of the language. It is called "styles", so it does not belong to the names
       // that makeNode applies first.
       edit.setStyles(inLanguage(textStyle(value.word(0))), inLanguage(textStyle(value.word(1))));
     })},
    {"focused", on<EditBox>([](EditBox& edit, Value value) { edit.setFocusedGround(value.text); })},
    {"wrong", on<EditBox>([](EditBox& edit, Value value) { edit.setErrorGround(value.text); })},
    {"placeholder", on<EditBox>([](EditBox& edit, Value value) { edit.setPlaceholder(translated(value)); })},
    {"limit", on<EditBox>([](EditBox& edit, Value value) { edit.setMaxLength(size_t(value.number())); })},
    {"password", on<EditBox>([](EditBox& edit, Value value) { edit.setPassword(value.flag()); })},
    {"multiline", on<EditBox>([](EditBox& edit, Value value) { edit.setMultiLine(value.flag()); })},
    {"sample", on<EditBox>([](EditBox& edit, Value value) {
       if (g_ShowLayoutSamples) edit.setText(value.text);
     })},
};

// Gap and padding go to the content and not to the view, because addChildren puts the children
// there as well.
const Setters scrollSetters{
    {"direction", on<ScrollView>([](ScrollView& view, Value value) {
       view.setDirection(
           choose<Scroll>(value, {{"down", Scroll::Down}, {"across", Scroll::Across}, {"both", Scroll::Both}}));
     })},
    {"gap", on<ScrollView>([](ScrollView& view, Value value) { view.content().gap = value.pair(); })},
    {"padding", on<ScrollView>([](ScrollView& view, Value value) { view.content().padding = value.edges(); })},
    {"bounces", on<ScrollView>([](ScrollView& view, Value value) { view.bounces = value.flag(); })},
};

// A list keeps gap and padding itself, so these stand before the scrollSetters of the same names.
// "direction" and "bounces" still come from there.
const Setters listSetters{
    {"gap", on<ListView>([](ListView& list, Value value) { list.gap = value.pair(); })},
    {"padding", on<ListView>([](ListView& list, Value value) { list.padding = value.edges(); })},
    {"columns", on<ListView>([](ListView& list, Value value) { list.columns = int(value.number()); })},
    {"sample", on<ListView>([](ListView& list, Value value) {
       // For a list the sample is a count: "6" gives it six entries. The callback does nothing, so
       // the cells look just as the layout describes them.
       if (g_ShowLayoutSamples) list.fill(std::vector<int>(size_t(value.number())), [](Node&, int) {});
     })},
    {"uneven", on<ListView>([](ListView& list, Value value) { list.uneven = value.flag(); })},
};

// --- The kinds

struct Kind {
  // The first that knows an attribute has it.
  Kind(Ref<Node> (*make_)(), std::initializer_list<const Setters*> all) : make(make_) {
    // try_emplace leaves a name alone once it is there, so the order of the tables decides: "text"
    // lists labelSetters before nodeSetters, and its "color" changes the letters and not the
    // node's color.
    for (const Setters* some : all)
      for (const auto& [attribute, setter] : *some) setters.try_emplace(attribute, &setter);
  }
  Ref<Node> (*make)();
  // Points into the tables above and owns nothing. Those tables are const and last as long as the
  // program, so the pointers stay good.
  std::unordered_map<std::string_view, const Setter*> setters;
};

// Gives each type a function of the same signature, whose address Kind can keep.
template <class T>
Ref<Node> plain() {
  return make<T>();
}
// The same for boxes, which need their flow when they are made. It is a template argument since a
// plain function pointer can't carry it along.
template <Flow flow>
Ref<Node> flowing() {
  return make<Box>(flow);
}
// Every text begins with the style "text", so an element without a "style" still has a font size
// and color. A "style" attribute replaces it later.
Ref<Node> text() {
  auto label = make<Label>();
  label->fit(0);
  label->setStyle(inLanguage(textStyle("text")));
  return label;
}

// Has to stand below the tables of setters: the constructor of Kind reads them, and within a file
// such objects are set up from top to bottom. A new element needs an entry here, with its most
// special table first.
const std::unordered_map<std::string_view, Kind> kinds{
    {"node", {plain<Node>, {&nodeSetters}}},
    {"stack", {flowing<Flow::Stack>, {&boxSetters, &nodeSetters}}},
    {"row", {flowing<Flow::Row>, {&boxSetters, &nodeSetters}}},
    {"column", {flowing<Flow::Column>, {&boxSetters, &nodeSetters}}},
    {"grid", {flowing<Flow::Grid>, {&boxSetters, &nodeSetters}}},
    {"text", {text, {&labelSetters, &nodeSetters}}},
    {"rich", {plain<RichLabel>, {&richSetters, &nodeSetters}}},
    {"image", {plain<Sprite>, {&imageSetters, &nodeSetters}}},
    {"beating", {plain<BeatingMark>, {&imageSetters, &nodeSetters}}},
    {"color", {plain<ColorLayer>, {&colorSetters, &nodeSetters}}},
    {"scenery", {plain<Scenery>, {&scenerySetters, &nodeSetters}}},
    {"figure", {plain<mxUIAnimation>, {&figureSetters, &nodeSetters}}},
    {"touch", {plain<Button>, {&buttonSetters, &boxSetters, &nodeSetters}}},
    {"switch", {plain<CheckBox>, {&switchSetters, &buttonSetters, &boxSetters, &nodeSetters}}},
    {"progress", {plain<ProgressBar>, {&progressSetters, &boxSetters, &nodeSetters}}},
    {"slide", {plain<Slider>, {&slideSetters, &boxSetters, &nodeSetters}}},
    {"input", {plain<EditBox>, {&inputSetters, &boxSetters, &nodeSetters}}},
    {"cutout", {plain<CutoutLayer>, {&cutoutSetters, &colorSetters, &nodeSetters}}},
    {"scroll", {plain<ScrollView>, {&scrollSetters, &nodeSetters}}},
    {"list", {plain<ListView>, {&listSetters, &scrollSetters, &nodeSetters}}},
};

void addChildren(Node& node, pugi::xml_node element) {
  // A list is a scroll view too, so it must be tested first; otherwise its cell would be added to
  // the content as an ordinary child.
  if (auto* list = dynamic_cast<ListView*>(&node)) {
    // Only the first element inside a list counts, as the pattern from which each cell is made.
    // The lambda keeps a pugixml handle, which does not own the XML, so the document must stay
    // loaded for as long as the list may make cells.
    if (const pugi::xml_node cell = element.first_child()) list->setCell([cell] { return makeNode(cell); });
    return;
  }
  auto* view = dynamic_cast<ScrollView*>(&node);
  Node& parent = view ? view->content() : node;
  for (const pugi::xml_node child : element.children()) {
    // The child comes back with its own attributes and children in place, so the z that is passed
    // on below is the one that its element gave.
    const Ref<Node> made = makeNode(child);
    parent.addChild(made, made->z());
  }
  // What else a button shows stands before its title.
  if (auto* button = dynamic_cast<Button*>(&node); button && button->hasTitle() && element.first_child())
    button->addChild(&button->titleLabel());
}
}  // namespace

// Lets a caller recognize a wrong element name, for which makeNode gives no warning.
bool isNodeKind(std::string_view element) { return kinds.contains(element); }

// The order of the steps matters: the basic attributes, the other attributes, the style by tag,
// and the children last.
Ref<Node> makeNode(pugi::xml_node element) {
  const auto kind = kinds.find(element.name());
  // An unknown element becomes an empty node, and its attributes and children are not read. The
  // layout around it is still built.
  if (kind == kinds.end()) return make<Node>();
  const Ref<Node> node = kind->second.make();
  // Applies one attribute through the table of the kind. A name that the kind does not know is
  // reported and passed over, and the node is kept.
  const auto set = [&](std::string_view name, pugi::xml_attribute attribute) {
    if (const auto setter = kind->second.setters.find(name); setter != kind->second.setters.end())
      (*setter->second)(*node, {attribute.value()});
    else
      warnOnce("a layout gives <" + std::string(element.name()) + "> an unknown \"" + attribute.name() + "\"");
  };
  // What the style says is only the beginning, and a picture brings its size.
  constexpr std::string_view first[] = {"style", "picture", "sample", "of"};
  // These go in the order of the list and not in that of the element. In <text color="..."
  // style="..."> the style would otherwise wipe out the color, and a picture would undo a width
  // that was written before it. A sample picture follows "picture" and so replaces it.
  for (const std::string_view name : first)
    if (const auto attribute = element.attribute(name.data())) set(name, attribute);
  // The rest are applied as they are written, without those that have had their turn, since
  // applying a style again would undo what came after it.
  for (const auto attribute : element.attributes())
    if (const std::string_view name = attribute.name(); !contains(first, name)) set(name, attribute);
  // Called when the attributes, the tag among them, are set and the children are not there yet, so
  // it meets the node by itself.
  styleByTag(*node);
  addChildren(*node, element);
  return node;
}

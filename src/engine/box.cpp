/*
 * Lays out children in a row, a column, a grid or on top of each other. Sizes are asked for
 * upwards through `wantedSize` and handed downwards through `takeSize`, which also places the
 * children. `settleIn` starts both: it goes down the tree, forgets the measures of children that
 * have changed, and lets the outermost box do the layout for all below. The needs that `measure`
 * finds are kept in each child's Place, so a change that isn't reported there goes unseen. Heights
 * count upwards, so rows and columns are filled from `inner.y + inner.h` down.
 */
#include "engine/box.h"

#include <algorithm>
#include <numeric>

#include "engine/pictures.h"
#include "engine/sprite.h"

Box::Box(Flow flow, Size size) : Node(size), flow(flow) {
  down = flow == Flow::Row || flow == Flow::Stack ? Level::Middle : Level::Top;
  if (flow == Flow::Grid) across = Align::Left;
  // A size given here is fixed; 0 leaves that side to the content.
  place().width = size.w;
  place().height = size.h;
}

void Box::setGround(std::string_view path) {
  ground_ = path.empty() ? nullptr : picture(path);
  // The ground can add to the size needed, so the box has to be measured again.
  stale_ = true;
}

void Box::draw(Canvas& canvas, const Paint& paint) {
  if (ground_) drawGround(canvas, paint, *ground_, {0, 0, size.w, size.h}, color);
}

// --- What there is to place

Box::Nodes Box::flowing() const {
  Nodes nodes;
  nodes.reserve(children().size());
  for (const auto& child : children())
    if (child->takesRoom() && !child->place().isPinned()) nodes.push_back(child.get());
  return nodes;
}

// Gives the room a child needs, margins included. `width` is what it may take, also with margins;
// 0 asks for its size without a limit.
Size Box::measure(Node& child, float width) {
  Place& place = child.place();
  // A size that no box has given was set from outside, and counts as the child's own from now on.
  if (child.size != place.given) place.natural = child.size;
  if (place.part > 0 && width > 0) place.width = place.part * width;
  // A fixed width goes first. Otherwise 200 with margins of 10 on both sides leaves 180. It never
  // falls below 1, because 0 would mean no limit at all.
  const float limit = place.width > 0 ? place.width : width > 0 ? std::max(1.f, width - place.margin.across()) : 0;
  // Two answers are kept, one without a limit and one for the last limit, since a layout asks for
  // both in turn.
  if (limit > 0 ? !place.limited || place.limit != limit : !place.free) {
    Size need = child.wantedSize(limit);
    if (place.width > 0) need.w = place.width;
    if (place.height > 0) need.h = place.height;
    (limit > 0 ? place.limited : place.free) = need;
    place.limit = limit;
  }
  const Size need = limit > 0 ? *place.limited : *place.free;
  return {need.w + place.margin.across(), need.h + place.margin.down()};
}

namespace {
float gaps(float gap, size_t count) { return count > 1 ? gap * float(count - 1) : 0; }
float sum(const std::vector<float>& parts) { return std::accumulate(parts.begin(), parts.end(), 0.f); }
// With too little room the result is negative: centred, a child that is 10 too wide sticks out by
// 5 on either side.
float start(Align align, float room) { return align == Align::Left ? 0 : align == Align::Center ? room / 2 : room; }
float start(Level level, float room) { return level == Level::Top ? 0 : level == Level::Middle ? room / 2 : room; }
}  // namespace

// The widths include margins but not gaps. Without a given width they are what the children want.
std::vector<float> Box::rowWidths(const Nodes& nodes, float width) const {
  std::vector<float> widths;
  for (Node* node : nodes) widths.push_back(measure(*node, 0).w);
  if (width <= 0 || nodes.empty()) return widths;
  const float room = width - gaps(gap.x, nodes.size());
  // Hands each node its part of the whole by weight. When all weights are 0 nothing changes, and
  // nothing is divided by 0.
  const auto share = [&](auto&& part, auto&& spread) {
    float whole = 0;
    for (Node* node : nodes) whole += part(*node);
    for (size_t i = 0; whole > 0 && i < nodes.size(); ++i) spread(widths[i], part(*nodes[i]) / whole);
  };
  const float rest = room - sum(widths);
  if (sharesWidth(nodes)) {
    // What the children want doesn't count here: in a room of 300, `grow` of 2 and of 0, which
    // weighs 1, give 200 and 100.
    share([](Node& node) { return node.place().grow > 0 ? node.place().grow : 1.f; },
          [&](float& wide, float part) { wide = room * part; });
  } else if (rest > 0) {
    share([](Node& node) { return node.place().grow; }, [&](float& wide, float part) { wide += rest * part; });
  } else if (rest < 0) {
    // Who has more to spare gives more: 30 too many, with 40 and 20 to spare and the same
    // `shrink`, takes 20 and 10. Fixed widths give nothing.
    share([](Node& node) { return node.place().width > 0 ? 0 : node.spareWidth() * node.place().shrink; },
          [&](float& wide, float part) { wide = std::max(1.f, wide + rest * part); });
  }
  return widths;
}

// A single child that knows its width keeps it.
bool Box::sharesWidth(const Nodes& nodes) const {
  return even && (nodes.size() != 1 || nodes.front()->place().width <= 0);
}

float Box::columnWidth(const Nodes& nodes, float width) const {
  const float count = float(std::max(1, columns));
  // A width of 320 with 3 columns and gaps of 10 makes columns of (320 - 20) / 3 = 100.
  if (width > 0) return (width - gap.x * (count - 1)) / count;
  float widest = 0;
  for (Node* node : nodes) widest = std::max(widest, measure(*node, 0).w);
  return widest;
}

// --- How much room

Size Box::wantedSize(float width) {
  // At least 1, as padding wider than the box would otherwise turn a narrow width into no limit.
  const float inner = width > 0 ? std::max(1.f, width - padding.across()) : 0;
  const Nodes nodes = flowing();
  Size need;
  if (flow == Flow::Row) {
    const std::vector<float> widths = rowWidths(nodes, inner);
    // Heights are asked for at the final widths, as a child made narrower may need to be higher.
    for (size_t i = 0; i < nodes.size(); ++i) need.h = std::max(need.h, measure(*nodes[i], widths[i]).h);
    need.w = sum(widths) + gaps(gap.x, nodes.size());
  } else if (flow == Flow::Grid) {
    const float wide = columnWidth(nodes, inner);
    const size_t count = size_t(std::max(1, columns));
    for (size_t row = 0; row < nodes.size(); row += count) {
      float high = 0;
      for (size_t i = row; i < std::min(row + count, nodes.size()); ++i)
        high = std::max(high, measure(*nodes[i], wide).h);
      need.h += high + (row > 0 ? gap.y : 0);
    }
    // Counts all columns, even when there are fewer children than that.
    need.w = wide * float(count) + gaps(gap.x, count);
  } else {
    for (Node* node : nodes) {
      const Size one = measure(*node, inner);
      need.w = std::max(need.w, one.w);
      need.h = flow == Flow::Column ? need.h + one.h : std::max(need.h, one.h);
    }
    if (flow == Flow::Column) need.h += gaps(gap.y, nodes.size());
  }
  need.w += padding.across();
  need.h += padding.down();
  return ground_ ? withGround(need) : need;
}

// A ground needs its own size wherever it doesn't stretch; one that stretches nowhere keeps its shape in another width.
Size Box::withGround(Size need) const {
  const Slice& slice = ground_->slice;
  const float wanted = place_ ? place_->width : 0;
  // A ground of 200 by 100 that stretches nowhere, in a box with a fixed width of 100, is halved
  // and asks for a height of 50.
  const float zoom = slice == Slice{} && wanted > 0 && ground_->size.w > 0 ? wanted / ground_->size.w : 1;
  if (slice.left + slice.right == 0 || need.w <= 0) need.w = std::max(need.w, ground_->size.w * zoom);
  if (slice.top + slice.bottom == 0 || need.h <= 0) need.h = std::max(need.h, ground_->size.h * zoom);
  return need;
}

// How much narrower the box could become. In a row the children's shares add up. Elsewhere the one
// that stays widest sets the bound: with 100 that can lose 60, and 80 that can lose nothing, the
// box can lose 20.
float Box::spareWidth() {
  const Nodes nodes = flowing();
  if (flow == Flow::Row) {
    float spare = 0;
    for (Node* node : nodes) spare += node->place().width > 0 ? 0 : node->spareWidth() * node->place().shrink;
    return spare;
  }
  float widest = 0, needed = 0;
  for (Node* node : nodes) {
    const float wide = measure(*node, 0).w;
    widest = std::max(widest, wide);
    needed = std::max(needed, node->place().width > 0 ? wide : wide - node->spareWidth() * node->place().shrink);
  }
  return widest - needed;
}

// --- Who stands where

bool Box::settleIn(bool inBox) {
  Place& own = place();
  // Negative until the first layout, so the size from the constructor isn't taken for a change.
  if (!inBox && own.given.w >= 0 && size != own.given) {  // somebody wants it in another size
    own.width = size.w;
    own.height = size.h;
    stale_ = true;
  }
  if (!inBox) stale_ |= (own.width > 0 && own.width != size.w) || (own.height > 0 && own.height != size.h);
  // Comparing the counts notices children that have come or gone.
  bool changed = stale_ || placed_ != children().size();
  // By index: children may come while others settle.
  for (size_t i = 0; i < children().size(); ++i) {
    // Held here, since settling may change the list of children.
    const Ref<Node> child = children()[i];
    Place& place = child->place();
    const bool anew = place.box != this;
    // What another box gave it means nothing here. No real size equals -1, so `measure` takes the
    // present one as the child's own.
    if (anew) place.given = {-1, -1}, place.put.reset();
    const bool inside = child->visible && child->settleIn(true);
    // Skips a child for which nothing has changed, so that its kept measures go on being used.
    if (!anew && !inside && !place.stale && place.shown == child->visible) continue;
    place.forget();
    changed = true;
  }
  // An inner box just reports the change; the box around it measures it again and gives it its
  // size.
  if (changed && !inBox) {
    const Size need = wantedSize(own.width);
    takeSize({own.width > 0 ? own.width : need.w, own.height > 0 ? own.height : need.h});
    own.given = size;
  }
  return changed;
}

void Box::takeSize(Size given) {
  size = given;
  const Rect inner{padding.left, padding.bottom, given.w - padding.across(), given.h - padding.down()};
  const Nodes nodes = flowing();
  // Old limits are lifted first, so that texts may grow again. Once placed, they show which is the
  // smallest, and a second round places all with that size.
  if (alike) limitTexts(nodes, false);
  placeAll(nodes, inner);
  if (alike && limitTexts(nodes, true)) placeAll(nodes, inner);
  for (const auto& child : children()) {
    Place& place = child->place();
    // Pinned children go by the size of the box and not by its padding, and don't affect the
    // others.
    if (place.isPinned() && child->visible) placePinned(*child);
    place.box = this;
    place.shown = child->visible;
    place.stale = false;
  }
  placed_ = children().size();
  stale_ = false;
}

void Box::placeAll(const Nodes& nodes, const Rect& inner) {
  if (flow == Flow::Row)
    placeRow(nodes, inner);
  else if (flow == Flow::Column)
    placeColumn(nodes, inner);
  else if (flow == Flow::Grid)
    placeGrid(nodes, inner);
  else
    for (Node* node : nodes) {
      // In a stack all get the same room. `fill` goes before what the node itself would do.
      const bool fills = node->place().fill.value_or(node->fillsBox());
      put(*node, inner, across, down, fills, fills);
    }
}

void Box::placeRow(const Nodes& nodes, const Rect& inner) {
  const bool shared = sharesWidth(nodes);
  const std::vector<float> widths = rowWidths(nodes, inner.w);
  // Never negative: a row that is too wide begins at the left edge and runs out at the right.
  float x = inner.x + start(across, std::max(0.f, inner.w - sum(widths) - gaps(gap.x, nodes.size())));
  for (size_t i = 0; i < nodes.size(); ++i) {
    Place& place = nodes[i]->place();
    // In a shared row the child's fixed width is put aside while it is placed, as it would keep
    // the child from filling its share. It has to be put back afterwards.
    const float own = std::exchange(place.width, shared ? 0 : place.width);
    put(*nodes[i], {x, inner.y, widths[i], inner.h}, across, down, shared || place.grow > 0, false);
    place.width = own;
    x += widths[i] + gap.x;
  }
}

void Box::placeColumn(const Nodes& nodes, const Rect& inner) {
  float needed = gaps(gap.y, nodes.size()), growth = 0;
  for (Node* node : nodes) {
    needed += measure(*node, inner.w).h;
    growth += node->place().grow;
  }
  const float rest = std::max(0.f, inner.h - needed);
  // Growing children use up the rest, so `down` matters only when none grows.
  float y = inner.y + inner.h - (growth > 0 ? 0 : start(down, rest));
  for (Node* node : nodes) {
    const float grow = node->place().grow;
    // With 60 to spare, `grow` of 1 and 2 adds 20 and 40.
    const float high = measure(*node, inner.w).h + (growth > 0 ? rest * grow / growth : 0);
    put(*node, {inner.x, y - high, inner.w, high}, across, Level::Middle, node->fillsBox(), grow > 0);
    y -= high + gap.y;
  }
}

void Box::placeGrid(const Nodes& nodes, const Rect& inner) {
  const size_t count = size_t(std::max(1, columns));
  const float wide = columnWidth(nodes, inner.w);
  float y = inner.y + inner.h;
  // Both heights include padding, so their difference is what the rows leave free.
  if (down != Level::Top) y -= start(down, std::max(0.f, size.h - wantedSize(size.w).h));
  for (size_t row = 0; row < nodes.size(); row += count) {
    const size_t end = std::min(row + count, nodes.size());
    float high = 0;
    for (size_t i = row; i < end; ++i) high = std::max(high, measure(*nodes[i], wide).h);
    // Aligns a last row that isn't full: with 2 of 3 columns of 100 and gaps of 10, 110 are free,
    // and centring moves the row by 55.
    float x = inner.x + start(across, float(count - (end - row)) * (wide + gap.x));
    for (size_t i = row; i < end; ++i, x += wide + gap.x)
      put(*nodes[i], {x, y - high, wide, high}, Align::Center, Level::Middle, nodes[i]->fillsBox(), false);
    y -= high + gap.y;
  }
}

void Box::placePinned(Node& child) {
  const Place& pins = child.place();
  const bool stretchedAcross = pins.left && pins.right, stretchedDown = pins.top && pins.bottom;
  // Pinned on both sides, the child gets what lies between: 300 less 20 and 30 is 250.
  const float room = stretchedAcross ? std::max(1.f, size.w - *pins.left - *pins.right) : pins.part > 0 ? size.w : 0;
  Size need = measure(child, room);
  if (stretchedAcross) need.w = room;
  if (stretchedDown) need.h = std::max(1.f, size.h - *pins.top - *pins.bottom);
  // The left pin goes before the right one, and that before the middle; without any of them the
  // child is centred.
  const float x = pins.left      ? *pins.left
                  : pins.right   ? size.w - *pins.right - need.w
                  : pins.middleX ? *pins.middleX - need.w / 2
                                 : (size.w - need.w) / 2;
  const float y = pins.top       ? size.h - *pins.top - need.h
                  : pins.bottom  ? *pins.bottom
                  : pins.middleY ? size.h - *pins.middleY - need.h / 2
                                 : (size.h - need.h) / 2;
  put(child, {x, y, need.w, need.h}, Align::Center, Level::Middle, stretchedAcross, stretchedDown);
}

void Box::put(Node& child, Rect room, Align across, Level down, bool fillAcross, bool fillDown) {
  Place& place = child.place();
  const Edges& margin = place.margin;
  room = {room.x + margin.left, room.y + margin.bottom, room.w - margin.across(), room.h - margin.down()};
  // `measure` takes margins off again, so they are added back. A pinned child with a `part` is
  // measured against the whole box; against its own room the share would be taken twice, half of
  // 300 and then half of 150.
  const Size need = measure(child, place.isPinned() && place.part > 0 ? size.w : room.w + margin.across());
  const bool wide = place.fill.value_or(fillAcross) && place.width <= 0;
  // Here `fill` can forbid filling but can't bring it about where the caller doesn't allow it.
  const bool high = place.fill.value_or(fillDown) && fillDown && place.height <= 0;
  // The width is held to the room, but the height isn't, so a child that is too high sticks out.
  child.takeSize({wide ? room.w : std::min(need.w - margin.across(), std::max(1.f, room.w)),
                  high ? room.h : need.h - margin.down()});
  place.given = child.size;
  place.aligned = across;
  const Vec2 corner{room.x + start(across, room.w - child.size.w),
                    room.y + room.h - child.size.h - start(down, room.h - child.size.h)};
  // A position is that of the anchor: a child 100 wide with its corner at 20 and its anchor at 0.5
  // stands at 70.
  const Vec2 at{corner.x + child.anchor.x * child.size.w + shift_.x,
                corner.y + child.anchor.y * child.size.h + shift_.y};
  // Written only when the layout has a new place for the child, so one that an action has moved
  // isn't pulled back by each layout.
  if (place.put != at) child.position = at;
  place.put = at;
}

// Gives the texts below the size of the smallest, or lifts that. True when one has changed by it.
bool Box::limitTexts(const Nodes& nodes, bool limit) {
  std::vector<Label*> texts;
  const auto collect = [&](auto& self, Node& node) -> void {
    // Another font size changes the needs of the text and of all that hold it, so their measures
    // are dropped.
    node.place().forget();
    if (auto* label = dynamic_cast<Label*>(&node); label && !label->text().empty()) texts.push_back(label);
    for (const auto& child : node.children()) self(self, *child);
  };
  for (Node* node : nodes) collect(collect, *node);
  float smallest = 1000, largest = 0;
  for (const Label* text : texts) {
    smallest = std::min(smallest, text->drawnFontSize());
    largest = std::max(largest, text->drawnFontSize());
  }
  // Also the case when there are no texts, as 1000 is then compared with 0. It saves the second
  // placing.
  if (limit && smallest >= largest) return false;
  for (Label* text : texts) text->limitFontSize(limit ? smallest : 0);
  return true;
}

// `by` is the whole shift and not a step: after 10, a call with 25 moves the children by 15.
void Box::shiftChildren(Vec2 by) {
  for (const auto& child : children()) {
    Place& place = child->place();
    // Children not yet placed by this box get the shift in `put`.
    if (place.box != this || !place.put) continue;
    child->position += by - shift_;
    *place.put += by - shift_;
  }
  shift_ = by;
}

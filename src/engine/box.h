// Boxes place their children themselves: nobody computes coordinates, and no text runs into its neighbour, whatever the
// language brings.
//
//   auto& row = panel.add(make<Box>(Flow::Row));
//   row.gap.x = 8;
//   row.add(make<Sprite>("kit/icon/gem"));
//   row.add(make<Label>("8,650"));
//
// Hidden children take no room. A child that code or an action moves away stays there until its place changes.
#pragma once
#include <vector>

#include "engine/label.h"
#include "engine/node.h"
#include "engine/texture.h"

enum class Flow : std::uint8_t { Stack, Row, Column, Grid };
enum class Level : std::uint8_t { Top, Middle, Bottom };

class Box : public Node {
 public:
  explicit Box(Flow flow = Flow::Stack, Size size = {});

  Flow flow;
  Vec2 gap;  // between columns, between rows
  Edges padding;
  Align across = Align::Center;  // where the children stand when there is room left
  Level down;
  int columns = 1;
  bool even = false;   // the children of a row share its width by their `grow`, whatever they hold
  bool alike = false;  // their texts all take the size of the smallest
  // After a change of what stands above, which a box doesn't notice by itself.
  void rearrange() { stale_ = true; }

  // The picture behind the children; an empty path takes it away.
  void setGround(std::string_view path);
  const Picture* ground() const { return ground_.get(); }

  Size wantedSize(float width) override;
  void takeSize(Size given) override;
  float spareWidth() override;
  bool fillsBox() const override { return true; }

 protected:
  bool settleIn(bool inBox) override;
  void draw(Canvas& canvas, const Paint& paint) override;
  // All children move by this, as the face of a pressed button does.
  void shiftChildren(Vec2 by);

 private:
  using Nodes = std::vector<Node*>;
  Nodes flowing() const;
  Size withGround(Size need) const;
  static Size measure(Node& child, float width);
  std::vector<float> rowWidths(const Nodes& nodes, float width) const;
  bool sharesWidth(const Nodes& nodes) const;
  float columnWidth(const Nodes& nodes, float width) const;
  void placeAll(const Nodes& nodes, const Rect& inner);
  void placeRow(const Nodes& nodes, const Rect& inner);
  void placeColumn(const Nodes& nodes, const Rect& inner);
  void placeGrid(const Nodes& nodes, const Rect& inner);
  void placePinned(Node& child);
  void put(Node& child, Rect room, Align across, Level down, bool fillAcross, bool fillDown);
  bool limitTexts(const Nodes& nodes, bool limit);

  Ref<Picture> ground_;
  Vec2 shift_;
  size_t placed_ = 0;
  bool stale_ = true;
};

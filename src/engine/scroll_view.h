// A window onto something larger. The content is a column, or a row in a view that scrolls across, and as long as what
// it holds:
//
//   view.content().add(make<Label>(longText)).fit(0, 100);
//
// The offset is where the content's lower left corner stands in the view: a list that scrolls down begins at its least
// offset and ends at 0, one that scrolls across begins at 0 and ends at its least.
#pragma once
#include <functional>

#include "engine/box.h"

enum class Scroll : std::uint8_t { Down, Across, Both };

class ScrollView : public Node {
 public:
  explicit ScrollView(Scroll direction = Scroll::Down, Size size = {});

  Box& content() { return *content_; }
  Scroll direction() const { return direction_; }
  void setDirection(Scroll direction);

  Vec2 offset() const { return content_->position; }
  Vec2 minOffset() const;
  Vec2 maxOffset() const;
  // Stays within the limits.
  void setOffset(Vec2 offset, float seconds = 0);
  void scrollToStart(float seconds = 0);
  void scrollToEnd(float seconds = 0);
  // The least movement that brings all of the node into view.
  void scrollTo(const Node& inside, float seconds = 0);

  bool draggable = true;  // by the finger; the program can scroll it in any case
  bool bounces = true;    // may be pulled past its ends
  bool isDragging() const { return keepsTouch; }
  bool isMoving() const { return isDragging() || velocity_.length() > 0 || glide_ > 0; }
  std::function<void()> onScroll;  // each time the offset has changed

  // The content grows about the middle of the view, within the limits.
  void setZoomLimits(float least, float most);
  void setZoom(float zoom);
  float zoom() const { return content_->scale.x; }

  bool onTouchBegan(const Touch& touch) override;
  void onTouchMoved(const Touch& touch) override;
  void onTouchEnded(const Touch& touch) override;
  void onTouchCancelled() override;
  bool takesOver(const Touch& touch) override;
  bool onWheel(float notches) override;
  void update(float seconds) override;

  Size wantedSize(float width) override;
  void takeSize(Size given) override;
  bool fillsBox() const override { return true; }

 protected:
  bool settleIn(bool inBox) override;
  Rect clipBox() const override;
  // The content has moved or the view has another size: lists fill their cells here.
  virtual void viewChanged() {}
  // Other content: back to the start at the next frame.
  void restart() { started_ = false; }
  Vec2 clamped(Vec2 offset) const;
  void putContent(Vec2 offset);

 private:
  Vec2 along(Vec2 v) const;  // the part of a movement that counts
  Size extent() const { return {content_->size.w * zoom(), content_->size.h * zoom()}; }

  Scroll direction_;
  Ref<Box> content_;
  Size viewSize_, contentSize_;
  bool started_ = false;
  Vec2 velocity_;
  Vec2 from_, to_;  // a movement over time
  float glide_ = 0, glided_ = 0;
  float leastZoom_ = 1, mostZoom_ = 1;
};

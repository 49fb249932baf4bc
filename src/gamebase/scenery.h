// A painted landscape in flat layers, as res/kit/scenes.json lists them: "page/tavern", "battle/plain". Near layers
// move more than far ones when the camera does. What is added to it stands before it, but for the counter of a shop and
// the like.
#pragma once
#include <string_view>
#include <vector>

#include "engine/node.h"

class Scenery : public Node {
 public:
  explicit Scenery(std::string_view name = {});
  // An unknown name leaves it empty, with a line in the log.
  void show(std::string_view name);
  // For screens whose lower part is covered: the landscape stands higher. So do those that are shown after it.
  void lift(float up);
  // Leaves layers out, such as "front left".
  void hide(std::string_view layers);
  // How far the camera stands beside its middle. Up to 70 to each side nothing ends.
  void moveCamera(Vec2 camera);

 protected:
  struct Layer {
    Ref<Node> node;
    Vec2 home;
    float depth;  // its share of the camera's way
  };
  const std::vector<Layer>& layers() const { return layers_; }
  void draw(Canvas&, const Paint& paint) override;
  void fillSides(const Affine& space) const;  // of a wide window, in this frame
  void addLayer(Ref<Node> node, float depth, bool inFront);

 private:
  std::vector<Layer> layers_;
  float lifted_ = 0;
};

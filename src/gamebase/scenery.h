// A painted landscape in flat layers, as res/kit/scenes.json lists them: "page/tavern", "battle/plain". Near layers
// move more than far ones when the camera does. What is added to it stands before it, but for the counter of a shop and
// the like.
#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/sprite.h"
#include "gamebase/record.h"

// A ground as the scene table tells it: one of the landscapes, or a picture, with others before it. Places are those of
// their middles, from the lower left corner; what has none stands in the middle.
struct SceneRow {
  struct Layer {
    std::string spinePath{}, sequenceName{};  // a figure and what it does, over and over
    std::string sprite{};                     // or a picture
    std::optional<double> posX{}, posY{}, scale{};
    int zorder{};
    FIELDS(spinePath, sequenceName, sprite, posX, posY, scale, zorder)
    bool operator==(const Layer&) const = default;
  };

  int id{};
  std::string bg{};  // a landscape's name, or a picture's path
  std::optional<double> bgScale{};
  std::string fg{}, fg1{}, fg2{};  // pictures before the fighters
  std::optional<double> fgPosX{}, fgPosY{}, fg1PosX{}, fg1PosY{}, fg2PosX{}, fg2PosY{};
  std::vector<Layer> layerList{};
  int avatarId{};  // who stands large in it: it is his picture
  FIELDS(id, bg, bgScale, fg, fgPosX, fgPosY, fg1, fg1PosX, fg1PosY, fg2, fg2PosX, fg2PosY, layerList, avatarId)
  bool operator==(const SceneRow&) const = default;
};

class Scenery : public Node {
 public:
  explicit Scenery(std::string_view name = {});
  // A landscape, or a picture by its path. What lacks or is broken has a plain one in its place, and a line in the log.
  void show(std::string_view name) { show(SceneRow{.bg = std::string(name)}); }
  void show(const SceneRow& scene);
  // For screens whose lower part is covered: the landscape stands higher. So do those that are shown after it. Pictures
  // stay where their row says.
  void lift(float up);
  // Leaves layers out, such as "front left".
  void hide(std::string_view layers);
  // How far the camera stands beside its middle. Up to 70 to each side nothing ends.
  void moveCamera(Vec2 camera);
  // Layers with an order above 0 stand among the fighters. Where these have a node of their own, which is in this one
  // and moves against the camera, the layers go there; with nothing they come back.
  void standAmong(Node* fighters);
  bool isAmongFighters() const;

 protected:
  struct Layer {
    Ref<Node> node;
    Vec2 home;
    float depth;  // its share of the camera's way
  };
  const std::vector<Layer>& layers() const { return layers_; }
  void draw(Canvas&, const Paint& paint) override;
  void fillSides(const Affine& space) const;  // of a wide window, in this frame
  void addLayer(Ref<Node> node, float depth, int z);

 private:
  void paint(std::string_view landscape);
  void addPictures(const SceneRow& scene, float depth);
  void addGround(const Ref<Sprite>& flat, float depth, int z);

  std::vector<Layer> layers_;
  Node* fighters_ = nullptr;
  bool isPainted_ = false;
  float lifted_ = 0;
};

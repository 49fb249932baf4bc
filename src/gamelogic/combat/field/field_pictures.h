// Everything that a battle may come to draw, of all its waves. As long as this node is drawn their textures are loaded
// and stay so: no blow waits for the disk.
#pragma once
#include "engine/node.h"
#include "engine/skeleton_data.h"

class Battle;

class FieldPictures : public Node {
 public:
  explicit FieldPictures(const Battle& battle);

 protected:
  void draw(Canvas&, const Paint&) override;

 private:
  void keepPicture(const Picture* picture);
  void keepSmall(const Picture& picture);
  void keepFigure(std::string_view path);

  std::vector<Ref<Texture>> textures_;
  std::vector<Ref<const SkeletonData>> figures_;
};

/*
 * Loads layouts by name and translates node trees in place. LayoutReaderLoad builds on
 * loadLayoutNode and stretches the root over the screen, while parts keep their own size.
 */
#include "gamebase/layout.h"

#include "gamebase/layout_nodes.h"
#include "gamebase/layout_source.h"
#include "gamebase/screen_fit.h"
#include "gamebase/text.h"

bool g_NeedLayoutTranslate = true;
bool g_ShowLayoutSamples = false;

Ref<Node> loadLayoutNode(std::string_view name) {
  const Ref<Node> root = makeNode(layoutSource(name));
  if (root->name.empty()) root->name = name;
  return root;
}

Ref<Node> LayoutReaderLoad(std::string_view name) {
  const Ref<Node> root = loadLayoutNode(name);
  root->size = g_Layout.area();
  // The size is also written into the place, so that the two agree on the root's extent.
  root->place().width = root->size.w;
  root->place().height = root->size.h;
  root->scale = {g_Layout.SCALE_X, g_Layout.SCALE_Y};
  root->position = {g_Layout.offsetX, 0};
  return root;
}

void translateLayoutNode(Node& root) {
  const Node* title = nullptr;
  // A button's title label is also among its children. It is remembered and skipped below, or its
  // text would be looked up a second time, already translated.
  if (auto* button = dynamic_cast<Button*>(&root); button && button->hasTitle()) {
    button->setTitle(getLayoutTextTable(button->title()));
    title = &button->titleLabel();
  } else if (auto* label = dynamic_cast<Label*>(&root)) {
    label->setText(getLayoutTextTable(label->text()));
  }
  for (const auto& child : root.children())
    if (child.get() != title) translateLayoutNode(*child);
}

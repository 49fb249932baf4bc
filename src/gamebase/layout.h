// Layouts: what a window shows, written in XML (res/layout/NAME.xml, with a README beside them).
//
//   const Ref<Node> root = LayoutReaderLoad("buycombat");
//   root->at<Button>("btnOk").onTap([this] { buy(); });
//   root->at<Label>("lbPrice").setText(numText(price));
#pragma once
#include <string_view>

#include "engine/button.h"
#include "engine/label.h"
#include "engine/list_view.h"
#include "engine/sprite.h"

// A whole window, fitted to the screen. Throws when there is no such layout; a broken one has stopped the client's
// start.
Ref<Node> LayoutReaderLoad(std::string_view name);
// A cell or another part, as large as it is.
Ref<Node> loadLayoutNode(std::string_view name);

// Shows what layouts give as samples of what code will fill in: for looking at a layout by itself.
extern bool g_ShowLayoutSamples;
// While false, the texts of layouts are shown as they are written.
extern bool g_NeedLayoutTranslate;
// Translates the texts below the node, such as those of windows that stay open while the language changes.
void translateLayoutNode(Node& root);

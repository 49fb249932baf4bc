// Pictures by the paths that the game calls them. In this order: a real file under the path; a drawing of that name,
// such as "kit/item/peach", from RESOURCES or the pages that the build packs; what the client's own rules make of it
// ("image/qn_icon/hero/1001.png"); a neutral card, with one line in the log. Names joined by "+" lie over each other,
// the first at the bottom: "kit/skill/coin_shu+kit/skill/ring_3+kit/skill/dragon".
#pragma once
#include <string>
#include <string_view>

#include "engine/texture.h"

constexpr std::string_view kUnknownPicture = "unknown";  // the path of the card

// Never nothing.
Ref<Picture> picture(std::string_view path);
// A drawing of this very name; nothing when there is none.
Ref<Picture> packedPicture(std::string_view name);

// The client's own rules, in gamebase/art_rules.cpp: the drawings for a path; empty when they know none.
std::string pictureRule(std::string_view path);

// Lets go of all that nothing has shown for a while.
void releaseUnusedPictures();
// All of them, whoever still holds one: it loads itself again when it is drawn.
void forgetPictures();
// The picture in faded colours, made at the first call.
Ref<Picture> grayTwin(const Picture& picture);
// The picture in twice its size; itself when it has no drawing, and until its turn has come: drawing one takes
// milliseconds, so that there is one a frame. Who shows few frames wants them all at once.
const Picture& sharpTwin(const Picture& picture);
inline bool sharpeningTakesTurns = true;

// The markup of the chat: "#007" is a face, "[color=0x3CB317]…[/color]" a coloured run. All else is plain text.
#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/geometry.h"

inline constexpr int kChatFaces = 54;

struct ChatPiece {
  std::string_view text;  // a part of the text read
  std::optional<Color> color{};
  int face = 0;  // from 1, in place of a text
};
// Faces that nobody has drawn are left out.
std::vector<ChatPiece> filtContent(std::string_view text);

std::string faceCode(int face);
bool isOnlyFaces(std::string_view text);  // or nothing at all

std::string replaceLineBreaks(std::string_view text, std::string_view by);
// In one line, without markup.
std::string chatStringFilter(std::string_view text);

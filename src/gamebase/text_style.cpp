/*
 * Turns the attributes of a named style's XML node into a TextStyle, once per name, and hands out
 * references to the kept result.
 */
#include "gamebase/text_style.h"

#include <map>
#include <string>

#include "engine/log.h"
#include "gamebase/layout_source.h"
#include "gamebase/layout_values.h"

namespace {
TextStyle read(pugi::xml_node source) {
  TextStyle style;
  const auto value = [source](const char* name) { return LayoutValue{source.attribute(name).value()}; };
  style.font = value("font").text == "title" ? Font::Title : Font::Text;
  style.size = value("size").number();
  style.fill = value("color").color();
  style.fillBottom = value("color").secondColor();
  // Without a stroke attribute the outline keeps TextStyle's defaults; with one, the same value
  // yields colour and width.
  if (!value("stroke").text.empty()) {
    style.stroke = value("stroke").color();
    style.strokeWidth = value("stroke").number(1);
  }
  return style;
}
}  // namespace

const TextStyle& textStyle(std::string_view name) {
  static std::map<std::string, TextStyle, std::less<>> styles;
  if (const auto known = styles.find(name); known != styles.end()) return known->second;
  const pugi::xml_node source = textStyleSource(name);
  if (!source) warn("no text style " + std::string(name));
  // Unknown names are kept too, so each warns only once. Map entries never move, which keeps
  // earlier references valid.
  return styles.emplace(name, source ? read(source) : TextStyle()).first->second;
}

// An attribute with its value, as a line of text.
#pragma once
#include "gamebase/attr.h"
#include "gamebase/text.h"
#include "gamecore/hero/look_tables.h"

// "ATK +1,250", "CRT +15%"
inline std::string attrText(const Attr& attr) {
  const std::string& name = mxHeroAttrLangTable.getItemPropStr(attr.type);
  return attr.addition == EAttrAdditionType::Fixed ? fillText("%s +%,d", name, attr.value)
                                                   : fillText("%s +%s%%", name, attr.value * 100);
}

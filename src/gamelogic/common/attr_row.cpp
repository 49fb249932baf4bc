/*
 * Fills rows of attributes: showAttrRows and showAttrRise both build on showAttrRow, which sets
 * the icon, the finished value text and the name with its tip.
 */
#include "gamelogic/common/attr_row.h"

#include <cmath>

#include "engine/button.h"
#include "gamebase/count_text.h"
#include "gamebase/slots.h"
#include "gamecore/hero/look_tables.h"
#include "gamelogic/common/hero_helper.h"

std::string attrValueText(const Attr& attr) {
  // A fixed 120.2 gives "121"; any other addition type gets a percent sign, so 2.1 gives "3%".
  return fillText(attr.addition == EAttrAdditionType::Fixed ? "%s" : "%s%%", foramatCurrency(std::ceil(attr.value)));
}

void showAttrRow(Node& row, int attrType, std::string value) {
  row.at<Sprite>("icon").swapPicture(mxHeroAttrLangTable.getAttrIcon(attrType));
  row.at<Label>("lbValue").setText(std::move(value));
  mxHeroHelper::setHeroAttrTip(nullptr, &row.at<Label>("lbName"), attrType, dynamic_cast<Button*>(&row));
}

void showAttrRise(Node& row, int attrType, std::string value, std::string next) {
  showAttrRow(row, attrType, std::move(value));
  // Tested before the next line moves the text away; an empty one hides the arrow.
  row.at("arrow").visible = !next.empty();
  row.at<Label>("lbNext").setText(std::move(next));
}

void showAttrRows(Node& box, const std::vector<Attr>& attrs) {
  box.visible = !attrs.empty();
  fillSlots(box, attrs, [](Node& row, const Attr& attr) { showAttrRow(row, attr.type, attrValueText(attr)); });
}

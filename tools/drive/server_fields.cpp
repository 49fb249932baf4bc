/*
 * Strips the fields listed in a table from a JSON record and from everything nested in it, in
 * place. The name passed down decides which entries apply, and the result tells whether anything
 * was removed.
 */
#include "server_fields.h"

namespace {
// A record is known by its message, or else by the field that holds it.
constexpr struct {
  std::string_view record, field;
} kOwnFields[]{
    {"Friend", "ChangeDiamon"},
    {"Friend", "NextTm"},
    {"FusionBase", "Luck"},
    {"GS_Bgz_FightStart_Ack", "BgzInfo"},
    {"GS_Game_Data_Ack", "DataChange"},
    {"GS_LegionBoss_FightStart_Ack", "DataChange"},
    {"GS_Mirage_RefreshBuff_Ack", "DataChange"},
    {"GS_Reset_HeadFrameId_Ack", "DataChange"},
    {"GS_Reset_HeadId_Ack", "DataChange"},
    {"GS_Reset_StyleId_Ack", "DataChange"},
    {"GS_WorldBoss_FightReborn_Ack", "DataChange"},
    {"GS_WorldEvent_AskEnd_Ack", "AskInfo"},
    {"GS_WorldEvent_Ask_Ack", "AskInfo"},
    {"GS_WorldEvent_RollingEnd_Ack", "RollingInfo"},
    {"GS_WorldEvent_Rolling_Ack", "RollingInfo"},
    {"GS_World_OpenFog_Ack", "DataChange"},
    {"MemberList", "RoleStateInfo"},
    {"Normal", "ChangeDiamon"},
    {"Normal", "NextTm"},
    {"Resource", "FoodTm"},
    {"Resource", "PeopleTm"},
    {"Resource", "WoodTm"},
    {"WorldInfo", "AskInfo"},
    {"WorldInfo", "RollingInfo"},
};
}  // namespace

bool leaveOutOwnFields(std::string_view name, Json& record) {
  bool isLess = false;
  // Items go by the name of their list: under "Friend", each record in the array loses its NextTm.
  if (record.is_array())
    for (Json& item : record.get_array()) isLess |= leaveOutOwnFields(name, item);
  if (!record.is_object()) return isLess;
  json::object& fields = record.get_object();
  for (const auto& own : kOwnFields)
    if (own.record == name) isLess |= fields.erase(own.field) > 0;
  // Runs after the erasing, so removed fields are not searched. The |= does not short-circuit, so
  // the walk goes on after a first find.
  for (auto&& field : fields) isLess |= leaveOutOwnFields(field.key(), field.value());
  return isLess;
}

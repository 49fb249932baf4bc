// Gift codes: each once for a player, some only in his first days.
#include <algorithm>
#include <cctype>

#include "engine/lists.h"
#include "engine/strings.h"
#include "practice/rules.h"

namespace {
struct GiftCode {
  std::string Code;  // in capitals
  int FirstDays{};   // 0: for good
  std::vector<Award> AwardList;
  FIELDS(Code, FirstDays, AwardList)
};
struct UsedGiftCodes {
  static constexpr std::string_view kName = "usedGiftCodes";
  std::vector<std::string> codes;
  FIELDS(codes)
};

struct GiftCodeReq {
  std::string Code;
  FIELDS(Code)
};
void redeemGiftCode(Player& player, const GiftCodeReq& request) {
  // Read once, at the first request, and kept from then on: changes to the file show only after a
  // restart.
  static const auto known = fromJson<std::vector<GiftCode>>(readJson("config/practice/gift_codes.json"));
  std::string typed(trim(request.Code));
  // The cast matters: toupper is undefined for negative values, which a plain char may have.
  for (char& letter : typed) letter = char(std::toupper(static_cast<unsigned char>(letter)));
  const auto gift = findIn(known, typed, &GiftCode::Code);
  refuseIf(!gift, ERefusal::NoSuchCode);
  std::vector<std::string>& used = player.state<UsedGiftCodes>().codes;
  refuseIf(contains(used, typed), ERefusal::CodeUsed);
  // The first day counts as 0, so with FirstDays of 7 the code works on days 0 to 6.
  refuseIf(gift->FirstDays != 0 && today() - player.firstDay >= gift->FirstDays, ERefusal::CodeExpired);
  // The trimmed form in capitals is kept, so "abc" and " ABC " count as one code.
  used.push_back(typed);
  player.award(gift->AwardList);
}
}  // namespace

extern const Feature giftCodesFeature{.rules = {{"GS_Game_ActCode_Req", rule(redeemGiftCode)}}};

// What can be had once or a few times each day of an event: the cipher box, the red bag, the award for activity.
#include "gamebase/award.h"
#include "gamecore/goals/task_handler.h"
#include "practice/events/schedule.h"
#include "practice/luck.h"

namespace {
// ---- The cipher box ----
struct SecretCodes {
  static constexpr std::string_view kName = "cipherCodes";
  std::map<std::string, std::vector<std::string>> ofEvent;  // in the order of its awards
  FIELDS(ofEvent)
};
constexpr int kCipherSymbols = 5, kCipherWheels = 4, kAllCodes = 625;

std::string codeNumber(int number) {
  std::string code;
  for (; code.size() < kCipherWheels; number /= kCipherSymbols) code += char('1' + number % kCipherSymbols);
  return code;
}

void renewGuesses(World&, Player& player, CipherBox& event) {
  event.Count = 0;
  std::vector<std::string>& codes = player.state<SecretCodes>().ofEvent[event.BaseInfo.UUID];
  if (codes.empty())
    for (const int number : getRandomIndex(kAllCodes, int(event.TargetList.size())))
      codes.push_back(codeNumber(number));
}
void forgetCodes(World&, Player& player, const CipherBox& event) {
  player.state<SecretCodes>().ofEvent.erase(event.BaseInfo.UUID);
}
constexpr EventKind<CipherBox> kCipherBox{"CipherBox", &OperateInfo::CipherBoxList, renewGuesses, forgetCodes};

struct CipherReq {
  std::string Cipher;
  FIELDS(Cipher)
};
void tryCipher(Player& player, CipherBox& event, const CipherReq& request) {
  const std::string& guess = request.Cipher;
  refuseIf(guess.size() != kCipherWheels || guess.find_first_not_of("12345") != guess.npos, ERefusal::IllegalRequest);
  refuseIf(event.Count++ >= event.LimitNum, ERefusal::NoAttempts);
  const std::vector<std::string>& codes = player.state<SecretCodes>().ofEvent[event.BaseInfo.UUID];
  const auto found = size_t(std::ranges::find(codes, guess) - codes.begin());
  if (found == codes.size()) return player.award({awardForWrongCipher()});
  refuseIf(event.TargetList.at(found).State == 1, ERefusal::AlreadyTaken);
  CipherTarget& target = event.TargetList[found];
  target.Cipher = guess;
  target.State = 1;
  player.award({target.Award});
}

// ---- The red bag ----
void refillRedBags(World&, Player&, BarrageCmd& event) { event.Count = 0; }
constexpr EventKind<BarrageCmd> kRedBags{"BarrageCmd", &OperateInfo::BarrageCmdList, refillRedBags};

void openRedBag(Player& player, BarrageCmd& event, const EventReq&) {
  refuseIf(event.Count++ >= event.LimitNum, ERefusal::NoAttempts);
  player.award(event.AwardList);
}

// ---- A busy day ----
void renewActivityAward(World&, Player&, DailyActive& event) { event.State = ECommonState::YES; }
constexpr EventKind<DailyActive> kBusyDay{"DailyActive", &OperateInfo::DailyActiveList, renewActivityAward};

void takeActivityAward(Player& player, DailyActive& event, const EventReq&) {
  refuseIf(event.State == ECommonState::END, ERefusal::AlreadyTaken);
  refuseIf(player.data.DailyTaskInfo->TaskTarget.Active < 100, ERefusal::NotReached);
  event.State = ECommonState::END;
  player.award(event.AwardList);
}
}  // namespace

extern const Feature dailyChancesFeature{
    .rules = {{"GS_Operate_CipherBox_Req", eventRule(kCipherBox, tryCipher)},
              {"GS_Operate_BarrageCmd_Req", eventRule(kRedBags, openRedBag)},
              {"GS_Operate_DailyActive_Req", eventRule(kBusyDay, takeActivityAward)}},
    .passTime = keepEvents<kCipherBox, kRedBags, kBusyDay>};

/*
 * Goes once through all goods of a snapshot or a change, repairs them in place and counts what was
 * odd. Each call makes its own Check, runs it over one list after the other and reports at the
 * end, so the log gets at most one line for each call. The type passed with a list decides which
 * table its ids are looked up in.
 */
#include "gamecore/player/checked_goods.h"

#include <algorithm>
#include <set>

#include "engine/log.h"
#include "gamecore/data_config.h"
#include "gamecore/player/data_change.h"

namespace {
constexpr int kMostSteps = 1000;                         // of levels and stars, which are walked one by one
constexpr long long kMostCount = 1'000'000'000'000'000;  // thousands of these still add up

class Check {
 public:
  // For the full lists of a snapshot: drops doubled records first, so that those are not counted
  // as unknown or out of range as well.
  template <class T>
  void operator()(std::vector<T>& list, EResourceType type) {
    std::set<KeyOf<T>> keys;
    // insert tells whether the key was new, so the first record with a key stays and later ones
    // go. The set is captured by reference because erase_if may copy the test.
    const auto isDoubled = [&](const T& record) { return !keys.insert(record.key()).second; };
    doubled_ += static_cast<long long>(std::erase_if(list, isDoubled));
    for (T& record : list) check(record, type);
  }
  // For a change: a part that is absent is skipped, and only its Update records are checked.
  // Doubles are left in for whoever applies them.
  template <class T>
  void operator()(std::optional<ListChange<T>>& change, EResourceType type) {
    if (change)
      for (T& record : change->Update) check(record, type);
  }

  // Each part begins with a comma, so that any mix of them joins on to the opening words, as in
  // "odd goods from the server, 2 unknown (first: Item 77), 1 doubled". If nothing was odd,
  // nothing is logged.
  void report() const {
    std::string line;
    if (unknown_ > 0) line += ", " + numText(unknown_) + " unknown (first: " + firstUnknown_ + ")";
    if (doubled_ > 0) line += ", " + numText(doubled_) + " doubled";
    if (absurd_ > 0) line += ", " + numText(absurd_) + " out of range";
    if (!line.empty()) warn("odd goods from the server" + line);
  }

 private:
  void check(ResourceStack& stack, EResourceType type) {
    known(type, stack.Id);
    // Counts may be negative here, unlike levels and experience, which start at 0.
    limit(stack.Count, -kMostCount, kMostCount);
  }
  void check(EquipInfo& equip, EResourceType type) {
    known(type, equip.TemplateId);
    steps(equip.Level, equip.Star);
  }
  void check(MowenInfo& mowen, EResourceType type) {
    known(type, mowen.TemplateId);
    steps(mowen.Level);
  }
  void check(TalismanInfo& talisman, EResourceType type) {
    known(type, talisman.TemplateId);
    steps(talisman.Level);
    // 0LL and not 0: limit takes one type for all three arguments, and a plain 0 would not compile
    // beside a long long.
    limit(talisman.Exp, 0LL, kMostCount);
  }
  void check(HeroInfo& hero, EResourceType type) {
    HeroBaseInfo& base = hero.HeroBaseInfo;
    known(type, base.TemplateId);
    steps(base.Level, base.QualityLevel, base.Star, base.StarLevel, hero.Xiulian.Level);
    for (HeroSkillInfo& skill : hero.SkillList) steps(skill.Level);
    for (HeroFateInfo& fate : hero.FateHeroList) steps(fate.Star);
    // What a hero wears comes inside his own record and not through the lists of equipment and
    // mowen, so it is checked here with the same rules.
    for (WornEquip& worn : hero.EquipList) check(worn.Equip, EResourceType::Equip);
    for (WornMowen& worn : hero.MowenList) check(worn.Mowen, EResourceType::Mowen);
    // TemplateId 0 means that he wears no talisman; without this check every such hero would count
    // as an unknown one.
    if (hero.Talisman.TemplateId != 0) check(hero.Talisman, EResourceType::Talisman);
  }

  void known(EResourceType type, int id) {
    // The counter moves only when the record is missing, and only the first miss finds it at 0, so
    // firstUnknown_ is written once.
    if (!g_DataConfig.hasResourceRecord(type, id) && unknown_++ == 0)
      firstUnknown_ = std::string(enumName<EResourceType>(type)) + " " + numText(id);
  }
  template <class Number>
  void limit(Number& number, Number least, Number most) {
    // Must come before the clamp, after which nothing is out of range any more. With steps, 5000
    // becomes 1000 and -3 becomes 0, and each adds 1.
    absurd_ += number < least || number > most;
    number = std::clamp(number, least, most);
  }
  void steps(auto&... numbers) { (limit(numbers, 0, kMostSteps), ...); }

  long long unknown_ = 0, doubled_ = 0, absurd_ = 0;
  std::string firstUnknown_;
};
}  // namespace

void checkGoods(GameData& snapshot) {
  Check check;
  check(snapshot.MoneyList, EResourceType::Money);
  check(snapshot.PropsList, EResourceType::Props);
  check(snapshot.ItemList, EResourceType::Item);
  check(snapshot.BoxList, EResourceType::Box);
  check(snapshot.GemList, EResourceType::Gem);
  check(snapshot.HeroList, EResourceType::Hero);
  check(snapshot.EquipList, EResourceType::Equip);
  check(snapshot.EquipFragList, EResourceType::EquipFrag);
  check(snapshot.HeroFragList, EResourceType::HeroFrag);
  check(snapshot.MowenList, EResourceType::Mowen);
  check(snapshot.TalismanList, EResourceType::Talisman);
  check.report();
}

void checkGoods(DataChange& change) {
  Check check;
  check(change.Money, EResourceType::Money);
  check(change.Props, EResourceType::Props);
  check(change.Item, EResourceType::Item);
  check(change.Box, EResourceType::Box);
  check(change.Gem, EResourceType::Gem);
  check(change.Hero, EResourceType::Hero);
  check(change.Equip, EResourceType::Equip);
  check(change.EquipFrag, EResourceType::EquipFrag);
  check(change.HeroFrag, EResourceType::HeroFrag);
  check(change.Mowen, EResourceType::Mowen);
  check(change.Talisman, EResourceType::Talisman);
  check.report();
}

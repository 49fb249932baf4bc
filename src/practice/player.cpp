/*
 * Moves goods in and out of a player's state and works out what the client must learn of it. Rules
 * change `data` and `own` directly; `record` then compares both with the JSON in `saved_`, writes
 * over what differs and keeps the former members in `replaced_`. From there `accept` turns the
 * former members into a change record, or `takeBack` puts them back and reads the state anew.
 * Awards and deeds gather beside this until they are taken or the rule is undone.
 */
#include "practice/player.h"

#include <algorithm>
#include <map>

#include "engine/lists.h"
#include "gamebase/version.h"
#include "gamecore/player/owned_list.h"
#include "gamecore/player/player_levels.h"
#include "practice/hero_value.h"
#include "practice/pieces.h"

namespace {
// Null means that the type is not kept as a count for each id; `give` then makes its pieces one by
// one, and `count` gives 0.
std::vector<ResourceStack>* countedGoods(GameData& data, int type) {
  switch (type) {
    case EResourceType::Money:
      return &data.MoneyList;
    case EResourceType::Props:
      return &data.PropsList;
    case EResourceType::Item:
      return &data.ItemList;
    case EResourceType::Box:
      return &data.BoxList;
    case EResourceType::Gem:
      return &data.GemList;
    case EResourceType::EquipFrag:
      return &data.EquipFragList;
    case EResourceType::HeroFrag:
      return &data.HeroFragList;
    default:
      return nullptr;
  }
}

// An empty purse stays: without one, the client takes even a price of nothing for too high.
void add(std::vector<ResourceStack>& stacks, int id, long long count, bool keepEmpty) {
  // `count` may be negative and nothing here holds the sum above zero, so `pay` compares before it
  // takes. The reference points into the vector, which is why its distance from the start is the
  // index to erase.
  ResourceStack& stack = findOrAdd(stacks, {.Id = id, .Count = 0, .ExpireTm = 0}, &ResourceStack::Id);
  stack.Count += count;
  if (stack.Count == 0 && !keepEmpty) stacks.erase(stacks.begin() + (&stack - stacks.data()));
}

// Experience is not kept in a purse: it makes levels, and each level brings stamina.
void gainExperience(Player& player, long long gained) {
  int& level = player.data.RoleBaseInfo.edit().Level;
  long long& exp = player.data.RoleCommonInfo.edit().RoleExp;
  // With a need of 100 at level 5 and 120 at level 6, 80 kept and 50 gained make 130: level 6 with
  // 30 left. One gain may pass several levels. At the highest level the experience stops at
  // exactly the need, and the surplus is lost.
  for (exp += gained; gained > 0 && exp >= mxPlayerUpgradeTable.getExpNeed(level);) {
    if (level >= g_VersionMgr.getMaxRoleLevel()) {
      exp = mxPlayerUpgradeTable.getExpNeed(level);
      return;
    }
    // The need is that of the level he leaves; `level++` has moved on when the next line asks for
    // the award, so the stamina is that of the level he reaches.
    exp -= mxPlayerUpgradeTable.getExpNeed(level++);
    add(player.data.MoneyList, EMoneyType::Tili, mxPlayerUpgradeTable.getLevelAward(level), true);
  }
}

struct MoneyDeed {
  EMoneyType money;
  ETaskType deed;
};
constexpr MoneyDeed spendingDeeds[] = {{EMoneyType::Tili, ETaskType::CostTili},
                                       {EMoneyType::Gold, ETaskType::CostGold},
                                       {EMoneyType::Diamond, ETaskType::CostDiamond}};
constexpr MoneyDeed earningDeeds[] = {{EMoneyType::Arena, ETaskType::ArenaMoney},
                                      {EMoneyType::Friendly, ETaskType::FriendMoney}};
void countMoney(Player& player, const Award& amount, std::span<const MoneyDeed> deeds) {
  for (const auto& [money, deed] : deeds)
    if (amount.type == EResourceType::Money && amount.id == money) player.did(deed, amount.count);
}

// The parts of a change record, and where their lists and keys stand in the state.
struct ListPart {
  std::string_view part, list, key;
};
constexpr ListPart listParts[] = {{"Money", "MoneyList", "Id"},
                                  {"Props", "PropsList", "Id"},
                                  {"Item", "ItemList", "Id"},
                                  {"Box", "BoxList", "Id"},
                                  {"Gem", "GemList", "Id"},
                                  {"EquipFrag", "EquipFragList", "Id"},
                                  {"HeroFrag", "HeroFragList", "Id"},
                                  {"Hero", "HeroList", "HeroBaseInfo"},
                                  {"Equip", "EquipList", "EquipId"},
                                  {"Mowen", "MowenList", "MowenId"},
                                  {"Talisman", "TalismanList", "UUID"}};

// Records of one type are written in one order, so that two of them are compared member by member, which is much
// quicker than looking each name up. One in another order counts as changed.
bool isSameRecord(const Json& one, const Json& other) {
  if (one.is_object() && other.is_object())
    return std::ranges::equal(one.get_object(), other.get_object(), [](const auto& a, const auto& b) {
      return a.key() == b.key() && isSameRecord(a.value(), b.value());
    });
  if (one.is_array() && other.is_array()) return std::ranges::equal(one.get_array(), other.get_array(), isSameRecord);
  return one == other;
}

// A hero's key stands one step deeper: HeroBaseInfo is itself an object, and its TemplateId is
// what tells heroes apart.
const Json& keyOf(const Json& record, const ListPart& part) {
  const Json& key = at(record, part.key);
  return key.is_object() ? at(key, "TemplateId") : key;
}

// Each record of `after` strikes its old one from `gone`, so what is left there has vanished. From
// 1:5 and 2:3 to 1:4 and 3:7, Update gets the records 1 and 3, and Del the key 2. `gone` points
// into `before`, which must stay as it is meanwhile.
json::object changeOf(const Json& before, const Json& after, const ListPart& part) {
  std::map<std::string, const Json*> gone;
  for (const Json& record : before.get_array()) gone.emplace(textOf(keyOf(record, part)), &record);
  json::array update, del;
  for (const Json& record : after.get_array()) {
    const auto old = gone.find(textOf(keyOf(record, part)));
    if (old == gone.end() || !isSameRecord(*old->second, record)) update.push_back(record);
    if (old != gone.end()) gone.erase(old);
  }
  for (const auto& [key, record] : gone) del.push_back(keyOf(*record, part));
  json::object change;
  if (!update.empty()) change["Update"] = std::move(update);
  if (!del.empty()) change["Del"] = std::move(del);
  return change;
}
}  // namespace

long long Player::count(const Award& what) const {
  const auto* stacks = countedGoods(const_cast<GameData&>(data), what.type);
  const ResourceStack* stack = stacks ? findByKey(*stacks, what.id) : nullptr;
  return stack ? stack->Count : 0;
}

void Player::give(const std::vector<Award>& awards) {
  for (const Award& award : awards) {
    const auto count = static_cast<long long>(award.count);
    countMoney(*this, award, earningDeeds);
    // RoleExp is of type Money too, so it must be caught before the purses; otherwise it would
    // pile up in MoneyList and make no levels.
    if (award.type == EResourceType::Money && award.id == EMoneyType::RoleExp)
      gainExperience(*this, count);
    else if (auto* stacks = countedGoods(data, award.type))
      add(*stacks, award.id, count, award.type == EResourceType::Money);
    else
      for (long long i = 0; i < count; ++i) givePiece(*this, award.type, award.id);
  }
}

void Player::award(const std::vector<Award>& awards) {
  give(awards);
  append(awards_, awards);
}

bool Player::canPay(const std::vector<Award>& costs) const {
  return std::ranges::all_of(costs,
                             [this](const Award& cost) { return static_cast<double>(count(cost)) >= cost.count; });
}

bool Player::canHold(const Award& what) const {
  return countedGoods(const_cast<GameData&>(data), what.type) || isPieceKnown(what.type, what.id);
}

// Each cost is taken before the next is compared, so two of the same id add up: 60 and 60 out of
// 100 refuse at the second. The first is gone from `data` by then, and it is `takeBack` that
// returns it.
void Player::pay(const std::vector<Award>& costs) {
  for (const Award& cost : costs) {
    const bool isMoney = cost.type == EResourceType::Money;
    // A negative cost would pass the comparison below, whatever he has.
    refuseIf(cost.count < 0, ERefusal::IllegalRequest);
    refuseIf(static_cast<double>(count(cost)) < cost.count, !isMoney                         ? ERefusal::NoMaterials
                                                            : cost.id == EMoneyType::Diamond ? ERefusal::NoDiamonds
                                                            : cost.id == EMoneyType::Tili    ? ERefusal::NoTili
                                                                                             : ERefusal::TooPoor);
    // The list cannot be null here: a type without one counts as 0, so a cost above 0 has just
    // been refused.
    if (cost.count > 0) add(*countedGoods(data, cost.type), cost.id, -static_cast<long long>(cost.count), isMoney);
    countMoney(*this, cost, spendingDeeds);
  }
}

// Asks only whether the bag is full already, and not how much is coming: with 199 pieces, five
// more still pass.
void Player::needRoomFor(const std::vector<Award>& awards) const {
  constexpr size_t room = 200;
  for (const Award& award : awards) {
    refuseIf(award.type == EResourceType::Equip && data.EquipList.size() >= room, ERefusal::EquipBagFull);
    refuseIf(award.type == EResourceType::Mowen && data.MowenList.size() >= room, ERefusal::MowenBagFull);
  }
}

void Player::did(ETaskType type, double count, int detail) {
  // Zero is left out, so `countMoney` need not ask whether anything was really paid or given.
  if (count > 0) deeds_.push_back({type, count, detail});
}

// Once a record is open it leads: `record` writes it over its member of `own`, so a change made
// there directly would be lost. `states_` keeps only a view of the name, which must therefore
// outlive the player, as a constant does.
KeptRecord& Player::open(std::string_view name, MakeKept make) const {
  std::unique_ptr<KeptRecord>& state = states_[name];
  if (!state) {
    state = make();
    if (const auto saved = own.find(std::string(name)); saved != own.end()) state->read(saved->second);
  }
  return *state;
}

namespace {
// Gives what stood there; null stands for none.
Json exchangeMember(json::object& record, std::string_view name, Json value) {
  // `operator[]` puts null where there was no member, so the swap hands back null for one that is
  // new. Storing null erases. Thus the value given back, when stored again, restores the record
  // exactly, even if that means removing the member.
  Json& member = record[name];
  member.swap(value);
  if (member.is_null()) record.erase(name);
  return value;
}

struct ChangedFields final : FieldVisitor {
  explicit ChangedFields(const Json& saved_) : saved(saved_) {}
  void visit(const char* name, void* field, const FieldCodec& codec) override {
    // The field is compared in place with its saved JSON, so new JSON is built only for what
    // differs.
    if (!codec.isWritten(field, at(saved, name))) fields.emplace_back(name, codec.write(field));
  }
  const Json& saved;
  std::vector<std::pair<const char*, Json>> fields;
};
template <class T>
auto changedFields(T& record, const Json& saved) {
  ChangedFields changed(saved);
  record.visitFields(changed);
  return std::move(changed.fields);
}
}  // namespace

void Player::replace(const char* group, std::string_view name, Json value) {
  json::object& all = saved_.get_object();
  // An empty group means the top of `saved_`. Any other must be an object there already, which is
  // why `record` makes "data" and "own" first.
  json::object& members = *group ? all[group].get_object() : all;
  replaced_.push_back({group, std::string(name), exchangeMember(members, name, std::move(value))});
}

void Player::takeBack() {
  // `replace` notes what it overwrites in `replaced_` again, so the list is moved out before the
  // loop and what the loop has added is cleared after it.
  for (Replaced& old : std::exchange(replaced_, {})) replace(old.group, old.name, std::move(old.before));
  replaced_.clear();
  data = {};
  RecordCodec<Player>::read(*this, saved_);
  // Open records are read anew in place and not thrown away, so references that `state` has given
  // out stay valid.
  for (const auto& [name, state] : states_) state->read(at(at(saved_, "own"), name));
  awards_.clear();
  deeds_.clear();
}

json::object Player::commit() {
  // No store write stands between the two steps here, so `saved_` counts as not yet written.
  isWritten_ = false;
  record();
  return accept();
}

// Most requests change little of all that a player is.
bool Player::record() {
  if (saved_.is_null()) saved_ = {{"data", json::object()}, {"own", json::object()}};
  // Comes before the comparison, so that whatever it changes in `data` is recorded with the rest.
  countPlayer(data);
  for (auto& [name, value] : changedFields<PlayerFacts>(*this, saved_)) replace("", name, std::move(value));
  for (auto& [name, value] : changedFields(data, saved())) replace("data", name, std::move(value));

  // Open records must reach `own` before `own` is compared with what was saved, or their changes
  // would be missed.
  for (const auto& [name, state] : states_)
    if (Json& kept = own[std::string(name)]; !state->isWritten(kept)) kept = state->write();
  // Taken only after the facts are written: a new member at the top of `saved_` may move the
  // others and leave this reference dangling.
  const Json& savedOwn = at(saved_, "own");
  // The names are gathered first, because `replace` erases from the very object that the loop
  // walks through.
  std::vector<std::string> gone;
  for (const auto& [name, value] : savedOwn.get_object())
    if (!own.contains(name)) gone.emplace_back(name);
  for (const std::string& name : gone) replace("own", name, {});
  for (const auto& [name, value] : own)
    if (!isSameRecord(value, at(savedOwn, name))) replace("own", name, value);
  return !replaced_.empty();
}

namespace {
const std::string kDoneRequests = "doneRequests";  // their signs, the oldest first
}  // namespace

bool Player::hasDone(std::string_view sign) const {
  const auto done = own.find(kDoneRequests);
  return done != own.end() && contains(listOf(done->second), Json(sign));
}

// `record` has already run, so the list is put into `saved_` here by hand; as it goes through
// `replace`, `takeBack` can still undo it. A full list of 20 loses its oldest sign and has 20
// again.
void Player::noteDone(std::string_view sign) {
  Json& done = own[kDoneRequests];
  json::array& signs = done.is_array() ? done.get_array() : done.emplace_array();
  if (signs.size() >= kRequestsKept) signs.erase(signs.begin());
  signs.emplace_back(sign);
  replace("own", kDoneRequests, done);
}

json::object Player::accept() {
  // With the former members moved out, `takeBack` can no longer return to them: the rule stands.
  const std::vector<Replaced> replaced = std::exchange(replaced_, {});
  const auto before = [&](std::string_view part) -> const Json* {
    for (const Replaced& one : replaced)
      if (one.name == part && one.group == std::string_view("data")) return &one.before;
    return nullptr;
  };
  json::object changes, news;
  for (const std::string_view part : {"RoleBaseInfo", "RoleCommonInfo", "VipExpInfo"})
    if (before(part)) changes[part] = at(saved(), part);
  // Lists go out as differences, while the three parts above go out whole. A list with no former
  // array, as when a player is first recorded, is not reported.
  for (const ListPart& part : listParts)
    if (const Json* old = before(part.list); old && old->is_array())
      if (json::object change = changeOf(*old, at(saved(), part.list), part); !change.empty())
        changes[part.part] = std::move(change);
  // When there are awards, DataChange goes along even if it is empty.
  if (!changes.empty() || !awards_.empty()) news["DataChange"] = std::move(changes);
  if (!awards_.empty()) news["AwardList"] = toJson(std::exchange(awards_, {}));
  return news;
}

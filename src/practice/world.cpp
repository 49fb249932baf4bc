/*
 * Holds players, accounts and shared records in memory over a store of rows, and changes them in
 * transactions. Inside transact(), edit() and openShared() note what is touched; keep() lets the
 * features hear of deeds, writes the changed rows at one go and accepts them, while an exception
 * makes takeBack() return to what was last kept. Notices wait until the write has succeeded before
 * takeNotices() can hand them out. catchUp() closes the days of each server up to the present
 * hour. Fellows are made when they are needed and aren't stored.
 */
#include "practice/world.h"

#include <algorithm>
#include <cmath>
#include <filesystem>

#include "engine/files.h"
#include "engine/guard.h"
#include "engine/lists.h"
#include "engine/log.h"
#include "engine/protect.h"
#include "gamebase/language.h"
#include "gamebase/message_table.h"
#include "gamebase/player_text.h"
#include "gamecore/guild/legion_handler.h"
#include "practice/fellows.h"
#include "practice/hero_value.h"
#include "practice/readers.h"
#include "practice/rules.h"

namespace {
constexpr std::string_view kPlayerRow = "player", kAccountRow = "account";
// The first role gets 1,000,001, since nextId counts from 1.
constexpr long long kRoleIdBase = 1'000'000;
constexpr size_t kFellowsHeld = 1000;
constexpr int kHoursCaughtUp = 400 * 24;  // a clock that leaps further is wrong

// `secret` is held here in its protected form, the plain one being in World::secret. `lastIds` has
// the last number given for each kind, and a `copiedAt` of 0 asks for a copy.
struct WorldRecord {
  static constexpr std::string_view kName = "world";
  std::string secret;
  std::map<std::string, long long> lastIds;
  int copiedAt{};  // an hour, counted as days are
  FIELDS(secret, lastIds, copiedAt)
};
// `hourPassed` is the last hour whose closings are done; catchUp goes on from the one after it.
struct ServerDays {
  Day opening{};
  int hourPassed{};  // counted as days are
  FIELDS(opening, hourPassed)
};
struct OpenServers {
  static constexpr std::string_view kName = "servers";
  std::map<int, ServerDays> days;
  FIELDS(days)
};

// Without these, ids would be given twice and days would not end: no game can go on from nothing.
bool isVital(std::string_view kind) { return kind == WorldRecord::kName || kind == OpenServers::kName; }

// Hours counted through: 5 o'clock on day 10 is 245. The remainder by 24 is the hour of the day
// again, and the quotient the day.
int presentHour() { return today() * 24 + hourOf(calendarTime()); }

// Both sides are taken by 24, so a closing hour of 24 matches midnight: hours 240 and 264 both fit
// it.
std::vector<const Feature*> closingAt(int hour) {
  std::vector<const Feature*> closing = playedFeatures();
  std::erase_if(
      closing, [hour](const Feature* feature) { return !feature->closeDay || feature->closingHour % 24 != hour % 24; });
  return closing;
}

// Works on a copy, so an account in memory keeps its plain credentials while the copy is protected
// for the store. `turn` is protect or unprotect.
Account withCredentials(Account account, std::string (*turn)(std::string_view)) {
  account.token = turn(account.token);
  account.ticket = turn(account.ticket);
  return account;
}
}  // namespace

// ---- Opening ----
World::World(const std::string& path) : store_(path) {
  // Accounts and players are read at once. Shared records follow when first asked for, in
  // openShared.
  store_.readAll(kAccountRow, [this](long long id, std::string_view text) {
    accounts.all.push_back(withCredentials(fromJson<Account>(parsed(kAccountRow, id, text)), unprotect));
  });
  store_.readAll(kPlayerRow, [this](long long id, std::string_view text) {
    (players_[id] = fromJson<Player>(parsed(kPlayerRow, id, text))).isWritten_ = true;
  });
  // Without a secret the store is new, and only then is the older file looked for.
  if (peek<WorldRecord>(0).secret.empty() && path != RecordStore::kInMemory)
    takeOver(std::filesystem::path(path).replace_extension(".json"));
  // Read now, though nothing is done with it, so that damage to this vital record shows at the
  // opening and not in the middle of a game.
  peek<OpenServers>(0);
  secret = unprotect(peek<WorldRecord>(0).secret);
  // Made once and stored, so that it is the same at the next opening.
  if (secret.empty()) transact([this] { shared<WorldRecord>(0).secret = protect(secret = randomHex(16)); });
}

Json World::parsed(std::string_view kind, long long id, std::string_view text) const {
  // Valid JSON that isn't an object counts as damaged too. The call to fail() must not return, as
  // the record is used right after it.
  std::optional<Json> record = parseJson(text);
  if (!record || !record->is_object())
    store_.fail(StoreFault::Damaged, std::string(kind) + " " + numText(id) + " is damaged");
  return std::move(*record);
}

void World::takeOver(const std::string& path) {
  std::error_code error;
  // Having no such file is the usual case for a new world. One that is there but can't be read is
  // a failure, so that nobody starts from nothing by mistake.
  if (!std::filesystem::exists(path, error)) return;
  const Json file = parseJson(readFile(path).value_or("")).value_or(Json());
  if (!file.is_object()) store_.fail(StoreFault::Other, path + ", from which it is to be made, can't be read");
  // One transaction for the whole file: if anything in it fails, nothing is written and the file
  // keeps its name for another try.
  transact([&] {
    shared<WorldRecord>(0).secret = textOf(at(file, "secret"));
    for (const Account& account : fromJson<std::vector<Account>>(at(file, "accounts")))
      accounts.add() = withCredentials(account, unprotect);
    for (Player& old : fromJson<std::vector<Player>>(at(file, "players"))) {
      // Read before the player is moved from.
      const long long id = old.id();
      Player& player = players_[id] = std::move(old);
      touched_.push_back(&player);
      // The number itself isn't used; the counter is to run on behind the players taken over.
      nextId("role");
      player.firstDay = today();
      // Only the first player of a server sets its days. Starting with the present hour leaves no
      // old closings to catch up with.
      shared<OpenServers>(0).days.try_emplace(player.serverId, ServerDays{today(), presentHour()});
      // Features that began then have left their traces.
      for (const char* feature : {"roleFeature", "formationFeature", "campaignFeature"})
        player.state<BegunFeatures>().names.push_back(feature);
      if (at(toJson(player.data), "BarInfo").is_object())
        player.state<BegunFeatures>().names.push_back("tavernFeature");
      // Begins the features not named above. Those named must not begin again: beginTavern, for
      // one, would put new pools in place of the old.
      beginFeatures(*this, player);
    }
  });
  // Only once everything is stored. If the renaming fails, the next opening still finds a secret
  // and doesn't read the file again.
  std::filesystem::rename(path, path + ".old", error);
}

// ---- Players ----
const Player* World::byRole(long long roleId) {
  // Null if the id belongs to neither a player nor a fellow. A fellow is made at the first
  // question and then held, but transact() may drop him, so the pointer must not be kept beyond
  // that.
  if (const auto real = players_.find(roleId); real != players_.end()) return &real->second;
  if (!isFellowId(roleId)) return nullptr;
  auto fellow = fellows_.find(roleId);
  if (fellow == fellows_.end()) fellow = fellows_.emplace(roleId, makeFellow(*this, roleId)).first;
  return &fellow->second;
}

const Player& World::get(long long roleId) {
  const Player* player = byRole(roleId);
  refuseIf(!player, ERefusal::NoSuchPlayer);
  return *player;
}

const Player* World::byName(int serverId, std::string_view roleName) {
  for (const Player* player : everybody(serverId))
    if (player->name() == roleName) return player;
  return nullptr;
}

std::vector<const Player*> World::players(int serverId) const {
  std::vector<const Player*> found;
  for (const auto& [id, player] : players_)
    if (player.serverId == serverId) found.push_back(&player);
  return found;
}

// Players come before fellows, and byName returns the first match in this order.
std::vector<const Player*> World::everybody(int serverId) {
  std::vector<const Player*> found = players(serverId);
  for (const long long id : regularFellows(serverId)) found.push_back(&get(id));
  return found;
}

// What to go back to is noted only for those who play: most of the saved ones never do.
Player& World::remembered(Player& player) {
  // Must run before the first change, or takeBack() would have nothing to go back to.
  if (player.saved_.is_null()) {
    player.record();
    player.accept();
  }
  return player;
}

// The way to change a player: it notes him in `touched_`, and keep() writes those alone.
Player& World::edit(long long roleId) {
  if (isFellowId(roleId)) {
    // A fellow is changed on a copy that lasts until the transaction ends. A second call within it
    // gets the same copy, so changes add up, but none of them is stored.
    const auto edited = findIn(editedFellows_, roleId, &Player::id);
    return edited ? *edited : editedFellows_.emplace_back(makeFellow(*this, roleId));
  }
  const auto found = players_.find(roleId);
  refuseIf(found == players_.end(), ERefusal::NoSuchPlayer);
  if (!contains(touched_, &found->second)) touched_.push_back(&remembered(found->second));
  return found->second;
}

// Doesn't note the player as touched; a change has to go through edit() to be written.
Player* World::find(std::string_view guid, int serverId) {
  for (auto& [id, player] : players_)
    if (player.guid == guid && player.serverId == serverId) return &remembered(player);
  return nullptr;
}

void World::checkName(int serverId, const std::string& roleName) const {
  // The length is in bytes, so three Latin letters are too short.
  refuseIf(roleName.size() < 4 || roleName.size() > MAX_ROLENAME_LEN || !isFitText(roleName), ERefusal::BadWords);
  for (const Player* player : players(serverId)) refuseIf(player->name() == roleName, ERefusal::NameTaken);
  for (const long long fellow : regularFellows(serverId))
    refuseIf(isReadAs(*this, fellowMark(fellow), roleName), ERefusal::NameTaken);
}

Player& World::addPlayer(const std::string& guid, int serverId, RoleBaseInfo role) {
  role.RoleId = kRoleIdBase + nextId("role");
  role.ServerId = serverId;
  role.Level = role.StyleId = 1;
  Player& player = players_[role.RoleId];
  // Noted before the features begin: if one of them throws, takeBack() removes the new player
  // altogether.
  added_.push_back(role.RoleId);
  touched_.push_back(&player);
  player.guid = guid;
  player.serverId = serverId;
  player.firstDay = today();
  player.seenAt = calendarTime();
  player.data.RoleBaseInfo.set(std::move(role));
  // The first player of a server opens it; for later ones the entry stays as it is.
  shared<OpenServers>(0).days.try_emplace(serverId, ServerDays{today(), presentHour()});
  // Comes last, since features read what is set above, as stockRecharges does with the first day.
  beginFeatures(*this, player);
  return player;
}

// ---- Shared records ----
KeptRecord& World::openShared(std::string_view name, long long id, MakeKept make, bool toChange) {
  // Reads the record at the first question, and starts a fresh one if the store has none. A
  // damaged vital record ends in parsed(), which fails; another one is set aside and begun anew.
  const SharedKey key(name, id);
  auto found = shared_.find(key);
  if (found == shared_.end()) {
    std::unique_ptr<KeptRecord> record = make();
    const auto text = store_.read(name, id);
    const auto saved = text ? parseJson(*text) : std::nullopt;
    const bool isLost = text && !isVital(name) && !(saved && saved->is_object());
    if (text && !isLost) record->read(parsed(name, id, *text));
    // What the record writes itself is kept for comparison, not the text of the store, so a mere
    // difference in form doesn't count as a change.
    std::string written = toText(record->write());
    if (isLost) setAside(name, id, *text, written);
    found = shared_.emplace(key, Shared{std::move(record), std::move(written)}).first;
  }
  // Marks it for keep(), which writes it if its text differs.
  if (toChange) touchedShared_.insert(key);
  return *found->second.record;
}

// It begins anew. What is left of it stays in the store, for who can mend it.
void World::setAside(std::string_view kind, long long id, const std::string& text, const std::string& fresh) {
  warn("damaged, and begun anew: " + std::string(kind) + " " + numText(id));
  const std::string kept = "damaged " + std::string(kind);
  // The old text and the fresh record go in together, so there is no moment with neither. This is
  // written at once and not with the running transaction.
  store_.write(std::vector<RecordStore::Row>{{kept, id, text}, {kind, id, fresh}});
  hasLostRecords_ = true;
}

// Starts at 1. The counter is part of the transaction, so a number given in work that fails is
// given again.
long long World::nextId(const std::string& kind) { return ++shared<WorldRecord>(0).lastIds[kind]; }

// ---- Days ----
Day World::openingDay(int serverId) {
  // An opening day that lies ahead, as after a clock was set back, counts as today. A server
  // without an entry gets the oldest opening of the others, or today if there is none.
  const auto& days = peek<OpenServers>(0).days;
  if (const auto found = days.find(serverId); found != days.end()) return std::min(found->second.opening, today());
  Day oldest = today();
  for (const auto& [id, server] : days) oldest = std::min(oldest, server.opening);
  return oldest;
}

// Once an hour, as soon as there is somebody to lose.
void World::keepCopy() {
  store_.tend();
  // A copy of this hour is enough, unless the store lacks one.
  const bool isCopied = peek<WorldRecord>(0).copiedAt == presentHour() && !store_.lacksCopy();
  if (players_.empty() || isCopied) return;
  // The hour is noted before the copy begins, and a second call in the same hour then does
  // nothing.
  transact([this] { shared<WorldRecord>(0).copiedAt = presentHour(); });
  store_.beginCopy();
}
// 0 is not the present hour, so the next keepCopy() makes a copy.
void World::copySoon() { shared<WorldRecord>(0).copiedAt = 0; }

// Loops over a copy of the map, because closing a day changes the original. `closings` is a budget
// for all servers together; the result is true while some of it is left, and false asks for
// another call.
bool World::catchUp(int closings) {
  keepCopy();
  for (const auto& [serverId, days] : std::map(peek<OpenServers>(0).days))
    if (days.hourPassed != presentHour()) catchUp(serverId, closings);
  return closings > 0;
}

void World::catchUp(int serverId, int& closings) {
  const int now = presentHour();
  // With a present hour of 1000, a `passed` of 1030 waits for the clock to come up. One of 1100 is
  // too far ahead: the loop below finds nothing to do, and the hour is set back to 1000.
  const int passed = peek<OpenServers>(0).days.at(serverId).hourPassed;
  // A clock that is set back a little closes no day twice; one that was far ahead must not stop the days for good.
  if (passed > now && passed <= now + 48) return;
  for (int hour = std::max(passed, now - kHoursCaughtUp) + 1; hour <= now; ++hour) {
    if (closingAt(hour).empty()) continue;
    // The budget is spent. closeDay has noted the last hour that was closed, so the next call goes
    // on from there.
    if (closings-- <= 0) return;
    closeDay(serverId, hour);
  }
  // Covers the hours in which nothing closes.
  transact([&] { passHour(serverId, now); });
}

void World::passHour(int serverId, int hour) {
  ServerDays& days = shared<OpenServers>(0).days[serverId];
  // An opening day ahead of the clock is moved to today for good.
  days = {std::min(days.opening, today()), hour};
}

// For all features whose day ends with that hour.
void World::closeDay(int serverId, int hour) {
  // The day handed over is the one that ends: with a closing hour of 5, hour 245 gives (245 - 5) /
  // 24 = 10, and with one of 24, hour 264 gives 10 as well. The hour is passed along with the
  // closings, so that they aren't repeated.
  letFeatures(
      *this, closingAt(hour), [&] { passHour(serverId, hour); },
      [&](const Feature& feature) { feature.closeDay(*this, serverId, (hour - feature.closingHour) / 24); });
}

// ---- Notices ----
void World::setOnline(long long roleId, bool isThere) {
  if (isThere)
    online_.insert(roleId);
  else
    online_.erase(roleId);
}

// Whoever is online must be a stored player, for at() throws on any other id.
std::vector<const Player*> World::online(int serverId) const {
  std::vector<const Player*> found;
  for (const long long id : online_)
    if (players_.at(id).serverId == serverId) found.push_back(&players_.at(id));
  return found;
}

std::set<int> World::busyServers() const {
  std::set<int> busy;
  for (const long long id : online_) busy.insert(players_.at(id).serverId);
  return busy;
}

double World::awayFor(const Player& player) const {
  if (player.isFellow()) return fellowAwayFor(player.id());
  // At least 1 for somebody who isn't online, even if he has just left or the clock was set back,
  // so 0 means that he is there.
  return isOnline(player.id()) ? 0 : std::max(std::floor(calendarTime() - player.seenAt), 1.0);
}

// Goes to `notices_`, which takeBack() drops: nobody hears of something that wasn't kept.
void World::notify(long long roleId, std::string_view message, json::object record) {
  if (isOnline(roleId)) notices_.push_back({roleId, std::string(message), std::move(record)});
}

void World::notifyServer(int serverId, std::string_view message, const json::object& record) {
  for (const Player* player : online(serverId)) notify(player->id(), message, record);
}

// Doesn't send the data but tells the client to ask for it with this request. The same one is
// noted once per transaction, however often it is called for.
void World::sync(long long roleId, std::string_view request) {
  const Notice notice{roleId, "GS_Game_SyncMsg_Ntf", {{"IdList", json::array{MSG_ID(request)}}}};
  if (isOnline(roleId) && !contains(notices_, notice)) notices_.push_back(notice);
}

std::vector<World::Notice> World::takeNotices() {
  if (!notices_.empty()) transact([] {});  // given outside of any rule
  return std::exchange(outbox_, {});
}

// ---- Transactions ----
json::object World::transact(const std::function<void()>& work, const Player* asker, std::string_view sign) {
  // Fellows grow by the day.
  if (std::exchange(fellowsMadeFor_, today()) != today() || fellows_.size() > kFellowsHeld) fellows_.clear();
  try {
    keep();  // what was set up from outside is not the work's to lose
    work();
    // A failure while keeping, as of the store's write, takes the work back as well.
    return keep(asker, sign);
  } catch (...) {
    takeBack();
    throw;
  }
}

// Who hears of a deed may do another, or touch another player.
void World::tellDeeds() {
  // Goes round until a round brings no new deed. Both loops must stand `touched_` growing under
  // them, hence the index: a feature may call edit() for another player, which would invalidate
  // iterators.
  for (bool heard = true; std::exchange(heard, false);)
    for (size_t i = 0; i < touched_.size(); ++i)
      for (const Deed& deed : touched_[i]->takeDeeds()) {
        heard = true;
        for (const Feature* feature : playedFeatures())
          if (feature->did) feature->did(*this, *touched_[i], deed);
      }
}

json::object World::keep(const Player* asker, std::string_view sign) {
  tellDeeds();
  for (size_t i = 0; i < touched_.size(); ++i) {
    countPlayer(touched_[i]->data);
    for (const Feature* feature : playedFeatures())
      if (feature->review) feature->review(*this, *touched_[i]);
  }
  // The review may have led to new deeds. They are told here, but not reviewed again.
  tellDeeds();

  // Up to the write this only gathers, so takeBack() can still undo everything if something
  // throws.
  std::vector<RecordStore::Row> rows;
  for (const SharedKey& key : touchedShared_) {
    const Shared& shared = shared_.at(key);
    std::string text = toText(shared.record->write());
    if (text != shared.written) rows.push_back({key.first, key.second, std::move(text)});
  }
  // The shared rows stand at the front, and their number tells later which texts to move back.
  const size_t sharedRows = rows.size();
  for (const Account* account : accounts.changed())
    rows.push_back({kAccountRow, toInt(account->userId), toText(toJson(withCredentials(*account, protect)))});
  bool hasChanged = !rows.empty();
  // record() must run for each player, whatever the result so far; |= doesn't stop early as ||
  // would.
  for (Player* player : touched_) hasChanged |= player->record();
  for (Player* player : touched_) {
    // The sign is noted only if the request has changed something, and before his row is made.
    if (player == asker && hasChanged && !sign.empty()) player->noteDone(sign);
    // A new player is written even if nothing of his was replaced.
    if (!player->replaced_.empty() || !player->isWritten_)
      rows.push_back({kPlayerRow, player->id(), toText(player->saved_)});
  }
  // One call for all rows, so that a change touching several records goes to the store together.
  store_.write(rows);

  for (RecordStore::Row& row : std::span(rows).first(sharedRows))
    shared_.at({row.kind, row.id}).written = std::move(row.text);
  accounts.accept();
  json::object news;
  // The asker gets his changes as the answer; others whose data changed are told to ask for
  // theirs.
  for (Player* player : touched_) {
    json::object changes = player->accept();
    player->isWritten_ = true;
    if (player == asker)
      news = std::move(changes);
    else if (!changes.empty())
      sync(player->id(), "GS_Game_Data_Req");
  }
  // Has to follow the loop above, which may add notices of its own.
  std::ranges::move(notices_, std::back_inserter(outbox_));
  notices_.clear();
  touched_.clear();
  added_.clear();
  editedFellows_.clear();
  touchedShared_.clear();
  return news;
}

void World::takeBack() {
  // Runs while the pointers still hold: the next line erases the players who were added.
  for (Player* player : std::exchange(touched_, {})) player->takeBack();
  for (const long long id : std::exchange(added_, {})) players_.erase(id);
  // Read back into the same object from the text last written, so references to the record stay
  // valid.
  for (const SharedKey& key : std::exchange(touchedShared_, {}))
    shared_.at(key).record->read(parseJson(shared_.at(key).written).value_or(Json()));
  accounts.takeBack();
  editedFellows_.clear();
  // The outbox stays, for what is in it belongs to transactions already kept.
  notices_.clear();
}

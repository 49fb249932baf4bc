#include "practice/world.h"

#include <algorithm>
#include <filesystem>

#include "engine/files.h"
#include "engine/log.h"
#include "engine/protect.h"
#include "gamebase/player_text.h"

World::World(std::string path) : path_(std::move(path)) {
  const Json file = parseJson(readFile(path_).value_or("{}")).value_or(Json());
  if (!file.is_object()) {
    // Somebody's heroes are in there: it is not written over.
    warn("the practice server cannot read " + path_);
    std::error_code error;
    std::filesystem::rename(path_, path_ + ".broken", error);
  }
  secret = unprotect(textOf(at(file, "secret")));
  if (secret.empty()) secret = randomHex(16);
  accounts.all = fromJson<std::vector<Account>>(at(file, "accounts"));
  for (Account& account : accounts.all)
    for (std::string* credential : {&account.token, &account.ticket}) *credential = unprotect(*credential);
  for (Player& player : fromJson<std::vector<Player>>(at(file, "players"))) {
    player.commit();
    players.push_back(std::move(player));
  }
}

void World::save() {
  if (!std::exchange(changed, false)) return;
  json::array all;
  for (const Player& player : players) all.push_back(toJson(player));
  std::vector<Account> kept = accounts.all;
  for (Account& account : kept)
    for (std::string* credential : {&account.token, &account.ticket}) *credential = protect(*credential);
  writeFile(path_,
            toText(json::object{{"secret", protect(secret)}, {"accounts", toJson(kept)}, {"players", std::move(all)}}));
}

Player* World::find(std::string_view guid, int serverId) {
  const auto found =
      std::ranges::find_if(players, [&](const Player& p) { return p.guid == guid && p.serverId == serverId; });
  return found == players.end() ? nullptr : &*found;
}
Player* World::byRole(long long roleId) {
  const auto found =
      std::ranges::find_if(players, [&](const Player& p) { return p.data.RoleBaseInfo->RoleId == roleId; });
  return found == players.end() ? nullptr : &*found;
}
Player* World::byName(int serverId, std::string_view roleName) {
  const auto found = std::ranges::find_if(
      players, [&](const Player& p) { return p.serverId == serverId && p.data.RoleBaseInfo->RoleName == roleName; });
  return found == players.end() ? nullptr : &*found;
}

void World::checkName(int serverId, const std::string& roleName) {
  refuseIf(roleName.size() < 4 || roleName.size() > MAX_ROLENAME_LEN || filter_spec_chars(roleName).changed ||
               !isValidText(filter_spec_chars_2(roleName)),
           ERefusal::BadWords);
  refuseIf(byName(serverId, roleName), ERefusal::NameTaken);
}

void World::notify(const Player& player, std::string_view message, json::object record) {
  notices.push_back({&player, message, std::move(record)});
}

// What is always on: awards for binding the account, for a new player's first thirty days, for signing in and for the
// player's level (the level pass).
#pragma once
#include "gamebase/table.h"
#include "gamecore/events/month_awards.h"

struct AccountAwardBase {
  struct AccountBind {
    std::vector<Award> awardList;
    FIELDS(awardList)
  } accountBind;
  FIELDS(accountBind)
};
extern BaseTable<AccountAwardBase> kAccountAwardTable;

// ---- The first thirty days ----
struct NoviceLoginRow {
  int day{};
  std::vector<Award> awardList;
  FIELDS(day, awardList)
};
struct NoviceLogins : Table<NoviceLoginRow> {
  using Table::Table;
  // The two pages of the window: the first week, and what follows.
  std::span<const NoviceLoginRow> records7() const;
  std::span<const NoviceLoginRow> records30() const;
  int getNextDay(int day) const;  // the next one with an award, 30 after the last
};
extern NoviceLogins mxNoviceLoginTable;

// ---- Signing in ----
struct SignRow {
  int day{};
  Award award;
  FIELDS(day, award)
};
struct Signs : Table<SignRow> {
  using Table::Table;
  std::span<const SignRow> getListByDays(int days) const;  // for a month that has so many
};
extern Signs mxSignTable;

struct SignTargetRow : MonthAwards<Award> {
  int day{};  // days signed this month
  FIELDS_OF(MonthAwards, day)
};
extern Table<SignTargetRow> mxSignTargetTable;

// ---- The level pass ----
struct ZhlBase {
  struct RoleLevel {
    int openLevel{};
    int goodsId{};  // what opens the paid awards
    FIELDS(openLevel, goodsId)
  } roleLevel;
  FIELDS(roleLevel)
};
extern BaseTable<ZhlBase> kZhlBaseTable;

struct ZhlLevelRow {
  int pass{};  // the player's level
  std::vector<Award> lowAward, highAward;
  FIELDS(pass, lowAward, highAward)
};
struct ZhlLevels : Table<ZhlLevelRow> {
  using Table::Table;
  struct Range {
    int min{999}, max{1};
  };
  Range getMinAndMax() const;
  int getCurIndex(int level) const;  // the last step that the level reaches, 1 before the first
  // The diamonds of all free and of all paid awards.
  int getAllLowAwardCount() const;
  int getAllHighAwardCount() const;
  int getDiamondsUpTo(int lowLevel, int highLevel) const;  // of the free and the paid awards together
};
void leaveOutLevelsToCome(std::vector<ZhlLevelRow>& rows);
extern ZhlLevels mxZhlLevelTable;

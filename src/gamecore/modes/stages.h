// Stages that are fought in order, chapter by chapter. The id of a stage is its chapter times `Factor` plus its place.
#pragma once
#include "gamebase/table.h"

template <Record Row, int Factor>
struct Stages : Table<Row> {
  using Table<Row>::Table;

  std::span<const Row> getRecordsByFid(int chapter) const {
    const auto stages = std::ranges::equal_range(this->records, chapter, {}, &Row::fid);
    return {stages.begin(), stages.end()};
  }
  // 0 for a chapter without stages.
  int getFirstId(int chapter) const {
    const auto stages = getRecordsByFid(chapter);
    return stages.empty() ? 0 : stages.front().id;
  }
  int getLastId(int chapter) const {
    const auto stages = getRecordsByFid(chapter);
    return stages.empty() ? 0 : stages.back().id;
  }
  int getForceId(int id) const {
    const Row* stage = this->getRecord(id);
    return stage ? stage->fid : -1;
  }
  // The stage after this one; the very first after 0; 0 after the last.
  int getNextId(int id) const {
    const int next = id == getLastId(id / Factor) ? (id / Factor + 1) * Factor + 1 : id + 1;
    return this->getRecord(next) ? next : 0;
  }
  // By somebody who has beaten all stages up to that one.
  bool isPassed(int chapter, int passedStage) const {
    const int last = getLastId(chapter);
    return last != 0 && passedStage >= last;
  }
};

// An enemy team: units on a grid of nine places, of which five are used.
struct NpcTeamRow {
  int id{};
  int p1{}, p3{}, p5{}, p7{}, p9{};  // unit template ids; 0 leaves a place empty
  int boss{};                        // the place of the boss
  int bossLvl{};                     // the level shown
  int lv{};
  double diff{1};  // how strong the team is for its level
  int unitAt(int place) const {
    return place == 1 ? p1 : place == 3 ? p3 : place == 5 ? p5 : place == 7 ? p7 : place == 9 ? p9 : 0;
  }
  FIELDS(id, p1, p3, p5, p7, p9, boss, bossLvl, lv, diff)
};
struct NpcPlace {
  int id{}, index{};
  bool operator==(const NpcPlace&) const = default;
};
struct NpcTeams : Table<NpcTeamRow> {
  using Table::Table;
  std::vector<NpcPlace> getLevelHeroList(int teamId) const;  // the occupied places, in order
  int getBossIndex(int teamId) const;                        // -1 when there is no boss
  int getBossTemplateId(int teamId) const;                   // 0 when there is none
  std::string getNpcLevelStr(int teamId) const;              // "Lv.7"; empty for an unknown team
};

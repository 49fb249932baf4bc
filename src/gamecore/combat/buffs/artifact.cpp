// What artifacts and their fates bring to every hero of their owner: a share that grows with their levels.
#include "gamecore/combat/buff_kit.h"

namespace {
// P1 is the share itself and not a level: 0.1 makes 31101 deal a tenth more and 31501 take a tenth
// less. Fates repeat some of these effects under ids of their own, and since replacement goes by
// id, 31201 and 50002 can stand on one hero together.
constexpr BuffDef rows[] = {
    {.id = 31101, .terms = {dealt(P1)}},
    {.id = 31201, .terms = {dealt(Scope::Physic, P1)}},
    {.id = 31202, .terms = {dealt(Scope::Magic, P1)}},
    {.id = 31301, .terms = {dealt(Scope::Wei, P1)}},
    {.id = 31302, .terms = {dealt(Scope::Shu, P1)}},
    {.id = 31303, .terms = {dealt(Scope::Wuu, P1)}},
    {.id = 31304, .terms = {dealt(Scope::Qun, P1)}},
    {.id = 31401, .terms = {dealt(Scope::Li, P1)}},
    {.id = 31402, .terms = {dealt(Scope::Zi, P1)}},
    {.id = 31403, .terms = {dealt(Scope::Ti, P1)}},
    {.id = 31501, .terms = {taken(P1)}},
    {.id = 31502, .terms = {taken(Scope::Physic, P1)}},
    {.id = 31503, .terms = {taken(Scope::Magic, P1)}},
    // Fates
    {.id = 50001, .terms = {maxHp(P1)}},
    {.id = 50002, .terms = {dealt(Scope::Physic, P1)}},
    {.id = 50003, .terms = {dealt(Scope::Magic, P1)}},
    {.id = 50004, .terms = {taken(Scope::Physic, P1)}},
    {.id = 50005, .terms = {taken(Scope::Magic, P1)}},
    {.id = 50006, .terms = {dealt(P1)}},
    {.id = 50007, .terms = {taken(P1)}},
};
}  // namespace

// The table has static storage, so what refers to its rows stays valid for the whole run.
BuffRows artifactBuffs() { return rows; }

// What talismans teach: so much less damage from one kind of attackers. The ability hands its share over as second
// value; the first is the same share of the holder's health.
#include "gamecore/combat/buff_kit.h"

namespace {
constexpr BuffDef rows[] = {
    {.id = 20610, .terms = {taken(P2)}},
    {.id = 20611, .terms = {taken(Scope::Magic, P2)}},
    {.id = 20612, .terms = {taken(Scope::Physic, P2)}},
    {.id = 20613, .terms = {taken(Scope::Wei, P2)}},
    {.id = 20614, .terms = {taken(Scope::Shu, P2)}},
    {.id = 20615, .terms = {taken(Scope::Wuu, P2)}},
    {.id = 20616, .terms = {taken(Scope::Qun, P2)}},
    {.id = 20617, .terms = {taken(Scope::Li, P2)}},
    {.id = 20618, .terms = {taken(Scope::Zi, P2)}},
    {.id = 20619, .terms = {taken(Scope::Ti, P2)}},
};
}  // namespace

BuffRows talismanBuffs() { return rows; }

/*
 * Decides whether the player may write to a chat channel now, from the server time of his last
 * line there and the wait of that channel.
 */
#include "gamecore/feature/chat_handler.h"

#include <cmath>

#include "gamebase/bubble.h"
#include "gamebase/text.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"

namespace {
constexpr double CD_CHAT_WORLD = 15, CD_CHAT_SERVER = 10, CD_CHAT_LEGION = 3;  // seconds between two lines
}

bool mxChatHandler::isCdEnd(EChatType channel) const {
  if (mxFunHelper.isLockAndTip(EFuncType::Chat)) return false;
  // A channel without a wait gets 0, a moment long past, so only the lock above can stop the
  // player there.
  const double freeAt = channel == EChatType::EWorld    ? ChatState.WorldCD + CD_CHAT_WORLD
                        : channel == EChatType::EServer ? ChatState.ServerCD + CD_CHAT_SERVER
                        : channel == EChatType::ELegion ? ChatState.LegionCD + CD_CHAT_LEGION
                                                        : 0;
  // Rounded up, so a started second still counts: after a world line at 100, the time 114.2 leaves
  // 0.8, which becomes 1, and he has to wait.
  const double left = std::ceil(freeAt - g_Self->kTimeHandler->getServerTime());
  if (left > 0) g_Bubble.bubbleInfo(text(11314, left));
  return left <= 0;
}

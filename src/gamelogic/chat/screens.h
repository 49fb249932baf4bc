// The screens of the chat.
#pragma once
#include "gamelogic/common/to_come.h"

// clang-format off
TO_COME(showTransSelWnd)
TO_COME(showCommonTransWnd)
TO_COME(showChatRuleWnd)
TO_COME(showChat)
TO_COME(showChatFaceWnd)
TO_COME(showChatBarInfoWnd)
TO_COME(showChatHeroCommentInfoWnd)
TO_COME(showChatHole5InfoWnd)
TO_COME(showChatFormationInfoWnd)
// clang-format on

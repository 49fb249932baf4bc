// What tells an event's kind, by the names of the controls; a layout has those that it needs. <event_banner/> has the
// picture "banner", the figure "host" and "lbEventDesc"; a page has "lbTitle"; <operate_scrollmsg/> is "marquee".
#pragma once
#include <string>

#include "gamebase/types.h"
#include "gamecore/events/operate_types.h"

class Node;

void showEventHead(Node& wnd, EOperateType kind);
// The line slides in, rests and slides out, again and again. An empty one hides the marquee.
void showScrollMsg(Node& marquee, const std::string& line);

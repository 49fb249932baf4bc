/*
 * Defines the three message tables, alike in form and keyed by id, and the lookup of a template's
 * text.
 */
#include "gamecore/social/message_tables.h"

MessageTemps mxChatTempTable{"config/temp/qn_chatTempCsv", by<&MessageTempRow::id>};
MessageTemps mxLogTempTable{"config/temp/qn_logTempCsv", by<&MessageTempRow::id>};
MessageTemps mxScrollTempTable{"config/temp/qn_scrollTempCsv", by<&MessageTempRow::id>};

// An id without a row gives an empty string, so callers need no null check.
std::string MessageTemps::getTemp(int id) const {
  const MessageTempRow* row = getRecord(id);
  return row ? row->temp.str() : "";
}

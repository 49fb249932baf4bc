/*
 * Sends the exchanges and purchases of live events and takes in their answers. The five requests
 * have the same three fields, so the message name alone tells the server which kind is meant. Each
 * answer applies its change, stores the one list under OperateInfo that belongs to it, and then
 * posts an event.
 */
#include "gamelogic/messages/msg_operate.h"

#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/send.h"

void GS_Operate_LimitTimeShop_Req(const std::string& eventUUID, int index, int count) {
  send("GS_Operate_LimitTimeShop_Req", {{"UUID", eventUUID}, {"Index", index}, {"Count", count}});
}
void GS_Operate_PropsExchange_Req(const std::string& eventUUID, int index, int count) {
  send("GS_Operate_PropsExchange_Req", {{"UUID", eventUUID}, {"Index", index}, {"Count", count}});
}
void GS_Operate_JiZi_Req(const std::string& eventUUID, int index, int count) {
  send("GS_Operate_JiZi_Req", {{"UUID", eventUUID}, {"Index", index}, {"Count", count}});
}
void GS_Operate_HolidayTaskScoreAward_Req(const std::string& eventUUID, int index, int count) {
  send("GS_Operate_HolidayTaskScoreAward_Req", {{"UUID", eventUUID}, {"Index", index}, {"Count", count}});
}
void GS_Operate_ResourceExchange_Req(const std::string& eventUUID, int index, int count) {
  send("GS_Operate_ResourceExchange_Req", {{"UUID", eventUUID}, {"Index", index}, {"Count", count}});
}

// Each entry names its own list, so an answer leaves the lists of the other kinds as they are. The
// event comes last, when the list is already stored for whoever redraws on it. Holiday tasks post
// an event of their own instead of Event_Update_Operate.
extern const Answers operateAnswers{
    {"GS_Operate_LimitTimeShop_Ack", {change, store("OperateInfo.LimitTimeShopList"), post(Event_Update_Operate)}},
    {"GS_Operate_PropsExchange_Ack", {change, store("OperateInfo.PropsExchangeList"), post(Event_Update_Operate)}},
    {"GS_Operate_JiZi_Ack", {change, store("OperateInfo.JiZiList"), post(Event_Update_Operate)}},
    {"GS_Operate_HolidayTaskScoreAward_Ack",
     {change, store("OperateInfo.HolidayTaskList"), post(Event_HolidayTask_Ack)}},
    {"GS_Operate_ResourceExchange_Ack",
     {change, store("OperateInfo.ResourceExchangeList"), post(Event_Update_Operate)}},
};

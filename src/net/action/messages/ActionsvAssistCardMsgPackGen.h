/*
 * Describes an assist card and the message that brings one whole. ActionsvCardMsgPackGen::Card
 * lists the same AssistCard, so a change to its fields alters that message data too.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "net/action/messages/CommonMsgPackGen.h"

// The assist cards that a battle card brings.
struct ActionsvAssistCardMsgPackGen {
  struct AssistCardParam {
    std::vector<CommonMsgPackGen::SkillParam> skills;
    DESCRIBE(AssistCardParam, skills)
  };

  struct AssistCard {
    int32_t objid = 0;
    int32_t assist_cardid = 0; // 0 for an empty place
    GameSide side{};
    CommonMsgPackGen::CardGrow card_grow;
    AssistCardParam param;
    DESCRIBE(AssistCard, objid, assist_cardid, side, card_grow, param)
  };

  // Nothing marks single fields as unchanged; the whole AssistCard is there.
  struct Update : Pelmo::PoolableMsgPackData<Update> {
    AssistCard param;
    MESSAGE(Update, 13000, Notice, Battle, Instant, param)
  };
};
MESSAGE_GROUP(ActionsvAssistCard, Update)

#pragma once

#include <cstdint>
#include <string>

#include "records/enums/Rewards.h"
#include "shared/dialogs/CommonMessage.h"
#include "shared/dialogs/CommonNoticeTag.h"

class Icon;

// Coins that have gathered while the player was away.
class ArenaNoticeTag : public CommonNoticeTag {
 public:
  engine::Ref<Icon> cmp_Icon;

  using CommonNoticeTag::Play;
  void Play(const std::string& title, int32_t coin, RewardType type, const Done& on_complete);
  // Each movement of the entrance, 0, or of the exit, 1, begins later.
  void AddDelay(size_t anim, float seconds);

  COMPONENT_CLASS(ArenaNoticeTag, CommonNoticeTag)
};

// How the player's own team, or their three, have defended them meanwhile.
class ArenaDefendResult : public CommonMessage {
 public:
  engine::Ref<engine::SceneObject> go_Team; // one team,
  engine::Ref<TemplateLinker> lnk_Deck;
  engine::Ref<engine::Text> txt_Power;
  engine::Ref<TemplateLinker> lnk_TrinityDeck; // or three

  static void Open(const std::string& text);
  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(ArenaDefendResult, CommonMessage)
};

#pragma once

#include <cstdint>
#include <string>

#include "ui/lists/DynamicElementBase.h"
#include "ui/navigation/Page.h"

// What each level of a guild brings.

class GuildLevelDetailListItem : public DynamicElementBase {
 public:
  struct GuildLevelDetailListData {
    int32_t level = 0;
    std::string drawReward;
    bool isGetRank = false; // the player's guild has reached it
  };

  engine::Ref<engine::Text> txt_Level;
  engine::Ref<engine::Text> txt_Reward;
  engine::Ref<engine::SceneObject> go_Get;

  void Refresh(DynamicElements& view, int elementIndex, DynamicElement& element) override;

  COMPONENT_CLASS(GuildLevelDetailListItem, DynamicElementBase)
};

// All levels, and how far it is to the next.
class GuildLevelDetail : public Page {
 public:
  engine::Ref<engine::Text> txt_GuildLevel;
  engine::Ref<engine::Text> txt_Exp;
  engine::Ref<SliderEx> sld_Exp;
  engine::Ref<DynamicElements> lst_RewardList;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(GuildLevelDetail, Page)
};

// The guild has risen from the level that is the event's id.
class GuildLevelUp : public Page {
 public:
  engine::Ref<engine::Text> txt_BeforeLevel;
  engine::Ref<engine::Text> txt_AfterLevel;
  engine::Ref<engine::Text> txt_GuildLevel;
  engine::Ref<DynamicElements> lst_RewardList;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(GuildLevelUp, Page)
};

// A line for each thing that is better than at the level before.
std::string GuildLevelReward(int32_t level);

#pragma once

#include "game/events/EventFloodCoopManager.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

class Icon;

// What guilds find in floods: each has a row, and a small page that any icon of it opens.

// A boost by its name.
class EventFloodCoopSeasonChangeListItem : public FilledListItem {
 public:
  using Boost = EventFloodCoopManager::GuildBoostInfo;

  engine::Ref<Icon> cmp_Icon;
  engine::Ref<ButtonEx> btn_Button;
  engine::Ref<engine::Text> txt_Name;
  engine::Ref<engine::SceneObject> go_NormalRareBase;
  engine::Ref<engine::SceneObject> go_RareBase;

  void Show(const Boost& boost);

  COMPONENT_CLASS(EventFloodCoopSeasonChangeListItem, FilledListItem)
};

// Also with what it does now. One of a later season is covered.
class EventFloodCoopGuildBoostListItem : public EventFloodCoopSeasonChangeListItem {
 public:
  engine::Ref<engine::SceneObject> go_EffectParam;
  engine::Ref<engine::Text> txt_EffectParam;
  engine::Ref<engine::SceneObject> go_Overlay;
  engine::Ref<engine::Text> txt_OverlayText;
  engine::Color clr_EffectParamNormalColor = engine::Color::Black;
  engine::Color clr_EffectParamFullColor = engine::Color::Black;

  void Show(const Boost& boost);

  COMPONENT_CLASS(EventFloodCoopGuildBoostListItem, EventFloodCoopSeasonChangeListItem)
};

// What the player's guild has found.
class EventFloodCoopGuildBoost : public Page {
 public:
  engine::Ref<DynamicList> lst_NormalGuildBoostList;
  engine::Ref<DynamicList> lst_RareGuildBoostList;
  engine::Ref<engine::Text> txt_Message;
  int32_t cantVerticalScrollCount = 3; // so many fit

  engine::Task<> OnPretreat(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  BackKey OnBackKey() override { return BackKey::OwnEvent; }

  COMPONENT_CLASS(EventFloodCoopGuildBoost, Page)
};

// A new season has begun. It is the event's id; without one it is the present one.
class EventFloodCoopSeasonChange : public Page {
 public:
  engine::Ref<engine::SceneObject> go_RareGuildBoost;
  engine::Ref<DynamicList> lst_RareGuildBoostList;
  engine::Ref<engine::Text> txt_SeasonMessage;
  engine::Ref<engine::Text> txt_Message;
  int32_t cantVerticalScrollCount = 1;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  BackKey OnBackKey() override { return BackKey::OwnEvent; }

  COMPONENT_CLASS(EventFloodCoopSeasonChange, Page)
};

// All that there is to know of a boost, above any page: it opens by "OpenEventFloodCoopGuildBoostDetail" for the icon
// that was touched, or else for the boost whose id the event has.
class CommonGuildBoostDetail : public Page {
 public:
  static constexpr std::string_view BtnEventName = "OpenEventFloodCoopGuildBoostDetail";

  engine::Ref<Icon> cmp_Icon;
  engine::Ref<engine::Text> txt_Name;
  engine::Ref<engine::Text> txt_Info;
  engine::Ref<engine::SceneObject> go_EffectParam;
  engine::Ref<engine::Text> txt_EffectParam;
  engine::Color clr_EffectParamNormalColor = engine::Color::Black;
  engine::Color clr_EffectParamFullColor = engine::Color::Black;

  static void Open(PageEvent& ev);
  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(CommonGuildBoostDetail, Page)
};

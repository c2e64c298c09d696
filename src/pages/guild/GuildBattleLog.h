#pragma once

#include "game/guild/GuildDamageLog.h"
#include "ui/lists/DynamicElementBase.h"
#include "ui/navigation/Page.h"

// Who fought against the guild's bosses, day by day.
class GuildBattleLog : public Page {
 public:
  engine::Ref<DynamicElements> lst_LogList;
  engine::Ref<engine::SceneObject> go_Empty;

  engine::Task<> OnInitialize(PageEvent& ev) override;

  COMPONENT_CLASS(GuildBattleLog, Page)
};

// A line of it. Its templates stand in the order of DamageLogType.
class GuildBattleLogListItem : public DynamicElementBase {
 public:
  engine::Ref<engine::Text> txt_Day;
  engine::Ref<SplitAlphaImage> img_CharacterIcon;
  engine::Ref<engine::Text> txt_UserName;
  engine::Ref<engine::Text> txt_Time;
  engine::Ref<engine::Text> txt_Damage;

  void Refresh(DynamicElements& view, int elementIndex, DynamicElement& element) override;

  static void Fill(const engine::Ref<DynamicElements>& view, const GuildDamageLog::Rows& rows);

  COMPONENT_CLASS(GuildBattleLogListItem, DynamicElementBase)
};

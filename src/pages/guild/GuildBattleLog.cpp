/*
 * Shows the damage log as a list of mixed rows. Fill turns each record into an element whose type
 * picks the template, and Refresh later writes that record into the row drawn for it.
 */
#include "pages/guild/GuildBattleLog.h"

#include "data/tables/TextTables.h"
#include "engine/text/Format.h"
#include "game/guild/GuildBattleManager.h"
#include "records/data/GuildBattles.h"
#include "shared/icons/PlayerFace.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/lists/DynamicElements.h"
#include "ui/text/WrittenText.h"

using Row = GuildDamageLog::DamageLogData;

COMPONENT_FIELDS(GuildBattleLog, lst_LogList, go_Empty)
COMPONENT_FIELDS(GuildBattleLogListItem, txt_Day, img_CharacterIcon, txt_UserName, txt_Time, txt_Damage)

engine::Task<> GuildBattleLog::OnInitialize(PageEvent&) {
  const GuildDamageLog::Rows& rows = GuildBattles().damageLog.damageViewList;
  GuildBattleLogListItem::Fill(lst_LogList, rows);
  Show(go_Empty, rows.empty());
  return {};
}

void GuildBattleLogListItem::Fill(const engine::Ref<DynamicElements>& view, const GuildDamageLog::Rows& rows) {
  if (!view) return;
  view->ClearElements();
  // Both are carried from row to row, and total is handed over at the end.
  engine::Vector2 place{0}, total{0};
  for (const Row& row : rows) {
    // The element gets its own copy of the record, so it doesn't depend on rows afterwards.
    view->AddElementPositionMove(int(row.type), total, place, 0, std::make_shared<Row>(row), engine::AxisY);
  }
  view->ApplyElements(total);
}

void GuildBattleLogListItem::Refresh(DynamicElements&, int, DynamicElement& element) {
  const auto row = element.obj.GetShared<Row>();
  if (!row) return;
  SetText(txt_Day, Words("guild_battle", 1, row->day));
  // A row without a log has only its day to show.
  if (!row->log) return;
  ShowPlayerFace(img_CharacterIcon, row->log->profile_cardid);
  SetWritten(txt_UserName, row->log->user_name);
  SetText(txt_Time, row->time);
  // A challenge shows fixed words in place of the damage number.
  const bool isFighting = row->type == GuildDamageLog::DamageLogType::Challenge;
  SetText(txt_Damage, isFighting ? Words("guild_battle", 10) : engine::Format("{0:N0}", int64_t{row->log->damage}));
}

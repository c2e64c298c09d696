/*
 * Adds a score to the report of a flood battle: the total damage and the rank reached with it,
 * shown only when the battle's data hold a damage entry.
 */
#include "pages/events/EventFloodCoopBattleReport.h"

#include "assets/load/SingleAssetLoader.h"
#include "engine/ui/graphics/Text.h"
#include "shared/icons/CompetitionIcons.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"

COMPONENT_FIELDS(EventFloodCoopBattleReport, img_rank, txt_point, go_Score)

engine::Task<> EventFloodCoopBattleReport::OnInitialize(PageEvent& ev) {
  co_await QuestMultiResultReport::OnInitialize(ev);
  const bool isScored = game() && !game()->received.damage_battle.empty();
  Show(go_Score, isScored);
  if (!isScored) co_return;
  // Only the first entry is read; the check above has made sure that it exists.
  const proto::CoopDamageBattleHistoryInfo& score = game()->received.damage_battle[0];
  SetNumber(txt_point, score.total_damage);
  CompetitionUtility::LoadRankImage(img_rank->Object().GetOrAdd<SingleAssetLoader>(), *img_rank,
                                    score.result_battle_rank);
}

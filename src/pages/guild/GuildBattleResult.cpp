/*
 * Fills the result page from the manager's endBattleData, then animates the boss's life.
 * OnInitialize works out the shares of life before and after the battle and keeps them in before_
 * and after_. OnPageStart then starts SinkGauge, which lowers the front gauge from one to the
 * other while sld_HpBefore stays put.
 */
#include "pages/guild/GuildBattleResult.h"

#include <algorithm>
#include <cmath>

#include "data/tables/CardTables.h"
#include "data/tables/TextTables.h"
#include "engine/device/Clock.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/widgets/Slider.h"
#include "game/guild/GuildBattleManager.h"
#include "records/methods/GuildBattle.h"
#include "ui/Widgets.h"
#include "ui/text/ZunUIUtility.h"

COMPONENT_FIELDS(GuildBattleResult, txt_Title, txt_Damage, txt_BossName, txt_Hp, sld_HpBefore, sld_HpGauge, txt_Score,
                 txt_TotalScore, txt_GuildScore)

engine::Task<> GuildBattleResult::OnInitialize(PageEvent&) {
  const auto end = GuildBattles().endBattleData;
  // Without data both shares stay 0, so SinkGauge then draws an empty gauge.
  if (!end || end->enemy_infos.empty()) return {};
  const proto::GuildBattleEnemyInfo& boss = end->enemy_infos[0];
  int64_t score = 0;
  for (const cache::BattleScoreCache& part : end->result.scores) score += part.score_point;
  SetText(txt_Title, Words("guild_battle", boss.hp_now > 0 ? 20 : 12));
  SetText(txt_Damage, ZunUIUtility::Grouped(end->result.damage));
  SetText(txt_Score, ZunUIUtility::Grouped(score));
  SetText(txt_TotalScore, ZunUIUtility::Grouped(end->score_point));
  SetText(txt_GuildScore, ZunUIUtility::Grouped(end->guild_score_point));
  SetText(txt_Hp, Words("guild_battle", 6, boss.hp_now, boss.hp_max));
  if (const auto card = BattleCardContainer::Find(boss.enemy_cardid)) {
    SetText(txt_BossName, BattleCardContainerEx::shortName(*card));
  }
  const auto share = [&boss](int64_t hp) {
    return boss.hp_max > 0 ? std::clamp(float(hp) / float(boss.hp_max), 0.0f, 1.0f) : 0;
  };
  // Adding the damage back gives the life before the battle: 300 left of 1000 after 200 damage
  // makes 0.5 and 0.3. The clamp holds damage beyond the full life at 1.
  before_ = share(int64_t{boss.hp_now} + end->result.damage);
  after_ = share(boss.hp_now);
  for (const auto& gauge : {sld_HpBefore, sld_HpGauge}) gauge->SetValue(before_);
  return {};
}

void GuildBattleResult::OnPageStart() {
  StartTask(SinkGauge());
}

engine::Task<> GuildBattleResult::SinkGauge() {
  constexpr float seconds = 0.8f;
  for (float passed = 0; passed < seconds; passed += engine::Clock::Current().FrameTime()) {
    sld_HpGauge->SetValue(std::lerp(before_, after_, passed / seconds));
    co_await engine::NextFrame();
  }
  // The loop's last value falls short of the end, so the exact share is set here.
  sld_HpGauge->SetValue(after_);
}

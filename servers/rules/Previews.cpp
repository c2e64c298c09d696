#include "Previews.h"

#include "data/tables/BattleTables.h"
#include "data/tables/CardTables.h"
#include "data/tables/CharaTables.h"
#include "servers/battle/Offer.h"
#include "servers/battle/Parties.h"

namespace servers {
namespace {

// As in the battle, where the story may still hide who it is.
std::string NameOf(const SocialTurn& turn, const BattleCardRow& card, const BattleWave* wave) {
  const auto mask =
      EnemyNameMaskContainerEx::Get(&turn.Table<EnemyNameMaskContainer>(), wave ? wave->enemyNameMask : "", card.key);
  if (mask) return mask->name;
  return card.charaTrueName.empty() ? turn.Table<CharaContainer>().Get(card.charaid)->name : card.charaTrueName;
}

} // namespace

BattlePreview PreviewOf(const SocialTurn& turn, BattleType type, int32_t contentid) {
  BattlePreview preview;
  const auto content = BattleContentContainerEx::Get(&turn.Table<BattleContentContainer>(), type, contentid);
  if (content) preview.need_power = content->needPower;
  bool hasBoss = false;
  for (const Fighter& enemy : EnemiesOf(turn.common.tables, type, contentid)) {
    const auto row = turn.Table<BattleCardContainer>().Get(enemy.record.cardid);
    const auto wave = BattleWaveContainerEx::Get(&turn.Table<BattleWaveContainer>(), type, contentid, enemy.wave);
    preview.enemies.push_back({.imageid = row->imageid,
                               .element = row->element,
                               .name = NameOf(turn, *row, wave),
                               .description = row->description,
                               .is_boss = enemy.isBoss,
                               .keep = {enemy.Left()},
                               .battle_cardid = row->key});
    hasBoss |= enemy.isBoss;
  }
  if (!preview.enemies.empty()) preview.offers.normal_offer_name_list = {Offer::NormalGroup};
  if (hasBoss) preview.offers.rare_offer_name_list = {Offer::RareGroup};
  return preview;
}

} // namespace servers

#include "Previews.h"

#include "data/tables/BattleTables.h"
#include "data/tables/CardTables.h"
#include "servers/battle/Offer.h"
#include "servers/battle/Parties.h"

namespace servers {

BattlePreview PreviewOf(const SocialTurn& turn, BattleType type, int32_t contentid) {
  BattlePreview preview;
  const auto content = BattleContentContainerEx::Get(&turn.Table<BattleContentContainer>(), type, contentid);
  if (content) preview.need_power = content->needPower;
  bool hasBoss = false;
  for (const Fighter& enemy : EnemiesOf(turn.common.tables, type, contentid)) {
    const auto row = turn.Table<BattleCardContainer>().Get(enemy.record.cardid);
    preview.enemies.push_back({.imageid = row->imageid,
                               .element = row->element,
                               .name = row->charaTrueName.empty() ? row->second_name : row->charaTrueName,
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

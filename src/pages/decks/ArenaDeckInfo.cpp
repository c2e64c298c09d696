#include "pages/decks/ArenaDeckInfo.h"

#include "data/tables/TextTables.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/ArenaManager.h"
#include "records/player/Battles.h"
#include "shared/icons/CharaIcon.h"
#include "shared/icons/Icon.h"
#include "shared/icons/UserTitleIcon.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(ArenaDeckInfo, img_Ranking, txt_Rank, txt_UserName, txt_UserLavel, txt_Strength, cmp_UserTitleIcon,
                 charaIcon, rankingLabels)

void ArenaRankPlate::Show(int32_t rank, const std::vector<engine::Ref<engine::Sprite>>& rankingLabels) const {
  SetText(text, rank > 0 ? Words("arena", 1, rank) : "-");
  const size_t plate = rank >= 1 && rank <= 3 ? size_t(rank) - 1 : 3;
  if (plate < rankingLabels.size()) SetSprite(image, rankingLabels[plate]);
}

int32_t ArenaRankPlate::RankOf(const rocache::ReadOnlyArenaUser& user) {
  constexpr int32_t lastKnownRank = 20000;
  const auto own = ArenaManager::userArenaInfo();
  const bool isRanked = own && own->arena_last_rank > 0;
  return isRanked || user.arena_rank <= lastKnownRank ? user.arena_rank : 0;
}

void ArenaDeckInfo::Setup() {
  const auto opponent = ArenaManager::instance()->selectOpponentData;
  if (!opponent) return;
  ArenaRankPlate{img_Ranking, txt_Rank}.Show(ArenaRankPlate::RankOf(*opponent), rankingLabels);
  SetText(txt_UserName, opponent->name);
  SetText(txt_UserLavel, std::to_string(opponent->battle_user.rank));

  const auto& titles = opponent->battle_user.select_user_titles.select_user_title_list;
  for (size_t i = 0; i < cmp_UserTitleIcon.size(); i++) {
    Show(cmp_UserTitleIcon[i], i < titles.size());
    if (i >= titles.size()) continue;
    cmp_UserTitleIcon[i]->Setup(titles[i].select_user_title_id, titles[i].select_user_title_param);
    cmp_UserTitleIcon[i]->Load({});
  }

  const auto& decks = opponent->battle_user.player.decks;
  int32_t power = 0;
  for (size_t i = 0; i < charaIcon.size(); i++) {
    const auto* card = !decks.empty() && i < decks[0].cards.size() ? &decks[0].cards[i] : nullptr;
    power += card ? card->power : 0;
    const bool isThere = card && card->battle_card.battle_cardid > 0;
    charaIcon[i]->LoadImage(isThere ? card->battle_card.battle_cardid : 0, RewardType::BattleCard,
                            isThere ? card->battle_card.card_grow.limit_break_count : 0, {});
  }
  SetText(txt_Strength, std::to_string(power));
}

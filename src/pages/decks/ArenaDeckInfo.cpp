/*
 * Shows the arena opponent the player has chosen: rank, name, titles, the cards of the first deck
 * and their summed power. Setup reads everything from ArenaManager's current choice and leaves the
 * widgets as they are if there is none.
 */
#include "pages/decks/ArenaDeckInfo.h"

#include "engine/draw/Sprite.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/ArenaManager.h"
#include "records/data/Users.h"
#include "shared/icons/ArenaRankPlate.h"
#include "shared/icons/CharaIcon.h"
#include "shared/icons/Icon.h"
#include "shared/icons/UserTitleIcon.h"
#include "shared/icons/UserTitles.h"
#include "ui/Widgets.h"
#include "ui/text/WrittenText.h"

COMPONENT_FIELDS(ArenaDeckInfo, img_Ranking, txt_Rank, txt_UserName, txt_UserLavel, txt_Strength, cmp_UserTitleIcon,
                 charaIcon, rankingLabels)

void ArenaDeckInfo::Setup() {
  const auto opponent = ArenaManager::instance()->selectOpponentData();
  if (!opponent) return;
  ArenaRankPlate{img_Ranking, txt_Rank}.Show(ArenaRankPlate::RankOf(*opponent), rankingLabels);
  SetWritten(txt_UserName, opponent->name);
  SetNumber(txt_UserLavel, opponent->battle_user.rank);

  ShowTitles(cmp_UserTitleIcon, opponent->battle_user.select_user_titles);

  const auto& decks = opponent->battle_user.player.decks;
  int32_t power = 0;
  for (size_t i = 0; i < charaIcon.size(); i++) {
    // The icons set the count, not the deck: with 3 icons and two cards of power 100 and 200, the
    // total is 300 and the third icon has no card.
    const auto* card = !decks.empty() && i < decks[0].cards.size() ? &decks[0].cards[i] : nullptr;
    power += card ? card->power : 0;
    const bool isThere = card && card->battle_card.battle_cardid > 0;
    // A place without a battle card is loaded with id 0 and no limit breaks, so every icon is set
    // anew.
    charaIcon[i]->LoadImage(isThere ? card->battle_card.battle_cardid : 0, RewardType::BattleCard,
                            isThere ? card->battle_card.card_grow.limit_break_count : 0, {});
  }
  SetNumber(txt_Strength, power);
}

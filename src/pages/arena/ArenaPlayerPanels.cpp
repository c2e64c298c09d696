/*
 * Writes the player's side of the arena into its widgets: the defending team, earnings, plays and
 * rest, rank, and the prize meter. The values come from the managers or from the record passed in,
 * so a panel has to be updated again after they change. UpdatePlayerDetail covers team, money and
 * season, while UpdateTimes touches just plays and rest and can run on its own. RollPlace belongs
 * to no panel and works on the counter and badge it is given.
 */
#include "pages/arena/ArenaPlayerPanels.h"

#include "cards/info/CardInfos.h"
#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/ArenaManager.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/UserDeckCards.h"
#include "game/home/UserManager.h"
#include "game/session/GameManager.h"
#include "records/data/Arena.h"
#include "records/player/Battles.h"
#include "records/player/User.h"
#include "shared/icons/ArenaRankPlate.h"
#include "shared/icons/CharaIcon.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconPartsNum.h"
#include "ui/Widgets.h"
#include "ui/effects/Drumroll.h"
#include "ui/text/WrittenText.h"
#include "ui/tweens/TweenGroup.h"

COMPONENT_FIELDS(ArenaPlayerDetail, txt_PlayerNameText, txt_PlayerLvNum, txt_PlayerTotalPowerNum, txt_BattleCoinNum,
                 txt_TimeRewardNum, txt_PlayCountNum, txt_CoolTimeText, txt_SeasonName, txt_RankingSpan, go_RankingSpan,
                 colorCoolTimes, defenceCharaIcons)
COMPONENT_FIELDS(ArenaPlayerRanking, drm_CurrentRank, go_EmptyRank, go_NewRecord, img_NewRecord, newRecordSprite,
                 txt_BestRank)
COMPONENT_FIELDS(ArenaPrizeMeter, go_Base, twn_PrizePoints, cmp_Icon)

void ArenaPlayerDetail::UpdatePlayerDetail(int32_t time_reward_hourly_pay) {
  const UserManager& player = *UserManager::instance();
  SetWritten(txt_PlayerNameText, player.username());
  if (player.status) SetNumber(txt_PlayerLvNum, player.status->rank);

  const auto deck =
      DeckUtility::GetDeckInfo(DeckType::ArenaDefence, DeckUtility::GetDeckTypeSelectDeckID(DeckType::ArenaDefence));
  const auto cards = deck ? UserDeckInfoEx::GetBattleCards(*deck) : std::vector<std::shared_ptr<BattleCardInfo>>();
  SetNumber(txt_PlayerTotalPowerNum, deck ? UserDeckInfoEx::GetTotal(*deck) : 0);
  // The loop runs over the icons, not the cards: with 5 icons and 3 cards, icons 3 and 4 are
  // loaded with card id 0 and limit break 0. The same happens for a null card, and for all icons
  // when there is no defence deck.
  for (size_t i = 0; i < defenceCharaIcons.size(); i++) {
    const BattleCardInfo* card = i < cards.size() ? cards[i].get() : nullptr;
    defenceCharaIcons[i]->LoadImage(card ? card->cardId() : 0, RewardType::BattleCard,
                                    card ? card->status()->limitBreak() : 0, {});
  }
  SetNumber(txt_BattleCoinNum, player.moneyArena());
  SetText(txt_TimeRewardNum, time_reward_hourly_pay > 0 ? std::to_string(time_reward_hourly_pay) : "-");

  const ArenaManager& arena = *ArenaManager::instance();
  SetText(txt_SeasonName, arena.seasonid > 0 ? ArenaManager::GetArenaSeasonName(arena.seasonid) : "-");
  const bool hasPeriod = ScheduleSimpleEx::HasPeriod(arena.arenaSchedule);
  Show(go_RankingSpan, hasPeriod && !GameManager::isCBT());
  SetText(txt_RankingSpan, hasPeriod ? ScheduleSimpleEx::GetTermString(arena.arenaSchedule, false) : "-");
}

void ArenaPlayerDetail::UpdateTimes() {
  SetText(txt_PlayCountNum, ArenaManager::GetPlayCountText());
  // Without the user's arena info the rest reads "-", and && keeps coolTime() from being asked at
  // all.
  const bool isKnown = ArenaManager::userArenaInfo() != nullptr;
  SetText(txt_CoolTimeText, isKnown ? ArenaManager::GetCoolTimeText() : "-");
  SetColor(txt_CoolTimeText, colorCoolTimes, isKnown && ArenaManager::coolTime() > 0);
}

// A small number is a good place.
void ArenaPlayerRanking::UpdateRank(const proto::UserArenaInfo& record) {
  const ArenaManager& arena = *ArenaManager::instance();
  const bool isEntry = arena.isEntry();
  // Without an entry both ranks count as 0, whatever the record holds.
  const int32_t rank = isEntry ? record.arena_last_rank : 0, best = isEntry ? record.arena_best_rank : 0;
  const bool isEmpty = rank < 1 || arena.isNotSeasonData();
  Show(go_EmptyRank, isEmpty);
  Show(drm_CurrentRank, !isEmpty);
  // The counter may still be rolling from RollPlace, so it is ended before the new rank is set.
  drm_CurrentRank->End();
  drm_CurrentRank->Set(rank);
  SetText(txt_BestRank, ArenaRankPlate::TextOf(best));
  // Rank 5 with an all-time best of 5 gives 1, with an all-time best of 2 it gives 0.
  const size_t kind = isEntry && record.arena_all_time_best_rank >= rank ? 1 : 0;
  if (kind < newRecordSprite.size()) SetSprite(img_NewRecord, newRecordSprite[kind]);
  // Season best 8 at rank 8 shows the badge, season best 3 at rank 8 hides it. The test for 0 is
  // needed because without an entry 0 >= 0 would show it.
  Show(go_NewRecord, rank != 0 && best >= rank);
}

void RollPlace(const engine::Ref<Drumroll>& place, const engine::Ref<engine::SceneObject>& newRecord, bool isRolling) {
  if (!place) return;
  place->isLooping = isRolling;
  // Ending clears the loop flag and reveals the badge; the counter itself is not reset here.
  if (!isRolling) return Show(newRecord);
  place->SetCurrentTime(0);
  place->Play();
}

void ArenaPrizeMeter::UpdatePrizeMeter(const proto::ArenaPointRewardInfo& points) {
  Lamps().Show(points.now);
  // A default reward type means there is no prize: the icon keeps its last content and the base is
  // hidden.
  const bool hasPrize = points.reward_type != RewardType{};
  if (hasPrize) {
    cmp_Icon->SetRewardIcon(cache::RewardSimple{.type = points.reward_type});
    if (cmp_Icon->num) cmp_Icon->num->SetVisble(false); // how many is told when it is given
  }
  Show(go_Base, hasPrize);
}

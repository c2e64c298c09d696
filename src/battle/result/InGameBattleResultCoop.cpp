/*
 * Lists the players of the friend side with what each has done, and counts down the time that is
 * left for stamps. Setup takes the players from the battle and fills the rows from its own list of
 * them. Where the boss's HP is endless, the rows show damage instead of points and the player's
 * own score appears. The countdown runs apart from this in OnFrame, which fixes its length on the
 * first frame and reports each new second through a callback.
 */
#include "battle/result/InGameBattleResultCoop.h"

#include <algorithm>
#include <cmath>

#include "assets/load/AssetLoader.h"
#include "battle/net/InGameActionsvClient.h"
#include "battle/screen/InGameStampBalloonTarget.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameExtension.h"
#include "battle/state/InGameMediator.h"
#include "cards/CardManager.h"
#include "data/tables/CardId.h"
#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "engine/device/Clock.h"
#include "game/quests/CoopManager.h"
#include "shared/icons/CharaIcon.h"
#include "shared/icons/CompetitionIcons.h"
#include "shared/icons/Icon.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/text/TextEx.h"
#include "ui/text/WrittenText.h"

COMPONENT_FIELDS(InGameBattleResultCoopListItem, cmp_TmbChara, txt_UserName, go_Pt, go_Damage, txt_AttackPt,
                 txt_DamagePt, txt_OfferPt, go_AttackTop, go_OfferTop, img_UserColor, cmp_StampBalloonTarget)
COMPONENT_FIELDS(InGameBattleResultCoop, lst_Players, go_MessageStamp, txt_TextSec, stampTimeMax, go_Score,
                 img_ScoreRankImage, txt_ScoreNum)

// A player

void InGameBattleResultCoopListItem::SetupPlayer(InGamePlayer& player) {
  std::shared_ptr<ICardInfo> face;
  if (CardManager::isValid()) CardManager::instance()->GetCard(player.cache.profile_cardid, face);
  Show(cmp_TmbChara, face != nullptr);
  if (face) {
    // The kind of picture follows from the card id, since the profile card may be an assist card
    // as well.
    cmp_TmbChara->LoadImage(face->cardId(),
                            CardId::IsAssist(face->cardId()) ? RewardType::AssistCard : RewardType::BattleCard, 0, {});
    cmp_TmbChara->icon().HideStars();
  }
  SetWritten(txt_UserName, player.name());
  img_UserColor->SetColor(player.GetPlayerColor());

  const InGamePlayer::Result& result = player.resultInfo;
  SetNumber(txt_AttackPt, result.attackCtb);
  SetNumber(txt_DamagePt, result.attackDamage);
  SetNumber(txt_OfferPt, result.offerCtb);
  const bool isEndless = InGameExtension::IsBossHpInfinity(player.manager);
  Show(go_Pt, !isEndless);
  Show(go_Damage, isEndless);

  // The values of the player's own side, including its own. That does no harm, as only a higher
  // value takes the mark away.
  std::vector<int32_t> attacks, offers;
  for (const InGamePlayer* other : player.manager.entities->players) {
    if (other->side() != player.side()) continue;
    attacks.push_back(other->resultInfo.attackCtb);
    offers.push_back(other->resultInfo.offerCtb);
  }
  Show(go_AttackTop, InGameBattleResultCoop::IsTop(attacks, result.attackCtb));
  Show(go_OfferTop, InGameBattleResultCoop::IsTop(offers, result.offerCtb));
  cmp_StampBalloonTarget->Initialize(player.manager);
  cmp_StampBalloonTarget->viewIndex = player.GetStampViewIndex();
}

bool InGameBattleResultCoop::IsTop(const std::vector<int32_t>& sameSide, int32_t own) {
  // With 30, 30 and 10, both players with 30 get the mark. With 0 for everyone, nobody does.
  return own > 0 && std::ranges::none_of(sameSide, [own](int32_t other) { return other > own; });
}

// All of them

void InGameBattleResultCoop::Setup() {
  const InGameManager* battle = InGameMediator::manager();
  if (!battle) return;
  // Emptied first, or a second Setup would list the players twice.
  players_.clear();
  for (InGamePlayer* player : battle->entities->players) {
    if (player->isFriendSide()) players_.emplace_back(player);
  }
  SetupScore();
  FillList<InGameBattleResultCoopListItem>(lst_Players, int(players_.size()), this,
                                           [this](InGameBattleResultCoopListItem& row, int index) {
                                             // A player's reference may have become empty by the
                                             // time its row is filled; that row is then left as it
                                             // is.
                                             if (players_[size_t(index)]) row.SetupPlayer(*players_[size_t(index)]);
                                           });
}

void InGameBattleResultCoop::SetupScore() {
  // Setup has already made sure that there is a battle, so this must not be called without that
  // check.
  const InGameManager& battle = *InGameMediator::manager();
  const InGamePlayer* self = battle.entities->self();
  const bool isScored = self && InGameExtension::IsBossHpInfinity(battle);
  Show(go_Score, isScored);
  if (!isScored) return;
  SetNumber(txt_ScoreNum, self->resultInfo.totalDamage);
  CompetitionUtility::LoadRankImage(Object().GetOrAdd<AssetLoader>(), *img_ScoreRankImage, self->resultInfo.battleRank);
}

// What is left of the time

float InGameBattleResultCoop::StampTime() const {
  const InGameManager* battle = InGameMediator::manager();
  const uint32_t end = battle ? battle->actionsvClient->multiRematchLimitTime : 0;
  // An end of 0 means that no limit was told, so the value of the field stays.
  if (end == 0) return stampTimeMax;
  engine::TimeSpan remain;
  // If the end has already passed, no time is left.
  return SvTime::Remain(end, remain) ? float(remain.TotalSeconds()) : 0;
}

void InGameBattleResultCoop::OnFrame() {
  // Below 0 only on the first frame. The length is read once, and from then on stampTimeMax holds
  // it; elapsed_ has to go back to 0, or the count would begin a second too early.
  if (elapsed_ < 0) {
    stampTimeMax = StampTime();
    elapsed_ = 0;
  }
  // Unscaled, so the countdown keeps real time even when the game's time is slowed or stopped.
  elapsed_ += engine::Clock::Current().UnscaledFrameTime();
  // Rounded up, so a second counts until it is wholly over: with 30 in total, 0.2 elapsed gives
  // 30, 29.5 gives 1 and 30 gives 0. Later frames stay at 0.
  const int32_t seconds = std::max(int32_t(std::ceil(stampTimeMax - elapsed_)), 0);
  // The rest runs only when the number changes. As shownSeconds_ begins at -1, even a countdown
  // that starts at 0 is reported once.
  if (seconds == shownSeconds_) return;
  shownSeconds_ = seconds;
  onUpdateStampTime(seconds);
  const BattleJoinType mode = CoopManager::chosen().mode;
  const bool isOwnRoom = mode == BattleJoinType::Create || mode == BattleJoinType::Reserve;
  SetText(txt_TextSec, Words("ingame_result_remain_sec",
                             isOwnRoom                          ? 2
                             : mode == BattleJoinType::Matching ? 1
                                                                : 0,
                             seconds));
  Show(go_MessageStamp, seconds > 0);
}

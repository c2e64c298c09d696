/*
 * Shows a card with two gauges, one for its own experience and one for its character's, each moved
 * by a task of its own from the former total to the present one. Where a step reaches a new level,
 * the task puts a mark into a queue that both gauges share, and OnFrame plays that queue. ShowCard
 * has to come before either gauge starts, because it stops the old tasks and clears the queue and
 * the skip flag.
 */
#include "battle/result/InGameBattleResultCharaItem.h"

#include "battle/screen/BattleMotions.h"
#include "battle/screen/InGameGaugeAnim.h"
#include "cards/CardManager.h"
#include "cards/growth/GrowLevelCardExpCondition.h"
#include "data/EnumExtensions.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerFinders.h"
#include "data/player/ServerConstants.h"
#include "data/tables/CardGrowTables.h"
#include "data/tables/CharaTables.h"
#include "engine/device/Clock.h"
#include "engine/ui/CanvasGroup.h"
#include "game/story/StoryManager.h"
#include "records/player/Cards.h"
#include "records/player/ServerConst.h"
#include "shared/icons/CharaIcon.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"

COMPONENT_FIELDS(InGameBattleResultCharaItem, go_Group, cmp_Icon, img_ExpGauge, go_CP, img_CpGauge, gaugeAnimTime,
                 go_ExpRankUp, go_CpRankUp)

using ExpSteps::Progress;

namespace {

int32_t CharaExpOf(int32_t rank) {
  const auto row = CharaRankContainer::Find(rank);
  return row ? row->totalExp : -1;
}

// Its motion leaves it clear.
void ShowStillMark(const engine::Ref<engine::SceneObject>& mark) {
  if (!mark) return;
  Show(mark);
  // Stopped before the alpha is set, so that the motion doesn't change it again afterwards.
  BattleMotions::Stop(BattleMotions::Find(mark.Get(), "RankUpAnim"));
  if (auto* group = mark->Get<engine::CanvasGroup>()) group->SetAlpha(1);
}

} // namespace

// The queue is emptied along with the marks, or OnFrame would go on to show those of the card
// before.
void InGameBattleResultCharaItem::HideMarks() {
  waitingRankUp_.clear();
  playingRankUp_ = nullptr;
  Hide(go_ExpRankUp);
  Hide(go_CpRankUp);
}

std::shared_ptr<ICardInfo> InGameBattleResultCharaItem::FindCard(int64_t uniqueId, CardType cardType) {
  std::shared_ptr<BattleCardInfo> battle;
  std::shared_ptr<AssistCardInfo> assist;
  if (!CardManager::isValid() || uniqueId == 0) return nullptr;
  const CardManager& cards = *CardManager::instance();
  // Only BattleChara is looked up as a battle card; every other type is looked up as an assist
  // card.
  if (cardType == CardType::BattleChara) return cards.GetCard(uniqueId, battle) ? battle : nullptr;
  return cards.GetCard(uniqueId, assist) ? std::static_pointer_cast<ICardInfo>(assist) : nullptr;
}

std::shared_ptr<ICardInfo> InGameBattleResultCharaItem::ShowCard(int64_t uniqueId, CardType cardType) {
  const std::shared_ptr<ICardInfo> card = FindCard(uniqueId, cardType);
  // Status and data are both required, since the methods that get this card read them without
  // asking again.
  const bool isThere = card && card->status() && card->data();
  Show(go_Group, isThere);
  isSkipped_ = false;
  // The tasks are stopped before the marks are cleared, because they are what fills the queue.
  expGauge_.Stop();
  cpGauge_.Stop();
  HideMarks();
  if (!isThere) return nullptr;
  const bool isBattle = cardType == CardType::BattleChara;
  cmp_Icon->LoadImage(card->cardId(), isBattle ? RewardType::BattleCard : RewardType::AssistCard,
                      card->status()->limitBreak(), {});
  return card;
}

void InGameBattleResultCharaItem::Setup(int64_t uniqueId, CardType cardType, bool canShowCpGauge) {
  const std::shared_ptr<ICardInfo> card = ShowCard(uniqueId, cardType);
  if (!card) return;
  ShowExp(*card);
  Show(go_CP, canShowCpGauge);
  if (canShowCpGauge) ShowCP(*card);
}

void InGameBattleResultCharaItem::ShowExp(const ICardInfo& card) {
  StoryManager& stories = *StoryManager::instance();
  auto& before =
      EnumExtensions::IsBattleCharaType(card.cardType()) ? stories.prevBattleExpDic : stories.prevAssistExpDic;
  // Without a former value the present one is taken, so the gauge starts where it ends.
  const int32_t* exp = before.Find(card.uniqueId());
  PlayExp(card, exp ? *exp : card.status()->exp());
}

void InGameBattleResultCharaItem::PlayExp(const ICardInfo& card, int32_t expBefore, bool isMoving) {
  const Rarity rarity = card.data()->rarity;
  const auto totalExp = [rarity](int32_t level) {
    return CardRankContainer::Find(level) ? GrowLevelCardExpCondition::GetLvTotalExp(level, rarity) : -1;
  };
  const Progress now{card.status()->level(), card.status()->exp()};
  // The former level isn't kept anywhere here: it is worked out from the experience and the
  // rarity, which must be the same rarity that totalExp uses.
  const Progress from{GrowLevelCardExpCondition::GetLevel(expBefore, rarity), expBefore};
  const int32_t levelMax = GrowLevelCardEx::GetLimitMaxLevel();
  const float end = ExpSteps::RateOf(now, levelMax, totalExp);
  if (isMoving) {
    expGauge_ =
        StartTask(DoPlayGauge(img_ExpGauge, ExpSteps::Between(from, now, levelMax, totalExp), end, go_ExpRankUp));
    return;
  }
  InGameGaugeImage::SetRate(*img_ExpGauge, end);
  // The still mark appears once, however many levels were gained: from 10 to 13 it is shown a
  // single time, while a moving gauge queues it for each step that is a level-up.
  if (from.level != now.level) ShowStillMark(go_ExpRankUp);
}

void InGameBattleResultCharaItem::ShowCP(const ICardInfo& card) {
  const auto chara = UserCharaInfoEx::GetCharaInfo(card.data()->charaid);
  // Looked up by character and not by card, so cards of the same character start from the same
  // value.
  const int32_t* exp = StoryManager::instance()->prevCPDic.Find(card.data()->charaid);
  if (chara) PlayCP(*chara, exp ? *exp : chara->chara_exp);
}

void InGameBattleResultCharaItem::PlayCP(const proto::UserCharaInfo& chara, int32_t expBefore) {
  const auto ranks = CharaRankContainer::instance();
  const Progress now{chara.chara_rank, chara.chara_exp};
  const Progress from{CharaRankContainerEx::GetRankFromCp(ranks, expBefore), expBefore};
  const auto constants = ServerConstants();
  // The server's highest rank goes first; the table's is used only while there are no constants.
  const int32_t rankMax = constants ? constants->chara_rank_max : CharaRankContainerEx::GetMaxRank(ranks);
  cpGauge_ = StartTask(DoPlayGauge(img_CpGauge, ExpSteps::Between(from, now, rankMax, CharaExpOf),
                                   ExpSteps::RateOf(now, rankMax, CharaExpOf), go_CpRankUp));
}

// Steps and references are taken by value, because the task goes on after the caller has returned.
engine::Task<> InGameBattleResultCharaItem::DoPlayGauge(engine::Ref<SplitAlphaImage> gauge,
                                                        std::vector<ExpSteps::Step> steps, float end,
                                                        engine::Ref<engine::SceneObject> mark) {
  if (!gauge) co_return;
  for (const ExpSteps::Step& step : steps) {
    for (float time = 0; time < gaugeAnimTime && !isSkipped_; time += engine::Clock::Current().FrameTime()) {
      // A step from 0.2 to 1 stands at 0.6 after half of its time.
      InGameGaugeImage::SetRate(*gauge, std::lerp(step.from, step.to, time / gaugeAnimTime));
      co_await engine::NextFrame();
    }
    // Skipping ends only the motion above, so the marks of skipped levels are still queued.
    if (step.isLevelUp) waitingRankUp_.push_back(mark);
  }
  // The loop stops before a step's end is drawn, and skipping may draw nothing, so the exact end
  // is set here.
  InGameGaugeImage::SetRate(*gauge, end);
}

// The marks come one after the other.
void InGameBattleResultCharaItem::OnFrame() {
  if (waitingRankUp_.empty() || BattleMotions::IsPlaying(playingRankUp_)) return;
  const engine::Ref<engine::SceneObject> mark = waitingRankUp_.front();
  // The mark stays at the front while its motion plays. When that is over, it is hidden and
  // removed, and the next one begins a frame later. So a mark that is queued twice is played
  // twice.
  if (playingRankUp_) {
    Hide(mark);
    playingRankUp_ = nullptr;
    waitingRankUp_.pop_front();
    return;
  }
  Show(mark);
  playingRankUp_ = BattleMotions::Find(mark.Get(), "RankUpAnim");
  BattleMotions::Play(playingRankUp_);
  // A mark without the motion is removed at once, or it would stay at the front and hold up those
  // behind it.
  if (!playingRankUp_) waitingRankUp_.pop_front();
}

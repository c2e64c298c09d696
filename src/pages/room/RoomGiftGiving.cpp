/*
 * Carries out the giving that RoomGiftCPLevelUp::Give starts. CharaGift leads through it in order:
 * SendPresents, the shining gauge, the thanks, and after a new rank CelebrateRank and OpenRewards.
 * Each step waits for the one before, and a refusal ends the whole. isGiving_ stays set
 * throughout, so that the character and the choice remain the same until the last step is over.
 */
#include "cards/info/ICardInfo.h"
#include "data/tables/TextTables.h"
#include "engine/device/Clock.h"
#include "engine/tasks/Answer.h"
#include "engine/ui/graphics/MeshGraphic.h"
#include "engine/ui/widgets/Slider.h"
#include "game/characters/CharaRankBenefitRewards.h"
#include "game/room/RoomManager.h"
#include "game/story/StoryManager.h"
#include "pages/room/RoomGiftCPLevelUp.h"
#include "shared/cards/GrowthMessages.h"
#include "shared/room/RoomCharaManager.h"
#include "sound/SoundManagerEx.h"
#include "stage/effect/EffectManager.h"
#include "ui/Widgets.h"
#include "ui/tweens/TweenGroup.h"

// What happens when presents are given.

namespace {

void ThankForPresent(int32_t itemId) {
  if (!RoomCharaManager::isValid()) return;
  RoomCharaManager::instance()->React(RoomCharaReaction::ReactIDPresent, RoomCharaManager::ReactType::NonBlock,
                                      {"item:", std::to_string(itemId)});
}

void GreetAsFriend(int32_t rank) {
  // Passed on as the upper limit when the condition for the words is chosen.
  constexpr int32_t lastRankWithWords = 40;
  if (!RoomCharaManager::isValid()) return;
  RoomCharaManager::instance()->React(
      RoomCharaReaction::ReactIDLevelUp, RoomCharaManager::ReactType::Adv,
      {"cp:", RoomCharaReaction::Condistion::GetCpEqualOrGreater(rank, lastRankWithWords)});
}

} // namespace

engine::Task<> RoomGiftCPLevelUp::CharaGift() {
  engine::Hold busy = HoldBusy();
  // Runs on each way out of the coroutine, a refusal included. The page may be gone by then, hence
  // the reference that can be empty. isGiving_ is cleared before the tab is followed, and nextTab_
  // is emptied so that it isn't followed twice.
  const engine::Hold giving([self = engine::Ref<RoomGiftCPLevelUp>(this)] {
    if (!self) return;
    self->isGiving_ = false;
    if (const auto tab = std::exchange(self->nextTab_, std::nullopt)) self->FollowRoom(*tab);
  });
  isGiving_ = true;
  // Must be read before sending, which changes the rank. From 4 to 5 counts as a level up, and
  // OpenRewards is later told 4.
  const int32_t rankBefore = gifts_.nowCpRank();
  const std::optional<size_t> thanksFor = co_await SendPresents(cardInfo_->cardId());
  if (!thanksFor) co_return;
  Show(twn_CpGift);
  twn_CpGift->ResetTweens();
  // CelebrateRank waits until this callback has hidden the hearts, so it must not be dropped.
  twn_CpGift->PlayTweens({twn_CpGift.Get(), [hearts = twn_CpGift] { Hide(hearts); }});
  co_await ShineGauge();
  const bool isLevelUp = gifts_.nowCpRank() > rankBefore;
  ThankForPresent(gifts_.cpItemUseInfo[*thanksFor].itemId);
  co_await WaitForReaction();
  if (!isLevelUp) co_return;
  co_await CelebrateRank();
  // OpenRewards waits for the player to close a window, so the busy hold must not last into it.
  // The other hold stays, and tabs still wait.
  busy.GiveBack();
  co_await OpenRewards(rankBefore);
}

// From the last row to the first one, each kind once. Answers for which one the character thanks; none after a refusal.
// What was given before that stays given.
engine::Task<std::optional<size_t>> RoomGiftCPLevelUp::SendPresents(int32_t card) {
  std::optional<size_t> thanksFor;
  // The index is lowered right after the test, so three rows go 2, 1, 0 and an empty list is never
  // entered.
  for (size_t i = gifts_.cpItemUseInfo.size(); i-- > 0;) {
    // A copy, as the coroutine is suspended below while the reply is awaited.
    const GiftItemUseInfo gift = gifts_.cpItemUseInfo[i];
    if (gift.useItemNum == 0) continue;
    const engine::Answer<bool> given;
    const auto refused = [this](int64_t code, const std::string& text) {
      const RoomManager& room = RoomManager::Get();
      room.isMaintenance ? room.DrawMaintenanceMessage() : CommonWarningCallback(code, text);
    };
    RoomManager::Get().SendPresent(card, gift.itemId, gift.useItemNum,
                                   {this, [tell = given.Taker()](auto) { tell(true); }}, {this, refused});
    const bool isGiven = co_await given;
    // Only an accepted row is cleared. After a refusal the count stays, and the player can try
    // again.
    if (isGiven) gifts_.cpItemUseInfo[i].useItemNum = 0;
    gifts_.Refresh();
    if (!isGiven) {
      // After success ShineGauge redraws the page; on this way out nobody else would.
      ShowChoice();
      co_return std::nullopt;
    }
    // Keeps the first accepted row, which is the chosen one furthest down. If rows 0 and 2 were
    // chosen, the thanks are for 2.
    if (!thanksFor) thanksFor = i;
  }
  co_return thanksFor;
}

// The gauge

engine::Task<> RoomGiftCPLevelUp::ShineGauge() {
  cmp_UpExpGageEffect->SetValue(gifts_.RateOf(gifts_.prevCpExp()));
  Show(cmp_UpExpGageEffect);
  co_await ShineGauge(0, 1);
  // The numbers and gauges change while the shine is at its strongest, between fading in and
  // fading out.
  ShowChoice();
  co_await ShineGauge(1, 0);
  Hide(cmp_UpExpGageEffect);
}

engine::Task<> RoomGiftCPLevelUp::ShineGauge(float from, float to) {
  const auto& fill = cmp_UpExpGageEffect->fillRect;
  engine::MeshGraphic* image = fill ? fill->Get<engine::MeshGraphic>() : nullptr;
  if (!image) co_return;
  for (float share = 0; share < 1;) {
    // Cut off at 1, so the last step lands exactly on `to`. Fading from 1 to 0, a share of 0.25
    // gives 0.75. A time of 0 or less ends it in a single step and avoids the division.
    share = gageAnimTime > 0 ? std::min(share + engine::Clock::Current().FrameTime() / gageAnimTime, 1.0f) : 1;
    image->SetTint({1, 1, 1, from + (to - from) * share});
    co_await engine::NextFrame();
  }
}

// A new rank

// Until the thanks are said.
engine::Task<> RoomGiftCPLevelUp::WaitForReaction() {
  co_await engine::Until([] {
    const auto room = RoomCharaManager::instance();
    const bool isLoading = (SoundManagerEx::isValid() && SoundManagerEx::instance()->isLoading()) ||
                           (EffectManager::isValid() && EffectManager::instance()->isLoading());
    return !isLoading && !(room && room->isActiveReact()); // the line begins once both are there
  });
}

engine::Task<> RoomGiftCPLevelUp::CelebrateRank() {
  constexpr double pause = 0.25;
  co_await engine::Seconds(pause);
  co_await engine::Until(
      [hearts = twn_CpGift] { return !hearts || !hearts->Object().IsActive(); }); // gone at their end
  if (levelUpMessage_) {
    levelUpMessage_->Play(Words("room_gift", 0));
    co_await engine::Until([message = levelUpMessage_] { return !message || !message->isPlaying(); });
  }
  GreetAsFriend(gifts_.nowCpRank());
  co_await engine::Until([] {
    const auto room = RoomCharaManager::instance();
    return !room || !room->isReacting();
  });
}

engine::Task<> RoomGiftCPLevelUp::OpenRewards(int32_t rankBefore) {
  CharaRankBenefitRewards rewards;
  // The rank before marks where the new rewards begin.
  rewards.AddRewards(cardInfo_->data()->charaid, rankBefore);
  if (rewards.canOpen()) {
    const engine::Answer<bool> closed;
    rewards.Open({this, closed.Closer()});
    // The added stories are shown only after the reward window has closed.
    co_await closed;
  }
  StoryManager::instance()->ShowAdded({this, [](PageEvent*) {}});
}

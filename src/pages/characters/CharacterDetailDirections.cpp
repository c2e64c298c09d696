// How the page of a card celebrates that it has grown.

#include "cards/growth/GrowPowerCardStatus.h"
#include "cards/status/CloneCardStatus.h"
#include "data/tables/TextTables.h"
#include "pages/characters/CharacterDetailTop.h"
#include "shared/cards/GrowthMessages.h"
#include "sound/SoundSettings.h"
#include "ui/Widgets.h"
#include "ui/tweens/TweenGroup.h"

namespace {

// One of the three is enough. Experience that does not complete a level does not count.
bool HasRisen(const ICardStatus& before, const ICardStatus& now) {
  return before.level() < now.level() || before.powerLv() < now.powerLv() || before.skillRank1() < now.skillRank1();
}

} // namespace

// One at a time. Whatever ends it, the page is free again: the task holds it busy.
void CharacterDetailTop::Celebrate(Grown grown, const Before& before, bool isFromPanel) {
  // The old celebration is cleared away first, so that its message and texts do not mix with the
  // new ones.
  StopCelebration();
  celebration_ = StartTask(DoCelebrate(grown, before, isFromPanel));
}

// A task that is stopped in the middle of a wait never reaches its own Hide calls, so the messages
// are hidden here. The call does no harm when nothing is under way.
void CharacterDetailTop::StopCelebration() {
  celebration_.Stop();
  if (characterLevelUpMsg_) characterLevelUpMsg_->Hide();
  if (characterGradeUpMsg_) characterGradeUpMsg_->Hide();
  // Texts in flight run apart from the task and would otherwise fly on over the next celebration.
  for (auto* text : t_FlyginTextRoot->GetAllBelow<CharacterGrowUpFText>()) engine::Destroy(&text->Object());
}

// The earlier status is taken by value: the task goes on after Celebrate has returned, when the
// caller's reference may be gone.
engine::Task<> CharacterDetailTop::DoCelebrate(Grown grown, Before before, bool isFromPanel) {
  // Who has raised a rank here sees it before paying for the next one.
  const engine::ScopedValue waiting(isSendWait_, grown == Grown::Rank && !isFromPanel);
  if (grown == Grown::Rank) {
    // From its panel a card that has reached the highest rank comes in full light.
    co_await DoEffects(!isFromPanel || !GrowPowerCardEx::IsMaxPowerLv(*card()->status()));
  } else if (grown == Grown::Level && isFromPanel) {
    // A level raised from its panel plays the level effect alone. Raised elsewhere it plays none,
    // and neither does a skill.
    co_await DoEffects(false);
  }
  // A skill raised outside its panel keeps the old view of the card until its message is over. In
  // the other cases the new values are drawn before the message.
  const bool isShownLast = grown == Grown::Skill && !isFromPanel;
  if (!isShownLast) ShowCard();
  if (!HasRisen(*before, *card()->status())) co_return; // only by some experience
  const auto& voices = SoundSettings::Current().charaVoiceId;
  PlayVoice(grown == Grown::Rank ? voices.systemGradeUp : voices.systemRankUp);
  co_await DoMessage(grown);
  if (isShownLast) ShowCard();
  // A skill ends with its message; only level and rank go on to the flying numbers.
  if (grown != Grown::Skill) co_await DoDiffStatusFlyingText(before);
}

engine::Task<> CharacterDetailTop::DoEffects(bool gathersLight) {
  // The hold lives as long as this task, so the page is released when the effects end and also
  // when they are stopped.
  const engine::Hold busy = HoldBusy();
  if (gathersLight) co_await CharacterLevelupMessage::DoPlayEffect(gradeUpEffectName, -1);
  co_await CharacterLevelupMessage::DoPlayEffect(levelEffectName, levelFxWaitSec);
}

// A tap ends it.
engine::Task<> CharacterDetailTop::DoMessage(Grown grown) {
  // Cleared before the message plays, or a tap on an earlier one would end this one at once.
  isSkipped_ = false;
  const engine::Ref<CharacterLevelupMessage> message =
      grown == Grown::Rank ? engine::Ref<CharacterLevelupMessage>(characterGradeUpMsg_) : characterLevelUpMsg_;
  // Without a message object the celebration goes straight on.
  if (!message) co_return;
  message->Play();
  // Whichever comes first ends the wait, the tap or the message's own end. Both ways lead to the
  // Hide below.
  co_await engine::Until([this, message] { return isSkipped_ || !message->isPlaying(); });
  message->Hide();
}

// What has risen flies up, one after the other.
engine::Task<> CharacterDetailTop::DoDiffStatusFlyingText(Before before) {
  const ICardStatus& after = *card()->status();
  const bool isBattle = CardInfoEx::IsBattle(*card());
  // Each row holds the number of a name, the value before and the value now, and the rows fly in
  // this order. All values are read before the first wait, so later changes do not alter the
  // texts. The skill is named by 6 for a battle card and by 7 for others.
  const std::array<std::array<int32_t, 3>, 8> values{{{12, before->level(), after.level()},
                                                      {5, before->hp(), after.hp()},
                                                      {1, before->atk(), after.atk()},
                                                      {2, before->support(), after.support()},
                                                      {3, before->def(), after.def()},
                                                      {11, before->totalPower(), after.totalPower()},
                                                      {isBattle ? 6 : 7, before->skillRank1(), after.skillRank1()},
                                                      {10, before->openRuneSlot(), after.openRuneSlot()}}};
  for (const auto& [name, was, is] : values) {
    // A level that goes from 10 to 12 flies as a gain of 2. What stayed equal or fell is passed
    // over without a pause.
    if (was >= is) continue;
    ShowStatusUpFText(Words("status_up", 1, Words("status_name", name), is - was));
    co_await engine::Seconds(flyingTextWaitSec);
  }
}

void CharacterDetailTop::ShowStatusUpFText(const std::string& text) {
  // Without the template no text appears, but the caller still keeps its pauses.
  const engine::SceneObject* original = GetTemplate("CharacterGrowUpFText");
  if (!original) return;
  engine::SceneObject* flying = &engine::SceneObject::Clone(*original, t_FlyginTextRoot.Get());
  if (auto* words = flying->Get<CharacterGrowUpFText>()) {
    // The copy is destroyed when its text has played, so each call leaves nothing behind under the
    // root.
    words->Play(text, {words, [flying] { engine::Destroy(flying); }});
  }
}

engine::Task<> CharacterDetailTop::DoCharaGetDirection() {
  co_await engine::Until([this] { return isQuiet(); });
  {
    // The block ends the hold before the event is posted, so this task no longer keeps the page
    // busy when the event is handled.
    const engine::Hold busy = HoldBusy();
    Show(charaGetEffect_);
    PlayTweenGroup(charaGetEffect_.Get(), "Get", false);
    co_await CharacterLevelupMessage::DoPlayEffect(charaGetEffectName, -1);
    co_await engine::Seconds(charaGetDirectionWaitSec);
    Hide(charaGetEffect_);
  }
  PostEvent("ToCharaGetDirection");
}

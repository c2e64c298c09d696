/*
 * Plays one line of a character at a time and puts the model back into its default motion and face
 * afterwards. Play stores the request and starts DoPlay, which waits for voice and effect to load
 * before it shows anything. From there two ways part: with a busy hold, WaitForPlayer decides when
 * the line ends; without one, the line is reported as done at once and OnLateFrame closes the
 * bubble later. EndMsg clears what is seen and heard, End releases the hold and tells the caller,
 * and where both are needed EndMsg comes first.
 */
#include "shared/room/OneWordPlayer.h"

#include <algorithm>
#include <array>

#include "core/math/MoveFloat.h"
#include "engine/device/Clock.h"
#include "engine/device/Input.h"
#include "settings/OutGameSettings.h"
#include "shared/story/AdventureTop.h"
#include "sound/SoundManagerEx.h"
#include "stage/effect/EffectManager.h"
#include "stage/model/CharaModel.h"
#include "stage/model/CharaModelAdv.h"
#include "stage/model/CharaModelAnimationEventProcessor.h"
#include "stage/model/CharaModelUtil.h"
#include "ui/text/RichText.h"
#include "ui/text/TextProhibition.h"

namespace {

// Those that would stand beside a new motion.
const std::array<std::string, 2> deleteEmotionEffects{"ef_com_00100_002_000_05", "ef_com_00100_002_000_04"};

} // namespace

bool OneWordPlayer::IsTapped() {
  return std::ranges::count(engine::Input::Current().Touches(), engine::TouchPhase::Began, &engine::Touch::phase) > 0;
}

void OneWordPlayer::Prms::Setup(const CharaOneWordList::Access& row) {
  // Sets each field from the row but isCutOutMotion, which keeps what the caller gave it.
  motionID = row.motionID();
  faceType = row.faceType();
  text = row.text();
  emotion.clear();
  voice.clear();
  row.emotionSB(emotion);
  row.voiceSB(voice);
}

void OneWordPlayer::Setup(CharaModel* model) {
  charaModel_ = model;
}

bool OneWordPlayer::isPlaying() const {
  return message_.object && message_.object->IsActive();
}

void OneWordPlayer::Play(const Prms& prms, const Message& message, const engine::Hold& busy, bool isAutoEnd,
                         const Done& done) {
  // A bubble used again stays open, without a flicker between two lines. End still has to run
  // before the new values are stored, because it reports the former line through the old callback.
  if (message_.object != message.object) EndMsg();
  End();
  message_ = message;
  onComplete_ = done;
  busy_ = busy;
  isAdvAutoEnd_ = isAutoEnd;
  // Without a hold nobody has to tap, so the line may close by itself, one second after its voice
  // or reading time. With a hold, isAutoEnd_ stays false until WaitForPlayer sees the closing tap.
  isAutoEnd_ = !busy;
  afterWait_ = busy ? 0.0f : 1.0f;
  coPlay_ = StartTask(DoPlay(prms));
}

void OneWordPlayer::Stop(const engine::SceneObject* keptMessage) {
  // The bubble is cleared before the caller hears of it. In the other order, a line begun in the
  // callback would lose its own bubble.
  EndMsg(keptMessage);
  End();
}

// The line

engine::Task<> OneWordPlayer::DoPlay(Prms prms) {
  isShown_ = false;
  LoadAhead(prms);
  // Requested before the wait, so that the voice can load while nothing is shown yet, as does the
  // effect from LoadAhead.
  if (!prms.voice.empty()) AdventureTop::PlayVoice(prms.voice, voice_.Next({this, &OneWordPlayer::OnVoiceStarted}));
  co_await engine::Until([] {
    const bool isSoundLoading = SoundManagerEx::isValid() && SoundManagerEx::instance()->isLoading();
    return !isSoundLoading && !(EffectManager::isValid() && EffectManager::instance()->isLoading());
  });
  // The earliest end for a line without a voice: at game time 100 with a reactMinTime of 3, this
  // is 103.
  waitTimer_ = engine::Clock::Current().GameTime() + OutGameSettings::Current().room3DSettings.reactMinTime;
  Act(prms);
  if (message_.object) message_.object->SetActive(true);
  ShowTouchMark(false);
  if (message_.text) {
    constexpr float secondsPerLetter = 0.04f;
    // 0.04 seconds a letter make 25 letters a second.
    message_.text->settings.timePerCharacter = message_.isInstant ? 0 : secondsPerLetter;
    message_.text->SetText(TextProhibition::BreakEvenly(*message_.text, AdventureTop::ConvertMessageText(prms.text)));
  }
  isShown_ = true;
  if (busy_) {
    co_await WaitForPlayer();
    EndMsg();
  }
  // End stops the task that runs this very method, and its callback may start another, so nothing
  // may follow it.
  End();
}

void OneWordPlayer::LoadAhead(const Prms& prms) {
  if (!charaModel_ || !EffectManager::isValid()) return;
  EffectManager& effects = *EffectManager::instance();
  if (!prms.emotion.empty() && !effects.IsLoaded(prms.emotion)) effects.LoadAhead(prms.emotion);
  if (!IsSmartphoneMotion(prms.motionID)) return;
  effects.LoadAhead(CharaModelAdv::SmartphoneEffect);
  // Just one watch runs at a time; a new phone motion replaces the former one.
  coCheckSmartphone_.Stop();
  coCheckSmartphone_ = StartTask(DoCheckSmartphone());
}

void OneWordPlayer::Act(const Prms& prms) {
  CharaModelAdv* adv = charaModel_ ? charaModel_->adv.Get() : nullptr;
  if (!adv) return;
  if (prms.isCutOutMotion) CharaModelUtil::DeleteEmotionEffect(charaModel_.Get(), deleteEmotionEffects);
  if (!prms.emotion.empty()) adv->PlayEmotionEffect(prms.emotion);
  // An id of 0 or below is played just on models without hasAnimCtrlAll; the others keep their
  // present motion.
  if (prms.motionID > 0 || !adv->hasAnimCtrlAll) adv->PlayAnim(prms.motionID, prms.isCutOutMotion ? -1.0f : 0.0f);
  adv->SetFace(prms.faceType);
}

engine::Task<> OneWordPlayer::WaitForPlayer() {
  // Looks once a frame, so one touch can't both complete the words and end the line. The loop also
  // ends when the text no longer runs.
  while (!isAutoEnd_ && IsTextShown()) {
    const bool isComplete = message_.text->compelete();
    ShowTouchMark(isComplete);
    if (IsTapped()) {
      if (isComplete) {
        StopVoice(false);
        isAutoEnd_ = true;
      } else {
        message_.text->ShowImmediately();
      }
    } else if (isAdvAutoEnd_ && isComplete) {
      // A voice counts just while the character can be seen. Once it is over or hidden, the
      // reading time alone can still hold the line.
      const bool isHeard = charaModel_ && charaModel_->alpha() > 0 && IsSpeaking();
      const bool isToRead = waitTimer_ > engine::Clock::Current().GameTime(); // who has no voice for it
      if (!isHeard && !isToRead) co_return;
    }
    co_await engine::NextFrame();
  }
}

// A bubble may have a sign that a touch goes on.
void OneWordPlayer::ShowTouchMark(bool isShown) const {
  if (auto* mark = message_.object ? message_.object->FindChild("touchmark") : nullptr) mark->SetActive(isShown);
}

bool OneWordPlayer::IsTextShown() const {
  return message_.text && message_.text->IsRunning();
}

// Ends with the motion that holds the phone.
engine::Task<> OneWordPlayer::DoCheckSmartphone() {
  const auto isHeld = [this] {
    const engine::Animator* animator = charaModel_ ? charaModel_->animator.Get() : nullptr;
    if (!animator) return false;
    const int32_t state = animator->Current().nameHash;
    // The motion has up to three steps and exists under its id and the negative one, so six state
    // names are compared.
    for (int step = 0; step < 3; step++) {
      for (const int motion : {CharaModelAdv::SmartphoneMotion, -CharaModelAdv::SmartphoneMotion}) {
        if (engine::MotionName(CharaModelAdv::GetStateName(motion, step)).hash == state) return true;
      }
    }
    return false;
  };
  // Waits for the beginning first. Without this, the second wait would be over before the motion
  // has started, and the effect would be stopped too early.
  co_await engine::Until(isHeld);
  co_await engine::Until([isHeld] { return !isHeld(); });
  const auto processor = charaModel_ ? charaModel_->animationEventProcessor : nullptr;
  if (processor) processor->FX_STOP(CharaModelAdv::SmartphoneEffect);
}

bool OneWordPlayer::IsSmartphoneMotion(int32_t motion) {
  return std::abs(motion) == CharaModelAdv::SmartphoneMotion;
}

// The voice

// A character that comes or goes is silent. From here on the voice tells how long the line stays.
void OneWordPlayer::OnVoiceStarted() {
  // Leaves hasVoice_ as it is, so a line that had no voice so far goes on by its reading time.
  if (charaModel_ && charaModel_->alpha() < 1) return voice_.Stop();
  hasVoice_ = true;
  waitTimer_ = 0;
}

bool OneWordPlayer::IsSpeaking() const {
  return hasVoice_ && voice_.IsPlayingOrLoadingAny();
}

bool OneWordPlayer::IsSeen() const {
  return !charaModel_ || charaModel_->alpha() > 0;
}

void OneWordPlayer::MoveMouth(bool isSpeaking) {
  if (charaModel_ && charaModel_->adv) charaModel_->adv->SetRandomMouth(true, isSpeaking);
}

void OneWordPlayer::StopVoice(bool isForgotten) {
  voice_.Stop();
  // If hasVoice_ stays set, OnLateFrame goes on with the line and can still close its bubble,
  // although waitTimer_ becomes 0 below. Forgetting the voice as well puts OnLateFrame to rest.
  if (isForgotten) hasVoice_ = false;
  if (charaModel_ && charaModel_->adv) charaModel_->adv->SetRandomMouth(false, false);
  waitTimer_ = 0;
}

void OneWordPlayer::OnLateFrame() {
  if (!isShown_ || (!hasVoice_ && waitTimer_ <= 0)) return;
  if (message_.text && !IsTextShown()) return Stop();
  if (IsSpeaking() && IsSeen()) {
    constexpr float silence = 0.0001f;
    return MoveMouth(voice_.GetNowSourceVolume() > silence);
  }
  MoveMouth(false);
  // A line without a voice and with waitTimer_ at 103 starts to use up its afterWait_ of 1 then,
  // and closes at about 104. A character who can't be seen gets no such second. Lines that wait
  // for a tap go no further than here.
  if (waitTimer_ > engine::Clock::Current().GameTime() || !isAutoEnd_) return;
  if (IsSeen()) afterWait_ -= engine::Clock::Current().FrameTime();
  if (afterWait_ <= 0 || !IsSeen()) EndMsg();
}

// Its end

void OneWordPlayer::EndMsg(const engine::SceneObject* keptMessage) {
  StopVoice(true);
  if (message_.object) {
    if (CharaModelAdv* adv = charaModel_ ? charaModel_->adv.Get() : nullptr) {
      // A model that already rests in its default motion isn't started in it again; one that is
      // still changing is.
      const bool isDefault = defaultMotionID == adv->playingAnimID() && !adv->isChangingAnim();
      if (defaultMotionID != KeepMotion && !isDefault) adv->PlayAnim(defaultMotionID);
      adv->SetFace(defaultFaceType);
      adv->SetRandomMouth(false, false);
    }
    // A kept bubble stays open but loses its words below. Clearing message_ then makes a second
    // EndMsg leave model and bubble alone.
    if (message_.object.Get() != keptMessage) message_.object->SetActive(false);
  }
  if (message_.text) message_.text->SetText("");
  message_ = {};
}

// Who hears of it may begin the next line.
void OneWordPlayer::End() {
  // Held in a local until the method returns, so the page stays busy while the callback runs and
  // there is no gap before a next line. The callback is taken out before its call for a like
  // reason: a Play inside it calls End again and must not report twice.
  const engine::Hold busy = std::exchange(busy_, {});
  coPlay_.Stop();
  std::exchange(onComplete_, {})(*this);
}

engine::Task<> OneWordPlayer::DoAlphaFade(float to_alpha, float speed) {
  if (!charaModel_) co_return;
  MoveFloat alpha{charaModel_->alpha(), to_alpha, speed};
  // A speed of 0 skips the loop and sets the target at once. At speed 2, going from 0 to 1 takes
  // half a second.
  while (speed > 0 && alpha.isMoving()) {
    charaModel_->SetAlpha(alpha.Update(engine::Clock::Current().FrameTime()));
    co_await engine::NextFrame();
  }
  charaModel_->SetAlpha(to_alpha);
  if (to_alpha == 0) StopVoice(false);
}

void OneWordPlayer::OnTeardown() {
  // Ends just the voice; the bubble isn't closed here and the caller isn't told.
  if (SoundManagerEx::isValid()) StopVoice(true);
}

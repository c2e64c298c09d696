/*
 * Commands that load, place, move and animate the characters of a story, each character addressed
 * by the key it was loaded under. The parameter types of a command turn the columns of its row
 * into the arguments of Do, which passes them on to the stage. A Do that returns an empty task is
 * over at once; the others are coroutines that last until the stage has answered, a fade has ended
 * or a movement is complete. Effects are the one thing fetched early, when the row is read.
 */
#include "engine/tasks/Answer.h"
#include "game/story/script/AdventurePlayer.h"
#include "game/story/script/IAdventureUIFacade.h"
#include "game/story/script/ScriptCommand.h"
#include "game/story/script/commands/EffectLoads.h"
#include "stage/story/IAdventureFacade.h"

// People on the stage of stories: who is there, where, with which face and motion.

using engine::Answer;
using engine::Task;
using engine::Until;
using engine::Vector3;
using namespace ScriptParameters;

namespace {

using Actor = Text<Kind::Actor>;
using Spike = Whole<Kind::Spike>;

struct CharaLoadCmd final : ScriptCommand<2, Text<Kind::Chara>, Text<Kind::ActorName>, Text<>> {
  Task<> Do(std::string modelName, std::string keyName, std::string talkName) override {
    // The stage answers through the closer once it is done with the model, so steps that use the
    // key don't come before it.
    const Answer<bool> isThere;
    stage->LoadCharacterModel(modelName, keyName, talkName, {this, isThere.Closer()});
    co_await isThere;
  }
};
const AdvCommandClass<CharaLoadCmd> charaLoad;

struct CharaDeleteCmd final : ScriptCommand<0, Actor> { // without a key: all
  Task<> Do(std::string keyName) override {
    // Asks the player to clear memory as well, whether one character goes or all of them.
    player->requestClearMemory = true;
    if (keyName.empty()) {
      stage->DeleteCharacterModelAll();
    } else {
      stage->DeleteCharacterModel(keyName);
    }
    return {};
  }
};
const AdvCommandClass<CharaDeleteCmd> charaDelete;

struct CharaCmd final : ScriptCommand<4, Actor, Spike, Motion, Face> {
  // Sets place, motion and face in one step. The motion gets no callback, so nothing here waits
  // for it.
  Task<> Do(std::string keyName, int32_t spike, int32_t motion_id, FaceType face) override {
    stage->SetCharacterSpike(keyName, spike);
    stage->PlayMotion(keyName, motion_id, 0, {});
    stage->SetCharacterFace(keyName, face, false, 1);
    return {};
  }
};
const AdvCommandClass<CharaCmd> chara;

struct CharaSpikeCmd final : ScriptCommand<2, Actor, Spike> {
  Task<> Do(std::string keyName, int32_t spike) override {
    stage->SetCharacterSpike(keyName, spike);
    return {};
  }
};
const AdvCommandClass<CharaSpikeCmd> charaSpike;

// Only the exact word "Wait" makes it wait; "wait" is enough for CharaFadeCmd, but not here.
struct CharaMotionCmd final : ScriptCommand<2, Actor, Motion, Text<>, WaitExactly> {
  Task<> Do(std::string keyName, int32_t motion_id, std::string param, bool isWait) override {
    const Answer<bool> isOver;
    stage->PlayMotion(keyName, motion_id, ToMotionParam(param), {this, isOver.Closer()});
    if (isWait) co_await isOver;
  }
};
const AdvCommandClass<CharaMotionCmd> charaMotion;

// A speed that is left out or is no number is passed on as 0, while CharaCmd passes 1.
struct CharaFaceCmd final : ScriptCommand<2, Actor, Face, SaysTrue, NumberOr<Kind::String, 0>> {
  Task<> Do(std::string keyName, FaceType faceType, bool keepLookAt, float speedScale) override {
    stage->SetCharacterFace(keyName, faceType, keepLookAt, speedScale);
    return {};
  }
};
const AdvCommandClass<CharaFaceCmd> charaFace;

// The time has no usual value here, so a row without one is left out. A vector of (10, 5, 0) in
// the script reaches the stage as the angles 5 and 10.
struct CharaLookAtCmd final : ScriptCommand<2, Text<Kind::ActorName>, Vector, Time, Wait> {
  Task<> Do(std::string keyName, Vector3 move, float time, bool isWait) override {
    const Answer<bool> isOver;
    // Written as to the side and up; heads turn by up and to the side.
    stage->SetLookAtAngles(keyName, {move.y, move.x}, time, {this, isOver.Closer()}, false);
    if (isWait) co_await isOver;
  }
};
const AdvCommandClass<CharaLookAtCmd> charaLookAt;

// Sets the alpha to its starting value first, so fading in begins at 0 whatever was visible
// before. With a time of 0 or less there is nothing to wait for, even when asked to. The key is a
// copy, as the waiting lambda refers to it across frames.
Task<> FadeChara(IAdventureFacade* stage, std::string key, bool isFadeIn, float time, bool isWait) {
  stage->SetCharaAlpha(key, isFadeIn ? 0 : 1, isFadeIn ? 1 : 0, time);
  if (isWait && time > 0) co_await Until([&] { return !stage->IsCharaAlphaChanging(key); });
}

// Whatever doesn't mention "In" in one of these three spellings fades out, an empty text too.
struct CharaFadesIn : Parameter<Kind::Fade, bool> {
  static bool Read(std::string_view text, bool& value) {
    return value = Mentions(text, "In") || Mentions(text, "in") || Mentions(text, "IN"), true;
  }
};
struct CharaFadeCmd final : ScriptCommand<2, Actor, CharaFadesIn, TimeOr<0>, WaitInAnyCase> {
  Task<> Do(std::string keyName, bool isFadeIn, float time, bool isWait) override {
    return FadeChara(stage, keyName, isFadeIn, time, isWait);
  }
};
const AdvCommandClass<CharaFadeCmd> charaFade;

struct CharaMoveCmd final : ScriptCommand<2, Actor, Spike, TimeOr<0>, WaitInAnyCase> {
  Task<> Do(std::string keyName, int32_t targetPos, float time, bool isWait) override {
    const float half = time / 2;
    // The first half is awaited in any case, since the place may only change while the character
    // is invisible. A time of 2 gives 1 second out and 1 second in, and only the second half heeds
    // the script's wish to wait.
    co_await FadeChara(stage, keyName, false, half, true);
    stage->SetCharacterSpike(keyName, targetPos);
    co_await FadeChara(stage, keyName, true, half, isWait);
  }
};
const AdvCommandClass<CharaMoveCmd> charaMove;

struct CharaRollCmd final : ScriptCommand<2, Actor, Number<Kind::Float>, Time, Wait> {
  Task<> Do(std::string keyName, float roll, float time, bool isWait) override {
    // Marks the command as ended before the turn begins, so the script can go on while the
    // coroutine keeps turning.
    if (!isWait) IsEnd = true;
    const Vector3 start = stage->GetActorEulerAngles(keyName);
    // Each step is reckoned from the angles at the start, so no error adds up: with a roll of 90
    // and a share of 0.5 the character stands 45 degrees further around the y axis.
    co_await MoveEvenly(
        time, [=, this](float share) { stage->SetActorEulerAngles(keyName, start + Vector3(0, roll * share, 0)); });
  }
};
const AdvCommandClass<CharaRollCmd> charaRoll;

// The column for waiting is accepted but not read: the command lasts for the whole slide.
struct CharaSlideCmd final : ScriptCommand<3, Actor, Vector, Time, Unread<Kind::Wait>> {
  Task<> Do(std::string actortName, Vector3 vec, float time, Unused) override {
    const Vector3 start = stage->GetActorPos(actortName);
    co_await MoveEvenly(time, [=, this](float share) { stage->SetActorPos(actortName, start + vec * share); });
  }
};
const AdvCommandClass<CharaSlideCmd> charaSlide;

struct CharaEffectCmd final : ScriptCommand<2, Actor, Text<Kind::CharaEffect>> {
  Task<> Do(std::string keyName, std::string effectName) override {
    // Awaited even without a key; then the effect is loaded but not played on anybody.
    co_await WaitForEffect(effectName);
    if (!keyName.empty()) stage->PlayCharaEffect(keyName, effectName);
  }
  // Called with the parameters of the row ahead of Do, so that the wait there is short or falls
  // away.
  void OnRead(const std::string&, const std::string& effectName) override { LoadEffectAhead(effectName); }
};
const AdvCommandClass<CharaEffectCmd> charaEffect;

struct CharaEffectStopCmd final : ScriptCommand<1, Actor, Text<Kind::CharaEffect>> {
  Task<> Do(std::string keyName, std::string effectName) override {
    stage->StopCharaEffect(keyName, effectName);
    return {};
  }
};
const AdvCommandClass<CharaEffectStopCmd> charaEffectStop;

struct CharaEmotionCmd final : ScriptCommand<3, Actor, Text<Kind::Emotion>> {
  Task<> Do(std::string keyName, std::string emotionName) override {
    co_await WaitForEffect(emotionName);
    stage->PlayEmotion(keyName, emotionName);
  }
  void OnRead(const std::string&, const std::string& emotionName) override { LoadEffectAhead(emotionName); }
};
const AdvCommandClass<CharaEmotionCmd> charaEmotion;

// The picture of who speaks, where nobody stands on a stage.
struct CharaImageCmd final : ScriptCommand<1, Whole<Kind::CharaImage>, WholeOr<Kind::CharaImage, 0>> {
  Task<> Do(int32_t imageId, int32_t logImageId) override {
    screen->SetCardImage(imageId, logImageId);
    return {};
  }
};
const AdvCommandClass<CharaImageCmd> charaImage;

} // namespace

/*
 * Carries out the script commands that change the stage: background, music, camera, shaking,
 * fades, effects and movies. Their parameter types read the text, then Do works on `stage`,
 * `screen` or one of the managers. Gradual changes go through MoveEvenly, whose lambda gets the
 * share that is done and works out the state from a start fixed beforehand, so steps don't add up
 * errors. Background and movie wait for a callback by way of Answer. Some state outlasts a single
 * call: the roll in player->cameraRoll, the screen's movie data, and effects that are loaded when
 * their command is read and played when it runs.
 */
#include <numbers>

#include "assets/load/AssetLoader.h"
#include "engine/tasks/Answer.h"
#include "engine/text/HtmlColor.h"
#include "engine/text/Replace.h"
#include "game/story/script/AdventurePlayer.h"
#include "game/story/script/IAdventureUIFacade.h"
#include "game/story/script/ScriptCommand.h"
#include "game/story/script/commands/EffectLoads.h"
#include "sound/SoundManagerEx.h"
#include "stage/render/RenderManager.h"
#include "stage/scene/StageGroundManager.h"
#include "stage/scene/StageGroundSettings.h"
#include "stage/story/IAdventureFacade.h"
#include "ui/images/ImageEx.h"
#include "ui/images/RawImageEx.h"
#include "ui/movies/MovieManager.h"

// What lies behind the people of a story, its music and its camera, effects and movies.

using engine::Answer;
using engine::NextFrame;
using engine::Task;
using engine::Vector3;
using namespace ScriptParameters;

namespace {

struct BackgroundId : Parameter<Kind::Background, int32_t> { // 12 or bg_12
  static bool Read(std::string_view text, int32_t& id) {
    return ReadWhole(engine::Replace(std::string(text), "bg_", ""), id);
  }
};
struct BackgroundCmd final : ScriptCommand<1, BackgroundId, NumberOr<Kind::Time, 0>, WholeOr<Kind::String, 0>, Wait> {
  Task<> Do(int32_t id, float fadeTime, int32_t effectID, bool isWait) override {
    // isWait only goes to the stage. Do waits for the closer in either case, so how long the
    // script is held depends on when the stage calls it.
    const Answer<bool> isThere;
    stage->SetBackGround(id, fadeTime, effectID, {this, isThere.Closer()}, isWait);
    co_await isThere;
  }
};
const AdvCommandClass<BackgroundCmd> background;

struct BgmCmd final : ScriptCommand<2, Whole<Kind::BGM>, Plays> {
  Task<> Do(int32_t bgmId, bool isPlay) override {
    // Stopping is a change to -1, and bgmId is not looked at then.
    if (SoundManagerEx::isValid()) SoundManagerEx::instance()->ChangeBGM(isPlay ? bgmId : -1);
    return {};
  }
};
const AdvCommandClass<BgmCmd> bgm;

struct CameraEffectCode : Parameter<Kind::String, std::string> {
  static bool Read(std::string_view text, std::string& code) {
    // Depth of field and smooth edges belong to the player's quality.
    const bool isLeftOut = Mentions(text, "DepthOfField(") || Mentions(text, "Fxaa(");
    // One mention drops the whole code, with whatever other effects it has. Do then returns before
    // any wait, so the command takes no time even with isWait set.
    code = isLeftOut ? "" : text;
    return true;
  }
};
struct CameraEffectCmd final
    : ScriptCommand<1, CameraEffectCode, NumberOr<Kind::Time, 0>, Wait, Text<>, Unread<Kind::String>> {
  Task<> Do(std::string code, float time, bool isWait, std::string texName, Unused) override {
    if (code.empty() || !RenderManager::isValid()) co_return;
    engine::Texture* texture = nullptr;
    AssetLoader* loader = player->loader();
    if (!texName.empty() && loader) {
      const auto load = loader->Load<engine::Texture>(AssetPath("off/one/effect_textures_share/" + texName));
      co_await loader->Wait();
      texture = load ? load->GetAsset<engine::Texture>() : nullptr;
    }
    RenderManager& render = *RenderManager::instance();
    // A texture that is not named, or did not load, arrives here as false and null, and the code
    // is applied without it. KeepBloomThreshold has to follow, because it corrects what the code
    // has just set.
    render.cameraEffect->controller().ApplyCode(code, time, texture != nullptr, texture);
    KeepBloomThreshold(render);
    if (isWait && time > 0) co_await engine::Seconds(time);
  }

 private:
  // The code may not make the picture shine less than the place does.
  static void KeepBloomThreshold(RenderManager& render) {
    // A reference, so that the new threshold reaches the effects in use and not a copy.
    auto& bloom = render.cameraEffect->controller().GetEffects(camera_effect::Section::Stage).bloom;
    // A threshold below 1 is left alone, even where it is higher than the place's: 0.9 stays 0.9
    // beside a usual 0.8.
    if (!render.IsActiveBloom() || bloom.threshold < 1) return;
    const StageGroundSettings* place =
        StageGroundManager::isValid() ? StageGroundManager::instance()->sceneSettings.Get() : nullptr;
    if (place && !place->bloom.enabled) return;
    // A higher threshold lets fewer pixels shine. With a usual value of 1.2, a code that sets 1.5
    // is brought back to 1.2, while 1.1 stays. Without a place the renderer's defaults give the
    // usual value.
    const float usual = place ? place->bloom.threshold : render.defaultParams.bloom.threshold;
    if (bloom.threshold <= usual) return;
    bloom.threshold = usual;
    render.ChangeBloom(true);
  }
};
const AdvCommandClass<CameraEffectCmd> cameraEffect;

struct CameraRollCmd final : ScriptCommand<1, Vector, Time, Wait> {
  Task<> Do(Vector3 move, float time, bool isWait) override {
    // A roll that is still under way is first brought to its end, so that rolls add up in full.
    // Halfway through a turn from 0 to 10 a new one of 5 jumps to 10 and goes on to 15, not from 5
    // to 10.
    if (const auto before = player->cameraRoll) stage->SetCameraEulerAngles(before->end);
    const Vector3 start = stage->GetCameraEulerAngles();
    const auto roll = std::make_shared<AdventurePlayer::CameraRoll>(start + move);
    // The shared pointer marks whose turn it is. Once a later roll has put its own here, the older
    // lambda no longer moves the camera.
    player->cameraRoll = roll;
    // Lets the script go on while this task still turns the camera, which is why another roll can
    // begin before the end.
    if (!isWait) IsEnd = true;
    co_await MoveEvenly(time, [this, roll, start, move](float share) {
      if (player->cameraRoll == roll) stage->SetCameraEulerAngles(start + move * share);
    });
    // Only the roll that is still the current one clears the mark; otherwise it would stop a later
    // one.
    if (player->cameraRoll == roll) player->cameraRoll = nullptr;
  }
};
const AdvCommandClass<CameraRollCmd> cameraRoll;

struct CameraSlideCmd final : ScriptCommand<1, Vector, TimeOr<0>> {
  Task<> Do(Vector3 pos, float time) override {
    // The goal counts from the camera's first position, not from where it is now, so slides don't
    // add up and (0,0,0) brings it home.
    const Vector3 start = stage->GetCameraPos(), end = stage->initCameraPos() + pos;
    co_await MoveEvenly(time, [this, start, end](float share) {
      // At the end the goal itself is set, free of the rounding in start + (end - start).
      stage->SetCameraPos(share < 1 ? start + (end - start) * share : end);
    });
  }
};
const AdvCommandClass<CameraSlideCmd> cameraSlide;

// How far something that shakes is from its place, less and less.
Vector3 ShakeAt(float share, float shakeTime, const Vector3& velocity, const Vector3& frequency) {
  constexpr float turn = 2 * std::numbers::pi_v<float>;
  // Velocity is the width of the swing and frequency the swings per second, axis by axis. With a
  // width of 10, a frequency of 1 and 2 seconds, a share of 0.125 is a quarter of a swing: 10 *
  // 0.875 * 1 = 8.75. At share 1 the factor 1 - share is 0, so the thing is back in its place.
  return velocity * (1 - share) * glm::sin(turn * share * shakeTime * frequency);
}

struct ShakeCmd final : ScriptCommand<4, Text<Kind::Actor>, Time, Vector, Vector> {
  Task<> Do(std::string actor, float shakeTime, Vector3 velocity, Vector3 frequency) override {
    const Vector3 start = stage->GetActorPos(actor);
    co_await MoveEvenly(shakeTime, [=, this](float share) {
      stage->SetActorPos(actor, start + ShakeAt(share, shakeTime, velocity, frequency));
    });
  }
};
const AdvCommandClass<ShakeCmd> shake;

struct CameraShakeCmd final : ScriptCommand<0, Time, Vector, Vector> {
  Task<> Do(float shakeTime, Vector3 velocity, Vector3 frequency) override {
    // Where the camera is now, which after a slide is not its first position; the shake ends there
    // again.
    const Vector3 start = stage->GetCameraPos();
    co_await MoveEvenly(shakeTime, [=, this](float share) {
      stage->SetCameraPos(start + ShakeAt(share, shakeTime, velocity, frequency));
    });
  }
};
const AdvCommandClass<CameraShakeCmd> cameraShake;

struct FadesIn : Parameter<Kind::Fade, bool> {
  static bool Read(std::string_view text, bool& value) {
    // A text with none of the three spellings counts as fading in. The comma makes the result
    // true, whatever the value is.
    return value = !Mentions(text, "Out") && !Mentions(text, "out") && !Mentions(text, "OUT"), true;
  }
};
struct FadeColor : Parameter<Kind::Color, std::optional<engine::Color>> { // "000", without "#"
  static bool Read(std::string_view text, std::optional<engine::Color>& value) {
    // No colour is no error: the value stays unset, and FadeCmd takes the colour that the image
    // already has.
    if (text.empty()) return true;
    const auto color = engine::ParseHtmlColor("#" + std::string(text));
    if (color) value = engine::Color(*color);
    return color.has_value();
  }
};
struct FadeCmd final : ScriptCommand<1, FadesIn, TimeOr<1>, FadeColor> {
  Task<> Do(bool isFadeIn, float time, std::optional<engine::Color> color) override {
    const engine::Ref<ImageEx> image = screen->GetFadeImage();
    if (!image) co_return;
    // The image lies over the picture, so fading in takes its alpha from 1 to 0, and fading out
    // from 0 to 1.
    const float start = isFadeIn ? 1 : 0, end = 1 - start;
    const engine::Color full = color.value_or(image->GetColor());
    const auto show = [image, full](float alpha) {
      if (!image) return;
      image->SetColor({full.r, full.g, full.b, alpha});
      image->Object().SetActive(alpha > 0);
    };
    // The start is shown for one frame before anything moves. At alpha 0 the image is also
    // switched off, so a finished fade in leaves nothing lying over the page.
    show(start);
    co_await NextFrame();
    co_await MoveEvenly(time, [show, start, end](float share) { show(start + (end - start) * share); });
  }
};
const AdvCommandClass<FadeCmd> fade;

struct EffectPlace { // "(1,0,0):(0,90,0)": an offset, and a turn
  Vector3 offset{0, 0, 0}, angles{0, 0, 0};
};
struct EffectPlaceText : Parameter<Kind::Vector, EffectPlace> {
  static bool Read(std::string_view text, EffectPlace& value) {
    const size_t middle = text.find(':');
    // Without a colon the whole text is the offset. The results of ReadVector are not used, so a
    // part that can't be read does not fail the command.
    ReadVector(text.substr(0, middle), value.offset);
    ReadVector(middle == text.npos ? "" : text.substr(middle + 1), value.angles);
    return true;
  }
};
// "template:name" shows one template several times under names of their own.
struct EffectCmd final
    : ScriptCommand<2, Text<Kind::Effect>, WholeOr<Kind::Spike, -1>, EffectPlaceText, NumberOr<Kind::Float, 1>> {
  Task<> Do(std::string effectName, int32_t spike, EffectPlace place, float scale) override {
    co_await WaitForEffect(TemplateOf(effectName));
    stage->PlayEffect(effectName, spike, place.offset, place.angles, scale);
  }
  // Starts the loading as soon as the command is read, so that the wait in Do is short or none.
  void OnRead(const std::string& effectName, const int32_t&, const EffectPlace&, const float&) override {
    LoadEffectAhead(TemplateOf(effectName));
  }

 private:
  // "smoke:left" gives "smoke", and a name without a colon stays whole. Only loading uses this;
  // PlayEffect gets the full name, which tells the copies apart.
  static std::string TemplateOf(const std::string& name) { return name.substr(0, name.find(':')); }
};
const AdvCommandClass<EffectCmd> effect;

struct EffectStopCmd final : ScriptCommand<0, Text<Kind::Effect>> {
  Task<> Do(std::string effectName) override {
    stage->DeleteEffect(effectName);
    return {};
  }
};
const AdvCommandClass<EffectStopCmd> effectStop;

struct PlaysMovie : Parameter<Kind::String, bool> {
  static bool Read(std::string_view text, bool& value) {
    return value = Mentions(text, "play") || Mentions(text, "Play"), true;
  }
};
struct MovieCmd final : ScriptCommand<1, PlaysMovie, Text<Kind::Movie>> {
  // Stop runs after a movie as well as for a command that doesn't play, so both leave the screen
  // in the same state.
  Task<> Do(bool isPlay, std::string movieName) override {
    if (isPlay && MovieManager::isValid()) {
      const Answer<bool> isOver;
      Play(movieName, isOver.Closer());
      co_await isOver;
    }
    Stop();
  }

 private:
  void Play(const std::string& name, const std::function<void()>& onOver) {
    MovieManager& movies = *MovieManager::instance();
    movies.Clear();
    movies.settings.Clear();
    movies.settings.nameList = {name};
    movies.settings.targetImage = screen->GetMovieImage();
    // Handed to the manager twice, as the first and the third callback, so that either of them
    // ends the wait in Do.
    const auto isOver = [onOver](ZunMovie*) { onOver(); };
    const auto isReady = [this](ZunMovie* movie) {
      // The movie before is ended while the screen still knows it; SetMovieData would replace the
      // only pointer to it here.
      if (ZunMovie* before = screen->movieData()) MovieManager::instance()->PlayEnd(before);
      screen->SetMovieData(movie);
    };
    movies.Play({this, isOver}, {this, isReady}, {this, isOver});
  }

  void Stop() {
    screen->OnStopMovie();
    if (RawImageEx* image = screen->GetMovieImage()) {
      image->Object().SetActive(false);
      image->SetTexture(nullptr);
    }
    if (MovieManager::isValid() && screen->movieData()) MovieManager::instance()->PlayEnd(screen->movieData());
    // Last, because PlayEnd above takes the movie from the screen.
    screen->SetMovieData(nullptr);
  }
};
const AdvCommandClass<MovieCmd> movie;

} // namespace

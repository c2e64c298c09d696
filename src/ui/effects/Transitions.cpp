/*
 * Carries a screen change from fade-out to fade-in, behind the plain cover or behind a special
 * object with its own tweens and perhaps a movie. The kind of transition is settled first, from
 * the page event or from a registered way that is due, and left in the page context. The fader and
 * the movie code then share the field type: StartFadeOut sets it, Current reads it and StartFadeIn
 * puts it back to 0. A transition's movie therefore has to start between those two.
 */
#include "ui/effects/Transitions.h"

#include "engine/ui/Graphic.h"
#include "sound/SoundManagerEx.h"
#include "ui/images/RawImageEx.h"
#include "ui/movies/MovieManager.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UIManager.h"
#include "ui/tweens/TweenGroup.h"

COMPONENT_FIELDS(Transitions, datas, go_Movie, img_Movie)

namespace {

constexpr engine::Color transparent{0, 0, 0, 0};

TweenGroup* FindGroup(const Transitions::Data* transition, const char* name) {
  return transition ? TweenGroup::Find(transition->gameObject.Get(), name) : nullptr;
}

} // namespace

// Runs from OnCreated and again from the constructor of FaderControllerEx, so it must bear
// repeating. The test keeps a late call from disturbing a transition under way.
void Transitions::Setup() {
  InitializeSingleton();
  if (type == 0) UpdateActive();
}

const Transitions::Data* Transitions::Current() const {
  // Entry 0 never counts, even with an object. With three entries only types 1 and 2 can be
  // special.
  const bool isSpecial = type > 0 && type < static_cast<int32_t>(datas.size()) && datas[type].gameObject;
  return isSpecial ? &datas[type] : nullptr;
}

void Transitions::UpdateActive() {
  EndMovie();
  // Entries are matched by address, so the loop has to take them by reference; a copy would never
  // equal what Current returns.
  for (const Data& data : datas) {
    if (data.gameObject) data.gameObject->SetActive(&data == Current());
  }
}

void Transitions::SetTransitionToGachaTop(PageEvent& ev) {
  ev.SetChangeControlFlag(PageEvent::ChangeControlType::FadeOut, true);
  ev.Give(Type::Gacha);
}

void Transitions::OnBeforeFadeOut(PageContext& context, const PageHierarchy::Data* prev,
                                  const PageSceneData* newSceneData, const PageData* newPageData) {
  // The event's own wish goes first: a nonzero type here keeps the registered ways from being
  // tried.
  if (const PageEvent* ev = context.changingEvent.obj(); ev && ev->Has<Type>()) {
    context.transitionType = static_cast<int32_t>(ev->Take<Type>());
  }
  const bool isSceneChange = prev && newPageData && newSceneData && newSceneData != prev->sceneData;
  if (!isValid() || !isSceneChange || context.transitionType != 0) return;
  const TransitionType way = SpecialWay::To(newSceneData->name);
  if (way == TransitionType::None) return;
  // StartFadeOut is what brings the type to the screen, so a special way needs a fade-out even if
  // the page change asked for none.
  context.needFadeOut = true;
  context.transitionType = static_cast<int32_t>(way);
}

namespace {

struct Way {
  std::string_view scenes;
  TransitionType type;
  bool (*isDue)();
};

std::vector<Way>& Ways() {
  // A static inside the function exists before the first way registers, even from a global in
  // another .cpp file.
  static std::vector<Way> ways;
  return ways;
}

} // namespace

SpecialWay::SpecialWay(std::string_view scenes, TransitionType type, bool (*isDue)()) {
  // The text is not copied, so it must outlive the list, as a string literal does.
  Ways().push_back({scenes, type, isDue});
}

TransitionType SpecialWay::To(std::string_view scene) {
  for (const Way& way : Ways()) {
    // The first registered way that fits wins, and isDue is asked only once the prefix matches.
    if (scene.starts_with(way.scenes) && way.isDue()) return way.type;
  }
  return TransitionType::None;
}

// Movies

void Transitions::OnBeforeClearMemory() {
  const Data* data = isValid() ? instance()->Current() : nullptr;
  if (data && !data->movieName.empty()) instance()->PlayMovie(data->movieName, data->movieBGMID);
}

bool Transitions::isWait() {
  if (!isValid()) return false;
  const Transitions& transitions = *instance();
  // EndMovie clears both conditions, so every ending has to pass through it or the next page keeps
  // waiting.
  return transitions.movie_ || (transitions.go_Movie && transitions.go_Movie->IsActiveSelf());
}

void Transitions::PlayMovie(const std::string& movieName, int32_t bgmId) {
  if (!MovieManager::isValid()) return;
  if (SoundManagerEx::isValid()) SoundManagerEx::instance()->ChangeBGM(bgmId > 0 ? bgmId : -1);
  MovieManager& movies = *MovieManager::instance();
  movies.settings.Clear();
  movies.settings.nameList = {movieName};
  movies.settings.targetImage = img_Movie.Get();
  movies.settings.bgmCtrl = false;
  const ZunMovie::OnMovie end(this, [this](ZunMovie*) { EndMovie(); });
  const ZunMovie::OnMovie show(this, [this](ZunMovie*) {
    if (go_Movie) go_Movie->SetActive(true);
  });
  // The same ending is handed in twice; a second call finds movie_ already empty. A movie that is
  // over at once isn't kept, since isWait would go on waiting for it.
  const engine::Ref<ZunMovie> movie = movies.Play(end, show, end);
  // It may have failed at once.
  if (movie && !movie->IsPlayEndOrError()) movie_ = movie;
}

void Transitions::EndMovie() {
  if (go_Movie) go_Movie->SetActive(false);
  // Emptied before PlayEnd, so that an end callback coming back here finds nothing left to stop.
  const engine::Ref<ZunMovie> movie = std::exchange(movie_, nullptr);
  if (movie && !movie->IsPlayEndOrError() && MovieManager::isValid()) MovieManager::instance()->PlayEnd(movie.Get());
}

// The cover

void FaderControllerEx::Activate(TweenGroup* group) {
  // Only one group runs at a time. The same group passed again is restarted, and null just stops
  // the current one.
  if (activeTweenGroup_ && activeTweenGroup_.Get() != group) activeTweenGroup_->SetEnabled(false);
  activeTweenGroup_ = group;
  if (!group) return;
  group->SetEnabled(true);
  group->ResetTweens();
  group->PlayTweens();
  group->UpdateImmediate();
}

void FaderControllerEx::ShowActive(UIFader& fader) {
  Activate(nullptr);
  const auto ui = UIManager::instance();
  transitions_->UpdateActive();
  const bool isPlain = !transitions_->Current();
  if (ui && ui->faderImage) {
    ui->faderImage->SetEnabled(isPlain && ui->faderTexture); // without one it would be white
    ui->faderImage->SetColor(isPlain ? engine::Color::White : transparent);
  }
  if (ui && fader.graphic) fader.graphic->SetColor(isPlain ? ui->fadeColor : transparent);
}

void FaderControllerEx::StartFadeOut(int fade_type, UIFader& fader, bool /*is_instant*/) {
  if (!transitions_) return;
  // Must come before ShowActive, which chooses the object and the colours by it.
  transitions_->type = fade_type;
  if (UIManager::instance()) fader.alpha.speed = UIManager::instance()->fadeSpeed;
  ShowActive(fader);
  if (fader.canvas.canvasGroup) fader.canvas.canvasGroup->SetAlpha(0);
  // Found now but kept still while "Out" plays; StartFadeIn starts it.
  inTweenGroup_ = FindGroup(transitions_->Current(), "In");
  if (inTweenGroup_) inTweenGroup_->SetEnabled(false);
  Activate(FindGroup(transitions_->Current(), "Out"));
}

void FaderControllerEx::StartFadeIn(int /*fade_type*/, UIFader& fader) {
  if (!transitions_) return;
  ShowActive(fader);
  if (fader.canvas.canvasGroup) fader.canvas.canvasGroup->SetAlpha(1);
  if (transitions_->Current()) Activate(inTweenGroup_.Get());
  // Only after Current has been asked. The object itself stays active until the next UpdateActive.
  transitions_->type = 0;
}

void FaderControllerEx::OnUpdate(UIFader& fader, float dt) {
  // A running group takes the place of the fade, with the canvas fully opaque. At its end alpha
  // jumps to the target, so that DefaultUpdate doesn't fade a second time.
  if (activeTweenGroup_) {
    if (fader.canvas.canvasGroup) fader.canvas.canvasGroup->SetAlpha(1);
    if (activeTweenGroup_->isUnderWay()) return;
    activeTweenGroup_->SetEnabled(false);
    activeTweenGroup_ = nullptr;
    fader.alpha.now = fader.alpha.target;
  }
  DefaultUpdate(fader, dt);
  const bool hidesLoading =
      transitions_ && transitions_->type == static_cast<int32_t>(Transitions::Type::RecaptureBattle);
  const auto ui = UIManager::instance();
  if (hidesLoading && ui && ui->loadingCanvas.gameObject) ui->loadingCanvas.gameObject->SetActive(false);
}

void FaderControllerEx::DefaultGraphicUpdate(UIFader& fader, float /*dt*/) {
  if (fader.canvas.canvasGroup) fader.canvas.canvasGroup->SetAlpha(fader.alpha.now);
}

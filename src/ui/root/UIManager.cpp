/*
 * Builds the fixed surroundings of the pages on the canvases of the base class and starts the page
 * system. OnCreated dresses the cover; DoInitialize then makes the back screen, the blurred screen
 * and the canvases above the pages, loads their contents and hands the page definitions to the
 * page manager. From then on the fader's reports switch the loading canvas, and the density of the
 * screen scales drags and lists. The remaining methods adjust the cover's count and speed, convert
 * points or fetch pictures.
 */
#include "ui/root/UIManager.h"

#include "assets/load/AssetLoader.h"
#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/widgets/Stretch.h"
#include "engine/web/WebRequest.h"
#include "settings/GlobalSettings.h"
#include "ui/effects/Transitions.h"
#include "ui/images/RawImageEx.h"
#include "ui/lists/DynamicElements.h"
#include "ui/lists/DynamicList.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/Bokeh.h"
#include "ui/root/Monitor.h"
#include "ui/root/UIUtility.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/ButtonSE.h"
#include "ui/widgets/SliderEx.h"
#include "ui/widgets/SliderSE.h"
#include "ui/widgets/ToggleEx.h"

COMPONENT_FIELDS(UIManager, fadeColor, fadeSpeed, faderTexture)

using engine::SceneObject;

void UIManager::OnCreated() {
  // The base class makes the fader, the effect screen and the UI camera, all used below, so it has
  // to run first.
  UISystemManager::OnCreated();
  fader->graphic->SetColor(fadeColor);
  // The colour brings an opacity of its own; this puts back the fader's current one, which is 0
  // while the screen is open.
  fader->ShowAlpha();
  fader->alpha.speed = fadeSpeed;

  SceneObject& image = SceneObject::Create("faderImage", fader->canvas.gameObject.Get());
  image.SetLayer(UIUtility::uiLayer);
  engine::Stretch(image.Add<engine::RectTransform>());
  faderImage = &image.Add<RawImageEx>();
  // Touches are left to the blocker that the picture lies on.
  faderImage->raycastTarget = false;
  faderImage->SetTexture(faderTexture.Get());
  faderImage->SetEnabled(bool(faderTexture));
  FitSize();
  uiCamera->backgroundColor = ClearColor;
  ConnectSounds();
}

void UIManager::FitSize() {
  faderImage->Object().SetLocalScale(UIUtility::ScaleOfWidePicture());
  effectScreen->Resize(SizeOfEffectScreen());
}

void UIManager::OnSafeAreaChanged() {
  UISystemManager::OnSafeAreaChanged();
  FitSize();
}

// Half as fine as the screen is enough for what is blurred.
engine::Vector2 UIManager::SizeOfEffectScreen() {
  return UIUtility::CalcResolution(UIUtility::screenSize.x) * 0.5f;
}

// All buttons and sliders sound, and the toggles that have a sound.
void UIManager::ConnectSounds() {
  buttonSounds_ = ButtonEx::onClickEventSent.Connect(ButtonSE::OnClickEventSent);
  sliderSounds_ = SliderEx::onValueChangedSent.Connect(SliderSE::OnValueChangedSent);
  ToggleEx::onPointerClick = ButtonSE::OnPointerClick;
}

// A tap beside a dialog closes it, and sounds so.
void UIManager::SetupBlockerButtonSE() {
  using enum ButtonSE::ButtonSEType;
  auto setUp = [](const CanvasItem& blocker, ButtonSE::ButtonSEType type) {
    // A blocker without an object is passed over, and GetOrAdd keeps a second call from adding a
    // second sound.
    if (blocker.gameObject) blocker.gameObject->GetOrAdd<ButtonSE>().type = type;
  };
  for (const CanvasItem& blocker : {blockers->effect, blockers->color, blockers->clear}) setUp(blocker, Cancel);
  setUp(blockers->system, None);
}

// Runs in three stages: canvases first, since the loaded objects are put below them; then the
// general assets; then the page definitions, whose name depends on the settings loaded before. A
// missing cover picture, transition or setting is tolerated, missing page definitions are not.
engine::Task<> UIManager::DoInitialize() {
  CreateBackScreen(nullptr, nullptr, BackscreenMatchMode::Stretch);
  // Stretch without a texture leaves the back screen switched off, so it has to be opened by
  // force.
  ForceVisibleBackScreenCanvas();
  CreateMainInputArea();

  const engine::Vector2 size = SizeOfEffectScreen();
  constexpr int effectedLayer = 8;
  effectScreen->Create(int(size.x), int(size.y), nullptr, effectedLayer);
  effectScreen->camera->backgroundColor = ClearColor;
  effectScreen->fade.speed = GlobalSettings::Current().uiBokehSpeed;
  Monitor::renderTextureFilterMode = engine::TextureFilter::Bilinear;
  SetupBlockerButtonSE();
  // The blur takes the camera and the texture of the effect screen, so this has to come after
  // Create.
  effectScreen->blur =
      std::make_unique<Bokeh>(*effectScreen->camera, effectScreen->texture.get(),
                              UIMaterials::Get(UIMaterials::Type::Bokeh, false, UIMaterials::Type::Basic));

  frontEffectCanvas = canvasContainer->Get("FrontEffect", 21, true, false);
  loadingCanvas = canvasContainer->Get("Loading", 19, true, false);
  loadingCanvas.gameObject->SetActive(false);
  faded_ = fader->callback.Connect({this, &UIManager::OnFade});
  connectingCanvas = canvasContainer->Get("Connecting", 19, true, false);
  downloadBarCanvas = canvasContainer->Get("DownloadBar", 19, true, false);

  const engine::Ref<AssetLoader> loader = &Object().Add<AssetLoader>();
  auto instantiate = [&loader](const char* name, SceneObject* parent) {
    return loader->LoadAndInstantiate<SceneObject>(AssetPath(std::string("xor/one/ui_prefab/") + name), parent, -1,
                                                   AssetLoadFlag::UseBundle);
  };
  instantiate("loading", loadingCanvas.gameObject.Get());
  instantiate("connecting", connectingCanvas.gameObject.Get());
  instantiate("downloadbox", downloadBarCanvas.gameObject.Get());
  instantiate("uitweenmanager", &Object());
  const auto transitions = instantiate("transitions", fader->canvas.gameObject.Get());
  const auto cover = loader->Load<engine::Texture>(AssetPath("xor/one/background/cover"), AssetLoadFlag::UseBundle);
  const auto settings = loader->Load<PageSceneSettings>(AssetPath("xor/all/resident_settings/pagescenesettings"),
                                                        AssetLoadFlag::UseBundle);
  // The loads above are only requested; their assets are read after this wait.
  co_await loader->Wait();
  if (cover) faderTexture = cover->GetAsset<engine::Texture>();
  faderImage->SetTexture(faderTexture.Get());
  // Without transitions the fader keeps no controller and simply fades its opacity.
  if (const auto* made = transitions ? transitions->GetAsset<SceneObject>() : nullptr) {
    if (auto* found = made->Get<Transitions>()) fader->SetController(std::make_unique<FaderControllerEx>(*found));
  }

  const auto* pageSettings = settings ? settings->GetAsset<PageSceneSettings>() : nullptr;
  const auto setting = pageSettings ? pageSettings->GetCombineSetting() : nullptr;
  // The settings may name another container; without them this fixed one is used.
  const std::string container = setting ? setting->useAssetBundleName : "xor/all/resident_settings/pagescene_quorin";
  // The page manager keeps the definitions as long as it lives.
  const AssetLoadObject::Var pages(
      PageManager::instance()->loader->Load<PageSceneContainer>(AssetPath(container), AssetLoadFlag::UseBundle).Get());
  co_await PageManager::instance()->loader->Wait();
  const auto* definitions = pages ? pages->GetAsset<PageSceneContainer>() : nullptr;
  if (!definitions) throw std::runtime_error("the definitions of the pages are missing: " + container);
  // The shared pointer points to the definitions but owns a copy of the load handle. So the handle
  // lives as long as any copy of the pointer, not just until this task ends.
  PageManager::instance()->Initialize(
      std::shared_ptr<const PageSceneContainer>(std::make_shared<AssetLoadObject::Var>(pages), definitions), setting);

  TakeScreenRate();
}

// Touches.

void UIManager::TakeScreenRate() {
  const float density = engine::Screen::Current().density;
  // A density of 480 gives 480 / 320 = 1.5. A screen that reports 0 or less counts as scale 1.
  screenRate = density > 0 ? density / dpiBase : 1;
  // Applies the stored threshold again, now that the scale is known.
  SetDragThreshold(dragThreshould);
  DynamicList::SetScreenRate(screenRate);
  DynamicElements::screenRate = screenRate;
}

void UIManager::SetDragThreshold(int threshold) {
  dragThreshould = threshold;
  // Converts to pixels and drops the fraction: 10 at scale 1.5 gives 15, at scale 1.25 it gives
  // 12. The threshold is kept above even while there is no event system.
  if (eventSystem) eventSystem->pixelDragThreshold = int(screenRate * float(threshold));
}

bool UIManager::IsEnableSystemBlocker() const {
  const auto pages = PageManager::instance();
  // A network message overrules every reason for blocking that the base class knows.
  return !(pages && pages->isNetworkMessage) && UISystemManager::IsEnableSystemBlocker();
}

engine::Vector3 UIManager::WorldToLocalScreenPoint(const engine::Camera& camera, const engine::Vector3& position,
                                                   float renderer_scale) const {
  const engine::Vector3 seen = camera.WorldToScreen(position);
  // The camera may draw at another resolution than the screen, so its pixels are scaled back
  // first: with a scale of 0.5, x = 300 becomes 600. If no local point is found, the result is the
  // origin, still with the distance in z.
  const auto point = backScreenCanvas.transform->ScreenToLocal(engine::Vector2(seen) / renderer_scale, uiCamera.Get());
  return engine::Vector3(point.value_or(engine::Vector2(0)), seen.z);
}

void UIManager::ForceVisibleBackScreenCanvas() {
  if (!backScreenCanvas.canvas || backScreenCanvas.canvas->IsEnabled()) return;
  backScreenCanvas.gameObject->SetActive(true);
  backScreenCanvas.OpenUIInstant();
}

// The cover.

// While a question above the cover waits for the player nothing loads. A message in passing asks nothing.
void UIManager::OnFade(bool is_covered) {
  const auto pages = PageManager::instance();
  // DefaultUpdate of a fader controller reports the cover in every frame, so with it the loading
  // canvas comes back by itself once the question is gone.
  const bool isAsked = pages && pages->mainContext && pages->IsPlayerAskedAbove(*pages->mainContext) &&
                       !pages->systemContext->FindPage("SystemMessageBelt");
  if (loadingCanvas.gameObject) loadingCanvas.gameObject->SetActive(is_covered && !isAsked);
}

void UIManager::FadeInOnlyCount() {
  // Stops at 0. The cover stays even then, and the next FadeIn lifts it, because a count below 1
  // lifts at once.
  if (fader->count > 0) fader->count--;
}

void UIManager::FadeOutWithSpeed(float speed) {
  FadeOut(false);
  // The speed is not put back afterwards: later fades run with it until somebody sets another.
  fader->alpha.speed = speed;
}

void UIManager::FadeInWithSpeed(float speed) {
  FadeIn();
  fader->alpha.speed = speed;
}

// Pictures from the web.

void UIManager::LoadTextureFromURL(const std::string& url, const TextureCallback& callback) {
  // The task takes its own copies of the address and the callback, since it goes on over several
  // frames while the caller's references may end.
  StartTask(DoLoadTextureFromURL(url, callback));
}

engine::Task<> UIManager::DoLoadTextureFromURL(std::string url, TextureCallback callback) {
  engine::WebRequest request(url);
  // Asks for the reply without compression, so that its bytes are the picture file itself.
  request.SetHeader("Accept-Encoding", "identity");
  request.Send();
  while (!request.IsDone()) co_await engine::NextFrame();
  const bool hasPicture = request.Result() == engine::WebResult::Success;
  // The callback is called after a failure too, with null, so a caller can stop waiting.
  callback(hasPicture ? engine::Texture::FromFile(url, request.ReplyBytes()) : nullptr);
}

/*
 * Lays effects over a camera's picture by command lists that are written anew only on request.
 * Initialize chooses the textures and points the camera at them; the rest happens in
 * OnBeforeRender, at most once a frame: the controller is updated, changed values go from `model`
 * into `view_` and the materials, and the lists are rebuilt if a flag says so. Apply and Rebuild
 * only set flags, so many requests before a frame cost one round of work.
 */
#include "stage/posteffect/CameraEffect.h"

#include <string>

#include "engine/device/Clock.h"
#include "engine/device/Screen.h"
#include "engine/draw/Property.h"
#include "engine/draw/Shader.h"
#include "engine/math/Random.h"
#include "engine/objects/SceneObject.h"
#include "settings/ShaderSettings.h"
#include "stage/posteffect/CameraEffectPasses.h"
#include "stage/posteffect/UsualTextures.h"

using engine::CameraPoint;
using engine::GlobalProperties;
using engine::Property;
using engine::RenderTexture;

CameraEffect::CameraEffect() = default;
CameraEffect::~CameraEffect() = default;

void CameraEffect::OnCreated() {
  // The textures come before the two Resets, which are handed this component and can take its
  // textures as defaults.
  if (!distortionTexture) distortionTexture = &camera_effect::Ripples();
  if (!grainTexture) grainTexture = &camera_effect::FilmGrain();
  if (!vignetteTexture) vignetteTexture = &camera_effect::DarkCorners();
  model.Reset(*this);
  view_.Reset(*this);
}

void CameraEffect::OnObjectEnabled() {
  beforeRender_ = engine::Camera::onBeforeRender.Connect({this, &CameraEffect::OnBeforeRender});
}

void CameraEffect::OnObjectDisabled() {
  beforeRender_.Disconnect();
  Cleanup();
}

engine::Camera* CameraEffect::targetCamera() const {
  return targetCamera_ ? targetCamera_.Get() : Get<engine::Camera>();
}

camera_effect::Controller& CameraEffect::controller() {
  if (!controller_) controller_ = std::make_unique<camera_effect::Controller>(*this);
  return *controller_;
}

void CameraEffect::Initialize(int renderWidth, int renderHeight, engine::Camera* camera) {
  const engine::Screen& screen = engine::Screen::Current();
  const int width = renderWidth > 0 ? renderWidth : screen.width,
            height = renderHeight > 0 ? renderHeight : screen.height;
  auto picture = std::make_unique<RenderTexture>(width, height, engine::TextureFormat::Rgba8, engine::DepthBuffer::No);
  auto depth = std::make_unique<RenderTexture>(width, height, engine::TextureFormat::Depth);
  Initialize(picture.get(), depth.get(), camera);
  // Kept only now, because the call above runs Cleanup, which frees whatever ownScreen_ and
  // ownDepth_ hold.
  ownScreen_ = std::move(picture);
  ownDepth_ = std::move(depth);
}

void CameraEffect::Initialize(RenderTexture* screenTexture, RenderTexture* depthTexture, engine::Camera* camera) {
  // Must run before targetCamera_ changes, since it takes the command lists and the target from
  // the old camera.
  Cleanup();
  targetCamera_ = camera;
  screenTex_ = screenTexture;
  depthTex_ = depthTexture;
  if (engine::Camera* drawing = targetCamera()) {
    drawing->target = screenTexture;
    drawing->depthTarget = depthTexture;
  }
  isBuild_ = true;
}

void CameraEffect::Cleanup() {
  Detach();
  engine::Camera* camera = targetCamera();
  // A target that somebody else has set in the meantime stays. This comes before the textures are
  // freed below, so that the camera isn't left drawing into one of them.
  if (camera && camera->target == screenTex_) camera->target = camera->depthTarget = nullptr;
  if (view_.bloom.isEnabled()) Kavik::ShaderSettings::SetEnableDynamicRangeScale(false); // nobody undoes it any more
  materials_ = {};
  lut.reset();
  screenCopy_.reset();
  frameBlend_.reset();
  ownScreen_.reset();
  ownDepth_.reset();
}

void CameraEffect::Reset() {
  // `view_` keeps the old values, and so the next ApplyEffects finds the difference and writes it.
  model.Reset(*this);
  Apply();
}

void CameraEffect::OnBeforeRender(engine::Camera& camera) {
  const int frame = engine::Clock::Current().FrameNumber();
  // Others may draw into the same picture before: what the effects change for all shaders counts for them, too.
  const bool isOurs = &camera == targetCamera() || (screenTex_ && camera.target == screenTex_);
  // The frame number is stored only for a camera that counts as ours, so a foreign one doesn't use
  // up the frame. With two cameras on the same texture in frame 120, the first stores 120 and goes
  // on, the second finds 120 and returns.
  if (!isOurs || std::exchange(lastFrame_, frame) == frame) return;
  GlobalProperties().SetFloat(Property<"_RandomValue0">, engine::Random::instance().Unit());
  GlobalProperties().SetFloat(Property<"_RandomValue1">, engine::Random::instance().Unit());
  // The order matters: the controller can still change the model for this frame, and ApplyEffects
  // can ask for the build that follows it.
  if (controller_) controller_->Update();
  if (isApply_) ApplyEffects(false);
  if (isBuild_) Build();
}

void CameraEffect::ApplyEffects(bool force) {
  // Without a texture or the main material the request isn't dropped: isApply_ stays as it is, and
  // a build is asked for, which makes the materials.
  if (!screenTex_ || !material(CameraMaterial::Main)) {
    isBuild_ = true;
    return;
  }
  // The |= keeps a rebuild that was asked for earlier, and still runs Params::Apply in that case.
  isBuild_ |= camera_effect::Params::Apply(*this, model, view_, force);
  isApply_ = false;
}

// The command lists.

void CameraEffect::Build() {
  if (!screenTex_ || !targetCamera()) return; // until there is something to draw into
  // Takes the lists off the camera first, as they are added again at the end.
  Detach();
  MakeMaterials();
  auto make = [&](OwnTexture& texture, int share) {
    // A picture of 1920 x 1080 with a share of 4 gives 480 x 270; the lower bound of 1 keeps tiny
    // pictures from giving a size of 0. A texture that already fits is kept, and with it the last
    // frame in frameBlend_.
    const int width = std::max(screenTex_->Width() / share, 1), height = std::max(screenTex_->Height() / share, 1);
    if (texture && texture->Width() == width && texture->Height() == height) return;
    texture = std::make_unique<RenderTexture>(width, height, engine::TextureFormat::Rgba8, engine::DepthBuffer::No);
  };
  make(screenCopy_, 2);
  make(frameBlend_, 4);
  if (engine::Material* main = material(CameraMaterial::Main)) {
    main->SetTexture(Property<"_FrameBlendTex">, frameBlend_.get());
  }
  // Forced, because materials made just now have no values yet. It must come before WriteMain,
  // which asks `view_` which effects are on.
  ApplyEffects(true);
  // Cleared after ApplyEffects, which may set it again; the lists written below already follow the
  // new state.
  isBuild_ = false;

  WriteCopy();
  WriteMain();
  engine::Camera& camera = *targetCamera();
  camera.AddCommands(CameraPoint::AfterOpaque, bufCopy_);
  camera.AddCommands(CameraPoint::AfterTransparent, bufMain_);
}

void CameraEffect::Detach() {
  engine::Camera* camera = targetCamera();
  if (!camera) return;
  camera->RemoveCommands(CameraPoint::AfterOpaque, bufCopy_);
  camera->RemoveCommands(CameraPoint::AfterTransparent, bufMain_);
}

void CameraEffect::MakeMaterials() {
  // In the order of CameraMaterial, whose values are the indices. Where a shader is missing or not
  // supported the material stays null, and WriteMain leaves out its pass.
  constexpr const char* names[] = {"DepthOfField", "Bloom", "Blur", "Main", "Final"};
  for (size_t i = 0; i < materials_.size(); i++) {
    if (materials_[i]) continue;
    engine::Shader* shader = engine::Shader::Find(std::string("Hidden/CameraEffect/") + names[i]);
    if (shader && shader->IsSupported()) materials_[i] = std::make_unique<engine::Material>(shader);
  }
}

void CameraEffect::WriteCopy() {
  bufCopy_.Clear();
  bufCopy_.Copy(screenTex_.Get(), screenCopy_.get());
  bufCopy_.SetGlobalTexture(Property<"_ScreenCopyTex">, screenCopy_.get());
  bufCopy_.SetGlobalTexture(Property<"_BGTex">, screenCopy_.get());
}

// The passes go to and fro between the screen texture and a temporary one: each reads `from`,
// draws into `to`, and then the two are swapped. With depth of field, bloom and Main on, the
// picture goes screen, temporary, screen, temporary, so isInScreen ends false and one more copy
// brings it back.
void CameraEffect::WriteMain() {
  const int temporary = Property<"_CameraEffectTex">;
  camera_effect::PassPictures pictures{screenTex_.Get(), temporary, screenTex_->Width(), screenTex_->Height()};
  bool isInScreen = true;
  auto swap = [&] {
    std::swap(pictures.from, pictures.to);
    isInScreen = !isInScreen;
  };

  bufMain_.Clear();
  bufMain_.TakeTemporary(temporary, pictures.width, pictures.height);
  engine::Material* lens = material(CameraMaterial::DepthOfField);
  if (lens && depthTex_ && view_.depthOfField.isEnabled()) {
    AddDepthOfField(bufMain_, *lens, pictures, *depthTex_);
    swap();
  }
  engine::Material* bloom = material(CameraMaterial::Bloom);
  if (bloom && view_.bloom.isEnabled()) {
    AddBloom(bufMain_, *bloom, pictures, view_.bloom);
    swap();
  }
  engine::Material* blur = material(CameraMaterial::Blur);
  // No swap follows here: the next pass reads `from`, so the blurred picture has to be there.
  if (blur && view_.blur.isEnabled()) AddBlurred(bufMain_, *blur, pictures, view_.blur);
  for (CameraMaterial pass : {CameraMaterial::Main, CameraMaterial::Final}) {
    if (!material(pass) || !view_.IsEnabled(pass)) continue;
    bufMain_.Copy(pictures.from, pictures.to, material(pass));
    swap();
  }
  if (!isInScreen) bufMain_.Copy(pictures.from, pictures.to);
  // Recorded after the main pass, which therefore still reads the frame before from this texture.
  bufMain_.Copy(screenTex_.Get(), frameBlend_.get());
  bufMain_.SetGlobalTexture(Property<"_ScreenTex">, frameBlend_.get());
}

/*
 * Turns an effect's text into stored assets: an object tree written as a JSON template, the
 * materials it names, and a texture for words. EffectAssets reads all effects and the skeleton
 * once; Convert then works on one effect at a time and writes into the Conversion it is given.
 * TemplateMaker does its work in its constructor, so Json can be called at once. Template,
 * materials and texture find each other by name, so those names must agree. Problems in the texts
 * arrive as TextError and end up among the complaints.
 */
#include "EffectAssets.h"

#include "EffectParticles.h"
#include "EffectShapes.h"
#include "assets/files/ModelRecords.h"
#include "battle/stage/InGameBasicFx.h"
#include "engine/describe/Json.h"
#include "engine/draw/Material.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/objects/Template.h"
#include "stage/effect/EffectCtrl.h"
#include "stage/effect/EffectSettings.h"
#include "stage/effect/Trail.h"
#include "stage/model/CharaModelLinkers.h"
#include "tools/packer/Digest.h"
#include "tools/packer/ReferenceScan.h"
#include "tools/packer/texts/TextError.h"
#include "ui/tweens/TweenComponents.h"

using engine::SceneObject;

namespace effects {
namespace {

// Stands for an asset that a template refers to.
std::unique_ptr<engine::Material> AssetNamed(std::string_view name) {
  // Without a shader, for the name is what counts: the template refers to it. Sounds are named by
  // such a material too.
  auto asset = std::make_unique<engine::Material>(static_cast<engine::Shader*>(nullptr));
  asset->SetName(name);
  return asset;
}

constexpr std::string_view particlesName = "particles", trailName = "trail";

// The typed null pointer only picks the overload of DescribeEnumeration. An unknown name throws a
// TextError with the effect's place, which Convert turns into a complaint.
template <class Enum>
Enum ValueOf(const EffectText& effect, const std::string& name) {
  const auto value = DescribeEnumeration(static_cast<Enum*>(nullptr)).ValueOf(name);
  if (!value) throw TextError(effect.place, "an effect can't name '" + name + "' here");
  return Enum(*value);
}

// What an effect's text becomes: an object with the effect's name, and one below it that shows everything.
class TemplateMaker {
 public:
  TemplateMaker(const EffectText& effect, const figures::Rig* rig, const LetterSheet& letters)
      : effect_(effect), root_(SceneObject::CreateTemplate(effect.name)) {
    constexpr int uiLayer = 5;
    if (effect.isOnScreen) root_->SetLayer(uiLayer);
    auto& control = root_->Add<EffectCtrl>();
    shown_ = &SceneObject::Create("shown", root_.get());
    // The scale sits on the object below the root, so a length of 0.5 in the text becomes 50 on
    // the canvas while the root keeps its own scale.
    if (effect.isOnScreen) shown_->SetLocalScale(engine::Vector3(100));
    if (!effect.target.empty()) Attach(rig);
    // 0 means that no blow was given, and then there is no tag.
    if (effect.damageAt > 0) {
      auto& tag = root_->Add<InGameFxTag>();
      tag.desc = "DmgWait";
      tag.param = effect.damageAt;
    }
    AddParticles(letters);
    for (const EmitterText& text : effect.emitters) {
      if (text.shape == "trail") AddTrail(text);
    }
    SetControl(control);
  }

  std::string Json() const { return engine::TemplateToJson(*root_); }

 private:
  void Attach(const figures::Rig* rig) {
    EffectSettingsData& data = root_->Add<EffectSettings>().data;
    data.target = ValueOf<EffectTarget>(effect_, effect_.target);
    data.noAttach = effect_.stays;
    // Each part adds its own flag, so an effect can hide several at once.
    for (const std::string& part : effect_.hides) {
      data.processMode |= ValueOf<EffectProcessMode>(effect_, "Hide" + part);
    }
    // Without a skeleton the effect is still made, just not turned.
    if (effect_.stays || data.target == EffectTarget::Root || !rig) return;
    // Bones have directions of their own, texts count in those of the character.
    const std::string bone = data.target == EffectTarget::H_Acc01  ? "H_Acc01_m"
                             : effect_.target.ends_with("_Weapon") ? effect_.target + "_d"
                                                                   : effect_.target;
    if (!rig->Has(bone)) throw TextError(effect_.place, "the skeleton has no " + bone);
    // The inverse of the bone's axes cancels its own directions, so that up in the text is up for
    // the character.
    shown_->SetLocalRotation(inverse(rig->bones[size_t(rig->Find(bone))].axes));
  }

  void AddParticles(const LetterSheet& letters) {
    std::vector<engine::ParticleEmitter> emitters = MakeEmitters(effect_, letters);
    // An effect of trails alone gets no particle system.
    if (emitters.empty()) return;
    auto& system = shown_->Add<engine::ParticleSystem>();
    system.emitters = std::move(emitters);
    system.duration = effect_.time;
    system.loops = effect_.loops;
    system.ignoresTimeScale = effect_.isRealTime;
    system.materials = {particles_.get()};
    // One linker serves the whole system, so the first line with a skin decides. Its word gets a
    // capital to match the enumeration: "body" would be looked up as "Body".
    for (const EmitterText& text : effect_.emitters) {
      if (text.skin.empty()) continue;
      std::string part = text.skin;
      part[0] = char(std::toupper(part[0]));
      shown_->Add<CharaModelSkinLinker>().linkRendererType = ValueOf<CharaModelRendererType>(effect_, part);
      break;
    }
  }

  // Takes life, size, alpha and colours from the line. The size is no change over time here:
  // "from" is the constant value of the start point and "to" that of the end point.
  void AddTrail(const EmitterText& text) {
    SceneObject& object = SceneObject::Create("trail", shown_);
    object.Add<engine::MeshRenderer>().castsShadow = engine::ShadowCasting::Off;
    auto& trail = object.Add<Trail>();
    trail.material = trail_.get();
    trail.life = text.life;
    trail.startPointAnim = engine::Curve({{0, text.size.from}});
    trail.endPointAnim = engine::Curve({{0, text.size.to}});
    trail.minVertexDistance = 0.03f;
    trail.complementDivisionMax = 4;
    trail.color.colorKeys = ColourKeysOf(text);
    trail.color.alphaKeys = {{text.alpha.from, 0}, {text.alpha.to, 1}};
  }

  void SetControl(EffectCtrl& control) {
    using Flag = EffectCtrl::Flag;
    control.flags = Flag::WaitTime | Flag::WaitParticle;
    control.time = effect_.time;
    if (effect_.isOnScreen) control.flags |= Flag::Is2D;
    if (effect_.isRealTime) control.flags |= Flag::IsRealTime;
    // A single run waits for time and particles; a loop ends up with WaitTime, WaitTween and
    // IsLoop.
    if (effect_.loops) {
      // Stopped, it fades out instead of ending each particle's life.
      control.flags = (control.flags & ~Flag::WaitParticle) | Flag::WaitTween | Flag::IsLoop;
      control.loopEndTweenAlphaFadeOutTime = 0.3f;
      TweenAction& fade = shown_->Add<TweenRendererAlpha>().tween;
      fade.animType = Tween::AnimType::Loop;
      // With equal ends the looping tween leaves the alpha alone.
      fade.to = fade.from;
    }
    for (const EffectText::Sound& sound : effect_.sounds) {
      // The path has to match the one under which ListSilence lists its sounds. The clip is a
      // plain pointer, which stays valid when the vector grows because the materials are held by
      // unique_ptr.
      sounds_.push_back(AssetNamed("xor/one/se/" + sound.name + ".sab"));
      EffectCtrl::SoundInfo& info = control.soundInfos.emplace_back();
      info.startTime = info.endTime = sound.time;
      info.clip = sounds_.back().get();
    }
    control.Reset();
  }

  const EffectText& effect_;
  // Declared before root_, so these and the sounds are destroyed after the objects that point to
  // them.
  const std::unique_ptr<engine::Material> particles_ = AssetNamed(particlesName), trail_ = AssetNamed(trailName);
  std::vector<std::unique_ptr<engine::Material>> sounds_;
  std::unique_ptr<SceneObject> root_;
  SceneObject* shown_ = nullptr;
};

// One record serves for both materials: the trail's is written after the particles', with the same
// keywords and textures and its own values on top.
void AddMaterials(const EffectText& effect, bool hasWords, Conversion& conversion) {
  MaterialRecord material{.shader = "Particles"};
  if (effect.isOnScreen) material.keywords = {"ON_SCREEN"};
  // "letters" is the name under which Convert stores the texture.
  if (hasWords) material.textures = {{"_MainTex", "letters"}};
  conversion.Add(AssetType::Material, particlesName, engine::ToJson(material));
  if (std::ranges::count(effect.emitters, "trail", &EmitterText::shape) == 0) return;
  // Particles bring their shape's number along in their emitter's look; a trail has no emitter, so
  // its material carries the number, 20 with the present list of shapes.
  material.values = {{"_Look", {float(trailShape), 0.4f, 0, 0}}}; // seen by day too
  conversion.Add(AssetType::Material, trailName, engine::ToJson(material));
}

} // namespace

EffectAssets::EffectAssets(const ContentTexts& texts, std::shared_ptr<const Pictures> pictures)
    : pictures_(std::move(pictures)) {
  try {
    // Goes through pictures_, since the parameter has been moved from. The effects are read before
    // the skeleton, so a broken skeleton adds a complaint and leaves rig_ null but keeps the
    // effects.
    effects = ReadEffects(texts, pictures_->look, complaints);
    rig_ = std::make_unique<const figures::Rig>(texts);
  } catch (const TextError& error) {
    complaints.emplace_back(error.what());
  }
}

// One digest for all effects: a change in any of these texts, or in the drawing of the letters,
// changes it for each of them. The class needs its leading colons because this method hides its
// name.
std::string EffectAssets::Digest(const ContentTexts& texts) const {
  ::Digest digest;
  digest.Add(texts.DigestOf({".effects.txt", ".colours.txt", ".rig.txt"}));
  digest.Add(pictures_->sheet.Compose("effect_letter", {}).svg);
  return digest.Text();
}

void EffectAssets::Convert(const EffectText& effect, Conversion& conversion) const {
  const LetterSheet letters(effect, *pictures_, conversion.complaints);
  if (!letters.IsEmpty()) conversion.Add(AssetType::Texture, "letters", letters.MakePicture().EncodePng());
  AddMaterials(effect, !letters.IsEmpty(), conversion);
  try {
    const std::string json = TemplateMaker(effect, rig_.get(), letters).Json();
    // The finished JSON is read back so that the scan sees exactly the references that are stored.
    // When TemplateMaker throws, the template is left out.
    engine::JsonValue parsed;
    engine::JsonValue::Parse(json, parsed);
    ReferenceScan(json, conversion, ReferenceScan::Source::Made).ScanObject(parsed);
    conversion.Add(AssetType::Template, effect.name, json);
  } catch (const TextError& error) {
    conversion.complaints.emplace_back(error.what());
  }
}

} // namespace effects

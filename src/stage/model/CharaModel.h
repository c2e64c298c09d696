#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "core/math/MoveFloat.h"
#include "engine/base/Signal.h"
#include "engine/draw/Renderer.h"
#include "engine/motion/Animator.h"
#include "records/enums/BattleViews.h"
#include "stage/model/CharaModelIdle2.h"
#include "stage/model/CharaModelMaterials.h"
#include "stage/model/CharaModelTypes.h"
#include "stage/rig/CharaModelIK.h"

class CharaModelADVEffectCtrl;
class CharaModelAdv;
class CharaModelAnimationEventProcessor;
class CharaModelTurnEyes;
class EffectCtrl;
enum class EffectTarget : int32_t;
namespace engine {
class Camera;
}
namespace Kavik {
class Swinger;
}
struct CharaModelAdvLoad;

// Stands on the top object of every character's 3D model and knows its bones and its drawn parts by what they are:
// everybody else finds them here, never by name. Whoever loads a model clones its template and calls SetupBattle,
// SetupADV or SetupRoom.
//
// A template of it needs:
// - on the top object this component, and an engine::Animator whose `body` names the bones that reach and look;
// - below it the skeleton and one object for each renderer. Bones face as in characters/human.rig.txt;
// - `transforms` in the order of TransformType and `renderers` in that of RendererType. What a model lacks is null;
//   both lists may end early;
// - `wepRenderers` with all renderers of its weapons, `allRenderers` with every renderer of the model.
// Weapons lie anywhere with the place that they shall have in the hand: they are moved below R_Weapon_d and L_Weapon_d.
// What the code makes must not be there: L_Hand_d, R_Hand_d, Wep01_m, L_Hand_Goal, R_Hand_Goal and both with a 2.
// Controllers mirror their states by the parameter "mirror", which left-handed models set.
// FaceEye, FaceMouth and Eye are SkinnedMeshRenderers with blend shapes, FaceTex one with a sheet of painted faces.
// The looks of faces stand in FaceAdventureData, those of hands in CharaModelBattleData and CharaModelAdvData.
class CharaModel : public engine::Component, public engine::IRootMotionHandler, public engine::IIkHandler {
 public:
  using TransformType = CharaModelTransformType;
  using RendererType = CharaModelRendererType;
  using Mode = CharaModelMode;
  using Offsets = CharaModelOffsets;

  // Of the template
  bool leftHanded = false;     // holds its weapons in the other hand
  bool noAttachWeapon = false; // its weapons stay where the template has them
  Offsets offsets;
  std::vector<engine::Ref<engine::SceneObject>> transforms;
  std::vector<engine::Ref<engine::Renderer>> renderers;
  std::vector<engine::Ref<engine::Renderer>> wepRenderers;
  std::vector<engine::Ref<engine::Renderer>> allRenderers;
  Mode mode = Mode::Ingame; // ADV and Room set themselves up without waiting for a loader

  // What it was made of, once it lives
  CharaModelIdle2 idl2;
  CharaModelIK ik;
  engine::Ref<CharaModelAdv> adv;  // null in battles
  engine::Ref<engine::Asset> data; // CharaModelBattleData in battles, CharaModelAdvData elsewhere, or null
  std::unique_ptr<CharaModelADVEffectCtrl> advEffectCtrl;
  engine::Ref<engine::Animator> animator;
  engine::Ref<Kavik::Swinger> swinger; // null for models without swinging bones
  engine::Ref<CharaModelAnimationEventProcessor> animationEventProcessor;
  engine::Ref<CharaModelTurnEyes> turnEyes;
  engine::Ref<engine::SceneObject> dummyL_Hand, dummyR_Hand;
  engine::Vector3 defaultHeadLocalPos{0, 0, 0}; // from the model's place, standing as in the template
  engine::Vector3 defaultEyeLocalPos{0, 0, 0};
  engine::Vector3 hipUpVec{0, 0, 0}; // in the hip's space
  int hairShadowCullLayer = 0;       // hair casts shadows only for cameras that see this layer; 0: for all

  CharaModel();
  ~CharaModel() override;

  // All that are enabled, and all that there are.
  static const std::vector<CharaModel*>& activeList() { return activeList_; }
  static const std::vector<CharaModel*>& instanceList() { return instanceList_; }

  // Null for what the model doesn't have.
  engine::SceneObject* GetTransform(TransformType type) const;
  engine::Renderer* GetRenderer(RendererType type) const;
  engine::SceneObject* GetEffectTarget(EffectTarget target) const;
  engine::SceneObject& shadowParent() const; // of its circle shadow
  engine::Vector3 defaultHeadWorldPos() const;
  engine::Vector3 defaultEyeWorldPos() const;

  // One of these makes it ready; SetData and blend shapes come first.
  void SetData(engine::Asset* asset) { data = asset; }
  void SetupBattle(InGameSection section = InGameSection::None); // the kind of battle that it is for
  void SetupADV(const CharaModelAdvLoad& load);
  void SetupRoom(const CharaModelAdvLoad& load);

  // How it looks
  float alpha() const { return materials_.GetAlpha(); }
  void SetAlpha(float value); // 0 hides it altogether
  bool isVisible() const;
  void SetVisible(bool visible);
  void SetRendererEnabled(RendererType type, bool enabled);
  void SetWeaponVisible(bool visible);
  // 0 for the modelled face, else a painted one: 1 to 4 of a sheet of 2 x 2, 10 to 17 of a sheet of 4 x 2. A hidden
  // model shows it later, unless it is forced.
  void SetTexFace(int face_tex_id, bool is_force = false);
  void SetFaceTexture(engine::Texture* texture); // null for its own
  void ClearBlendShapeWeights();
  void ClearBlendShapeWeights(RendererType type);
  void SwitchShader(bool outline, bool Zshift) { materials_.SwitchShader(outline, Zshift); }
  void SetEyebrowsZShift(bool is_active);
  static void ReplaceMatcapTexAll(engine::Texture* texture); // null for their own
  // Shares of what the materials of the template say.
  void SetOutlineWidthRate(float rate);
  void SetHairShadowOffsetRate(float rate);
  // Takes over what the player's quality says.
  void ApplyOption();

  // How it stands and moves
  void SetOverrideOffsetLocalPos(const Offsets& override_offsets);
  void CreateTurnEyes();
  void CreateHandDummies(bool need_l, bool need_r); // L_Hand_d and R_Hand_d, to hang things on
  void ClearSwingerBonesMove();                     // after a jump: swinging bones come to rest
  void SetSwingerBlend(float rate, float time);     // 0: they swing, 1: they move as the motion says

  void CreateADVEffectCtrl();
  // Whether the effect belongs to the model: others leave it alone.
  bool IsManaged(const EffectCtrl& effect) const;

  void OnCreated() override;
  void OnObjectEnabled() override;
  void OnRootMotion(engine::Animator& animator) override;
  void OnIKPass(engine::Animator& animator) override;
  void OnLateFrame() override;
  void OnObjectDisabled() override;
  void OnTeardown() override;

 private:
  void AttachWeapons();
  void SetOffsetLocalPos(TransformType type, const engine::Vector3& pos, const engine::Vector3& rot);
  void FindDefaultPoints();
  void SetupADVCommon(const CharaModelAdvLoad& load);
  void AttachEffect(engine::SceneObject& effect);
  void ScaleMaterials(int property, int otherProperty, float rate);
  void ApplyCircleShadow();
  void OnCameraPreRender(const engine::Camera& camera);

  static inline std::vector<CharaModel*> activeList_, instanceList_;

  CharaModelMaterials materials_;
  engine::Ref<engine::SceneObject> dummyWep01_m_; // as large as Wep01 shall be in the left hand
  MoveFloat swingerBlend_;
  bool needShadowInstance_ = false;
  engine::Ref<engine::SceneObject> shadowInstance_;
  engine::Ref<engine::Renderer> shadowRenderer_;
  int lastFaceTexID_ = 0;
  std::vector<engine::Ref<EffectCtrl>> attachedEffects_;
  float outlineWidthRate_ = 1;
  float hairShadowOffsetRate_ = 1;
  engine::Connection cameras_;
  engine::Ref<const engine::Camera> lastCamera_; // that saw its hair,
  int lastFrameCount_ = -1;                      // in this frame

  COMPONENT(CharaModel, Component, leftHanded, noAttachWeapon, offsets, transforms, renderers, wepRenderers,
            allRenderers, mode)
};

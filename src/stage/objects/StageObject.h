#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/collections/Dictionary.h"
#include "core/events/ProceduralEventProcessor.h"
#include "core/utility/Flags.h"
#include "engine/draw/Properties.h"
#include "engine/objects/SceneObject.h"
#include "stage/objects/PlayEffectEventFormat.h"

class ObjectLoader;
namespace engine {
class Material;
class Renderer;
} // namespace engine

// Why the renderers of a stage object are off.
enum class RendererOffFlag : int32_t { None = 0, Default = 1, Damage = 2, Event = 4, Action = 8 };
template <>
inline constexpr bool IsFlags<RendererOffFlag> = true;

// Something that stands on the stage and that the game moves, not the scene: its model and renderers, whether these
// are seen, how it goes and turns, and the effects that its events play. A loader beside it brings the model and then
// calls OnLoadCompleteBase.
class StageObject : public engine::Component, public IProceduralEventProcessor, public IPlayEffectEventFormat {
 public:
  using RendererOffFlag = ::RendererOffFlag;
  using Renderers = std::vector<engine::Ref<engine::Renderer>>;
  using EffectList = PlayEffectEventFormat::EffectList;
  using EventInfo = ProceduralEventData::EventInfo;

  enum class ChangeTimerType { RendererOff, RendererOffBlink };
  struct ChangeTimer {
    ChangeTimerType type{};
    float timeLength = 0; // seconds
    float nowTime = 0;
    RendererOffFlag flag{};
    float param = 0; // the seconds between two blinks
  };

  StageObject();
  ~StageObject() override;

  int32_t id = 0;
  bool isLoading = false;
  bool isInitialized = false;
  engine::Ref<ObjectLoader> loader; // none where somebody else brought the model
  engine::Ref<engine::SceneObject> model;
  Renderers _renderers;
  engine::Vector3 _velocity{}; // at which its motions carry it; for who moves it by physics
  bool disableVelocityReset = false;
  RendererOffFlag rendererOffFlag = RendererOffFlag::None; // see SetRendererOffFlag
  // The shader values of all its renderers, once it is loaded; UpdateMaterialProperty hands them on.
  std::unique_ptr<engine::PropertyBlock> propertyBlock;

  // Its place in the world.
  engine::Vector3 _position() const { return Object().Position(); }
  void Set_position(const engine::Vector3& position) { Object().SetPosition(position); }
  // How it stands at this moment. To set it ends a smooth turn.
  engine::Quaternion _rotationOrigin() const { return Object().Rotation(); }
  void Set_rotationOrigin(const engine::Quaternion& rotation);
  // How it stands when its smooth turn is over.
  engine::Quaternion _rotation() const;
  engine::Vector3 _forward() const { return _rotation() * engine::Forward; }
  void Set_forward(const engine::Vector3& direction);

  // Loading, in the order of the calls.
  virtual void SetLoader(ObjectLoader* newLoader);
  virtual void OnLoadStart() { isLoading = true; }
  void OnLoadCompleteBase();
  virtual void Initialize() { isInitialized = true; }
  virtual void OnLoadComplete();
  virtual void LoadCache(); // the effects that its events name

  virtual void SetID(int32_t newId) { id = newId; }
  virtual void DestroySelf();
  virtual void Clear() {} // when it ends

  // The node of that name, else the default one; null before it is initialized.
  engine::SceneObject* GetTransform(std::string_view name, bool isTargetEffect) override;
  virtual engine::SceneObject* GetDefaultTransform(bool /*isTargetEffect*/) { return &Object(); }
  virtual bool IsLeftHanded() const { return false; }

  // Movement. Each ends the one of its kind that is under way.
  virtual void SetRotationSmooth(const engine::Quaternion& rotation); // as fast as the battle settings allow
  virtual void MoveToTarget(const engine::Vector3& target, float time);
  virtual void EndMove();
  // Degrees, and degrees a second; a speed of 0 turns it at once, one below 0 the other way round.
  virtual void RotateAngle(float angle, float speed);
  virtual void EndRotate();
  bool IsMoveToTargetEnabled() const { return moveToTargetInfo_.enabled; }
  bool GetMoveToTarget(engine::Vector3& target) const;

  // Is seen while no reason is left not to be.
  virtual void SetRendererOffFlag(RendererOffFlag on, RendererOffFlag off);
  void EnableRendererOffFlag(RendererOffFlag flag) { SetRendererOffFlag(flag, RendererOffFlag::None); }
  void DisableRendererOffFlag(RendererOffFlag flag) { SetRendererOffFlag(RendererOffFlag::None, flag); }
  virtual void UpdateRendererOff();
  // Hides it for some seconds, or lets it blink.
  virtual void AddChangeTimer(ChangeTimerType type, float timeLength, RendererOffFlag flag, float param);
  virtual void SetDamageInvincible(float timeLength, float switchInterval);

  // Shader values: for all renderers, for those with a material of that name, for those of its effects.
  void UpdateMaterialProperty();
  void UpdateMaterialProperty(std::string_view materialName, const engine::PropertyBlock& block);
  void UpdateEffectMaterialProperty(std::string_view materialName, const engine::PropertyBlock& block);
  // Hands out materials that nobody else uses. Without a name it does as UpdateMaterialProperty.
  using UseMaterial = std::function<void(engine::Material& material)>;
  void FindMaterial(std::string_view materialName, const UseMaterial& use);
  void FindEffectMaterial(std::string_view materialName, const UseMaterial& use);

  // Effects of its events; null when there is none to play. Those that last end with the action.
  virtual engine::Ref<EffectCtrl> PlayEventEffect(engine::SceneObject* target, const EventInfo& event,
                                                  IPlayEffectEventFormat* format, bool isSelf);
  virtual engine::Ref<EffectCtrl> PlayEventEffectObj(const ProceduralEventData* data, engine::SceneObject* target,
                                                     const EventInfo& event, IPlayEffectEventFormat* format,
                                                     bool isSelf, bool isLefthand);
  virtual void DeleteEventEffect(const EventInfo& event, bool isImmediate);

  void OnProceduralEvent(ProceduralEventProcessor& processor, const EventInfo& event) override;
  virtual void OnDamage(int32_t /*damegerId*/, int32_t /*attack*/, const engine::Vector3& /*hitPosition*/) {}

  void OnTeardown() override { Clear(); }
  void OnObjectEnabled() override;
  void OnObjectDisabled() override;
  void OnFrame() override;

 protected:
  struct RotationSmooth {
    bool enabled = false;
    engine::Quaternion rotation;
  };
  struct MoveToTargetInfo {
    bool enabled = false;
    engine::Vector3 target{};
    float restTime = 0; // seconds
  };
  struct RotateAngleInfo {
    bool enabled = false;
    float angle = 0; // degrees that are left
    float speed = 0; // degrees a second
  };

  RotationSmooth rotationSmooth_;
  MoveToTargetInfo moveToTargetInfo_;
  RotateAngleInfo rotateAngleInfo_;
  Kavik::Collections::List<ChangeTimer> changeTimerList_;
  EffectList oneshotEffectList_;
  EffectList loopEffectList_;

 private:
  void Turn(float most); // degrees
  void TurnSmoothly(float most);
  void UpdateChangeTimers(float time);
  void KeepEffect(const engine::Ref<EffectCtrl>& effect, bool isLoop);

  Kavik::Collections::Dictionary<std::string, engine::Ref<engine::SceneObject>> cacheTransform_; // null for no node

  COMPONENT(StageObject, Component)
};

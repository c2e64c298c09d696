#pragma once

#include <string>

#include "engine/base/Ref.h"
#include "engine/math/Vectors.h"

class CharaModel;
namespace engine {
class Animator;
}

// How much of a look each part of the body makes, as the animator counts it.
struct LookAtIKWeigths {
  float weight = 0;
  float bodyWeight = 0;
  float headWeight = 0;
  float eyesWeight = 0;
  float clampWeight = 0;

  static LookAtIKWeigths Lerp(const LookAtIKWeigths& a, const LookAtIKWeigths& b, float t);
};

// A value that eases from one to another.
template <class T>
struct EasedMove {
  T now{};
  T from{};
  T to{};
  float targetTime = 0; // seconds; 0 while it stands
  float nowTime = 0;

  bool isMoving() const { return targetTime > 0; }
  void Set(const T& value, float time);
  void Update(float dt);
};
using MoveLookAtIKWeigths = EasedMove<LookAtIKWeigths>;
using MoveAngles = EasedMove<engine::Vector3>; // degrees: x up and down, y to the sides

// Turns the head and eyes of a story's character to an angle or to a point of the world.
class CharaModelLookAtIK {
 public:
  // Knows where the points of the stage are.
  class IListener {
   public:
    virtual engine::Vector3 GetLookAtPos(int id) = 0;
    virtual engine::Vector3 GetLookAtPos(const std::string& name) = 0;

   protected:
    ~IListener() = default;
  };

  static constexpr float TargetDistance = 5;
  static constexpr float DefaultTime = 0.2f;
  static constexpr float WeigthsAnimTime = 0.2f;

  CharaModelLookAtIK() = default;
  // With look_at_mode, angles are counted from where the head looks by itself.
  CharaModelLookAtIK(CharaModel* model, IListener* listener, const LookAtIKWeigths& default_weigths,
                     const LookAtIKWeigths& look_weigths, bool look_at_mode);

  // Where it looks by itself; goes there at once unless it looks at something or has to keep its look. -1 for the usual
  // time.
  void SetDefaultAngles(const engine::Vector2& angles, float time = -1, bool keep = false);
  // Back to the default.
  void Reset(float time);
  void SetLook(float x, float y, float time);
  void SetLook(const engine::Vector3& position, float time);
  void SetLook(int id, float time);                  // below 0: back to the default
  void SetLook(const std::string& name, float time); // without a name: the same

  // Whether anything still moves.
  bool Update(float dt);
  void ApplyIK(engine::Animator& animator);
  engine::Vector3 GetNowLookAtPos() const;

  // Where others look who look at that model.
  static engine::Vector3 GetLookAtPos(const CharaModel* model);

 private:
  void MoveTo(const engine::Vector3& angles, float time);

  engine::Ref<CharaModel> model_;
  engine::Ref<IListener> listener_;
  LookAtIKWeigths defaultWeigths_;
  LookAtIKWeigths lookWeigths_;
  engine::Vector3 defaultAngles_{0, 0, 0};
  MoveLookAtIKWeigths moveWeigths_;
  MoveAngles moveAngles_;
  bool isLooking_ = false; // at a point
  bool lookAtMode_ = false;
};

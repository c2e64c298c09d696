#include "engine/motion/Animator.h"
#include "engine/motion/StateBehaviour.h"
#include "stage/model/CharaModelAdv.h"

namespace {

// Ends a motion of stories: once its last part is nearly over, the motion that is wanted by now begins.
class AdventureAnimCtrlOutState final : public engine::StateBehaviour {
 public:
  void OnStateUpdated(engine::Animator& animator, const engine::StateMoment& moment, int) override {
    constexpr float nearlyOver = 0.75f;
    if (moment.time < nearlyOver || animator.IsFading()) return;
    animator.SetBool("Loop", true);
    const int motion = animator.GetInt("Motion_Type");
    animator.CrossFade(CharaModelAdv::GetStateName(motion, 0), (1 - nearlyOver) * moment.length);
  }
};
const engine::StateBehaviourClass<AdventureAnimCtrlOutState> registered("AdventureAnimCtrlOutState");

} // namespace

/*
 * Runs a character through the states of the game's own controller and checks that each action
 * finds its way back to idle. The controller text is converted to JSON and read into the fixture's
 * machine before the character is loaded from it.
 */
#include <set>

#include "engine/describe/Json.h"
#include "engine/files/Files.h"
#include "tests/stage/objects/ObjectStage.h"
#include "tools/packer/motions/Controller.h"

namespace {

// The controller that the game has: a state without a way back to idle would hold up a battle for ever.
class BattleController : public ObjectStage, public testing::WithParamInterface<std::tuple<double, float>> {};

TEST_P(BattleController, ActionsEndWhicheverWayTheirMotionsGo) {
  const auto [frame, value] = GetParam();
  const std::string text = engine::ReadFile("content/motions/anim_ctrl.controller.txt").value_or("");
  const figures::Controller source(ReadTextLines(text, "anim_ctrl"));
  ASSERT_TRUE(engine::FromJson(source.Write(""), machine));
  // Keeps the loop below from passing merely because few or no states were read.
  ASSERT_GT(machine.layers.at(0).states.size(), 40u);

  auto& character = Load<CharacterObject>();
  std::set<int32_t> seen;
  // Records each state that is entered and passes the change on, since this takes the place of the
  // character's own callback.
  character.animEventProcessor->onChangeMotionCallback = {&character, [&](int32_t state, int layer) {
                                                            seen.insert(state);
                                                            character.OnChangeMotionCallback(state, layer);
                                                          }};
  // Gives all parameters the same value, whatever their kind, so that each run of the suite sends
  // the conditions another way.
  for (const auto& parameter : machine.parameters) character.animator->SetFloat(parameter.name, value);
  for (const engine::AnimatorState& state : machine.layers[0].states) {
    if (state.name == CharacterObject::CharacterMotionName::Run) continue; // until another action begins
    character.ActGeneral(state.name);
    // Stops at the first whole second that finds the character idle, and gives up after 20.
    for (double time = 0; time < 20 && character.actionID != ActionObject::ActionID::Idle; time += 1) Pass(1, frame);
    EXPECT_EQ(character.actionID, ActionObject::ActionID::Idle) << state.name;
    // Coming back to idle is not enough: a motion that could not be played would do that too.
    EXPECT_TRUE(seen.contains(engine::MotionHash(state.name))) << state.name;
  }
}
INSTANTIATE_TEST_SUITE_P(Ways, BattleController,
                         testing::Combine(testing::Values(0.2, 1 / 60.0), testing::Values(0.f, 1.f, 99.f)));

} // namespace

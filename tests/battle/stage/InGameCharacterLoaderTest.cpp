/*
 * Asks for a character whose model doesn't exist and checks that the loader still answers once,
 * that the character is removed and that the manager stops loading.
 */
#include "battle/stage/InGameCharacterLoader.h"
#include "battle/stage/InGameCharacterObject.h"
#include "tests/stage/objects/ObjectStage.h"

namespace {

using InGameCharacterLoaderTest = ObjectStage;

// A battle would wait for ever for one that can't move.
TEST_F(InGameCharacterLoaderTest, ACharacterWithoutAModelLeaves) {
  StageObjectManager& manager = *StageObjectManager::instance();
  int answers = 0;
  // The reference turns empty by itself once the character is destroyed, which is what the test
  // looks for below.
  const engine::Ref<InGameCharacterObject> character = &InGameCharacterLoader::CreateInGameCharacter(
      "hero", 1, 1, 0, 0, "", true, nullptr, {&manager, [&](InGameCharacterLoader&) { answers++; }});
  EXPECT_EQ(character->Object().Parent(), &manager.Object()); // it is there at once
  EXPECT_TRUE(manager.IsLoading());
  for (int i = 0; i < 3; i++) world.Frame();
  EXPECT_EQ(answers, 1);
  EXPECT_FALSE(character);
  EXPECT_FALSE(manager.IsLoading());
  // The exchange also empties the log, so the expected complaint doesn't stay in it.
  EXPECT_NE(std::exchange(errors.entries, "").find("there is no model"), std::string::npos);
}

} // namespace

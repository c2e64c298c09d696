/*
 * Builds the debug window by hand from bare scene objects, starts a battle behind it and checks
 * its text, one buff query and the sending of admin commands. The steps share one window, so each
 * builds on what the earlier ones left.
 */
#include "battle/screen/InGameDebugWindow.h"
#include "engine/ui/CanvasGroup.h"
#include "settings/DebugSettings.h"
#include "tests/battle/BattleTest.h"
#include "ui/text/TextEx.h"

TEST_F(BattleTest, ItsWindowForDevelopersTellsOfTheCardsAndSendsCommandsWhereThatIsAllowed) {
  Begin();
  auto& window = engine::SceneObject::Create("window").Add<InGameDebugWindow>();
  window.cmp_ToggleButton = &engine::SceneObject::Create("toggle").Add<engine::CanvasGroup>();
  window.go_Group = &engine::SceneObject::Create("group", &window.Object());
  window.txt_DebugInfoText = &engine::SceneObject::Create("text", window.go_Group.Get()).Add<TextEx>();
  window.Initialize(*battle);
  EXPECT_FALSE(window.Object().IsActive());

  window.ToggleVisible();
  Frames();
  const std::string shown = window.txt_DebugInfoText->GetText();
  EXPECT_NE(shown.find("objid:" + std::to_string(Wolf)), shown.npos) << shown;
  window.OnEventOption(9);
  Frames();
  EXPECT_EQ(window.txt_DebugInfoText->GetText().find("objid:" + std::to_string(Wolf)), shown.npos);

  // Both start with the opposite of what is expected, so the checks below pass only if the call
  // writes them.
  int32_t side = 0;
  bool hasFunc = true;
  EXPECT_TRUE(window.GetDebugBuffCommandParameter(2001, 98000, side, hasFunc));
  EXPECT_EQ(side, 1);
  EXPECT_FALSE(hasFunc);

  window.OnEventCmd(1005, nullptr);
  // Some frames pass so that a command sent in spite of the missing permission would be noticed.
  Frames(5);
  EXPECT_FALSE(HasSent<ActionsvMsgPackGen::AdminCmd>());
  Add<DebugSettings>().enableAdminCommand = true;
  window.OnEventCmd(1005, nullptr);
  EXPECT_TRUE(Sends<ActionsvMsgPackGen::AdminCmd>());
}

/*
 * Checks the settings that place characters on the battle stage and choose their clips, cameras,
 * effect sizes and touch areas, without running a battle. Settings that are components get a world
 * and a scene object first; plain tables are filled and asked directly. The link tables work in
 * two steps: they decide by name which file belongs to which link, then put the linked clips in
 * place of a state machine's placeholders.
 */
#include <gtest/gtest.h>

#include "battle/stage/CameraBattleLinker.h"
#include "battle/stage/CharacterModelSetting.h"
#include "battle/stage/MotionBattleLinker.h"
#include "engine/objects/World.h"
#include "engine/physics/ObjectCollider.h"
#include "stage/effect/EffectManagerEx.h"
#include "stage/settings/InGameSettings.h"

namespace {

using engine::SceneObject;
using engine::Vector3;

TEST(InGameSettingsTest, DamageNumbersStandAboveEachOther) {
  engine::World world;
  auto& settings = SceneObject::Create("settings").Add<InGameSettings>();
  // Each number stands 0.2 above the one before: 1.8 + 3 × 0.2 = 2.4. Number 16 wraps round to the
  // height of the first.
  EXPECT_FLOAT_EQ(settings.GetDamagePopTextOffsetY(0), 1.8f);
  EXPECT_FLOAT_EQ(settings.GetDamagePopTextOffsetY(3), 2.4f);
  EXPECT_FLOAT_EQ(settings.GetDamagePopTextOffsetY(16), 1.8f);
  // A wrap of 0 means none, so the height keeps growing: 1.8 + 16 × 0.2 = 5.
  settings.model.popTextNumberOffsetYWrap = 0;
  EXPECT_FLOAT_EQ(settings.GetDamagePopTextOffsetY(16), 5);
}

TEST(InGameSettingsTest, TeammatesStandAsTheOwnSideTurnedAroundThePivot) {
  CharaInitPositionSettings settings;
  // The first entry has one place, right on the pivot, which no turn can move. The second has two
  // places, and the teammates must get as many.
  settings.myside = {{{settings.pivotPosition}}, {{{1, 0, 0}, {2, 0, 0}}}};
  settings.UpdateFriendPosition();
  for (const auto* side : {&settings.friend1, &settings.friend2}) {
    ASSERT_EQ(side->size(), 2u);
    EXPECT_LT(distance(side->at(0).positions.at(0), settings.pivotPosition), 1e-5f);
    EXPECT_EQ(side->at(1).positions.size(), 2u);
  }
  // The place at x 1 lies 3.6 before the pivot. A third of a turn either way takes it 3.6 × 0.866
  // = 3.118 aside and 1.8 behind the pivot, so x becomes -2.118 or 4.118 and z becomes 5.4.
  const float far = 3.6f, half = far / 2, side = far * 0.8660254f;
  EXPECT_LT(distance(settings.friend1[1].positions[0], Vector3(1 - side, 0, 3.6f + half)), 1e-4f);
  EXPECT_LT(distance(settings.friend2[1].positions[0], Vector3(1 + side, 0, 3.6f + half)), 1e-4f);

  // Fixed positions are kept as they were entered; the update must not write over them.
  settings.useFixedPos = true;
  settings.friend1[0].positions[0] = {9, 9, 9};
  settings.UpdateFriendPosition();
  EXPECT_EQ(settings.friend1[0].positions[0], Vector3(9, 9, 9));

  settings.useFixedPos = false;
  settings.useMultiTest = true; // as many, in a line
  // Without an angle the line isn't turned, so its second place can be compared directly.
  settings.friend1PivotRotateAngle = 0;
  settings.UpdateFriendPosition();
  EXPECT_LT(distance(settings.friend1[1].positions.at(1), Vector3(0, 0, -5)), 1e-5f);
}

TEST(BattleLinkTables, KnowTheFilesOfTheirLinks) {
  const MotionBattleLinkerBase base;
  EXPECT_EQ(base.GetLinkNameList().size(), 45u);
  EXPECT_EQ(CameraBattleLinkerBase().GetLinkNameList().size(), 27u);
  EXPECT_EQ(CameraBattleLinkerSp().GetLinkNameList().at(3), "skill_spX_1_e");
  EXPECT_EQ(CameraBattleLinkerEnemyEntry().GetLinkNameList().back(), "enemy_entry_10");

  const CameraBattleLinkerBase camera;
  // The start of the file name may be in capitals, but the link name has to match exactly. An
  // empty link name fits no file.
  EXPECT_TRUE(camera.CheckAutoSettingFile("camera_battle_000000123_win_01", "win_01", false));
  EXPECT_TRUE(camera.CheckAutoSettingFile("CAMERA_BATTLE_000000123_win_01", "win_01", false));
  EXPECT_FALSE(camera.CheckAutoSettingFile("camera_battle_000000123_WIN_01", "win_01", false));
  EXPECT_FALSE(camera.CheckAutoSettingFile("camera_battle_000000123_", "", false));

  CameraBattleLinkerSp cameraOfSkill;
  // The table's own name supplies the digit for the X: with sp3 at its end, skill_spX_0 asks for
  // skill_sp3_0. The name therefore has to be set before files are checked.
  cameraOfSkill.SetName("camera_battle_000000123_sp3");
  EXPECT_TRUE(cameraOfSkill.CheckAutoSettingFile("camera_battle_000000123_skill_sp3_0", "skill_spX_0", false));
  EXPECT_FALSE(cameraOfSkill.CheckAutoSettingFile("camera_battle_000000123_skill_sp4_0", "skill_spX_0", false));
  MotionBattleLinkerSp skill;
  skill.SetName("motion_battle_chr_001_001_01_sp3");
  EXPECT_EQ(skill.GetLinkNameList().size(), 14u);
  // Motions may start with a character's chr_ name or with the general prefix in any case, but not
  // with boss_.
  EXPECT_TRUE(skill.CheckAutoSettingFile("chr_001_001_01_skill_sp3_end", "skill_spX_end", false));
  EXPECT_TRUE(skill.CheckAutoSettingFile("Motion_Battle_000000123_skill_sp3_end", "skill_spX_end", false));
  EXPECT_FALSE(skill.CheckAutoSettingFile("boss_01_001_01_skill_sp3_end", "skill_spX_end", false));
}

// A later table changes only what it has.
TEST(BattleLinkTables, LieAboveEachOther) {
  engine::AnimationClip placeholders[2], own[2], special;
  engine::StateMachine states;
  states.layers = {{.states = {{.name = "a"}, {.name = "b"}}}};
  for (int i = 0; i < 2; i++) {
    // A link finds its placeholder by name: DUMMY_ followed by the name of the link.
    placeholders[i].SetName(i == 0 ? "DUMMY_idl_01" : "DUMMY_skill_spX_0");
    states.layers[0].states[size_t(i)].clip = &placeholders[i];
  }
  states.OnCreated();
  engine::OverrideController controller(&states);
  MotionBattleLinkerBase base;
  base.linkInfos = {{"idl_01", &own[0]}, {"skill_spX_0", &own[1]}};
  base.ApplyOverrideController(controller);
  MotionBattleLinkerSp skill;
  // Both tables name skill_spX_0, so the one applied last wins. This one has no idl_01, which must
  // go on playing the clip from the base table.
  skill.linkInfos = {{"skill_spX_0", &special}};
  skill.ApplyOverrideController(controller);
  EXPECT_EQ(controller.Played(&placeholders[0]), &own[0]);
  EXPECT_EQ(controller.Played(&placeholders[1]), &special);
}

TEST(CharacterModelSettingTest, ScalesTheEffectsOfSomeConditions) {
  engine::World world;
  auto& setting = SceneObject::Create("model").Add<CharacterModelSetting>();
  // Only what has its flag set is scaled by 2; everything else asked here gets 1. DAMAGE_ZERO also
  // covers DamageZeroDot, while DAMAGE_CUT_SUPPORT doesn't reach the plain DamageCut.
  setting.effectScaleSetting = {.effectScaleNum = 2, .DAMAGE_ZERO = true, .DAMAGE_CUT_SUPPORT = true};
  EXPECT_EQ(setting.GetScaleEffectNum(BattleConditionType::DamageZeroDot), 2);
  EXPECT_EQ(setting.GetScaleEffectNum(BattleConditionType::Poison), 1);
  EXPECT_EQ(setting.GetScaleEffectNum(BattleConditionType::Oblivion), 1);
  EXPECT_EQ(setting.GetScaleEffectNum(BattleParamType::DamageCutSupport), 2);
  EXPECT_EQ(setting.GetScaleEffectNum(BattleParamType::DamageCut), 1);
}

TEST(CharacterModelSettingTest, ModelsCatchTouchesWithTheirUsualParts) {
  engine::World world;
  auto& settings = SceneObject::Create("settings").Add<InGameSettings>();
  // One capsule with a node to measure its height by, one without, and a box for a node that the
  // model doesn't have.
  settings.defaultModelCollider = {{.linkNode = "Root",
                                    .colliderType = ModelColliderType::Capsule,
                                    .radius = 0.3f,
                                    .heightNode = "Root/Head",
                                    .heightRate = 1.5f},
                                   {.linkNode = "Root", .colliderType = ModelColliderType::Capsule},
                                   {.linkNode = "Tail", .colliderType = ModelColliderType::Box, .radius = 1}};
  SceneObject& model = SceneObject::Create("model");
  SceneObject& root = SceneObject::Create("Root", &model);
  SceneObject::Create("Head", &root).SetLocalPosition({0, 2, 0});
  // The nodes have to be there first: the colliders are made as the component is added, and no
  // frame passes before they are counted.
  model.Add<CharacterModelSetting>();
  const auto colliders = model.GetAllBelow<engine::CapsuleCollider>(true);
  ASSERT_EQ(colliders.size(), 2u);
  EXPECT_TRUE(colliders[0]->isTrigger);
  // Head lies 2 above Root, and the rate makes that 2 × 1.5 = 3. Without a height node the height
  // stays 0.
  EXPECT_FLOAT_EQ(colliders[0]->height, 3);
  EXPECT_EQ(colliders[1]->height, 0);
  // An entry whose node is missing is left out and doesn't disturb the others.
  EXPECT_TRUE(model.GetAllBelow<engine::BoxCollider>(true).empty());
}

} // namespace

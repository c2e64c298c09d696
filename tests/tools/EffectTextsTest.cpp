/*
 * Packs effects written as texts into bundles, loads them as the game does, and plays them. Pack
 * adds the colours, a rig with two bones and a shared part to the effects that a test gives. One
 * test follows correct texts all the way to living particles; the other checks the complaints
 * about faulty ones and their lines.
 */
#include <gtest/gtest.h>

#include "battle/stage/InGameBasicFx.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/objects/World.h"
#include "stage/effect/EffectSettings.h"
#include "tests/stage/effect/EffectStage.h"
#include "tools/packer/TextBundles.h"
#include "tools/packer/effects/EffectKind.h"

using engine::SceneObject;

namespace {

class EffectTextsTest : public EffectStage {
 protected:
  // What the texts become, as the game loads it.
  std::unique_ptr<TextBundles> Pack(const std::string& effects) {
    ContentTexts texts("");
    texts.Add("look/game.colours.txt", "light #ffffff shade #000000 gold #e6b858");
    texts.Add("characters/human.rig.txt", "Root - 0 0 0 right up\nHead Root 0 1 0 down forward\n");
    texts.Add("effects/a.effects.txt",
              "colours sun #ffffff $gold #000000\npart rise\n  dot 4 life .2 speed 2\n" + effects);
    const auto all = std::make_shared<const ContentTexts>(std::move(texts));
    return std::make_unique<TextBundles>(all, std::initializer_list<TextKind::List>{ListEffects},
                                         std::make_shared<const Pictures>(*all, ""));
  }
};

} // namespace

TEST_F(EffectTextsTest, TheGamePlaysWhatTheTextsTell) {
  const auto bundles = Pack(R"(effect ef_rise .5 on Head hides Eye damage .3  sun rise many 2 size .5
  ring 1 flat life 9 colour $gold-3
  sun word "GO ON"
effect ef_loop 1 loop screen  sun dot 1 every .1 life .4
)");
  for (const char* name : {"ef_rise", "ef_loop"}) {
    manager.LoadAhead(name, bundles->Load<SceneObject>(std::string("off/one/effect/") + name));
    ASSERT_TRUE(manager.IsLoaded(name));
  }
  // Looked at only after loading, because some complaints arise when an effect is opened.
  EXPECT_EQ(bundles->complaints, std::vector<std::string>());

  const engine::Ref<EffectCtrl> rise = manager.Create("ef_rise");
  const EffectSettingsData& settings = rise->Get<EffectSettings>()->data;
  EXPECT_EQ(settings.target, EffectTarget::Head);
  EXPECT_EQ(settings.processMode, EffectProcessMode::HideEye);
  EXPECT_EQ(rise->Get<InGameFxTag>()->desc, "DmgWait");
  EXPECT_EQ(rise->Get<InGameFxTag>()->param, .3f);
  const engine::Ref<engine::ParticleSystem> system = rise->particles.at(0);
  EXPECT_EQ(system->emitters.size(), 2u + 4); // the blank is no letter
  Pass(0.1);
  // After 0.1 seconds there are 2 x 4 = 8 dots of the part, one ring, and two of the four letters,
  // as the letters don't come all at once.
  EXPECT_EQ(system->Particles().size(), 8u + 1 + 2);
  for (int i = 0; i < 7; i++) Pass(0.1);
  // 0.8 seconds have passed, more than the effect's .5. It is gone although its ring was given a
  // life of 9.
  EXPECT_FALSE(rise); // nothing outlasts it

  const engine::Ref<EffectCtrl> loop = manager.Create("ef_loop");
  for (int i = 0; i < 25; i++) Pass(0.1);
  ASSERT_TRUE(loop);
  // One dot every .1 seconds with a life of .4 makes .4 / .1 = 4 at a time. 2.5 seconds have
  // passed, well beyond the effect's length of 1, so it does repeat.
  EXPECT_EQ(loop->particles.at(0)->Particles().size(), 4u);
  loop->Stop();
  // After Stop no new dots come, and the last one needs its .4 seconds to fade before the effect
  // goes.
  for (int i = 0; i < 4; i++) Pass(0.1);
  EXPECT_FALSE(loop);
}

TEST_F(EffectTextsTest, WhatIsWrongIsToldWithItsLine) {
  const auto bundles = Pack(R"(effect ef_good 1  sun dot 1
effect ef_good 1
effect ef_a 1  moon rise
effect ef_b 1
  sun rise many few
effect ef_c 1  sun dot 1 colour $silver
effect ef_d 1  sun dot 1 heavy
sound se_a
effect ef_e 1 on Tail
effect ef_f 1 screen  sun ring 1 ring 2 speed 1
)");
  for (const char* name : {"ef_good", "ef_e", "ef_f"}) bundles->Open(std::string("off/one/effect/") + name);
  EXPECT_THAT(bundles->complaints,
              testing::ElementsAre("effects/a.effects.txt:11: 'sound' should be effect, part or colours",
                                   "effects/a.effects.txt:5: there is an effect of that name",
                                   "effects/a.effects.txt:6: this should begin with colours or a shape",
                                   "effects/a.effects.txt:8: 'few' should be a number",
                                   "effects/a.effects.txt:9: there is no $silver",
                                   "effects/a.effects.txt:10: nobody knows the word 'heavy'",
                                   "effects/a.effects.txt:12: an effect can't name 'Tail' here",
                                   "effects/a.effects.txt:13: on the screen, what leaves a ring or its middle has no "
                                   "speed besides"));
}

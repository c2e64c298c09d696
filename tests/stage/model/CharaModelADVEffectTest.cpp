/*
 * Plays an effect on a model's head, first through the events of a motion and then directly
 * through the model's effect controller. The aura is handed to the effect manager under its name
 * before any test asks for it. Whether it plays is read from the eyeballs, which are off
 * meanwhile, and from the number of effects below the head.
 */
#include "Figure.h"
#include "assets/load/AssetLoader.h"
#include "stage/effect/EffectManagerEx.h"
#include "stage/model/CharaModelADVEffectCtrl.h"
#include "stage/model/CharaModelAnimationEventProcessor.h"

namespace {

// A figure with an aura around its head, which hides its eyeballs as long as it lasts.
class CharaModelADVEffectTest : public Figure {
 protected:
  CharaModelADVEffectTest() {
    auto& effect = aura->Add<EffectCtrl>();
    effect.flags |= EffectCtrl::Flag::IsLoop;
    aura->Add<EffectSettings>().data.processMode = EffectProcessMode::HideEye;
    effects.LoadAhead("ef_aura", aura.get());
    EffectManager::nameToPath = [](std::string_view name) { return AssetPath(name); };
  }
  // The function is static and would otherwise stay set for the tests that follow.
  ~CharaModelADVEffectTest() override { EffectManager::nameToPath = nullptr; }

  static size_t CountAuras(const CharaModel& model) {
    return model.GetTransform(Bone::Head)->GetAllBelow<EffectCtrl>().size();
  }

  std::unique_ptr<engine::SceneObject> aura = engine::SceneObject::CreateTemplate("ef_aura");
  EffectManagerEx& effects = engine::SceneObject::Create("effects").Add<EffectManagerEx>();
  CharaModel& model = Make();
  const engine::SceneObject& eyeballs = model.GetRenderer(Part::Eye)->Object();
};

TEST_F(CharaModelADVEffectTest, EventsOfAMotionPutItThere) {
  auto& processor = model.Object().Add<CharaModelAnimationEventProcessor>();
  model.CreateADVEffectCtrl();
  processor.Initilaize(&model, model.advEffectCtrl.get());
  // The same event twice must still give a single aura.
  for (int i = 0; i < 2; i++) processor.OnClipEvent({0, "FX_PLAY", "ef_aura", 0});
  EXPECT_EQ(CountAuras(model), 1);
  EXPECT_FALSE(eyeballs.IsActive());
  // The eyes are back at once; the aura's object is looked for only after a second.
  processor.OnClipEvent({0, "FX_STOP", "", 0});
  EXPECT_TRUE(eyeballs.IsActive());
  Pass(1);
  EXPECT_EQ(CountAuras(model), 0);

  // The motion waits for effects that are being loaded, but not for one that doesn't come.
  EffectManager::nameToPath = nullptr;
  // Not 1, so that the check at the end can tell the restored speed from an ordinary one.
  model.animator->speed = 0.5f;
  // This load is never finished. It keeps the loader busy until the hold is given back, and the
  // motion stands at speed 0 for as long.
  engine::Hold loading = effects.Get<AssetLoader>()->Add(AssetLoadObject::Create());
  processor.FX_PLAY("ef_unknown");
  processor.FX_PLAY("ef_other");
  Pass(0.1);
  EXPECT_EQ(model.animator->speed, 0);
  loading.GiveBack();
  Pass(0.1);
  EXPECT_EQ(model.animator->speed, 0.5f);
}

TEST_F(CharaModelADVEffectTest, BelongsToItsModel) {
  model.CreateADVEffectCtrl();
  model.advEffectCtrl->Play("ef_aura");
  const auto* shown = model.GetTransform(Bone::Head)->GetBelow<EffectCtrl>();
  ASSERT_TRUE(shown);
  EXPECT_TRUE(model.IsManaged(*shown));
  // Stopping another name leaves the aura alone, while Stop without a name ends it.
  model.advEffectCtrl->Stop("ef_other");
  EXPECT_FALSE(eyeballs.IsActive());
  model.advEffectCtrl->Stop();
  EXPECT_FALSE(model.IsManaged(*shown));
  EXPECT_TRUE(eyeballs.IsActive());
}

} // namespace

/*
 * Requests a character's model, its blend shapes and its story assets together, waits for them
 * once, then puts the model below the character and prepares it. The modelID of the
 * AdventureCharacterObject on the same object must be set before the load begins. DoLoad hands the
 * model to Setup and then to the character's OnLoadEnd, whose first face goes through what Setup
 * has prepared.
 */
#include "stage/story/AdventureCharacterLoader.h"

#include "assets/load/AssetLoader.h"
#include "stage/model/BlendShapeData.h"
#include "stage/model/CharaModel.h"
#include "stage/model/CharaModelAdv.h"
#include "stage/model/QuorinResourceUtility.h"
#include "stage/story/AdventureCharacterObject.h"

using engine::SceneObject;

// Takes the name and the callback by value, because the coroutine may go on after the caller's own
// have gone.
engine::Task<> AdventureCharacterLoader::DoLoad(std::string model_name, engine::Callback<void()> on_loaded) {
  constexpr int storyLayer = 20;
  auto* chara = Get<AdventureCharacterObject>();
  modelId = chara->modelID;
  const AssetPath path("xor/one/chara_model_base/" + model_name);
  const auto base = loader->LoadAndInstantiate<SceneObject>(path, hideTransform, storyLayer);
  const auto shapes = QuorinResourceUtility::LoadCharaModelAsset<BlendShapeData>(*loader, modelId, "_bs_all");
  CharaModelAdvLoad story = QuorinResourceUtility::LoadAdvAssets(*loader, modelId);
  story.effectListener = chara;
  // One wait covers the requests above; their results are read only below it.
  co_await loader->Wait();

  model = base ? base->instantiatedObject : nullptr;
  if (model) {
    CharaModel* made = model->Get<CharaModel>();
    const auto* data = shapes ? shapes->GetAsset<BlendShapeData>() : nullptr;
    if (made && data) data->Apply(*made);
    model->SetParent(&Object(), engine::KeepPlacement::Local);
    model->SetActive(true); // from here on it knows its parts
    if (made) Setup(*made, story);
    animator = model->Get<engine::Animator>();
    chara->OnLoadEnd();
  }
  on_loaded();
}

void AdventureCharacterLoader::Setup(CharaModel& made, const CharaModelAdvLoad& story) {
  using enum QuorinResourceUtility::ModelCategory;
  made.SetupADV(story);
  if (made.adv) made.adv->SetupAnimatorController();
  // People tell stories without their weapons; enemies keep theirs unless they move like people.
  const auto category = QuorinResourceUtility::TryGetCategory(modelId);
  // In any other case the weapons stay as the model had them.
  if (category == Chara || (category == Enemy && made.adv && made.adv->hasAnimCtrlAll)) made.SetWeaponVisible(false);
}

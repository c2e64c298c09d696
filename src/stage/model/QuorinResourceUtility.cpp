/*
 * Translates model and stage ids to names and back, finds which asset bundle exists for a model,
 * and starts the loads for its story and battle data. An id is split by its decimal digits:
 * category, three for the character, three more, and two at the end. The loaders for story assets
 * build on GetCharaModelAssetPath, which falls back to related models when the exact one has no
 * bundle.
 */
#include "stage/model/QuorinResourceUtility.h"

#include <algorithm>
#include <cmath>

#include "engine/math/Scalars.h"
#include "engine/motion/AnimatorController.h"
#include "engine/text/Format.h"
#include "engine/text/Numbers.h"
#include "stage/model/CharaModelAdvData.h"
#include "stage/model/CharaModelAdvLoad.h"
#include "stage/model/CharaModelBattleData.h"
#include "stage/story/FaceAdventureData.h"

namespace QuorinResourceUtility {

using engine::Format;
using engine::Ref;

std::string_view ToCategoryName(int category) {
  switch (ModelCategory(category)) {
    case ModelCategory::Chara:
      return CategoryChara;
    case ModelCategory::Enemy:
      return CategoryEnemy;
    case ModelCategory::Mob:
      return CategoryMob;
    default:
      return "unknown";
  }
}

ModelCategory TryGetCategory(int modelId) {
  const int category = modelId / 100000000;
  // The ninth digit from the right: 110020305 gives 1.
  return category >= 1 && category <= 3 ? ModelCategory(category) : ModelCategory::Invalid;
}

ModelCategory TryGetCategory(std::string_view modelFilename) {
  for (auto category : {ModelCategory::Chara, ModelCategory::Enemy, ModelCategory::Mob}) {
    // Found anywhere in the name, so a whole path works too; the first category that matches wins.
    if (modelFilename.find(ToCategoryName(int(category))) != std::string_view::npos) return category;
  }
  return ModelCategory::Invalid;
}

std::string ToModelIdName(int modelId) {
  // The padding matters, for ToModelId joins the digits again: 110020305 ends in _203_05.
  return Format("{0}_{1:D3}_{2:D3}_{3:D2}", ToCategoryName(modelId / 100000000), ModelIDToCharaID(modelId),
                modelId / 100 % 1000, modelId % 100);
}

int ToModelId(std::string_view modelIdName) {
  const size_t start = modelIdName.find('_');
  if (start == std::string_view::npos) return 0;
  // The category's number takes the place of its name, and the rest follows without underscores: a
  // Chara name ending in _100_203_05 becomes 110020305 if Chara is 1.
  std::string digits = std::to_string(int(TryGetCategory(modelIdName)));
  std::ranges::copy_if(modelIdName.substr(start), std::back_inserter(digits), [](char c) { return c != '_'; });
  return engine::ParseInt<int>(digits).value_or(0);
}

bool IsCharaModelFilename(std::string_view name) {
  // Exactly three underscores, so names with a further ending such as "_data_adv" are refused. Of
  // the parts behind the category, only the first is tested for being a number.
  if (TryGetCategory(name) == ModelCategory::Invalid || std::ranges::count(name, '_') != 3) return false;
  const size_t start = name.find('_') + 1;
  return engine::ParseInt<int>(name.substr(start, name.find('_', start) - start)).has_value();
}

std::string ToStageName(int stageId) {
  // Filled up to seven digits, so that the cuts fall right: 123456 becomes 0123456 and then
  // bg_01_234_56.
  const std::string digits = Format("{0:D7}", stageId);
  return "bg_" + digits.substr(0, 2) + "_" + digits.substr(2, 3) + "_" + digits.substr(5, 2);
}

int GetDigitNum(int value) {
  // Zero has no logarithm and is answered apart. For 250 the logarithm is about 2.4, which gives 2
  // + 1 = 3 digits. Negative values aren't provided for.
  return value == 0 ? 1 : engine::ToWhole(std::log10(double(float(value)))) + 1;
}

void ConvertInGameBlendShapeAssetPath(AssetPath& assetPath) {
  constexpr int nameLength = 14;
  // Whatever followed the first 14 characters is dropped, so the model's name must fill exactly
  // those.
  assetPath.bundle = AsciiString(assetPath.bundle, 0, nameLength);
  assetPath.bundle.Append("_bs_btl");
}

bool ExistCharaModelAssetPath(int model_id, std::string_view prefix, std::string_view postfix,
                              AsciiString& asset_path) {
  // Written even when the bundle doesn't exist; only the result tells whether the path can be
  // used.
  asset_path = AsciiString(prefix);
  asset_path.Append(ToModelIdName(model_id));
  asset_path.Append(postfix);
  return AssetLoadManager::instance()->CheckBundleExist(asset_path);
}

bool GetCharaModelAssetPath(int model_id, std::string_view prefix, std::string_view postfix, AsciiString& asset_path,
                            int& real_id) {
  const int model = model_id / 100 * 100;
  const int firstModel = model_id / 10000 * 10000 + 100;
  // From the exact model to the same clothes and then the person's first ones, the same order as
  // in ModelParams::Get. real_id tells which was taken; on failure it is 0, and asset_path holds
  // the last attempt.
  for (int id : {model_id, model + 1, firstModel + 1, model, firstModel}) {
    real_id = id;
    if (ExistCharaModelAssetPath(id, prefix, postfix, asset_path)) return true;
  }
  real_id = 0;
  return false;
}

bool GetCharaModelAssetPath(int model_id, std::string_view prefix, std::string_view postfix, AsciiString& asset_path) {
  int real_id = 0;
  return GetCharaModelAssetPath(model_id, prefix, postfix, asset_path, real_id);
}

Ref<AssetLoadObject> LoadCharaModelAdvData(AssetLoader& loader, int model_id) {
  return LoadCharaModelAsset<CharaModelAdvData>(loader, model_id, "_data_adv");
}

Ref<AssetLoadObject> LoadCharaModelBattleData(AssetLoader& loader, int model_id) {
  return LoadCharaModelAsset<CharaModelBattleData>(loader, model_id, "_data_btl");
}

Ref<AssetLoadObject> LoadAdvFaceData(AssetLoader& loader, int model_id) {
  AsciiString path;
  // Null when neither the model nor its fallbacks have face data, so callers must expect it.
  if (!GetCharaModelAssetPath(model_id, "off/one/chara_anim_adv/face_adv_", "", path)) return nullptr;
  return loader.Load<FaceAdventureData>(AssetPath(path));
}

CharaModelAdvLoad LoadAdvAssets(AssetLoader& loader, int model_id) {
  CharaModelAdvLoad load;
  load.modelID = model_id;
  AsciiString path;
  // Without motions of its own or of a fallback, the model uses the controller that holds all, and
  // loMotionLinker stays unset.
  load.hasAnimCtrlAll = !GetCharaModelAssetPath(model_id, "off/one/chara_anim_adv/motion_adv_", "", path);
  if (!load.hasAnimCtrlAll) load.loMotionLinker = loader.Load<engine::Asset>(AssetPath(path));
  load.loAnimCtrl = loader.Load<engine::AnimatorController>(AssetPath(
      load.hasAnimCtrlAll ? "off/one/chara_anim_adv/adv_anim_ctrl_all" : "off/one/chara_anim_adv/adv_anim_ctrl"));
  load.loFaceData = LoadAdvFaceData(loader, model_id);
  load.loAddData = LoadCharaModelAdvData(loader, model_id);
  return load;
}

} // namespace QuorinResourceUtility

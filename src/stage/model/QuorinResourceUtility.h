#pragma once

#include <string>
#include <string_view>

#include "assets/load/AssetLoader.h"

struct CharaModelAdvLoad;

// Names of 3D models and stages, and where their assets are. The model 101212345 is "chr_012_123_45": a character (1),
// its number, the number of its model, and that one's variant.
namespace QuorinResourceUtility {

enum class ModelCategory : int32_t { Chara = 1, Enemy = 2, Mob = 3, Invalid = -1 };

inline constexpr std::string_view CategoryChara = "chr";
inline constexpr std::string_view CategoryEnemy = "ene";
inline constexpr std::string_view CategoryMob = "mob";

std::string_view ToCategoryName(int category); // "unknown" for others
ModelCategory TryGetCategory(int modelId);
ModelCategory TryGetCategory(std::string_view modelFilename);

std::string ToModelIdName(int modelId);
constexpr int ModelIDToCharaID(int modelId) {
  return modelId / 100000 % 1000;
}
// 0 for what is no name of a model, negative for one of no known category.
int ToModelId(std::string_view modelIdName);
bool IsCharaModelFilename(std::string_view name);

// The stage 1234567 is "bg_12_345_67".
std::string ToStageName(int stageId);

// How many decimal digits a number has; in single precision, which makes nine of 99,999,999.
int GetDigitNum(int value);

// The path of a model becomes that of the blend shapes which it has in battles.
void ConvertInGameBlendShapeAssetPath(AssetPath& assetPath);

// The path is the prefix, the name of the model and the postfix. Tells whether there is such an asset.
bool ExistCharaModelAssetPath(int model_id, std::string_view prefix, std::string_view postfix, AsciiString& asset_path);
// The same, but tries related models as well: the variants 01 and 00 of the model and of the first of its hundred.
// real_id is the one that has the asset, or 0.
bool GetCharaModelAssetPath(int model_id, std::string_view prefix, std::string_view postfix, AsciiString& asset_path,
                            int& real_id);
bool GetCharaModelAssetPath(int model_id, std::string_view prefix, std::string_view postfix, AsciiString& asset_path);

// These begin to load what a model needs besides its template; null when there is none for it.
template <class T>
engine::Ref<AssetLoadObject> LoadCharaModelAsset(AssetLoader& loader, int model_id, std::string_view postfix) {
  AsciiString path;
  if (!GetCharaModelAssetPath(model_id, "xor/one/chara_model_base/", postfix, path)) return nullptr;
  return loader.Load<T>(AssetPath(path));
}
engine::Ref<AssetLoadObject> LoadCharaModelAdvData(AssetLoader& loader, int model_id);
engine::Ref<AssetLoadObject> LoadCharaModelBattleData(AssetLoader& loader, int model_id);
engine::Ref<AssetLoadObject> LoadAdvFaceData(AssetLoader& loader, int model_id);
// All that a model needs to play stories.
CharaModelAdvLoad LoadAdvAssets(AssetLoader& loader, int model_id);

} // namespace QuorinResourceUtility

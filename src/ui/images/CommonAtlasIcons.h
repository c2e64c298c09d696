#pragma once

#include "assets/load/LoadSupportUtility.h"
#include "data/tables/CardTables.h"
#include "records/enums/CardLists.h"
#include "records/enums/CardViews.h"
#include "records/enums/Cards.h"
#include "records/enums/Home.h"

class ImageEx;
enum class OfficeWorkOrderType : int32_t;

// Puts the small pictures that designers linked into the settings into images: at once, nothing is loaded. What has no
// picture empties the image.
namespace LoadSupportUtility {

void LoadElementIcon(ImageEx& img, ElementType element);
void LoadElementEffectIcon(ImageEx& img, ElementType element);
void LoadElementBackImage(ImageEx& img, ElementType element);
void LoadElementDeckBackImage(ImageEx& img, ElementType element);

void LoadCharaDetailCardTypeIcon(ImageEx& img, CardType cardType);
void LoadCardObtainTypeIcon(ImageEx& img, CardObtainType cardType);
void LoadBattleTypeIcon(ImageEx& img, CardBattleType role);
// isSet tells whether there is one.
void LoadStatusIcon(ImageEx& img, CardSortType sortType, bool& isSet, bool isBlack = false);
void LoadStatusIcon(ImageEx& img, ViewStatus viewStatus, bool& isSet, bool isBlack = false);
void GetCardSkillTagImage(ImageEx& img, SkillTagType type, int32_t effect_type);
// Hides the image when there is none.
void LoadFavoritePlace(ImageEx& image, FavoritePlace type);

// The mark of an unusual order. This one is loaded; nothing for usual ones.
void LoadOfficeWorkerOrderTypeImage(AssetLoader& loader, OfficeWorkOrderType type, const SpriteCallback& on_complete);

} // namespace LoadSupportUtility

#pragma once

#include <string>

#include "assets/load/LoadSupportUtility.h"
#include "records/enums/Rewards.h"
#include "ui/WidgetClasses.h"

// Shows a picture as soon as it is there; of several for one image, the one that was asked for last. A page's text may
// leave the image out.
void ShowPicture(const engine::Ref<ImageEx>& image, const AssetPath& path,
                 const engine::Callback<void()>& onShown = nullptr);
void ShowPicture(const engine::Ref<RawImageEx>& image, const AssetPath& path,
                 const engine::Callback<void()>& onShown = nullptr);
// For a row of a list, which showed something else before: it is seen again once the new picture is there.
void ShowRowPicture(const engine::Ref<ImageEx>& image, const AssetPath& path);

// For what ShowPicture doesn't do: loaders that are waited for, checks, atlases. Loads pictures into images. An image
// keeps what it shows until the new picture is there, and shows itself then. Of several pictures for one image it shows
// the one that it was asked for last; do_check can refuse that, too.
namespace LoadSupportUtility {

using DoneCallback = engine::Callback<void()>;
using PathCheck = engine::Callback<bool(const AssetPath& path)>;
using RewardCheck = engine::Callback<bool(RewardType type)>;

// With find_alpha, a picture without its transparency isn't shown, unless is_alpha_check is off.
void LoadSprite(AssetLoader& loader, ImageEx& img, const AssetPath& asset_path, bool find_alpha = false,
                const DoneCallback& on_complete = nullptr, bool is_alpha_check = true,
                const PathCheck& do_check = nullptr);
void LoadTexture(AssetLoader& loader, RawImageEx& img, const AssetPath& asset_path, bool find_alpha = false,
                 const DoneCallback& on_complete = nullptr, const PathCheck& do_check = nullptr);
void LoadSpriteFromAtlas(AssetLoader& loader, ImageEx& img, const std::string& atlas_name,
                         const std::string& sprite_name, bool find_alpha = false);

// Hides the image, whatever is still on its way to it.
void ShowNothing(ImageEx* img);

// The icon of a reward. Points of an event are those of the shop that is open, unless param names another event.
void LoadMoneySprite(AssetLoader& loader, ImageEx& img, RewardType type, const DoneCallback& on_complete = nullptr,
                     const RewardCheck& do_check = nullptr, int32_t param = 0);

// Hidden until it is whole. The cards of low rarity have their transparency in a picture of its own.
void LoadCardCutinWithAlpha(AssetLoader& loader, SplitAlphaRawImage& img, int32_t image_id, bool is_limit_break_max,
                            Rarity rarity, const DoneCallback& cb = nullptr);
void LoadCardCutinWithAlpha(AssetLoader& loader, SplitAlphaRawImage& img, int32_t image_id, bool is_limit_break_max,
                            bool need_alpha, const DoneCallback& cb = nullptr);

// From the web; no picture after a failure.
void LoadTextureFromURL(const std::string& url, RawImageEx& image);

} // namespace LoadSupportUtility

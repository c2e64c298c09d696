/*
 * Shows a random tip of a category in one of two layouts: index 0 has a picture, index 1 has text
 * alone. Two page commands with the same name reach it through the download manager: one shows a
 * tip before the page changes, if the screen is faded out, and the other hides it when the change
 * ends. SetTips hides everything first, so the layout of an earlier tip doesn't stay beside the
 * new one.
 */
#include "shared/download/DownloadTipsScreen.h"

#include "assets/load/LoadSupportUtility.h"
#include "assets/load/SingleAssetLoader.h"
#include "core/collections/ItemAt.h"
#include "engine/math/Random.h"
#include "engine/objects/MakeTemplate.h"
#include "engine/ui/CanvasGroup.h"
#include "shared/download/DownloadManager.h"
#include "ui/Widgets.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaRawImage.h"
#include "ui/navigation/PageCommands.h"
#include "ui/root/UISystemManager.h"

COMPONENT_FIELDS(DownloadTipsScreen, go_Tips, txt_Titles, txt_DetailTexts, go_Background, img_TipsImage)

namespace {

// A page scene may show tips while it opens.
const PageCommand tipsFade("TipsFade", PageCommand::When::Before,
                           [](PageContext&, const CommandData& command, const PageData*) {
                             const std::string category = command.GetString(0);
                             const bool isCovered =
                                 UISystemManager::isValid() && UISystemManager::instance()->isFadeOut();
                             if (!isCovered || category.empty() || !DownloadManager::isValid()) return;
                             const auto tips = DownloadManager::instance()->downloadTips;
                             if (tips) tips->SetTips(category);
                           });

const PageCommand tipsEnd("TipsFade", PageCommand::When::ChangeEnd,
                          [](PageContext&, const CommandData&, const PageData*) {
                            if (!DownloadManager::isValid()) return;
                            const auto tips = DownloadManager::instance()->downloadTips;
                            if (tips) tips->Hide();
                          });

} // namespace

void DownloadTipsScreen::Needs(engine::TemplateNeeds& needs) {
  // Two of each, because SetTips uses 0 or 1 as the index into all three lists.
  needs.List(go_Tips, 2);
  needs.List(txt_Titles, 2);
  needs.List(txt_DetailTexts, 2);
}

// The loader is added with the first tip that has a picture and used again after that.
AssetLoader& DownloadTipsScreen::loader() {
  if (!loader_) loader_ = &Object().Add<SingleAssetLoader>(); // of several pictures only the last one counts
  return *loader_;
}

void DownloadTipsScreen::SetTips(std::string_view category) {
  Hide();
  const Found<DownloadTip> tip = GetRandomTipsItem(category);
  if (!tip) return;
  // An imageId of 12 takes layout 0 and is loaded below; 0 or a negative one takes layout 1 and
  // loads nothing.
  const size_t layout = tip->imageId < 1 ? 1 : 0;
  if (const auto title = ItemAt(txt_Titles, layout)) title->SetText(tip->title);
  if (const auto detail = ItemAt(txt_DetailTexts, layout)) detail->SetText(tip->description);
  if (const auto shown = ItemAt(go_Tips, layout)) shown->SetActive(true);
  Show(go_Background, true);
  const engine::SceneObject* parent = Object().Parent();
  // The parent's alpha also applies to what lies in it, so a tip under a group left at 0 would
  // stay unseen.
  if (auto* group = parent ? parent->Get<engine::CanvasGroup>() : nullptr) group->SetAlpha(1);
  if (layout == 0) LoadImage(tip->imageId);
}

void DownloadTipsScreen::LoadImage(int32_t imageId) {
  // Off until the new texture arrives, or the picture of the last tip would stand beside the new
  // text.
  img_TipsImage->SetEnabled(false);
  const auto show = [this](engine::Texture* texture, engine::Texture* alpha) {
    img_TipsImage->SetTexture(texture);
    img_TipsImage->SetAlphaTexture(alpha);
    img_TipsImage->SetEnabled(true);
  };
  LoadSupportUtility::LoadTexture(loader(), LoadSupportUtility::GetTipsAssetPath(imageId), AssetLoadFlag::LoadAllAssets,
                                  {this, show});
}

void DownloadTipsScreen::Hide() {
  for (const auto& layout : go_Tips) {
    Show(layout, false);
  }
  Show(go_Background, false);
}

Found<DownloadTip> DownloadTipsScreen::GetRandomTipsItem(std::string_view category) {
  const auto table = DownloadTipsContainer::instance();
  const auto group = table ? table->Get(category) : nullptr;
  // An unknown category and an empty one both end here, before an index is drawn from a list
  // without entries.
  if (!group || group->container.items.empty()) return nullptr;
  const std::vector<DownloadTip>& tips = group->container.items;
  // The result points into the table's own list and isn't a copy, so it mustn't be kept longer
  // than the table.
  return &tips[size_t(engine::Random::instance().Int(0, int32_t(tips.size())))];
}

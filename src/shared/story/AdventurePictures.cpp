#include <algorithm>

#include "assets/load/SingleAssetLoader.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Text.h"
#include "shared/icons/CardFullImage.h"
#include "shared/icons/ItemIcon.h"
#include "shared/icons/WidgetPictures.h"
#include "shared/story/AdventureModal.h"
#include "shared/story/AdventureTop.h"
#include "ui/Widgets.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/images/SplitAlphaRawImage.h"
#include "ui/root/UIManager.h"

// What scripts show besides people and their words: choices, items, faces, cards, tips. Of two pictures for one place
// the last one asked for is shown; one that is hidden while it loads stays hidden.

using engine::RectTransform;

namespace {

void HidePicture(const engine::Ref<engine::Component>& image) {
  if (!image) return;
  image->Object().GetOrAdd<SingleAssetLoader>().CancelLoad();
  Hide(image);
}

} // namespace

// The text of a choice lies on its button.
void AdventureTop::SetChoices(const std::vector<std::string>& choices,
                              const engine::Callback<void(int32_t)>& on_select) {
  const std::array labels{txt_ChoiceA, txt_ChoiceB, txt_ChoiceC};
  const bool isAny = std::ranges::any_of(choices, [](const std::string& text) { return !text.empty(); });
  if (!isAny || choices.size() > labels.size()) return on_select(0);
  Show(go_ChoicesTop);
  onChoiceSelect_ = on_select;
  for (size_t i = 0; i < labels.size(); i++) {
    if (!labels[i]) continue;
    const bool isThere = i < choices.size() && !choices[i].empty();
    labels[i]->Object().Parent()->SetActive(isThere);
    if (isThere) labels[i]->SetText(choices[i]);
  }
}

bool AdventureTop::Choose(PageEvent& ev) {
  Hide(go_ChoicesTop);
  isTapped_ = false; // a touch beside the answers is not for the next line
  std::exchange(onChoiceSelect_, {})(ev.id);
  return false;
}

// Items and faces

void AdventureTop::SetViewItem(int32_t item_id) {
  Show(go_ItemTop);
  cmp_ItemIcon->LoadImage(item_id);
}

engine::Task<> AdventureTop::DoViewItem() {
  co_await DoWaitTapOrTime();
  Hide(go_ItemTop);
}

// The face of who speaks without standing there; below 0 for nobody, 0 for the player.
void AdventureTop::SetCardImage(int32_t image_id, int32_t log_image_id) {
  faceImage_ = image_id;
  logImage_ = log_image_id;
  HidePicture(img_CharaImage);
  Show(go_CharaImageTop, image_id >= 0);
  if (image_id >= 0) ShowPicture(img_CharaImage, LoadSupportUtility::GetAdventureFaceImageAssetPath(image_id));
}

// Tips and free pictures

// One stays until the next has come.
void AdventureTop::SetTipsImage(int32_t tips_id, bool is_show_bg) {
  if (tips_id < 1) {
    HidePicture(img_TipsImage);
    return Hide(go_TutorialGrayScale);
  }
  ShowPicture(img_TipsImage, LoadSupportUtility::GetTipsAssetPath(tips_id),
              {this, [this, is_show_bg] { Show(go_TutorialGrayScale, is_show_bg); }});
}

engine::Task<> AdventureTop::DoWaitTapImage() {
  return DoWaitTapOrTime();
}

void AdventureTop::SetTipsSize(const engine::Vector2& size) {
  img_TipsImage->Get<RectTransform>()->SetSizeDelta(size);
}

void AdventureTop::SetTipsPos(const engine::Vector2& pos) {
  img_TipsImage->Object().SetLocalPosition({pos, 0});
}

void AdventureTop::SetTipsImageParent(int32_t target) {
  SetLayer(img_TipsImage, target);
}

void AdventureTop::SetSpriteImage(const AssetPath& asset_path) {
  if (asset_path.isEmpty()) return HidePicture(img_SpriteImage);
  ShowPicture(
      img_SpriteImage, asset_path,
      {this, [this] { img_SpriteImage->Get<RectTransform>()->SetSizeDelta(img_SpriteImage->GetSprite()->Size()); }});
}

void AdventureTop::SetSpriteImageParent(int32_t target) {
  SetLayer(img_SpriteImage, target);
}

void AdventureTop::SetLayer(const engine::Ref<engine::Component>& image, int32_t target) {
  const engine::Ref<engine::SceneObject> layer = target == 1 ? go_ImageTop : target == 0 ? go_BackImageTop : nullptr;
  if (image && layer) image->Object().SetParent(layer.Get(), engine::KeepPlacement::Local);
}

// Whole cards

void AdventureTop::SetCardFullImage(int32_t image_id, bool is_limit_break_max, bool is_show_effect,
                                    const engine::Callback<void()>& on_load) {
  if (image_id == 0) {
    Hide(go_CardFullImageTop);
    cmp_CardFullImage->Initialize(); // one that is still on its way doesn't show
    return on_load();
  }
  cmp_CardFullImage->Set(image_id, is_limit_break_max, is_show_effect, false, "");
  cmp_CardFullImage->Load({this, [this, on_load] {
                             Show(go_CardFullImageTop);
                             on_load();
                           }});
}

// Where the dark around buttons lies

IAdventureModal* AdventureTop::GetModal() {
  return cmp_ModalTop.Get();
}

void AdventureTop::SetPriorityModal(int32_t target) {
  engine::SceneObject& modal = cmp_ModalTop->Object();
  if (target == 1) modal.SetSiblingIndex(modal.Parent()->ChildCount() - 1);
  if (target == 0) modal.SetSiblingIndex(go_MessageTop->SiblingIndex());
}

void AdventureTop::SetCanvasSortID(int32_t sort_id) {
  if (sort_id == canvasSortId_) return;
  canvasSortId_ = sort_id;
  hierarchyData->canvasItem.ChangeSortID(sort_id);
}

bool AdventureTop::blockerFlag() {
  return go_Blocker->IsActiveSelf();
}

void AdventureTop::SetBlockerFlag(bool is_blocking) {
  Show(go_Blocker, is_blocking);
}

/*
 * Announces skills one at a time, each on the item whose layout fits its kind. Push plays an
 * announcement at once if nothing is playing or waiting, else it goes to the end of the queue.
 * OnFrame takes the next from the front once no item is playing. An item counts as playing as long
 * as its motion "Play" runs, and no other state is kept for that.
 */
#include "battle/screen/InGameMultiLogCutin.h"

#include <algorithm>
#include <utility>

#include "battle/screen/BattleMotions.h"
#include "battle/screen/InGameAssetLoaders.h"
#include "battle/state/InGameManager.h"
#include "engine/ui/LayoutGroup.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/text/TextEx.h"

COMPONENT_FIELDS(InGameMultiLogCutinItem, go_CharaBattle, img_CharaBattleImage, go_CharaAssist, img_CharaAssistImage,
                 txt_Message, cmp_LayoutGroup, isTensionLayout, isFestivalLayout)
COMPONENT_FIELDS(InGameMultiLogCutin, cmp_Items)

void InGameMultiLogCutinItem::Play(const std::string& text, Card battle, Card assist, InGameAssetLoaders& loaders) {
  Object().SetActive(true);
  Show(go_CharaBattle, battle.isValid());
  Show(go_CharaAssist, assist.isValid());
  if (battle.isValid()) loaders.LoadCardFaceIcon(battle, loaders.Into(img_CharaBattleImage));
  if (assist.isValid()) loaders.LoadCardFaceIcon(assist, loaders.Into(img_CharaAssistImage));
  SetText(txt_Message, text);
  const bool hasFace = battle.isValid() || assist.isValid();
  // The text stands beside the faces where there are any, and in the middle where it is alone.
  cmp_LayoutGroup->SetChildAlignment(hasFace ? engine::TextAnchor::MiddleLeft : engine::TextAnchor::MiddleCenter);
  BattleMotions::Play(BattleMotions::Find(&Object(), "Play"));
}

bool InGameMultiLogCutinItem::isPlaying() const {
  return BattleMotions::IsPlaying(BattleMotions::Find(&Object(), "Play"));
}

void InGameMultiLogCutin::Initialize(InGameManager& battle) {
  manager_ = &battle;
  queue_.clear();
  Object().SetActive(false);
  for (const auto& item : cmp_Items) Hide(item);
}

void InGameMultiLogCutin::Push(CutinDesc cutin) {
  if (!manager_) return;
  Object().SetActive(true);
  // A waiting queue counts as playing too. Otherwise an announcement pushed after an item has
  // ended, but before the next OnFrame, would overtake those that wait.
  if (isPlaying()) return queue_.push_back(std::move(cutin));
  Play(cutin);
}

bool InGameMultiLogCutin::isPlaying() const {
  return !queue_.empty() || IsPlayingItem();
}

bool InGameMultiLogCutin::IsPlayingItem() const {
  return std::ranges::any_of(cmp_Items, [](const auto& item) { return item && item->isPlaying(); });
}

void InGameMultiLogCutin::Play(const CutinDesc& cutin) {
  // Both flags have to match. Without such an item the announcement is dropped, and the queue goes
  // on with the next frame.
  const auto item = std::ranges::find_if(cmp_Items, [&](const auto& one) {
    return one && one->isTensionLayout == cutin.isTension && one->isFestivalLayout == cutin.isFestival;
  });
  if (item != cmp_Items.end()) {
    (*item)->Play(cutin.logText, cutin.battle, cutin.assist, InGameAssetLoaders::Of(*manager_));
  }
}

void InGameMultiLogCutin::OnFrame() {
  if (queue_.empty() || IsPlayingItem() || !manager_) return;
  Play(queue_.front());
  queue_.pop_front();
}

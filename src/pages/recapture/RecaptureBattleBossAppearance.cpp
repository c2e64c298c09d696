/*
 * Plays the entrance of a boss as one coroutine: it finds the boss and its place, covers the map,
 * loads two pictures, runs the motion and waits to be closed. OnReceive only sets isClosed_, which
 * Play watches. Objects held in Play's frame undo the covering when it ends.
 */
#include "pages/recapture/RecaptureBattleBossAppearance.h"

#include "assets/load/AssetLoader.h"
#include "data/tables/CardTables.h"
#include "data/tables/RecaptureTables.h"
#include "engine/tasks/Answer.h"
#include "engine/ui/graphics/Text.h"
#include "game/recapture/RecaptureBattleInfoEx.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "records/methods/RecaptureBattle.h"
#include "shared/icons/WidgetPictures.h"
#include "shared/menus/MenuBars.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaRawImage.h"
#include "ui/tweens/PlayToEnd.h"
#include "ui/tweens/TweenGroup.h"

COMPONENT_FIELDS(RecaptureBattleBossAppearance, root, blocker, ui, txt_Name, go_DifficultLabel, charaImageSilhouette,
                 charaImageColor)

engine::Task<> RecaptureBattleBossAppearance::Play(std::shared_ptr<const proto::RecaptureBattleLocationInfo> location) {
  const auto top = RecaptureBattleManager::instance()->topData;
  const proto::EnemyInfo* boss = location ? RecaptureBattleLocationInfoEx::GetBoss(*location) : nullptr;
  const auto place = !boss || !top ? nullptr
                                   : RecaptureBattleMapObjectContainerEx::Get(
                                         RecaptureBattleMapObjectContainer::instance(),
                                         top->recapture_battle.map_layoutid, location->location_base.number);
  // Leaves before anything is shown if the location, its boss, the top data or the map object is
  // missing.
  if (!place) co_return;
  const auto card = BattleCardContainer::Find(boss->battle_cardid);
  SetText(txt_Name, card ? BattleCardContainerEx::shortName(*card) : boss->name);
  // param2 counts from 1, so a value of 2 shows the label at index 1.
  for (size_t i = 0; i < go_DifficultLabel.size(); i++) Show(go_DifficultLabel[i], int32_t(i) + 1 == place->param2);

  // Whatever ends it, the map can be used again.
  const engine::Hold barsHidden = HideMenuBars(true), covered([parts = std::vector{root, blocker, ui}] {
    // Works on copies of the references, so the clean-up doesn't read this component's fields.
    for (const auto& part : parts) Hide(part);
  });
  // Clears what an earlier run left behind; otherwise the wait at the end would be over at once.
  isClosed_ = false;
  // Comes before the loads, while root waits until both have answered.
  Show(blocker);
  co_await LoadPicture(charaImageSilhouette, boss->imageid);
  co_await LoadPicture(charaImageColor, boss->imageid);
  Show(root);
  co_await PlayToEnd(TweenGroup::Find(root.Get(), "Play"));
  Show(ui);
  // Without ui OnReceive can't set isClosed_, so a missing one ends the wait too.
  co_await engine::Until([this] { return isClosed_ || !ui; });
}

// Without a picture the boss still has a name.
engine::Task<> RecaptureBattleBossAppearance::LoadPicture(engine::Ref<SplitAlphaRawImage> image, int32_t imageid) {
  if (!image) co_return;
  const engine::Answer<bool> shown;
  LoadSupportUtility::LoadCardCutinWithAlpha(image->Object().GetOrAdd<AssetLoader>(), *image, imageid, false, true,
                                             {this, shown.Closer()});
  // The answer itself isn't looked at; the motion goes on whether it is true or false.
  co_await shown;
}

// Its motion can't be skipped.
void RecaptureBattleBossAppearance::OnReceive(PageEvent&) {
  if (ui && ui->IsActive()) isClosed_ = true;
}

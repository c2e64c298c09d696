/*
 * Shows the tail of the current room's stamp log in a list that folds, reading the room anew for
 * each row instead of keeping a copy. Initialize binds the rows and folds the list. After a stamp
 * is added, UpdateLogList must first note what the player was looking at, then refresh the rows,
 * and only then decide whether to scroll. The list's OnInitialized callback carries a pending
 * scroll and also serves as the sign that one is pending.
 */
#include "shared/quests/StampLog.h"

#include <algorithm>

#include "engine/ui/graphics/Text.h"
#include "shared/icons/PlayerFace.h"
#include "shared/quests/StampIcon.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/text/WrittenText.h"
#include "ui/tweens/SimpleTween.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(StampLogUnit, cmp_StampIcon, img_Background, img_NameBG, img_PlayerIcon, txt_Name)
COMPONENT_FIELDS(StampLog, btn_ToggleButton, lst_List, logMax, heightMin, heightCache)

namespace {

// Keeps its own opacity.
void Tint(const engine::Ref<SplitAlphaImage>& image, engine::Color color) {
  if (!image) return;
  color.a = image->GetColor().a;
  image->SetColor(color);
}

} // namespace

// Rows

void StampLogUnit::Setup(const StampRoom& room, const StampRoom::StampLog& log) {
  cmp_StampIcon->Initialize(log.stampid);
  cmp_StampIcon->SetTouchEnabled(false);
  const StampRoom::StampUser sender = room.SenderOf(log.userid);
  SetWritten(txt_Name, sender.name);
  Tint(img_Background, sender.color);
  Tint(img_NameBG, sender.color);
  ShowCompanionFace(img_PlayerIcon, sender.profileCardId);
}

// Own stamps and those of others have separate layouts in the same row. Both are switched each
// time, since a reused row may have shown the other one.
void StampLogListItem::Setup(const StampRoom& room, const StampRoom::StampLog& log) {
  const bool isSelf = log.userid == room.OwnUserId();
  cmp_Self->Object().SetActive(isSelf);
  cmp_Teammate->Object().SetActive(!isSelf);
  (isSelf ? cmp_Self : cmp_Teammate)->Setup(room, log);
}

void StampLogListItem::SetupEmpty() {
  cmp_Self->Object().SetActive(false);
  cmp_Teammate->Object().SetActive(false);
}

// The list

void StampLog::Initialize() {
  FillList<StampLogListItem>(lst_List, ShownCount(), this,
                             [this](StampLogListItem& row, int index) { ShowRow(row, index); });
  // The height is measured before SetOpened folds the list, or the folded height would be kept as
  // the open one. A value already set is left alone.
  if (const auto* rectangle = Get<engine::RectTransform>(); rectangle && heightCache == 0) {
    heightCache = rectangle->Size().y;
  }
  SetOpened(false, 0);
  toggled_ = btn_ToggleButton->onClick.Connect({this, &StampLog::PlayToggle});
}

int StampLog::ShownCount() const {
  const StampRoom* room = StampRoom::Current();
  return room ? std::min(int(room->stampLog.size()), logMax) : 0;
}

void StampLog::ShowRow(StampLogListItem& row, int index) const {
  const StampRoom* room = StampRoom::Current();
  if (!room || index < 0 || index >= ShownCount()) return row.SetupEmpty();
  // Rows count from the oldest one shown: with 50 stamps and 30 rows, row 0 is entry 20 and row 29
  // is entry 49.
  row.Setup(*room, room->stampLog[room->stampLog.size() - size_t(ShownCount() - index)]);
}

void StampLog::UpdateLogList() {
  // The old count and the visible rows have to be read before the update below changes them.
  const int before = lst_List->settings.itemCount;
  const auto& rows = lst_List->GetItemList();
  const bool isClosed = !lst_List->Object().IsActive(); // whoever opens it sees the newest ones
  const bool isWaiting = bool(lst_List->OnInitialized); // to scroll to the one before
  const bool isFull = before == logMax && !isWaiting;   // each row shows the next one
  // The player follows the newest when the last of the old rows is active. A folded list, an empty
  // one or a scroll still pending counts as following too.
  const bool seesNewest = isClosed || isWaiting || before == 0 || std::ranges::any_of(rows, [&](const auto& row) {
                            return row && row->nowIndex == before - 1 && row->Object().IsActive();
                          });
  DynamicListEx::Update(*lst_List, ShownCount());
  OnPopOrOutPlayer();
  if (!seesNewest) return;
  lst_List->OnInitialized = {this, &StampLog::ScrollToNewest};
  if (!isFull) return; // its rows are still to come
  // At the limit the count stays 30, and the stamp that was in row 29 is now in row 28. The list
  // is put there first, and the callback is then called by hand to go on to row 29.
  lst_List->FocusIndexTail(before - 2, true);
  lst_List->OnInitialized();
}

void StampLog::ScrollToNewest() {
  // Cleared so that the next update doesn't take this scroll for one still pending.
  lst_List->OnInitialized = nullptr;
  const bool isOnItsWay = lst_List->isMove(); // to the one before: it wouldn't turn
  // The count is read now and not when the scroll was asked for, so stamps that came in between
  // are included.
  lst_List->FocusIndexTail(ShownCount() - 1, isOnItsWay);
}

void StampLog::OnPopOrOutPlayer() {
  lst_List->UpdateAllItem(true); // also below a closed palette: nothing binds them when it opens
}

void StampLog::PlayToggle() {
  SetOpened(!isOpened_, 0.2f);
}

void StampLog::SetOpened(bool isOpened, float seconds) {
  isOpened_ = isOpened;
  auto* rectangle = Get<engine::RectTransform>();
  if (!rectangle) return;
  const float height = isOpened ? heightCache : heightMin;
  // No time means at once, as Initialize needs. Otherwise the tween starts from the present
  // height, so a toggle halfway turns back from there.
  if (seconds <= 0) return rectangle->SetSize(engine::AxisY, height);
  SimpleTween::Play(SimpleTween::Type::RectTransformSizeY, rectangle, rectangle->Size().y, height, seconds);
}

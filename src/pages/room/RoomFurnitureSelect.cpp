/*
 * Lets the player fill the places of the office and set which pieces may come by chance.
 * OnInitialize copies the player's pieces into one list for each tab; the flags are edited in
 * these copies, while the places are edited in RoomFurnitureSelectGroup. The list shows the
 * commands of the current mode first and the pieces of the open tab after them, and a touch brings
 * back the row's index, which PieceAt turns into a piece. Saving compares the edits with what is
 * known and sends the difference, and leaving with a difference asks first.
 */
#include "pages/room/RoomFurnitureSelect.h"

#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/OfficeTables.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/items/ItemSimpleDetail.h"
#include "game/room/RoomManager.h"
#include "game/session/GameManager.h"
#include "pages/room/RoomFurnitureSelectGroup.h"
#include "shared/icons/Icon.h"
#include "shared/icons/IconPartsNum.h"
#include "shared/icons/ItemIcon.h"
#include "ui/Widgets.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/LongDownableButton.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(RoomFurnitureSelect, lst_FurnitureList, cmp_RoomFurnitureSelectGroup, swt_EditMode,
                 go_ChangeRandomMode, btn_EditButton, swt_EditFurnitureTab)
COMPONENT_FIELDS(RoomFurnitureSelectListItem, cmp_FurnitureIcon, go_Selected, swt_SetPos, btn, txt_Name, go_Random,
                 go_Remove, go_Base, go_RandomAllON, go_RandomAllOFf, go_RandomOff)

// Its life

OfficeRoomFurnitureType RoomFurnitureSelect::GetSetOfficeFurnitureType(DrawOfficeFurnitureType tab) {
  using enum OfficeRoomFurnitureType;
  constexpr OfficeRoomFurnitureType types[] = {Main, Ornament, WallHanging, Poster};
  // A negative tab turns into a huge size_t and so ends at Main too, like one past the end.
  return size_t(tab) < std::size(types) ? types[size_t(tab)] : Main;
}

engine::Task<> RoomFurnitureSelect::OnInitialize(PageEvent&) {
  stays_ = GameManager::KeepFromHome();
  for (const auto& piece : DiffResultDataManagerGen::Current().user_office_furniture()) {
    const auto row = OfficeRoomFurnitureContainer::Find(piece->furnitureid);
    // A piece without a row in the table gets into no tab, so it is neither listed nor sent.
    for (size_t tab = 0; row && tab < pieces_.size(); tab++) {
      if (GetSetOfficeFurnitureType(DrawOfficeFurnitureType(tab)) != row->furnitureType) continue;
      pieces_[tab].push_back({SetOfficeFurnitureType::Defalute, *piece});
    }
  }
  // The group has to load its slots before ShowTab, since the rows ask it where each piece stands.
  cmp_RoomFurnitureSelectGroup->Initialize(GetSetOfficeFurnitureType(tabType_));
  ShowMode(EditMode::Defalute);
  ShowTab();
  return {};
}

// The list

const RoomFurnitureSelect::Elements& RoomFurnitureSelect::Commands() const {
  // The places' commands never change and are shared, while randomAll_ belongs to the page because
  // its isRandom turns over. As there are two commands in one mode and one in the other, the same
  // piece has another index in each: the first is at 2 when placing and at 1 in the random
  // setting.
  static const Elements places{{SetOfficeFurnitureType::Remove, {}}, {SetOfficeFurnitureType::Random, {}}};
  return editMode_ == EditMode::Defalute ? places : randomAll_;
}

// Where only some are in, it goes on offering what it did.
void RoomFurnitureSelect::UpdateRandomAll() {
  const auto isIn = [](const SetOfficeFurnitureInfo& piece) { return piece.info.placement == 1; };
  const auto in = size_t(std::ranges::count_if(Pieces(), isIn));
  // Of 5 pieces, 5 in gives true and 0 gives false, while 3 leaves the flag alone. A tab without
  // pieces counts as none in.
  if (in == 0 || in == Pieces().size()) randomAll_[0].isRandom = in > 0;
}

const RoomFurnitureSelect::SetOfficeFurnitureInfo* RoomFurnitureSelect::GetOfficeFurnitureInfo(int32_t index) const {
  const Elements& commands = Commands();
  const auto at = size_t(index);
  if (at < commands.size()) return &commands[at];
  // An index below 0 wraps to a huge number and fails both bounds, so it gives null, as one past
  // the last piece does.
  return at - commands.size() < Pieces().size() ? &Pieces()[at - commands.size()] : nullptr;
}

RoomFurnitureSelect::SetOfficeFurnitureInfo* RoomFurnitureSelect::PieceAt(int32_t index) {
  // For a command the subtraction wraps round: index 0 less 2 commands is far above any size, so
  // the result is null. Handlers can rely on getting a piece or nothing.
  const size_t piece = size_t(index) - Commands().size();
  return piece < Pieces().size() ? &Pieces()[piece] : nullptr;
}

void RoomFurnitureSelect::ShowTab() {
  // Must come before the list is filled, as the command's cell reads the flag set here.
  if (editMode_ == EditMode::RandomSetting) UpdateRandomAll();
  swt_EditFurnitureTab->SetActiveSwitcherIndex(int32_t(tabType_));
  FillList<RoomFurnitureSelectListItem>(lst_FurnitureList, int32_t(Commands().size() + Pieces().size()), this,
                                        [this](auto& cell, int index) { cell.Show(*this, index); });
}

void RoomFurnitureSelect::ShowMode(EditMode mode) {
  // Only the mode and what hangs on it change here. The list still has the rows of the old mode,
  // with other indexes, until the caller goes on to ShowTab.
  editMode_ = mode;
  const bool isPlacing = mode == EditMode::Defalute;
  swt_EditMode->SetCurrentIndex(int32_t(mode));
  Show(go_ChangeRandomMode, isPlacing);
  btn_EditButton->clickEventName = isPlacing ? "SetRoomFurniture" : "SetRandomFurniture";
}

void RoomFurnitureSelect::ShowRows() {
  // Draws the same rows again without filling the list anew, which is enough as long as the number
  // of commands and pieces stays the same.
  lst_FurnitureList->StopMovement();
  lst_FurnitureList->UpdateAllItem();
}

// What the player does

bool RoomFurnitureSelect::OnEvent(PageEvent& ev) {
  using Furnish = RoomFurnitureSelect;
  static const PageActions<Furnish> actions{{"ChangeEditFurnitureTab", &Furnish::ChangeTab},
                                            {"ChangeEditFurnitureSelect", &Furnish::ChooseSlot},
                                            {"SelectFurniture", &Furnish::PutPiece},
                                            {"RemoveFurniture", &Furnish::PutNothing},
                                            {"RandomFurniture", &Furnish::PutByChance},
                                            {"SelectFurnitureDetail", &Furnish::OpenDetail},
                                            {"RandomSetting", &Furnish::OpenRandomSetting},
                                            {"SelectRandomON", &Furnish::SetFlag},
                                            {"SelectRandomOFF", &Furnish::SetFlag},
                                            {"SelectAllRandomON", &Furnish::SetAllFlags},
                                            {"SelectAllRandomOFF", &Furnish::SetAllFlags},
                                            {"SetRoomFurniture", &Furnish::SendPlaces},
                                            {"SetRandomFurniture", &Furnish::SendFlags},
                                            {"Cancel", &Furnish::GoBack},
                                            {"[BACK]", &Furnish::GoBack},
                                            {"BACK_KEY", &Furnish::GoBack}};
  // When the actions give false, Page::OnEvent gets the event as well, so what a handler returns
  // can matter beyond this page.
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

// Posters have no places of the player's choice.
bool RoomFurnitureSelect::ChangeTab(PageEvent& ev) {
  // The group has slots for the first three tabs only. With a fourth it would keep the slots of
  // the kind before, under a list of other pieces. The cast turns away negative ids as well.
  if (size_t(ev.id) >= size_t(DrawOfficeFurnitureType::Poster)) return true;
  tabType_ = DrawOfficeFurnitureType(ev.id);
  // The group changes its kind first, because PlaceOf, which the rows ask in ShowTab, looks only
  // at the selected kind.
  cmp_RoomFurnitureSelectGroup->SetSelectType(GetSetOfficeFurnitureType(tabType_));
  ShowTab();
  return false;
}

bool RoomFurnitureSelect::ChooseSlot(PageEvent& ev) {
  cmp_RoomFurnitureSelectGroup->ChangeEditFurnitureSelect(ev.id);
  return false;
}

bool RoomFurnitureSelect::PutPiece(PageEvent& ev) {
  const SetOfficeFurnitureInfo* piece = PieceAt(ev.id);
  if (!piece) return true;
  cmp_RoomFurnitureSelectGroup->ChangeFurniture(piece->info.uniqid);
  ShowRows();
  // Goes on to the next empty slot, so that several pieces can be put one after another without
  // choosing slots between them.
  cmp_RoomFurnitureSelectGroup->FocusSlot();
  return false;
}

bool RoomFurnitureSelect::PutNothing(PageEvent&) {
  // There is no FocusSlot after this: the slot just emptied stays selected, ready for another
  // piece.
  cmp_RoomFurnitureSelectGroup->RemoveEditFurnitureSelect();
  ShowRows();
  return false;
}

bool RoomFurnitureSelect::PutByChance(PageEvent&) {
  cmp_RoomFurnitureSelectGroup->RandomEditFurnitureSelect();
  ShowRows();
  cmp_RoomFurnitureSelectGroup->FocusSlot();
  return false;
}

void RoomFurnitureSelect::OpenDetail(PageEvent& ev) {
  const SetOfficeFurnitureInfo* piece = PieceAt(ev.id);
  if (piece) Open(ItemSimpleDetail{{.type = RewardType::OfficeFurniture, .id = piece->info.furnitureid}}, ev.sender);
}

// By chance

bool RoomFurnitureSelect::OpenRandomSetting(PageEvent&) {
  ShowMode(EditMode::RandomSetting);
  ShowTab();
  return false;
}

bool RoomFurnitureSelect::SetFlag(PageEvent& ev) {
  // The event's name tells the new value rather than a turn of the old one, so the same event
  // twice does no harm. It is stored as 1 or 0 in the page's copy. The command for all isn't
  // worked out again until ShowTab.
  if (SetOfficeFurnitureInfo* piece = PieceAt(ev.id)) piece->info.placement = ev.name == "SelectRandomON";
  ShowRows();
  return false;
}

bool RoomFurnitureSelect::SetAllFlags(PageEvent& ev) {
  randomAll_[0].isRandom = ev.name == "SelectAllRandomON";
  // Reaches the pieces of the open tab only. The command's own flag is set along with them, so its
  // cell then offers the opposite.
  for (SetOfficeFurnitureInfo& piece : Pieces()) piece.info.placement = randomAll_[0].isRandom;
  ShowRows();
  return false;
}

std::vector<proto::OfficeRoomPlacementFurnitureInfo> RoomFurnitureSelect::ChangedFlags() const {
  std::vector<proto::OfficeRoomPlacementFurnitureInfo> changed;
  // Goes through every tab, not just the open one, since edits stay in pieces_ when the tab
  // changes.
  for (const Elements& pieces : pieces_) {
    for (const SetOfficeFurnitureInfo& piece : pieces) {
      const auto known = DiffResultDataManagerGen::Current().user_office_furniture().Find(piece.info.uniqid);
      // The page's copy is held against the current record, so a flag turned on and off again
      // counts as unchanged. A piece that is no longer known is left out.
      const bool isChanged = known && known->placement != piece.info.placement;
      if (isChanged) changed.push_back({piece.info.uniqid, piece.info.placement});
    }
  }
  // Makes the order depend on the ids alone and not on the tabs.
  std::ranges::sort(changed, {}, &proto::OfficeRoomPlacementFurnitureInfo::furniteure_uniqid);
  return changed;
}

// Saving

bool RoomFurnitureSelect::SendPlaces(PageEvent&) {
  // Without a difference nothing is sent. The new slots become the saved ones only in the
  // callback, so after a refusal they still count as changed and can be sent again.
  if (!cmp_RoomFurnitureSelectGroup->CheckUpdateSetFurniture()) return false;
  RoomManager::Get().UpdateOfficeRoomPlacementFurniture(
      cmp_RoomFurnitureSelectGroup->Changed(), {this, [this](auto) { cmp_RoomFurnitureSelectGroup->TakeAsSaved(); }},
      {this, &RoomFurnitureSelect::OnRefused});
  return false;
}

bool RoomFurnitureSelect::SendFlags(PageEvent&) {
  const auto changed = ChangedFlags();
  if (changed.empty()) return false;
  // No callback marks the flags as saved: ChangedFlags goes on finding them until the current
  // records hold the same values.
  RoomManager::Get().UpdateOfficeRoomFurnitureRandomSetting(changed, {}, {this, &RoomFurnitureSelect::OnRefused});
  return false;
}

void RoomFurnitureSelect::OnRefused(int64_t code, const std::string& text) {
  const RoomManager& room = RoomManager::Get();
  // During maintenance its own message takes the place of the server's code and text.
  room.isMaintenance ? room.DrawMaintenanceMessage() : CommonWarningCallback(code, text);
}

// Back from the pieces by chance, then from the page.
bool RoomFurnitureSelect::GoBack(PageEvent& ev) {
  // The flags stay in pieces_ and are not sent by this, so they still count as changed when the
  // player leaves the page.
  if (editMode_ == EditMode::RandomSetting) {
    ShowMode(EditMode::Defalute);
    ShowTab();
    return true;
  }
  if (ev.name == "[BACK]") return false;
  // "Cancel" and "BACK_KEY" become "[BACK]", which comes through here again and is then left to
  // Page::OnEvent by the false above.
  PostEvent("[BACK]");
  return true;
}

// What would be lost is asked about first.
engine::Task<> RoomFurnitureSelect::OnQueryFinal(PageEvent&) {
  const bool isChanged = cmp_RoomFurnitureSelectGroup->CheckUpdateSetFurniture() || !ChangedFlags().empty();
  // Once the player has agreed, isDiscarded_ keeps a further query from asking the same question
  // again.
  if (isChanged && !isDiscarded_) held_.Hold(*this, {this, &RoomFurnitureSelect::AskToDiscard});
  return {};
}

void RoomFurnitureSelect::AskToDiscard() {
  PageManager::instance()->OpenSystemYesNo(Words("room_furniture_discard", 1), {this, [this](bool isYes) {
                                                                                  // With no, the held change doesn't go on and the
                                                                                  // edits remain, and the next try to leave asks
                                                                                  // again.
                                                                                  isDiscarded_ = isYes;
                                                                                  if (isYes) held_.GoOn();
                                                                                }});
}

// A cell

void RoomFurnitureSelectListItem::SetTouch(const std::string& event, const std::string& longEvent) {
  if (!btn) return;
  btn->clickEventName = event;
  btn->longDownEventName = longEvent;
  // Both touches carry the index in the list, commands included, which is what PieceAt expects. It
  // is no furniture id.
  btn->clickEventID = btn->longDownEventID = nowIndex;
}

// Inside this class Show means this method, so the free function that switches objects needs the
// :: before it. The two objects for all show what a touch will do, not what is: with isRandom true
// the one for OFF is seen.
void RoomFurnitureSelectListItem::Show(const RoomFurnitureSelect& page, int index) {
  const auto* element = page.GetOfficeFurnitureInfo(index);
  if (!element) return;
  using enum RoomFurnitureSelect::SetOfficeFurnitureType;
  ::Show(go_Base, element->type == Defalute);
  ::Show(go_Remove, element->type == Remove);
  ::Show(go_Random, element->type == Random);
  ::Show(go_RandomAllON, element->type == RandomAll && !element->isRandom);
  ::Show(go_RandomAllOFf, element->type == RandomAll && element->isRandom);
  // Only ShowPiece turns these two on, so they are cleared first and a mark from an earlier piece
  // can't stay on a command.
  Hide(go_Selected);
  Hide(go_RandomOff);
  switch (element->type) {
    case Defalute:
      return ShowPiece(page, element->info);
    case Remove:
      return SetTouch("RemoveFurniture", "");
    case Random:
      return SetTouch("RandomFurniture", "");
    case RandomAll:
      return SetTouch(element->isRandom ? "SelectAllRandomOFF" : "SelectAllRandomON", "");
  }
}

void RoomFurnitureSelectListItem::ShowPiece(const RoomFurnitureSelect& page,
                                            const proto::UserOfficeFurnitureInfo& piece) {
  const auto row = OfficeRoomFurnitureContainer::Find(piece.furnitureid);
  SetText(txt_Name, row ? row->name : "");
  cmp_FurnitureIcon->ShowItemIcon(piece.furnitureid, RewardType::OfficeFurniture, 0, 0, nullptr);
  const Icon& icon = cmp_FurnitureIcon->icon();
  if (icon.num) icon.num->SetVisble(false);
  // In this mode a touch offers the opposite of the present flag: placement 1 sends
  // "SelectRandomOFF". The return comes before the slot is looked up, so no piece is marked as
  // placed here.
  if (page.GetNowEditMode() == RoomFurnitureSelect::EditMode::RandomSetting) {
    ::Show(go_RandomOff, piece.placement == 0);
    return SetTouch(piece.placement == 1 ? "SelectRandomOFF" : "SelectRandomON", "SelectFurnitureDetail");
  }
  const auto place = page.cmp_RoomFurnitureSelectGroup->PlaceOf(piece.uniqid);
  ::Show(go_Selected, place.has_value());
  // The switcher takes the slot's index, from 0, and is left alone for a piece that stands
  // nowhere.
  if (place) swt_SetPos->SetCurrentIndex(*place);
  SetTouch("SelectFurniture", "SelectFurnitureDetail");
}

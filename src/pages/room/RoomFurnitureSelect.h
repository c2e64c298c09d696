#pragma once

#include <array>
#include <vector>

#include "engine/base/Hold.h"
#include "records/enums/OfficeWork.h"
#include "records/player/Items.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/HeldChange.h"
#include "ui/navigation/Page.h"

class ItemIcon;
class RoomFurnitureSelectGroup;

// Furnishes the office: chooses what stands in each place, and which pieces may stand by chance where the player left
// that open. Both are sent when the player agrees, and only what has changed.
class RoomFurnitureSelect : public Page {
 public:
  enum class EditMode : int32_t { Defalute, RandomSetting };
  enum class DrawOfficeFurnitureType : int32_t { Main, Ornament, WallHanging, Poster };
  enum class SetOfficeFurnitureType : int32_t { Defalute, Remove, Random, RandomAll };

  // A cell of the list: a piece, or a command.
  struct SetOfficeFurnitureInfo {
    SetOfficeFurnitureType type{};
    proto::UserOfficeFurnitureInfo info; // the player's own stays as the server told it
    bool isRandom = true;                // of RandomAll: all are in
  };

  engine::Ref<DynamicList> lst_FurnitureList;
  engine::Ref<RoomFurnitureSelectGroup> cmp_RoomFurnitureSelectGroup;
  engine::Ref<Switcher> swt_EditMode;
  engine::Ref<engine::SceneObject> go_ChangeRandomMode;
  engine::Ref<ButtonEx> btn_EditButton;
  engine::Ref<SwitcherGroup> swt_EditFurnitureTab;

  // For the rows.
  const SetOfficeFurnitureInfo* GetOfficeFurnitureInfo(int32_t index) const;
  EditMode GetNowEditMode() const { return editMode_; }

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  engine::Task<> OnQueryFinal(PageEvent& ev) override;
  BackKey OnBackKey() override { return BackKey::OwnEvent; }

  COMPONENT_CLASS(RoomFurnitureSelect, Page)

 private:
  using Elements = std::vector<SetOfficeFurnitureInfo>;

  static OfficeRoomFurnitureType GetSetOfficeFurnitureType(DrawOfficeFurnitureType tab);
  const Elements& Commands() const; // before the pieces
  Elements& Pieces() { return pieces_[size_t(tabType_)]; }
  const Elements& Pieces() const { return pieces_[size_t(tabType_)]; }
  SetOfficeFurnitureInfo* PieceAt(int32_t index);

  void ShowTab();
  void UpdateRandomAll();
  void ShowMode(EditMode mode);
  void ShowRows();
  std::vector<proto::OfficeRoomPlacementFurnitureInfo> ChangedFlags() const;

  bool ChangeTab(PageEvent& ev);
  bool ChooseSlot(PageEvent& ev);
  bool PutPiece(PageEvent& ev);
  bool PutNothing(PageEvent& ev);
  bool PutByChance(PageEvent& ev);
  void OpenDetail(PageEvent& ev);
  bool OpenRandomSetting(PageEvent& ev);
  bool SetFlag(PageEvent& ev);
  bool SetAllFlags(PageEvent& ev);
  bool SendPlaces(PageEvent& ev);
  bool SendFlags(PageEvent& ev);
  bool GoBack(PageEvent& ev);
  void AskToDiscard();
  void OnRefused(int64_t code, const std::string& text);

  std::array<Elements, 4> pieces_; // by tab
  Elements randomAll_{{SetOfficeFurnitureType::RandomAll, {}}};
  EditMode editMode_{};
  HeldChange held_;
  bool isDiscarded_ = false; // the player agreed to lose what they had changed
  engine::Hold stays_;       // a new day waits until they are done
  DrawOfficeFurnitureType tabType_{};
};

class RoomFurnitureSelectListItem : public FilledListItem {
 public:
  engine::Ref<ItemIcon> cmp_FurnitureIcon;
  engine::Ref<engine::SceneObject> go_Selected;
  engine::Ref<Switcher> swt_SetPos;
  engine::Ref<LongDownableButton> btn;
  engine::Ref<engine::Text> txt_Name;
  engine::Ref<engine::SceneObject> go_Random;
  engine::Ref<engine::SceneObject> go_Remove;
  engine::Ref<engine::SceneObject> go_Base;
  engine::Ref<engine::SceneObject> go_RandomAllON;
  engine::Ref<engine::SceneObject> go_RandomAllOFf;
  engine::Ref<engine::SceneObject> go_RandomOff;

  void Show(const RoomFurnitureSelect& page, int index);

  COMPONENT_CLASS(RoomFurnitureSelectListItem, FilledListItem)

 private:
  void ShowPiece(const RoomFurnitureSelect& page, const proto::UserOfficeFurnitureInfo& piece);
  void SetTouch(const std::string& event, const std::string& longEvent);
};

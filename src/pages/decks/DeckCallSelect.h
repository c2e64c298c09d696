#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

class DeckCallSelect;
class DeckLineUp;
namespace proto {
struct UserDeckInfo;
}

// Another deck, whose line-up can be brought here or replaced by this one.
class DeckCallMember : public FilledListItem {
 public:
  engine::Ref<engine::Text> txt_TeamName;
  engine::Ref<engine::Text> txt_AllPower;
  engine::Ref<engine::Text> txt_TeamCost;
  engine::Ref<ButtonEx> btn_BaseBtn;
  engine::Ref<DeckLineUp> cmp_LineUp;
  engine::Ref<engine::SceneObject> go_Select;

  // With the index of the deck of the recapture battle that gets its cards; -1 for other decks.
  void Show(const proto::UserDeckInfo& deck, int32_t recaptureDeck, bool isSelected);

  COMPONENT_CLASS(DeckCallMember, FilledListItem)
};

// Which line-up takes the place of which: what the confirmation is opened with.
struct DeckCall {
  std::shared_ptr<proto::UserDeckInfo> source;
  std::shared_ptr<proto::UserDeckInfo> target;
};

// Chooses the other deck. Decks for some battles have no others of their kind worth calling: these call common ones.
class DeckCallSelect : public Page {
 public:
  struct GroupUIItem {
    engine::Ref<ButtonEx> button;
    engine::Ref<engine::Text> text;
    engine::Ref<engine::SceneObject> textSelect_base;
    engine::Ref<engine::Text> textSelect;
    engine::Ref<engine::SceneObject> golock;

    DESCRIBED_IN_SOURCE(GroupUIItem)
  };
  std::vector<GroupUIItem> groupUIItems;
  engine::Ref<DynamicList> lst_DeckCallMemberList;
  engine::Ref<engine::SceneObject> go_OKButtonDisable;
  engine::Ref<engine::Text> txt_Title;
  engine::Ref<engine::Text> txt_OKButton;

  std::shared_ptr<proto::UserDeckInfo> GetBaseDeckInfo(int32_t index) const;
  bool IsSelectedDeckIndex(int32_t index) const { return index == selected_; }

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(DeckCallSelect, Page)

 private:
  int32_t RecaptureDeck() const; // the index of the one that gets cards; -1 for other decks
  void SelectGroup(int32_t group);
  void ShowSelected();
  int32_t Refusal() const; // its text; 0 when the deck can be chosen

  std::shared_ptr<proto::UserDeckInfo> own_; // the deck from which the player came
  std::vector<std::shared_ptr<proto::UserDeckInfo>> decks_;
  int32_t group_ = 0;
  int32_t selected_ = 0;
};

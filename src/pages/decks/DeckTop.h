#pragma once

#include <string>

#include "engine/base/Signal.h"
#include "game/decks/DeckManager.h"
#include "game/story/IUnlockPage.h"
#include "records/enums/Battle.h"
#include "ui/navigation/Page.h"

class DeckGroupChangeMenu;
class DeckMemberList;
namespace proto {
struct UserDeckInfo;
}

// The player's decks side by side. The one in the middle is edited: its cards, its runes, its name. Pages from which
// battles start build on this one.
class DeckTop : public Page, public IUnlockPage {
 public:
  // A button and what covers it while it can't be used.
  struct ButtonUIParts {
    engine::Ref<ButtonEx> button;
    engine::Ref<engine::SceneObject> disableFrame;

    void SetUsable(bool isUsable) const;
    DESCRIBED_IN_SOURCE(ButtonUIParts)
  };

  engine::Ref<DynamicList> lst_MemberList;
  engine::Ref<ButtonEx> btn_Left; // to the next decks, where there are any
  engine::Ref<ButtonEx> btn_Right;
  engine::Ref<SwitcherGroup> swt_ListIndicator; // a mark for each deck
  engine::Ref<engine::Text> txt_EditTeamTypeName;
  // The name, and the field in which it is changed.
  engine::Ref<engine::Text> txt_DrawTeamName;
  engine::Ref<engine::InputField> txt_TeamName;
  engine::Ref<engine::SceneObject> go_NameEditIcon;
  // The group
  engine::Ref<ButtonEx> btn_ChangeGroup;
  engine::Ref<engine::Text> txt_TeamGroup;
  engine::Ref<engine::SceneObject> go_TeamGroupArrow;
  engine::Ref<DeckGroupChangeMenu> cmp_DeckGroupChangeMenu;
  // The value that cards show
  engine::Ref<ImageEx> img_ParamType;
  engine::Ref<engine::Text> txt_ParamType;
  // What the deck is worth
  engine::Ref<engine::Text> txt_TeamTotalStrength;
  engine::Ref<engine::SceneObject> go_TeamCost;
  engine::Ref<engine::Text> txt_TeamCostNum;
  engine::Ref<engine::SceneObject> go_ArenaDefenceButton;
  engine::Ref<engine::SceneObject> go_ChangeTeamButton;
  engine::Ref<engine::SceneObject> go_Regulation;
  ButtonUIParts statusDetail;
  ButtonUIParts editMenu;
  ButtonUIParts autoBuild;
  bool isResetBackGround = true; // its definition brings no picture that stands behind it
  WorkerType workerType{};       // the battle that it is for

  // Whether the deck in the middle can fight; it is the selected one then. The player is told why not.
  bool CheckDeck();
  int32_t GetMemberListIndex() const;
  int16_t GetEditDeckID() const;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  void OnPageStart() override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  engine::Task<> OnLeave(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  void Unlock(const std::string& unlockKey, const engine::Callback<void()>& cb_end) override;

  COMPONENT_CLASS(DeckTop, Page)

 protected:
  bool IsMoving() const;
  bool IsLimitedPvp() const;
  void ShowDeck(); // the edited one, anew

  virtual void SetupDeck(PageEvent& ev); // chooses whose decks these are
  virtual void SetDeckCost(const proto::UserDeckInfo& deck);
  virtual void OnMemberListValueChanged(bool isInit); // another deck may have come to the middle

 private:
  void ShowList();
  void ShowKind();
  void ShowName(const proto::UserDeckInfo& deck);
  DeckMemberList* Row() const; // the one in the middle

  void SaveName(const std::string& name);
  void CleanName(const std::string& typed);

  engine::Task<> TellWhatOpened();

  static bool KeepsToRules(const proto::UserDeckInfo& deck); // of the battle; tells the player when it doesn't
  static bool IsKept(const proto::UserDeckInfo& deck);       // tells the player when it is
  bool SelectCard(PageEvent& ev);
  bool OpenCard(int32_t place);
  bool SelectRune(PageEvent& ev);
  void OpenGroups();
  void ChangeGroup(PageEvent& ev);
  void Turn(PageEvent& ev);
  void ToDeck(PageEvent& ev);
  void ChangeParam();
  void EditName();
  bool TellLockedAssist(PageEvent& ev);
  bool OpenUnlessMoving(PageEvent& ev);
  bool BuildAutomatically(PageEvent& ev);
  bool GoBack(PageEvent& ev);

  engine::Connection scrolled_;
  engine::Connection typed_;
  engine::Connection changed_;
  bool isCleaning_ = false; // the field changes by itself
};

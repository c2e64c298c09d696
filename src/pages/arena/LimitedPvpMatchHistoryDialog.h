/*
 * Declares the dialog with the player's battles in the cup and the row that shows one of them. The
 * dialog gets the whole reply through a shared pointer and hands each row a reference to its own
 * battle.
 */
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

namespace proto {
// Names are enough here, as the types are used just by reference and behind a shared pointer; the
// source file includes their definitions.
struct EventLimitedPvpBattleHistoryInfoOne;
struct GetEventLimitedPvpBattleHistoryReceiveData;
} // namespace proto

// The player's battles of this cup. Asks the server each time.
class LimitedPvpMatchHistoryDialog : public Page {
 public:
  using Histories = std::shared_ptr<const proto::GetEventLimitedPvpBattleHistoryReceiveData>;

  engine::Ref<DynamicList> lst_History;
  engine::Ref<engine::Text> txt_NowPhase;
  engine::Ref<engine::Text> txt_RankPoint;
  engine::Ref<engine::Text> txt_Blank;

  engine::Task<> OnPretreat(PageEvent& ev) override;

  COMPONENT_CLASS(LimitedPvpMatchHistoryDialog, Page)

 private:
  void ShowHead();
  void ShowBattles(Histories histories);
  void Leave(int64_t code, const std::string& text);
};

// Keeps nothing of its battle. Show writes every widget anew, so the same row can be given another
// battle.
class LimitedPvpMatchHistoryListitem : public FilledListItem {
 public:
  engine::Ref<SplitAlphaImage> img_UserIcon;
  std::vector<engine::Ref<engine::SceneObject>> img_Results; // won, lost
  engine::Ref<engine::Text> txt_GetPointText;
  engine::Ref<engine::Text> txt_PlayerNameText;
  engine::Ref<engine::Text> txt_PlayerLvNum;
  std::vector<engine::Ref<TemplateLinker>> lnk_NickName;

  void Show(const proto::EventLimitedPvpBattleHistoryInfoOne& battle);

  COMPONENT_CLASS(LimitedPvpMatchHistoryListitem, FilledListItem)
};

#pragma once

#include <vector>

#include "ui/lists/FilledList.h"

namespace rocache {
struct ReadOnlyArenaUser;
}
using ArenaUsers = std::vector<rocache::ReadOnlyArenaUser>;

// Somebody in a list of an arena: their place, their name, their titles.
class ArenaUserRow : public FilledListItem {
 public:
  engine::Ref<engine::Image> img_Ranking;
  engine::Ref<engine::Text> txt_Rank;
  engine::Ref<engine::Text> txt_PlayerNameText;
  engine::Ref<engine::Text> txt_PlayerLvNum;
  std::vector<engine::Ref<TemplateLinker>> lnk_NickName;
  std::vector<engine::Ref<engine::Sprite>> rankingLabels; // of the first three places and of all others

  COMPONENT_CLASS(ArenaUserRow, FilledListItem)

 protected:
  void ShowUser(const rocache::ReadOnlyArenaUser& user) const;
};

// The same as a button: a tap challenges them, a long touch opens their profile.
class ArenaUserButton : public ArenaUserRow {
 public:
  engine::Ref<LongDownableButton> btn_Button;
  engine::Ref<TemplateLinker> lnk_Deck;

  void Show(const rocache::ReadOnlyArenaUser& user, bool canTouch);

  COMPONENT_CLASS(ArenaUserButton, ArenaUserRow)

 protected:
  virtual void ShowDecks(const rocache::ReadOnlyArenaUser& /*user*/) {}
};

class ArenaOpponentListItem : public ArenaUserButton {
 public:
  engine::Ref<engine::Text> txt_PlayerTotalPowerNum;

  COMPONENT_CLASS(ArenaOpponentListItem, ArenaUserButton)

 protected:
  void ShowDecks(const rocache::ReadOnlyArenaUser& user) override;
};

// Who leads each of their three teams.
class ArenaTrinityOpponentListItem : public ArenaUserButton {
 public:
  COMPONENT_CLASS(ArenaTrinityOpponentListItem, ArenaUserButton)

 protected:
  void ShowDecks(const rocache::ReadOnlyArenaUser& user) override;
};

// All members of their three teams.
class ArenaTrinityOpponentDetailListItem : public ArenaUserRow {
 public:
  std::vector<engine::Ref<engine::Text>> txt_TotalPowers;
  std::vector<engine::Ref<TemplateLinker>> lnk_Decks;

  void Show(const rocache::ReadOnlyArenaUser& user);

  COMPONENT_CLASS(ArenaTrinityOpponentDetailListItem, ArenaUserRow)
};

// Fills a list whose rows are such buttons.
void ShowUsers(const engine::Ref<DynamicList>& list, const ArenaUsers& users, bool canTouch = true);

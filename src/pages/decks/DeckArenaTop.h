#pragma once

#include "pages/decks/DeckTop.h"
#include "ui/navigation/HeldChange.h"

// The three teams of one deck side by side, for battles in three rounds and for those of guilds. It is opened with a
// DeckBuildStart. From the deck that attacks in the arena the battle starts here.
class DeckArenaTop : public DeckTop {
 public:
  engine::Ref<SwitcherGroup> swt_TeamTabs; // one for each team
  engine::Ref<ButtonEx> btn_Done;          // the teams are chosen,
  engine::Ref<ButtonEx> btn_Fight;         // or fight

  engine::Task<> OnQueryFinal(PageEvent& ev) override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(DeckArenaTop, DeckTop)

 protected:
  void SetupDeck(PageEvent& ev) override;
  void OnMemberListValueChanged(bool isInit) override;

 private:
  void SaveChosenTeam();
  bool StartArenaAttack(PageEvent& ev);
  engine::Task<> StartArena();
  void TellRefusal(int64_t code, const std::string& text);

  HeldChange held_;
  int32_t refusedTeam_ = -1; // which the server didn't take as the chosen one
};

#pragma once

#include <string>

#include "pages/arena/ArenaLamps.h"
#include "records/enums/Arena.h"
#include "records/enums/Rewards.h"
#include "ui/navigation/Page.h"

class ArenaNoticeTag;
class ArenaManager;

// A visit to an arena, whichever it is: who can be fought, the battle that the server fights for the player, its
// result, and what came in meanwhile. The two pages show it each in their own way.
class ArenaVisit : public Page {
 public:
  engine::Ref<engine::SceneObject> go_SkipNoticeBlocker; // over the page while a notice shows

  engine::Task<> OnPretreat(PageEvent& ev) override;
  void OnPageStart() override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  void OnFrame() override;

  COMPONENT_CLASS(ArenaVisit, Page)

 protected:
  static ArenaManager& Arena();

  virtual ArenaType arena() const { return ArenaType::Normal; }
  virtual void UpdateDisplay() {}
  virtual void UpdateTimes() {} // in every frame: plays, rest, and whether others can be looked for
  virtual ArenaLamps Lamps() const { return {}; }
  virtual void RollRank(bool /*isRolling*/) {} // for a place better than ever
  virtual void OpenTeams() {}                  // with which the chosen opponent is fought

 private:
  using Request = void (ArenaManager::*)(const engine::Callback<void()>& success,
                                         const engine::Callback<void(int64_t code, const std::string& text)>& warning);
  engine::Task<bool> Ask(Request request);
  engine::Task<bool> Ask(Request request, Refused refused);
  void TellRefusal(int64_t code, const std::string& text);

  engine::Task<> Enter();
  engine::Task<> Refresh();
  engine::Task<> GoOn();
  engine::Task<> ShowResult();
  engine::Task<> ShowNotice(std::string text, int32_t coin, RewardType type);
  engine::Task<> Challenge(int32_t index);
  engine::Task<> Look(Request request, std::string event);

  void AwaitBattle();
  bool CanCheckBattle() const;
  void OnChecked();
  engine::Task<> RefreshThenGoOn();

  void OpenLists(PageEvent& ev);
  void Lock(PageEvent& ev);
  void Match();
  void Fight();
  void ToDeckSelect();
  bool Heal(PageEvent& ev);
  void ShowHelp();
  void SkipNotice();
  void ToOtherProfile(PageEvent& ev);

  engine::TaskHandle steps_; // of what waits for the player here
  bool isResultSeen_ = false;
  bool awaitsPayment_ = false; // before they can fight the chosen opponent
  bool hasFailed_ = false;     // the battle can't be ended now: the next visit tries again
  engine::Hold awaited_;       // the battle; nothing else can be done meanwhile
  double awaitedSince_ = 0;
  engine::Ref<ArenaNoticeTag> notice_;
};

#pragma once

#include <memory>
#include <string>
#include <vector>

#include "cards/CardManager.h"
#include "game/characters/CardDetail.h"
#include "game/shops/IUpdatePassEvent.h"
#include "game/story/IUnlockPage.h"
#include "pages/characters/CardPage.h"

class CharacterLevelupMessage;
class CloneCardStatus;
class DetailPartsBase;
class IGrowCardStatus;
class ReleaseLevelupMessage;

// One card of the player: its values and skills, and all the ways in which it grows, on four tabs. Some growths happen
// here, for others a panel opens; both are celebrated here, once the server has agreed.
class CharacterDetailTop : public CardPage,
                           public IUnlockPage,
                           public IUpdatePassEvent,
                           public CardManager::IDiffUserCard {
 public:
  using TabType = CardDetail::Tab;
  enum class Grown { Level, Rank, Skill, Bulk };

  engine::Ref<SwitcherGroup> swt_CharaDetailTab;
  engine::Ref<Switcher> swt_CharaDetailTop;
  std::vector<engine::Ref<DetailPartsBase>> detailPatras; // the tabs
  std::vector<engine::Ref<engine::SceneObject>> tabBadges;
  engine::Ref<engine::SceneObject> go_LimitBreakBadge;
  engine::Ref<engine::SceneObject> go_DisplayChangeButton;
  engine::Ref<engine::SceneObject> t_FlyginTextRoot;
  std::string levelEffectName = "ef_ui_00000_001_001_13";
  std::string gradeUpEffectName = "ef_ui_00000_001_001_08";
  std::string charaGetEffectName = "ef_ui_00000_001_001_14";
  float flyingTextWaitSec = 0.5f;
  float levelFxWaitSec = 0.5f;
  float charaGetDirectionWaitSec = 0.5f;

  // For its tabs: sends a growth, one at a time, and celebrates it when the server has agreed.
  void Send(const IGrowCardStatus& proposal, Grown grown);

  void Unlock(const std::string& unlockKey, const engine::Callback<void()>& cb_end) override;
  void OnDiffUserCard(const CardManager::DiffUserCard& diff) override;
  void UpdatePassEvent() override;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  void OnPageStart() override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(CharacterDetailTop, CardPage)

 protected:
  Opening Open(PageEvent& ev) override;
  void ShowCard() override;
  void SetCardIdx(int32_t index) override;
  void Describe(PageHistoryDataManager::CharaDetailView& view) const override;

 private:
  using Before = std::shared_ptr<CloneCardStatus>;
  // The panel that is open, for the way back to it.
  enum class Panel { None, Level, Rank, Skill, LimitBreak, Bulk };

  DetailPartsBase* CurrentPart() const;
  void SetTab(int32_t tab);
  void TellHeader();
  void ShowParts();

  bool OpenPanel(PageEvent& ev, Panel panel);
  bool ReopenPanel(const History& history);
  void AddArguments(PageEvent& ev) const;

  // Celebrations: CharacterDetailDirections.cpp
  void Celebrate(Grown grown, const Before& before, bool isFromPanel);
  void StopCelebration();
  engine::Task<> DoCelebrate(Grown grown, Before before, bool isFromPanel);
  engine::Task<> DoEffects(bool gathersLight);
  engine::Task<> DoMessage(Grown grown);
  engine::Task<> DoDiffStatusFlyingText(Before before);
  void ShowStatusUpFText(const std::string& text);
  engine::Task<> DoCharaGetDirection();

  int32_t tab_ = 0;
  Panel panel_ = Panel::None;
  bool isSendWait_ = false;
  Before beforeStatus_; // handed over by a panel, until the page starts again
  Grown grown_{};
  bool isChangeRunePreset_ = false; // to be told when the page starts again
  engine::TaskHandle celebration_;
  bool isSkipped_ = false;
  engine::Ref<CharacterLevelupMessage> characterLevelUpMsg_;
  engine::Ref<ReleaseLevelupMessage> characterGradeUpMsg_;
  engine::Ref<engine::SceneObject> charaGetEffect_;
};

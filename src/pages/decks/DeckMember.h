#pragma once

#include <string>
#include <vector>

#include "game/decks/DeckMembers.h"
#include "records/enums/Home.h"
#include "shared/icons/DeckMemberIcon.h"
#include "ui/WidgetClasses.h"
#include "ui/tweens/FadingLock.h"

class DeckBonusIconEffect;
class DeckMemberAssistIcon;
class DeckMemberStatusParam;
class DeckViewParam;
class RuneIcon;
class RuneIconSetEffect;

// One of the four members in a row of a deck: the battle card with its runes and assist cards, and what they are worth.
class DeckMember : public DeckMemberIcon {
 public:
  // What the places that are still shut look like.
  struct Locks {
    bool isAssist = false; // the second assist card
    bool isRunes = false;

    static Locks Now(); // a place that was unlocked stays shut until the player has seen it open
  };
  // What an event keeps of a member from battle to battle.
  struct Keep {
    int32_t hp = 0;
    int32_t maxHp = 0;
    int32_t sp = 0; // 1000 for each skill
  };

  engine::Ref<ImageEx> img_ElementBackImage;
  engine::Ref<SkillIcon> cmp_NormalSkillIcon;
  std::vector<engine::Ref<DeckMemberAssistIcon>> cmp_AssistIcons;
  std::vector<engine::Ref<RuneIcon>> cmp_RuneIcons;
  std::vector<engine::Ref<RuneIconSetEffect>> cmp_RuneSetEffects;
  engine::Ref<DeckBonusIconEffect> bonusIconEffect;
  engine::Ref<engine::SceneObject> go_AssistLockIcon;
  engine::Ref<engine::SceneObject> go_RuneLockIcon;
  engine::Ref<DeckViewParam> go_ViewParam;
  // What they are worth with their assist cards and runes.
  engine::Ref<engine::SceneObject> go_StrengthNum;
  engine::Ref<engine::Text> txt_StrengthNum;
  // All values and skills, in place of most of the rest.
  engine::Ref<engine::SceneObject> go_MemberStatusTop;
  engine::Ref<engine::Text> txt_StatusStrengthNum;
  std::vector<engine::Ref<DeckMemberStatusParam>> cmp_Status;
  std::vector<engine::Ref<SkillIcon>>
      cmp_StatusSkills;                                // their normal one, those of the assist cards, their special one
  std::vector<engine::Ref<ButtonEx>> btn_StatusSkills; // to their details
  engine::Ref<engine::SceneObject> go_Keep;
  engine::Ref<engine::Image> img_HpBar;
  std::vector<engine::Ref<engine::Image>> img_Sp;
  engine::Ref<engine::Text> txt_SpNum;
  engine::Ref<engine::SceneObject> go_Used;
  engine::Ref<engine::SceneObject> go_Dead;
  engine::Ref<LongDownableButton> btn_Battle;

  void SetMember(const DeckMemberCards& cards, const Locks& locks, bool isStatusShown);
  void SetEmpty() { SetMember({}, {}, false); }
  void SetKeep(const Keep* keep); // null for battles that keep nothing
  void SetUsed(bool isUsed) { ShowObject(go_Used, isUsed); }
  void SetDead(bool isDead) { ShowObject(go_Dead, isDead); }
  // What its touches tell. Of cards the place: the deck by dozens, and within it as in DeckManager::editCardIndex.
  void SetButtonEventId(int32_t deck_index, int32_t member_index);

  void PlayBonusEffect(); // in every frame
  // The place opens, once.
  void OpenAssistSlot(const engine::Callback<void()>& onEnd) { FadingLock::Open(go_AssistLockIcon, onEnd); }
  void OpenRuneLock(const engine::Callback<void()>& onEnd) { FadingLock::Open(go_RuneLockIcon, onEnd); }

  COMPONENT_CLASS(DeckMember, DeckMemberIcon)

 private:
  void ShowRunes(const DeckMemberCards& cards);
  void ShowStatus(const DeckMemberCards& cards);
};

#pragma once

#include <vector>

#include "game/room/CharaProfile.h"
#include "sound/OneVoice.h"
#include "ui/navigation/Page.h"

class RoomCharacterListItemCharaIcon;
class TextProhibition;
struct CharaProfileDataRow;

// What a character tells of itself.
class RoomArchiveCharacterProfile : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_CharaName;
  engine::Ref<engine::Text> txt_CvName;
  engine::Ref<engine::Text> txt_CpLevel;
  engine::Ref<engine::SceneObject> go_CpLevel;
  engine::Ref<engine::Text> txt_DominantHand;
  engine::Ref<engine::Text> txt_Birthday;
  engine::Ref<engine::Text> txt_PMC;
  engine::Ref<engine::Text> txt_Introduction;
  engine::Ref<TextProhibition> cmp_Introduction;

  void SetInfo(const ICardInfo& card, const CharaProfileDataRow& profile);

  COMPONENT_CLASS(RoomArchiveCharacterProfile, Component)
};

// A character's page in the album: the profile, secrets that open with friendship, and the ways to voices, pictures and
// the character's own story.
class RoomArchiveCharacter : public Page {
 public:
  enum class TabType : int32_t { Profile, Secret };
  struct Tab {
    engine::Ref<engine::SceneObject> on_object;
    engine::Ref<engine::SceneObject> off_object;
    engine::Ref<ButtonEx> btn;
    engine::Ref<engine::SceneObject> view;

    DESCRIBED_IN_SOURCE(Tab)
  };

  engine::Ref<RoomArchiveCharacterProfile> cmp_CharaProfile;
  engine::Ref<RoomCharacterListItemCharaIcon> cmp_CharaIcon;
  std::vector<engine::Ref<ButtonEx>> btn_HaveCharaViewButtons; // only for who knows the character
  std::vector<engine::Ref<engine::SceneObject>> go_HaveCharaViewButtons;
  std::vector<Tab> cmp_Tab;
  engine::Ref<DynamicElements> lst_SecretList;
  int32_t int_TextHeight = 25; // letters in a line of a secret
  float spacePosY = 25;        // between two secrets
  float newLinePosY = 34;      // height of a further line
  int32_t addNewLineCount = 2; // the line from which on a secret is higher
  std::vector<engine::Ref<engine::SceneObject>> go_IllustrationHideObjs;
  engine::Ref<ImageEx> img_PMCLogo;
  engine::Ref<engine::SceneObject> go_StoryButtonDisable;

  int32_t cahra_id() const { return opened_.charaId; }
  // Steps aside for a picture that lies above it, and comes back.
  void SetViewObject(bool is_view);
  // The list of secrets stands still as long as one of them opens.
  [[nodiscard]] engine::Hold HoldUnLockEffect();

  engine::Task<> OnInitialize(PageEvent& ev) override;
  void OnPageStart() override;
  engine::Task<> OnPostProcess(PageEvent& ev) override;
  engine::Task<> OnLeave(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(RoomArchiveCharacter, Page)

 private:
  void Open(PageEvent& ev);
  void ShowCharacter();
  void ShowStoryButton();
  void ChangeTab(TabType tab);
  void CreateSecretList();
  void PlayVoice();

  bool SelectProfile(PageEvent& ev);
  bool SelectSecret(PageEvent& ev);
  bool ToVoices(PageEvent& ev);
  bool ToPictures(PageEvent& ev);
  void ToStory();
  bool IsKnown(int32_t belt) const; // tells what would be there for who knows the character

  CharaProfile opened_;
  TabType tab_{};
  bool isInitSecret_ = false;
  bool hasStory_ = false;
  bool isPageBack_ = false;
  bool isIndependentChara_ = true; // without a logo
  int32_t unlockEffectCount_ = 0;
  OneVoice voice_;
};

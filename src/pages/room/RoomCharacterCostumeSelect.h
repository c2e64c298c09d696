#pragma once

#include <memory>
#include <string>
#include <vector>

#include "cards/info/ICardInfo.h"
#include "ui/lists/FilledList.h"
#include "ui/navigation/Page.h"

class RoomArchiveCharacter;
class RoomCharacterListItemCharaIcon;
class RoomCharacterCostumeSelect;

// What for one of a character's cards is chosen.
enum class CostumeSelectType : int32_t { CharacterSelect, VoicePlay, Illustration };

// What the popup is opened with. Its caller writes it into the event that leads there.
struct CostumeSelect {
  int32_t charaId = 0;
  CostumeSelectType type{};
  engine::Ref<RoomArchiveCharacter> archive = nullptr; // steps aside for what the popup opens
};

// What it answers, or opens another page with.
struct ChosenCostume {
  std::shared_ptr<ICardInfo> card; // null when none was chosen
};

// The cards of one character as clothes: to wear in the room, to hear the voice that goes with them, or to see the
// picture.
class RoomCharacterCostumeSelect : public Page {
 public:
  struct DrawElement {
    std::shared_ptr<ICardInfo> cardInfo;
    bool isHave = false;
    std::string secondName;
    int32_t imageID = 0;
  };

  engine::Ref<DynamicList> lst_CostumeList;
  engine::Ref<engine::Text> txt_Title;
  int32_t newLineCount = 4; // cells side by side

  CostumeSelectType type() const { return opened_.type; }
  const DrawElement* Find(int32_t index) const;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(RoomCharacterCostumeSelect, Page)

 private:
  void CreateElements();
  void AddVoice(const std::shared_ptr<ICardInfo>& card);
  void OpenBaseVoice();
  void ShowArchive(bool isShown) const;

  bool SelectCostume(PageEvent& ev);
  bool OpenCostume(PageEvent& ev);
  bool TellLock(PageEvent& ev);
  bool Leave(PageEvent& ev);

  CostumeSelect opened_;
  CardArray cardInfos_;
  std::vector<DrawElement> drawCardList_;
};

class RoomCharacterCostumeSelectListItem : public FilledListItem {
 public:
  engine::Ref<RoomCharacterListItemCharaIcon> cmp_Icon;
  engine::Ref<engine::Text> txt_CharaTitle;
  engine::Ref<ButtonEx> btn_Buttton;
  engine::Ref<engine::SceneObject> go_Blocker;
  engine::Ref<ButtonEx> btn_Blocker;
  engine::Ref<engine::Image> img_BaseColor;

  void Show(const RoomCharacterCostumeSelect& page, int index);

  COMPONENT_CLASS(RoomCharacterCostumeSelectListItem, FilledListItem)
};

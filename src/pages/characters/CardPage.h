#pragma once

#include <array>
#include <memory>
#include <string>

#include "engine/base/Hold.h"
#include "game/session/PageHistoryDataManager.h"
#include "sound/OneVoice.h"
#include "ui/navigation/Page.h"

class CardFullImage;
class ICardInfo;
struct CardListSettings;

// The base of the two pages that show one card: its head and pictures, the way to the other cards of the list from
// which it was opened, the whole illustration, and the place to which a long detour leads back.
class CardPage : public Page {
 public:
  engine::Ref<engine::Text> txt_CardName;
  engine::Ref<engine::Text> txt_CardDegree;
  engine::Ref<ImageEx> img_CardRarity_01;
  engine::Ref<ImageEx> img_CardRarity_02;
  engine::Ref<ImageEx> img_CardRarity_03;
  engine::Ref<ImageEx> img_CardRarity_04;
  engine::Ref<ImageEx> img_CardRarity_05;
  engine::Ref<ImageEx> img_CardRarity_06;
  engine::Ref<ImageEx> img_Element;
  engine::Ref<engine::Text> txt_CostNum;
  engine::Ref<ImageEx> img_CardType;
  engine::Ref<ImageEx> img_CardObtainType;
  engine::Ref<SplitAlphaRawImage> img_CharaCardImage;
  engine::Ref<SplitAlphaImage> img_PMCLogo;
  engine::Ref<SplitAlphaImage> img_PMCLogoIllust;
  engine::Ref<engine::SceneObject> go_IllustTop; // the whole illustration, above all else
  engine::Ref<CardFullImage> cmp_CardImage;
  engine::Ref<DynamicList> lst_CharaCardScroll; // swiping it turns over to another card
  engine::Ref<engine::SceneObject> go_ArrowTop;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnLeave(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  void OnPageStart() override;
  void OnRectSizeChanged() override;
  bool OnEvent(PageEvent& ev) override;
  BackKey OnBackKey() override { return BackKey::OwnEvent; }

  COMPONENT_CLASS(CardPage, Page)

 protected:
  using History = PageHistoryDataManager::CharaDetailHistory;

  // What a page was opened with, by its event or by the history.
  struct Opening {
    int32_t cardId = -1;
    std::shared_ptr<CardListSettings> settings;
    bool isMaxStatus = false;
    const History* history = nullptr; // it was rebuilt from there
    bool isItemOpen = false;          // the player comes back from where an item is found: its details open again
  };
  virtual Opening Open(PageEvent& ev) = 0;
  // Shows all about the card, as it is now.
  virtual void ShowCard() = 0;
  // What the history is to remember besides the card.
  virtual void Describe(PageHistoryDataManager::CharaDetailView& view) const = 0;

  const std::shared_ptr<ICardInfo>& card() const { return cardInfo_; }
  bool isMaxStatus() const { return isMaxStatus_; }
  void SetMaxStatus(bool isMax) { isMaxStatus_ = isMax; }
  bool IsFromHistory() const { return isCheckHistoryData_; }
  virtual std::shared_ptr<ICardInfo> FindCard(const Opening& with) const;

  void ShowHead();
  void ShowStars();
  void ShowPictures();
  virtual void SetCardIdx(int32_t index);

  // Says so when no limit is left to be broken.
  bool RefusesLimitBreak() const;
  // False when the player comes back from elsewhere. All but the stars is shown after the celebration.
  bool CelebrateLimitBreak(const PageEvent& ev);

  void PlayVoice(int32_t voiceId);
  void StopVoice() { voice_.Stop(); }

  const std::string& pageBelow() const { return pageBelow_; }

 private:
  std::array<ImageEx*, 6> Stars() const;
  void ShowLogo(const engine::Ref<SplitAlphaImage>& image, bool isShown);
  void FitIllustration();
  void SetupList();
  void FitStrip();
  void Turn(int32_t step);
  void OnSwiped();
  void ToggleIllustration();
  void AddToHistory();
  PageHistoryDataManager::CharaDetailView View() const;

  std::shared_ptr<ICardInfo> cardInfo_;
  std::shared_ptr<CardListSettings> settings_;
  int32_t listIndex_ = -1; // of the card in that list; -1 when it isn't turned over
  bool isMaxStatus_ = false;
  bool isViewIllust_ = false;
  engine::Hold barsHidden_; // by the illustration
  bool isPageBack_ = false;
  bool isCheckHistoryData_ = false;
  std::string pageBelow_;
  bool isItemToOpen_ = false;
  OneVoice voice_;
};

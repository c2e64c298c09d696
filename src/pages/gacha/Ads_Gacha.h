#pragma once

#include <string>
#include <vector>

#include "assets/files/AssetPath.h"
#include "data/tables/DesignerTables.h"
#include "engine/base/Hold.h"
#include "engine/math/Color.h"
#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"
#include "game/gacha/GachaDirectionRewardDetail.h"
#include "game/gacha/IGachaPromotion.h"
#include "sound/OneVoice.h"
#include "ui/WidgetClasses.h"

class Ads_GachaCardData;
class EffectCtrl;
class ZunMovie;

// Promotes the cards of a gacha: each may have a film, a line, its special skill, and its picture with what is to be
// told about it. It plays behind the controls of the gacha's page, again and again, without voices; and on the whole
// screen after the login, where a tap goes on and all cards stand side by side at the end. Ads_GachaCards.cpp shows one
// card, Ads_GachaLineup.cpp the end.
class Ads_Gacha : public engine::Component, public IGachaPromotion {
 public:
  // Those who stand side by side: a column for each.
  struct ImageLayer {
    engine::Ref<engine::CanvasGroup> canvasGroup;
    std::vector<engine::Ref<SplitAlphaRawImage>> images;
    std::vector<engine::Ref<engine::SceneObject>> lines; // between them

    DESCRIBED_IN_SOURCE(ImageLayer)
  };

  engine::Ref<engine::Graphic> img_Fader;
  engine::Ref<RawImageEx> img_Movie;
  engine::Ref<RawImageEx> img_3DImage;
  engine::Ref<engine::SceneObject> go_Skill;
  engine::Ref<engine::Text> txt_SkillName;
  engine::Ref<engine::Text> txt_SkillText;
  engine::Ref<engine::SceneObject> go_Serif;
  engine::Ref<RichText> txt_Serif;
  engine::Ref<ImageEx> img_SerifPMCLogo;
  engine::Ref<engine::SceneObject> go_Profile;
  engine::Ref<RawImageEx> img_Profile;
  engine::Ref<RawImageEx> img_ProfileBehind; // cut out: the page has a background
  engine::Ref<TweenGroup> twn_Profile;
  engine::Ref<engine::SceneObject> go_BtlCardData;
  engine::Ref<Ads_GachaCardData> cmp_BtlCardData;
  engine::Ref<ImageEx> img_BtlCardDataGachaImage;
  engine::Ref<engine::SceneObject> go_AstCardData;
  engine::Ref<Ads_GachaCardData> cmp_AstCardData; // each column has a copy
  engine::Ref<ImageEx> img_AstCardDataGachaImage;
  engine::Ref<ImageEx> img_FullImage;
  std::vector<ImageLayer> layers;                            // one comes over the other
  std::vector<engine::Ref<engine::Sprite>> spr_GachaLabels;  // by GachaAdsLabelType
  std::vector<engine::Ref<engine::Sprite>> spr_GachaLabels2; // by GachaAdsLabelType2
  float fadeInTime1 = 0.8f;
  float lastWait = 3;
  float bgModelDataScale = 0.65f; // of what is told, behind a page
  engine::Vector2 bgModelDataPosition{0, -52};

  void PlayBehind(const std::string& path);
  // Fetches what will stand behind the page when the player turns to other gachas. Nobody waits for it.
  void LoadAhead(const std::vector<std::string>& paths);
  engine::Task<> DoDirection(std::string path, int32_t music_id) override;
  void Skip() override { isSkip_ = true; }
  void Stop() override;

  void OnCreated() override { Clear(); }
  void OnTeardown() override { Stop(); }
  void OnRectSizeChanged() override;

  // One row of a promotion.
  struct Card {
    Card(const GachaAdsMovieSettingRow& row, bool isBehind);

    GachaAdsMovieSettingRow setting;
    gacah_direction_settings::GachaDirectionRewardDetail detail;
    bool needSP;
    bool needSerif;
    bool needData;
    bool needCV;
  };
  // Those who are shown together.
  struct Group {
    std::vector<Card> cards;
    int32_t closingMusic = 0;
    int32_t gachaImage = 0; // 0 for none
    int32_t lastImage = 0;

    bool isSingle() const { return cards.size() == 1 && lastImage == 0; }
  };
  static std::vector<Group> CreateGroups(const GachaAdsMovieSetting& table, bool isBehind);
  // How many stand side by side, one time after the other: two or three, and nobody alone.
  static std::vector<size_t> SplitLineup(size_t count);

  COMPONENT_CLASS(Ads_Gacha, Component)

 private:
  engine::Task<> DoPlayBehind(std::string path);
  engine::Task<> DoLoadAhead(std::vector<std::string> paths);
  engine::Task<std::vector<Group>> DoLoad(std::string path);
  void Preload(const Group& group);
  engine::Task<> DoGroup(Group group);
  void Clear();

  engine::Task<> DoWait(float seconds);
  engine::Ended FadeTo(const engine::Color& color, float seconds);
  engine::Ended Reveal(float seconds);                                        // what the cover hides
  engine::Task<> DoFade(engine::Ref<engine::CanvasGroup> group, float alpha); // from there to 1
  void ChangeBGM(int32_t music_id) const;

  engine::Task<> DoOpening(std::string movie);
  engine::Task<> DoSerif(Card card);
  void ShowEffect(const std::string& name);
  void EndSerif();
  engine::Hold LoadSpecial(const Card& card);
  static bool IsSpecialLoading();
  engine::Task<> DoSpecial(Card card);
  void FitScene() const;
  void ShowSkill(const Card& card);
  engine::Task<> DoData(Card card);
  AssetPath PictureOf(const Card& card) const;
  void ShowCardData(const Card& card, const engine::Ref<Ads_GachaCardData>& panel) const;

  void LoadGachaImage(const engine::Ref<ImageEx>& image, int32_t id);
  engine::Task<> DoClosing(Group group);
  engine::Task<> DoLineup(std::vector<Card> cards);
  void ShowLayer(ImageLayer& layer, const std::vector<Card>& cards);
  void ShowColumn(SplitAlphaRawImage& column, const Card& card);
  void FitColumns(const ImageLayer& layer) const;

  engine::Ref<AssetLoader> loader_;
  bool isBehind_ = false;
  bool isSkip_ = false; // the player has tapped since the step began
  int32_t music_ = 0;
  engine::TaskHandle play_, fade_;
  engine::Ref<ZunMovie> movie_;
  OneVoice voice_;
  std::vector<engine::Ref<EffectCtrl>> effects_;
};

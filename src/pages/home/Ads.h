#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Hold.h"
#include "game/story/ISeenAgain.h"
#include "records/data/Common.h"
#include "ui/navigation/Page.h"

class IGachaPromotion;
class ZunMovie;
namespace proto {
struct NoticeInfo;
}

// What the server wants the player to see after a login, one after another: who comes with a gacha, films, stories with
// presents, and the beginnings of events. Event pages open it for those of one event. It leads on by itself.
class Ads : public Page, public ISeenAgain {
 public:
  engine::Ref<RawImageEx> img_Movie;
  engine::Ref<engine::SceneObject> cmp_Gacha;
  engine::Ref<engine::SceneObject> go_Waiting; // what shows as long as nothing else does

  engine::Task<> OnInitialize(PageEvent& ev) override;
  void OnPageStart() override;
  void OnSeenAgain() override {} // the next one follows
  bool OnEvent(PageEvent& ev) override;
  void OnTeardown() override;

  COMPONENT_CLASS(Ads, Page)

 private:
  enum class Kind { None, Film, Present, Event };
  struct AdsData {
    Kind kind{};
    std::string movie; // or the promotion of a gacha
    int32_t id = 0;    // of its music, or of the story
    std::vector<cache::RewardCommon> rewards;
  };

  void Take(std::vector<proto::NoticeInfo>& notices);
  engine::Task<> Play();
  IGachaPromotion* Promotion() const;
  engine::Task<> PlayPromotion(std::string path, int32_t music_id);
  engine::Task<> PlayMovie(AdsData item);
  engine::Task<bool> PlayStory(AdsData item); // false when the player is led home instead
  void EndItem();
  void GoOn();

  std::vector<AdsData> items_;
  std::string lastPageName_; // from which the player came
  int32_t lastPageParam_ = 0;
  bool isBeforeLoginBonus_ = false;
  engine::Hold barsHidden_;
  engine::Ref<ZunMovie> movie_;
  engine::TaskHandle promotion_;
};

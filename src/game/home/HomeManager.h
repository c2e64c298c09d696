#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "core/collections/Dictionary.h"
#include "core/objects/ComponentSingleton.h"
#include "data/tables/ShopTables.h"
#include "engine/base/Signal.h"
#include "engine/tasks/Task.h"
#include "engine/text/DateTime.h"
#include "game/home/CharaReactionData.h"
#include "game/home/HomeNotices.h"
#include "net/social/Refused.h"
#include "records/data/Decks.h"
#include "records/data/EventTops.h"
#include "sound/SoundHandler.h"

class AssetLoader;
namespace proto {
struct EventTopCacheInfo;
struct UserStoryInfo;
} // namespace proto

// The state of home, which outlives its page: who lives there and speaks for it, the chosen tab, the events that run,
// and what the server has told that is still to be shown. Start-up adds it to the main object.
class HomeManager : public ComponentSingleton<HomeManager> {
 public:
  enum class Tab : int32_t { Story, Character, Home, Quest, OfficeWork, sizeOf };

  int32_t selectTabIndex = int32_t(Tab::Home);
  Tab selectTab() const { return Tab(selectTabIndex); }
  int32_t autoReactID = 0;          // what somebody in the room will say next by himself
  bool isReSelectionCpGift = false; // the player chooses another present
  // The number under which missions lead to that part of home: a tab, or what else it can be asked to open. 0 for none.
  static int32_t ToMissionDestinationEventIdFromMissionItemContentParam(std::string_view param);

  // The open page of home.
  struct IHomeTop {
    virtual void AgainGetHome() = 0;
  };
  static IHomeTop* homeTop(); // null while it isn't open
  static void AgainGetHome(); // it asks the server anew for what it shows
  void Initialize();          // it comes
  void ReleaseHomeTop();      // it goes

  // The id of the event by which their page closes when others live at home now.
  static constexpr int32_t FavoritesChanged = 1;

  // The favourite: one of the five characters who may live at home.

  int32_t favoriteIndex = 0;
  int32_t favoriteCharaID() const;
  int32_t favoriteCardID() const;
  void SetCharacterIndex(int32_t index);
  void IncFavoriteIndex() { StepFavorite(1); }
  void DecFavoriteIndex() { StepFavorite(-1); }
  void CheckFavoriteIndex(); // after others have been chosen

  // What he or she says in menus, with the voice of the card where that is somebody else's.
  CharaReactionData::Reaction GetReaction(CharaReactionData::ReactionType type, bool is_voice_chara) const;
  CharaReactionData::Reaction GetReactionIncludCard(CharaReactionData::ReactionType type, int32_t card_id,
                                                    bool is_voice_chara) const;
  using Started = engine::Callback<void(const SoundHandler& voice)>;
  void PlayVoice(int64_t id, const Started& start_cb = {}, const engine::Callback<void()>& end_cb = {});
  void StopVoice();
  int64_t nowVoice = 0; // 0 while nobody speaks
  engine::Signal<void()> onPlayVoice;

  // Who stands at the tabs and who lives at home, as the server knows it and as the player is changing it.

  enum class HomeCharaDataType : int32_t { Local, Edit };
  enum HomeCharaDataTypeFlag : int32_t { Local = 1, Edit = 2 };
  using TabCards = std::array<int32_t, 4>; // of home, quests, characters and stories
  using HomeCharas = std::array<cache::HomeCharaCache, 5>;

  const TabCards& GetSelectHomeTabIds(HomeCharaDataType dataType);
  const HomeCharas& GetSelectHomeCharaCaches(HomeCharaDataType dataType);
  // Edit alone begins again with what is Local; all others are taken from the player's data.
  void ResetSelectHomeTabIds(int32_t resetType);
  void ResetSelectHomeCharaCaches(int32_t resetType);
  void UpdateEditSelectHomeTabIds(HomeCharaDataType dataType, int32_t tabIndex, int32_t cardID);
  void UpdateEditSelectHomeCharaCaches(HomeCharaDataType dataType, int32_t index, int32_t cardID, int8_t effectFlag);

  // What the pages of the room offer for the favourites: all characters whom the player knows, and the looks and
  // stories of one. What is new is so only once.

  struct CharaData {
    int32_t charid = -1; // any of them
    bool isNew = false;
  };
  struct CostumeData {
    int32_t cardid = 0;
    bool isNew = false;
    bool isEffect = false; // it can shine
  };
  struct StoryData {
    std::shared_ptr<proto::UserStoryInfo> info;
    int32_t need_rank = 0; // of the character; 0 when it is open from the beginning
  };
  std::vector<CharaData> charaList;
  std::vector<CostumeData> costumeList;     // of each card one
  std::vector<CostumeData> costumeCardList; // and another one where it can shine
  std::vector<StoryData> storyList;         // the latest first
  void UpdateCharaList();
  void UpdateCostumeList(int32_t charaid, bool erase_new_mark);
  void UpdateEpisodeList(); // of the favourite
  static int32_t GetDefaultCostume(int32_t charaid);
  void SendPresent(int32_t itemid, int32_t num, const engine::Callback<void()>& success, const Refused& warning) const;

  // Events: what runs now, the first of each event top for the banners, and those that the player is to be told of.

  struct EventData {
    std::shared_ptr<proto::EventTopCacheInfo> eventTopInfo;
    std::optional<cache::EventCache> eventInfo; // the one of them that it is about
    cache::ScheduleSimple schedule;
    bool enable = true;
    bool isTrailer = false; // only announced
  };
  std::vector<EventData> eventDatas;
  Kavik::Collections::IntKeyDictionary<EventData> homeBannerEventDatas; // by event top
  std::vector<EventData> eventCarnivalsDatas;
  std::vector<std::shared_ptr<proto::EventTopCacheInfo>> eventInformations;
  void UpdateEventList();
  void UpdateEventCarnivalsList();
  engine::TimeSpan GetEventCarnivalsRemainingTime() const;
  void CreateEventInformationList();

  HomeNotices notices; // wait to be shown

  // Also when the player never had one.
  static bool IsExpiredSeasonPass(SeasonPassType passType);

  // The menu marks campaigns that the player hasn't looked at.
  static bool isCampaignBadge();
  static void SetIsCampaignBadge(bool isShown);

  void OnTeardown() override;

  COMPONENT(HomeManager, ComponentSingleton<HomeManager>)

 private:
  bool IsThere(int32_t favorite) const;
  void StepFavorite(int32_t step);
  void LoadReactions();
  const CharaReactionData& Speaker(bool is_voice_chara) const;
  engine::Task<> WaitForVoice(engine::Callback<void()> end_cb);

  template <class Choice>
  struct Choices {
    std::array<Choice, 2> sets{};
    bool isMade = false;
  };
  template <class Choice>
  void Reset(Choices<Choice>& choices, int32_t resetType, const Choice& ofPlayer);

  Choices<TabCards> tabCards_;
  Choices<HomeCharas> homeCharas_;
  CharaReactionData charaReactionData_, voiceCharaReactionData_;
  engine::Ref<AssetLoader> loader_; // while home is open
  SoundHandler voiceHandler_;
  engine::TaskHandle voiceTask_;
};

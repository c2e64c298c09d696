#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "engine/base/Signal.h"
#include "engine/tasks/Task.h"
#include "records/enums/BattleStates.h"
#include "settings/ServerInfo.h"

// Who keeps the screen on, a bit each.
enum class SleepMask : uint32_t { all = 1, download = 2, skit = 4, inGame = 8, gacha = 16, movie = 32, auto_ = 64 };

// How often the player watches the directions of special skills.
enum class InGameDirectionSkipType : int32_t { NotSkip, OnlyOnceDay, Skip };
ENUM_NAMES(InGameDirectionSkipType, NotSkip, OnlyOnceDay, Skip)

enum class SystemVoiceDownloadType : int32_t { AlwaysNone, AlwaysDownload, Confirm };
ENUM_NAMES(SystemVoiceDownloadType, AlwaysNone, AlwaysDownload, Confirm)

// The settings of the whole client, and the player's options. Start-up makes it from a template, then has it load the
// options; whoever changes one calls SaveOption.
class GlobalSettings : public ComponentSingleton<GlobalSettings> {
 public:
  using ServerInfo = ::ServerInfo;
  using SleepMask = ::SleepMask;

  // What the device says of itself.
  struct SystemEnv {
    std::string advertisingId;               // empty when the device gives none
    bool advertisingTrackingEnabled = false; // the player lets advertisers know this device
    std::string appSetId = noId;

    static constexpr const char* noId = "00000000-0000-0000-0000-000000000000";

    bool IsUsableAppSetId() const { return appSetId != noId; }
    void UpdateAdvertising();
    void UpdateAppSetId();
  };

  // What the options are until the player chooses.
  struct OptionDefault {
    int32_t ingameQuality = 1;
    bool ingameInheritAutoMode = false;
    bool ingameInheritSpeedMode = false;
    InGameDirectionSkipType ingameDirectionSkipType{};
    int32_t volumeBGM = 10;
    int32_t volumeSE = 10;
    int32_t volumeVoice = 10;
    SystemVoiceDownloadType systemVoiceDownload = SystemVoiceDownloadType::Confirm;
    bool systemVoiceDelete = true;
    bool systemPushAdmin = true;
    bool systemPushStamina = true;
    bool systemPushOfficeWorkComplete = true;
    bool systemNoticeCoopStamina = true;
    bool systemPushRescueSignal = true;
    bool systemPushTowerQuestPoint = true;

    DESCRIBE(OptionDefault, ingameQuality, ingameInheritAutoMode, ingameInheritSpeedMode, ingameDirectionSkipType,
             volumeBGM, volumeSE, volumeVoice, systemVoiceDownload, systemVoiceDelete, systemPushAdmin,
             systemPushStamina, systemPushOfficeWorkComplete, systemNoticeCoopStamina, systemPushRescueSignal,
             systemPushTowerQuestPoint)
  };

  class Option {
   public:
    using SystemVoiceDownloadType = ::SystemVoiceDownloadType;

    static constexpr auto DefaultInGameAutoTarget = GameAutoModeTarget::Element;
    static constexpr auto DefaultInGameSuperSkill = GameAutoModeSkill::On;
    static constexpr auto DefaultInGameSpecialSkill = GameAutoModeSkill::On;
    static constexpr auto DefaultInGameTensionNormalSkill = GameAutoModeSkill::On;
    static constexpr auto DefaultInGameTensionSpecialSkill = GameAutoModeSkill::On;

    int32_t ingameQuality = 1; // 0 is low, 2 high
    bool ingameInheritAutoMode = false;
    bool ingameInheritSpeedMode = false;
    InGameDirectionSkipType ingameDirectionSkipType{};
    bool ingameSaveCoopEditDeck = true;
    bool ingameQuorinAuto = false;
    GameAutoModeTarget ingameQuorinAutoTarget = DefaultInGameAutoTarget;
    GameAutoModeSkill ingameQuorinAutoSuperSkill = DefaultInGameSuperSkill;
    GameAutoModeSkill ingameQuorinAutoSpecialSkill = DefaultInGameSpecialSkill;
    GameAutoModeSkill ingameQuorinAutoTensionNormalSkill = DefaultInGameTensionNormalSkill;
    GameAutoModeSkill ingameQuorinAutoTensionSpecialSkill = DefaultInGameTensionSpecialSkill;
    int32_t ingameQuorinUpdateSpeed = 0;
    int32_t graphicQuorinAdventureQuality = 1;
    int32_t graphicQuorinFPS = 1;
    SystemVoiceDownloadType systemVoiceDownload{};
    bool systemVoiceDelete = true;
    bool systemPushAdmin = false;
    bool systemPushStamina = false;
    bool systemPushOfficeWorkComplete = false;
    bool systemNoticeCoopStamina = false;
    bool systemPushRescueSignal = false;
    bool systemPushTowerQuestPoint = false;
    bool systemPushSaveDeck = true;
    bool systemDrawButtonEffect = true;
    bool systemOfficeWorkStampFilterEnabled = false;

    // 0 to maxVolume; the sounds follow at once.
    static constexpr int32_t maxVolume = 10;
    static inline engine::Signal<void(const Option&)> onVolume;
    int32_t volumeBGM() const { return _volumeBGM; }
    int32_t volumeSE() const { return _volumeSE; }
    int32_t volumeVoice() const { return _volumeVoice; }
    void SetVolumeBGM(int32_t volume) { TakeVolume(_volumeBGM, volume); }
    void SetVolumeSE(int32_t volume) { TakeVolume(_volumeSE, volume); }
    void SetVolumeVoice(int32_t volume) { TakeVolume(_volumeVoice, volume); }

    // Of what is on the screen now, battle or not; -1, the lowest, only on weak devices.
    int32_t quality() const;
    void ResetDefaultInGameAuto();

   private:
    friend GlobalSettings;
    void TakeVolume(int32_t& volume, int32_t value);

    int32_t _volumeBGM = 10;
    int32_t _volumeSE = 10;
    int32_t _volumeVoice = 10;
  };

  struct CardIcon {
    std::vector<engine::Color> ArrowColor = std::vector<engine::Color>(8);
    DESCRIBE(CardIcon, ArrowColor)
  };
  struct EventPointIconInfo {
    int32_t keyID = 0;
    int32_t iconID = 0;
    DESCRIBE(EventPointIconInfo, keyID, iconID)
  };
  struct Background {
    std::vector<std::string> processShaders; // by BackGroundProcessType
    DESCRIBE(Background, processShaders)
  };

  static constexpr std::string_view ProductServerName = "product";
  // Named when the program was started: played with whatever the settings say.
  static inline std::optional<ServerInfo> givenServer;

  ServerInfo serverInfo; // where no entry of the list is chosen
  std::vector<ServerInfo> serverInfos;
  std::string defaultServerName; // the chosen one; empty for that of the program
  SystemEnv system;
  OptionDefault optionDefault;
  Option option;

  // Graphics.
  double fixedUpdateTime = 0.03333334; // length of a step in battle
  engine::Color defaultCharaAmbient{1, 1, 1, 0};
  int32_t renderTextureWidth = 1280;
  CardIcon cardIcon;
  Background background;

  // Widgets.
  float gaugeAnimeTime = 0.5f; // seconds
  int32_t uiDragThreshould = 15;
  float uiLongDownTime = 0.3f;
  float uiBokehSpeed = 12;

  // Which screens may keep the device awake.
  bool sleepTimeOutNeverSleep = false;
  bool sleepTimeOutNeverSleep_download = true;
  bool sleepTimeOutNeverSleep_skit = true;
  bool sleepTimeOutNeverSleep_inGame = true;
  bool sleepTimeOutNeverSleep_gacha = true;
  bool sleepTimeOutNeverSleep_movie = true;
  uint32_t sleepTimeoutFlag = 0; // those that do now

  // Memory and downloads; sizes in bytes, memory in megabytes, times in seconds.
  int32_t lowMemoryDeviceSizeIOS = 1500;
  int32_t lowMemoryDeviceSizeAndroid = 2500;
  int32_t bundleCacheLimitCount = 300;
  int32_t assetCacheLimitCount = 400;
  int32_t bundleCacheLimitCountOnLow = 250;
  int32_t assetCacheLimitCountOnLow = 300;
  int32_t parallelDownloadMaxCount = 3;
  int32_t parallelDownloadMaxCountOnLow = 1;
  bool enableSingleAsyncOnLow = true;
  int32_t optionDefaultInGameQualityOnLow = 0;
  int64_t downloadAutoFadeSize = 31457280; // from here on the screen is covered meanwhile
  int32_t dataDownloadBGMID = 10030001;
  int32_t dataDownloadVolume = 100;
  int64_t downloadStorageFreeBuffer = 10485760; // what must stay free on the device
  int64_t moviePlayClearCacheSize = 15728640;   // from here on memory is cleared before a movie
  bool resetMemoryDownload = true;
  bool resetMemoryGachaMovie = true;
  bool deleteStorageOnLoadBundleError = true;
  float downloadTimeout = 10;
  float resetUnloadAllWaitMaxSecond = 15;
  float moviePrepWaitTime = 10;

  // Time.
  int32_t UtcOffsetHours = 9;      // the game's time zone, in hours east of universal time
  int32_t DateChangeHour = 5;      // when the game day changes there, until the server tells
  int32_t ArenaAggregateTime = 15; // the hour of the arena's ranking
  int64_t serviceDeadline = 0;     // in Unix seconds, when the game ends for good; 0 for never
  std::string cbtEndTime = "2000/01/01 00:00:00";

  // Locks.
  bool raidSystem = false;
  bool isFutureLock = false;
  bool isInstantJVLock = false;

  // Icons of currencies, points and titles.
  int32_t moneyIcon = 0;
  int32_t moneyIconDungeon = 0;
  int32_t moneyIconArena = 0;
  int32_t moneyIconArenaTrinity = 0;
  int32_t moneyIconLimitBreakBattle = 0;
  int32_t moneyIconLimitBreakAssist = 0;
  int32_t moneyIconLimitBreakBattleFestival = 0;
  int32_t moneyIconLimitBreakAssistFestival = 0;
  int32_t moneyIconLimitBreakBattleShopLimited = 0;
  int32_t moneyIconLimitBreakAssistShopLimited = 0;
  int32_t moneyIconGuild = 0;
  int32_t moneyIconGuildBattleMedal = 0;
  int32_t moneyIconGuildBattle = 0;
  int32_t moneyIconCoop = 0;
  int32_t moneyIconFloodCoop = 0;
  int32_t moneyIconFloodCoopTicket = 0;
  int32_t moneyIconAuctionQuest = 0;
  int32_t moneyRecaptureBattle = 0;
  int32_t moneyIconQuest = 0;
  int32_t moneyIconAQuest = 0;
  int32_t paypointIcon = 0;
  int32_t paypointFreeIcon = 0;
  int32_t userExpIcon = 0;
  int32_t userTitleIcon = 150003000;
  int32_t userTitleRankingIcon = 150003003;
  int32_t guildTitleIcon = 150003000;
  int32_t guildTitleRankingIcon = 150003003;
  int32_t jvPointIcon = 0;
  int32_t staminaTicketIcon = 100009001;
  int32_t DefaultStoryPointIconID = 140010001;
  int32_t DefaultEventFloodCoopPointIconID = 140001001;
  std::vector<EventPointIconInfo> eventFloodCoopPointIconInfos;
  int32_t moneyEventShopIcon = 140001002;
  std::vector<EventPointIconInfo> eventMoneyIcons;
  bool isEventSpriteLoadDir = false;

  // One test under three names.
  bool IsLowMemoryDevice() const;
  bool IsLowSpecDevice() const { return IsLowMemoryDevice(); }
  bool IsLowestSpecDevice() const { return IsLowMemoryDevice(); }
  int32_t GetBundleCacheLimitCount() const;
  int32_t GetAssetCacheLimitCount() const;
  int32_t GetDefaultOptionInGameQuality() const;
  bool IsValidRaidSystem() const { return raidSystem; }

  void LoadOption();
  void SaveOption() const;

  // The screen stays on as long as one of them wants that.
  void SetSleepTimeout(bool is_off, SleepMask mask);
  void InitSleepTimeout() { sleepTimeoutFlag = 0; }

  // The light on characters, and the tint of the places in which they stand.
  static void SetAmbientColor(float color_r, float color_g, float color_b, float color_a, bool force_emissive = true);
  static void SetStageColor(float color_r, float color_g, float color_b, float color_a);

  const ServerInfo& CurrentServerInfo();

  void OnCreated() override;

  COMPONENT_CLASS(GlobalSettings, ComponentSingleton<GlobalSettings>)

 private:
  // Calls visit(key, field, usual) for each option.
  template <class Self, class Visit>
  static void EachOption(Self& self, Visit visit);
};

/*
 * Applies the settings of the whole game: colours, cache limits, sleep, the choice of server and
 * the player's options. OnCreated pushes the start values to the shaders and the asset cache.
 * Options run through EachOption, a single table of keys, fields and usual values that LoadOption
 * and SaveOption both walk, so the two can't disagree on a key. The usual quality depends on the
 * device's memory and graphics speed. Sleep is shared between callers: each mask holds a bit, and
 * the device is kept awake while a bit is set.
 */
#include "settings/GlobalSettings.h"

#include <algorithm>

#include "assets/load/AssetLoadManager.h"
#include "engine/device/Device.h"
#include "engine/draw/GraphicsContext.h"
#include "engine/draw/Properties.h"
#include "settings/GameFacts.h"
#include "settings/PlayerPreferences.h"
#include "settings/ShaderSettings.h"

// The player's option, givenServer and sleepTimeoutFlag aren't in this list. Options come from
// PlayerPreferences instead, through LoadOption.
COMPONENT_FIELDS(GlobalSettings, serverInfo, serverInfos, defaultServerName, optionDefault, fixedUpdateTime,
                 defaultCharaAmbient, renderTextureWidth, cardIcon, background, gaugeAnimeTime, uiDragThreshould,
                 uiLongDownTime, uiBokehSpeed, sleepTimeOutNeverSleep, sleepTimeOutNeverSleep_download,
                 sleepTimeOutNeverSleep_skit, sleepTimeOutNeverSleep_inGame, sleepTimeOutNeverSleep_gacha,
                 sleepTimeOutNeverSleep_movie, lowMemoryDeviceSizeIOS, lowMemoryDeviceSizeAndroid,
                 bundleCacheLimitCount, assetCacheLimitCount, bundleCacheLimitCountOnLow, assetCacheLimitCountOnLow,
                 parallelDownloadMaxCount, parallelDownloadMaxCountOnLow, enableSingleAsyncOnLow,
                 optionDefaultInGameQualityOnLow, downloadAutoFadeSize, dataDownloadBGMID, dataDownloadVolume,
                 downloadStorageFreeBuffer, moviePlayClearCacheSize, resetMemoryDownload, resetMemoryGachaMovie,
                 deleteStorageOnLoadBundleError, downloadTimeout, resetUnloadAllWaitMaxSecond, moviePrepWaitTime,
                 UtcOffsetHours, DateChangeHour, ArenaAggregateTime, serviceDeadline, cbtEndTime, raidSystem,
                 isFutureLock, isInstantJVLock, moneyIcon, moneyIconDungeon, moneyIconArena, moneyIconArenaTrinity,
                 moneyIconLimitBreakBattle, moneyIconLimitBreakAssist, moneyIconLimitBreakBattleFestival,
                 moneyIconLimitBreakAssistFestival, moneyIconLimitBreakBattleShopLimited,
                 moneyIconLimitBreakAssistShopLimited, moneyIconGuild, moneyIconGuildBattleMedal, moneyIconGuildBattle,
                 moneyIconCoop, moneyIconFloodCoop, moneyIconFloodCoopTicket, moneyIconAuctionQuest,
                 moneyRecaptureBattle, moneyIconQuest, moneyIconAQuest, paypointIcon, paypointFreeIcon, userExpIcon,
                 userTitleIcon, userTitleRankingIcon, guildTitleIcon, guildTitleRankingIcon, jvPointIcon,
                 staminaTicketIcon, DefaultStoryPointIconID, DefaultEventFloodCoopPointIconID,
                 eventFloodCoopPointIconInfos, moneyEventShopIcon, eventMoneyIcons, isEventSpriteLoadDir)

void GlobalSettings::OnCreated() {
  ComponentSingleton::OnCreated();
  const engine::Color& ambient = defaultCharaAmbient;
  SetAmbientColor(ambient.r, ambient.g, ambient.b, ambient.a);
  // Without a manager the limits aren't passed on here. With one they are copied as numbers, so a
  // later change to these settings doesn't reach the cache by itself.
  if (!AssetLoadManager::isValid()) return;
  AssetCache& cache = AssetLoadManager::instance()->cache();
  cache.bundleCacheLimitCount = GetBundleCacheLimitCount();
  cache.assetCacheLimitCount = GetAssetCacheLimitCount();
}

// The device

bool GlobalSettings::IsLowMemoryDevice() const {
  return engine::Device::Current().memorySize <= lowMemoryDeviceSizeAndroid;
}

int32_t GlobalSettings::GetBundleCacheLimitCount() const {
  return IsLowMemoryDevice() ? bundleCacheLimitCountOnLow : bundleCacheLimitCount;
}

int32_t GlobalSettings::GetAssetCacheLimitCount() const {
  return IsLowMemoryDevice() ? assetCacheLimitCountOnLow : assetCacheLimitCount;
}

int32_t GlobalSettings::GetDefaultOptionInGameQuality() const {
  // One weakness is enough: a device with plenty of memory but slow graphics still gets the low
  // default.
  const bool isWeak = IsLowMemoryDevice() || engine::GraphicsContext::IsSlow();
  return isWeak ? optionDefaultInGameQualityOnLow : optionDefault.ingameQuality;
}

void GlobalSettings::SetSleepTimeout(bool is_off, SleepMask mask) {
  const auto isAllowed = [&] {
    switch (mask) {
      case SleepMask::download:
        return sleepTimeOutNeverSleep_download;
      case SleepMask::skit:
        return sleepTimeOutNeverSleep_skit;
      case SleepMask::inGame:
        return sleepTimeOutNeverSleep_inGame;
      case SleepMask::gacha:
        return sleepTimeOutNeverSleep_gacha;
      case SleepMask::movie:
        return sleepTimeOutNeverSleep_movie;
      default:
        return true; // who asks has looked at a setting of its own
    }
  };
  // A setting that is off blocks releases as well as requests, so the bit of that mask stays as it
  // was.
  if (!isAllowed()) return;
  const uint32_t bit = uint32_t(mask);
  // Each mask needs a bit of its own. With inGame and movie both held, the end of the movie clears
  // only its own bit, the flag stays nonzero and the device stays awake.
  sleepTimeoutFlag = is_off ? sleepTimeoutFlag | bit : sleepTimeoutFlag & ~bit;
  engine::Device::Current().SetKeepAwake(sleepTimeoutFlag != 0);
}

void GlobalSettings::SystemEnv::UpdateAdvertising() {
  advertisingId = engine::Device::Current().advertisingId;
  // Tracking counts as enabled exactly when the device reports an id; there is no second flag to
  // consult.
  advertisingTrackingEnabled = !advertisingId.empty();
}

void GlobalSettings::SystemEnv::UpdateAppSetId() {
  const std::string& id = engine::Device::Current().appSetId;
  appSetId = id.empty() ? noId : id;
}

// The player's options

template <class Self, class Visit>
void GlobalSettings::EachOption(Self& self, Visit visit) {
  // Self is const when SaveOption calls and not const when LoadOption does, so the fields are
  // read-only or writable to match.
  auto& option = self.option;
  const OptionDefault& usual = self.optionDefault;
  const int32_t quality = self.GetDefaultOptionInGameQuality();
  // The keys are what the store knows, so a changed key loses the value that players saved under
  // the old one. Some differ from their field, such as Option_SystemNoticeFreeQuestPoint for
  // systemNoticeCoopStamina.
  visit("Option_IngameQuality", option.ingameQuality, quality);
  visit("Option_IngameInheritAutoMode", option.ingameInheritAutoMode, usual.ingameInheritAutoMode);
  visit("Option_IngameInheritSpeedMode", option.ingameInheritSpeedMode, usual.ingameInheritSpeedMode);
  visit("Option_IngameDirectionSkipType", option.ingameDirectionSkipType, usual.ingameDirectionSkipType);
  visit("Option_IngameSaveCoopEditDeck", option.ingameSaveCoopEditDeck, true);
  visit("Option_IngameQuorinAuto", option.ingameQuorinAuto, false);
  visit("Option_IngameQuorinAutoTarget", option.ingameQuorinAutoTarget, Option::DefaultInGameAutoTarget);
  visit("Option_IngameQuorinAutoSuperSkill", option.ingameQuorinAutoSuperSkill, Option::DefaultInGameSuperSkill);
  visit("Option_IngameQuorinAutoSpecialSkill", option.ingameQuorinAutoSpecialSkill, Option::DefaultInGameSpecialSkill);
  visit("Option_IngameQuorinAutoTensionNormalSkill", option.ingameQuorinAutoTensionNormalSkill,
        Option::DefaultInGameTensionNormalSkill);
  visit("Option_IngameQuorinAutoTensionSpecialSkill", option.ingameQuorinAutoTensionSpecialSkill,
        Option::DefaultInGameTensionSpecialSkill);
  visit("Option_IngameQuorinUpdateSpeed", option.ingameQuorinUpdateSpeed, 0);
  visit("Option_graphicQuorinAdventureQuality", option.graphicQuorinAdventureQuality, quality);
  visit("Option_graphicQuorinFPS", option.graphicQuorinFPS, 1);
  visit("Option_VolumeBGM", option._volumeBGM, usual.volumeBGM);
  visit("Option_VolumeSE", option._volumeSE, usual.volumeSE);
  visit("Option_VolumeVoice", option._volumeVoice, usual.volumeVoice);
  visit("Option_SystemVoiceDownload", option.systemVoiceDownload, usual.systemVoiceDownload);
  visit("Option_SystemVoiceDelete", option.systemVoiceDelete, usual.systemVoiceDelete);
  visit("Option_SystemPushAdmin", option.systemPushAdmin, usual.systemPushAdmin);
  visit("Option_SystemPushStamina", option.systemPushStamina, usual.systemPushStamina);
  visit("Option_SystemOfficeWorkComplete ", option.systemPushOfficeWorkComplete, usual.systemPushOfficeWorkComplete);
  visit("Option_SystemNoticeFreeQuestPoint", option.systemNoticeCoopStamina, usual.systemNoticeCoopStamina);
  visit("Option_SystemPushRescueSignal", option.systemPushRescueSignal, usual.systemPushRescueSignal);
  visit("Option_SystemPushTowerQuestPoint", option.systemPushTowerQuestPoint, usual.systemPushTowerQuestPoint);
  visit("Option_SystemPushSaveDeck", option.systemPushSaveDeck, true);
  visit("Option_SystemDrawButtonEffect", option.systemDrawButtonEffect, true);
  visit("Option_SystemOfficeWorkStampFilterEnabled", option.systemOfficeWorkStampFilterEnabled, false);
}

void GlobalSettings::LoadOption() {
  EachOption(*this, [](std::string_view key, auto& field, auto usual) {
    using Field = std::decay_t<decltype(field)>;
    // Options are kept as int: a bool becomes true for anything but 0, and an enum takes the bare
    // number, which is why it is checked next.
    field = Field(Quorin::PlayerPreferences().GetInt(key, int32_t(usual)));
    if constexpr (std::is_enum_v<Field>) { // another version may know more choices
      if (engine::EnumName(field).empty()) field = usual;
    }
  });
  // EachOption wrote the volume fields directly, past their setters, so the loaded values are sent
  // through them once more.
  option.SetVolumeBGM(option.volumeBGM());
  option.SetVolumeSE(option.volumeSE());
  option.SetVolumeVoice(option.volumeVoice());
}

void GlobalSettings::SaveOption() const {
  // Writes all the options, untouched ones too. After that, a changed default no longer reaches
  // this player, since LoadOption prefers what is stored.
  EachOption(*this, [](std::string_view key, const auto& field, auto) {
    Quorin::PlayerPreferences().SetInt(key, int32_t(field));
  });
}

void GlobalSettings::Option::TakeVolume(int32_t& volume, int32_t value) {
  volume = std::clamp(value, 0, maxVolume); // the store may hold anything
  // Goes out after the clamp, so listeners read the final value, and also when the value is the
  // same as before.
  onVolume.Emit(*this);
}

int32_t GlobalSettings::Option::quality() const {
  // Without a GameFacts instance the game counts as being outside battle, and the adventure
  // quality applies.
  const bool isBattle = GameFacts::isValid() && GameFacts::instance()->isIngame();
  const int32_t chosen = isBattle ? ingameQuality : graphicQuorinAdventureQuality;
  const bool isWeak = engine::GraphicsContext::IsSlow() || GlobalSettings::Current().IsLowMemoryDevice();
  // Only the choice 0 is lowered: on a weak device 0 becomes -1, while 1 stays 1. The field itself
  // isn't changed, so SaveOption still writes 0.
  return chosen == 0 && isWeak ? -1 : chosen;
}

void GlobalSettings::Option::ResetDefaultInGameAuto() {
  // This changes the fields in memory only, so SaveOption has to follow if the reset is to last.
  ingameQuorinAutoTarget = DefaultInGameAutoTarget;
  ingameQuorinAutoSuperSkill = DefaultInGameSuperSkill;
  ingameQuorinAutoSpecialSkill = DefaultInGameSpecialSkill;
  ingameQuorinAutoTensionNormalSkill = DefaultInGameTensionNormalSkill;
  ingameQuorinAutoTensionSpecialSkill = DefaultInGameTensionSpecialSkill;
}

// Colours

void GlobalSettings::SetAmbientColor(float color_r, float color_g, float color_b, float color_a, bool force_emissive) {
  static const int name = engine::PropertyId("_AmbientLightColor");
  // force_emissive replaces only the alpha of the global colour with 1. The effects' colour below
  // has alpha 1 in either case.
  engine::GlobalProperties().SetColor(name, {color_r, color_g, color_b, force_emissive ? 1 : color_a});
  Kavik::ShaderSettings::SetFxAmbientColor({color_r, color_g, color_b, 1});
}

void GlobalSettings::SetStageColor(float color_r, float color_g, float color_b, float color_a) {
  const engine::Color color(color_r, color_g, color_b, color_a);
  Kavik::ShaderSettings::SetStageColor(color);
  Kavik::ShaderSettings::SetSystemAmbientColor(color);
}

// Servers

const ServerInfo& GlobalSettings::CurrentServerInfo() {
  if (givenServer) return *givenServer;
  // The loaded name is kept in the member, so later calls skip the loading unless the name is
  // still empty.
  if (defaultServerName.empty()) defaultServerName = AppServerInfo::Load().defaultServerName;
  const auto named = std::ranges::find(serverInfos, defaultServerName, &ServerInfo::name);
  // The test for an empty name is needed because it could match an entry without a name. An
  // unknown name falls back to serverInfo, and of two entries with the same name the first counts.
  // The result is a reference, so changing serverInfos can leave it dangling.
  return defaultServerName.empty() || named == serverInfos.end() ? serverInfo : *named;
}

/*
 * Checks how the global settings keep options and make their choices: graphics quality by memory
 * and scene, who may keep the screen on, which server is used and which features are fixed. A
 * device made for the test takes the place of the real one through engine::Device::replacement, so
 * tests set its memory and read its keepAwake. Saved options outlive a settings object, so the
 * fixture empties PlayerPrefsWrapper before and after each test.
 */
#include <gtest/gtest.h>

#include "data/player/PlayerPrefsWrapper.h"
#include "engine/base/Hold.h"
#include "engine/device/Device.h"
#include "engine/objects/World.h"
#include "game/session/GameManager.h"
#include "settings/FeatureSettings.h"
#include "settings/GlobalSettings.h"

namespace {

struct GlobalSettingsTest : testing::Test {
  GlobalSettingsTest() { PlayerPrefsWrapper::DeleteAll(); }
  ~GlobalSettingsTest() override { PlayerPrefsWrapper::DeleteAll(); }

  // The order matters: used takes the address of device, and settings is created as an object of
  // the world. Members end in reverse, so device outlives used.
  engine::Device device;
  engine::ScopedValue<engine::Device*> used{engine::Device::replacement, &device};
  engine::World world;
  GlobalSettings& settings = engine::SceneObject::Create("settings").Add<GlobalSettings>();
};

} // namespace

TEST_F(GlobalSettingsTest, OptionsComeBackAsTheyWereSaved) {
  settings.optionDefault.systemPushStamina = true;
  settings.optionDefault.volumeSE = 7;
  device.memorySize = 2501;
  // Nothing is saved yet, so the options come from optionDefault. The memory is just above the
  // 2500 at which quality is lowered.
  settings.LoadOption();
  GlobalSettings::Option& option = settings.option;
  EXPECT_TRUE(option.systemPushStamina && option.systemPushSaveDeck);
  EXPECT_EQ(option.volumeSE(), 7);
  EXPECT_EQ(option.ingameQuality, settings.optionDefault.ingameQuality);

  option.systemPushTowerQuestPoint = false;
  option.ingameQuorinAutoTarget = GameAutoModeTarget::Boss;
  option.ingameDirectionSkipType = InGameDirectionSkipType::Skip;
  option.graphicQuorinAdventureQuality = 2;
  option.SetVolumeBGM(3);
  settings.SaveOption();
  // Wipes the options in memory, so the values checked below can only come from what was saved.
  // option is a reference, so LoadOption fills this same object.
  option = {};
  settings.LoadOption();
  EXPECT_FALSE(option.systemPushTowerQuestPoint);
  EXPECT_EQ(option.ingameQuorinAutoTarget, GameAutoModeTarget::Boss);
  EXPECT_EQ(option.ingameDirectionSkipType, InGameDirectionSkipType::Skip);
  EXPECT_EQ(option.graphicQuorinAdventureQuality, 2);
  EXPECT_EQ(option.volumeBGM(), 3);

  // Values out of range are mended on loading: a volume of 4000 is cut to 10, and an unknown skip
  // type gives way to the default.
  PlayerPrefsWrapper::SetInt("Option_VolumeVoice", 4000);
  PlayerPrefsWrapper::SetInt("Option_IngameDirectionSkipType", 99);
  settings.LoadOption();
  EXPECT_EQ(option.ingameDirectionSkipType, settings.optionDefault.ingameDirectionSkipType);
  EXPECT_EQ(option.volumeVoice(), 10) << "the file may hold anything";
}

TEST_F(GlobalSettingsTest, WeakDevicesGetTheLowestQuality) {
  GameManager& game = engine::SceneObject::Create("game").Add<GameManager>();
  settings.option.ingameQuality = 0;
  settings.option.graphicQuorinAdventureQuality = 2;
  // Only 2500 or less during a battle gives -1. With 2501 the battle uses its own option, 0, and
  // outside battle the adventure option, 2, holds even at 2500.
  for (const auto& [memory, inBattle, quality] : {std::tuple{2500, true, -1}, {2501, true, 0}, {2500, false, 2}}) {
    device.memorySize = memory;
    game.ingameSection = inBattle ? GameManager::IngameSection::Main : GameManager::IngameSection::None;
    EXPECT_EQ(settings.option.quality(), quality) << memory;
  }
}

TEST_F(GlobalSettingsTest, TheScreenStaysOnForWhomeverMayAskForThat) {
  settings.sleepTimeOutNeverSleep_gacha = false;
  struct Step {
    bool on;
    SleepMask who;
    bool isAwake;
  };
  // Gacha's request is ignored because its setting is off. The other two are counted separately:
  // when inGame lets go, movie still keeps the screen on, and only when movie lets go too may it
  // sleep.
  for (const Step& step : {Step{true, SleepMask::gacha, false},
                           {true, SleepMask::inGame, true},
                           {true, SleepMask::movie, true},
                           {false, SleepMask::inGame, true},
                           {false, SleepMask::movie, false}}) {
    settings.SetSleepTimeout(step.on, step.who);
    EXPECT_EQ(device.keepAwake, step.isAwake);
  }
}

// Three sources in rising order: serverInfo, then the first entry of serverInfos with the default
// name, then givenServer.
TEST_F(GlobalSettingsTest, TheServerIsTheGivenOneOrElseTheNamedOne) {
  settings.serverInfo.phpHost = "usual";
  settings.serverInfos = {{.name = "a", .phpHost = "first"}, {.name = "a", .phpHost = "second"}};
  EXPECT_EQ(settings.CurrentServerInfo().phpHost, "usual");
  settings.defaultServerName = "a";
  EXPECT_EQ(settings.CurrentServerInfo().phpHost, "first");

  // givenServer is static and would reach into other tests, so it is set only for this scope.
  const engine::ScopedValue given(GlobalSettings::givenServer, ServerInfo::FromAddress("https://host:8443/some/path"));
  const ServerInfo& info = settings.CurrentServerInfo();
  // The address is split into its parts, and the path loses its leading slash.
  EXPECT_EQ(info.phpHost + " " + info.phpPort + " " + info.phpPath, "host 8443 some/path");
  EXPECT_TRUE(info.isHttps());
  EXPECT_FALSE(ServerInfo::FromAddress("http://host/path").isHttps());
}

TEST_F(GlobalSettingsTest, FeaturesAreFixedUnlessTheFirstEntrySaysOtherwise) {
  using enum Feature::Type;
  // Without a FeatureSettings object every feature asked for here counts as fixed.
  EXPECT_TRUE(FeatureEx::IsFix(StampSaveHistorySend));
  auto& features = engine::SceneObject::Create("features").Add<FeatureSettings>();
  // The first entry for a type decides, so the later Fix changes nothing. CaseC counts as not
  // fixed, and a type without an entry stays fixed.
  features.status = {{HomeReturnTutorial, Feature::State::Unfix},
                     {HomeReturnTutorial, Feature::State::Fix},
                     {MissionFocusTab, Feature::State::CaseC}};
  EXPECT_TRUE(FeatureEx::IsFix(StampSaveHistorySend));
  EXPECT_TRUE(FeatureEx::IsUnfix(HomeReturnTutorial) && FeatureEx::IsUnfix(MissionFocusTab));
}

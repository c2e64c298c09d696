/*
 * Turns the command line into settings for the network, the store, the asset folder and the
 * window, then loads the world and runs the main loop, whose result is the exit status. Most
 * options are bound straight to the fields they set, so those fields hold their final values only
 * after the command line has been read. The network settings live on the stack of main and are
 * reached through a static pointer; they are declared before the world and therefore outlive it.
 */
#include "app/start/Main.h"

#include <cstdio>

#include "app/debug/DeveloperWindow.h"
#include "app/start/Visitor.h"
#include "assets/load/AssetLoadManager.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "engine/base/Log.h"
#include "engine/device/Store.h"
#include "engine/files/Folders.h"
#include "engine/program/MainLoop.h"
#include "net/NetworkSettings.h"
#include "settings/GlobalSettings.h"

namespace {

// Replaces the fixed answers of the base class. Nothing is cached: each question reads its source
// again, so a push token that arrives later is seen by the next call.
class GameNetworkSettings final : public NetworkSettings {
  bool IsUuidRegistered() override { return !PlayerPrefsWrapper::GetUuid().empty(); }
  std::string PushToken() override { return Main::push_token; }
  std::string AdvertisingId() override { return Device().advertisingId; }
  bool IsTrackingEnabled() override { return Device().advertisingTrackingEnabled; }
  // Without a usable app set id the advertising id stands in, which may itself be empty.
  std::string TerminalId() override { return Device().IsUsableAppSetId() ? Device().appSetId : AdvertisingId(); }

 private:
  // By now there are settings: a login comes after them.
  static const GlobalSettings::SystemEnv& Device() { return GlobalSettings::Current().system; }
};

// As on the device of somebody who has played for months: what opened on the way has been told there.
void MarkOpeningsAsTold() {
  namespace prefs = PlayerPrefsWrapper;
  // In two's complement -1 has all 32 bits set, so whichever bit of these values is tested, it
  // reads as set.
  constexpr int32_t allBits = -1;
  for (const std::string_view key :
       {prefs::IsUserExpansionLock, prefs::IsRoomEffectLock, prefs::IsShopTabEffectLock, prefs::IsDeckEffectLock}) {
    prefs::WriteNumber(key, allBits);
  }
  prefs::SetIsRuneLockEffect(false);
}

} // namespace

int main(int argumentCount, char** arguments) {
  engine::CommandLine commandLine("./run", "The client of the game. It starts servers of its own on this machine.");
  engine::ShowOptions show;
  GameNetworkSettings network;
  // Installed before the options are declared, because several of them write into fields of this
  // very object.
  NetworkSettings::replacement = &network;
  show.AddTo(commandLine);
  std::string login;
  commandLine.AddText("--login", "URL", "the login server to play with, in place of the own ones", login);
  commandLine.AddText("--salt", "TEXT", "the 12 characters by which that server knows its clients",
                      network.hashTokenSalt);
  commandLine.AddText("--accounts", "URL", "its account service, where it has one", network.accountServiceTestAddress);
  commandLine.AddText("--store", "FILE", "how the store sells that is played on this machine",
                      engine::Store::Current().paymentsFile);
  std::string plainHttpHost;
  commandLine.AddText("--plain", "HOST", "a server that may be spoken to without encryption", plainHttpHost);
  commandLine.AddText("--shipped", "FOLDER", "the bundles that come with the client",
                      AssetLoadManager::streamingAssetsPath);
  engine::WindowSettings window{.title = "クオリンの灯", .leastWidth = 568, .leastHeight = 320};
  commandLine.AddNumber("--width", "of the window; default: 1136", window.width);
  commandLine.AddNumber("--height", "of the window; default: 640", window.height);
  std::string visit;
  commandLine.AddText("--visit", "NAMES",
                      "tap these buttons one after another: home,btn_Shop,shop.png,quit; -: as lines come in", visit);
  bool isForDevelopers = false;
  commandLine.AddFlag("--developer", "the window for developers, and their commands in battles", isForDevelopers);
  bool isOldHand = false;
  commandLine.AddFlag("--old-hand", "what opens on the way was told on this device long ago", isOldHand);
  int status = 0;
  // A false result means that the program ends here, with the status that reading has set.
  if (!commandLine.Read(argumentCount, arguments, status)) return status;
  // An empty login lacks "://" as well, so leaving the option out ends here too, with status 2.
  if (login.find("://") == std::string::npos) {
    std::fputs("./run: --login needs an address, such as http://127.0.0.1:8000/login\n", stderr);
    return 2;
  }
  GlobalSettings::givenServer = ServerInfo::FromAddress(login);
  // Without the option the list stays as it was; with it the list holds just this one host.
  if (!plainHttpHost.empty()) network.plainHttpHosts = {plainHttpHost};
  engine::OpenLogFile(engine::DataFolder() + "/log.txt");

  engine::World world;
  world.Load("Main");
  if (isForDevelopers) DeveloperWindow::Add();
  if (isOldHand) MarkOpeningsAsTold();
  // A lone "-" takes the steps from the input, other text is sent as the list of steps, and empty
  // text starts no visit.
  if (visit == "-") {
    Visitor::FollowInput();
  } else if (!visit.empty()) {
    Visitor::Send(visit);
  }
  // Set only now because --shipped may have moved the folder while the command line was read.
  window.icon = AssetLoadManager::streamingAssetsPath + "/icon.png";
  return engine::RunMainLoop(world, window, show);
}

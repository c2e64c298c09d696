/*
 * Kills downloading clients at random moments and checks that the next one goes on from what is
 * stored. The clients are real processes running this same program, since only a killed process
 * leaves its files as they happened to be. The test's own game serves to look into the shared
 * folder, while the server's list tells what each client asked for. At the end two clients run at
 * once to completion, and the storage must hold the bundles and the manifest and nothing else.
 */
#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <random>
#include <set>
#include <thread>

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include "LoadingGame.h"
#include "assets/files/AssetBundleUtility.h"
#include "assets/load/AssetBundleDownloader.h"
#include "tests/ChildProgram.h"

namespace {

// The client of the test below: starts the game in the folder and fetches all there is at the address.
int FetchAll(const ChildProgram::Arguments& arguments) {
  engine::KeepFilesBelow(arguments[0]);
  engine::World world;
  // Transfers move only when stepped, which this ties to the frames of the world.
  const engine::Connection transfers = world.onNetwork.Connect(&engine::WebRequest::StepAll);
  engine::SceneObject& main = engine::SceneObject::Create("Main");
  auto& manager = main.Add<AssetLoadManager>();
  const auto rest = [&](auto isOver) {
    while (!isOver()) {
      world.Frame();
      engine::WebRequest::Rest(0.001);
    }
  };
  // Takes up what an earlier client saved. The main manifest is fetched only if `LoadMainManifest`
  // finds that needed; it is then saved and read back from the storage.
  manager.LoadInternalManifest(true, true);
  rest([&] { return !manager.isLoading(); });
  manager.SetDownloadURL(arguments[1]);
  if (manager.LoadMainManifest("7", "7", false, false)) {
    rest([&] { return !manager.isLoading(); });
    if (!manager.SaveReservingMainManifest()) return 1;
    manager.LoadInternalManifest(true, true);
    rest([&] { return !manager.isLoading(); });
  }
  if (!manager.isLoadedMainManifest()) { // another client beside this one deleted it, not knowing who had saved it
    manager.LoadMainManifest("7", "7", false, false);
    rest([&] { return !manager.isLoading(); });
  }
  AssetBundleFiles files(manager.mainManifest()->data, {});
  files.AddNeedDownloadAll(false);
  auto& downloader = main.Add<AssetBundleDownloader>();
  // False means that nothing has to be fetched. The exit status tells of the manifest alone; the
  // test counts the bundles itself.
  if (downloader.StartDownload(files)) rest([&] { return downloader.isFinished(); });
  return 0;
}
// The name must equal the third word that `Client` passes.
const ChildProgram fetchAll("fetch all", &FetchAll);

class Client {
 public:
  Client(std::string folder, std::string address) {
    std::string words[] = {"tests", "--child", "fetch all", std::move(folder), std::move(address)};
    // Points into `words`, which has to live until the process is started. The list ends with a
    // null pointer.
    char* arguments[] = {words[0].data(), words[1].data(), words[2].data(), words[3].data(), words[4].data(), nullptr};
    posix_spawn(&process_, "/proc/self/exe", nullptr, nullptr, arguments, environ);
  }
  // SIGKILL can't be caught, so the client has no chance to tidy up.
  void Kill() { kill(process_, SIGKILL); }
  // Its exit status; -1 for one that was killed.
  int Wait() const {
    int status = 0;
    waitpid(process_, &status, 0);
    return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
  }

 private:
  pid_t process_ = 0;
};

// KILLS=100 in the environment for a longer run.
TEST(InterruptedDownload, TheNextStartGoesOnWhereTheLastWasKilled) {
  const StorageFolder folder;
  BundleServer::Content content;
  // From 0 to 38,961 bytes, so an empty text is among them.
  for (int i = 0; i < 40; i++)
    content["xor/one/many/" + std::to_string(i) + ".csv"] = std::string(i * 999, 'a' + i % 26);
  BundleServer server(folder.path, content);
  server.SetFault([](const std::string& reply, int) {
    // Slows each reply so that a kill can fall between downloads.
    std::this_thread::sleep_for(std::chrono::milliseconds(4));
    return reply;
  });
  LoadingGame game(server);
  game.Begin();
  const AssetBundleData table = game.manager->mainManifest()->data;
  const auto stored = [&] {
    std::set<std::string> names;
    for (auto file = table.begin(); file.isValid(); file = file.next()) {
      AsciiString name;
      file.GetFileName(name);
      // Written as the server lists its requests, so that both sets can be compared.
      if (file.isDownloaded()) names.insert("/and/" + name.ToString());
      // Under its final name a file is whole or absent, whatever the moment of the kill.
      EXPECT_NE(file.Verify(), -1) << "a part of " << name.ToString();
    }
    return names;
  };
  const char* kills = getenv("KILLS");
  // A fixed seed: each run draws the same numbers.
  std::mt19937 random(7);
  std::set<std::string> before;
  server.TakeAsked();
  const auto expectOnlyMissingAsked = [&] {
    for (const std::string& path : server.TakeAsked()) EXPECT_FALSE(before.contains(path)) << path;
  };
  for (int left = kills ? atoi(kills) : 5; left > 0; left--) {
    Client client(folder.path, server.Address());
    const size_t asked = random() % 20;
    // Waits for 0 to 19 requests, but gives up after 1000 rounds, as a client with little left to
    // fetch may never reach the number.
    for (int i = 0; i < 1000 && server.AskedCount() < asked; i++) {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    std::this_thread::sleep_for(std::chrono::microseconds(random() % 8000));
    client.Kill();
    // Waits until the process is gone, so nothing is written while the folder is examined.
    client.Wait();
    // Must come before `before` is renewed: this client is measured by what lay there when it
    // started.
    expectOnlyMissingAsked();
    before = stored();
    if (before.size() == content.size()) { // once more from the beginning
      AssetLoadManager::ClearStorageCaches();
      before.clear();
    }
  }
  const Client last(folder.path, server.Address()), another(folder.path, server.Address());
  EXPECT_EQ(last.Wait(), 0);
  EXPECT_EQ(another.Wait(), 0);
  expectOnlyMissingAsked();
  EXPECT_EQ(stored().size(), content.size());
  size_t files = 0; // nothing lies about but them and the manifest
  for (const auto& entry : std::filesystem::recursive_directory_iterator(AssetBundleUtility::GetStoragePath())) {
    files += entry.is_regular_file();
  }
  EXPECT_EQ(files, content.size() + 1);
}

} // namespace

/*
 * Measures loading and downloading through the asset manager against plain file reads and a plain
 * curl loop. Published collects bundles and their manifest, Server hands them out over HTTP,
 * Folder gives the engine a temporary place for its files, and Game runs frames until the manifest
 * is loaded. Content must be finished before it is requested, and the folder set before a game
 * starts. Locals are declared in that order, so a game is gone before its server, and the server
 * before the content it refers to.
 */
#include <atomic>
#include <filesystem>
#include <fstream>
#include <memory>
#include <string>
#include <thread>
#include <vector>

#include <benchmark/benchmark.h>
#include <curl/curl.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include "assets/files/AssetBundleDataWriter.h"
#include "assets/files/AssetBundleManifestInfo.h"
#include "assets/files/AssetBundleUtility.h"
#include "assets/files/AssetBundleWriter.h"
#include "assets/files/TextAsset.h"
#include "assets/load/AssetBundleDownloader.h"
#include "core/text/Hash.h"
#include "engine/base/Statics.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/objects/World.h"
#include "engine/web/WebRequest.h"

// The whole way through the asset-load manager, frame by frame without a pause, against the bare minimum.

namespace {

using Texts = std::vector<std::string>;

// Bundles with their manifest, as a server gives them out: a file by its stored name.
class Published {
 public:
  // The stored name depends on the hash of the bytes, so the hash and the size are taken first and
  // the bytes are moved into the map last.
  void Add(const std::string& name, std::string bytes) {
    const Int4 hash = Hash::FromBytes(bytes);
    table_.Add({name, hash, hash, static_cast<int>(bytes.size()), {}});
    const std::string stored = AssetBundleUtility::GetStoredFileName(AsciiString(name), hash).ToString();
    names.push_back(stored);
    files[stored] = std::move(bytes);
  }
  // Call it after the last Add, because the manifest is written from the table as it stands. It is
  // stored as "1", which is what Game passes to LoadMainManifest.
  void Finish() {
    AssetBundleWriter writer;
    writer.Add(AssetType::Manifest, "AssetBundleManifestInfo", AssetBundleManifestInfo::ToBytes("1", table_.Write()));
    files["1"] = AssetBundleUtility::Protect(writer.Write(), AssetEncrypt::xor_, AssetBundleUtility::GetManifestName());
  }

  std::map<std::string, std::string> files;
  Texts names; // without the manifest

 private:
  AssetBundleDataWriter table_;
};

// Gives them out on this machine, each connection in a thread of its own.
class Server {
 public:
  explicit Server(const Published& published) : published_(published), listener_(socket(AF_INET, SOCK_STREAM, 0)) {
    // The port stays 0, so the system picks a free one, and getsockname reads it back for the
    // address. The accepting thread starts last, when the socket already listens.
    sockaddr_in place{};
    place.sin_family = AF_INET;
    place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof place;
    auto* plain = reinterpret_cast<sockaddr*>(&place);
    if (bind(listener_, plain, size) != 0 || listen(listener_, 16) != 0) std::abort();
    getsockname(listener_, plain, &size);
    address = "http://127.0.0.1:" + std::to_string(ntohs(place.sin_port)) + "/";
    threads_.emplace_back([this] { Accept(); });
  }
  ~Server() {
    // This makes the waiting accept fail, which ends the first thread. That thread adds to
    // connections_ and threads_, so both may be walked only after it has been joined.
    shutdown(listener_, SHUT_RDWR);
    threads_.front().join();
    for (int connection : connections_) shutdown(connection, SHUT_RDWR);
    for (size_t i = 1; i < threads_.size(); i++) threads_[i].join();
    close(listener_);
  }

  std::string address;

 private:
  void Accept() {
    for (int connection; (connection = accept(listener_, nullptr, nullptr)) >= 0;) {
      connections_.push_back(connection);
      threads_.emplace_back([this, connection] { Serve(connection); });
    }
  }
  void Serve(int connection) const {
    char request[4096]; // each comes in one piece
    // A connection can carry many requests: the loop goes on until the client closes it or the
    // destructor shuts it down.
    for (ssize_t got; (got = recv(connection, request, sizeof request, 0)) > 0;) {
      const std::string_view line(request, got);
      // Skips the five characters of "GET /" and takes what comes before the next space, so "GET
      // /1 HTTP/1.1" asks for "1". Clients may ask only for published names, since at throws for
      // others.
      const std::string& body = published_.files.at(std::string(line.substr(5, line.find(' ', 5) - 5)));
      const std::string head = "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n";
      // MSG_MORE holds the head back so that it can leave together with the body. MSG_NOSIGNAL
      // makes a connection closed by the client an error result instead of a signal that ends the
      // process.
      send(connection, head.data(), head.size(), MSG_NOSIGNAL | MSG_MORE);
      // One send may take only a part of a large body, so the next goes on behind it.
      for (size_t sent = 0; sent < body.size();) {
        const ssize_t part = send(connection, body.data() + sent, body.size() - sent, MSG_NOSIGNAL);
        if (part <= 0) break;
        sent += part;
      }
    }
    close(connection);
  }

  const Published& published_;
  int listener_;
  std::vector<int> connections_;
  std::vector<std::thread> threads_;
};

// The engine keeps its files below this folder as long as the object lives. Statics are cleared
// after each change of the path, so that what one benchmark left in them doesn't reach the next.
class Folder {
 public:
  explicit Folder(const std::string& name) : path(std::filesystem::temp_directory_path().string() + "/" + name) {
    engine::DeleteFolder(path); // left by a run that was broken off
    engine::KeepFilesBelow(path);
    engine::ClearStatics();
  }
  ~Folder() {
    engine::KeepFilesBelow("");
    engine::ClearStatics();
    engine::DeleteFolder(path);
  }
  const std::string path;
};

// The members are made in the order in which they stand: the world first, then the connection
// through which its frames move web requests on, then the object with the manager. The constructor
// returns when the manager has stopped loading, so the manifest can be used from then on.
struct Game {
  explicit Game(const std::string& address) {
    manager.SetDownloadURL(address);
    manager.LoadMainManifest("1", "1", false, true);
    while (manager.isLoading()) world.Frame();
  }
  engine::World world;
  engine::Connection transfers = world.onNetwork.Connect(&engine::WebRequest::StepAll);
  engine::SceneObject& main = engine::SceneObject::Create("Main");
  AssetLoadManager& manager = main.Add<AssetLoadManager>();
};

// 1,000 small assets

constexpr int assetCount = 1000;

Texts SmallTexts() {
  Texts texts(assetCount);
  for (int i = 0; i < assetCount; i++) {
    for (int line = 0; line < 20; line++)
      texts[i] += "line " + std::to_string(line * i) + " of text " + std::to_string(i);
  }
  return texts;
}

void ReadFiles(benchmark::State& state) {
  const Folder folder("loading-files");
  const Texts texts = SmallTexts();
  const auto path = [&](int i) { return folder.path + "/" + std::to_string(i); };
  for (int i = 0; i < assetCount; i++) engine::WriteFile(path(i), texts[i], {.durable = false});
  for (auto _ : state) {
    for (int i = 0; i < assetCount; i++) benchmark::DoNotOptimize(engine::ReadFile(path(i)));
  }
}
BENCHMARK(ReadFiles)->Name("loading/read 1000 files")->Unit(benchmark::kMillisecond)->UseRealTime();

void LoadAssets(benchmark::State& state) {
  const Folder folder("loading-assets");
  Published published;
  AssetBundleWriter bundle;
  for (int i = 0; const std::string& text : SmallTexts()) bundle.Add(AssetType::Text, std::to_string(i++), text);
  published.Add("not/dir/text/many", bundle.Write());
  published.Finish();
  const Server server(published);
  Game game(server.address);
  std::vector<AssetPath> paths;
  // An asset's path is the name of its bundle followed by its own: "not/dir/text/many/7" is text
  // 7.
  for (int i = 0; i < assetCount; i++) paths.emplace_back("not/dir/text/many/" + std::to_string(i));
  for (auto _ : state) {
    auto& loader = engine::SceneObject::Create("Loader").Add<AssetLoader>();
    for (const AssetPath& path : paths) loader.Load<TextAsset>(path);
    while (loader.isLoading()) game.world.Frame();
    if (!loader.Get<TextAsset>(paths.back())) state.SkipWithError("not loaded");
    // Without the clearing, the next iteration could find the assets still in the cache. The
    // request is followed by a frame in which the manager can act on it, all of it outside the
    // measured time.
    state.PauseTiming();
    engine::DestroyNow(&loader.Object());
    game.manager.cache().RequestClearCache();
    game.world.Frame();
    state.ResumeTiming();
  }
}
BENCHMARK(LoadAssets)->Name("loading/load 1000 assets of a bundle")->Unit(benchmark::kMillisecond)->UseRealTime();

// A first start with 500 MB to fetch

constexpr int parallel = 3;

const Published& LargeContent() {
  // Built at the first call and shared by both download benchmarks, so 500 MB are made and hashed
  // just once.
  static const Published published = [] {
    Published made;
    for (int i = 0; i < 500; i++) {
      // The fill byte repeats after 256 bundles, so the first three bytes hold a number of their
      // own: bundles 0 and 256 are filled alike but begin with "100" and "356". That keeps their
      // contents, and with them their hashes, apart.
      std::string bytes(1'000'000, static_cast<char>(i));
      bytes.replace(0, 3, std::to_string(100 + i));
      made.Add("not/one/large/" + std::to_string(i), std::move(bytes));
    }
    made.Finish();
    return made;
  }();
  return published;
}

void BareDownload(benchmark::State& state) {
  const Folder folder("loading-bare");
  const Published& published = LargeContent();
  const Server server(published);
  for (auto _ : state) {
    CURLM* transfers = curl_multi_init();
    size_t next = 0;
    int running = 0;
    // Starts the next file in line. The file is set both as the target of the data and as the
    // private pointer, through which the loop below finds it again to close it. Curl copies the
    // URL, so the temporary string may go.
    const auto begin = [&] {
      CURL* transfer = curl_easy_init();
      const std::string& name = published.names[next++];
      const std::string path = folder.path + "/" + name;
      std::filesystem::create_directories(path.substr(0, path.rfind('/')));
      FILE* file = fopen(path.c_str(), "w");
      curl_easy_setopt(transfer, CURLOPT_URL, (server.address + name).c_str());
      curl_easy_setopt(transfer, CURLOPT_NOPROXY, "*");
      curl_easy_setopt(transfer, CURLOPT_WRITEDATA, file);
      curl_easy_setopt(transfer, CURLOPT_PRIVATE, file);
      curl_multi_add_handle(transfers, transfer);
    };
    while (next < parallel) begin();
    do {
      curl_multi_perform(transfers, &running);
      int left;
      while (CURLMsg* news = curl_multi_info_read(transfers, &left)) {
        // Copied out first, because the message is no longer valid once its handle has been
        // removed.
        CURL* transfer = news->easy_handle;
        FILE* file = nullptr;
        curl_easy_getinfo(transfer, CURLINFO_PRIVATE, &file);
        fclose(file);
        curl_multi_remove_handle(transfers, transfer);
        curl_easy_cleanup(transfer);
        // The count comes from curl_multi_perform, which ran before this transfer was added, so it
        // is raised by hand. Otherwise, if the last active transfers ended together, it would be 0
        // and the outer loop would stop with new ones just begun.
        if (next < published.names.size()) begin(), running++;
      }
      curl_multi_poll(transfers, nullptr, 0, 1, nullptr);
    } while (running > 0);
    curl_multi_cleanup(transfers);
    state.PauseTiming();
    engine::DeleteFolder(folder.path);
    state.ResumeTiming();
  }
}
BENCHMARK(BareDownload)->Name("loading/fetch 500 MB by the bare library")->Unit(benchmark::kMillisecond)->UseRealTime();

void FirstStart(benchmark::State& state) {
  const Folder folder("loading-start");
  const Server server(LargeContent());
  for (auto _ : state) {
    {
      // A new game for each iteration, so fetching the manifest is timed too. The block ends the
      // game before its folder is deleted.
      Game game(server.address);
      AssetBundleFiles files(game.manager.mainManifest()->data, {});
      files.AddNeedDownloadAll(false);
      auto& downloader = game.main.Add<AssetBundleDownloader>();
      if (!downloader.StartDownload(files, parallel)) return state.SkipWithError("nothing to fetch");
      while (!downloader.isFinished()) game.world.Frame();
    }
    state.PauseTiming();
    // The next iteration has to find nothing stored, or there would be nothing left to fetch.
    engine::DeleteFolder(folder.path);
    state.ResumeTiming();
  }
}
BENCHMARK(FirstStart)->Name("loading/fetch 500 MB by the game")->Unit(benchmark::kMillisecond)->UseRealTime();

} // namespace

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <numeric>

#include <benchmark/benchmark.h>

#include "assets/load/AssetLoadManager.h"
#include "benchmarks/ui/FrameWork.h"
#include "cards/info/ICardInfo.h"
#include "cards/status/CloneCardStatus.h"
#include "engine/device/ManualClock.h"
#include "engine/draw/Picture.h"
#include "engine/files/Folders.h"
#include "engine/objects/MakeTemplate.h"
#include "engine/objects/World.h"
#include "engine/ui/Canvas.h"
#include "settings/OutGameSettings.h"
#include "shared/icons/CharIconListItem.h"
#include "shared/icons/CharacterCardIcon.h"
#include "tests/end_to_end/Program.h"
#include "ui/images/ImagePaths.h"
#include "ui/lists/FilledList.h"

// A player leafs through all their cards: each row that comes into view gets another card, whose picture is loaded from
// the device and whose stars, element and value are set.

namespace {

namespace fs = std::filesystem;

constexpr int32_t cardCount = 500, columns = 8;
constexpr float viewHeight = 520;

class IconCard : public ICardInfo {
 public:
  explicit IconCard(const BattleCardRow& row) : ICardInfo(row.key, std::make_shared<ICardData>(row)) {
    status_ = std::make_shared<CloneCardStatus>();
  }
};

BattleCardRow Row(int32_t i) {
  BattleCardRow row;
  row.key = 100'000'000 + i;
  row.imageid = 100'000'000 + i;
  row.rarity = static_cast<Rarity>(i % 5 + 1);
  row.element = static_cast<ElementType>(i % 6 + 1);
  return row;
}

// The pictures of all cards, packed as the application carries them.
class PackedPictures {
 public:
  PackedPictures() {
    fs::remove_all(folder_);
    std::ofstream shipped(Write("shipped.txt"));
    engine::Picture picture{116, 116, std::vector<engine::Color32>(116 * 116)};
    uint32_t noise = 1;
    for (engine::Color32& pixel : picture.pixels) {
      noise = noise * 1664525 + 1013904223;
      pixel = engine::Color32(uint8_t(noise >> 24), uint8_t(noise >> 16), 90);
    }
    const std::string bytes = picture.EncodePng();
    for (int32_t i = 0; i < cardCount; i++) {
      const std::string path = LoadSupportUtility::GetCardIconImagePath(Row(i).imageid);
      std::ofstream(Write(path + ".png")) << bytes;
      shipped << path << "\n";
    }
    shipped.close();
    Program packer("packer", {"--content", folder_ / "content", "--output", folder_ / "packed"}, folder_);
    if (packer.Wait() != 0) throw std::runtime_error(packer.Output());
    engine::KeepFilesBelow(folder_);
    AssetLoadManager::streamingAssetsPath = folder_ / "packed/shipped";
  }
  ~PackedPictures() {
    engine::KeepFilesBelow("");
    fs::remove_all(folder_);
  }

 private:
  fs::path Write(const std::string& name) {
    const fs::path path = folder_ / "content" / name;
    fs::create_directories(path.parent_path());
    return path;
  }

  fs::path folder_ = fs::temp_directory_path() / "client_icon_bench";
};

struct CardScreen {
  CardScreen() {
    for (int32_t i = 0; i < cardCount; i++) cards.push_back(std::make_shared<IconCard>(Row(i)));
    engine::SceneObject& main = engine::SceneObject::Create("Main");
    main.Add<OutGameSettings>();
    auto& assets = main.Add<AssetLoadManager>();
    assets.LoadInternalManifest(false, true);
    while (assets.isLoading()) Frame();

    engine::SceneObject& canvas = engine::SceneObject::Create("canvas");
    canvas.Add<engine::Canvas>();
    auto& object = engine::SceneObject::Create("list", &canvas);
    object.Add<engine::RectTransform>().SetSizeDelta({124 * columns, viewHeight});
    list = &object.Add<DynamicList>();
    auto& view = engine::SceneObject::Create("view", &object).Add<engine::RectTransform>();
    list->viewport = &view;
    list->content = &engine::SceneObject::Create("content", &view.Object()).Add<engine::RectTransform>();
    list->isSnap = false;
    list->OnCreated();
    list->settings.constraintCount = columns;
    row->GetOrAdd<engine::RectTransform>().SetSizeDelta({124, 128});
    const auto show = [this](CharIconListItem& item, int index) {
      item.Icon()->SetCard(cards[index], false);
      item.Icon()->SetViewStatus(CardSortType::Level);
    };
    FillList<CharIconListItem>(list, cardCount, list.Get(), show, row.get());
    Frame();
    while (assets.isLoading()) Frame(); // the first cards
  }
  // From end to end in four seconds. Gives what each frame took.
  std::vector<double> Scroll() {
    FrameWork work(world);
    std::vector<double> seconds;
    const float end = list->content->SizeDelta().y - viewHeight;
    for (float place = 0; place < end; place += 34) {
      list->content->SetAnchoredPosition({0, place});
      clock.Pass(1 / 60.0);
      seconds.push_back(work.Frame());
    }
    return seconds;
  }
  void Frame() {
    clock.Pass(1 / 60.0);
    world.Frame();
  }

  engine::ManualClock clock;
  engine::World world;
  CardArray cards;
  std::unique_ptr<engine::SceneObject> row = engine::MakeTemplate<CharIconListItem>();
  engine::Ref<DynamicList> list;
};

// Of all frames the longest counts: there the list would jerk. What others do on the machine meanwhile doesn't: a frame
// takes as long as the shortest time that it took.
void Scroll(benchmark::State& state) {
  const PackedPictures pictures;
  CardScreen screen;
  // From now on all pictures are stored on the device, as those are that a player has fetched.
  std::vector<double> shortest(screen.Scroll().size(), 1);
  for (auto _ : state) {
    const std::vector<double> seconds = screen.Scroll();
    state.SetIterationTime(std::accumulate(seconds.begin(), seconds.end(), 0.0));
    std::ranges::transform(shortest, seconds, shortest.begin(), [](double a, double b) { return std::min(a, b); });
  }
  state.counters["longest frame ms"] = std::ranges::max(shortest) * 1000;
}
BENCHMARK(Scroll)
    ->Name("list/500 card icons, from end to end")
    ->UseManualTime()
    ->Iterations(3)
    ->Unit(benchmark::kMillisecond);

} // namespace

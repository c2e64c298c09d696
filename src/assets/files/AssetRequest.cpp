#include "assets/files/AssetRequest.h"

#include <algorithm>
#include <chrono>
#include <numeric>
#include <utility>

#include "assets/files/TemplateMaker.h"
#include "engine/device/Clock.h"

namespace {

using Time = std::chrono::steady_clock;
constexpr std::chrono::milliseconds shareOfFrame(3), shareOfAll(12);

// Many requests may be under way. Whoever is asked first in a frame gets on in any case.
Time::time_point EndForAll() {
  static int frame = 0;
  static Time::time_point end;
  const int now = engine::Clock::Current().FrameNumber();
  if (std::exchange(frame, now) != now) end = Time::now() + shareOfAll;
  return end;
}

std::vector<size_t> AllOf(const AssetBundle& bundle) {
  std::vector<size_t> entries(bundle.Count());
  std::iota(entries.begin(), entries.end(), 0);
  return entries;
}

} // namespace

AssetRequest::AssetRequest(std::shared_ptr<AssetBundle> bundle) : AssetRequest(bundle, AllOf(*bundle), nullptr) {}

AssetRequest::AssetRequest(std::shared_ptr<AssetBundle> bundle, std::vector<size_t> entries, Fits fits)
    : bundle_(std::move(bundle)), fits_(std::move(fits)), entries_(std::move(entries)), makers_(entries_.size()) {
  if (IsQuick()) {
    DecodeAll();
  } else {
    work_.emplace([this] { DecodeAll(); });
  }
}

std::shared_ptr<AssetRequest> AssetRequest::LoadLarge(std::shared_ptr<AssetBundle> bundle) {
  if (auto underWay = bundle->large_.lock()) return underWay;
  std::vector<size_t> large;
  for (size_t i = 0; i < bundle->Count(); i++) {
    const AssetBundle::Entry& entry = bundle->entries_[i];
    const bool isLarge = entry.type == AssetType::Texture || entry.type == AssetType::Mesh;
    if (isLarge && entry.loaded.expired()) large.push_back(i);
  }
  const std::shared_ptr<AssetRequest> request(new AssetRequest(bundle, std::move(large), nullptr));
  bundle->large_ = request;
  return request;
}

// Some kilobytes, and no pictures, which are far larger once they are decoded.
bool AssetRequest::IsQuick() const {
  constexpr size_t few = 16 << 10;
  size_t length = 0;
  for (size_t index : entries_) {
    const AssetBundle::Entry& entry = bundle_->entries_[index];
    length += entry.type == AssetType::Texture ? few : entry.length;
  }
  return length < few;
}

void AssetRequest::DecodeAll() {
  for (size_t i = 0; i < entries_.size(); i++) {
    makers_[i] = bundle_->Decode(entries_[i]);
    decoded_++;
  }
}

float AssetRequest::progress() const {
  if (entries_.empty()) return 1;
  return static_cast<float>(decoded_ + made_) / static_cast<float>(2 * entries_.size());
}

bool AssetRequest::isDone() {
  if (work_ && !work_->IsDone()) return false;
  const Time::time_point end = std::min(Time::now() + shareOfFrame, EndForAll());
  while (made_ < entries_.size() && (!work_ || Time::now() < end)) MakeNext();
  return made_ == entries_.size();
}

void AssetRequest::MakeNext() {
  auto* large = makers_[made_].target<TemplateMaker>();
  if (large && !large->Prepare()) return; // the caller looks at the clock
  const size_t index = made_++;
  std::shared_ptr<engine::Object> asset = bundle_->Make(entries_[index], std::exchange(makers_[index], nullptr));
  if (!asset) return;
  const bool fits = !fits_ || fits_(*asset);
  (fits ? assets_ : others_).push_back(std::move(asset));
  if (fits && fits_) made_ = entries_.size();
}

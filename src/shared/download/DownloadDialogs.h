#pragma once

#include <cstdint>

#include "assets/load/AssetLoadManager.h"
#include "engine/base/Callback.h"

// Opens the dialogs of downloads, in their own context of pages. Sizes are in bytes. Where a dialog can't be shown, its
// callback goes without having been called.
namespace DownloadDialogs {

using Closed = engine::Callback<void()>;
using YesNo = engine::Callback<void(bool isYes)>;

// What the player says to a download with voices of stories.
struct Consent {
  bool isYes = false;
  bool withVoices = true;
};
using OnConsent = engine::Callback<void(Consent consent)>;

void OpenDownloadUpdate(int64_t size, const YesNo& on_complete);
void OpenDownloadAddition(int64_t size, const YesNo& on_complete);
void OpenDownloadAdditionContents(int64_t size, int64_t voice_size, const OnConsent& on_complete);
void OpenDownloadAll(int64_t size, int64_t voice_size, const OnConsent& on_complete);
void OpenDownloadAllAlready(const Closed& on_complete);
void OpenDownloadCapacityError(const Closed& on_complete);
void OpenDownloadComplete(bool is_voice, const Closed& on_complete);
// Asks whether to try again.
void OpenErrorMessage(AssetLoadManager::ErrorType type, const YesNo& on_complete);
void OpenDownloadRepair(const YesNo& on_complete);
void OpenDownloadRepairComplete(const Closed& on_complete);

} // namespace DownloadDialogs

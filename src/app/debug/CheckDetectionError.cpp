/*
 * Decides by the text of a log message whether a test tolerates it, with three options that all
 * callers share. Each check also returns true for a message that isn't of its kind, so
 * CheckAllError can join them with "and": a single kind that isn't tolerated makes it false.
 */
#include "app/debug/CheckDetectionError.h"

#include "assets/load/AssetLoadManager.h"

void CheckDetectionError::SetOptions(bool assetbudle_error, bool null_reference_error,
                                     bool unassigned_reference_error) {
  assetBundleError = assetbudle_error;
  nullReference = null_reference_error;
  unassignedReference = unassigned_reference_error;
}

engine::Value CheckDetectionError::SetOptionsAutomationParam(const std::vector<engine::Value>& args) {
  bool* const options[] = {&assetBundleError, &nullReference, &unassignedReference};
  // With two arguments, for example, unassignedReference keeps its value.
  for (size_t i = 0; i < std::size(options) && i < args.size(); i++) *options[i] = args[i].Get<bool>(*options[i]);
  return true;
}

bool CheckDetectionError::CheckAssetBundleError(std::string_view message) {
  using ErrorType = AssetLoadManager::ErrorType;
  // Kinds are tried by number from 0 on, so one that is added behind LoadLocalAsset wouldn't be
  // looked for.
  for (int kind = 0; kind <= int(ErrorType::LoadLocalAsset); kind++) {
    const std::string told = " : " + std::string(engine::EnumName(ErrorType(kind)));
    if (message.find(told) != std::string_view::npos) return assetBundleError;
  }
  return true;
}

bool CheckDetectionError::CheckNullReferenceError(std::string_view message) {
  return nullReference || message.find("NullReference") == std::string_view::npos;
}

bool CheckDetectionError::CheckUnassignedReferenceError(std::string_view message) {
  return unassignedReference || message.find("UnassignedReference") == std::string_view::npos;
}

bool CheckDetectionError::CheckAllError(std::string_view message) {
  return CheckAssetBundleError(message) && CheckNullReferenceError(message) && CheckUnassignedReferenceError(message);
}

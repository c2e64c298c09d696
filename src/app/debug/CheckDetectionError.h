#pragma once

#include <string_view>
#include <vector>

#include "engine/base/Value.h"

// Tells automatic tests whether a message of the log is one that they put up with. Options that are true tolerate that
// kind of error.
namespace CheckDetectionError {

enum class ErrorType { AssetBundle, NullReference, UnassignedReference, Max };

inline bool assetBundleError = true;
inline bool nullReference = true;
inline bool unassignedReference = true;

void SetOptions(bool assetbudle_error, bool null_reference_error, bool unassigned_reference_error);
// In the same order; what is missing stays as it is.
engine::Value SetOptionsAutomationParam(const std::vector<engine::Value>& args);

bool CheckAssetBundleError(std::string_view message);
bool CheckNullReferenceError(std::string_view message);
bool CheckUnassignedReferenceError(std::string_view message);
bool CheckAllError(std::string_view message);

} // namespace CheckDetectionError

#pragma once

#include <stdexcept>
#include <string>

#include "engine/describe/Json.h"
#include "engine/files/Files.h"

namespace servers {

// The samples in content/server/. They are read anew each time, so that a change shows at once.
class Content {
 public:
  explicit Content(std::string folder) : folder_(std::move(folder)) {}

  bool Has(const std::string& name) const { return engine::FileExists(PathOf(name)); }

  // Throws std::runtime_error with the file and the place when it can't be read.
  template <class T>
  T Read(const std::string& name) const {
    T record;
    const engine::ReadResult result = engine::FromJson(engine::ReadFile(PathOf(name)).value_or(""), record);
    if (!result) throw std::runtime_error(PathOf(name) + ": " + result.error);
    return record;
  }

 private:
  std::string PathOf(const std::string& name) const { return folder_ + "/" + name + ".json"; }

  std::string folder_;
};

} // namespace servers

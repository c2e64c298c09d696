#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <string>

#include "data/tables/TableAsset.h"

namespace servers {

// The master tables as the servers read them: from their sources, anew when one has changed. Those of the game lie in
// content/tables/, those that only servers know in content/server/.
class Tables {
 public:
  // Where content/server/ is.
  explicit Tables(std::string folder) : folder_(std::move(folder)) {}

  // Throws std::runtime_error with the file and the place when it can't be read. Good until the next request.
  template <class T>
  const T& Get() const {
    return static_cast<const T&>(Read(*TableClassBase::Find(engine::typeOf<T>)));
  }

 private:
  struct Known {
    std::filesystem::file_time_type changed;
    std::unique_ptr<TableAsset> table;
    std::unique_ptr<TableAsset> former; // who has asked before in this request still reads it
  };
  const TableAsset& Read(const TableClassBase& tableClass) const;

  std::string folder_;
  mutable std::map<std::string_view, Known> known_;
};

} // namespace servers

#pragma once

#include <memory>
#include <string>

#include <gtest/gtest.h>

#include "data/tables/TableBytes.h"
#include "tools/packer/tables/TableSource.h"

// Makes tables out of sources as the packer does it, and loads them as the game does.
template <class T>
class TableMaker {
 public:
  // The table becomes the instance of its class until this ends.
  TableMaker(std::string_view className, const std::string& source) {
    Conversion conversion("test.csv");
    const std::string bytes = TableSource(className, source, conversion).Convert();
    EXPECT_EQ(conversion.complaints, std::vector<std::string>());
    TableFromBytes(bytes, table_);
    table_->_SetInstance();
  }
  ~TableMaker() { table_->_ClearInstance(); }

  const T& operator*() const { return static_cast<const T&>(*table_); }
  const T* operator->() const { return &**this; }
  const T* Get() const { return &**this; }

 private:
  std::unique_ptr<TableAsset> table_;
};

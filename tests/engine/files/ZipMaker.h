#pragma once

#include <map>
#include <string>

#include <gtest/gtest.h>
#include <sys/stat.h>
#include <zip.h>

#include "engine/files/Files.h"

// The bytes of a zip archive with these files. A name that ends in "@" is a link, without the "@".
inline std::string MakeZip(const std::map<std::string, std::string>& files) {
  const std::string path = testing::TempDir() + "made.zip";
  zip_t* archive = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
  for (const auto& [name, text] : files) {
    const bool isLink = name.ends_with('@');
    zip_source_t* source = zip_source_buffer(archive, text.data(), text.size(), 0);
    const zip_int64_t index = zip_file_add(archive, name.substr(0, name.size() - isLink).c_str(), source, 0);
    if (isLink) zip_file_set_external_attributes(archive, index, 0, ZIP_OPSYS_UNIX, (S_IFLNK | 0777u) << 16);
  }
  EXPECT_EQ(zip_close(archive), 0);
  std::string bytes = *engine::ReadFile(path);
  engine::DeleteFile(path);
  return bytes;
}

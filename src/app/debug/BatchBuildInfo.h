#pragma once

#include <string>

#include "engine/objects/Asset.h"

// Of what this build was made.
class BatchBuildInfo : public engine::Asset {
 public:
  std::string revision;
  std::string branch;
  std::string stage;

  DESCRIBE(BatchBuildInfo, revision, branch, stage)
};

#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "records/Results.h"
#include "records/player/DiffResult.h"

// The first line of every request to the social server and of every reply. Each array holds no or one element.

namespace proto {

// The server's counters, sent back with the next request.
struct BodyHeaderSvSendData {
  std::string cv;
  int32_t rc = 0;
  int8_t rf = 0; // 1 when the request is sent again
  DESCRIBE(BodyHeaderSvSendData, cv, rc, rf)
};

struct BodyHeaderSvReceiveData {
  std::string cv;
  int32_t rc = 0;
  DESCRIBE(BodyHeaderSvReceiveData, cv, rc)
};

struct BodyHeaderSendData {
  std::vector<BodyHeaderSvSendData> sv;
  std::vector<CommonResultSendData> cmn;
  DESCRIBE(BodyHeaderSendData, sv, cmn)
};

struct BodyHeaderReceiveData {
  std::vector<BodyHeaderSvReceiveData> sv;
  std::vector<CommonResultReceiveData> cmn;
  std::vector<ErrorResultReceiveData> wrn; // the request counts as refused
  std::vector<DiffResultReceiveData> diff;
  DESCRIBE(BodyHeaderReceiveData, sv, cmn, wrn, diff)
};

} // namespace proto

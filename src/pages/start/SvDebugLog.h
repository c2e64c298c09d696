#pragma once

namespace proto {
struct CommonResultReceiveData;
}

// A place to look at what each reply of the social server brings for everybody: stop here, or print it.
class SvDebugLog {
 public:
  static void Init(); // from the title, each time

 private:
  static void onCommonResultRecvCall(const proto::CommonResultReceiveData*) {}
};

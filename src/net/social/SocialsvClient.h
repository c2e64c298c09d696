#pragma once

#include <memory>
#include <string>

#include "engine/base/Signal.h"
#include "net/http/HttpSendQueue.h"
#include "net/social/SocialsvProtoGen.h"

class DiffResultDataManagerGen;
namespace proto {
struct GetOnceDiffResultAllReceiveData;
}

// The session with the social server: transmits every request of SocialsvProtoGen, one after the other, keeps the
// session key and the server's counters, and shows errors to the player. The network facade makes it at the first
// handshake and ends it with itself.
class SocialsvClient : public engine::Tracked {
 public:
  SocialsvClient(const std::string& sessionKey, const std::string& url);

  // Speaks to another server, or begins a new session. Requests that still wait are given up.
  void ChangeHost(const std::string& sessionKey, const std::string& url);
  // Once a frame.
  void Poll();
  // Somebody waits for a request.
  bool isBusy() const;

  const std::string& sessKey() const { return sessKey_; }
  // Of the latest reply; null when that was a warning, and while a request is under way.
  const proto::CommonResultReceiveData* commonData() const { return commonData_.get(); }

  // Makes the store of the player's data, once, and asks for all of it when somebody wants to hear of that.
  template <class Store = DiffResultDataManagerGen>
  void EnableDiff(SocialsvProtoGen::RecvSuccessCallback<proto::GetOnceDiffResultAllReceiveData> recv_success_cb,
                  Refused recv_warning_cb) {
    if (DiffMgr) return;
    auto store = std::make_shared<Store>();
    DiffMgr = store;
    if (recv_success_cb || recv_warning_cb) store->SendGetOnceDiffResultAll(recv_success_cb, recv_warning_cb);
  }

  std::shared_ptr<DiffResultDataManagerGen> DiffMgr; // ends with the client
  std::shared_ptr<HttpAESCrypt> crypt;               // for what is posted from now on; none for plain bodies

 private:
  int ProtoSendCall(const std::string& json, int method, const RecvFunc& receive);
  int SendQuietlyCall(const std::string& json, int method, const RecvFunc& receive);
  HttpPost MakePost(const std::string& json, int method, const RecvFunc& receive);
  void OnPreSend(HttpPost& post);
  void OnRetry(std::string& body);
  std::string BodyHeader(bool isRetry) const;

  void PreWarningReceive(const HttpReply& reply, int method);
  void ErrorReceive(int64_t code, const std::string& text, bool is_simple);
  bool OnNetworkRetry(HttpFailure failure, const RetryFunc& retry);
  bool OnQuietRetry(HttpFailure failure, const RetryFunc& retry);
  void MakeRoomForMessage();

  std::string sessKey_;
  std::string apiUrl_;
  HttpSendQueue sendQueue_;
  std::shared_ptr<proto::BodyHeaderSvReceiveData> bodyHeaderSvData_; // to be sent back
  std::shared_ptr<proto::CommonResultReceiveData> commonData_;
  struct {
    RetryFunc retry; // of a quiet request that met a broken line
    double at = 0;
  } later_;
  engine::Connection connections_[6];
};

/*
 * Carries one post at a time from SendPost to its reply. Transmit starts a web request whose end
 * arrives in OnDone, while OnFrame looks after what no request reports: a refusal, a pause that
 * has run out and the time-out. From there Answer ends the post, or Fail plans another try, leaves
 * the post to its owner or tells the receiver. While the client is sending, one of request_,
 * nextTryAt_ and refusal_ is set; when none is and post_ still stands, the post waits for a
 * decision.
 */
#include "net/http/HttpClient.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <utility>

#include "engine/device/Clock.h"
#include "engine/text/Strings.h"
#include "engine/web/WebAddress.h"
#include "engine/web/WebRequest.h"
#include "net/NetworkLog.h"
#include "net/NetworkSettings.h"
#include "net/crypt/HttpAESCrypt.h"
#include "net/http/Unpack.h"

namespace {

constexpr size_t MaxReplySize = size_t(32) << 20; // of the packed and of the unpacked text

// Passwords and session keys travel in the open over plain http.
bool IsSafe(const std::string& address) {
  if (address.starts_with("https://")) return true;
  if (!address.starts_with("http://")) return false;
  const std::string host = engine::HostOf(address);
  if (host == "127.0.0.1" || host == "[::1]" || engine::EqualsIgnoreCase(host, "localhost")) return true;
  // Beyond the device itself, plain http is open only to hosts named in the settings, whatever
  // their case.
  const std::vector<std::string>& allowed = NetworkSettings::Current().plainHttpHosts;
  return std::ranges::any_of(allowed, [&](const std::string& name) { return engine::EqualsIgnoreCase(name, host); });
}

HttpReply ReplyFor(HttpFailure failure) {
  switch (failure) {
    case HttpFailure::Timeout:
      return {HttpReply::TimedOut, "HttpClient on Timeout", ""};
    case HttpFailure::Code502:
      return {HttpReply::Lost, "HttpClient on BadGateway", ""};
    default:
      return {HttpReply::Lost, "HttpClient on disconnection", ""};
  }
}

} // namespace

HttpClient::HttpClient() = default;
HttpClient::~HttpClient() = default;

// The post ends before the base class takes the component down, as what it holds may still call
// this object.
void HttpClient::OnTeardown() {
  ClearSend();
  ComponentSingleton::OnTeardown();
}

// A failed post that waits for a decision doesn't count as sending, so it is replaced here without
// a reply.
int HttpClient::SendPost(HttpPost post) {
  if (IsSending()) {
    NetworkLog::LogWarning("Send busy. now sendding... " + post_->url);
    return -1;
  }
  // What the former post holds may call back here when it ends: that is last.
  const std::optional<HttpPost> former = std::exchange(post_, std::move(post));
  // Voids the retry functions handed out for the former post, since SendRetry compares this
  // number.
  serial_++;
  autoRetryCounts_ = {};
  Transmit();
  return 0;
}

void HttpClient::ClearSend() {
  request_.reset();
  nextTryAt_.reset();
  refusal_.clear();
  autoRetryCounts_ = {};
  // The post is destroyed when the function returns, with all fields already reset, so what its
  // end calls finds a free client.
  const std::optional<HttpPost> ended = std::exchange(post_, std::nullopt);
}

void HttpClient::ClearUndecided() {
  if (!IsSending()) ClearSend();
}

// A request that can't be built or started is not reported from here: SendPost may be the caller
// and has promised the reply for a later frame. The reason waits in refusal_ for OnFrame.
void HttpClient::Transmit() {
  try {
    sentAt_ = engine::Clock::Current().RealTime();
    request_ = MakeRequest();
    request_->Send();
  } catch (const std::exception& error) {
    request_.reset();
    refusal_ = error.what();
  }
}

void HttpClient::TransmitAgain() {
  nextTryAt_.reset();
  // The callback changes the kept body itself, so its changes add up over several tries.
  post_->onRetry(post_->body);
  Transmit();
}

std::unique_ptr<engine::WebRequest> HttpClient::MakeRequest() {
  if (!IsSafe(post_->url)) throw std::runtime_error("the server's address is not a safe one");
  // A copy is enciphered, so post_->body stays plain for onRetry and the next try.
  std::string bytes = post_->body;
  if (post_->crypt && post_->crypt->enabled() && !bytes.empty()) {
    std::optional<std::string> encrypted = post_->crypt->EncryptStringToBytes(bytes);
    if (!encrypted) throw std::runtime_error("the request can't be enciphered");
    bytes = std::move(*encrypted);
  }

  auto request = std::make_unique<engine::WebRequest>(post_->url, "POST");
  request->SetStrict(true);
  request->SetBody(std::move(bytes));
  request->SetHeader("Content-Type", post_->contentType);
  if (!post_->cookie.empty()) request->SetHeader("Cookie", post_->cookie);
  if (acceptCompressEnable) request->SetHeader("Accept-Encoding", "gzip, deflate");
  request->SetReplyLimit(MaxReplySize);
  request->SetPinnedKeys(acceptAllCertificatePubKeyList);
  request->SetOnDone({this, &HttpClient::OnDone});
  return request;
}

// An answer that came while the game stood still is taken before this looks at the time.
void HttpClient::OnFrame() {
  const double now = engine::Clock::Current().RealTime();
  if (!refusal_.empty()) {
    // The refusal is emptied before Answer runs; otherwise the client would still count as sending
    // and turn down a post from the receiver.
    Answer({HttpReply::NotSent, std::exchange(refusal_, {}), ""});
  } else if (nextTryAt_ && now >= *nextTryAt_) {
    TransmitAgain();
  } else if (request_ && now - sentAt_ >= timeoutTime) {
    // The request goes first, because SendRetry refuses while one is set and the owner may call it
    // from within Fail.
    request_.reset();
    Fail(HttpFailure::Timeout);
  }
}

void HttpClient::OnDone(engine::WebRequest&) {
  // From here on the next request may go out, also from what is called below.
  const std::unique_ptr<engine::WebRequest> request = std::move(request_);
  if (request->Result() == engine::WebResult::ConnectionError) return Fail(HttpFailure::Disconnect);
  // Other statuses, 500 among them, are answers of the server and go to the receiver.
  if (request->Status() == 502) return Fail(HttpFailure::Code502);
  Answer(ReadReply(*request));
}

void HttpClient::Fail(HttpFailure failure) {
  const HttpReply reply = ReplyFor(failure);
  NetworkLog::LogWarning(reply.text + ": " + post_->url);
  // Each kind has its own count. With a pause of 0.5 seconds the tries follow after 0.5, 1 and 2
  // seconds, and the fourth failure goes on below. A time-out must be ruled out before the count
  // is read, as the array has no entry for it.
  if (failure != HttpFailure::Timeout && autoRetryCounts_[size_t(failure)] < AutoRetryMax) {
    const int failedBefore = autoRetryCounts_[size_t(failure)]++;
    nextTryAt_ = engine::Clock::Current().RealTime() + std::ldexp(autoRetryPause, failedBefore);
    return;
  }

  // A retry that the owner asks for starts with a full set of automatic tries.
  autoRetryCounts_ = {};
  // Copied, because the owner may clear or replace the post while the function runs.
  const auto onFailure = post_->onFailure;
  const uint32_t serial = serial_;
  if (onFailure(failure, {this, [this, serial] { return SendRetry(serial); }})) return;
  // The post itself stays, and with it the client is busy: what waits must not follow a request that failed.
  if (!post_ || serial != serial_) return;
  // Taking the function out lets it hear of the failure only once, and SendRetry refuses from then
  // on because it is gone.
  if (const RecvFunc receive = std::exchange(post_->receive, nullptr)) receive(reply);
}

int HttpClient::SendRetry(uint32_t serial) {
  // Refuses when the post has ended or been replaced, when its receiver has heard of the failure,
  // or when a try is already under way, as after a second call of the same retry function.
  if (serial != serial_ || !post_ || !post_->receive || IsSending()) return -1;
  TransmitAgain();
  return 0;
}

HttpReply HttpClient::ReadReply(engine::WebRequest& request) const {
  if (request.Result() == engine::WebResult::DataProcessingError) return {HttpReply::Lost, request.Error(), ""};

  HttpReply reply{request.Status(), request.TakeReplyBytes(), request.ReplyHeader("Set-Cookie")};
  const std::string packing = engine::ToLower(request.ReplyHeader("Content-Encoding"));
  if (packing.find("gzip") != packing.npos || packing.find("deflate") != packing.npos) {
    // Unpacking comes before deciphering, so the packing has to lie around the enciphered text. A
    // text that can't be unpacked goes on as it came.
    if (std::optional<std::string> unpacked = Unpack(reply.text, MaxReplySize)) reply.text = std::move(*unpacked);
  }
  if (reply.status != 200) {
    NetworkLog::LogWarning("status " + std::to_string(reply.status) + ": " + post_->url);
  } else if (post_->crypt && post_->crypt->enabled()) {
    // Only the text of a 200 is deciphered. If that fails, the text becomes empty, which FindError
    // reports as an empty reply.
    reply.text = post_->crypt->DecryptBytesToString(reply.text).value_or("");
  }
  return reply;
}

void HttpClient::Answer(const HttpReply& reply) {
  // The client is free before the receiver is called, so that it can send the next post at once.
  // The local post keeps the function alive while it runs.
  const std::optional<HttpPost> post = std::exchange(post_, std::nullopt);
  autoRetryCounts_ = {};
  if (post->receive) post->receive(reply);
}

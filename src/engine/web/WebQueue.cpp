#include "engine/web/WebQueue.h"

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <string>
#include <thread>
#include <utility>

#include "engine/web/WebRequest.h"

namespace engine {
namespace {

using Time = std::chrono::steady_clock;

constexpr size_t IdleHandles = 16;
constexpr size_t BufferSize = 64 * 1024;

// A proxy can't reach this machine's own servers.
const std::string& AddressesWithoutProxy() {
  static const std::string addresses = [] {
    const char* chosen = getenv("no_proxy");
    if (!chosen) chosen = getenv("NO_PROXY");
    return (chosen ? std::string(chosen) + "," : "") + "localhost,127.0.0.1,::1";
  }();
  return addresses;
}

} // namespace

// Never destroyed: requests in static objects may end while the process does.
WebQueue& WebQueue::Instance() {
  static auto* queue = new WebQueue;
  return *queue;
}

WebQueue::WebQueue() {
  curl_global_init(CURL_GLOBAL_DEFAULT);
  transfers_ = curl_multi_init();
  curl_multi_setopt(transfers_, CURLMOPT_MAXCONNECTS, 32L);
  cookies_ = curl_share_init();
  curl_share_setopt(cookies_, CURLSHOPT_SHARE, CURL_LOCK_DATA_COOKIE);
}

CURL* WebQueue::Take() {
  CURL* handle;
  if (idle_.empty()) {
    handle = curl_easy_init();
  } else {
    handle = idle_.back();
    idle_.pop_back();
  }
  curl_easy_setopt(handle, CURLOPT_SHARE, cookies_);
  curl_easy_setopt(handle, CURLOPT_COOKIEFILE, ""); // no file: turns cookies on
  curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
  curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 10L);
  curl_easy_setopt(handle, CURLOPT_NOPROXY, AddressesWithoutProxy().c_str());
  curl_easy_setopt(handle, CURLOPT_BUFFERSIZE, long(BufferSize));
  // Ending a request must not wait for a name look-up that is still under way.
  curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L);
  return handle;
}

void WebQueue::Start(WebRequest& request) {
  curl_easy_setopt(request.transfer_, CURLOPT_PRIVATE, &request);
  running_++;
  curl_multi_add_handle(transfers_, request.transfer_);
}

void WebQueue::End(WebRequest& request) {
  CURL* handle = std::exchange(request.transfer_, nullptr);
  curl_multi_remove_handle(transfers_, handle);
  std::erase_if(finished_, [&](const Finished& finished) { return finished.request == &request; });
  running_--;
  if (idle_.size() < IdleHandles) {
    curl_easy_setopt(handle, CURLOPT_COOKIEFILE, nullptr); // a reset alone leaks it
    curl_easy_reset(handle);
    idle_.push_back(handle);
  } else {
    curl_easy_cleanup(handle);
  }
}

// One pass takes what has arrived. Behind it a fast download has more, which is taken within what a frame can spare.
void WebQueue::Step() {
  if (running_ == 0) return;
  constexpr std::chrono::milliseconds spared(2);
  auto end = Time::now() + spared;
  do {
    Move();
  } while (moved_ >= BufferSize && Time::now() < end);
  CallBackFinished();
}

void WebQueue::Move() {
  moved_ = 0;
  int unused;
  curl_multi_perform(transfers_, &unused);
  NoteFinished();
}

void WebQueue::NoteFinished() {
  int unused;
  while (CURLMsg* news = curl_multi_info_read(transfers_, &unused)) {
    if (news->msg != CURLMSG_DONE) continue;
    WebRequest* request = nullptr;
    curl_easy_getinfo(news->easy_handle, CURLINFO_PRIVATE, &request);
    finished_.push_back({request, news->data.result});
  }
}

// One at a time: a callback may end other requests, also some that are done but not yet told.
void WebQueue::CallBackFinished() {
  while (!finished_.empty()) {
    const auto [request, code] = finished_.front();
    request->Finish(code);
    End(*request);
    auto onDone = std::move(request->onDone_);
    onDone(*request);
  }
}

void WebQueue::Rest(double seconds) {
  auto end = Time::now() + std::chrono::duration_cast<Time::duration>(std::chrono::duration<double>(seconds));
  while (running_ > 0) {
    auto left = std::chrono::duration_cast<std::chrono::milliseconds>(end - Time::now()).count();
    if (left <= 0) break;
    curl_multi_poll(transfers_, nullptr, 0, int(left), nullptr);
    Move();
  }
  std::this_thread::sleep_until(end);
}

void WebQueue::ClearCookies() {
  CURL* handle = Take();
  curl_easy_setopt(handle, CURLOPT_COOKIELIST, "ALL");
  curl_easy_cleanup(handle);
}

} // namespace engine

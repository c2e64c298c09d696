#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Callback.h"

struct curl_slist;

namespace engine {

class FileWriter;

enum class WebResult {
  InProgress, // also before Send
  Success,
  ConnectionError,     // no whole reply: refused, lost, timed out, not trusted
  ProtocolError,       // a reply whose status is 400 or more
  DataProcessingError, // the reply came but couldn't be kept: over the limit, disk full, badly packed
};

// One request over http or https and its reply. The frame loop moves all of them; none ever makes a frame wait.
// Its owner sets it up, sends it, and reads the reply when it is done. Destroying it ends it at any time, also from
// its own callback. Main thread only.
class WebRequest {
 public:
  explicit WebRequest(std::string address, std::string method = "GET");
  ~WebRequest();
  WebRequest(const WebRequest&) = delete;
  WebRequest& operator=(const WebRequest&) = delete;

  // Before Send. A header with a line break in it throws std::invalid_argument; the same name replaces the former.
  void SetHeader(std::string_view name, std::string_view value);
  void SetBody(std::string bytes);
  void SetTimeout(double seconds);     // for the whole exchange; 0 is none
  void SetReplyLimit(int64_t bytes);   // 64 MB unless said; a longer one is a DataProcessingError
  void SetReplyFile(std::string path); // appears whole on success, in place of ReplyBytes
  void SetUnpacking(bool on);          // asks for a packed reply and unpacks it; off, bytes stay as they came
  void SetOnDone(Callback<void(WebRequest&)> onDone);
  // For what carries secrets or changes something at the server: it goes out once, to this address, with no cookies but
  // its own. A redirect is a reply like any other, and a lost connection is an error, never a second try.
  void SetStrict(bool on);
  // Beside the usual check, the server must own one of these public keys (DER, in hexadecimal).
  void SetPinnedKeys(const std::vector<std::string>& keys);

  void Send();

  const std::string& Address() const { return address_; }
  bool IsDone() const { return result_ != WebResult::InProgress; }
  WebResult Result() const { return result_; }
  bool IsTimeout() const { return isTimeout_; }
  bool IsTooLong() const;                             // the reply is over the limit
  const std::string& Error() const { return error_; } // why it failed; "Request timeout" for a time-out

  int Status() const;                                      // 0 while there is none and after a ConnectionError
  int64_t ReceivedBytes() const { return receivedBytes_; } // of the body, so far
  float Progress() const; // 0 to 1; without an announced length it grows with the bytes and stays below 1
  const std::string& ReplyBytes() const { return replyBytes_; }
  std::string TakeReplyBytes() { return std::move(replyBytes_); }
  // By name, in any case. A header that came several times is joined by ","; ReplyHeaders has its lines apart.
  std::string ReplyHeader(std::string_view name) const;
  std::vector<std::string> ReplyHeaders(std::string_view name) const;

  // The web phase of a frame: moves all requests and calls back those that are done.
  static void StepAll();
  // Spends the rest of a frame: sleeps, but moves the requests whenever there is news. Calls nobody back.
  static void Rest(double seconds);
  // Cookies that servers set go out again with later requests, until this.
  static void ClearCookies();

 private:
  friend class WebQueue;
  struct Header {
    std::string name, value;
  };

  void PrepareMethod();
  void PrepareHeaders();
  void PrepareStrict();
  void Finish(int code);
  WebResult Judge(int code);
  static size_t OnHeader(char* bytes, size_t size, size_t count, void* request);
  static size_t OnBody(char* bytes, size_t size, size_t count, void* request);
  static int BeforeSending(void* request, char*, char*, int, int);
  void ReceiveHeader(std::string_view line);
  void BeginBody();
  bool ReceiveBody(std::string_view bytes);

  std::string address_, method_, body_;
  std::vector<Header> headers_;
  double timeout_ = 0;
  int64_t replyLimit_;
  std::string replyPath_;
  bool unpacks_ = false;
  bool isStrict_ = false;
  bool isSent_ = false;
  std::string pinnedKeys_;
  Callback<void(WebRequest&)> onDone_;

  void* transfer_ = nullptr; // the library's handle, from Send to the end
  curl_slist* headerLines_ = nullptr;
  char errorDetail_[256] = "";

  WebResult result_ = WebResult::InProgress;
  bool isTimeout_ = false;
  std::string error_;
  int status_ = 0;
  std::vector<Header> replyHeaders_;
  int64_t announcedBytes_ = -1;
  int64_t receivedBytes_ = 0;
  std::string replyBytes_;
  std::unique_ptr<FileWriter> replyFile_;
};

} // namespace engine

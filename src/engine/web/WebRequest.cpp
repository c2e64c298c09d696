/*
 * Carries one HTTP exchange through libcurl. The setters only store what is wanted; Send turns it
 * into options on a handle borrowed from the shared queue. From then on the library drives the
 * code through the static callbacks, header lines first and then pieces of the body, which land in
 * memory or in a file. Finish closes the exchange: it has Judge turn the library's code into a
 * result and settles the error text. The library holds pointers to the object and its members
 * meanwhile, so they must stay in place until the handle is given back.
 */
#include "engine/web/WebRequest.h"

#include <algorithm>
#include <limits>
#include <stdexcept>
#include <utility>

#include <curl/curl.h>
#include <openssl/evp.h>

#include "engine/base/Log.h"
#include "engine/files/FileWriter.h"
#include "engine/text/Strings.h"
#include "engine/web/WebQueue.h"

namespace engine {
namespace {

// Addresses are put together from names and texts: what may not stand in one is written as %XX.
std::string Escaped(std::string_view address) {
  std::string escaped;
  // The bytes must be unsigned: a negative char would make a negative index into the digits. A
  // space becomes %20 and the two UTF-8 bytes of an é become %C3%A9. A '%' passes as it is, so
  // parts that are escaped already aren't escaped twice.
  for (unsigned char c : address) {
    if (c > ' ' && c < 0x7f) {
      escaped += char(c);
    } else {
      constexpr char digits[] = "0123456789ABCDEF";
      escaped += {'%', digits[c >> 4], digits[c & 15]};
    }
  }
  return escaped;
}

std::string BytesOfHex(std::string_view hex) {
  std::string bytes;
  // Each pair of digits makes one byte, "3059" the two bytes 0x30 and 0x59; an odd last digit is
  // dropped. A pair like "zz" makes std::stoi throw, and that reaches the caller of SetPinnedKeys.
  for (size_t i = 0; i + 1 < hex.size(); i += 2) bytes += char(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16));
  return bytes;
}

// "sha256//" and the Base64 text of the key's digest, as the library names a key.
std::string PinOf(std::string_view keyInHex) {
  std::string key = BytesOfHex(keyInHex);
  // Base64 makes 44 characters of 32 bytes, and EVP_EncodeBlock adds a null after them: 45 of the
  // 48.
  unsigned char digest[32], text[48];
  EVP_Digest(key.data(), key.size(), digest, nullptr, EVP_sha256(), nullptr);
  int length = EVP_EncodeBlock(text, digest, sizeof digest);
  return "sha256//" + std::string(text, text + length);
}

} // namespace

WebRequest::WebRequest(std::string address, std::string method)
    : address_(std::move(address)), method_(std::move(method)), replyLimit_(64 << 20) {}

WebRequest::~WebRequest() {
  // The handle goes back first, because until then the library may still read the header lines
  // that are freed next.
  if (transfer_) WebQueue::Instance().End(*this);
  curl_slist_free_all(headerLines_);
}

void WebRequest::SetHeader(std::string_view name, std::string_view value) {
  // The length is given because a view made from the literal alone would end before the null. A
  // line break inside a name or value would start another header in the request.
  constexpr std::string_view breaks("\r\n\0", 3);
  if (name.empty() || name.find_first_of(breaks) != name.npos || value.find_first_of(breaks) != value.npos) {
    throw std::invalid_argument("a header without name or with a line break in it");
  }
  // Names are compared without case, so "accept" removes an earlier "Accept" and takes a new place
  // at the end.
  std::erase_if(headers_, [&](const Header& header) { return EqualsIgnoreCase(header.name, name); });
  headers_.push_back({std::string(name), std::string(value)});
}

void WebRequest::SetBody(std::string bytes) {
  body_ = std::move(bytes);
}
void WebRequest::SetTimeout(double seconds) {
  timeout_ = seconds;
}
void WebRequest::SetReplyLimit(int64_t bytes) {
  replyLimit_ = bytes;
}
void WebRequest::SetUnpacking(bool on) {
  unpacks_ = on;
}
void WebRequest::SetStrict(bool on) {
  isStrict_ = on;
}
void WebRequest::SetOnDone(Callback<void(WebRequest&)> onDone) {
  onDone_ = std::move(onDone);
}

void WebRequest::SetReplyFile(std::string path) {
  replyPath_ = std::move(path);
  // A file may be of any length, so this lifts the limit. A limit for a file has to be set after
  // this call.
  replyLimit_ = std::numeric_limits<int64_t>::max();
}

void WebRequest::SetPinnedKeys(const std::vector<std::string>& keys) {
  pinnedKeys_.clear();
  // Two keys give "sha256//...;sha256//...", a list of which the server's key has to match one.
  for (const std::string& key : keys) pinnedKeys_ += (pinnedKeys_.empty() ? "" : ";") + PinOf(key);
}

void WebRequest::Send() {
  // The reply's fields are never set back, so an object serves one exchange, and a second Send
  // throws both while the first is under way and after it is done.
  if (transfer_ || IsDone()) throw std::logic_error("a web request is sent once");
  transfer_ = WebQueue::Instance().Take();
  // The library copies text options, so the temporary string may go at the end of the line.
  curl_easy_setopt(transfer_, CURLOPT_URL, Escaped(address_).c_str());
  PrepareMethod();
  PrepareHeaders();
  if (isStrict_) PrepareStrict();
  // 2.5 seconds become 2500. Anything under a millisecond is cut to 0, which the library takes as
  // no limit.
  curl_easy_setopt(transfer_, CURLOPT_TIMEOUT_MS, long(timeout_ * 1000));
  if (unpacks_) curl_easy_setopt(transfer_, CURLOPT_ACCEPT_ENCODING, "");
  if (!pinnedKeys_.empty()) curl_easy_setopt(transfer_, CURLOPT_PINNEDPUBLICKEY, pinnedKeys_.c_str());
  curl_easy_setopt(transfer_, CURLOPT_ERRORBUFFER, errorDetail_);
  curl_easy_setopt(transfer_, CURLOPT_HEADERFUNCTION, OnHeader);
  curl_easy_setopt(transfer_, CURLOPT_HEADERDATA, this);
  curl_easy_setopt(transfer_, CURLOPT_WRITEFUNCTION, OnBody);
  curl_easy_setopt(transfer_, CURLOPT_WRITEDATA, this);
  WebQueue::Instance().Start(*this);
}

void WebRequest::PrepareMethod() {
  // POST and PUT count as having a body even when it is empty, so that they go out with a length
  // of 0.
  bool hasBody = !body_.empty() || method_ == "POST" || method_ == "PUT";
  if (hasBody) {
    // The size is told because the body may hold null bytes, at which the library would otherwise
    // stop counting.
    curl_easy_setopt(transfer_, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(body_.size()));
    // Only the pointer is kept, not the bytes: body_ must not change until the transfer has ended.
    curl_easy_setopt(transfer_, CURLOPT_POSTFIELDS, body_.data());
  }
  // HEAD needs its own option. With only the method's name changed, the library would wait for a
  // body that never comes.
  if (method_ == "HEAD") {
    curl_easy_setopt(transfer_, CURLOPT_NOBODY, 1L);
  } else if (method_ != (hasBody ? "POST" : "GET")) {
    // The fields above already make a POST and their absence a GET. Only what differs needs its
    // name set, such as a DELETE, or a GET that has a body.
    curl_easy_setopt(transfer_, CURLOPT_CUSTOMREQUEST, method_.c_str());
  }
}

void WebRequest::PrepareHeaders() {
  // Waiting for a server's leave to send the body costs a second where it doesn't know the question.
  headerLines_ = curl_slist_append(nullptr, "Expect:");
  for (const auto& [name, value] : headers_) {
    if (EqualsIgnoreCase(name, "Cookie")) {
      curl_easy_setopt(transfer_, CURLOPT_COOKIE, value.c_str()); // joins the stored ones in one line
    } else {
      // "Name;" is how the library is told to send a header without a value; "Name:" would take
      // the header out instead.
      curl_slist_append(headerLines_, (value.empty() ? name + ";" : name + ": " + value).c_str());
    }
  }
  curl_easy_setopt(transfer_, CURLOPT_HTTPHEADER, headerLines_);
}

void WebRequest::PrepareStrict() {
  // A 302 therefore ends as a Success with status 302, since Judge sees an error only from 400 on.
  curl_easy_setopt(transfer_, CURLOPT_FOLLOWLOCATION, 0L);
  curl_easy_setopt(transfer_, CURLOPT_SHARE, nullptr);
  curl_easy_setopt(transfer_, CURLOPT_COOKIEFILE, nullptr); // turns stored cookies off
  curl_easy_setopt(transfer_, CURLOPT_PREREQFUNCTION, BeforeSending);
  curl_easy_setopt(transfer_, CURLOPT_PREREQDATA, this);
}

// The library sends a request again by itself when a kept connection dies before the reply. The server may have
// carried it out by then.
int WebRequest::BeforeSending(void* request, char*, char*, int, int) {
  // The library asks this on a ready connection, just before it sends. The first time isSent_
  // turns true and the request goes out; a second time the transfer is aborted, which Judge
  // reports as a ConnectionError.
  bool wasSent = std::exchange(static_cast<WebRequest*>(request)->isSent_, true);
  return wasSent ? CURL_PREREQFUNC_ABORT : CURL_PREREQFUNC_OK;
}

// Nothing may be thrown through the library: a failure to keep the reply ends the transfer.
size_t WebRequest::OnHeader(char* bytes, size_t size, size_t count, void* request) {
  try {
    static_cast<WebRequest*>(request)->ReceiveHeader({bytes, size * count});
    return size * count;
  } catch (const std::exception&) {
    // Taking fewer bytes than offered stops the transfer with CURLE_WRITE_ERROR, which Judge then
    // explains.
    return 0;
  }
}

size_t WebRequest::OnBody(char* bytes, size_t size, size_t count, void* request) {
  try {
    return static_cast<WebRequest*>(request)->ReceiveBody({bytes, size * count}) ? size * count : 0;
  } catch (const std::exception&) {
    return 0;
  }
}

void WebRequest::ReceiveHeader(std::string_view line) {
  if (line.starts_with("HTTP/")) replyHeaders_.clear(); // those before belong to a redirect
  size_t colon = line.find(':');
  if (colon == line.npos) return;
  replyHeaders_.push_back({std::string(Trim(line.substr(0, colon))), std::string(Trim(line.substr(colon + 1)))});
}

void WebRequest::BeginBody() {
  long status = 0;
  curl_easy_getinfo(transfer_, CURLINFO_RESPONSE_CODE, &status);
  status_ = int(status);
  curl_off_t length = -1;
  // The announced length of a packed reply counts packed bytes, but receivedBytes_ counts unpacked
  // ones. The two can't be compared, so the length then stays at -1, unknown.
  if (!unpacks_) curl_easy_getinfo(transfer_, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
  announcedBytes_ = length;

  // The page that explains an error is no file that anybody asked for.
  if (!replyPath_.empty() && status_ < 400) {
    replyFile_ = std::make_unique<FileWriter>(replyPath_, WriteOptions{.durable = false});
  } else if (announcedBytes_ > 0) {
    // Caps what is set aside on the server's word alone: for an announced 10 GB it is 256 MB, and
    // the string grows from there as bytes come.
    constexpr int64_t trusted = 256 << 20;
    replyBytes_.reserve(size_t(std::min(announcedBytes_, trusted)));
  }
}

bool WebRequest::ReceiveBody(std::string_view bytes) {
  // Has to come before the check of the limit, which also looks at the announced length: with a
  // limit of 64 MB, a reply announced with 100 MB ends at its first piece.
  if (receivedBytes_ == 0) BeginBody();
  receivedBytes_ += int64_t(bytes.size());
  WebQueue::Instance().CountMoved(bytes.size());
  if (IsTooLong()) return false;
  if (replyFile_) return replyFile_->Write(bytes);
  replyBytes_ += bytes;
  return true;
}

void WebRequest::Finish(int code) {
  // No piece came to start it, yet the status is still needed, and an empty reply still has to
  // make its file.
  if (code == CURLE_OK && receivedBytes_ == 0) BeginBody(); // a reply without a body
  result_ = Judge(code);
  // Only now, because Judge may still have to move the file into place.
  replyFile_.reset();
  // Judge's own text comes first, then the library's detail for this transfer, then its general
  // text for the code.
  if (result_ != WebResult::Success && error_.empty()) {
    error_ = *errorDetail_ ? errorDetail_ : curl_easy_strerror(CURLcode(code));
  }
}

WebResult WebRequest::Judge(int code) {
  // The page that explains an error may be longer than what was asked for.
  if (status_ >= 400 && (code == CURLE_OK || code == CURLE_WRITE_ERROR)) {
    error_ = "HTTP status " + std::to_string(status_);
    return WebResult::ProtocolError;
  }
  switch (code) {
    case CURLE_OK:
      if (!replyFile_ || replyFile_->MoveIntoPlace()) return WebResult::Success;
      error_ = "The reply can't be stored";
      return WebResult::DataProcessingError;
    case CURLE_WRITE_ERROR:
      // A write error comes from the callbacks, which stop for the limit or for a failure to
      // store; the counts they left tell which it was.
      error_ = IsTooLong() ? "The reply is too long" : "The reply can't be stored";
      return WebResult::DataProcessingError;
    case CURLE_BAD_CONTENT_ENCODING:
    case CURLE_OUT_OF_MEMORY:
      return WebResult::DataProcessingError;
    case CURLE_OPERATION_TIMEDOUT:
      isTimeout_ = true;
      error_ = "Request timeout";
      return WebResult::ConnectionError;
    default:
      return WebResult::ConnectionError;
  }
}

bool WebRequest::IsTooLong() const {
  // The unknown length, -1, never wins here. A reply of just the limit still passes.
  return std::max(receivedBytes_, announcedBytes_) > replyLimit_;
}

int WebRequest::Status() const {
  // The status may have come before the connection broke; it is hidden then, as the reply isn't
  // whole.
  return result_ == WebResult::ConnectionError ? 0 : status_;
}

float WebRequest::Progress() const {
  if (result_ == WebResult::Success) return 1;
  if (announcedBytes_ > 0) return float(double(receivedBytes_) / double(announcedBytes_));
  constexpr double half = 1 << 20; // bytes that count as half of an unknown length
  // 1 MB gives 0.5 and 3 MB give 0.75; the added half also keeps the divisor above 0.
  return float(double(receivedBytes_) / (double(receivedBytes_) + half));
}

std::vector<std::string> WebRequest::ReplyHeaders(std::string_view name) const {
  std::vector<std::string> values;
  for (const Header& header : replyHeaders_) {
    if (EqualsIgnoreCase(header.name, name)) values.push_back(header.value);
  }
  return values;
}

std::string WebRequest::ReplyHeader(std::string_view name) const {
  std::string joined;
  for (const std::string& value : ReplyHeaders(name)) joined += (joined.empty() ? "" : ",") + value;
  return joined;
}

void WebRequest::StepAll() {
  WebQueue::Instance().Step();
}
void WebRequest::Rest(double seconds) {
  WebQueue::Instance().Rest(seconds);
}
void WebRequest::ClearCookies() {
  WebQueue::Instance().ClearCookies();
}

} // namespace engine

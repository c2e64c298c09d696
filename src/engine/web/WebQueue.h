#pragma once

#include <vector>

#include <curl/curl.h>

namespace engine {

class WebRequest;

// The requests under way, and what they share: connections, looked-up names, cookies. Only WebRequest uses it.
class WebQueue {
 public:
  static WebQueue& Instance();

  // A handle with the options that all requests have in common.
  CURL* Take();
  void Start(WebRequest& request);
  // Takes the handle back and forgets the request, wherever it is; nobody is called back.
  void End(WebRequest& request);

  void CountMoved(size_t bytes) { moved_ += bytes; }

  void Step();
  void Rest(double seconds);
  void ClearCookies();

 private:
  WebQueue();
  struct Finished {
    WebRequest* request;
    CURLcode code;
  };

  void Move();
  void NoteFinished();
  void CallBackFinished();

  CURLM* transfers_;
  CURLSH* cookies_;
  std::vector<CURL*> idle_;
  std::vector<Finished> finished_; // not yet told
  int running_ = 0;
  size_t moved_ = 0; // bytes of bodies that came in the last pass
};

} // namespace engine

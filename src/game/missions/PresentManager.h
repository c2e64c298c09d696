#pragma once

#include <cstdint>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "engine/base/Callback.h"
#include "net/social/Refused.h"

class PageEvent;
namespace proto {
struct PresentInfo;
}

// The present box, as far as it is loaded. The page of the box adds it to itself; the pages above that one read it.
class PresentManager : public ComponentSingleton<PresentManager> {
 public:
  using Present = std::shared_ptr<proto::PresentInfo>;
  using Done = engine::Callback<void()>;
  using Received = engine::Callback<void(bool isReceived)>;

  struct List {
    std::vector<Present> presents;
    int32_t pageNow = 0; // the last one that came
    int32_t pageMax = 0;
  };
  List box;
  List history;
  void SendGetList(int32_t page, const Done& success, const Refused& warning);
  void SendGetHistoryList(int32_t page, const Done& success, const Refused& warning);
  // Those with a letter that has not been shown since the box was opened. Null when there is none.
  Present TakePopup();

  void SendGetPresentFromIndex(int32_t index, const Received& success, const Refused& warning);
  // As many as one request may ask for, from the first on.
  void SendGetPresentAll(bool isIgnoreStamina, const Done& success, const Refused& warning);
  Present FindPresent(int64_t presentid) const; // null when it isn't loaded

  // Of the last request
  std::vector<int64_t> receiveList;       // what was received together
  std::vector<int32_t> receiveErrorCodes; // why the others weren't
  size_t receiveRequestNum = 0;           // how many were asked for
  bool isIgnoreStamina = false;
  // The texts for all at once follow those for a single one, by one.
  std::string GetCautionMessageByReceiveErrorCodes(int32_t textOffset) const;

  // For whoever leads to the box: true when it is closed for maintenance, which the player has then been told.
  static bool OnEventToPresent(PageEvent& ev);

  COMPONENT(PresentManager, ComponentSingleton<PresentManager>)

 private:
  void SendGetPresent(const std::vector<int64_t>& ids, const Done& success, const Refused& warning);

  std::vector<Present> presentPopupList_;
  std::set<int64_t> shownPopups_;
};

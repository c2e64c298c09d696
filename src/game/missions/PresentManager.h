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
    int32_t pageNow = 0; // the last whole one
    int32_t pageMax = 0;
    bool hasMore() const { return pageNow + 1 < pageMax; }
  };
  List box;
  List history;
  // A quiet request keeps nobody waiting: the player has a list to look at.
  void SendGetList(int32_t page, const Done& success, const Refused& warning, bool isQuiet = false);
  void SendGetHistoryList(int32_t page, const Done& success, const Refused& warning, bool isQuiet = false);
  // Those with a letter that has not been shown since the box was opened. Null when there is none.
  Present TakePopup();

  void SendGetPresentFromIndex(int32_t index, const Received& success, const Refused& warning);
  // The first page of them, in one request.
  void SendGetPresentAll(bool isIgnoreStamina, const Done& success, const Refused& warning);
  Present FindPresent(int64_t presentid) const; // null when it isn't loaded

  // Of the player's last act
  std::vector<Present> receiveList;       // what was received; the box holds it no longer
  std::vector<int32_t> receiveErrorCodes; // why the others weren't
  size_t receiveRequestNum = 0;           // how many were asked for
  bool isIgnoreStamina = false;
  // The texts for all at once follow those for a single one, by one.
  std::string GetCautionMessageByReceiveErrorCodes(int32_t textOffset) const;

  // For whoever leads to the box: true when it is closed for maintenance, which the player has then been told.
  static bool OnEventToPresent(PageEvent& ev);

  COMPONENT(PresentManager, ComponentSingleton<PresentManager>)

 private:
  void ForgetReceipt();
  void SendGetPresent(const std::vector<int64_t>& ids, const Done& success, const Refused& warning);

  std::vector<Present> presentPopupList_;
  std::set<int64_t> shownPopups_;
};

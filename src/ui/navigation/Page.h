#pragma once

#include <map>

#include "engine/base/Signal.h"
#include "net/social/Refused.h"
#include "ui/navigation/PageBase.h"

// The base of every screen and dialog of the game. All pages are busy while somebody waits for the server. Its warning
// handlers show what the server refused.
class Page : public PageBase {
 public:
  static constexpr int64_t MaintenanceCode = -10000003;

  bool OnEvent(PageEvent& ev) override;
  void OnTeardown() override;

  const CommandData* GetHeaderCommand() const; // of the page, or else of its scene

  void AskToQuit(); // whether the player wants to leave the game, in the page's own words

  // For a request whose refusal is to be shown, by the three below; on_complete tells what follows.
  Refused ShowRefusal(const engine::Callback<void()>& on_complete = {});
  Refused ShowRefusalWithMaintenance(const engine::Callback<void()>& on_complete = {});
  Refused ShowRefusalWithMaintenanceToHome(const engine::Callback<void()>& on_complete = {});
  // The message; on_complete runs when it is closed.
  void CommonWarningCallback(int64_t error_code, const std::string& error_string,
                             const engine::Callback<void()>& on_complete = {});
  // The same, but maintenance has a page of its own.
  void CommonWarningCallbackWithMaintenance(int64_t error_code, const std::string& error_string,
                                            const engine::Callback<void()>& on_complete = {});
  // That one leads home.
  void CommonWarningCallbackWithMaintenanceToHome(int64_t error_code, const std::string& error_string,
                                                  const engine::Callback<void()>& on_complete = {},
                                                  const engine::Callback<void()>& on_to_home = {});

  COMPONENT(Page, PageBase)

 protected:
  void _Initialize() override;
  std::string ProcessString(const std::string& str) override;

 private:
  std::multimap<int, engine::Hold> requests_; // by method: those that were sent since the page is there
  engine::Connection sent_;
  engine::Connection received_;
};

// An event that any page understands, whatever it does with it itself: a tap on an item opens its details. Whoever
// carries it out names it once in the .cpp file.
class SharedPageEvent {
 public:
  using Action = void (*)(PageEvent& ev);
  SharedPageEvent(std::string_view name, Action action);

  static void Run(PageEvent& ev); // where its name is one of these
};

#include "ui/navigation/Page.h"

#include <map>

#include "data/tables/TextTables.h"
#include "data/utility/Utility.h"
#include "net/social/SocialsvProtoGen.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "ui/navigation/PageData.h"
#include "ui/navigation/PageManager.h"
#include "ui/navigation/PageSurroundings.h"

// Shared events.

namespace {

std::map<std::string_view, SharedPageEvent::Action>& SharedEvents() {
  static std::map<std::string_view, SharedPageEvent::Action> events;
  return events;
}

} // namespace

SharedPageEvent::SharedPageEvent(std::string_view name, Action action) {
  SharedEvents().emplace(name, action);
}

void SharedPageEvent::Run(PageEvent& ev) {
  if (auto shared = SharedEvents().find(ev.name); shared != SharedEvents().end()) shared->second(ev);
}

bool Page::OnEvent(PageEvent& ev) {
  SharedPageEvent::Run(ev);
  return PageBase::OnEvent(ev);
}

// Its life.

void Page::_Initialize() {
  sent_ = SocialsvProtoGen::onSendCall.Connect({this, [this](const std::string&, int method, const RecvFunc&) {
                                                  requests_.emplace(method, HoldBusy());
                                                  return 0;
                                                }});
  received_ = SocialsvProtoGen::onRecvCall.Connect({this, [this](int64_t, std::string_view, int method) {
                                                      // One that was sent before the page was there kept others busy.
                                                      auto request = requests_.find(method);
                                                      if (request != requests_.end()) requests_.erase(request);
                                                    }});
  PageSurroundings::Current().OnPageMade(hierarchyData->name);
  PageBase::_Initialize();
}

void Page::OnTeardown() {
  sent_.Disconnect();
  received_.Disconnect();
  PageBase::OnTeardown();
}

std::string Page::ProcessString(const std::string& str) {
  if (str.find("STR[") == std::string::npos) return PageBase::ProcessString(str);
  return StringContainerEx::PageString(StringContainer::instance(), str);
}

const CommandData* Page::GetHeaderCommand() const {
  if (const CommandData* own = GetCommand("Header")) return own;
  const PageContextBase* context = hierarchyData ? hierarchyData->context : nullptr;
  return context && context->currentSceneData ? context->currentSceneData->FindCommand("Header") : nullptr;
}

void Page::AskToQuit() {
  SoundManagerEx::instance()->PlaySE(SoundSettings::Current().SE.openWindow);
  const SystemDialogs::YesNo answer([](bool isYes) {
    if (isYes) Utility::QuitApplication();
  });
  PageManager::instance()->OpenSystemYesNo(GetString("QUIT_GAME_MSG"), answer, GetString("QUIT_GAME_TITLE"));
}

// What the server refuses.

Refused Page::ShowRefusal(const engine::Callback<void()>& on_complete) {
  return {this, [this, on_complete](int64_t code, const std::string& text) {
            CommonWarningCallback(code, text, on_complete);
          }};
}

Refused Page::ShowRefusalWithMaintenance(const engine::Callback<void()>& on_complete) {
  return {this, [this, on_complete](int64_t code, const std::string& text) {
            CommonWarningCallbackWithMaintenance(code, text, on_complete);
          }};
}

Refused Page::ShowRefusalWithMaintenanceToHome(const engine::Callback<void()>& on_complete) {
  return {this, [this, on_complete](int64_t code, const std::string& text) {
            CommonWarningCallbackWithMaintenanceToHome(code, text, on_complete);
          }};
}

void Page::CommonWarningCallback(int64_t, const std::string& error_string,
                                 const engine::Callback<void()>& on_complete) {
  PageManager::instance()->OpenSystemMessage(error_string, on_complete);
}

void Page::CommonWarningCallbackWithMaintenance(int64_t error_code, const std::string& error_string,
                                                const engine::Callback<void()>& on_complete) {
  if (error_code != MaintenanceCode) return CommonWarningCallback(error_code, error_string, on_complete);
  PageManager::instance()->OpenSystemTopMaintenanceContent(on_complete, false);
}

void Page::CommonWarningCallbackWithMaintenanceToHome(int64_t error_code, const std::string& error_string,
                                                      const engine::Callback<void()>& on_complete,
                                                      const engine::Callback<void()>& on_to_home) {
  if (error_code != MaintenanceCode) return CommonWarningCallback(error_code, error_string, on_complete);
  PageManager::instance()->OpenSystemTopMaintenanceContent(on_to_home, true);
}

#pragma once

#include <memory>
#include <string>

#include "cards/growth/IGrowCardStatus.h"
#include "net/NetworkTmpl.h"
#include "net/social/SocialsvClient.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/SvErr.h"
#include "ui/navigation/PageManager.h"

// Asks the server for a growth, and tells the player when it is refused. Growing cards may be under maintenance: that
// has a page of its own.
template <class Request>
void SendGrowth(const Request& request, const IGrowCardStatus::Done& onComplete,
                const IGrowCardStatus::Done& onFailed) {
  const engine::Tracked* session = NetworkTmpl::isoc();
  SocialsvProtoGen::Send(request, {session, [onComplete](std::shared_ptr<typename Request::Reply>) { onComplete(); }},
                         {session, [onFailed](int64_t error_code, const std::string& error_string) {
                            onFailed();
                            const auto pages = PageManager::instance();
                            if (!pages) return;
                            if (static_cast<SvErr>(error_code) == SvErr::MaintenanceContentWarn) {
                              pages->OpenSystemTopMaintenanceContent({}, true);
                            } else {
                              pages->OpenSystemMessage(error_string);
                            }
                          }});
}

/*
 * Connects an empty handler to the common results of the social server.
 */
#include "pages/start/SvDebugLog.h"

#include "net/social/SocialsvProtoGen.h"

void SvDebugLog::Init() {
  static engine::Connection listening;
  listening = SocialsvProtoGen::onCommonResultRecvCall.Connect(&SvDebugLog::onCommonResultRecvCall);
}

#pragma once

#include <string>
#include <vector>

#include "data/time/UnixTime.h"
#include "game/guild/GuildManager.h"
#include "game/home/HomeManager.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "game/session/GameManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/recapture/RecaptureBattleBossAppearance.h"
#include "pages/recapture/RecaptureBattleTop.h"
#include "records/methods/Home.h"
#include "records/player/Events.h"
#include "shared/story/AdventureTop.h"

// For whoever goes onto the map of the recapture battle: RecaptureMap<PageTest>.
template <class Test>
struct RecaptureMap : Test {
  // On that day of the event, counted from 0. The guild fights from its beginning on.
  explicit RecaptureMap(int64_t onDay) {
    constexpr int64_t day = 86400, daysOfATurn = 14;
    Recapture().UpdateCache();
    const auto& event = Recapture().recaptureBattleCache;
    const int64_t passed = event ? (UnixTime::Now() - event->main_schedule.start_time) / day : 0;
    if (passed != onDay) BeginDay(int32_t((onDay - passed + daysOfATurn) % daysOfATurn));
  }

  // So many days later the player comes home, as on any day, and hears what there is to tell.
  void BeginDay(int32_t daysLater) {
    this->PassDays(daysLater);
    const engine::Hold stays = GameManager::KeepFromHome();
    HomeManager& home = *HomeManager::instance();
    SocialsvProtoGen::Send(proto::GetHomeSendData{{true}}, {&home, [&home](const auto& reply) {
                                                              home.notices.Take(*reply, nullptr);
                                                              GameManager::instance()->SetHomeReturnFlag({});
                                                            }});
    SocialsvProtoGen::Send(proto::GetHome2SendData(), {});
    this->Settle();
  }

  // By way of the guild.
  RecaptureBattleTop& OpenMap() {
    auto& page = this->template Open<RecaptureBattleTop>([] { Guilds().ChangeRecaptureBattleTop(); });
    if (AdventureTop::IsPlaying()) AdventureTop::Skip();
    HearAll(page);
    return page;
  }
  // What there is to tell on the map.
  void HearAll(RecaptureBattleTop& page) {
    this->Settle();
    const size_t most = told.size() + 20;
    while (told.size() < most) {
      if (page.lastBossCutin->blocker->IsActive()) {
        this->WaitUntil([&page] { return page.lastBossCutin->ui->IsActive(); });
        told.push_back("boss");
        this->Picture("boss");
        page.lastBossCutin->OnReceive(*PageEvent::Make().obj());
        this->Settle();
      } else if (IsOnMap()) {
        break;
      } else {
        told.push_back(this->Front());
        this->Picture(this->Front());
        this->GoBack();
      }
    }
  }
  bool IsOnMap() const { return this->Front() == "RecaptureBattleInfoTop" || this->Front() == "RecaptureBattleTop"; }

  std::vector<std::string> told;
};

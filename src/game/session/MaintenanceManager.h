#pragma once

#include "core/collections/Dictionary.h"
#include "core/objects/ComponentSingleton.h"
#include "data/player/PlayerDataHooks.h"
#include "records/enums/Home.h"
#include "records/player/Events.h"

// Which parts of the game the servers have closed for now. Whoever opens one asks first. Start-up adds it to the main
// object.
class MaintenanceManager : public ComponentSingleton<MaintenanceManager> {
 public:
  // Only those are under maintenance of which the server has said so.
  Kavik::Collections::Dictionary<ContentType, bool> maintenanceChcklist;

  bool IsSelectContentUnderMaintenance(ContentType contentType) const { return maintenanceChcklist.Item(contentType); }

  void OnCreated() override {
    ComponentSingleton::OnCreated();
    PlayerDataHooks::Enter<MaintenanceManager>(this);
  }
  // Called by PlayerDataHooks. What leaves the records stays as it is.
  void OnDiffContentMaintenanceCacheInfoReceive(const proto::DiffContentMaintenanceCache& cache) {
    constexpr int8_t underMaintenance = 1;
    for (const proto::ContentMaintenanceCacheInfo& info : cache.modify) {
      maintenanceChcklist.SetItem(info.content_type, info.mode == underMaintenance);
    }
  }

  COMPONENT(MaintenanceManager, ComponentSingleton<MaintenanceManager>)
};

/*
 * Builds the figures of a battle and their widgets, keeps the bars over the enemies readable, and
 * loads the pictures. InitializeCards readies the players; then InitializeStageObject passes each
 * card that can have a figure to InitializeCard, which clones its widgets from templates and lists
 * it in entities->cards. Later work relies on that list: IsInitializedStageObject checks it, and
 * PlaceEnemyStatus goes through it each late frame. DoPreloadImage stands apart: it walks the
 * players' own card lists and waits for the loaders.
 */
#include "battle/screen/InGameAssetLoaders.h"
#include "battle/screen/InGameBackCanvas.h"
#include "battle/screen/InGamePartyStatus.h"
#include "battle/screen/InGameTargetMarker.h"
#include "battle/screen/InGameTimelineIcon.h"
#include "battle/screen/InGameTop.h"
#include "battle/stage/InGameCardStageObjects.h"
#include "battle/stage/InGameCharacterObjectSharedParam.h"
#include "battle/stage/InGameVoicePlayer.h"
#include "battle/state/InGameActionsvPackGenExtension.h"
#include "battle/state/InGameCardEx.h"
#include "battle/state/InGameEntities.h"
#include "core/collections/KavikListEx.h"
#include "engine/objects/FramePlace.h"
#include "settings/FeatureSettings.h"
#include "stage/objects/StageObjectManager.h"
#include "stage/settings/InGameSettings.h"
#include "ui/Widgets.h"

// Those who fight come onto the stage, and get their places on the page.

namespace {

const engine::PlacedInFrame<InGameTop> inGameTopPlace(engine::FramePlace::TurnedToCamera);

} // namespace

void InGameTop::InitializeCards() {
  for (InGamePlayer* player : manager->entities->players) {
    player->OnReady();
    // Teammates' decks come first, because CreatePartyStatus asks cmp_MultiDeck for the places of
    // their bars.
    if (player->isTeammate() && hasScreen()) cmp_MultiDeck->SetupPlayer(*player);
  }
  StageObjectManager::Create(&manager->Object());
  InitializeStageObject();
  manager->characterObjectSharedParam->Preload();
  InGameVoicePlayer::CheckVariationVoice(*manager->entities);
}

void InGameTop::InitializeStageObject() {
  InGameEntities& entities = *manager->entities;
  for (const InGamePlayer* player : entities.players) {
    for (InGameCard* card : player->cards) {
      if (card->CanInitializeStageObject()) InitializeCard(*card);
    }
  }
  // A second pass, so sub names are set only once every card that can have a figure has been
  // through InitializeCard.
  for (const InGamePlayer* player : entities.players) {
    for (const InGameCard* card : player->cards) {
      if (card->isArrived() && card->partyStatus) card->partyStatus->UpdateSubName();
      if (card->isArrived() && card->timelineIcon) card->timelineIcon->UpdateSubName();
    }
  }
  InGameSettings::instance()->inGameBattle.charaInitPositionSettings().UpdateFriendPosition();
  for (const InGamePlayer* player : entities.players) {
    // Enemy NPCs that haven't arrived get no position here; everyone else with stage objects does.
    const bool isEnemyNpc = player->IsEnemyNpc();
    for (const InGameCard* card : player->cards) {
      if (card->stageObjects && (!isEnemyNpc || card->isArrived())) card->stageObjects->SetModelPosition();
    }
  }
  SetupPartyStatusActive();

  if (!manager->hasComeback() && !FeatureSettings::IsFix(Feature::Type::InGameAllowDeadStart)) return;
  for (const InGamePlayer* player : entities.players) {
    for (InGameCard* card : player->cards) {
      if (card->isDead() && (!player->IsEnemyNpc() || card->isArrived())) card->OnDeadComeback();
    }
  }
}

void InGameTop::InitializeCard(InGameCard& card) {
  // May run again for the same card: the stage objects are kept and the card is listed once, while
  // the widgets are made anew.
  if (!card.stageObjects) card.stageObjects = std::make_shared<InGameCardStageObjects>(card);
  if (card.canLoadStageObject()) card.stageObjects->InitializeStageObject();
  card.partyStatus = CreatePartyStatus(card);
  card.timelineIcon = CreateTimelineIcon(card);
  // Target markers are made only in the simulator; elsewhere targetMarker stays as it was.
  if (manager->isSimulator()) card.targetMarker = CreateTargetMarker(card);
  if (manager->entities->cards.IndexOf(&card) < 0) manager->entities->cards.Add(&card);
}

bool InGameTop::IsInitializedStageObject() const {
  return KavikListEx::All(manager->entities->cards, [](const InGameCard* card) {
    // A card without a figure counts as ready, otherwise it would hold up the whole battle.
    return !card->hasCharacterObject() || card->characterObject()->isInitialized;
  });
}

// Its widgets

const InGameTop::Places& InGameTop::enemyStatus() const {
  return backCanvas_.isValid() ? cmp_BackCanvas->go_EnemyStatus : go_EnemyStatus;
}

InGamePartyStatus* InGameTop::CreatePartyStatus(InGameCard& card) {
  const bool isTeammate = card.player.isTeammate();
  // Own cards, teammates and enemies differ in both template and place. A missing piece ends in
  // nullptr, so partyStatus may be empty and its users have to check it.
  const engine::SceneObject* original = GetTemplate(card.player.isSelf() ? "InGamePartyStatus"
                                                    : isTeammate         ? "InGameMultiDeckIcon"
                                                                         : "InGamePartyStatusEnemy");
  if (!original) return nullptr;
  const Places places = card.player.isSelf() ? go_PartyStatus
                        : !isTeammate        ? enemyStatus()
                                             : cmp_MultiDeck->GetPartyStatus(card.player.teammateNumber());
  // A negative index turns into a huge size_t, so the one comparison catches both ends.
  const auto index = size_t(card.posIndex());
  if (index >= places.size() || !places[index]) return nullptr;

  engine::SceneObject& place = *places[index];
  engine::SceneObject& object = engine::SceneObject::Clone(*original, &place);
  auto* status = object.Get<InGamePartyStatus>();
  if (!status) return nullptr;
  status->Initialize(*this);
  if (card.bossIdx == InGame::BossIndex::Boss) {
    status->SetupWithBossHeader(card, *cmp_BossStatus);
  } else {
    status->Setup(card);
  }
  auto* room = place.Get<engine::RectTransform>();
  const auto* size = object.Get<engine::RectTransform>();
  if (room && size) {
    room->SetSize(engine::AxisX, size->Size().x);
    room->SetSize(engine::AxisY, size->Size().y);
  }
  cmp_BackCanvas->SetDepthTestMaterialIf(*status);
  return status;
}

void InGameTop::OnLateFrame() {
  if (manager && hasScreen()) PlaceEnemyStatus();
}

// What stands above a head ends below the turns, and below the boss's own status.
float InGameTop::HighestPlace() const {
  // The limit is the lower edge of the boss status if that is active, else of the timeline: a y of
  // 300 and a rect that reaches down to -40 give 260.
  const bool hasBoss = cmp_BossStatus->Object().IsActive();
  const engine::Component* above = hasBoss ? static_cast<engine::Component*>(cmp_BossStatus.Get()) : cmp_Timeline.Get();
  const auto* place = above->Get<engine::RectTransform>();
  return place ? above->Object().LocalPosition().y + place->LocalRect().Min().y : 1000;
}

// Above their heads, or beside them where there is no room. Where two would cover each other, that of whoever stands
// further back rises.
void InGameTop::PlaceEnemyStatus() {
  struct Bar {
    InGamePartyStatus* status;
    engine::Vector2 place;
    float distance;
  };
  constexpr engine::Vector2 room{144, 58};
  constexpr float slope = 24, sway = 0.2f; // the more they overlap, the higher; who breathes stands still
  constexpr float aside = 120;
  const float highest = HighestPlace();
  std::vector<Bar> bars;
  for (const InGameCard* card : manager->entities->cards) {
    Bar bar{.status = card->partyStatus.Get()};
    if (bar.status && bar.status->TryGetPlaceOfModel(bar.place, bar.distance)) bars.push_back(bar);
  }
  // Nearest first, in steps of 0.2: distances 10.05 and 10.08 both round to step 50 and keep their
  // list order, so small movements seldom swap two bars. Later bars give way to earlier ones.
  std::ranges::stable_sort(bars, {}, [](const Bar& bar) { return std::round(bar.distance / sway); });
  for (size_t i = 0; i < bars.size(); i++) {
    Bar& bar = bars[i];
    // Bars before i have their final places. If two are 100 apart sideways and 10 in height, they
    // overlap by 44 and 48, so this one rises the full 48 and ends 58 above the other. At 132
    // sideways the overlap is 12, half of slope, and it rises only 24: it climbs gradually instead
    // of jumping.
    for (size_t k = 0; k < i; k++) {
      const engine::Vector2 apart = bar.place - bars[k].place, overlap = room - abs(apart);
      if (overlap.x > 0 && overlap.y > 0) bar.place.y += (room.y - apart.y) * std::min(overlap.x / slope, 1.0f);
    }
    // A bar that sticks out by 20 goes down 20 and 80 aside; from 30 on it moves the full 120.
    // MovesAside gets the signed value, so it also learns how much room is left.
    const float lacking = bar.place.y + bar.status->HeightAboveHead() - highest, excess = std::max(lacking, 0.0f);
    bar.place += engine::Vector2(bar.status->MovesAside(lacking) ? aside : std::min(excess * 4, aside), -excess);
    bar.status->SetPlace(bar.place);
  }
}

InGameTimelineIcon* InGameTop::CreateTimelineIcon(InGameCard& card) {
  const engine::SceneObject* original = GetTemplate("InGameTimelineIcon");
  if (!original) return nullptr;
  engine::SceneObject& object = engine::SceneObject::Clone(*original, &cmp_Timeline->Object());
  object.SetName("InGameTimelineIcon:" + std::to_string(card.objid()));
  auto* icon = object.Get<InGameTimelineIcon>();
  if (!icon) return nullptr;
  icon->Initialize(*manager);
  icon->Setup(card);
  cmp_Timeline->RegisterIcon(*icon);
  return icon;
}

InGameTargetMarker* InGameTop::CreateTargetMarker(InGameCard& card) {
  const engine::SceneObject* original = GetTemplate("InGameTarget");
  if (!original) return nullptr;
  auto* marker = engine::SceneObject::Clone(*original, go_TargetMaker.Get()).Get<InGameTargetMarker>();
  if (marker) marker->Setup(card);
  return marker;
}

void InGameTop::SetupPartyStatusActive() {
  const auto show = [](const Places& places, InGamePlayer* player) {
    // With a party of 3 and five places, 0 to 2 are shown and the rest hidden; without a player
    // all are hidden.
    const size_t count = player ? size_t(player->partyNum()) : 0;
    for (size_t i = 0; i < places.size(); i++) Show(places[i], i < count);
  };
  show(go_PartyStatus, manager->entities->self());
  show(enemyStatus(), manager->entities->opponent());
}

// Hides what hangs in the places, not the places themselves, which SetupPartyStatusActive
// switches.
void InGameTop::HidePartyStatus(const Places& places) {
  for (const auto& place : places) {
    for (size_t i = 0; place && i < place->ChildCount(); i++) place->Child(i).SetActive(false);
  }
}

bool InGameTop::TryGetEnemyStatusLocalPosition(const InGameCard& card, engine::Vector3& position) const {
  // Zeroed first, so a card without a figure returns false with a defined position.
  position = engine::Vector3(0);
  const InGameCharacterObject* model = card.characterObject();
  return model && cmp_BackCanvas->TryGetEnemyStatusLocalPosition(model->Object(), {}, position);
}

void InGameTop::UpdateTimelineIcons(const InGameManager& battle) {
  if (InGameTimeline* timeline = PartOf(battle, &InGameTop::cmp_Timeline)) timeline->UpdateIcons(false);
}

// The other side's offers have a widget only in PvP. Elsewhere they give nullptr, as does a battle
// without a page or an own player, so callers must check.
InGameOffers* InGameTop::GetOffersUI(const InGameBattleOffer& offer) {
  const InGameTop* page = offer.manager.pageTop.Get();
  const InGamePlayer* self = offer.manager.entities->self();
  if (!page || !self) return nullptr;
  if (self->side() == offer.side) return page->cmp_Offers.Get();
  return offer.manager.isBattlePvP() ? page->cmp_OffersRival.Get() : nullptr;
}

// Their pictures

engine::Task<> InGameTop::DoPreloadImage() {
  InGameAssetLoaders& loaders = InGameAssetLoaders::Of(*manager);
  for (const InGamePlayer* player : manager->entities->players) {
    for (const InGameCard* card : player->cards) PreloadImages(*card);
  }
  if (manager->playerGame) {
    for (const auto& [id, func] : manager->playerGame->csvSkillCustomFuncSv()) loaders.LoadStatusIcon(func.icon_id, {});
  }
  // The wait holds the loaders by a Ref and not by reference: if they are gone before it is over,
  // it ends instead of reading a dead object.
  co_await engine::Until(
      [loaders = engine::Ref<InGameAssetLoaders>(&loaders)] { return !loaders || !loaders->isLoading(); });
}

// Enemies have only faces.
void InGameTop::PreloadImages(const InGameCard& card) {
  InGameAssetLoaders& loaders = InGameAssetLoaders::Of(*manager);
  loaders.LoadCardFaceIcon(card.imageLoadData(), {});
  loaders.LoadCardTimelineIcon(card.imageLoadData(), {});
  if (card.isEnemy()) return;
  loaders.LoadCardCutinImage(card.imageLoadData(), {});
  loaders.LoadCardAlphaImage(card.imageLoadData(), {});
  for (const auto& assist : card.cache.assist_cards) {
    const InGameCardImageLoadData image = InGameActionsvPackGenExtension::GetImageLoadData(&assist);
    if (!image.isValid()) continue;
    loaders.LoadCardFaceIcon(image, {});
    loaders.LoadCardCutinImage(image, {});
  }
  for (const GameCardSelectSkill command : InGameSkillOrder::Commands) {
    // Cards of others get id 0, which loads nothing: skill icons are fetched for the player's own
    // cards only.
    const int32_t iconid = card.player.isSelf() ? InGameCardEx::GetSkillIconId(card, command, false, 0) : 0;
    if (iconid > 0) loaders.LoadSkillIcon(iconid, {});
  }
}

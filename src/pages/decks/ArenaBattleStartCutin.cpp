/*
 * Plays the scene that introduces both sides before an arena battle and hands its caller a hold
 * that keeps the screen covered. Show clones the page's template, has one of the two setups fill
 * it and then awaits Play. Each setup turns its records into a Side per fighter, and ShowSide
 * writes these at index 0 for the player and 1 for the opponent. Play waits for the pictures, runs
 * the motions beside the announcement and returns once all of them are over.
 */
#include "pages/decks/ArenaBattleStartCutin.h"

#include "assets/load/SingleAssetLoader.h"
#include "cards/CardImages.h"
#include "cards/CardUtility.h"
#include "cards/info/CardInfos.h"
#include "data/tables/CardTables.h"
#include "data/tables/TextTables.h"
#include "engine/draw/Sprite.h"
#include "engine/tasks/Answer.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/ArenaManager.h"
#include "game/arena/LimitedPvpManager.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/UserDeckCards.h"
#include "game/home/UserManager.h"
#include "records/data/PvpAndRaids.h"
#include "records/player/Battles.h"
#include "records/player/Cards.h"
#include "shared/dialogs/FrontEffect.h"
#include "shared/icons/ArenaRankPlate.h"
#include "shared/icons/UserTitleIcon.h"
#include "shared/icons/UserTitles.h"
#include "shared/menus/GlobalMenu.h"
#include "shared/menus/Header.h"
#include "stage/effect/EffectManager.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/navigation/PageBase.h"
#include "ui/root/UISystemManager.h"
#include "ui/text/WrittenText.h"
#include "ui/tweens/TweenGroup.h"

COMPONENT_FIELDS(ArenaBattleStartCutin, twn_Anime, twn_Next, cmp_BattleStart, img_Characters, img_Rankings, txt_Ranks,
                 txt_PlayerNames, lnk_PlayerNickNames, lnk_EnemyNickNames, rankingLabels, delyaStartEffectTime)

namespace {

const std::string startEffect = "ef_ui_00000_001_001_12";

void ShowHandleOfMenu(bool isShown) {
  if (GlobalMenu* menu = GlobalMenu::Instance()) menu->DoChangeControlMenu(isShown, true);
}

} // namespace

engine::Task<engine::Hold> ArenaBattleStartCutin::Show(PageBase& page, bool isLimitedPvp) {
  const engine::SceneObject* original = page.GetTemplate("ArenaBattleStartCutin_1");
  // Without the template there is no scene, and the caller gets an empty hold at once.
  if (!original) co_return engine::Hold();
  Header* header = Header::Instance();
  engine::SceneObject& shown = engine::SceneObject::Clone(*original, header ? &header->Object() : &page.Object());
  // Undoes everything when the coroutine ends, whichever way that happens, which is why it is made
  // before the menu is switched off. The clone is kept as a Ref and tested, since it may already
  // have gone together with its parent.
  const engine::Hold ends([object = engine::Ref<engine::SceneObject>(&shown)] {
    if (object) engine::Destroy(object.Get());
    ShowHandleOfMenu(true);
  });
  ShowHandleOfMenu(false);
  shown.SetActive(true);
  auto* cutin = shown.Get<ArenaBattleStartCutin>();
  isLimitedPvp ? cutin->SetupLimitedPvp() : cutin->Setup();
  // The result of Play is taken before the locals are destroyed, so the cover is already up when
  // the clone disappears.
  co_return co_await cutin->Play();
}

// The first battle card of each deck stands for it.
ArenaBattleStartCutin::Side ArenaBattleStartCutin::Own(int32_t rank) {
  const UserManager& player = *UserManager::instance();
  Side side{.rank = rank, .name = player.username(), .titles = OwnTitles()};
  const auto deck = DeckUtility::GetDeckInfo();
  // Without a deck the loop runs over an empty container of the same type; cardId then stays 0 and
  // ShowSide has no card to look up by a real id.
  for (const auto& card :
       deck ? UserDeckInfoEx::GetBattleCards(*deck) : decltype(UserDeckInfoEx::GetBattleCards(*deck))()) {
    if (!card) continue;
    side.cardId = card->cardId();
    side.limitBreak = card->status()->limitBreak();
    break;
  }
  return side;
}

ArenaBattleStartCutin::Side ArenaBattleStartCutin::Opponent(const cache::BattleUserCache& user, const std::string& name,
                                                            int32_t rank) {
  Side side{.rank = rank, .name = name, .titles = user.select_user_titles};
  const auto& decks = user.player.decks;
  // The test for an empty deck list comes first in the condition because decks[0] may not be
  // touched otherwise. Only the first deck counts.
  for (size_t i = 0; !decks.empty() && i < decks[0].cards.size(); i++) {
    const auto& card = decks[0].cards[i];
    // An id below 1 marks a place without a battle card, so with ids 0, 0, 57 the third card
    // stands for the deck.
    if (card.battle_card.battle_cardid < 1) continue;
    side.cardId = card.battle_card.battle_cardid;
    side.limitBreak = card.battle_card.card_grow.limit_break_count;
    break;
  }
  return side;
}

void ArenaBattleStartCutin::Setup() {
  ShowArena(lnk_PlayerNickNames, lnk_EnemyNickNames);
}

// The title widgets are parameters so that a derived cut-in can pass its own and reuse the rest.
void ArenaBattleStartCutin::ShowArena(const Titles& own, const Titles& opponents) {
  const auto chosen = ArenaManager::instance()->selectOpponentData();
  if (!chosen) return;
  const auto record = ArenaManager::userArenaInfo();
  // Without a record of the player the rank is 0, the same value that stands for a secret one.
  ShowSide(0, Own(record ? record->arena_last_rank : 0), own);
  ShowSide(1, Opponent(chosen->battle_user, chosen->name, ArenaRankPlate::RankOf(*chosen)), opponents);
}

void ArenaBattleStartCutin::SetupLimitedPvp() {
  const auto own = LimitedPvp().playerOpponentData, opponent = LimitedPvp().selectOpponentData();
  // Both sides are needed; if one is absent, neither is written.
  if (!own || !opponent) return;
  ShowSide(0, Own(own->rank_number), lnk_PlayerNickNames);
  ShowSide(1, Opponent(opponent->b.battle_user, opponent->b.name, opponent->rank_number), lnk_EnemyNickNames);
}

// Each list is checked by its own length, so a template with fewer widgets simply shows less.
void ArenaBattleStartCutin::ShowSide(size_t index, const Side& side, const Titles& titles) {
  if (index < txt_PlayerNames.size()) SetWritten(txt_PlayerNames[index], side.name);
  // A rank plate takes an image and a text, so the shorter of the two lists sets the limit.
  if (index < std::min(txt_Ranks.size(), img_Rankings.size())) {
    ArenaRankPlate{img_Rankings[index], txt_Ranks[index]}.Show(side.rank, rankingLabels);
  }
  const auto card = BattleCardContainer::Find(side.cardId);
  if (card && index < img_Characters.size()) {
    // Cards of rarity N never get the picture for a fully broken limit, whatever their count is.
    const bool isMax = card->rarity > Rarity::N && CardUtility::IsLimitBreakMax(side.limitBreak);
    // The loader sits on the image's own object, which is where IsLoading looks for it.
    CardUtility::SetCardCutinImage(img_Characters[index]->Object().GetOrAdd<SingleAssetLoader>(),
                                   img_Characters[index].Get(), card->imageid, isMax);
  }
  ShowTitles(titles, side.titles);
}

// All begins together, once the pictures are there. The screen is covered from the end of the closing motion on.
engine::Task<engine::Hold> ArenaBattleStartCutin::Play() {
  EffectManager::instance()->LoadAhead(startEffect);
  twn_Anime->ResetTweens(); // nothing of it is seen yet
  co_await engine::Until([this] { return !IsLoading(); });

  // One answer for each of the three things that run side by side; each is closed by the callback
  // made from it.
  const engine::Answer<bool> shown, announced, closed;
  StartTask(Announce({this, announced.Closer()}));
  twn_Anime->PlayTweens({this, shown.Closer()});
  twn_Next->PlayTweens({this, closed.Closer()});
  co_await closed;
  // The cover goes up as soon as the closing motion ends. The opening motion and the announcement
  // may last longer and are awaited behind it.
  const engine::Hold cover = UISystemManager::instance()->HoldCover();
  co_await shown;
  co_await announced;
  // The fade has to be finished before returning, because the clone is destroyed right after and
  // would otherwise be seen vanishing.
  co_await engine::Until([] { return !UISystemManager::instance()->isFadeAnimPlaying(); });
  co_return cover;
}

bool ArenaBattleStartCutin::IsLoading() const {
  // An image without a loader counts as ready, as happens when ShowSide found no card for that
  // side.
  return EffectManager::instance()->isLoading() || std::ranges::any_of(img_Characters, [](const auto& image) {
           const auto* loader = image->Object().template Get<SingleAssetLoader>();
           return loader && (loader->isLoading() || loader->isRunning());
         });
}

engine::Task<> ArenaBattleStartCutin::Announce(engine::Callback<void()> onEnd) {
  // The delay counts from the start of the motions, since Play starts this task only after
  // loading.
  co_await engine::Seconds(delyaStartEffectTime);
  ::Show(cmp_BattleStart, true);
  StartTask(PlayFrontEffect(startEffect, cmp_BattleStart));
  // Only this tween group reports the end through onEnd; the effect started above isn't awaited.
  PlayTweenGroup(cmp_BattleStart, "Action", onEnd);
}

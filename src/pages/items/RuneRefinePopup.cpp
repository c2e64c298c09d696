/*
 * Leads the player through refining as a state machine. Execute sends the refine request, Choose
 * selects one of the results, and Result or NoChosse settles the matter with a second request.
 * SetState switches panels, texts and the OK button together, so state_ should change only through
 * it. Successful requests post events, which brings them back through OnEvent like the player's
 * own taps. The rune is fetched once in OnInitialize; if it is null, OK stays disabled.
 */
#include "pages/items/RuneRefinePopup.h"

#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/items/RuneDetail.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/items/RuneRefinePanels.h"
#include "records/methods/Cards.h"
#include "records/player/Items.h"
#include "ui/Widgets.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/ButtonSE.h"

COMPONENT_FIELDS(RuneRefinePopup, txt_Title, cmp_RuneRefineExecute, cmp_RuneRefineChoose, cmp_RuneRefineResult, btn_Ok,
                 go_OkDisable, txt_Ok, txt_Cancel, go_Blocker)

engine::Task<> RuneRefinePopup::OnInitialize(PageEvent& ev) {
  const RuneManager& runes = *RuneManager::instance();
  const auto& waiting = DiffResultDataManagerGen::Current().user_rune_sub_lot();
  // Results that still wait are taken up at Choose, with the rune of the first waiting entry
  // instead of one from the event. If none wait, the page starts at Execute with the event's
  // ChosenRune.
  const bool isResumed = ev.name == "ToRuneRefineSelect" && waiting.Count() > 0;
  rune_ = runes.GetRune(isResumed ? waiting[0]->rune_uniqid : ev.Take<ChosenRune>().uniqId);
  SetState(isResumed ? State::Choose : State::Execute);
  return {};
}

engine::Task<> RuneRefinePopup::OnReturn(PageEvent& ev) {
  if (ev.page == "RuneRefineSuccessMessage") {
    SetState(State::Choose);
  } else if (state_ == State::Execute) {
    // SetState starts the count anew through InitRefineData, so the player's number is read before
    // it and put back after it.
    const int32_t chosen = cmp_RuneRefineExecute->count.count();
    SetState(State::Execute); // from the way to the items that it takes
    if (rune_) cmp_RuneRefineExecute->count.Set(chosen);
  }
  return {};
}

void RuneRefinePopup::SetState(State state) {
  state_ = state;
  const bool isExecute = state == State::Execute, isChoose = state == State::Choose;
  Show(cmp_RuneRefineExecute, isExecute);
  Show(cmp_RuneRefineChoose, isChoose);
  Show(cmp_RuneRefineResult, !isExecute && !isChoose);
  Show(go_Blocker, !isExecute);
  SetText(txt_Title, Words("rune_refine_state", state));
  const std::string_view texts = isExecute ? "STR_EXECUTE" : isChoose ? "STR_CHOOSE" : "STR_RESULT";
  SetText(txt_Ok, GetString(std::string(texts) + "_OK"));
  SetText(txt_Cancel, GetString(std::string(texts) + "_CANCEL"));
  btn_Ok->Object().GetOrAdd<ButtonSE>().type = isExecute ? ButtonSoundType::Important : ButtonSoundType::Normal;
  // The panels' Init methods need a rune, so without one the page stops here with OK disabled.
  if (!rune_) return SetUsable(btn_Ok, go_OkDisable, false);
  if (isExecute) cmp_RuneRefineExecute->InitRefineData(*rune_);
  if (isChoose) cmp_RuneRefineChoose->InitSubLotData(*rune_);
  // The Choose panel keeps its index while hidden, which is how the selection reaches this one.
  if (state == State::Result)
    cmp_RuneRefineResult->InitSubLotData(*rune_, cmp_RuneRefineChoose->GetChooseSubLotIndex());
  if (state == State::NoChosse) cmp_RuneRefineResult->InitSubLotData(*rune_, -1);
  // Only Execute can lack the means to go on; the other states leave OK usable.
  SetUsable(btn_Ok, go_OkDisable, !isExecute || cmp_RuneRefineExecute->count.possible() > 0);
}

// What the player does

bool RuneRefinePopup::OnEvent(PageEvent& ev) {
  // The count's own events are offered to it first, and only while its panel is the current one.
  if (state_ == State::Execute && cmp_RuneRefineExecute->count.Take(ev.name)) return true;
  if (ev.name == "OkButton") return Confirm();
  if (ev.name == "[BACK]" || ev.name == "NoOrCancel" || ev.name == "BLOCKER") return GoBack(ev);
  if (ev.name == "SubLotSelect") {
    cmp_RuneRefineChoose->SelectSubLot(ev.id);
    return true;
  }
  // The list of sub effects looks the rune up in the item table, so it gets the item's id and not
  // the unique one.
  if (ev.name == "ToSubEffectListPopup" && rune_) ev.id = rune_->runeId();
  return Page::OnEvent(ev);
}

bool RuneRefinePopup::Confirm() {
  if (!rune_) return true;
  if (state_ == State::Execute) {
    Refine();
  } else if (state_ == State::Choose) {
    SetState(State::Result);
  } else {
    Decide();
  }
  return true;
}

// Once there are results, only a decision leads out.
bool RuneRefinePopup::GoBack(PageEvent& ev) {
  if (state_ == State::Execute || isDecided_) {
    ev.name = "[BACK]";
    return false;
  }
  // From Choose this leads to the panel for giving the results up; from Result and NoChosse it
  // leads back to Choose.
  SetState(state_ == State::Choose ? State::NoChosse : State::Choose);
  return true;
}

void RuneRefinePopup::Send(const auto& request, auto onSuccess) {
  SocialsvProtoGen::Send(request, {this, [onSuccess](const auto&) { onSuccess(); }}, ShowRefusal());
}

void RuneRefinePopup::Refine() {
  const RuneRefineExecute& panel = *cmp_RuneRefineExecute;
  if (panel.count.possible() < 1) return;
  proto::RefineRuneSendData request;
  request.uniqid = rune_->uniqid();
  request.count = panel.count.count();
  // The total for all repetitions, for example 5 * 3 = 15, as the panel displays it.
  request.items = {{panel.itemId(), panel.need() * request.count}};
  Send(request, [this] {
    // Send drops the reply's content, so the results are looked up in the player data; the page
    // moves on only if some wait there.
    if (!RefineLots::Of(rune_->uniqid()).empty()) PostEvent("RefineSuccess");
  });
}

void RuneRefinePopup::Decide() {
  const auto close = [this] {
    // Must be set before the event is posted, or GoBack would answer "[BACK]" by changing the
    // panel and the page would stay open.
    isDecided_ = true;
    PostEvent("[BACK]");
  };
  if (state_ == State::Result) {
    proto::DetermineRefineRuneSendData request;
    request.uniqid = rune_->uniqid();
    // The index counts from 0, in the order that RefineLots::Of returned.
    request.lot_idx = cmp_RuneRefineChoose->GetChooseSubLotIndex();
    Send(request, close);
  } else {
    // NoChosse ends here: the request names only the rune, as no single result is meant.
    proto::CancelRefineRuneSendData request;
    request.uniqid = rune_->uniqid();
    Send(request, close);
  }
}

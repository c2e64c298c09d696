/*
 * Makes, delivers and empties the pooled events of the page system. Get leaves the caller with a
 * reference to give up; Make and the Send that takes an event move it into a Var, which keeps the
 * event alive during delivery. The change settings are two bit masks, one for what is given and
 * one for its value.
 */
#include "ui/navigation/PageEvent.h"

#include "engine/base/Hold.h"
#include "engine/objects/SceneObject.h"

namespace {

uint32_t BitOf(PageEvent::ChangeControlType type) {
  // The mask keeps the shift within 32 bits. ResetMemory, 3, becomes 8; a type of 32 or more would
  // share the bit of a lower one.
  return 1u << (static_cast<int32_t>(type) & 31);
}

} // namespace

PageEvent* PageEvent::Get(engine::SceneObject* sender, std::string_view event_name, int event_id) {
  PageEvent* ev = Get();
  ev->sender = sender;
  ev->name = event_name;
  ev->id = event_id;
  return ev;
}

PageEvent::Var PageEvent::Make(engine::SceneObject* sender, std::string_view event_name, int event_id) {
  PageEvent* taken = Get(sender, event_name, event_id);
  const Var held(taken);
  // The Var must hold the event before this reference goes, or the event would have no holder
  // left.
  Release(taken);
  return held;
}

void PageEvent::Send(engine::SceneObject* sender, std::string_view event_name, int event_id,
                     engine::Ref<IReceiver>& receiver, const engine::PointerEventData* ped) {
  if (event_name.empty()) return;
  if (!receiver && sender) receiver = sender->GetAbove<IReceiver>();
  if (!receiver) return;
  const engine::ScopedValue current(currentPointerEventData, ped);
  Send(*receiver, sender, event_name, event_id);
}

void PageEvent::Send(IReceiver& receiver, engine::SceneObject* sender, std::string_view event_name, int event_id) {
  receiver.OnReceive(*Make(sender, event_name, event_id).obj());
}

void PageEvent::Send(IReceiver& receiver, PageEvent*& ev) {
  const Var held(ev);
  Release(ev);
  receiver.OnReceive(*held.obj());
}

void PageEvent::Resend(engine::SceneObject& resender, PageEvent& ev, engine::Ref<IReceiver>& receiver) {
  // The search starts at the parent, since a relay that is a receiver itself would otherwise find
  // itself.
  if (!receiver && resender.Parent()) receiver = resender.Parent()->GetAbove<IReceiver>();
  if (!receiver) return;
  const Var held(&ev);
  receiver->OnReceive(ev);
}

void PageEvent::SetChangeControlFlag(ChangeControlType type, bool b) {
  // FadeOut, 4, set to false marks bit 16 as used and clears it in the values, so the event
  // overrules a page that asks for a fade-out.
  changeControlUseFlags |= BitOf(type);
  changeControlFlags = b ? changeControlFlags | BitOf(type) : changeControlFlags & ~BitOf(type);
}

void PageEvent::SetChangeControlFlag(const CommandData& command) {
  // Other commands are passed over, so a page's whole list can be given; of two settings for one
  // type the later wins.
  if (command.name != ChangeCtrlCommandName) return;
  SetChangeControlFlag(static_cast<ChangeControlType>(command.GetInt(0)), command.GetInt(1) != 0);
}

void PageEvent::SetChangeControlFlag(const std::vector<CommandData>& commands) {
  for (const CommandData& command : commands) SetChangeControlFlag(command);
}

bool PageEvent::GetChangeControlFlag(ChangeControlType type, bool default_flag) const {
  return changeControlUseFlags & BitOf(type) ? (changeControlFlags & BitOf(type)) != 0 : default_flag;
}

// A new field must be reset here as well, or the next user of the pooled event would find the old
// value.
void PageEvent::Clear() {
  name.clear();
  sender = nullptr;
  page.clear();
  id = 0;
  ints.Clear();
  longs.Clear();
  floats.Clear();
  strings.Clear();
  objects.Clear();
  given_.clear();
  changeControlUseFlags = changeControlFlags = 0;
  wayBack.clear();
}

void PageEvent::OnPool() {
  RefCountPoolableObject::OnPool();
  Clear();
}

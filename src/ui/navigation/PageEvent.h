#pragma once

#include <algorithm>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/collections/ItemAt.h"
#include "core/collections/List.h"
#include "core/objects/ObjectPool.h"
#include "engine/base/Value.h"
#include "engine/describe/Description.h"
#include "ui/navigation/CommandData.h"

namespace engine {
struct PointerEventData;
class SceneObject;
} // namespace engine

// The one message of the page system: a button was pressed, a dialog was answered, a page is to be opened. It carries
// arguments by kind, and says how the page change that it causes differs from what the page's definition asks.
//
// Whoever takes one from the pool holds a reference; Send gives it up. Keep an event in a PageEvent::Var.
class PageEvent : public RefCountPoolableObject<PageEvent> {
 public:
  // Takes events: pages, the page manager, relays.
  struct IReceiver {
    virtual void OnReceive(PageEvent& ev) = 0;
  };
  // Sends events when the player uses it.
  struct ISender {
    virtual std::string GetPageEvent(int& id) const = 0;
  };

  // Settings of a page change that an event may give. What it doesn't give comes from the page's definition.
  enum class ChangeControlType : int32_t {
    ClearHistory = 2,
    ResetMemory = 3,
    FadeOut = 4,
    KeepFadeOut = 5, // the screen stays covered
    NoHistory = 8,
    IgnoreSceneChange = 10,
    ResetMemoryLight = 20,
    ResetMemoryOnLow = 21,
    IgnoreContextChange = 26, // a target in another context opens in the sending page's own
    CloseUI = 27,
    OpenUI = 28,
    DestroyAllPage = 29,
    Preferential = 30, // the context doesn't wait for other loads
  };

  static constexpr std::string_view ChangeCtrlCommandName = "_cc";
  // The pointer whose press, click or drag is being told, during a Send that was given one.
  static inline const engine::PointerEventData* currentPointerEventData = nullptr;

  std::string name; // one that begins with "[" is special: without a transition of that name it goes back
  engine::Ref<engine::SceneObject> sender;
  std::string page; // which processed the event
  int32_t id = 0;
  Kavik::Collections::List<int32_t> ints;
  Kavik::Collections::List<int64_t> longs;
  Kavik::Collections::List<float> floats;
  Kavik::Collections::List<std::string> strings;
  Kavik::Collections::List<engine::Value> objects;
  uint32_t changeControlUseFlags = 0; // which settings are given
  uint32_t changeControlFlags = 0;    // and their values
  // By which pages the one that it opens leads back, oldest first, in place of those by which the player came. It
  // counts once the change is certain: whoever changes their mind still has the old way.
  std::vector<std::string> wayBack;

  using RefCountPoolableObject::Get;
  static PageEvent* Get(engine::SceneObject* sender, std::string_view event_name, int event_id = 0);
  // One that is held already.
  static Var Make(engine::SceneObject* sender = nullptr, std::string_view event_name = "", int event_id = 0);

  // Nothing for an empty name. Without a receiver it takes the nearest one at or above the sender, and remembers it in
  // the variable for the next time.
  static void Send(engine::SceneObject* sender, std::string_view event_name, int event_id,
                   engine::Ref<IReceiver>& receiver, const engine::PointerEventData* ped = nullptr);
  static void Send(IReceiver& receiver, engine::SceneObject* sender, std::string_view event_name, int event_id);
  // Delivers it and gives up the caller's reference.
  static void Send(IReceiver& receiver, PageEvent*& ev);
  // Hands on an event that somebody else owns, to the nearest receiver above the relaying object.
  static void Resend(engine::SceneObject& resender, PageEvent& ev, engine::Ref<IReceiver>& receiver);

  // What a page is opened with, or answers: one value of a type of its own, given and taken whole.
  template <class T>
  void Give(T value) {
    std::erase_if(given_, [](const engine::Value& former) { return former.GetShared<T>() != nullptr; });
    given_.emplace_back(std::make_shared<T>(std::move(value)));
  }
  template <class T>
  bool Has() const {
    return std::ranges::any_of(given_, [](const engine::Value& value) { return value.GetShared<T>() != nullptr; });
  }
  template <class T>
  T Take(T otherwise = T()) const {
    for (const engine::Value& value : given_) {
      if (const auto found = value.GetShared<T>()) return *found;
    }
    return otherwise;
  }

  // Arguments by kind, for the system's dialogs; 0, an empty text or nothing past their end.
  int32_t GetInt(int index) const { return ItemAt(ints.datas, index); }
  int64_t GetLong(int index) const { return ItemAt(longs.datas, index); }
  float GetFloat(int index) const { return ItemAt(floats.datas, index); }
  std::string GetString(int index) const { return ItemAt(strings.datas, index); }
  engine::Value GetObject(int index) const { return ItemAt(objects.datas, index); }

  bool isSpecial() const { return IsSpecial(name); }
  static bool IsSpecial(std::string_view name) { return name.starts_with('['); }
  bool isOkOrYes() const { return name == "[YES]" || name == "[OK]"; }

  void SetChangeControlFlag(ChangeControlType type, bool b);
  // Takes the settings among the commands: those called "_cc", with the type's number and 0 or 1.
  void SetChangeControlFlag(const CommandData& command);
  void SetChangeControlFlag(const std::vector<CommandData>& commands);
  bool GetChangeControlFlag(ChangeControlType type, bool default_flag) const;

  void Clear();
  void OnPool() override;

 private:
  std::vector<engine::Value> given_;
};
ENUM_NAMES(PageEvent::ChangeControlType, ClearHistory, ResetMemory, FadeOut, KeepFadeOut, NoHistory, IgnoreSceneChange,
           ResetMemoryLight, ResetMemoryOnLow, IgnoreContextChange, CloseUI, OpenUI, DestroyAllPage, Preferential)

// Reads arbitrary bytes as JSON, MessagePack and object templates; whatever is read must come back the same when it is
// written.
#include "engine/describe/DebugText.h"
#include "engine/describe/JsonValue.h"
#include "engine/describe/MessagePack.h"
#include "engine/objects/Template.h"
#include "tests/engine/describe/Everything.h"
#include "tests/fuzz/Fuzzer.h"

namespace engine {
namespace {

// Gives templates a component to name, with a text, a reference to its own kind and a list of
// references to objects.
class FuzzLabel : public Component {
 public:
  std::string text;
  Ref<FuzzLabel> other;
  std::vector<Ref<SceneObject>> places;
  COMPONENT(FuzzLabel, Component, text, other, places)
};

void TryJson(std::string_view bytes) {
  Everything read, again;
  if (FromJson(bytes, read)) {
    std::string json = ToJson(read);
    // Compares texts instead of objects: the input may be written in many ways, but what ToJson
    // made of it must come out the same a second time.
    Fuzzer::Demand(FromJson(json, again) && ToJson(again) == json);
    DebugText(again);
  }
  JsonValue value;
  if (JsonValue::Parse(bytes, value)) {
    std::string laidOut = LayOutJson(value);
    // Laying out may change the blanks, so it is enough that the result can be read again.
    Fuzzer::Demand(bool(JsonValue::Parse(laidOut, value)));
  }
}

void TryMessagePack(std::string_view bytes) {
  Everything read, again;
  // The result is ignored on purpose, and the memory limit keeps a short input from asking for
  // huge containers.
  MessagePackReader(bytes, {.memory = 10'000'000}).Read(read); // what it read before an error counts too
  std::string written = ToMessagePack(read);
  Fuzzer::Demand(FromMessagePack(written, again) && ToMessagePack(again) == written);
  MessagePackReader(bytes).Skip();
}

void TryTemplate(std::string_view bytes) {
  std::vector<std::string> errors, none;
  auto made = TemplateFromJson(bytes, {}, &errors);
  if (!made) return;
  std::string json = TemplateToJson(*made);
  // Errors in the input are fine and end up in errors, but text that was written here must be read
  // without a single one.
  Fuzzer::Demand(TemplateToJson(*TemplateFromJson(json, {}, &none)) == json && none.empty());
}

void Describe(std::string_view bytes) {
  TryJson(bytes);
  TryMessagePack(bytes);
  TryTemplate(bytes);
}

const Fuzzer described("describe", {.run = &Describe, .longest = 1000});

} // namespace
} // namespace engine

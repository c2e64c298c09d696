// Reads arbitrary bytes as JSON, MessagePack and object templates; whatever is read must come back the same when it is
// written. From the project's folder:
//
//   clang++-16 -std=c++20 -O1 -g -fwrapv -DMSGPACK_NO_BOOST -fsanitize=fuzzer,address,undefined \
//     -fno-sanitize-recover=all -Wno-invalid-offsetof -Isrc -Itests $(pkg-config --cflags sdl2) \
//     tests/fuzz/describe.cpp src/engine/{describe,base,objects,tasks,text,math}/*.cpp src/engine/device/Clock.cpp \
//     -lsimdjson -licuuc -licui18n -o build/fuzz-describe
//   build/fuzz-describe -max_total_time=600 -max_len=1000 -timeout=5
//
// What it finds belongs into tests/engine/describe, as small as it gets.
#include <cstdlib>

#include "engine/describe/DebugText.h"
#include "engine/describe/Everything.h"
#include "engine/describe/JsonValue.h"
#include "engine/describe/MessagePack.h"
#include "engine/objects/Template.h"

using namespace engine;

class FuzzLabel : public Component {
 public:
  std::string text;
  Ref<FuzzLabel> other;
  std::vector<Ref<SceneObject>> places;
  COMPONENT(FuzzLabel, Component, text, other, places)
};

static void Demand(bool holds) {
  if (!holds) std::abort();
}

static void TryJson(std::string_view bytes) {
  Everything read, again;
  if (FromJson(bytes, read)) {
    std::string json = ToJson(read);
    Demand(FromJson(json, again) && ToJson(again) == json);
    DebugText(again);
  }
  JsonValue value;
  if (JsonValue::Parse(bytes, value)) {
    std::string laidOut = LayOutJson(value);
    Demand(bool(JsonValue::Parse(laidOut, value)));
  }
}

static void TryMessagePack(std::string_view bytes) {
  Everything read, again;
  MessagePackReader(bytes, {.memory = 10'000'000}).Read(read); // what it read before an error counts too
  std::string written = ToMessagePack(read);
  Demand(FromMessagePack(written, again) && ToMessagePack(again) == written);
  MessagePackReader(bytes).Skip();
}

static void TryTemplate(std::string_view bytes) {
  std::vector<std::string> errors, none;
  auto made = TemplateFromJson(bytes, {}, &errors);
  if (!made) return;
  std::string json = TemplateToJson(*made);
  Demand(TemplateToJson(*TemplateFromJson(json, {}, &none)) == json && none.empty());
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  std::string_view bytes(reinterpret_cast<const char*>(data), size);
  TryJson(bytes);
  TryMessagePack(bytes);
  TryTemplate(bytes);
  return 0;
}

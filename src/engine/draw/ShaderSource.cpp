/*
 * Takes the text of a shader apart line by line. Reader obeys the lines that begin with one of its
 * orders and appends the others to the vertex text, the fragment text or both, as the current
 * stage tells. The first entry of passes gathers what stands before any #pass and is copied into
 * each new pass. Included texts run through the same ReadText and share its state, so a stage or
 * pass begun in one goes on after it.
 */
#include "engine/draw/ShaderSource.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"

namespace engine {
namespace {

// Several spaces in a row leave empty words, which are dropped. The words point into the line and
// must not outlive its text.
std::vector<std::string_view> Words(std::string_view line) {
  std::vector<std::string_view> words = Split(line, ' ');
  for (std::string_view& word : words) word = Trim(word);
  std::erase(words, "");
  return words;
}

// Good for one text: Finish moves the result out. The name and findIncluded are not copied, so
// both must outlive the reader.
class Reader {
 public:
  Reader(std::string_view name, const ShaderSource::FindText& findIncluded) : name_(name), findIncluded_(findIncluded) {
    // Lines before the first #pass need a pass to go to.
    source_.passes.emplace_back();
  }

  void ReadText(std::string_view text) {
    int number = 0;
    for (std::string_view line : Split(text, '\n')) {
      number++;
      std::vector<std::string_view> words = Words(line);
      // Lines such as #if and #define are unknown to Obey and go on to the compiler.
      bool isOwn = !words.empty() && words[0].starts_with('#') && Obey(words[0], {words.begin() + 1, words.end()});
      if (!isOwn) Append(line, number);
      if (!complaint_.empty()) {
        // In an included text the number is that of its own line, though the name is still the
        // shader's. Clearing the complaint keeps the line with the #include from logging it again.
        LogError("draw", "shader \"" + std::string(name_) + "\", line " + ToText(number) + ": " + complaint_);
        complaint_.clear();
      }
    }
  }

  // What stood before the first pass was the beginning of each; without any it is the only one.
  ShaderSource Finish() {
    // One pass always remains, even for an empty text, so pass 0 can be asked for without a check.
    if (source_.passes.size() > 1) source_.passes.erase(source_.passes.begin());
    return std::move(source_);
  }

 private:
  using Arguments = std::vector<std::string_view>;
  ShaderSource::Pass& Pass() { return source_.passes.back(); }

  // True when the line is one of ours and not the compiler's.
  bool Obey(std::string_view order, const Arguments& arguments) {
    using Handler = void (Reader::*)(const Arguments&);
    static constexpr std::pair<std::string_view, Handler> orders[] = {
        {"#property", &Reader::ReadProperty}, {"#keywords", &Reader::ReadKeywords}, {"#queue", &Reader::ReadQueue},
        {"#include", &Reader::Include},       {"#pass", &Reader::BeginPass},        {"#blend", &Reader::ReadBlend},
        {"#depth", &Reader::ReadDepth},       {"#cull", &Reader::ReadCull},         {"#vertex", &Reader::BeginVertex},
        {"#fragment", &Reader::BeginFragment}};
    auto found = std::ranges::find(orders, order, &std::pair<std::string_view, Handler>::first);
    if (found == std::end(orders)) return false;
    // Thanks to this check the other handlers can read arguments[0] straight away.
    if (arguments.empty() && found->second != &Reader::BeginVertex && found->second != &Reader::BeginFragment) {
      complaint_ = std::string(order) + " says nothing";
    } else {
      (this->*found->second)(arguments);
    }
    return true;
  }

  // The compiler's messages count the lines of the file.
  void Append(std::string_view line, int number) {
    auto append = [&](std::string& text, int& lastNumber) {
      if (lastNumber + 1 != number) text += "#line " + ToText(number) + " " + ToText(depth_) + "\n";
      lastNumber = number;
      (text += line) += '\n';
    };
    if (stage_ != Stage::Fragment) append(Pass().vertexText, vertexLine_);
    if (stage_ != Stage::Vertex) append(Pass().fragmentText, fragmentLine_);
  }

  void ReadProperty(const Arguments& arguments) {
    ShaderSource::Property property{std::string(arguments[0]), Vector4(0), ""};
    // The name is arguments[0], so 1 to 4 fill value[0] to value[3], and more are ignored. "_Color
    // 1 0.5" gives (1, 0.5, 0, 0).
    for (size_t i = 1; i < std::min<size_t>(arguments.size(), 5); i++) {
      if (std::optional<float> number = ParseFloat(arguments[i])) {
        property.value[int(i) - 1] = *number;
      } else {
        property.texture = arguments[i];
      }
    }
    source_.properties.push_back(std::move(property));
  }

  void ReadKeywords(const Arguments& arguments) {
    // Several such lines add up. The order matters, since Shader gives out its keyword bits by it.
    source_.keywords.insert(source_.keywords.end(), arguments.begin(), arguments.end());
  }

  void ReadQueue(const Arguments& arguments) {
    if (std::optional<int> queue = ParseInt(arguments[0])) {
      source_.queue = *queue;
    } else {
      complaint_ = "a queue is a number";
    }
  }

  void Include(const Arguments& arguments) {
    constexpr int deepest = 8;
    // A file that includes itself ends in a complaint at the eighth level and not in endless
    // recursion.
    std::optional<std::string> text = depth_ < deepest ? findIncluded_(arguments[0]) : std::nullopt;
    if (!text) {
      complaint_ = "can't include \"" + std::string(arguments[0]) + "\"";
      return;
    }
    depth_++;
    vertexLine_ = fragmentLine_ = -1;
    ReadText(*text);
    depth_--;
    vertexLine_ = fragmentLine_ = -1;
  }

  void BeginPass(const Arguments& arguments) {
    // Copies the text and state of the common beginning, not those of the pass before. The lines
    // in between are skipped, so the counts start over too.
    source_.passes.push_back(source_.passes.front());
    Pass().name = arguments[0];
    stage_ = Stage::Both;
    vertexLine_ = fragmentLine_ = -1;
  }
  void BeginVertex(const Arguments&) { stage_ = Stage::Vertex; }
  void BeginFragment(const Arguments&) { stage_ = Stage::Fragment; }

  void ReadBlend(const Arguments& arguments) {
    if (arguments[0] == "Alpha" || arguments[0] == "Off") {
      Pass().state.blend = arguments[0] == "Alpha" ? Blend::Alpha() : Blend();
      return;
    }
    std::vector<BlendFactor> factors;
    for (std::string_view name : arguments) {
      if (std::optional<BlendFactor> factor = EnumValue<BlendFactor>(name)) factors.push_back(*factor);
    }
    // Two factors are used twice: A B becomes A B A B.
    if (factors.size() == 2) factors.insert(factors.end(), {factors[0], factors[1]});
    if (factors.size() == 4) {
      Pass().state.blend = {factors[0], factors[1], factors[2], factors[3]};
    } else {
      complaint_ = "#blend takes Alpha, Off, or two or four factors";
    }
  }

  void ReadDepth(const Arguments& arguments) {
    if (std::optional<DepthTest> test = EnumValue<DepthTest>(arguments[0])) {
      Pass().state.depthTest = *test;
      // Depth is written unless the second word is ReadOnly.
      Pass().state.writesDepth = arguments.size() < 2 || arguments[1] != "ReadOnly";
    } else {
      complaint_ = "no such depth test";
    }
  }

  void ReadCull(const Arguments& arguments) {
    if (std::optional<Cull> cull = EnumValue<Cull>(arguments[0])) {
      Pass().state.cull = *cull;
    } else {
      complaint_ = "#cull takes Off, Back or Front";
    }
  }

  enum class Stage { Both, Vertex, Fragment };

  std::string_view name_;
  const ShaderSource::FindText& findIncluded_;
  ShaderSource source_;
  Stage stage_ = Stage::Both;
  // Each text has its own count, because a line within one stage is missing from the other.
  int vertexLine_ = -1; // the last one that each text got
  int fragmentLine_ = -1;
  int depth_ = 0;
  std::string complaint_;
};

} // namespace

ShaderSource ShaderSource::Read(std::string_view name, std::string_view text, const FindText& findIncluded) {
  Reader reader(name, findIncluded);
  reader.ReadText(text);
  return reader.Finish();
}

} // namespace engine

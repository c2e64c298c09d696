/*
 * Collects errors that are raised on purpose: GenerateError writes the finished report and adds
 * it, with its parts, to the one list that GetErrorLogs hands out.
 */
#include "app/debug/ErrorGenerater.h"

#include "engine/text/Format.h"

namespace ErrorGenerater {

Kavik::Collections::List<GenerateErrorLog>& GetErrorLogs() {
  static Kavik::Collections::List<GenerateErrorLog> error_logs;
  return error_logs;
}

void GenerateError(const std::string& name, const std::string& message, const std::string& file_name, int32_t line_nam,
                   bool post_mantis) {
  // The places stand for file, line, name and message. The arguments of Format follow this order,
  // which isn't that of the function's parameters.
  constexpr std::string_view message_format =
      "GenerateErrorによるエラーの生成\n生成実行ファイル名:{0}\n生成場所:{1}行目\n生成者:{2}\nメッセージ:{3}";
  GetErrorLogs().Add({.file_name = file_name,
                      .line_name = line_nam,
                      .generate_name = name,
                      .message = message,
                      .post_mantis = post_mantis,
                      .error_message = engine::Format(message_format, file_name, line_nam, name, message)});
}

} // namespace ErrorGenerater

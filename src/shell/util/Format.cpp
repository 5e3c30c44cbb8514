#include "shell/util/Format.h"

namespace skip {

std::string FormatTexts(std::string_view format, const std::vector<std::string>& values) {
  std::string text;
  for (std::size_t i = 0; i < format.size(); ++i) {
    const char letter = format[i];
    if (letter != '{' && letter != '}') {
      text += letter;
    } else if (i + 1 < format.size() && format[i + 1] == letter) {
      text += format[++i];
    } else {
      const std::size_t end = letter == '{' ? format.find('}', i) : format.npos;
      const auto place =
          end == format.npos ? std::nullopt : ParseInt(format.substr(i + 1, end - i - 1));
      if (!place || *place < 0 || *place >= static_cast<int>(values.size()))
        return std::string(format);
      text += values[*place];
      i = end;
    }
  }
  return text;
}

}  // namespace skip

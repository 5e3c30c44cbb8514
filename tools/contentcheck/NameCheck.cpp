/*
 * Searches templates, scenes and places for fields that name a sprite, template, model or
 * material, and reports each name that nothing stands behind. The field decides the kind, and the
 * kind decides where to look. The search runs over the raw text, so each match has a position from
 * which its line is counted.
 */
#include "NameCheck.h"

#include <algorithm>
#include <regex>

#include "Content.h"

namespace skip::check {

namespace {

bool IsThere(const Content& content, const std::string& kind, const std::string& name) {
  if (kind == "sprite") return content.HasSprite(name);
  const std::string folder = kind + "s/";
  if (content.Exists(folder + name + ".json")) return true;
  // A place keeps its own together: the material lake/Stone is places/lake/materials/Stone.
  const std::size_t slash = name.find('/');
  // Only the first slash parts off the place: lake/rocks/Stone is sought as
  // places/lake/materials/rocks/Stone.json.
  return slash != name.npos && content.Exists("places/" + name.substr(0, slash + 1) + folder +
                                              name.substr(slash + 1) + ".json");
}

std::string KindOf(const std::string& field) {
  return field == "sprite" ? field
         : field == "use"  ? "template"
         : field == "mesh" ? "model"
                           : "material";
}

}  // namespace

void CheckNames(Content& content) {
  // A value is one string or a list up to its closing bracket, even over several lines. The second
  // pattern then takes each quoted name from either form.
  static const std::regex fields(
      R"re("(use|mesh|sprite|materials|\w*[mM]aterial)":\s*(\[[^\]]*\]|"[^"]*"))re"),
      names(R"re("([^"]*)")re");
  using Found = std::sregex_iterator;
  for (const char* folder : {"templates", "scenes", "places"})
    for (const auto& file : content.Files(folder, ".json")) {
      const std::string text = content.Text(file);
      for (Found field(text.begin(), text.end(), fields); field != Found(); ++field) {
        // The value needs a variable of its own, because the iterator below points into it.
        const std::string kind = KindOf(field->str(1)), value = field->str(2);
        for (Found name(value.begin(), value.end(), names); name != Found(); ++name)
          if (!IsThere(content, kind, name->str(1)))
            content.Fault(file,
                          1 + std::count(text.begin(), text.begin() + field->position(), '\n'),
                          "there is no " + kind + " " + name->str(1));
      }
    }
}

}  // namespace skip::check

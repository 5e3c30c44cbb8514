/*
 * Reads an SVG file with GLib's markup parser and keeps its text, what the root element says of
 * the picture, and the ids and classes it defines. Source::Read loads the text and runs a Reader
 * over it, whose callbacks fill the Source and note every reference as a mention. Once the parser
 * has reached the end, the mentions are looked up among the file's own names and the shared ones.
 * The first fault ends the reading, so one run tells of one fault.
 */
#include "Source.h"

#include <glib.h>

#include <algorithm>
#include <fstream>
#include <iterator>
#include <memory>
#include <regex>
#include <sstream>
#include <stdexcept>
#include <tuple>
#include <utility>
#include <vector>

namespace skip {
namespace {

// Splits at any white space, line ends included; a word that comes twice is kept once.
std::set<std::string> Words(const std::string& text) {
  std::istringstream in(text);
  return {std::istream_iterator<std::string>(in), {}};
}

// Reading stops at any element not listed here, so a new one has to be added before a picture can
// use it.
const std::set<std::string> knownElements = Words(
    "svg g defs use symbol style title path rect circle ellipse line polyline polygon stop "
    "linearGradient radialGradient pattern clipPath mask filter feGaussianBlur feTurbulence "
    "feDisplacementMap feColorMatrix feComponentTransfer feFuncR feFuncG feFuncB feFuncA "
    "feComposite feBlend feFlood feMerge feMergeNode feOffset feMorphology feTile");

// Follows the parser through one file. The parser is C, so a fault travels as its own
// kind of error and becomes an exception once the parser has returned.
class Reader {
 public:
  Reader(Source& source, const Vocabulary& shared) : source(source), shared(shared) {}

  void Run(const std::filesystem::path& file) {
    // The empty places are for closing tags, comments and the like, and errors. Closing tags need
    // no callback, because the parser itself checks that they match.
    static const GMarkupParser callbacks{OnElement, nullptr, OnText, nullptr, nullptr};
    std::unique_ptr<GMarkupParseContext, void (*)(GMarkupParseContext*)> context(
        g_markup_parse_context_new(&callbacks, GMarkupParseFlags(0), this, nullptr),
        g_markup_parse_context_free);
    GError* error = nullptr;
    // The second call finds what is only wrong at the end, such as an element that was never
    // closed.
    bool read = g_markup_parse_context_parse(context.get(), source.text.data(), source.text.size(),
                                             &error) &&
                g_markup_parse_context_end_parse(context.get(), &error);
    int line = Line(context.get());
    std::string reason;
    if (!read) {
      // GLib may put its own position in front of the message. It is cut off, as the line is given
      // before the reason anyway; a message without it stays as it is.
      reason = std::regex_replace(error->message, std::regex("^Error on line [^:]*: "), "");
      g_error_free(error);
    } else {
      // Names are looked up only in a file that was read to its end, and the line is then that of
      // the mention.
      std::tie(line, reason) = FirstUnknownName();
    }
    if (!reason.empty())
      throw std::runtime_error(file.string() + ":" + std::to_string(line) + ": " + reason);
  }

 private:
  // The kind is part of the message, but it also chooses where to look: "class" means the classes,
  // anything else the ids.
  struct Mention {
    int line;
    std::string kind, name;
  };

  // The parser counts the end of a line as the start of the next one.
  static int Line(GMarkupParseContext* context) {
    int line = 0, column = 0;
    g_markup_parse_context_get_position(context, &line, &column);
    return line > 1 && column == 1 ? line - 1 : line;
  }

  static void OnElement(GMarkupParseContext* context, const char* element, const char** names,
                        const char** values, void* self, GError** error) {
    try {
      static_cast<Reader*>(self)->Element(element, names, values, Line(context));
    } catch (const std::exception& fault) {
      // Setting the error stops the parser, and Run finds the message there as its reason.
      g_set_error_literal(error, G_MARKUP_ERROR, G_MARKUP_ERROR_INVALID_CONTENT, fault.what());
    }
  }

  static void OnText(GMarkupParseContext* context, const char* text, size_t size, void* self,
                     GError**) {
    if (std::string("style") != g_markup_parse_context_get_element(context)) return;
    // A letter must follow the dot, so numbers are not taken for classes: ".glow,
    // .rim{opacity:.5}" gives glow and rim.
    static const std::regex selector(R"(\.([A-Za-z][\w-]*))");
    std::string rules(text, size);
    for (std::sregex_iterator i(rules.begin(), rules.end(), selector), end; i != end; ++i)
      static_cast<Reader*>(self)->source.own.classes.insert((*i)[1]);
  }

  void Element(const std::string& element, const char** names, const char** values, int line) {
    if (!knownElements.count(element)) throw std::runtime_error("unknown element " + element);
    for (; *names; ++names, ++values) Attribute(*names, *values, line);
    // True from the second element on. The attributes are read before this is set, so those of the
    // first element, and no others, describe the picture.
    if (std::exchange(started, true)) return;
    if (element != "svg") throw std::runtime_error("a picture begins with svg, not " + element);
    // A missing width and one that does not begin with a number both come out as 0 and are refused
    // here.
    if (source.width <= 0 || source.height <= 0)
      throw std::runtime_error("width and height must be given in whole pixels");
    // Checked once all attributes are in, since a border may be written before the width. In a
    // picture 100 wide, 50 and 50 fit, 60 and 50 do not.
    for (const Edges& edges : {source.border, source.outset})
      if (edges.left + edges.right > source.width || edges.top + edges.bottom > source.height)
        throw std::runtime_error("the edges are larger than the picture");
  }

  void Attribute(const std::string& name, const std::string& value, int line) {
    // Links are sought in every attribute, as fill, filter, style and others may all hold them;
    // one style can hold several.
    static const std::regex link(R"(url\(\s*#([^)\s]+)\s*\))");
    if (name == "id") source.own.ids.insert(value);
    if (name == "href" || name == "xlink:href") {
      // An empty value is refused as well, since its first character reads as zero.
      if (value[0] != '#') throw std::runtime_error("a picture uses nothing outside its file");
      mentions.push_back({line, "shape or colour", value.substr(1)});
    }
    if (name == "class")
      for (const auto& word : Words(value)) mentions.push_back({line, "class", word});
    for (std::sregex_iterator i(value.begin(), value.end(), link), end; i != end; ++i)
      mentions.push_back({line, "shape or colour", (*i)[1]});
    // What follows belongs to the root alone; without this the width of a later rect would replace
    // that of the picture.
    if (started) return;
    if (name == "width") source.width = std::atoi(value.c_str());
    if (name == "height") source.height = std::atoi(value.c_str());
    if (name == "data-border") source.border = ReadEdges(name, value);
    if (name == "data-outset") source.outset = ReadEdges(name, value);
    if (name == "data-turns") source.turns = value == "1";
    if (name == "data-light") source.light = ReadShare(name, value);
  }

  static Edges ReadEdges(const std::string& name, const std::string& value) {
    Edges edges;
    std::istringstream in(value);
    std::string rest;
    // Reading one word more catches what is left over: "4 4 4 4 4" and "4 4 4 4px" are refused
    // just as "4 4 4" is.
    if (!(in >> edges.left >> edges.bottom >> edges.right >> edges.top) || in >> rest ||
        std::min({edges.left, edges.bottom, edges.right, edges.top}) < 0)
      throw std::runtime_error(name + " takes four lengths: left bottom right top");
    return edges;
  }

  static double ReadShare(const std::string& name, const std::string& value) {
    double share = -1;
    std::string rest;
    std::istringstream in(value);
    if (!(in >> share) || in >> rest || share < 0 || share > 1)
      throw std::runtime_error(name + " takes a number from 0 to 1");
    return share;
  }

  // Names may be used before they are defined, so they are looked up at the end.
  std::pair<int, std::string> FirstUnknownName() const {
    for (const Mention& mention : mentions) {
      bool isClass = mention.kind == "class";
      const auto& here = isClass ? source.own.classes : source.own.ids;
      const auto& there = isClass ? shared.classes : shared.ids;
      if (!here.count(mention.name) && !there.count(mention.name))
        return {mention.line, "no " + mention.kind + " is named " + mention.name};
    }
    // An empty reason tells Run that every name was found; the line then means nothing.
    return {0, ""};
  }

  // Both are only borrowed and have to outlive the reader.
  Source& source;
  const Vocabulary& shared;
  std::vector<Mention> mentions;
  bool started = false;
};

}  // namespace

Source Source::Read(const std::filesystem::path& file, const Vocabulary& shared) {
  std::ifstream in(file);
  if (!in) throw std::runtime_error(file.string() + ": cannot be read");
  Source source;
  source.text.assign(std::istreambuf_iterator<char>(in), {});
  Reader(source, shared).Run(file);
  return source;
}

}  // namespace skip

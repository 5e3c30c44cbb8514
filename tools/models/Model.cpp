/*
 * Turns the JSON description of a model into triangles and writes them as a binary mesh.
 * Model::Read goes through the parts and their shapes in order; AddShape appends the vertices and
 * indices of a shape to one common list, and a part is kept as a range of those indices. The round
 * shapes differ mainly in the profile they hand to Sweep, while planes and ribbons go through Net
 * and specks build their own squares. Bones come last, because their hold on a vertex is reckoned
 * from its final position. Mistakes travel as exceptions, to which Read adds file and line.
 */
#include "Model.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <glm/gtc/matrix_transform.hpp>
#include <nlohmann/json.hpp>
#include <random>
#include <sstream>
#include <stdexcept>

namespace skip {

namespace {
using Json = nlohmann::ordered_json;

// The fields of one shape. Those that nobody has asked for are mistakes.
class Fields {
 public:
  // Keeps a reference, so the record must outlive this object.
  explicit Fields(const Json& from) : from(from) {
    if (!from.is_object()) throw std::runtime_error("a shape is a record");
  }

  std::string Text(const char* name) { return Get<std::string>(name, "must be a text", {}); }
  float Number(const char* name, float otherwise) {
    return Get<float>(name, "must be a number", otherwise);
  }
  bool Flag(const char* name) { return Get<bool>(name, "must be true or false", false); }
  // The limits hold for the default as well; 512 itself is still allowed.
  int Count(const char* name, int otherwise, int least) {
    const int count = Get<int>(name, "must be a whole number", otherwise);
    if (count < least || count > 512)
      throw std::runtime_error(std::string(name) + " is out of range");
    return count;
  }
  // The default also sets the length: {1, 0.3f, 1} demands three numbers. Its size is taken before
  // the list is moved away.
  std::vector<float> Numbers(const char* name, std::vector<float> otherwise) {
    const std::size_t size = otherwise.size();
    auto numbers = Get<std::vector<float>>(name, "must be a list of numbers", std::move(otherwise));
    if (numbers.size() != size)
      throw std::runtime_error(std::string(name) + " must have " + std::to_string(size) +
                               " numbers");
    return numbers;
  }
  // Gives an empty list if the field is missing; whoever needs points has to check.
  std::vector<Vec3> Points(const char* name) {
    std::vector<Vec3> points;
    for (const auto& entry :
         Get<std::vector<std::vector<float>>>(name, "must be a list of points", {})) {
      if (entry.size() != 3) throw std::runtime_error("a point has 3 numbers");
      points.push_back({entry[0], entry[1], entry[2]});
    }
    return points;
  }

  std::vector<ProfilePoint> Profile() {
    std::vector<ProfilePoint> points;
    for (const auto& [share, out, height, color] :
         Get<std::vector<std::tuple<float, float, float, std::string>>>(
             "profile", "must be [[share, out, height, \"#RRGGBBAA\"], …]", {}))
      points.push_back({share, out, height, ParseColor(color)});
    if (points.size() < 2) throw std::runtime_error("profile must have two points or more");
    return points;
  }

  // Colours between the keys are blended, those outside take the nearest end. The keys are not
  // sorted here, so they must be written in rising order. Two keys at the same place make a hard
  // edge: with 0, 0.5, 0.5 and 1, the place 0.5 takes the first of the pair, and anything beyond
  // it blends on from the second.
  Tint Colors() {
    std::vector<std::pair<float, Color>> keys;
    for (const auto& [place, text] : Get<std::vector<std::pair<float, std::string>>>(
             "colors", "must be [[place, \"#RRGGBBAA\"], …]", {}))
      keys.emplace_back(place, ParseColor(text));
    if (keys.empty()) return [](float) { return Color{}; };
    // The keys are copied into the function, since the local list is gone when the tint is used.
    return [keys](float place) {
      const auto next = std::find_if(keys.begin(), keys.end(),
                                     [place](const auto& key) { return key.first >= place; });
      if (next == keys.begin()) return next->second;
      if (next == keys.end()) return keys.back().second;
      const auto& [from, a] = *(next - 1);
      const auto& [to, b] = *next;
      const float t = (place - from) / std::max(to - from, 1e-6f);
      return Color{a.r + (b.r - a.r) * t, a.g + (b.g - a.g) * t, a.b + (b.b - a.b) * t,
                   a.a + (b.a - a.a) * t};
    };
  }

  // Works only after the shape has asked for its fields, as a name counts as known once it went
  // through Get. So a field that another shape would accept is refused too: "turned" never asks
  // for "length".
  void ExpectNoOthers() const {
    for (const auto& [name, value] : from.items())
      if (std::find(asked.begin(), asked.end(), name) == asked.end())
        throw std::runtime_error("this shape has no \"" + name + "\"");
  }

 private:
  // Notes the name before looking it up, so an optional field that is left out still counts as
  // asked for. A wrong type becomes a runtime_error that names the field, which is the kind Read
  // catches for shapes.
  template <class T>
  T Get(const char* name, const char* kind, T otherwise) {
    asked.emplace_back(name);
    const auto found = from.find(name);
    if (found == from.end()) return otherwise;
    try {
      return found->template get<T>();
    } catch (const Json::exception&) {
      throw std::runtime_error(std::string(name) + " " + kind);
    }
  }

  static Color ParseColor(const std::string& text) {
    // With #RRGGBB only three parts are read and the alpha stays 255: "#FF8000" gives 1, 0.502, 0,
    // 1.
    unsigned parts[4] = {0, 0, 0, 255};
    if ((text.size() != 7 && text.size() != 9) ||
        std::sscanf(text.c_str(), "#%2x%2x%2x%2x", &parts[0], &parts[1], &parts[2], &parts[3]) < 3)
      throw std::runtime_error("\"" + text + "\" is no colour; write #RRGGBB or #RRGGBBAA");
    const auto share = [](unsigned part) { return static_cast<float>(part) / 255; };
    return {share(parts[0]), share(parts[1]), share(parts[2]), share(parts[3])};
  }

  const Json& from;
  std::vector<std::string> asked;
};

// Sizes in the file are full widths, the outline wants halves. Fewer than 3 segments would enclose
// no area.
Outline ReadOutline(Fields& fields, const Vec2& size) {
  Outline outline;
  outline.half = size / 2.0f;
  outline.power = fields.Number("power", 2);
  outline.wobble = fields.Number("wobble", 0);
  outline.segments = fields.Count("segments", 32, 3);
  return outline;
}

// Points from `from` to `to` on the way from the middle; they lie closer towards the edge.
void AddTop(std::vector<ProfilePoint>& profile, int rings, float from, float to, float edge,
            float height, float dome) {
  for (int i = 0; i <= rings; ++i) {
    const float t = static_cast<float>(i) / static_cast<float>(rings);
    // With four rings from 0 to 1 the shares are 0, 0.4375, 0.75, 0.9375 and 1.
    const float share = from + (to - from) * (1 - (1 - t) * (1 - t));
    // The edge offset grows with the share, so it is zero in the middle and complete at the rim.
    // The dome does the reverse and adds nothing at share 1, where the next part of a profile
    // joins on.
    profile.push_back({share, edge * share, height + dome * (1 - share * share)});
  }
}

// The profile runs from the middle of the top over the rounded edge and down the side. It ends at
// the lower rim, with no point leading back to the middle of the underside.
void AddSlab(Fields& fields, const Tint& tint, Mapping mapping, Triangles& to) {
  const auto size = fields.Numbers("size", {1, 0.3f, 1});
  const Outline outline = ReadOutline(fields, {size[0], size[2]});
  const float bevel = fields.Number("bevel", size[1] / 3), dome = fields.Number("dome", 0);
  std::vector<ProfilePoint> profile;
  AddTop(profile, fields.Count("rings", 1, 1), 0, 1, -bevel, size[1] / 2, dome);
  const int steps = fields.Count("steps", 2, 1);
  // A quarter circle, from 1 because step 0 would repeat the last point of the top. With height
  // 0.3, bevel 0.1 and two steps, the points (out, height) go from (-0.1, 0.15) through (-0.029,
  // 0.121) to (0, 0.05).
  for (int i = 1; i <= steps; ++i) {
    const float angle = kPi / 2 * static_cast<float>(i) / steps;
    profile.push_back(
        {1, bevel * (std::sin(angle) - 1), size[1] / 2 - bevel * (1 - std::cos(angle))});
  }
  profile.push_back({1, 0, -size[1] / 2});
  Sweep(outline.Around(), outline.half, profile, mapping, tint, to);
}

// Goes from the upper pole down by angle; "until" is the share of the way to the lower pole, so
// 0.5 stops at the widest place, at height 0. Two rings are the least, as one would join pole to
// pole without any width.
void AddBall(Fields& fields, const Tint& tint, Mapping mapping, Triangles& to) {
  const auto size = fields.Numbers("size", {1, 1, 1});
  const Outline outline = ReadOutline(fields, {size[0], size[2]});
  const int rings = fields.Count("rings", 16, 2);
  const float until = fields.Number("until", 1);
  std::vector<ProfilePoint> profile;
  for (int i = 0; i <= rings; ++i) {
    const float angle = kPi * until * static_cast<float>(i) / static_cast<float>(rings);
    profile.push_back({std::sin(angle), 0, std::cos(angle) * size[1] / 2});
  }
  Sweep(outline.Around(), outline.half, profile, mapping, tint, to);
}

// The hole is a share of the way to the rim: at 0.5 the surface begins halfway out. Offset, height
// and dome are zero, which keeps it flat.
void AddDisc(Fields& fields, const Tint& tint, Mapping mapping, Triangles& to) {
  const auto size = fields.Numbers("size", {1, 1});
  const Outline outline = ReadOutline(fields, {size[0], size[1]});
  std::vector<ProfilePoint> profile;
  AddTop(profile, fields.Count("rings", 4, 1), fields.Number("hole", 0), 1, 0, 0, 0);
  Sweep(outline.Around(), outline.half, profile, mapping, tint, to);
}

// The share stays 1 and the offset grows evenly from 0 to the width, so the band begins on the
// outline itself and leaves the inside free.
void AddHalo(Fields& fields, const Tint& tint, Mapping mapping, Triangles& to) {
  const auto size = fields.Numbers("size", {1, 1});
  const Outline outline = ReadOutline(fields, {size[0], size[1]});
  const float width = fields.Number("width", 0.5f);
  const int rings = fields.Count("rings", 4, 1);
  std::vector<ProfilePoint> profile;
  for (int i = 0; i <= rings; ++i)
    profile.push_back({1, width * static_cast<float>(i) / static_cast<float>(rings), 0});
  Sweep(outline.Around(), outline.half, profile, mapping, tint, to);
}

// "top" is the upper width as a share of the lower: 0 makes a point, 1 a straight tube. The
// profile has the side alone, without a lid or a floor.
void AddCone(Fields& fields, const Tint& tint, Mapping mapping, Triangles& to) {
  const auto size = fields.Numbers("size", {1, 1, 1});
  const Outline outline = ReadOutline(fields, {size[0], size[2]});
  const float top = fields.Number("top", 0);
  const int rings = fields.Count("rings", 1, 1);
  std::vector<ProfilePoint> profile;
  for (int i = 0; i <= rings; ++i) {
    const float t = static_cast<float>(i) / static_cast<float>(rings);
    profile.push_back({top + (1 - top) * t, 0, size[1] * (0.5f - t)});
  }
  Sweep(outline.Around(), outline.half, profile, mapping, tint, to);
}

// One profile along three kinds of rim. "length" is asked for after "turned" has returned, so
// there it is reported as an unknown field. "banks" sweeps twice, once for either side.
void AddTurned(Fields& fields, const std::string& shape, const Tint& tint, Mapping mapping,
               Triangles& to) {
  const auto size = fields.Numbers("size", {1, 1});
  const Outline outline = ReadOutline(fields, {size[0], size[1]});
  const std::vector<ProfilePoint> profile = fields.Profile();
  const auto sweep = [&](const Rim& rim) { Sweep(rim, outline.half, profile, mapping, tint, to); };
  if (shape == "turned") return sweep(outline.Around());
  const float length = fields.Number("length", 1);
  if (shape == "bay") return sweep(outline.Bay(length));
  sweep(outline.Bank(length, 1));
  sweep(outline.Bank(length, -1));
}

void AddPlane(Fields& fields, const Tint& tint, bool upright, Triangles& to) {
  const auto size = fields.Numbers("size", {1, 1}), cells = fields.Numbers("cells", {1, 1});
  // Checked before the numbers are cut to whole ones, so at least one cell is left in both
  // directions.
  if (std::min(cells[0], cells[1]) < 1 || std::max(cells[0], cells[1]) > 512)
    throw std::runtime_error("cells is out of range");
  Net(
      static_cast<int>(cells[0]), static_cast<int>(cells[1]),
      [&](float u, float v) {
        // Centred on the origin; upright it stands in x and y, otherwise it lies in x and z.
        const Vec2 at = (Vec2(u, v) - 0.5f) * Vec2(size[0], size[1]);
        return upright ? Vec3(at, 0) : Vec3(at.x, 0, at.y);
      },
      tint, to);
}

// The same seed repeats the same row of draws, so their order is part of the result: one more draw
// in the loop would change the specks after it. The colour bytes are drawn as well, and no tint is
// used.
void AddSpecks(Fields& fields, Triangles& to) {
  const auto size = fields.Numbers("size", {1, 1});
  const float least = fields.Number("least", 0.01f), most = fields.Number("most", 0.02f);
  std::mt19937 chance(static_cast<unsigned>(fields.Count("seed", 1, 0)));
  const auto draw = [&] { return static_cast<float>(chance() % 65536) / 65535; };
  for (int count = fields.Count("count", 100, 1); count > 0; --count) {
    const Vec2 middle = Vec2(draw() - 0.5f, draw() - 0.5f) * Vec2(size[0], size[1]);
    // The cube makes small specks far more common: a draw of 0.5 counts as 0.125, which between
    // 0.01 and 0.02 gives a size of 0.01125.
    const float share = draw(), half = (least + (most - least) * share * share * share) / 2;
    std::uint8_t color[4];
    for (std::uint8_t& part : color) part = static_cast<std::uint8_t>(draw() * 255);
    // Indices count from the start of the common list, so they need the number of vertices that
    // were there before.
    const auto first = static_cast<std::uint32_t>(to.vertices.size());
    for (const Vec2 corner : {Vec2(0, 0), Vec2(1, 0), Vec2(1, 1), Vec2(0, 1)}) {
      MeshVertex vertex;
      // The minus turns y over against the uv: corner (0, 0) is at the upper left, and v grows
      // downwards.
      vertex.position = Vec3(middle + (corner * 2.0f - 1.0f) * Vec2(half, -half), 0);
      vertex.normal = {0, 0, -1};
      vertex.uv = corner;
      std::copy(std::begin(color), std::end(color), vertex.color);
      to.vertices.push_back(vertex);
    }
    for (const std::uint32_t corner : {0, 1, 2, 0, 2, 3}) to.indices.push_back(first + corner);
  }
}

void AddRibbon(Fields& fields, const Tint& tint, Triangles& to) {
  const std::vector<Vec3> path = fields.Points("path");
  const float width = fields.Number("width", 1);
  const int rows = fields.Count("rings", 16, 1);
  if (path.size() < 2) throw std::runtime_error("path must have two points or more");
  // A smooth line through all points.
  const auto at = [&](float v) {
    // The clamp is needed because the slope below is sampled 0.01 beyond both ends.
    const float place = std::clamp(v, 0.0f, 1.0f) * static_cast<float>(path.size() - 1);
    // Keeps the very end in the last stretch, with t = 1, instead of reading past the list. With
    // three points, v = 0.75 gives place 1.5: halfway through the second stretch.
    const auto from = std::min(static_cast<std::size_t>(place), path.size() - 2);
    const float t = place - static_cast<float>(from);
    const Vec3 &b = path[from], &c = path[from + 1];
    // At the ends a neighbour is missing; the one on the other side is mirrored, so two points
    // already make a line.
    const Vec3 a = from ? path[from - 1] : b * 2.0f - c;
    const Vec3 d = from + 2 < path.size() ? path[from + 2] : c * 2.0f - b;
    return 0.5f * (2.0f * b + (c - a) * t + (2.0f * a - 5.0f * b + 4.0f * c - d) * t * t +
                   (3.0f * b - a - 3.0f * c + d) * t * t * t);
  };
  Net(
      1, rows,
      [&](float u, float v) {
        const Vec3 along = at(v + 0.01f) - at(v - 0.01f);
        // The direction of the path turned by a quarter in the ground plane, so the ribbon stays
        // level across however the path climbs. The tiny addition keeps a path that goes straight
        // up from normalizing a zero vector.
        const Vec3 aside = glm::normalize(Vec3(along.z, 0, -along.x) + Vec3(1e-6f, 0, 0));
        return at(v) + aside * (u - 0.5f) * width;
      },
      tint, to);
}

// Reads what shapes have in common, lets the shape append itself around the origin, then turns and
// moves what was added. If it throws, the triangles added so far stay in the list; Read then gives
// up the whole model.
void AddShape(const Json& from, Triangles& to) {
  Fields fields(from);
  const std::string shape = fields.Text("shape");
  const Tint tint = fields.Colors();
  const auto at = fields.Numbers("at", {0, 0, 0}), turn = fields.Numbers("turn", {0, 0, 0});
  const std::size_t first = to.vertices.size();
  // "wrap" is asked for in round shapes alone, so elsewhere it is refused as unknown.
  const bool round = shape != "plane" && shape != "wall" && shape != "ribbon" && shape != "specks";
  const Mapping mapping = round && fields.Flag("wrap") ? Mapping::Wrap : Mapping::Plan;
  if (shape == "slab")
    AddSlab(fields, tint, mapping, to);
  else if (shape == "ball")
    AddBall(fields, tint, mapping, to);
  else if (shape == "disc")
    AddDisc(fields, tint, mapping, to);
  else if (shape == "halo")
    AddHalo(fields, tint, mapping, to);
  else if (shape == "cone")
    AddCone(fields, tint, mapping, to);
  else if (shape == "turned" || shape == "bay" || shape == "banks")
    AddTurned(fields, shape, tint, mapping, to);
  else if (shape == "plane")
    AddPlane(fields, tint, false, to);
  else if (shape == "wall")
    AddPlane(fields, tint, true, to);
  else if (shape == "specks")
    AddSpecks(fields, to);
  else if (shape == "ribbon")
    AddRibbon(fields, tint, to);
  else
    throw std::runtime_error("there is no shape \"" + shape + "\"");
  fields.ExpectNoOthers();

  // About z, then x, then y, as objects turn.
  Mat4 place = glm::translate(Mat4(1), {at[0], at[1], at[2]});
  // Each call multiplies on the right, so the last one written reaches the vertex first. The move,
  // written first, comes last, and a shape turns about its own origin.
  place = glm::rotate(place, glm::radians(turn[1]), {0, 1, 0});
  place = glm::rotate(place, glm::radians(turn[0]), {1, 0, 0});
  place = glm::rotate(place, glm::radians(turn[2]), {0, 0, 1});
  // Starts at the first new vertex; earlier shapes already are in their place.
  for (std::size_t i = first; i < to.vertices.size(); ++i) {
    MeshVertex& vertex = to.vertices[i];
    vertex.position = place * Vec4(vertex.position, 1);
    // The 0 keeps the move out of the normal. There is no scaling in the matrix, so its length
    // stays as it was.
    vertex.normal = place * Vec4(vertex.normal, 0);
  }
}

// A bone is a place and, if wanted, the number of its parent; without one it hangs on the bone
// before it. Three bones [0,0,0], [0,1,0], [0,1,1,0] get the parents -1, 0 and 0.
std::vector<MeshData::Bone> ReadBones(const Json& from) {
  std::vector<MeshData::Bone> bones;
  for (const auto& bone : from.get<std::vector<std::vector<float>>>()) {
    if (bone.size() != 3 && bone.size() != 4) throw std::runtime_error("a bone has 3 or 4 numbers");
    const int number = static_cast<int>(bones.size());
    const int parent = bone.size() == 4 ? static_cast<int>(bone[3]) : number - 1;
    // Only the first bone may lack a parent, and a parent comes before its children, so one pass
    // in order meets parents first.
    if (parent < 0 ? number > 0 : parent >= number)
      throw std::runtime_error("a bone hangs on one before it");
    bones.push_back({{bone[0], bone[1], bone[2]}, parent});
  }
  // HoldAt keeps the number of a bone in one byte.
  if (bones.size() > 255) throw std::runtime_error("there are too many bones");
  return bones;
}

// The nearer a bone begins the more it holds, so that bends are round.
MeshData::Hold HoldAt(const Vec3& place, const std::vector<MeshData::Bone>& bones) {
  std::vector<std::pair<float, std::uint8_t>> pulls;
  for (std::size_t i = 0; i < bones.size(); ++i) {
    // A vertex right on a bone would otherwise pull infinitely, and the shares would no longer be
    // numbers.
    const float away = std::max(glm::distance(place, bones[i].at), 1e-3f);
    // With the fourth power, bones at distances 1 and 2 pull with 1 and 1/16, which ends as shares
    // of 240 and 15.
    pulls.emplace_back(std::pow(away, -4.0f), static_cast<std::uint8_t>(i));
  }
  const std::size_t count = std::min<std::size_t>(pulls.size(), 4);
  std::partial_sort(pulls.begin(), pulls.begin() + static_cast<std::ptrdiff_t>(count), pulls.end(),
                    std::greater<>());
  float all = 0;
  for (std::size_t i = 0; i < count; ++i) all += pulls[i].first;
  MeshData::Hold hold;
  int left = 255;
  // From the weakest to the strongest: the others are rounded down, so the rest is never negative
  // and the shares add up to exactly 255.
  for (std::size_t i = count; i-- > 0;) {  // what rounding leaves over is the strongest one's
    hold.bone[i] = pulls[i].second;
    const int share = i ? static_cast<int>(255 * pulls[i].first / all) : left;
    hold.share[i] = static_cast<std::uint8_t>(share);
    left -= share;
  }
  return hold;
}

long LineOf(const std::string& text, std::size_t place) {
  return 1 + std::count(text.begin(),
                        text.begin() + static_cast<std::ptrdiff_t>(std::min(place, text.size())),
                        '\n');
}

// Where the text names the shape of this number.
std::size_t PlaceOfShape(const std::string& text, int number) {
  std::size_t place = text.find("\"shape\"");
  while (number-- > 0 && place != std::string::npos) place = text.find("\"shape\"", place + 1);
  return place == std::string::npos ? 0 : place;
}
}  // namespace

Model Model::Read(const std::string& file) {
  std::ifstream stream(file);
  if (!stream) throw std::runtime_error(file + ":1: cannot be read");
  const std::string text = (std::ostringstream() << stream.rdbuf()).str();
  // Throws in every case, so the code after a call can rely on what was checked.
  const auto fail = [&](std::size_t place, const std::string& reason) {
    throw std::runtime_error(file + ":" + std::to_string(LineOf(text, place)) + ": " + reason);
  };

  Json json;
  try {
    json = Json::parse(text);
  } catch (const Json::parse_error& error) {
    fail(error.byte, error.what());
  }
  Model model;
  int shapes = 0;
  // What is not a record gets end() as well, so one check covers both.
  const auto parts = json.is_object() ? json.find("parts") : json.end();
  if (parts == json.end() || !parts->is_array() || parts->empty()) fail(0, "a model has \"parts\"");
  for (const Json& part : *parts) {
    const auto first = static_cast<std::uint32_t>(model.triangles.indices.size());
    for (const Json& shape : part) {
      try {
        AddShape(shape, model.triangles);
      } catch (const std::runtime_error& error) {
        fail(PlaceOfShape(text, shapes), error.what());
      }
      // Counts on through all parts, as PlaceOfShape searches the whole text.
      ++shapes;
    }
    model.parts.push_back(
        {first, static_cast<std::uint32_t>(model.triangles.indices.size()) - first});
  }
  // Holds follow the order of the vertices, one for each. ReadBones reads the JSON without Fields,
  // so its type errors arrive as they are; that is why the catch is wider than the one for shapes.
  if (const auto bones = json.find("bones"); bones != json.end()) {
    try {
      model.bones = ReadBones(*bones);
    } catch (const std::exception& error) {
      fail(text.find("\"bones\""), error.what());
    }
    for (const MeshVertex& vertex : model.triangles.vertices)
      model.holds.push_back(HoldAt(vertex.position, model.bones));
  }
  return model;
}

// Four letters, four counts, then the lists, in an order that a reader has to follow. The lists go
// out as they lie in memory, so a changed field in MeshVertex, a part, a bone or a hold changes
// the file format. Holds have no count of their own, as they go by the vertices.
void Model::Write(const std::string& file) const {
  std::ofstream stream(file, std::ios::binary);
  const auto put = [&stream](const auto& list) {
    stream.write(reinterpret_cast<const char*>(list.data()),
                 static_cast<std::streamsize>(list.size() * sizeof list[0]));
  };
  const std::vector<std::uint32_t> sizes = {static_cast<std::uint32_t>(triangles.vertices.size()),
                                            static_cast<std::uint32_t>(triangles.indices.size()),
                                            static_cast<std::uint32_t>(parts.size()),
                                            static_cast<std::uint32_t>(bones.size())};
  stream << "SMSH";
  put(sizes);
  put(triangles.vertices);
  put(triangles.indices);
  put(parts);
  put(bones);
  put(holds);
  // A failed opening or an earlier failed write leaves the stream in a bad state, so this one
  // check reports them too.
  if (!stream.flush()) throw std::runtime_error(file + ": cannot be written");
}

}  // namespace skip

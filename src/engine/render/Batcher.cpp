#include "engine/render/Batcher.h"

#include <algorithm>
#include <array>
#include <cstddef>
#include <cstring>
#include <vector>

#include "engine/render/Gl.h"
#include "engine/render/Graphics.h"
#include "engine/render/Pass.h"
#include "engine/render/Shader.h"
#include "engine/render/ShaderParts.h"
#include "engine/render/Texture.h"

namespace skip {

namespace {
struct Packed {
  Vec3 position;
  Vec2 uv;
  std::uint8_t color[4];
  Vec2 extra;
  std::uint8_t slot[4];  // picture; 1: adds its light
};

std::uint8_t ToByte(float part) {
  return static_cast<std::uint8_t>(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f);
}

Vertex2D Between(const Vertex2D& a, const Vertex2D& b, float t) {
  const auto mix = [t](float x, float y) { return x + (y - x) * t; };
  return {glm::mix(a.position, b.position, t),
          glm::mix(a.uv, b.uv, t),
          {mix(a.color.r, b.color.r), mix(a.color.g, b.color.g), mix(a.color.b, b.color.b),
           mix(a.color.a, b.color.a)},
          glm::mix(a.extra, b.extra, t)};
}

// A triangle cut by the four edges of the clip, and where it begins to fade.
struct Polygon {
  static constexpr int kMost = 11;  // a triangle, cut by four edges and four fades
  std::array<Vertex2D, kMost> vertices;
  int count = 0;
  void Add(const Vertex2D& vertex) { vertices[static_cast<std::size_t>(count++)] = vertex; }

  // The part whose points lie inside, which is where `depth` is not below 0.
  template <class Depth>
  Polygon Within(const Depth& depth) const {
    Polygon inside;
    for (int i = 0; i < count; ++i) {
      const Vertex2D& from = vertices[static_cast<std::size_t>(i)];
      const Vertex2D& to = vertices[static_cast<std::size_t>((i + 1) % count)];
      const float inFrom = depth(from), inTo = depth(to);
      if (inFrom >= 0) inside.Add(from);
      if ((inFrom >= 0) != (inTo >= 0)) inside.Add(Between(from, to, inFrom / (inFrom - inTo)));
    }
    return inside;
  }
};
}  // namespace

struct Batcher::State {
  // What one call draws.
  struct Run {
    const Material* material = nullptr;  // none: the standard look
    std::size_t firstIndex = 0;
    // Pictures from the front, coverage from the back. A software renderer compiles
    // a program anew for every mix of kinds, so each place has its own, used or not.
    std::array<GLuint, ShaderParts::kPictures> pictures{};
    int places = 0, colored = 0, covering = 0;
    bool operator==(const Run&) const = default;
  };

  const Shaders& shaders;
  std::vector<Packed> vertices;
  std::vector<std::uint32_t> indices;
  std::vector<Run> runs;
  struct Last {
    std::vector<Packed> vertices;
    std::vector<std::uint32_t> indices;
    std::vector<Run> runs;
    unsigned pictures = 0;
  } last;  // what End drew, if it may be left out the next time
  Mat4 view{1};
  bool depth = false;
  std::optional<Pane> clip;  // in clip space: -1 to 1
  GLuint layout = 0, vertexBuffer = 0, indexBuffer = 0;
  GLuint smaller = 0;  // reads the smaller copies of a page, for sprites far away
  const std::function<const Texture*()>& behind;
  GLuint glass = 0;  // what it gave last

  const float& fade;

  State(const Shaders& shaders, const std::function<const Texture*()>& behind, const float& fade)
      : shaders(shaders), behind(behind), fade(fade) {
    if (!Graphics::Ready()) return;
    glGenVertexArrays(1, &layout);
    glGenBuffers(1, &vertexBuffer);
    glGenBuffers(1, &indexBuffer);
    glGenSamplers(1, &smaller);
    glSamplerParameteri(smaller, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);
    glSamplerParameteri(smaller, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glSamplerParameteri(smaller, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glBindVertexArray(layout);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
    const auto attribute = [](GLuint place, GLint size, GLenum type, bool unit, std::size_t at) {
      glEnableVertexAttribArray(place);
      glVertexAttribPointer(place, size, type, unit, sizeof(Packed),
                            reinterpret_cast<const void*>(at));
    };
    attribute(ShaderParts::Position, 3, GL_FLOAT, false, offsetof(Packed, position));
    attribute(ShaderParts::Uv, 2, GL_FLOAT, false, offsetof(Packed, uv));
    attribute(ShaderParts::VertexColor, 4, GL_UNSIGNED_BYTE, true, offsetof(Packed, color));
    attribute(ShaderParts::Extra, 2, GL_FLOAT, false, offsetof(Packed, extra));
    attribute(ShaderParts::Slot, 2, GL_UNSIGNED_BYTE, false, offsetof(Packed, slot));
    glBindVertexArray(0);
  }

  ~State() {
    if (!layout || !Graphics::Ready()) return;
    glDeleteVertexArrays(1, &layout);
    glDeleteBuffers(1, &vertexBuffer);
    glDeleteBuffers(1, &indexBuffer);
    glDeleteSamplers(1, &smaller);
  }

  Shader& ShaderOf(const Material* material) const {
    return shaders.Fitting(material ? material->shader : nullptr, Shader::Kind::Flat);
  }

  Run& BeginRun(const Material* material) {
    const Shader& shader = ShaderOf(material);
    Run& run = runs.emplace_back(Run{material, indices.size(), {}, shader.Pictures(), 0, 0});
    for (int i = 0; i < run.places; ++i)
      run.pictures[static_cast<std::size_t>(i)] =
          (i < run.places - Covering(run) ? shaders.White() : shaders.Full())->Id();
    if (behind && shader.SeesThrough())
      if (const Texture* seen = behind()) glass = seen->Id();
    return run;
  }

  void Clear() {
    vertices.clear();
    indices.clear();
    runs.clear();
  }

  static int Covering(const Run& run) { return std::max(run.places / 4, 1); }

  // The run that can take this picture, and the picture's place in it.
  std::uint8_t Place(const Material* material, const Texture* texture, Ink ink) {
    const GLuint id = (texture ? texture : shaders.White().get())->Id();
    Run* run =
        runs.empty() || runs.back().material != material ? &BeginRun(material) : &runs.back();
    for (;;) {
      const int most = ink == Ink::Coverage ? Covering(*run) : run->places - Covering(*run);
      const int first = ink == Ink::Coverage ? run->places - most : 0;
      int& used = ink == Ink::Coverage ? run->covering : run->colored;
      for (int i = first; i < first + used; ++i)
        if (run->pictures[static_cast<std::size_t>(i)] == id) return static_cast<std::uint8_t>(i);
      if (used < most) {
        run->pictures[static_cast<std::size_t>(first + used)] = id;
        return static_cast<std::uint8_t>(first + used++);
      }
      run = &BeginRun(material);
    }
  }

  std::uint32_t Add(const Vertex2D& from, std::uint8_t picture, bool additive) {
    vertices.push_back({from.position,
                        from.uv,
                        {ToByte(from.color.r), ToByte(from.color.g), ToByte(from.color.b),
                         ToByte(from.color.a * fade)},
                        from.extra,
                        {picture, additive, 0, 0}});
    return static_cast<std::uint32_t>(vertices.size() - 1);
  }

  // How far inside the clip's four edges a point lies; below 0: outside.
  Vec4 Distances(const Vec3& position) const {
    const Vec4 at = view * Vec4(position, 1);
    return {at.x - clip->min.x * at.w, clip->max.x * at.w - at.x, at.y - clip->min.y * at.w,
            clip->max.y * at.w - at.y};
  }

  // Over which distances everything fades towards them.
  Vec4 Fades() const { return {clip->fadeLeft, clip->fadeRight, clip->fadeBelow, clip->fadeAbove}; }

  enum class Seen { Whole, Partly, Not };
  Seen See(std::span<const Vertex2D> corners) const {
    if (!clip) return Seen::Whole;
    Vec4 least(1e30f), most(-1e30f);
    for (const Vertex2D& corner : corners) {
      const Vec4 distances = Distances(corner.position);
      least = glm::min(least, distances);
      most = glm::max(most, distances);
    }
    if (glm::any(glm::lessThanEqual(most, Vec4(0)))) return Seen::Not;
    return glm::all(glm::greaterThanEqual(least, Fades())) ? Seen::Whole : Seen::Partly;
  }

  void AddCut(const Vertex2D& a, const Vertex2D& b, const Vertex2D& c, std::uint8_t picture,
              bool additive) {
    Polygon left;
    for (const Vertex2D* corner : {&a, &b, &c}) left.Add(*corner);
    for (int edge = 0; edge < 4 && left.count; ++edge)
      left = left.Within([&](const Vertex2D& at) { return Distances(at.position)[edge]; });
    // What fades is cut off along the line where that begins, so that it fades evenly.
    for (int edge = 0; edge < 4; ++edge) {
      const float fade = Fades()[edge];
      if (fade <= 0) continue;
      const auto clear = [&](const Vertex2D& at) { return Distances(at.position)[edge] - fade; };
      Polygon faint = left.Within([&](const Vertex2D& at) { return -clear(at); });
      for (int i = 0; i < faint.count; ++i) {
        Vertex2D& corner = faint.vertices[static_cast<std::size_t>(i)];
        corner.color.a *= std::clamp(clear(corner) / fade + 1, 0.0f, 1.0f);
      }
      AddPolygon(faint, picture, additive);
      left = left.Within(clear);
    }
    AddPolygon(left, picture, additive);
  }

  void AddPolygon(const Polygon& polygon, std::uint8_t picture, bool additive) {
    const auto first = static_cast<std::uint32_t>(vertices.size());
    for (int i = 0; i < polygon.count; ++i)
      Add(polygon.vertices[static_cast<std::size_t>(i)], picture, additive);
    for (int i = 2; i < polygon.count; ++i) {
      const auto corner = static_cast<std::uint32_t>(i);
      indices.insert(indices.end(), {first, first + corner - 1, first + corner});
    }
  }

  bool SameAsLast() const {
    return last.pictures == Texture::Changes() && runs == last.runs && indices == last.indices &&
           vertices.size() == last.vertices.size() &&
           std::memcmp(vertices.data(), last.vertices.data(), vertices.size() * sizeof(Packed)) ==
               0 &&
           std::ranges::none_of(
               runs, [this](const Run& run) { return ShaderOf(run.material).MayChange(); });
  }

  void Draw(const Run& run, std::size_t end) const {
    static const Material plain;
    const Material& material = run.material ? *run.material : plain;
    Shader& shader = ShaderOf(run.material);
    shader.Use(material.Values());
    if (shader.SeesThrough()) {
      glActiveTexture(GL_TEXTURE0 + ShaderParts::kBehind);
      glBindTexture(GL_TEXTURE_2D, glass);
    }
    shader.SetDrawing(material.blend, depth && material.depthTest, depth && material.depthWrite);
    for (int i = 0; i < run.places; ++i) {
      glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(i));
      glBindTexture(GL_TEXTURE_2D, run.pictures[static_cast<std::size_t>(i)]);
      if (depth) glBindSampler(static_cast<GLuint>(i), smaller);
    }
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(end - run.firstIndex), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(run.firstIndex * sizeof(std::uint32_t)));
    for (int i = 0; depth && i < run.places; ++i) glBindSampler(static_cast<GLuint>(i), 0);
  }
};

Batcher::Batcher(const Shaders& shaders) : state(std::make_unique<State>(shaders, behind, fade)) {}
Batcher::~Batcher() = default;

void Batcher::Begin(const Mat4& viewProjection, bool depth) {
  Pass pass = Pass::Current();
  pass.viewProjection = viewProjection;
  pass.Begin();
  state->view = viewProjection;
  state->depth = depth;
  SetClip(std::nullopt);
  fade = 1;
  drawCalls = 0;
  flushed = leftOut = false;
}

void Batcher::SetClip(std::optional<Pane> pixels) {
  clip = pixels;
  if (pixels) {
    const Vec2 size = Pass::Current().size;
    const float unit = 2 / size.y;
    pixels = Pane{{pixels->min / size * 2.0f - 1.0f, pixels->max / size * 2.0f - 1.0f},
                  pixels->fadeBelow * unit,
                  pixels->fadeAbove * unit,
                  pixels->fadeLeft * 2 / size.x,
                  pixels->fadeRight * 2 / size.x};
  }
  state->clip = pixels;
}

namespace {
// Pictures without a shader of their own join the standard ones in one call.
const Material* OwnLook(const Material* material) {
  return material && (material->shader || material->blend == Blend::Opaque) ? material : nullptr;
}
}  // namespace

void Batcher::Quads(const Texture* texture, Ink ink, std::span<const Vertex2D> corners,
                    const Material* material) {
  const Material* own = OwnLook(material);
  const bool additive = !own && material && material->blend == Blend::Additive;
  for (std::size_t at = 0; at + 4 <= corners.size(); at += 4) {
    const auto quad = corners.subspan(at, 4);
    const State::Seen seen = state->See(quad);
    if (seen == State::Seen::Not) continue;
    const std::uint8_t picture = state->Place(own, texture, ink);
    if (seen == State::Seen::Partly) {
      state->AddCut(quad[0], quad[1], quad[2], picture, additive);
      state->AddCut(quad[0], quad[2], quad[3], picture, additive);
      continue;
    }
    const std::uint32_t first = state->Add(quad[0], picture, additive);
    for (int i = 1; i < 4; ++i) state->Add(quad[static_cast<std::size_t>(i)], picture, additive);
    state->indices.insert(state->indices.end(),
                          {first, first + 1, first + 2, first, first + 2, first + 3});
  }
}

void Batcher::Triangles(const Texture* texture, Ink ink, std::span<const Vertex2D> vertices,
                        std::span<const std::uint16_t> indices, const Material* material) {
  const State::Seen seen = state->See(vertices);
  if (seen == State::Seen::Not || indices.empty()) return;
  const Material* own = OwnLook(material);
  const bool additive = !own && material && material->blend == Blend::Additive;
  const std::uint8_t picture = state->Place(own, texture, ink);
  if (seen == State::Seen::Partly) {
    for (std::size_t i = 0; i + 3 <= indices.size(); i += 3)
      state->AddCut(vertices[indices[i]], vertices[indices[i + 1]], vertices[indices[i + 2]],
                    picture, additive);
    return;
  }
  const auto first = static_cast<std::uint32_t>(state->vertices.size());
  for (const Vertex2D& vertex : vertices) state->Add(vertex, picture, additive);
  for (const std::uint16_t index : indices) state->indices.push_back(first + index);
}

void Batcher::End() {
  State& all = *state;
  const bool whole = keepsSame && !flushed;
  leftOut = whole && all.SameAsLast();
  if (leftOut) return all.Clear();
  all.last =
      whole ? State::Last{all.vertices, all.indices, all.runs, Texture::Changes()} : State::Last{};
  Flush();
}

void Batcher::Flush() {
  State& all = *state;
  flushed = true;
  if (all.layout && !all.indices.empty()) {
    const auto upload = [](GLenum target, const auto& data) {
      glBufferData(target, static_cast<GLsizeiptr>(data.size() * sizeof data[0]), data.data(),
                   GL_STREAM_DRAW);
    };
    glBindVertexArray(all.layout);
    glBindBuffer(GL_ARRAY_BUFFER, all.vertexBuffer);
    upload(GL_ARRAY_BUFFER, all.vertices);
    upload(GL_ELEMENT_ARRAY_BUFFER, all.indices);
    for (std::size_t i = 0; i < all.runs.size(); ++i) {
      const std::size_t end =
          i + 1 < all.runs.size() ? all.runs[i + 1].firstIndex : all.indices.size();
      if (end == all.runs[i].firstIndex) continue;  // clipped away
      all.Draw(all.runs[i], end);
      ++drawCalls;
    }
    glBindVertexArray(0);
  }
  all.Clear();
}

}  // namespace skip

#include "engine/render/Renderer.h"

#include <png.h>

#include <algorithm>
#include <cmath>
#include <cstring>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/render/Animator.h"
#include "engine/render/Atmosphere.h"
#include "engine/render/Backdrop.h"
#include "engine/render/Camera.h"
#include "engine/render/Drawable.h"
#include "engine/render/Gl.h"
#include "engine/render/Graphics.h"
#include "engine/render/Output.h"
#include "engine/render/Pass.h"
#include "engine/render/SceneView.h"
#include "engine/render/ScreenModels.h"
#include "engine/render/ScreenPainter.h"
#include "engine/render/WarmUp.h"

namespace skip {

struct Renderer::State {
  explicit State(Renderer& renderer)
      : renderer(renderer),
        painter(renderer.shaders),
        batcher(renderer.shaders),
        view(renderer.shaders),
        models(renderer.shaders) {
    batcher.behind = [this] { return Behind(); };
    plain.blend = Blend::Opaque;
  }

  bool HasBackdrop() const {
    return backdropWidth == output.Width() && backdropHeight == output.Height();
  }
  // A window takes up its new size while the next pictures go out: the first ones may lack a part.
  bool BackdropLasts() const { return HasBackdrop() && backdropFrame > resizedFrame + 2; }

  const Texture* Behind() {
    // The picture behind glass is soft, so a new one in every second frame will do.
    const std::int64_t lasts = renderer.paintsAll ? 0 : 1;
    if (!keeps && (!HasBackdrop() || frames - backdropFrame > lasts)) {
      backdropFrame = frames;
      backdropWidth = output.Width();
      backdropHeight = output.Height();
      backdrop.Make(painter, output.Framebuffer(), output.TopFirst(), backdropWidth,
                    backdropHeight);
    }
    return backdrop.Picture().get();
  }

  void BeginFrame() {
    ++frames;
    models.BeginFrame();
    Pass pass;
    pass.time = static_cast<float>(engine().clock.Now());
    if (const Light* light = Light::Current()) {
      pass.light = light->color.WithAlpha(1);
      pass.lightFrom = -light->object().Forward();
    }
    if (const Fog* fog = Fog::Current()) {
      pass.fog = fog->color;
      pass.fogRange = {fog->from, fog->to};
    }
    if (const Camera* camera = Camera::Main()) pass.background = camera->background;
    pass.Begin();
  }

  static void ClearAll() {
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
  }

  static void Clear(const Camera& camera) {
    if (camera.clear == ClearMode::Nothing) return;
    const Color& color = camera.background;
    glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
    glDepthMask(GL_TRUE);
    glClear(GL_DEPTH_BUFFER_BIT | (camera.clear == ClearMode::Color ? GL_COLOR_BUFFER_BIT : 0u));
  }

  void Bind(const RenderTexture* into) {
    if (into)
      into->Bind();
    else
      output.Bind();
  }

  // Into a picture, or into the window.
  void DrawCamera(Camera& camera, const RenderTexture* into) {
    Bind(into);
    Clear(camera);
    view.Begin(camera.View(), camera.Projection(), camera.object().Position());
    renderer.drawables.Each([&](Drawable& drawable) {
      if (camera.layers >> drawable.object().Layer() & 1)
        Guarded(drawable.TypeName(), [&] { drawable.Show(view); });
    });
    if (backgroundScale < 1 && !camera.target) DrawBackground(camera, into);
    view.Draw(batcher);
    renderer.figures.drawCalls += view.DrawCalls();
    renderer.figures.triangles += view.Triangles();
  }

  // In a lighter picture what lies behind everything is painted small in one frame and
  // enlarged in the next: it moves at half the rate, and no frame has all of the work.
  void DrawBackground(const Camera& camera, const RenderTexture* into) {
    const double now = engine().clock.Now();
    const bool anew = !Fit(background.whole, into ? into->Width() : output.Width(),
                           into ? into->Height() : output.Height(), /*depth=*/false) ||
                      background.camera != &camera || now - background.time > kStale;
    const bool paints = anew || !background.painted;
    if (paints) {
      FitShare(background.small, backgroundScale);
      background.small->Bind();
      Clear(camera);
    }
    const bool seen = paints ? view.DrawBackground(batcher) : view.SkipBackground();
    if (anew || !paints) output.Show(*background.small, background.whole.get());
    background.painted = paints && !anew;
    background.camera = &camera;
    background.time = now;
    Bind(into);
    if (seen) output.Show(*background.whole, into);
  }

  // Whether the picture had that size already.
  static bool Fit(std::shared_ptr<RenderTexture>& texture, int width, int height,
                  bool depth = true) {
    if (texture && texture->Width() == width && texture->Height() == height) return true;
    texture = RenderTexture::Make(width, height, depth);
    return false;
  }
  void FitShare(std::shared_ptr<RenderTexture>& texture, float share) {
    const auto size = [share](int length) {
      return std::max(static_cast<int>(std::lround(static_cast<float>(length) * share)), 1);
    };
    Fit(texture, size(output.Width()), size(output.Height()));
  }

  template <class Action>
  static void EachHook(const Object& object, Action action) {
    for (const auto& component : object.Components())
      if (auto* hook = component->As<ImageHook>())
        if (hook->IsActiveAndEnabled() && hook->Wants()) action(*hook);
  }
  template <class Action>
  static void EachHook(const Camera& camera, Action action) {
    EachHook(camera.object(), action);
    for (const Object* child : camera.object().Children()) EachHook(*child, action);
  }

  // The very last one may paint straight into the window. Whether it has.
  bool RunHooks(const Camera& camera, bool last) {
    std::vector<ImageHook*> hooks;
    EachHook(camera, [&hooks](ImageHook& hook) { hooks.push_back(&hook); });
    const auto paint = [this](ImageHook& hook, const RenderTexture& to) {
      return Guarded(hook.TypeName(), [&] { hook.OnImage(*scene, to); });
    };
    const bool fits = scene->Width() == output.Width() && scene->Height() == output.Height();
    for (ImageHook* hook : hooks) {
      if (last && fits && hook == hooks.back()) return paint(*hook, output.Picture());
      if (!spare || spare->Width() != scene->Width() || spare->Height() != scene->Height())
        spare = scene->MakeOther();
      if (paint(*hook, *spare)) scene.swap(spare);
    }
    return false;
  }

  static bool HasHooks(const Camera& camera) {
    bool found = false;
    EachHook(camera, [&found](ImageHook&) { found = true; });
    return found;
  }

  // Without a graphics card a large display has more pixels than can be drawn in time. The
  // screens over the scene stay sharp.
  float ShareInTime() const {
    constexpr float kMany = 1.2e6f, kInTime = 0.75e6f;
    const float pixels = static_cast<float>(output.Width()) * static_cast<float>(output.Height());
    return inSoftware && pixels > kMany ? std::sqrt(kInTime / pixels) : 1;
  }

  void ShowScene() {
    if (!inSoftware || scene->Width() == output.Width()) return output.Show(*scene);
    // It is enlarged sooner by painting, and copied sooner where nothing is enlarged.
    Fit(enlarged, output.Width(), output.Height(), /*depth=*/false);
    painter.Paint(*scene, *enlarged, plain);
    output.Show(*enlarged);
  }

  // Scene cameras draw straight into the window unless their picture has to
  // be enlarged or repainted on its way.
  void DrawScene() {
    seeing.clear();
    renderer.cameras.Each([this](Camera& camera) {
      if (!camera.IsActiveAndEnabled()) return;
      const auto later = std::find_if(seeing.begin(), seeing.end(), [&](const Camera* other) {
        return other->order > camera.order;
      });
      seeing.insert(later, &camera);
    });
    const bool repainted = std::any_of(seeing.begin(), seeing.end(), [](const Camera* camera) {
      return !camera->target && HasHooks(*camera);
    });
    const float whole = std::min(scale, ShareInTime());
    const bool direct = whole == 1 && output.HasDepth() && !repainted;
    // Repainting touches every pixel once more; a lighter picture has fewer of them.
    const float share = repainted && backgroundScale < 1 ? std::min(whole, kRepainted) : whole;
    const auto last = std::find_if(seeing.rbegin(), seeing.rend(),
                                   [](const Camera* camera) { return !camera->target; });
    bool drawn = false, shown = direct;
    for (Camera* camera : seeing) {
      if (camera->target) {
        if (!renderer.paintsAll && frames - camera->drawnInFrame < camera->every) continue;
        camera->drawnInFrame = frames;
        DrawCamera(*camera, camera->target.get());
        continue;
      }
      if (!direct) FitShare(scene, share);
      const RenderTexture* into = direct ? nullptr : scene.get();
      Bind(into);
      if (!drawn && camera->clear != ClearMode::Color) ClearAll();
      drawn = true;
      DrawCamera(*camera, into);
      if (!direct) shown = RunHooks(*camera, camera == *last);
    }
    if (drawn && !shown) ShowScene();
    for (Camera* camera : seeing)
      if (const auto to = std::exchange(camera->capture, nullptr)) output.CopyTo(*to);
    output.Bind();
    if (!drawn) ClearAll();
  }

  Renderer& renderer;
  Output output;
  ScreenPainter painter;
  Batcher batcher;
  SceneView view;
  ScreenModels models;
  Backdrop backdrop;
  WarmUp warmUp;
  std::int64_t frames = 0, backdropFrame = -2, resizedFrame = 0;
  int backdropWidth = 0, backdropHeight = 0;
  static constexpr float kRepainted = 0.65f;
  float scale = 1, backgroundScale = 1;
  const bool inSoftware = Graphics::InSoftware();
  bool keeps = false;  // the scene's last picture
  std::shared_ptr<RenderTexture> scene, spare, enlarged;
  Material plain;
  struct Background {
    std::shared_ptr<RenderTexture> small, whole;
    const Camera* camera = nullptr;
    double time = 0;
    bool painted = false;  // and not enlarged yet
  } background;
  static constexpr double kStale = 0.25;  // seconds
  std::vector<Camera*> seeing;
};

Renderer::Renderer(bool graphics) : state(std::make_unique<State>(*this)) {
  if (graphics && !Graphics::Ready()) Log::Error("there is no graphics context; nothing is drawn");
}
Renderer::~Renderer() = default;

void Renderer::Step(float elapsed) {
  keepsScene = false;
  animators.Each([elapsed](Animator& animator) {
    Guarded(animator.TypeName(), [&] { animator.Step(elapsed); });
  });
  drawables.Each([elapsed](Drawable& drawable) {
    Guarded(drawable.TypeName(), [&] { drawable.Step(elapsed); });
  });
}

void Renderer::Forget(std::string_view folder) {
  materials.Forget(folder);
  meshes.Forget(folder);
  shaders.Forget(folder);
  sprites.Forget(folder);
}

void Renderer::Resize(int width, int height) {
  state->output.Resize(width, height);
  state->resizedFrame = state->frames;
}
void Renderer::SetRenderScale(float scale) { state->scale = std::clamp(scale, 0.1f, 1.0f); }
void Renderer::SetBackgroundScale(float scale) {
  state->backgroundScale = std::clamp(scale, 0.1f, 1.0f);
  if (scale >= 1) state->background = {};
}

void Renderer::DrawFrame() {
  if (!Graphics::Ready()) return;
  figures = {};
  state->BeginFrame();
  if (paintsAll) state->backdropWidth = 0;  // it may be older than what it covers now
  // What covers the very first picture has no scene behind it yet, and none behind glass.
  state->keeps = keepsScene && (state->frames == 1 || (!paintsAll && state->BackdropLasts()));
  if (state->keeps) {
    state->output.Bind();
    State::ClearAll();
  } else {
    state->DrawScene();
  }
  // What is loaded for later is made ready behind the first picture. So is, in software, the first
  // copy of a picture, which would take as long as several frames when a result opens.
  if (state->inSoftware && state->frames == 2)
    state->output.CopyTo(*RenderTexture::Make(state->output.Width(), state->output.Height()));
  if (state->frames > 1)
    state->warmUp.Run(materials.TakeNew(), state->batcher, state->view, state->painter);
  pictureStands = false;
  if (drawUi) {
    state->batcher.keepsSame = state->keeps && state->output.HasWindow() && !paintsAll;
    Guarded("drawing the screens", [this] { drawUi(state->batcher); });
    state->batcher.End();
    figures.drawCalls += state->batcher.DrawCalls();
    pictureStands = state->batcher.LeftOut();
    state->batcher.keepsSame = false;
  }
  state->output.End(state->painter);
  paintsAll = false;
  sprites.EndPicture(!state->keeps);  // what the scene shows is wanted again in a moment
  shaders.ReleaseCompiler();
  GlTrash::Empty();
}

void Renderer::Finish() {
  if (Graphics::Ready()) glFinish();
}

void Renderer::DrawOnScreen(Drawable& part, Batcher& screen) { state->models.Draw(part, screen); }

void Renderer::Paint(const Texture& source, const RenderTexture& to, const Material& material) {
  state->painter.Paint(source, to, material);
}

std::vector<std::uint8_t> Renderer::ReadPixels(int& width, int& height) {
  width = state->output.Width();
  height = state->output.Height();
  return state->output.Read();
}

bool Renderer::SavePicture(const std::string& file) {
  png_image picture;
  std::memset(&picture, 0, sizeof picture);
  picture.version = PNG_IMAGE_VERSION;
  picture.format = PNG_FORMAT_RGBA;
  int width = 0, height = 0;
  const auto pixels = ReadPixels(width, height);
  picture.width = static_cast<png_uint_32>(width);
  picture.height = static_cast<png_uint_32>(height);
  if (png_image_write_to_file(&picture, file.c_str(), 0, pixels.data(), 0, nullptr)) return true;
  Log::Error(file + ": the picture could not be saved: " + picture.message);
  return false;
}

}  // namespace skip

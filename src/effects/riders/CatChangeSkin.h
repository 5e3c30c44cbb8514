#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Schedule.h"
#include "engine/render/Texture.h"

namespace skip {

// A rider's second face: for a moment at every landing, and now and then while
// it sits on a shelf.
class CatChangeSkin : public Component {
 public:
  std::vector<std::string> skinarr;  // textures: the face as it is, and the others

  void ChangeSkin();               // to the next of the others
  void ChangeSkin2(bool autoset);  // to the first of them; it goes by itself with `autoset`
  void ChangeSkin3() { Show(0); }

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void Show(std::size_t face);
  void ShowFirstSoon();
  std::vector<std::shared_ptr<Texture>> faces;
  std::size_t next = 1;
  DelayHandle back;
};

}  // namespace skip

#pragma once

#include <functional>

#include "shell/core/ComponentSingleton.h"

namespace skip {

struct ResourceUpdate;

// Brings the game up to date when it starts, and looks after all downloads as
// long as it runs. A player waits for it 3 seconds at most; what has not come
// by then comes beside the game and counts from the next start on.
class UpdateHelper : public ComponentSingleton<UpdateHelper> {
 public:
  // `finished` is called once, whatever the server does.
  void BeginUpdate(const ResourceUpdate& update, std::function<void()> finished);

  void OnFrame() override;

 private:
  Sequence WaitForUpdate(std::function<void()> finished);
  void OnInit();

  bool initialised = false;  // it is known what is new
  bool upToDate = false;     // and has been fetched
};

}  // namespace skip

#pragma once

namespace skip {

// The layers of the screen, from the back to the front.
enum class ECanvasLayer { Main, SubWindow, Popup, MessageBox, Common, Guide, unknown };

}  // namespace skip

// The graphics device may lose all that it holds, and memory may be wanted back. Pictures and letters load themselves
// again when they are drawn.
#pragma once

void renewCanvas();  // a new renderer in place of the lost one
void forgetTextures();
// Its last step, also before a renderer goes: whoever still holds a texture holds an empty one.
void closeTextures();

// What the device takes away while the game runs, and gives back. Its own events bring it about.
#include <SDL.h>
#include <SDL_mixer.h>
#include <gmock/gmock.h>

#include <filesystem>

#include "engine/app.h"
#include "engine/audio.h"
#include "engine/edit_box.h"
#include "engine/files.h"
#include "engine/label.h"
#include "engine/log.h"
#include "engine/sprite.h"
#include "engine/stage.h"
#include "headless_canvas.h"

namespace {
// Pumps the input right after queueing the event, so its effect is there when the call returns.
// `device` matters to the audio device events; the renderer's event has no use for it.
void tell(SDL_EventType type, Uint32 device = 0) {
  SDL_Event event{};
  event.type = type;
  event.adevice.which = device;
  SDL_PushEvent(&event);
  pumpInput({});
}
}  // namespace

TEST(Device, ANewRendererShowsWhatTheLostOneDid) {
  const HeadlessCanvas canvas;
  Node scene;
  scene.add(make<Sprite>("kit/panel")).position = {200, 200};
  scene.add(make<Sprite>("kit/icon/war")).position = {200, 500};
  scene.children().back()->gray = true;
  scene.add(make<Label>("赤壁")).position = {200, 800};
  scene.add(make<ColorLayer>(Size{50, 50}, rgb(0xff0000))).position = {400, 800};
  const Shot before(scene);
  // As Android does.
  const SDL_GLContext lost = SDL_GL_GetCurrentContext();
  SDL_GL_MakeCurrent(SDL_GL_GetCurrentWindow(), nullptr);
  SDL_GL_DeleteContext(lost);
  tell(SDL_RENDER_DEVICE_RESET);
  const Shot after(scene);
  // Two black pictures would be equal as well. Of the 334 * 200 = 66'800 points compared, more
  // than 2000 must therefore show something.
  int seen = 0;
  for (int y = 0; y < 1000; y += 3)
    for (int x = 0; x < 600; x += 3) {
      seen += before.at(x, y) != rgb(0);
      ASSERT_EQ(after.at(x, y), before.at(x, y)) << x << ' ' << y;
    }
  EXPECT_GT(seen, 2000);
}

TEST(Device, MusicGoesOnWhereItCanBeHeard) {
  LogCapture log;
  SDL_InitSubSystem(SDL_INIT_EVENTS);  // as the window does
  SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
  const auto changed = [](SDL_EventType type, Uint32 device) {
    tell(type, device);
    return Mix_PlayingMusic() != 0;
  };
  ASSERT_TRUE(openAudio());
  startMusic(resourcePath("res/audio/music/city.ogg"), true);
  // The loss of a device with another number must not stop the music.
  EXPECT_TRUE(changed(SDL_AUDIODEVICEREMOVED, 2));
  EXPECT_TRUE(changed(SDL_AUDIODEVICEREMOVED, 0)) << "another one's";
  SDL_setenv("SDL_AUDIODRIVER", "none", 1);
  closeAudio();
  EXPECT_FALSE(openAudio());
  // There is nothing to play on now, yet the request has to be kept: once the driver is back, the
  // news of an added device must start this music without a second call.
  startMusic(resourcePath("res/audio/music/city.ogg"), true);
  SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
  EXPECT_TRUE(changed(SDL_AUDIODEVICEADDED, 0));
  const std::string misnamed = writableFolder() + "city.mp3";
  std::filesystem::copy(resourcePath("res/audio/music/city.ogg"), misnamed);
  startMusic(misnamed, false);
  EXPECT_TRUE(Mix_PlayingMusic()) << "whatever its name says";
  closeAudio();
  SDL_QuitSubSystem(SDL_INIT_EVENTS);
}

TEST(Device, APhonesKeyboardComesBackAtTheNextTouch) {
  const HeadlessCanvas canvas;
  stage().replaceScene(make<Node>(frameSize()));
  auto& name = stage().scene().add(make<EditBox>());
  name.place().width = 300, name.place().height = 60;
  stage().settle();
  // The second round is the one that counts. The input was ended without a word to the box, and a
  // touch on that same box must start it again.
  for (int touches = 0; touches < 2; ++touches) {
    stage().touchDown(name.middle());
    stage().touchUp(name.middle());
    EXPECT_TRUE(SDL_IsTextInputActive());
    SDL_StopTextInput();  // the player puts it away
  }
  // The box goes with its scene here, while the canvas still exists; `name` refers to nothing
  // afterwards.
  stage().replaceScene(make<Node>());
}

/*
 * Fills a window's language buttons and carries out the choice. The order of the table decides
 * which button gets which language, from "language1" on, so the layout needs a button for each
 * entry. A tap hides the owner and calls setLanguage, which stores the choice and returns to the
 * login.
 */
#include "gamelogic/login/language_panel.h"

#include "gamebase/language.h"
#include "gamelogic/login/login_scene.h"
#include "gamelogic/login/msg_login.h"
#include "gamelogic/login/msg_login_server.h"

namespace {
// Each as those who speak it look for it.
constexpr std::pair<ELanguageType, std::string_view> languages[] = {
    {ELanguageType::zh_cn, "简体中文"}, {ELanguageType::zh_tw, "繁體中文"}, {ELanguageType::en, "English"},
    {ELanguageType::vi, "Tiếng Việt"},  {ELanguageType::id, "Indonesia"},   {ELanguageType::ja, "日本語"},
    {ELanguageType::ko, "한국어"},      {ELanguageType::th, "Thai"},        {ELanguageType::ru, "Русский"},
    {ELanguageType::de, "Deutsch"},     {ELanguageType::fr, "Français"},    {ELanguageType::spa, "Español"},
    {ELanguageType::pt, "Português"}};

void setLanguage(ELanguageType language) {
  setLanguageConfig(language);
  // In the game, the language request goes out before the logout. Elsewhere the open windows are
  // freed before the login is shown anew.
  if (g_GameStateMachine->getCurrStateId() == GameState_Main) {
    US_User_SetLang_Req();
    GL_Game_LoginOut_Req();
  } else {
    g_Windows.freeAllExistWin();
    g_LoginScene->showLogin();
  }
}
}  // namespace

void refreshLanguagePanel(mxBaseWnd& owner) {
  // Malay and languages not shipped count as English here, so the English button is the one
  // disabled.
  const bool readsEnglish = g_eLanguage == ELanguageType::ms || !isLanguageShipped(g_eLanguage);
  const ELanguageType inUse = readsEnglish ? ELanguageType(ELanguageType::en) : g_eLanguage;
  for (int place = 1; const auto& [language, name] : languages) {
    auto& chip = owner.at<Button>("language" + numText(place++));
    chip.visible = isLanguageShipped(language);
    chip.setTitle(name);
    chip.setEnabled(language != inUse);
    chip.onTap([&owner, chosen = language] {
      owner.hide();
      setLanguage(chosen);
    });
  }
}

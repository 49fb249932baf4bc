// For translators: runs one of five checks over the texts of one language, or of all.
#include "engine/settings.h"
#include "gamebase/base_wnd.h"
#include "gamebase/language.h"
#include "gamebase/tab_row.h"
#include "gamelogic/notices/language_checks.h"
#include "gamelogic/notices/screens.h"

class qnSetLanguageTestWnd : public Wnd<qnSetLanguageTestWnd> {
 public:
  static constexpr WndTraits traits{.layout = "set_language_test", .keep = ERetainLevel::Lv2};

  qnSetLanguageTestWnd() {
    closeOutside(at("panel"));
    button("btnAll", [this] { onAllLanugage(); });
    for (int place = 1, language = ELanguageType::zh_cn; language < ELanguageType::ph; ++language)
      if (language != ELanguageType::ms)  // it reads the English texts
        button("language" + numText(place++), [this, language] {
          setLanguage(language);
        }).setTitle(enumName<ELanguageType>(language));
  }

  void refresh(int check = 1) { tabTests_.select(check); }

 private:
  // For this run alone: the next start finds the player's own choice.
  void setLanguage(int language) {
    constexpr void (*checks[])() = {checkFormats, checkUntranslated, checkErrorWidths, checkVipWidths,
                                    checkButtonWidths};
    const std::string chosen = getConfigValue("gamelanguage");
    setLanguageConfig(ELanguageType(language));
    setConfigValue("gamelanguage", chosen);
    checks[tabTests_.current() - 1]();
  }

  void onAllLanugage() {
    for (int language = ELanguageType::zh_cn; language < ELanguageType::ph; ++language) setLanguage(language);
  }

  TabRow tabTests_{at("tabTests"), [this](int tab) { at<Label>("lbCheck").setText(tabTests_.tab(tab).title()); }};
};

void showSetLanguageTestWnd() { openWnd<qnSetLanguageTestWnd>(); }

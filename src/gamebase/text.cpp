/*
 * Finds texts by key and fills their placeholders. A look-up tries the language in use, then
 * another one, and at last shows the key itself; for zh_tw the result is converted on its way out.
 * Tables are loaded once for each folder and kept, and some look-ups add to them what they had to
 * fetch elsewhere. Filling is a single walk over the format that takes the arguments in their
 * order.
 */
#include "gamebase/text.h"

#include <charconv>
#include <cmath>
#include <deque>

#include "engine/files.h"
#include "engine/log.h"
#include "engine/strings.h"
#include "gamebase/count_text.h"
#include "gamebase/foreign_text.h"
#include "gamebase/language.h"
#include "gamebase/traditional.h"

namespace {
using Texts = ByText<std::string>;

// Later modules win over earlier ones.
constexpr std::string_view modules[] = {"barProbability",
                                        "layoutText",
                                        "chatTemp",
                                        "EErrorCode",
                                        "equip",
                                        "eventAsk",
                                        "formation",
                                        "formationSkill",
                                        "functionUnlock",
                                        "grade",
                                        "guideTalk",
                                        "headFrame",
                                        "hero",
                                        "heroBuff",
                                        "heroFashion",
                                        "heroIntro",
                                        "heroSkill",
                                        "item",
                                        "idleTalk",
                                        "legionAuthority",
                                        "legionUnlock",
                                        "logTemp",
                                        "mailTemp",
                                        "money",
                                        "operateClient",
                                        "playerStyle",
                                        "props",
                                        "quality",
                                        "scrollTemp",
                                        "stringtable",
                                        "taskType",
                                        "talisman",
                                        "talismanAbility",
                                        "trial",
                                        "vipShop",
                                        "viptdesc",
                                        "peerage",
                                        "box",
                                        "gem",
                                        "artifact",
                                        "force",
                                        "heroAttrLang",
                                        "worldMap",
                                        "trialBoss",
                                        "mowen",
                                        "mowenSuit"};

void loadModule(Texts& texts, const std::string& path) {
  const auto content = readResource(path);
  if (!content) return;  // a language may lack modules
  const auto entries = parseJson(*content);
  // A missing file passes silently above; one that is there but holds no JSON object is logged,
  // and the other modules still load.
  if (!entries || !entries->is_object()) return warn("no translation table: " + path);
  // Assigning is what lets a later module win; a plain insert would keep the first text.
  for (const auto& [key, value] : entries->get_object()) texts.insert_or_assign(std::string(key), textOf(value));
}

Texts load(std::string_view folder) {
  Texts texts;
  texts.reserve(1 << 14);
  texts[""];
  // Without a folder nothing is read, and look-ups go on to the other language.
  if (folder.empty()) return texts;
  const std::string path = "config/language/" + std::string(folder) + "/";
  for (const std::string_view name : modules) loadModule(texts, path + std::string(name) + ".json");
  return texts;
}

// Each language is loaded at its first look-up and kept, so that changing back costs nothing.
Texts& textsIn(std::string_view folder) {
  // A deque leaves its elements in place as it grows. That matters because ownTexts() keeps a
  // pointer to one, and textOr() holds a reference while another language may be loaded. The
  // folder is kept as a view, so its characters must live as long as the table.
  static std::deque<std::pair<std::string_view, Texts>> loaded;
  for (auto& [known, texts] : loaded)
    if (known == folder) return texts;
  return loaded.emplace_back(folder, load(folder)).second;
}
// The pointer is renewed only when g_eLanguage has changed since the last call, so an ordinary
// look-up costs one comparison and no search for the folder.
Texts& ownTexts() {
  static ELanguageType language = g_eLanguage;
  static Texts* texts = &textsIn(getLanguageFolder());
  // The assignment within the call notes the new language; without it each later call would search
  // again.
  if (language != g_eLanguage) texts = &textsIn(getLanguageFolder(language = g_eLanguage));
  return *texts;
}

// Null means that the key is missing, which differs from an entry whose text is empty.
const std::string* findText(const Texts& texts, std::string_view key) {
  const auto found = texts.find(key);
  return found == texts.end() ? nullptr : &found->second;
}

// What neither language has shows itself. Texts that the own one lacks join it, so that one look-up finds them.
const std::string& textOr(ELanguageType other, std::string_view key) {
  Texts& own = ownTexts();
  if (const std::string* const found = findText(own, key)) return *found;
  const std::string* const found = findText(textsIn(getLanguageFolder(other)), key);
  // A key that neither table has is entered with itself as its text, so the next call ends at the
  // first look-up.
  return own.emplace(key, found ? *found : key).first->second;
}

// The Chinese tables serve both scripts: each text is converted when it is first asked for.
const std::string& inScript(const std::string& text) {
  // The converted texts are kept by their source text and not by key, so keys that share a text
  // share its conversion.
  if (g_eLanguage != ELanguageType::zh_tw) return text;
  static Texts converted;
  const auto found = converted.find(text);
  return found != converted.end() ? found->second : converted.emplace(text, toTraditional(text)).first->second;
}

// "stringTable." and the id, without a string built anew.
const std::string& numbered(std::string_view family, int id) {
  // An int takes at most 11 characters with its sign, so 40 leave 29 for the family;
  // "stringTable." needs 12. A longer family would need a larger array.
  char key[40];
  const auto digits = std::copy(family.begin(), family.end(), key);
  return getConfigTable({key, std::to_chars(digits, std::end(key), id).ptr});
}

// "%d", "%03d": the number of characters and, after a 0, the width; 0 characters when it is no such placeholder.
struct Placeholder {
  size_t length = 0, width = 0;
  bool number = false, grouped = false;
};
Placeholder placeholderAt(std::string_view format, size_t at) {
  if (format[at] != '%') return {};
  if (format.substr(at, 3) == "%,d") return {3, 0, true, true};
  size_t end = at + 1, width = 0;
  // A width counts only after a 0 and has two digits at most. In "%03d" the loop reads the 3 and
  // stops at the d: length 4, width 3. "%3d" and "%0123d" are no placeholders.
  if (end < format.size() && format[end] == '0')
    for (++end; end < format.size() && end < at + 4 && isDigit(format[end]); ++end)
      width = width * 10 + static_cast<size_t>(format[end] - '0');
  // An "s" must follow the "%" at once, so "%05s" stays plain text.
  if (end >= format.size() || (format[end] != 'd' && (format[end] != 's' || end != at + 1))) return {};
  return {end + 1 - at, width, format[end] == 'd'};
}

// Only a text with a dot can be a key. Unlike textOr() this adds nothing to the tables, so
// parameters such as "1.5" do not pile up there. The result may be a view of the argument, which
// must outlive it.
std::string_view translated(const std::string& text) {
  if (text.find('.') == text.npos) return text;
  const std::string* found = findText(ownTexts(), text);
  if (!found) found = findText(textsIn(getLanguageFolder(ELanguageType::en)), text);
  // An empty translation counts as none, and the text shows itself.
  return found && !found->empty() ? inScript(*found) : text;
}

// Languages that group digits with a blank put one before the sign too.
void appendPercentSign(std::string& out) {
  const bool endsANumber = !out.empty() && isDigit(out.back());
  if (endsANumber && getLanguageDigitGroupMark() == "\u00a0") out += "\u00a0";
  out += '%';
}

void appendText(std::string& out, const TextArg& arg) {
  // Where digits are not grouped with a comma, the decimal point becomes one: "1.5" is written
  // "1,5". Arguments that are not numbers keep their dots.
  const size_t point = arg.isNumber && getLanguageDigitGroupMark() != "," ? arg.written.find('.') : arg.written.npos;
  const size_t start = out.size();
  out += arg.written;
  // One character replaces one, so the place found in the argument holds in out once start is
  // added.
  if (point != arg.written.npos) out[start + point] = ',';
}

void appendNumber(std::string& out, std::string_view arg, size_t width) {
  const double value = toNumber(arg);
  // A fraction is cut toward zero, not rounded: 7.9 gives 7. A whole value keeps the form in which
  // it was written.
  const std::string whole = value == std::trunc(value) ? std::string(arg) : numText(std::trunc(value));
  // 1 or 0, used as a count of characters. The zeros go between sign and digits, and the sign
  // counts toward the width: "-5" at width 3 becomes "-05".
  const size_t sign = whole.starts_with('-');
  out.append(whole, 0, sign);
  if (whole.size() < width) out.append(width - whole.size(), '0');
  out.append(whole, sign);
}

// "{s}", "{is|are}": what stands for one thing, and for several. Braces around anything but words are no such forms.
struct Forms {
  size_t length = 0;
  std::string_view one, several;
};
Forms formsAt(std::string_view format, size_t at) {
  // Stopping at any of these characters keeps placeholders and JSON in braces from being taken for
  // forms.
  const size_t end = format.find_first_of("{}%:\"\n", at + 1);
  if (end == format.npos || format[end] != '}' || end == at + 1) return {};
  const std::string_view inside = format.substr(at + 1, end - at - 1);
  const size_t bar = inside.find('|');
  // Without a bar the whole inside is for several, since npos + 1 is 0: "{s}" gives nothing for
  // one and "s" for more. "{is|are}" has length 8 and gives "is" and "are".
  return {end + 1 - at, bar == inside.npos ? "" : inside.substr(0, bar), inside.substr(bar + 1)};
}

// Compares the written argument, so "1.0" counts as several. French treats 0 like one.
bool isOne(std::string_view count) { return count == "1" || (count == "0" && g_eLanguage == ELanguageType::fr); }
}  // namespace

const std::string& getConfigTable(std::string_view key) { return inScript(textOr(ELanguageType::en, key)); }
const std::string& getStringTable(int id) { return numbered("stringTable.", id); }
std::string textIn(ELanguageType language, int id) {
  if (language == g_eLanguage) return getStringTable(id);
  const std::string key = "stringTable." + numText(id);
  // Tries the wanted language, then English, and adds nothing to either table. Only a text found
  // under zh_tw is converted; the English one is returned as it is.
  for (const ELanguageType one : {language, ELanguageType(ELanguageType::en)})
    if (const std::string* const found = findText(textsIn(getLanguageFolder(one)), key))
      return one == ELanguageType::zh_tw ? toTraditional(*found) : *found;
  return key;
}
const std::string& getErrorCodeMap(int code) { return numbered("EErrorCode.", code); }
const std::string& getLayoutTextTable(std::string_view text) {
  // In Chinese the second look-up goes to the same language again, so a text without an entry
  // shows itself and not its English form.
  return isLanguageZh() ? inScript(textOr(g_eLanguage, text)) : getConfigTable(text);
}

std::string fillText(std::string_view format, std::span<const TextArg> args) {
  std::string out;
  out.reserve(format.size() + 16);
  // The number of arguments taken so far. The last one taken also chooses the forms after it: "%d
  // hero{es}" gives "1 hero" and "3 heroes". Braces before the first placeholder have no count to
  // go by and stay as they are.
  size_t used = 0;
  for (size_t i = 0; i < format.size();) {
    if (format[i] != '%' && format[i] != '{') {
      const size_t next = std::min(format.find_first_of("%{", i), format.size());
      out += format.substr(i, next - i);
      i = next;
    } else if (const Forms forms = format[i] == '{' && used > 0 ? formsAt(format, i) : Forms(); forms.length) {
      out += isOne(args[used - 1].written) ? forms.one : forms.several;
      i += forms.length;
    } else if (format.substr(i, 2) == "%%") {
      // Has to come before the last branch, which would write both signs.
      appendPercentSign(out);
      i += 2;
    } else if (const Placeholder found = placeholderAt(format, i); found.length && used < args.size()) {
      const TextArg& arg = args[used++];
      // This only logs; the argument is still written below.
      if (found.number && !arg.isNumber && arg.written.find(getLanguageDigitGroupMark()) != arg.written.npos)
        warnOnce("a number that is written already needs %s: " + std::string(format));
      if (found.grouped)
        out += foramatCurrency(arg.written);
      else if (found.number)
        appendNumber(out, arg.written, found.width);
      else
        appendText(out, arg);
      i += found.length;
    } else {
      // Without any arguments the format may be meant to stay unfilled, so nothing is logged.
      if (found.length && !args.empty()) warnOnce("too few arguments for the text: " + std::string(format));
      // Moves on by one character only, so the rest of an unfilled placeholder follows as plain
      // text and "%d" stays visible.
      out += format[i++];
    }
  }
  return out;
}

std::string getContentString(const ContentRecord& content) {
  std::vector<TextArg> params;
  params.reserve(content.Params.size());
  for (const std::string& param : content.Params) params.push_back(translated(param));
  // The label and each parameter may be a key or plain text. Parameters are translated first and
  // fillText() does not scan what it has inserted, so a "%d" inside a parameter is shown and takes
  // no argument.
  return fillText(translated(content.Label), std::span<const TextArg>(params));
}

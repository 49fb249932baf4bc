/*
 * Turns the XML files of res/layout into trees that hold node elements alone, with pieces,
 * placeholders, repeats and conditions worked out. layoutSource lets an Expansion build the
 * finished tree once per name: use copies node kinds to the target and hands other elements to
 * usePiece, which comes back to use with the root of the piece. Written documents lie in `files`,
 * finished ones in layoutSource. An xml_node is a bare handle, so a document must outlive the
 * handles taken from it, and an entry of `files` may go only when no expansion is running.
 */
#include "gamebase/layout_source.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/files.h"
#include "engine/log.h"
#include "engine/strings.h"
#include "gamebase/layout_nodes.h"

namespace {
using pugi::xml_document;
using pugi::xml_node;
using Document = std::unique_ptr<xml_document>;
namespace fs = std::filesystem;

Document parse(const std::string& path, std::string_view xml) {
  auto document = std::make_unique<xml_document>();
  // load_buffer works on a copy of its own, so the caller's text may go while the document lives
  // on.
  const auto result = document->load_buffer(xml.data(), xml.size());
  if (result && document->document_element()) return document;
  const auto line = 1 + std::count(xml.begin(), xml.begin() + result.offset, '\n');
  warn("broken layout " + path + ", line " + numText(int(line)) + ": " + result.description());
  return nullptr;
}

std::string fileOf(std::string_view name) { return "res/layout/" + std::string(name) + ".xml"; }

ByText<Document> files;  // as written, each read once

xml_node written(std::string_view name) {
  auto known = files.find(name);
  if (known == files.end()) {
    const std::string path = fileOf(name);
    const auto content = readResource(path);
    if (!content) warn("no layout " + path);
    // A missing or broken layout is entered as null, so asking again neither reads nor warns a
    // second time while the entry stands.
    known = files.emplace(name, content ? parse(path, *content) : nullptr).first;
  }
  return known->second ? known->second->document_element() : xml_node();
}

// What styles.xml holds under `kind`, by name.
xml_node style(const char* kind, std::string_view name) {
  static const auto all = [] {
    std::map<std::string_view, std::map<std::string_view, xml_node>> found;
    for (const xml_node node : written("styles")) found[node.name()][node.attribute("name").value()] = node;
    // Keys and nodes of `found` point into this document, so it moves out of `files`, where an
    // erase or a replacement would destroy it. The loop above has made the entry, so find cannot
    // miss.
    static const Document kept = std::move(files.find("styles")->second);
    return found;
  }();
  const auto group = all.find(kind);
  if (group == all.end()) return {};
  const auto found = group->second.find(name);
  return found == group->second.end() ? xml_node() : found->second;
}

// --- Shared pieces
//
// A piece is written once, as `<define name="strip" text=""><row ground="kit/strip">…{text}…</row></define>`, and used
// as an element of its own, in all layouts or, written below a layout's root, in that one. What the use says fills the
// piece's own attributes; anything else goes to its root.

using Values = std::vector<std::pair<std::string, std::string>>;

// The pointer holds only until the list grows or loses an entry.
std::string* find(Values& values, std::string_view name) {
  for (auto& [known, value] : values)
    if (known == name) return &value;
  return nullptr;
}

void set(Values& values, std::string name, std::string value) {
  if (std::string* known = find(values, name))
    *known = std::move(value);
  else
    values.emplace_back(std::move(name), std::move(value));
}

class Expansion {
 public:
  explicit Expansion(std::string_view layout) : layout_(layout) {}

  void run(xml_node target) {
    Frame none;
    // A layout is treated as a piece used without attributes or content. The target stays empty
    // when there is no such layout.
    if (const xml_node root = written(layout_)) usePiece(root, {}, {{}, none}, target);
  }

 private:
  struct Frame;
  // Children still to be put in their place, what their placeholders mean, and what follows them.
  struct Content {
    xml_node parent;
    // Frames and contents live on the call stack of the expansion and are only pointed to, so a
    // Content must not be kept beyond the call it was made for.
    Frame& frame;
    const Content* next = nullptr;
  };
  struct Frame {
    Values values;
    const Content* content = nullptr;  // what stands for <content/>
  };

  // With n as 2, "item{n}" gives "item2". An unclosed brace stays as written, and what is put in
  // is not searched for placeholders again.
  std::string filled(std::string_view text, Frame& frame) {
    std::string result;
    for (size_t open; (open = text.find('{')) != text.npos;) {
      const size_t close = text.find('}', open);
      if (close == text.npos) break;
      result += text.substr(0, open);
      const std::string_view name = text.substr(open + 1, close - open - 1);
      if (const std::string* value = find(frame.values, name))
        result += *value;
      else
        complain("nothing fills {" + std::string(name) + "}");
      text.remove_prefix(close + 1);
    }
    return result += text;
  }

  // The attributes of an element, with its text as one of them.
  Values valuesOf(xml_node element, Frame& frame) {
    Values values;
    for (const auto attribute : element.attributes())
      values.emplace_back(attribute.name(), filled(attribute.value(), frame));
    if (std::string text = filled(trim(element.text().get()), frame); !text.empty())
      values.emplace_back("text", std::move(text));
    return values;
  }

  // Children are filled from the frame they were written in, not from that of the piece they land
  // in.
  void placeAll(const Content& content, xml_node target) {
    for (const xml_node child : content.parent.children())
      if (child.type() == pugi::node_element) place(child, content.frame, target);
    if (content.next) placeAll(*content.next, target);
  }

  void place(xml_node element, Frame& frame, xml_node target) {
    if (element.name() == defineTag) return;
    if (element.name() == contentTag) {
      if (frame.content) placeAll(*frame.content, target);
      return;
    }
    const auto repeat = element.attribute("repeat");
    if (!repeat) return placeOne(element, frame, target);
    const int times = toInt(filled(repeat.value(), frame));
    for (int n = 1; n <= times; ++n) {
      // Each round works on a copy, so n ends with it, and in a repeat inside another the inner n
      // hides the outer. Zero rounds or fewer place nothing.
      Frame numbered = frame;
      set(numbered.values, "n", numText(n));
      placeOne(element, numbered, target);
    }
  }

  void placeOne(xml_node element, Frame& frame, xml_node target) {
    Values values = valuesOf(element, frame);
    // Tested after filling, and for each copy of a repeat: if="{text}" drops the element when text
    // is empty. Any other value keeps it, even "0" or "no".
    if (const std::string* condition = find(values, "if"); condition && condition->empty()) return;
    std::erase_if(values, [](const auto& value) { return value.first == "if" || value.first == "repeat"; });
    use(element.name(), std::move(values), {element, frame}, target);
  }

  void use(std::string_view name, Values values, const Content& content, xml_node target) {
    if (isNodeKind(name)) {
      xml_node node = target.append_child(std::string(name).c_str());
      for (const auto& [key, value] : values) node.append_attribute(key.c_str()) = value.c_str();
      return placeAll(content, node);
    }
    const xml_node piece = findPiece(name);
    if (!piece) return complain("there is no <" + std::string(name) + ">");
    // Depth counts the pieces still open, also those whose content is being placed. 30 may stand
    // inside one another; the next is refused.
    if (depth_ == deepest) {
      endless_ = true;
      complain("<" + std::string(name) + "> holds itself");
    }
    // The flag stays set for the rest of the layout. Otherwise a piece that holds itself twice
    // would branch at each level, up to 2^30 times.
    if (endless_) return;
    ++depth_;
    usePiece(piece, std::move(values), content, target);
    --depth_;
  }

  // The layout's own pieces come first, then those of styles.xml, then a whole layout of that
  // name.
  xml_node findPiece(std::string_view name) {
    if (const auto own = own_.find(name); own != own_.end()) return own->second;
    const xml_node shared = style("define", name);
    return shared ? shared : written(name);
  }

  void usePiece(xml_node piece, Values given, const Content& content, xml_node target) {
    Frame frame{{}, &content};
    xml_node root = piece;
    if (piece.name() == defineTag) {
      root = piece.find_child([](xml_node child) { return child.type() == pugi::node_element; });
      for (const auto parameter : piece.attributes()) {
        const std::string_view name = parameter.name();
        // The name of the define is no parameter, so a name given by the use stays in `given` and
        // reaches the root.
        if (name == "name") continue;
        const std::string* value = find(given, name);
        set(frame.values, std::string(name), value ? *value : parameter.value());
        // Has to follow the set above, since `value` points into this list. What is left in it
        // afterwards goes to the root.
        std::erase_if(given, [&](const auto& one) { return one.first == name; });
      }
    }
    // Entered before the root is used, as its children may name them in any order. They stay known
    // for the rest of this expansion.
    for (const xml_node own : root.children("define")) own_.insert_or_assign(own.attribute("name").value(), own);
    Values values = valuesOf(root, frame);
    for (auto& [name, value] : given) set(values, name, std::move(value));
    // With a content element below the root, the children of the use go there; without one they
    // follow the root's own children.
    const bool hasSlot = root.find_node([](xml_node node) { return node.name() == contentTag; });
    use(root.name(), std::move(values), {root, frame, hasSlot ? nullptr : &content}, target);
  }

  void complain(const std::string& what) { warnOnce("layout " + std::string(layout_) + ": " + what); }

  static constexpr std::string_view contentTag = "content", defineTag = "define";
  static constexpr int deepest = 30;
  std::string_view layout_;
  ByText<xml_node> own_;  // pieces that a layout defines for itself
  int depth_ = 0;
  bool endless_ = false;  // nothing more is put in its place
};
}  // namespace

void checkLayouts() {
  const fs::path folder = fs::path(resourcePath(fileOf("styles"))).parent_path();
  if (folder.empty()) throw std::runtime_error("The file " + fileOf("styles") + " is missing.");
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder)) {
    if (entry.path().extension() != ".xml") continue;
    const std::string path = fileOf(entry.path().lexically_relative(folder).replace_extension().string());
    // An unreadable file counts as empty text, which has no root and so is broken too. The parsed
    // document is dropped at once.
    if (!parse(path, readResource(path).value_or(""))) throw std::runtime_error("The file " + path + " is broken.");
  }
}

xml_node layoutSource(std::string_view name) {
  static ByText<Document> layouts;
  auto known = layouts.find(name);
  if (known == layouts.end()) {
    known = layouts.emplace(name, std::make_unique<xml_document>()).first;
    Expansion(name).run(*known->second);
    // The run has entered the name even when the file is missing, so find cannot return end.
    // Erasing earlier would destroy nodes that the expansion still reads.
    files.erase(files.find(name));  // few layouts are pieces of others too: those are read again
  }
  // The empty document stays in `layouts`, so later calls for a missing layout throw as well.
  if (!known->second->document_element()) throw std::runtime_error("The file " + fileOf(name) + " is missing.");
  return known->second->document_element();
}

// Has to come before the first layoutSource of that name, whose result is kept.
void addLayoutSource(std::string_view name, std::string_view xml) {
  files.insert_or_assign(std::string(name), parse(std::string(name), xml));
}

xml_node textStyleSource(std::string_view name) { return style("textstyle", name); }

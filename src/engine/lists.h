// What lists are asked for most.
//
//   if (contains(taken, id)) …
//   const auto mail = findIn(MailList, mailId, &MailRecord::MailId);  // a pointer, or nothing
//   return mail ? mail->State : 0;
//   append(awards, mail->AwardList);
//   findOrAdd(stacks, {.Id = id}, &ResourceStack::Id).Count += count;
#pragma once
#include <algorithm>
#include <functional>
#include <memory>
#include <ranges>
#include <type_traits>
#include <vector>

template <class List, class Value, class Key = std::identity>
bool contains(const List& list, const Value& value, Key key = {}) {
  return std::ranges::find(list, value, key) != std::ranges::end(list);
}

template <std::ranges::borrowed_range List, class Is, class Key = std::identity>
auto* findIf(List&& list, Is is, Key key = {}) {
  const auto found = std::ranges::find_if(list, is, key);
  return found == std::ranges::end(list) ? nullptr : std::to_address(found);
}
template <std::ranges::borrowed_range List, class Value, class Key = std::identity>
auto* findIn(List&& list, const Value& value, Key key = {}) {
  const auto found = std::ranges::find(list, value, key);
  return found == std::ranges::end(list) ? nullptr : std::to_address(found);
}

// The one with the key of `fresh`, which is added when there is none.
template <class Element, class Key>
Element& findOrAdd(std::vector<Element>& list, const std::type_identity_t<Element>& fresh, Key Element::*key) {
  if (Element* const found = findIn(list, fresh.*key, key)) return *found;
  return list.emplace_back(fresh);
}

template <class List, class More>
void append(List& list, const More& more) {
  list.insert(list.end(), std::ranges::begin(more), std::ranges::end(more));
}

#pragma once

#include <string>
#include <vector>

#include "rules/SingleGamePlayer.h"

// Tiles as a player would write them: "c123 d55" are the characters 1, 2, 3 and two dots 5; "b" is
// bamboo.

inline std::vector<rules::CardValue> cards(const std::string& text) {
  std::vector<rules::CardValue> list;
  rules::Suit suit = rules::kCharacters;
  for (char letter : text) {
    if (letter == 'c') suit = rules::kCharacters;
    if (letter == 'd') suit = rules::kDots;
    if (letter == 'b') suit = rules::kBamboo;
    if (letter >= '1' && letter <= '9') list.push_back(rules::cardOf(suit, letter - '0'));
  }
  return list;
}

inline rules::CardValue card(const std::string& text) {
  return cards(text).front();
}

inline std::string textOf(rules::CardValue card) {
  return card ? std::string(1, "cdb"[rules::suitOf(card)]) + std::to_string(rules::rankOf(card)) : "none";
}

inline std::string textOf(const std::vector<rules::CardValue>& cards) {
  std::string text;
  for (rules::CardValue card : cards) text += (text.empty() ? "" : " ") + textOf(card);
  return text;
}

inline rules::Hand hand(const std::string& concealed, const std::string& pengs = "",
                        const std::string& kongs = "") {
  rules::Hand hand;
  for (rules::CardValue card : cards(concealed)) hand.handcard.plusCard(card);
  hand.chipenggang = {cards(pengs), cards(kongs)};
  return hand;
}

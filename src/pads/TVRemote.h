#pragma once

#include "pads/TablePad.h"

// The circular pad: a large picture of the remote's arrows and OK, in a ring that empties as time runs out.
// For the last seconds the ring is red.
//
// In a claim, OK wins and down passes. Left takes the peng, and right the kong. Without a peng, up to three
// kongs are on right, up and left.
class TVRemote : public TablePad {
 public:
  TVRemote();

  void play(double seconds) override;
  void stop() override;
  bool hasSuitButtons() const override { return false; }

 private:
  struct Centre;

  ByKey<Offer> offersByKey(const Actions& actions) const override;
  ByKey<Button*> showLook(Look look, const ByKey<Offer>& offers, std::optional<rules::Suit>) override;
  void showPressed(RemotePress& press, PadKey key, Button& button) override;
  void beforeOk() override;

  void showCentre(const Centre* centre);
  void showSide(PadKey key, const char* word);
  void showPreview(PadKey key, const Offer& offer);
  void colourRing(bool isRed);
  void turnHalf(Image& half, double pivotX, double ms, std::function<void()> then);

  DrawingBase* m_control;
  ByKey<Button*> m_keys;
  ByKey<Image*> m_signs;  // the pictures on the keys: the word on OK, and the four arrows
  const Centre* m_centre = nullptr;
  Image *m_leftHalf, *m_rightHalf;
  TimerAnim m_redRingTimer;
};

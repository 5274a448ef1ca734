#pragma once

#include "pads/TablePad.h"

// The circular pad: the remote's own keys, drawn large, in a ring that empties while the time runs. What is
// left of it is red for the last three seconds.
//
// Of a claim, OK wins and down passes; the kongs lie right, up and left, and the peng left.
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
  ByKey<Image*> m_signs;  // on the keys: the centre's word and the four arrows
  const Centre* m_centre = nullptr;
  Image *m_leftHalf, *m_rightHalf;
  TimerAnim m_hurry;
};

#include "table/Operation.h"

#include "wire/TableMessages.h"

Operation Operation::forDraw(const server::GrabCard& draw) {
  Operation offer;
  if (draw.operateValue <= 0) return offer;
  for (const CardValue card : draw.angang)
    if (rules::isCard(card)) offer.gangParam.push_back({card, AN_KONG});
  for (const CardValue card : draw.bugang)
    if (rules::isCard(card)) offer.gangParam.push_back({card, BU_KONG});
  if (operatorValueHasHu(draw.operateValue)) offer.huParam = {draw.lastCard.value_or(0), ZI_MO};
  return offer;
}

Operation Operation::forTile(CardValue card, int operations, OperatType win) {
  Operation offer;
  if (operations <= 0 || !rules::isCard(card)) return offer;
  if (operatorValueHasGang(operations)) offer.gangParam.push_back({card, PUNG_KONG});
  if (operatorValueHasPeng(operations)) offer.pengParam = {card, PUNG};
  if (operatorValueHasHu(operations)) offer.huParam = {card, win};
  return offer;
}

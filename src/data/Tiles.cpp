#include "data/Tiles.h"

#include "rules/HandType.h"

std::string paixingfanshu(int paiType) {
  switch (paiType) {
    case GANG_SHANG_PAO:
      return "杠上炮1番";
    case QIANG_GANG_HU_FAN:
      return "抢杠胡1番";
    case GANG_SHANG_HUA:
      return "杠上花1番";
  }
  for (const rules::HandType& type : rules::kHandTypes)
    if (type.paiType == paiType) return type.name + std::to_string(type.fan) + "番";
  return "";
}

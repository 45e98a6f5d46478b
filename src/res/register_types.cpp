#include "res/register_types.h"

#include "res/act_res.h"
#include "res/attr.h"
#include "res/bitmap_res.h"
#include "res/ezeffect_res.h"
#include "res/gnd_res.h"
#include "res/imf_res.h"
#include "res/models/anim_model_res.h"
#include "res/models/granny_model_res.h"
#include "res/models/model_res.h"
#include "res/models/rma_res.h"
#include "res/palette_res.h"
#include "res/spr_res.h"
#include "res/wave.h"
#include "res/world_res.h"

namespace {

template <class T>
std::unique_ptr<CRes> Make() {
  return std::make_unique<T>();
}

constexpr struct {
  const char* extension;
  const char* folder;
  std::unique_ptr<CRes> (*make)();
} kTypes[] = {
    {"act", "sprite\\", Make<CActRes>},
    {"rma", "model\\", Make<CRmaRes>},
    {"gat", "", Make<C3dAttr>},
    {"bmp", "texture\\", Make<CBitmapRes>},
    {"tga", "texture\\", Make<CBitmapRes>},
    {"jpg", "texture\\", Make<CBitmapRes>},
    {"ebm", "..\\_tmpEmblem\\", Make<CEmblemRes>},
    {"str", "texture\\effect\\", Make<CEZeffectRes>},
    {"gnd", "", Make<CGndRes>},
    {"imf", "imf\\", Make<CImfRes>},
    {"rsm", "model\\", Make<C3dModelRes>},
    {"rsx", "model\\", Make<C3dAnimModelRes>},
    {"gr2", "model\\3dmob\\", Make<C3dGrannyModelRes>},
    {"pal", "palette\\", Make<CPaletteRes>},
    {"spr", "sprite\\", Make<CSprRes>},
    {"wav", "wav\\", Make<CWave>},
    {"rsw", "", Make<C3dWorldRes>},
};

}  // namespace

void RegisterResourceTypes() {
  for (const auto& type : kTypes) {
    CResourceCache::GetInstance().RegisterType(type.extension, type.folder, type.make());
  }
}

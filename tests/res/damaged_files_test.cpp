#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <atomic>
#include <climits>
#include <random>

#include "app/modes/mode.h"
#include "platform/files.h"
#include "render/dc/dc.h"
#include "render/renderer.h"
#include "render/texture_mgr.h"
#include "res/act_res.h"
#include "res/attr.h"
#include "res/ezeffect_res.h"
#include "res/imf_res.h"
#include "res/models/anim_model_res.h"
#include "res/models/granny_model_res.h"
#include "res/spr_res.h"
#include "sample/figures/guild_flag.h"
#include "sample/files.h"
#include "sample/formats/attr_file.h"
#include "sample/formats/effect_file.h"
#include "sample/formats/ground_file.h"
#include "sample/formats/imf_file.h"
#include "sample/formats/model_file.h"
#include "sample/formats/picture_file.h"
#include "sample/formats/sound_writer.h"
#include "sample/formats/sprite_file.h"
#include "shown_boxes.h"
#include "world/ground.h"
#include "world/test_map.h"
#include "world/view.h"

#if defined(__SANITIZE_ADDRESS__)
extern "C" int __sanitizer_install_malloc_and_free_hooks(void (*onMalloc)(const volatile void*, std::size_t),
                                                         void (*onFree)(const volatile void*));
#endif

namespace {

std::atomic<std::size_t> largestBlock = 0;

void WatchBlocks() {
#if defined(__SANITIZE_ADDRESS__)
  __sanitizer_install_malloc_and_free_hooks(
      [](const volatile void*, std::size_t size) { largestBlock = std::max(largestBlock.load(), size); },
      [](const volatile void*) {});
#endif
}

void ChangeBytes(Bytes& file, std::mt19937& random) {
  constexpr std::uint8_t kTelling[] = {0, 1, 0x7F, 0x80, 0xFF};
  for (int changes = 1 + random() % 4; changes > 0; --changes) {
    // Counts and versions lie at the start of most files.
    const std::size_t reach = random() % 2 ? file.size() : std::min<std::size_t>(file.size(), 256);
    const std::size_t at = random() % reach;
    file[at] = random() % 2 ? kTelling[random() % 5] : random();
  }
}

// A small map with one of everything, and a file of each kind beside it.
class DamagedFiles : public MapTest {
 protected:
  void SetUp() override {
    MapTest::SetUp();
    WriteGroundOfZoom(10);
    C3dAttr attr;
    attr.Create(12, 12);
    Put("test.gat", WriteAttr(attr));
    AddModel("hut", {-5, 0, -5}, {5, 10, 5});
    Place("hut", {});
    RswSound& sound = m_file.m_sounds.emplace_back();
    sound.waveFile = "a.wav", sound.width = sound.height = 10, sound.range = 100;
    m_file.m_waterLevel = -5, m_file.m_waveHeight = 1;
    WriteMap();
  }

  void WriteGroundOfZoom(float zoom) {
    GroundFile ground;
    ground.width = ground.height = 6;
    ground.zoom = zoom;
    ground.textures = {"a.bmp"};
    ground.lightmaps.resize(1);
    ground.surfaces = {{{0, 1, 0, 1}, {0, 0, 1, 1}, 0, 0, 0xFFFFFFFF}};
    ground.cells.resize(36, {{}, 0, 0, 0});
    Put("test.gnd", WriteGround(ground));
  }

  static void Put(const std::string& name, const Bytes& data) {
    const std::string path = "data\\" + name;
    platform::MakeFolder(path.substr(0, path.rfind('\\')));
    ASSERT_TRUE(platform::WriteFile(path, data));
  }

  // Small ones: the more of them one change touches.
  static void PutOtherKinds() {
    art::Canvas picture(9, 6, 0xFF204060);
    picture.Set(2, 3, 0);
    SpriteFile sprite = MakeSprite({&picture, 1});
    sprite.trueColor = {picture};
    CActMotion motion;
    motion.layers = {{}, {.x = 3, .scaleX = 2, .angle = 30, .imageType = 1}};
    motion.attachPoints = {{1, 2, 0}};
    Put("sprite\\a.spr", WriteSprite(sprite));
    Put("sprite\\a.act", WriteActions({{{motion}, {motion}}, {"a.wav"}, {}}, sprite));
    Put("palette\\a.pal", WritePalette(sprite.colors));
    Put("imf\\a.imf", WriteImf({{{{1, 2, 3}, {1, 2, 3}}}, {{{0, 2, 3}}}}));
    Put("texture\\a.bmp", WriteBmp(picture, 8));
    Put("texture\\a.tga", WriteTga(picture, 32, true));
    Put("texture\\a.jpg", WriteJpg(picture));
    Put("wav\\a.wav", MakeSoundFile(std::vector(500, 0.5f), 1, 11025, SoundFormat::ImaAdpcm));
    SampleFiles flag;
    art::AddGuildFlag(flag);
    Put("model\\3dmob\\a_1.gr2", flag.archived.at("model\\3dmob\\guildflag90_1.gr2"));
    Put("texture\\effect\\a.str", WriteEffect({{}, {{"a.bmp"}, {{0, 0, {}}, {5, 1, {}}}}}));
    const std::vector<Vec3> corners = {{0, 0, 0}, {1, 0, 0}, {0, 0, 1}};
    const SampleAnimNode node{"body", "", {0}, {corners, corners}, {{{}, {}, {}}}, {{{0, 1, 2}, {0, 1, 2}, 0, 0, 0}}};
    Put("model\\a.rsx", WriteAnimModel({.frameCount = 2, .textures = {"a.bmp"}, .nodes = {node}}));
  }

  void EnterMap() {
    Load([](CWorld& world) {
      CView view;
      view.m_world = &world;
      view.Reset();
      world.Process();
      world.m_ground->AnimateWater();
      view.Update();
      view.Render();
      CRenderer::GetInstance()->ResetDrawLists();
    });
  }

  void DrawSprite() {
    const auto* sprite = cache.Get<CSprRes>("a.spr");
    const auto* actions = cache.Get<CActRes>("a.act");
    if (!sprite || !actions) return;
    CDCBitmap picture(64, 64);
    CMode mode;
    for (int action = 0; action < std::min(actions->GetActionCount(), 8); ++action) {
      const CActMotion& motion = actions->GetMotion(action, 0);
      mode.DrawSprite(100, 100, *actions, *sprite, action, 0, 1, 0, Argb(0xFFFFFFFF));
      picture.DrawActSprite(32, 32, *sprite, motion, sprite->m_palette.data());
      picture.DrawActTextured({0, 0, 64, 64}, *sprite, motion, 32, 32, 1);
    }
    CRenderer::GetInstance()->ResetDrawLists();
  }

  static void Pose(C3dGrannyModelRes& model) {
    const auto instance = model.Instantiate();
    std::vector<GrannyVertex> vertices(0x10000);
    model.m_deformBuffer = vertices;
    const platform::WorldPose* pose = instance ? model.UpdatePose(0.5f, *instance) : nullptr;
    for (int mesh = 0; mesh < model.GetMeshCount(); ++mesh) model.GetMeshData(mesh, pose);
  }

  static void Light(C3dAnimModelRes& model) {
    for (const auto& node : model.m_nodes) {
      for (int frame = 0; frame < model.m_frameCount; ++frame) node->CalcColors({}, frame, {0, 1, 0}, {}, {}, 2, 255);
    }
  }

  // As the client does.
  void Use(const std::string& name, CRes& resource) {
    if (name.starts_with("test.") || name.ends_with(".rsm")) EnterMap();
    if (name.starts_with("sprite")) DrawSprite();
    if (name.starts_with("texture\\a.")) CTextureMgr::GetInstance().GetTexture(name);
    if (name.ends_with(".gr2")) Pose(static_cast<C3dGrannyModelRes&>(resource));
    if (name.ends_with(".rsx")) Light(static_cast<C3dAnimModelRes&>(resource));
    if (name.ends_with(".imf")) static_cast<CImfRes&>(resource).GetLayerAt(0, 0, 0);
    if (name.ends_with(".str")) {
      for (AniClipLayer& layer : static_cast<CEZeffectRes&>(resource).m_layers) layer.GetTexture(0);
    }
  }

  bool LoadAndUse(const std::string& name, const Bytes& data) {
    Put(name, data);
    CRes* resource = cache.GetRes(name);
    if (resource) Use(name, *resource);
    cache.UnloadAll();
    CTextureMgr::GetInstance().Clear();
    return resource != nullptr;
  }

  CResourceCache& cache = CResourceCache::GetInstance();
};

}  // namespace

// No crash, no hang, no memory out of proportion. DAMAGE_ROUNDS lets it search for longer.
TEST_F(DamagedFiles, AreRefusedOrCanBeUsed) {
  const char* longer = std::getenv("DAMAGE_ROUNDS");
  const int rounds = longer ? std::atoi(longer) : 60;
  constexpr std::size_t kSaneBlock = 64 << 20;
  constexpr struct {
    const char* name;
    bool mayEndEarly;  // sounds and photographs play as far as they go
  } kKinds[] = {
      {"test.rsw", false},       {"test.gnd", false},       {"test.gat", false},
      {"model\\hut.rsm", false}, {"model\\a.rsx", false},   {"model\\3dmob\\a_1.gr2", false},
      {"sprite\\a.spr", false},  {"sprite\\a.act", false},  {"palette\\a.pal", false},
      {"imf\\a.imf", false},     {"texture\\a.bmp", false}, {"texture\\a.tga", false},
      {"texture\\a.jpg", true},  {"wav\\a.wav", true},      {"texture\\effect\\a.str", false},
  };

  PutOtherKinds();
  WatchBlocks();
  for (const auto& [name, mayEndEarly] : kKinds) {
    const Bytes whole = platform::ReadFile(std::string("data\\") + name).value();
    ASSERT_TRUE(LoadAndUse(name, whole)) << name;
    std::mt19937 random(7);
    int usedCount = 0;
    for (int round = 0; round < rounds; ++round) {
      SCOPED_TRACE(testing::Message() << name << ", round " << round);
      g_sprHalfWidth = round % 4 == 1;
      g_sprHalfHeight = round % 2 == 1;
      const bool isCut = round % 3 == 0;
      Bytes damaged = whole;
      if (isCut) {
        damaged.resize(random() % whole.size());
      } else {
        ChangeBytes(damaged, random);
      }
      largestBlock = 0;
      const bool isLoaded = LoadAndUse(name, damaged);
      usedCount += isLoaded;
      EXPECT_FALSE(isLoaded && isCut && !mayEndEarly) << damaged.size() << " of " << whole.size() << " bytes";
      ASSERT_LE(largestBlock, kSaneBlock);
    }
    EXPECT_GT(usedCount, 0) << name;
    Put(name, whole);
  }
}

TEST_F(DamagedFiles, AModelIsNotItsOwnTexture) {
  SampleModel model;
  model.textures = {"hut.rsm"};
  model.nodes.emplace_back().textures = {0};
  EXPECT_TRUE(LoadAndUse("model\\hut.rsm", WriteModel(model)));
}

TEST_F(DamagedFiles, TheLargestNumbersOfAMapOverflowNothing) {
  m_file.m_sounds[0].width = -1;
  m_file.m_sounds[0].height = INT_MIN;
  m_file.m_waterAnimSpeed = 2054488067;
  m_file.m_wavePitch = 3e9f;
  WriteMap();
  EXPECT_EQ(cache.Get<C3dWorldRes>("test.rsw")->m_sounds.at(0).height, -(1 << 20));
  EnterMap();
}

TEST_F(DamagedFiles, AVastGroundHasNoMoreCellsToPickFrom) {
  WriteGroundOfZoom(100000);
  m_file.m_quadTree.resize(RswTreeNode::kCount);
  WriteMap();
  EXPECT_TRUE(Load([](CWorld& world) {
    const CellRect& cells = world.m_quadRoot.m_attrRect;
    EXPECT_EQ((std::array{cells.x0, cells.z0, cells.x1, cells.z1}), (std::array{0, 0, 11, 11}));
  }));
}

TEST_F(DamagedFiles, AreToldOnce) {
  const ShownBoxes boxes;
  Put("sprite\\bad.spr", {'S', 'P', 9, 9});
  for (int frame = 0; frame < 3; ++frame) EXPECT_FALSE(cache.GetRes("bad.spr") || cache.GetRes("none.act"));
  EXPECT_EQ(boxes.Texts(), "Unsupported Version. Content may be corrupted|Cannot find File : sprite\\none.act|");
}

#include <gtest/gtest.h>

#include "sample/village/village_models.h"

TEST(SampleModels, ShowNothingBeyondTheEdgesOfTheirTextures) {
  std::vector<SampleModel> models = {MakeWindmill(),   MakeWell(),       MakeLamp(false), MakeFencePanel(),
                                     MakeFootbridge(), MakeBroadTree(0), MakeConifer(),   MakeTuft(0),
                                     MakeRock(),       MakeGate(),       MakeTrap()};
  for (const village::House& house : village::Village().houses) models.push_back(MakeHouse(house, 0));
  for (const SampleModel& model : models) {
    for (const SampleNode& node : model.nodes) {
      // There the client repeats the last row of pixels.
      for (const TexVertex& corner : node.texVertices) {
        ASSERT_TRUE(corner.u > -0.001f && corner.u < 1.001f && corner.v > -0.001f && corner.v < 1.001f) << node.name;
      }
    }
  }
}

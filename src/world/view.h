#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "base/math3d.h"

class CQuadTreeNode;
class CSkyBox;
class CWorld;

// What the camera sees: six planes that look inwards.
class CViewFrustum {
 public:
  enum Test { kOutside, kInside, kCrossing };

  void Build(const Matrix& view);
  void CollectLeaves(const CQuadTreeNode& root);
  Test TestBox(const OrientedBox& box) const;
  bool Contains(const Vec3& point) const { return TestBox({{}, point, {}}) != kOutside; }  // the client doesn't use it

  std::vector<CQuadTreeNode*> m_inside, m_crossing;
  struct Plane {
    Vec3 normal;
    float d = 0;
  } m_planes[6];

 private:
  void CollectChildren(const CQuadTreeNode& node, int depth, bool isInside);
};

// The camera. What is set eases there.
class CView {
 public:
  CView();
  virtual ~CView();
  virtual void Reset();
  virtual void Render();
  virtual void Update();

  void AddLongitude(float degrees) { m_destLongitude += degrees; }
  void AddLatitude(float degrees) { m_destLatitude += degrees; }
  void AddDistance(float units) { m_destDistance += units; }
  Vec3 GetViewDir() const;
  void StartShake(int isActive, int duration, float target, float distance, float latitude);
  void SetShakeAmplitudes(float target, float distance, float latitude);

  float m_shakeAmp[3] = {};  // target, distance, latitude
  int m_shakeActive = 0;
  std::uint32_t m_shakeStart = 0;
  int m_shakeDuration = 0;
  Vec3 m_at, m_destAt;
  float m_latitude = 0, m_longitude = 0, m_distance = 0;
  float m_destLatitude = 0, m_destLongitude = 0, m_destDistance = 0;
  Vec3 m_eye, m_up;
  Matrix m_viewMatrix, m_invViewMatrix;
  CViewFrustum m_frustum;
  CWorld* m_world = nullptr;
  std::unique_ptr<CSkyBox> m_sky;  // no map of today has one

 private:
  void Ease();
  void UpdateSpriteScales() const;
  void Shake();
  void PlaceEye();
  void RenderLeaf(CQuadTreeNode& leaf, bool isCrossing);
  void RenderCellMarks();

  bool m_isDrawnSinceShake = false, m_isShakeNew = false;
  float m_shakeSwing[3] = {};  // the running amplitudes; their signs change with each step
};

// Marks on the ground, set by the game mode: the cell under the cursor and where the player walks to.
struct CellMarks {
  int cursorX = 0, cursorY = 0;
  std::uint32_t cursorColor = 0;
  int isCursorHidden = 1;
};
inline CellMarks g_cellMarks;

inline int g_isFixedCamera = 0;  // the camera doesn't ease towards the player

#pragma once

// The base for a manager of a service's own windows.
class CCustomUIManager {
 public:
  virtual ~CCustomUIManager() = default;
};

#pragma once

// The base for a manager of a service's own windows. The client doesn't use it.
class CCustomUIManager {
 public:
  virtual ~CCustomUIManager() = default;
};

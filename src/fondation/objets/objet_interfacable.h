#pragma once

// Root of what is handed from one room to another without its type: known by name, by interface, or created by name.
// dynamic_cast finds out what it can do.
class TObjetInterfacable {
 public:
  virtual ~TObjetInterfacable() = default;
};

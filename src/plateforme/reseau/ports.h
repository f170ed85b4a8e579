#pragma once

#include <cstdint>
#include <optional>
#include <string>

enum class Protocole { Udp, Tcp };

// The port that the system knows under this service name ("http").
std::optional<std::uint16_t> PortDuService(const std::string& nom, Protocole protocole);

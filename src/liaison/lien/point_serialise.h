// Only the product's other programs use it.
#pragma once

#include "fondation/serialisation/formatter.h"
#include "plateforme/reseau/point_terminal.h"

// An end point in a stream: the four numbers of its address, then its port, the high byte first.

inline void SerialiserTout(const TIPEndPoint& point, IFormatter& formatter) {
  formatter.Write(static_cast<Integer>(__builtin_bswap32(point.Address.EnNombre())));
  formatter.Write(__builtin_bswap16(point.Port));
}

inline void DeserialiserTout(TIPEndPoint& point, Lecteur& lecteur) {
  point.Address = TIPAddress(__builtin_bswap32(lecteur.Read<Cardinal>()));
  point.Port = __builtin_bswap16(lecteur.Read<std::uint16_t>());
}

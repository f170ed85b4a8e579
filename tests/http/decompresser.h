#pragma once

#include <gtest/gtest.h>
#include <zlib.h>

#include "plateforme/types.h"

inline Octets DecompresserCorps(const Octets& deflate, std::size_t taille) {
  Octets octets(taille + 1, '\0');
  z_stream flux{};
  inflateInit2(&flux, -15);
  flux.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(deflate.data()));
  flux.avail_in = static_cast<uInt>(deflate.size());
  flux.next_out = reinterpret_cast<Bytef*>(octets.data());
  flux.avail_out = static_cast<uInt>(octets.size());
  EXPECT_EQ(inflate(&flux, Z_FINISH), Z_STREAM_END);
  inflateEnd(&flux);
  octets.resize(flux.total_out);
  return octets;
}

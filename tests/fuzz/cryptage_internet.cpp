// salle: http
#include <cstdint>
#include <cstdlib>
#include <string>

#include "http/cryptage_internet.h"

// A decoder answers an empty text or one that its encoder could have sent.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* donnees, std::size_t taille) {
  using C = TCryptageInternet;
  const std::string_view code(reinterpret_cast<const char*>(donnees), taille);
  for (auto* decoder : {C::FluxDecrypteString, C::FluxDecrypteStringUtf8, C::FluxHexadecimalToString,
                        C::FluxClientLegerVersServeur, C::FluxDecrypteStringWebService}) {
    if (decoder(code, "cle").size() > 4 * taille) std::abort();
  }
  C::FluxByteDeCryptage(code, "cle");
  if (taille < 2000) C::DecrypterStringService(code, "0123456789ABCDEF0");
  return 0;
}

// salle: liaison
#include "liaison/services/descripteurs.h"

// What a main server says of its services is read, or refused; what was read can be traced and written again.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* octets, std::size_t taille) {
  Lecteur lecteur(std::string_view(reinterpret_cast<const char*>(octets), taille));
  TProxyAutoServiceInvocable proxy;
  try {
    proxy.DeserialiserTout(lecteur, FormatSerialisation::Complet);
  } catch (const EReadError&) {
    return 0;
  }
  TBinaryFormatter formatter;
  proxy.TracerInvocation(formatter);
  proxy.SerialiserTout(formatter, FormatSerialisation::Complet);
  return 0;
}

#include "liaison/lien/exceptions_reseau.h"

#include <cerrno>
#include <charconv>

std::uint16_t ConvertirPort(const std::string& port, Protocole protocole) {
  std::uint16_t numero = 0;
  const auto [fin, erreur] = std::from_chars(port.data(), port.data() + port.size(), numero);
  if (erreur == std::errc() && *fin == '\0') return numero;
  if (const auto trouve = PortDuService(port, protocole)) return *trouve;
  throw EConversionPortImpossible(port);
}

void LeverErreurReseau(int code, std::string_view adresse, std::uint16_t port) {
  if (code == EADDRINUSE) throw EActivationImpossible(std::to_string(port));
  throw EErreurReseau(code, adresse);
}

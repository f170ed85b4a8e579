/*
 * Turns the text of a port into its number, and the errno of a failed opening into an exception.
 */
#include "liaison/lien/exceptions_reseau.h"

#include <cerrno>

#include "plateforme/textes.h"

std::uint16_t ConvertirPort(const std::string& port, Protocole protocole) {
  if (const auto numero = EnNombre<std::uint16_t>(port)) return *numero;
  if (const auto trouve = PortDuService(port, protocole)) return *trouve;
  throw EConversionPortImpossible(port);
}

void LeverErreurReseau(int code, std::string_view adresse, std::uint16_t port) {
  // A port already taken has its own message, which names the port instead of the address.
  if (code == EADDRINUSE) throw EActivationImpossible(std::to_string(port));
  throw EErreurReseau(code, adresse);
}

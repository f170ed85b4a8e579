/*
 * Defines the messages and exceptions for network failures, and the functions that throw them.
 * Each exception builds its whole message when constructed, so a caller can catch EExceptionReseau
 * and show what() without knowing the precise cause.
 */
#pragma once

#include <stdexcept>

#include "application/langues/traductions.h"
#include "plateforme/erreurs_systeme.h"
#include "plateforme/reseau/ports.h"

inline constexpr Texte RS_ErreurConversionPortTcp{"Type_CommIp_RS_ErreurConversionPortTcp",
                                                  "Impossible d'activer l'application sur le port '%s'. Vérifier votre "
                                                  "configuration réseau ou essayer avec le n° de port correspondant."};
inline constexpr Texte RS_ErreurActivationTcp{"Type_CommIp_RS_ErreurActivationTcp",
                                              "Impossible d'activer l'application sur le port '%s'. Vérifier qu'il "
                                              "n'est pas déjà utilisé par une autre application."};
// The first %s takes the reason with its code, the second the address; a translation has to keep
// both.
inline constexpr Texte RS_ErreurReseauFormat{"Type_CommIp_RS_ErreurReseauFormat",
                                             "Une erreur réseau est survenue (\"%s\" sur le socket \"%s\")."};

// None of the exceptions below uses this text.
inline constexpr Texte RS_AdresseInvalide{"QoIPAddress_RS_QoIPAddress_TryParse",
                                          "la chaîne %s n'est pas une adresse valide"};

// The common base: catching it covers a bad port, a port in use and the other socket errors.
struct EExceptionReseau : std::runtime_error {
  using std::runtime_error::runtime_error;
};
struct EConversionPortImpossible : EExceptionReseau {
  explicit EConversionPortImpossible(std::string_view port) : EExceptionReseau(RS_ErreurConversionPortTcp(port)) {}
};
struct EActivationImpossible : EExceptionReseau {
  explicit EActivationImpossible(std::string_view port) : EExceptionReseau(RS_ErreurActivationTcp(port)) {}
};
// The code follows the system's reason in brackets, so errno 13 ends the reason with "(13)".
struct EErreurReseau : EExceptionReseau {
  EErreurReseau(int code, std::string_view adresse)
      : EExceptionReseau(RS_ErreurReseauFormat(
            RaisonSysteme({code, std::generic_category()}) + " (" + std::to_string(code) + ")", adresse)),
        FCodeErreur(code) {}
  // Kept as a number, so that a caller can test the cause without reading the message.
  int FCodeErreur;
};

// A number, or the name of a service. Throws EConversionPortImpossible.
std::uint16_t ConvertirPort(const std::string& port, Protocole protocole);
// For a socket that could not be opened there; `code` is errno.
[[noreturn]] void LeverErreurReseau(int code, std::string_view adresse, std::uint16_t port);

#pragma once

#include <cstdint>
#include <initializer_list>
#include <optional>
#include <string_view>

#include "plateforme/fichiers/fichiers.h"
#include "plateforme/reseau/adresses.h"

// TCP sockets that never block. Together with Boucle::Surveiller.

// Port 0 lets the system choose one. Throws std::system_error when the port is taken.
Descripteur EcouterTcp(TIPAddress adresse, std::uint16_t port, int file);
std::uint16_t PortLocal(const Descripteur& prise);

struct ClientTcp {
  Descripteur prise;
  TIPAddress adresse;
};
// Nothing when no client waits. Throws std::system_error when the system has no more descriptors or memory.
std::optional<ClientTcp> AccepterTcp(const Descripteur& ecoute);

// Waits for the connection. Throws std::system_error when nobody listens there.
Descripteur ConnecterTcp(TIPAddress adresse, std::uint16_t port);

// Each answers the number of bytes that passed: 0 when the socket is not ready, kPriseFermee when the peer is gone.
constexpr std::ptrdiff_t kPriseFermee = -1;
std::ptrdiff_t Recevoir(const Descripteur& prise, char* tampon, std::size_t taille);
enum class SuiteEnvoi { Aucune, Proche };  // with more to come at once, the system waits to fill its packet
std::ptrdiff_t Envoyer(const Descripteur& prise, std::string_view debut, std::string_view fin = {},
                       SuiteEnvoi suite = SuiteEnvoi::Aucune);
std::ptrdiff_t EnvoyerFichier(const Descripteur& prise, const Descripteur& fichier, std::uint64_t position,
                              std::size_t taille);

// Tells the peer that nothing more comes; it can still be read from.
void FinirEnvoi(const Descripteur& prise);

// Lets the program open as many descriptors as the system allows it: each client takes one.
void AutoriserDescripteurs();

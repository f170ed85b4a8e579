#include "plateforme/atelier.h"

#include <gtest/gtest.h>

#include <map>
#include <stdexcept>
#include <string>

namespace {

TEST(Atelier, WorksRunInOrderElsewhereAndTheirErrorsComeBack) {
  Boucle boucle;
  Atelier atelier(boucle);
  const auto ici = std::this_thread::get_id();
  std::string ordre;
  const auto suite = [&](const std::exception_ptr& erreur) {
    EXPECT_EQ(std::this_thread::get_id(), ici);
    ordre += erreur ? 'e' : 's';
    if (ordre.size() == 3) boucle.Terminer();
  };
  atelier.Confier([&] { EXPECT_NE(std::this_thread::get_id(), ici); }, suite);
  atelier.Confier([] { throw std::runtime_error("disque plein"); }, suite);
  atelier.Confier([] {}, suite);
  boucle.Executer();
  EXPECT_EQ(ordre, "ses");
}

// A letter for who asks, a digit for what he wants; "!" when he does not wait for it. "0" cannot be made.
TEST(Atelier, WhoeverAsksHasTurnsAndWaitsWithAllWhoWantTheSame) {
  const struct {
    std::string demandes, travaux, servis;
  } cas[] = {
      {"a1 a2 a3 b4 b5 c6", "146253", "a1 b4 c6 a2 b5 a3 "},
      {"a1 a2 a3 a4 b4", "1423", "a1 b4 a4 a2 a3 "},
      {"a1 b1 a2 c1", "12", "a1 b1 c1 a2 "},
      {"a1 a2 a3 a4 a3 b5", "15324", "a1 b5 a3 a3 a2 a4 "},
      {"a1 b2! c3! c4 b3", "134", "a1 b3 c4 "},
      {"a1! b1 b2!", "1", "b1 "},
      {"a1 b0 c0 b2", "102", "a1 b0? c0? b2 "},
  };
  for (const auto& [demandes, travaux, servis] : cas) {
    Boucle boucle;
    Atelier atelier(boucle);
    std::map<char, std::shared_ptr<const void>> noms;
    const auto nom = [&](char c) { return noms.try_emplace(c, std::make_shared<char>(c)).first->second; };
    std::string faits, retenus, entendus;
    std::vector<Atelier::Attente> enAttente;
    for (std::size_t i = 0; i < demandes.size(); i += 3) {
      const char qui = demandes[i], quoi = demandes[i + 1];
      auto attente = atelier.Demander(nom(qui),
                                      {[&faits, quoi] {
                                         faits += quoi;
                                         if (quoi == '0') throw std::runtime_error("disque plein");
                                       },
                                       [&retenus, quoi] { retenus += quoi; }, nom(quoi)},
                                      [&entendus, qui, quoi](const std::exception_ptr& erreur) {
                                        entendus += {qui, quoi};
                                        entendus += erreur ? "? " : " ";
                                      });
      const bool attend = demandes.substr(i + 2, 1) != "!";
      if (attend) enAttente.push_back(std::move(attente));
      if (!attend) ++i;
    }
    boucle.AttendreQue([&] { return entendus.size() >= servis.size(); });
    EXPECT_EQ(entendus, servis) << demandes;
    std::string attendus = travaux;
    EXPECT_EQ(faits, attendus) << demandes;
    std::erase(attendus, '0');
    EXPECT_EQ(retenus, attendus) << demandes;
  }
}

}  // namespace

// Students open their space, choose their class in the list, turn the weeks, and leave their place to the next one.
#include "bancs/journee/navigateur.h"
#include "bancs/journee/troupe.h"
#include "bancs/publication/visiteur.h"

namespace {

class Etudiant {
 public:
  explicit Etudiant(Journee& journee) : FJournee(journee) {}

  void Agir() {
    if (FSemaines == 0 || FNavigateur->EstPerime()) return Arriver();
    --FSemaines;
    Consulter("a week", [this] {
      ExigerDans(FNavigateur->Appeler("FonctionEmploiDuTemps", ParametresSemaine(FClasse, 3 + Tirer(34))),
                 "<ListeCours");
    });
  }

 private:
  void Arriver() {
    FSemaines = 0;
    Navigateur& navigateur = FNavigateur.emplace(FJournee);
    Consulter("the page of the space", [&] { ExigerDans(navigateur.Page("/etudiant"), "<script"); });
    Consulter("the first answer", [&] { navigateur.Ouvrir(HttpEspace_Etudiants); });
    FClasse = TirerParmi(FJournee.Qui.Classes);
    Consulter("the list of classes", [&] {
      const std::string toutes = ParametresListe(RessourceInternetDiplomes, "*");
      ExigerDans(navigateur.Appeler("FonctionRenvoyerListeDeRessource", toutes), FClasse);
    });
    FSemaines = 1 + Tirer(30);
  }

  void Consulter(std::string_view sorte, const std::function<void()>& demander) {
    const int epoque = FJournee.Machines.Epoque();
    demander();
    ++FJournee.Lectures;
    if (FJournee.Machines.SansRechargeDepuis(epoque)) FJournee.Pages.Noter({sorte, FNavigateur->Secondes()});
  }

  Journee& FJournee;
  std::optional<Navigateur> FNavigateur;
  std::string FClasse;
  Cardinal FSemaines = 0;  // that he will still look at
};

}  // namespace

void EngagerEtudiants(Troupe& troupe) { troupe.Engager<Etudiant>("a student", 2, 80); }

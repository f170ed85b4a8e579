// The program that tests/serveur/documents_coupes/lancer kills.
//
//   documents_coupes creer BASE DOCUMENTS  some teachers, with that many documents each
//   documents_coupes changer BASE SEED     changes documents in every way, and tells how they stand after each change
//   documents_coupes lire BASE             starts, reads each document, and tells how they stand
#include <fmt/ranges.h>

#include <iostream>
#include <random>
#include <set>

#include "application/information_application.h"
#include "moteur/fichiers/formats.h"
#include "plateforme/chiffres.h"
#include "regles/web/genre_saisie.h"
#include "serveur/saisies/saisie.h"
#include "serveur/serveur_principal.h"
#include "services/interfaces/administration/saisies_net.h"
#include "services/interfaces/fichiers/contenu_fichier.h"
#include "services/interfaces/fichiers/document_joint.h"
#include "services/interfaces/ressources/ressource.h"
#include "services/resultats.h"
#include "tests/serveurhttp/saisies/documents_de_saisie.h"

namespace fs = std::filesystem;

namespace {

struct JournalSurErreur : IJournalEvenements {
  void AjoutCategorie(std::string_view, TCategorie) override {}
  void AjoutEvenement(std::string_view, std::string_view, std::string_view description, std::string_view details,
                      Cardinal) override {
    std::cerr << description << " (" << details << ")\n";
  }
};

// Seen in the trace of system calls: the program is killed in between.
void Marquer() { std::ignore = fs::exists("/marque-de-la-trace"); }

class Etablissement {
 public:
  explicit Etablissement(const fs::path& fichier) : FServeur(FBoucle, FJournal, fichier) {}

  void Remplir(int documents) {
    FServeur.Lien.Traiter([&] {
      for (const char* nom : {"Arnaud", "Benali", "Costa", "Durand"}) {
        Cardinal professeur = 0;
        Reussir(Acceder<IServiceRessource>(FBase).CreerRessource(TypeGenreRessource::Professeur, "", nom, "", 0, true,
                                                                 0, false, 0, professeur));
        for (int i = 0; i < documents; ++i) Creer(professeur);
      }
    });
  }

  void Changer(unsigned graine) {
    FHasard.seed(graine);
    std::vector<std::function<void(Cardinal document, Cardinal professeur)>> changements = {
        [&](Cardinal, Cardinal professeur) { Creer(professeur); },
        [&](Cardinal document, Cardinal) { Reussir(FDocuments.ModifierDocumentJoint(document, "", Contenu())); },
        [&](Cardinal document, Cardinal) { Reussir(FDocuments.ModifierNom(document, Nom())); },
        [&](Cardinal document, Cardinal) { Reussir(FDocuments.SupprimerTableau({document}, kAnnulerSiErreur)); },
        [&](Cardinal, Cardinal professeur) { Saisir(professeur); },
        [&](Cardinal, Cardinal professeur) { Reussir(Acceder<IServiceRessource>(FBase).Supprimer(professeur)); }};
    std::ranges::shuffle(changements, FHasard);
    std::cout << Etat() << std::endl;
    Marquer();
    for (const auto& changement : changements) {
      const TCardinalDynArray documents = FBase.DocumentJoint.NumerosArticles();
      const Cardinal document = documents.at(FHasard() % documents.size());
      FServeur.Lien.Traiter([&] { changement(document, FBase.DocumentJoint.Get(document).NumeroProfesseur); });
      std::cout << Etat() << std::endl;
    }
    Marquer();
  }

  // As the articles tell it.
  std::string Etat() const {
    std::set<std::string> fichiers;
    for (const Cardinal numero : FBase.FichierExterne.Numeros()) {
      const TypeFichierExterne& fichier = FBase.FichierExterne.Get(numero);
      fichiers.insert(fmt::format("{} {} {}\n", fichier.Genre, fichier.CheminRelatif, fichier.Checksum));
    }
    return Md5().Ajouter(fmt::format("{}", fmt::join(fichiers, ""))).EnHexa();
  }

  // Whether the folder of the base has these files and nothing else, but for a copy of a base whose last command was
  // cut short. Throws for one that is not as its article tells.
  bool EstEnOrdre(const fs::path& fichier) const {
    std::set<fs::path> attendus, trouves;
    for (const Cardinal numero : FBase.FichierExterne.Numeros()) {
      FBase.FichierExterne.GetStream(numero);
      attendus.insert(FBase.FichierExterne.CheminComplet(numero));
    }
    for (const auto& entree : fs::recursive_directory_iterator(fichier.parent_path())) {
      const std::string nom = entree.path().filename();
      const bool deLaBase = nom.starts_with(fichier.stem().native() + '.') || nom.ends_with(".lock");
      if (!entree.is_directory() && !deLaBase) trouves.insert(entree.path());
    }
    for (const fs::path& trouve : trouves) {
      if (!attendus.contains(trouve)) std::cerr << "left behind: " << trouve << '\n';
    }
    return trouves == attendus;
  }

 private:
  std::string Nom() { return fmt::format("{}.pdf", ++FNoms + FHasard() % 1000 * 1000); }
  // Some are equal to others, and some were prepared.
  std::shared_ptr<TFluxSerialisable> Contenu() {
    const Octets contenu(5000, static_cast<char>('a' + FHasard() % 20));
    if (FHasard() % 2 == 0) return std::make_shared<TFluxSerialisable>(contenu);
    return std::make_shared<TFluxPrepare>(contenu,
                                          FBase.FichierExterne.GetRepertoireRacinePourGenre(GenreDocumentJoint));
  }
  void Creer(Cardinal professeur) {
    Cardinal document = 0;
    Reussir(FDocuments.Creer(professeur, Nom(), "", Contenu(), 0, document));
  }
  // In one entry: two new documents, a third takes the name that a second gives up, one is replaced, one deleted.
  void Saisir(Cardinal professeur) {
    const TCardinalDynArray siens = FBase.DocumentJoint.NumerosArticlesDeProfesseurNumero(professeur);
    const auto document = [&](std::string_view attributs, std::size_t rang) {
      return Balise("DocumentJoint", std::string(attributs) + N(FBase.DocumentJoint, siens.at(rang)));
    };
    const std::string ancienNom =
        FBase.FichierExterne.NomFichier(FBase.DocumentJoint.Get(siens.at(0)).NumeroFichierExterne);
    const auto fichiers = std::make_shared<TDictionnaireFlux>();
    for (const char* nom : {"1", "2", "3"}) fichiers->Ajouter(nom, Contenu());
    const std::string documents = Balise("DocumentJoint", R"(E="1" N="4000000001" L="n1" I="1")") +
                                  Balise("DocumentJoint", R"(E="1" N="4000000002" L="n2" I="2")") +
                                  document(fmt::format(R"(E="2" L="{}")", Nom()), 0) +
                                  document(fmt::format(R"(E="2" L="{}")", ancienNom), 1) +
                                  document(R"(E="2" I="3")", 2) + document(R"(E="3")", 3);
    Reussir(Acceder<IServiceRirazOve>(FBase).TraiterSaisiesNet(
        Balise("P", "",
               Nombre(kVariableGenreSaisie, GS_Programme) + Balise("Professeur", N(FBase.Ressource, professeur)) +
                   Balise("ListeDocumentJoints", "", documents)),
        fichiers));
  }

  Boucle FBoucle;
  JournalSurErreur FJournal;
  ServeurPrincipal FServeur;
  TBaseXiCX& FBase = FServeur.Base;
  IServiceDocumentJoint& FDocuments = Acceder<IServiceDocumentJoint>(FBase);
  std::mt19937 FHasard;
  int FNoms = 0;
};

}  // namespace

int main(int, char** arguments) try {
  const std::string action = arguments[1];
  const fs::path fichier = arguments[2];
  DeclarerClassesServices();
  if (action == "creer") {
    TBaseXiCX neuve(0);
    TNetBaseCX(neuve,
               {.VersionEcriture = GetInformationApplicationCX().Version, .Formats = &ListeNetFormatterClassCX()})
        .CreerBaseAvecFichiers(fichier);
  }
  Etablissement etablissement(fichier);
  if (action == "creer") etablissement.Remplir(std::atoi(arguments[3]));
  if (action == "changer") etablissement.Changer(static_cast<unsigned>(std::atoi(arguments[3])));
  if (action != "lire") return 0;
  std::cout << etablissement.Etat() << std::endl;
  return etablissement.EstEnOrdre(fichier) ? 0 : 1;
} catch (const std::exception& erreur) {
  std::cerr << TexteComplet(erreur) << '\n';
  return 1;
}

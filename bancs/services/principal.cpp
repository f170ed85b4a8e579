#include <fmt/format.h>

#include <cstdlib>
#include <random>

#include "application/information_application.h"
#include "ecole.h"
#include "mesures.h"
#include "services/interfaces/administration/tests.h"

bool Juger(std::string_view titre, double microsecondes, double etalon, double cible) {
  const double rapport = microsecondes / etalon;
  const bool manquee = cible != 0 && rapport > cible;
  fmt::print("  {:<48}{:>11.2f} us{:>11.2f} us{:>7.2f}{}\n", titre, microsecondes, etalon, rapport,
             cible == 0 ? "" : fmt::format("   target {:.2f}{}", cible, manquee ? "   MISSED" : ""));
  return !manquee;
}

void Reussir(const IResultat& resultat) {
  if (resultat && resultat->GetEstUneErreur()) DeclencherException(resultat);
}

EcoleServie::EcoleServie(const std::filesystem::path& fichier, bool grande)
    : Comptes(fichier.string() + ".profils", "Ecole"),
      Net(Base, {.VersionEcriture = GetInformationApplicationCX().Version, .Formats = &ListeNetFormatterClassCX()}) {
  Ecole({.Grande = grande, .PremiereDate = EncoderDate({2011, 9, 5})}, fichier).Ecrire();
  Base.RelierAutreBase(&Utilisateur.BaseUtilisateurs());
  Base.CopieUtilisateur.SetUtilisateurConnecte([this] { return Utilisateur.GetNumero(); });
  Base.FichierExterne.SetInstanciateurConfiguration(ConfigurationFichierExterneCX);
  for (int tour = 0; tour < 3; ++tour) {
    Net.FermerBase();
    Chargement = std::min(Chargement, Microsecondes([&] { Reussir(Net.LireBaseDepuisFichiers(fichier)); }));
  }
  InstallerServicesLocaux(Net, Utilisateur);
  Net.ControleBase().SetSauverModifications(false);  // the commands are made all the same
}

TCardinalDynArray EcoleServie::CoursOrdinaires(std::size_t nombre) const {
  TCardinalDynArray numeros = Base.Cours.NumerosArticles();
  std::erase_if(numeros, [&](Cardinal numero) {
    const TypeCours& cours = Base.Cours.Get(numero);
    return cours.ParenteCours != TypeParenteCours::CoursSimple || cours.Etat != TypeEtatCours::Pose ||
           cours.Protection != TypeProtectionAcces::AccesLibre || cours.DomaineCours.NombreSemaines() < 4;
  });
  if (numeros.size() < nombre) throw std::runtime_error(fmt::format("only {} ordinary courses", numeros.size()));
  std::ranges::shuffle(numeros, std::mt19937(1));
  numeros.resize(nombre);
  return numeros;
}

namespace {

// The first one after the loading, which has indexes to sort.
bool MesurerVerification(std::string_view titre, EcoleServie& ecole) {
  TCardinalDynArray repares;
  bool anomalies = false;
  const double duree = Microsecondes([&] {
    Reussir(Acceder<IServiceTests>(ecole.Base).VerifierBase(TypeGenreVerification::AvecExtraction, repares, anomalies));
  });
  if (anomalies) fmt::print("  {} is found inconsistent   MISSED\n", titre);
  return Juger(titre, duree, ecole.Chargement, 10) && !anomalies;
}

// No week is locked, no room is protected, and every course may be split.
void OuvrirLesCours(TBaseXiCX& base) {
  base.ParametresTemps.Modifier([](TypeParametresTemps& temps) { temps.DomaineVerrouillage = {}; });
  for (const Cardinal salle : base.Ressource.Filtrer(&TypeRessource::Protection, TypeProtectionAcces::AccesProtege)) {
    base.Ressource.Modifier(salle, [](TypeRessource& r) { r.Protection = TypeProtectionAcces::AccesLibre; });
  }
  TXiCours& table = base.Cours;
  for (const Cardinal numero : table.Filtrer(&TypeCours::ParenteCours, TypeParenteCours::CoursSimple)) {
    table.Modifier(numero, [](TypeCours& cours) { cours.Fractionnement = TypeGenreFractionnement::SansSuperposition; });
  }
}

bool Mesurer(const std::filesystem::path& dossier) {
  EcoleServie petite(dossier / "Petite.cmx", false), grande(dossier / "Grande.cmx", true);
  fmt::print("The whole verification, beside the loading\n");
  bool atteintes = MesurerVerification("the small school", petite);
  atteintes &= MesurerVerification("the large school", grande);
  for (EcoleServie* ecole : {&petite, &grande}) OuvrirLesCours(ecole->Base);
  fmt::print("One course among {}, beside one among {}\n", grande.Base.Cours.NombreArticles(),
             petite.Base.Cours.NombreArticles());
  atteintes &= MesurerOperationsSurUnCours(grande, petite);
  fmt::print("The large school, beside SQLite\n");
  return MesurerEcritures(grande) && atteintes;
}

}  // namespace

int main() {
  std::string dossier = std::filesystem::temp_directory_path() / "services-XXXXXX";
  if (!mkdtemp(dossier.data())) return 2;
  int code = 2;
  try {
    code = Mesurer(dossier) ? 0 : 1;
  } catch (const std::exception& exception) {
    fmt::print(stderr, "{}\n", TexteComplet(exception));
  }
  std::filesystem::remove_all(dossier);
  return code;
}

#include <fmt/format.h>

#include <span>

#include "application/dialogue.h"
#include "liaison/lien/exceptions_reseau.h"
#include "plateforme/processus.h"
#include "plateforme/reseau/prises.h"
#include "plateforme/terminal.h"
#include "serveur/conversion.h"
#include "serveur/serveur_principal.h"
#include "services/resultats.h"

namespace {

constexpr std::string_view kProgramme = "CxServeur";
constexpr std::string_view kUsage = R"(Usage : CxServeur FICHIER.cmx [--port N] [--adresse A]
        CxServeur FICHIER.cmx --compte CODE
        CxServeur FICHIER.cmx --convertir CODE
Sert cette base aux serveurs web, jusqu'à Ctrl+C ou SIGTERM. Ses comptes sont dans FICHIER.profils.

  --port N           écoute sur ce port, 49300 sinon ; 0 en choisit un qui est libre
  --adresse A        écoute à cette adresse, 127.0.0.1 sinon ; 0.0.0.0 : à toutes
  --compte CODE      lit un mot de passe sur l'entrée standard, crée ce compte d'administrateur
                     ou change son mot de passe, et s'arrête
  --convertir CODE   lit le mot de passe de cet administrateur, met à la version de ce programme
                     une base d'une version antérieure, garde l'original à côté, et s'arrête
Arrêtez le serveur avant --compte et --convertir.
)";

constexpr Texte RS_Ecoute{"CxServeur_RS_Ecoute", "Le serveur écoute sur %s : profil %s, base %s"};
constexpr Texte RS_EcritureImpossible{
    "CxServeur_RS_EcritureImpossible",
    "La base ne peut plus être écrite : le serveur s'arrête. Tout ce qui a été confirmé était dans son fichier. "
    "Relancez-le s'il ne repart pas seul, une fois ceci réglé : %s"};
constexpr Texte RS_SaisirMotDePasse{"CxServeur_RS_SaisirMotDePasse", "Mot de passe de %s : "};
constexpr Texte RS_SansMotDePasse{"CxServeur_RS_SansMotDePasse", "Aucun mot de passe n'a été lu : rien n'est changé."};
constexpr Texte RS_CompteCree{"CxServeur_RS_CompteCree", "Le compte %s est créé."};
constexpr Texte RS_CompteModifie{"CxServeur_RS_CompteModifie", "Le mot de passe de %s est changé."};
constexpr Texte RS_BaseActuelle{"CxServeur_RS_BaseActuelle",
                                "La base %s est déjà de la version de ce programme : rien n'est changé."};
constexpr Texte RS_BaseConvertie{
    "CxServeur_RS_BaseConvertie",
    "La base %s est convertie. L'original est gardé à côté : %s.* Pour le servir de nouveau, redonnez d'abord à ces "
    "fichiers leur nom d'avant, sous lequel ils trouvent leurs documents."};
constexpr Texte RS_NonRepris{"CxServeur_RS_NonRepris", "Ceci n'a pas pu être repris :\n%s"};
constexpr Texte RS_OuiNon{"CxServeur_RS_OuiNon", "%s (oui/non) "};
constexpr Texte RS_Oui{"CxServeur_RS_Oui", "oui"};
constexpr Texte RS_MotDePasseVide{"CxServeur_RS_MotDePasseVide",
                                  "Attention : ce mot de passe est vide. Quiconque utilise cette machine peut entrer, "
                                  "et un serveur web placé sur une autre machine ne le peut pas."};

constexpr Texte RS_CompteDuDossier{"CxServeur_RS_CompteDuDossier",
                                   "Lancez CxServeur avec le compte à qui appartient le dossier de la base %s."};

struct Demande {
  std::filesystem::path Fichier;
  TIPEndPoint Local{TIPAddress::Loopback(), 49300};
  std::optional<std::string> Compte, Convertisseur;
};

// Nothing when the parameters make no sense.
std::optional<Demande> LireDemande(std::span<const std::string> parametres) {
  Demande demande;
  for (std::size_t i = 0; i < parametres.size(); ++i) {
    const std::string& parametre = parametres[i];
    const bool suivi = i + 1 < parametres.size();
    if (parametre == "--port" && suivi) {
      demande.Local.Port = ConvertirPort(parametres[++i], Protocole::Tcp);
    } else if (parametre == "--adresse" && suivi) {
      const std::string& texte = parametres[++i];
      const auto adresse = texte == "localhost" ? TIPAddress::Loopback() : TIPAddress::TryParse(texte);
      if (!adresse) throw std::runtime_error(RS_AdresseInvalide(texte));
      demande.Local.Address = *adresse;
    } else if (parametre == "--compte" && suivi) {
      demande.Compte = parametres[++i];
    } else if (parametre == "--convertir" && suivi) {
      demande.Convertisseur = parametres[++i];
    } else if (demande.Fichier.empty() && !parametre.starts_with('-')) {
      demande.Fichier = parametre;
    } else {
      return {};
    }
  }
  return demande.Fichier.empty() ? std::nullopt : std::optional(demande);
}

std::string DemanderMotDePasse(const std::string& login) {
  const auto motDePasse = DemanderLigne(RS_SaisirMotDePasse(login), Echo::Sans);
  if (!motDePasse) throw std::runtime_error(RS_SansMotDePasse());
  return *motDePasse;
}

void AvertirSiNouveaux(TComptesServeur& comptes, IDialogue& dialogue) {
  if (comptes.SontNouveaux())
    dialogue.Afficher(kProgramme, RS_ComptesNouveaux(comptes.Gestion().GetNomFichierBase().native()));
}

int DefinirCompte(const Demande& demande, IDialogue& dialogue) {
  TComptesServeur comptes = OuvrirComptes(demande.Fichier);
  const std::string& login = *demande.Compte;
  if (Majuscules(login) != kLoginSuperviseur) AvertirSiNouveaux(comptes, dialogue);
  const std::string motDePasse = DemanderMotDePasse(login);
  const bool nouveau = comptes.DefinirAdministrateur(login, motDePasse);
  dialogue.Informer(kProgramme, nouveau ? RS_CompteCree(login) : RS_CompteModifie(login));
  if (motDePasse.empty()) dialogue.Afficher(kProgramme, RS_MotDePasseVide());
  return 0;
}

// Every tenth part is a line, which a file takes as well as a screen.
class ProgressionEnLignes : public IProgression {
 public:
  void Commencer(const std::string& titre, std::size_t maximum) override {
    fmt::print("{}\n", titre);
    std::fflush(stdout);  // what fails next is told by the other output
    FMaximum = maximum;
    FFait = 0;
  }
  void Avancer() override {
    const std::size_t avant = Dixiemes();
    ++FFait;
    if (Dixiemes() > avant) fmt::print("{} %\n", 10 * Dixiemes());
    std::fflush(stdout);
  }

 private:
  std::size_t Dixiemes() const { return FMaximum == 0 ? 0 : std::min<std::size_t>(10 * FFait / FMaximum, 10); }
  std::size_t FMaximum = 0, FFait = 0;
};

// For what an administrator has asked for, and waits for.
struct DialogueEnLignes : TDialogueSansFenetre {
  bool Confirmer(std::string_view, std::string_view question) override {
    return DemanderLigne(RS_OuiNon(question), Echo::Avec) == RS_Oui();
  }
  std::shared_ptr<IProgression> CreerProgression() override { return std::make_shared<ProgressionEnLignes>(); }
};

int Convertir(const Demande& demande) {
  DialogueEnLignes dialogue;
  TComptesServeur comptes = OuvrirComptes(demande.Fichier);
  AvertirSiNouveaux(comptes, dialogue);
  const std::string& login = *demande.Convertisseur;
  const auto [original, nonRepris] =
      ConvertirBase(demande.Fichier, comptes, login, DemanderMotDePasse(login), dialogue);
  const std::string& fichier = demande.Fichier.native();
  dialogue.Informer(kProgramme,
                    original.empty()
                        ? RS_BaseActuelle(fichier)
                        : RS_BaseConvertie(fichier, std::filesystem::path(original).replace_extension().native()));
  if (nonRepris) fmt::print("{}\n", RS_NonRepris(TexteComplet(nonRepris)));
  return 0;
}

// Below the titles of those through whose hands it came.
std::string CauseDe(const IResultat& resultat) {
  return resultat->Fils().empty() ? resultat->GetMessage() : CauseDe(resultat->Fils().back());
}

int Servir(const Demande& demande, IDialogue& dialogue) {
  Boucle boucle;
  const Signaux signaux(boucle, [&] { boucle.Terminer(); });
  boucle.SurErreur([&](const std::exception& erreur) { dialogue.Afficher(kProgramme, TexteComplet(erreur)); });
  AutoriserDescripteurs();
  TJournalEvenementsSysteme journal;
  ServeurPrincipal serveur(boucle, journal, demande.Fichier);
  int code = 0;
  serveur.Lien.SurArretNecessaire = [&](const EResultat& erreur) {
    dialogue.Afficher(kProgramme, RS_EcritureImpossible(CauseDe(erreur.GetResultat())));
    code = 1;
    boucle.Terminer();
  };
  const TIPEndPoint local{demande.Local.Address, serveur.Ecouter(demande.Local)};
  dialogue.Informer(kProgramme, RS_Ecoute(local.ToString(), serveur.Comptes.Profil().Nom, demande.Fichier.native()));
  NotifierGestionnaireServices("READY=1");
  boucle.Executer();
  NotifierGestionnaireServices("STOPPING=1");
  serveur.Lien.Arreter();
  return code;
}

}  // namespace

int main(int nombre, char* parametres[]) {
  TDialogueSansFenetre dialogue;
  try {
    const std::vector<std::string> mots(parametres + 1, parametres + nombre);
    const bool aide = std::ranges::count(mots, "--help") + std::ranges::count(mots, "-h") > 0;
    const auto demande = aide ? std::nullopt : LireDemande(mots);
    if (!demande) {
      fmt::print(aide ? stdout : stderr, "{}", kUsage);
      return aide ? 0 : 2;
    }
    if (!PrendreLeCompteDuDossier(demande->Fichier.parent_path()))
      throw std::runtime_error(RS_CompteDuDossier(demande->Fichier.native()));
    DeclarerClassesServices();
    if (demande->Convertisseur) return Convertir(*demande);
    return demande->Compte ? DefinirCompte(*demande, dialogue) : Servir(*demande, dialogue);
  } catch (const std::exception& erreur) {
    dialogue.Afficher(kProgramme, TexteComplet(erreur));
    return 1;
  }
}

// Teachers sign in and make a few entries, each as documents/saisies.md tells, and note what they were told.
#include "bancs/journee/navigateur.h"
#include "bancs/journee/troupe.h"
#include "tests/serveurhttp/saisies/documents_de_saisie.h"

namespace {

class PosteDEnseignant {
 public:
  explicit PosteDEnseignant(Journee& journee) : FJournee(journee) {}

  void Agir() {
    if (FSaisies == 0 || FNavigateur->EstPerime()) {
      FSaisies = 0;
      FNavigateur.emplace(FJournee).SeConnecter(TirerParmi(FJournee.Qui.Enseignants));
      FSaisies = 1 + Tirer(10);
    }
    --FSaisies;
    static std::atomic<int> derniere = 0;
    FMarque = fmt::format("saisie{}.", ++derniere);
    FNavigateur->arguments = "&IDSaisie=" + FMarque;
    constexpr void (PosteDEnseignant::*kSaisies[])() = {&PosteDEnseignant::EcrireUnProgramme,
                                                        &PosteDEnseignant::JoindreUnDocument,
                                                        &PosteDEnseignant::DemanderUneSalle};
    (this->*TirerParmi(kSaisies))();
  }

 private:
  void EcrireUnProgramme() {
    const std::string creation = fmt::format(R"(E="1" L="{}")", FMarque);
    Saisir("SaisieProgramme", Programmes(Balise("Programme", creation, Balise("Contenu", creation))), "PageProgramme");
  }

  void JoindreUnDocument() {
    ExigerDans(FNavigateur->Televerser(FMarque + "txt", FMarque, "1", ContenuDuDocument(FMarque)), FMarque);
    const std::string document = Documents(fmt::format(R"(E="1" N="4000000000" I="1" L="{}txt")", FMarque));
    Saisir("SaisieProgramme", document, "PageProgramme");
  }

  // He does not look whether it is free.
  void DemanderUneSalle() {
    const std::string salle = fmt::format(R"(<Salle N="{}"/>)", TirerParmi(FJournee.Qui.SallesReservables));
    const std::string demande = Demande(Tirer(FJournee.Qui.PlacesParSemaine / 2) * 2, std::to_string(13 + Tirer(30)),
                                        salle + Chaine("Commentaire", FMarque), 1);
    Saisir("SaisieReservationDeSalle", Demandes(demande), "PageDemandesReservationDeSalle", "libre");
  }

  // `excuse` is a word of the only refusal that he may get.
  void Saisir(const std::string& fonction, const std::string& document, const std::string& page,
              std::string_view excuse = "") {
    Noter(SaisieNotee::Inconnue);
    const Cardinal saisie = Navigateur::Traitement(FNavigateur->Appeler(fonction, document));
    if (saisie == 0) {
      Noter(SaisieNotee::Refusee);
      throw std::runtime_error(fonction + " was not queued");
    }
    const std::string issue = AttendreIssue(saisie);
    if (issue.find(R"(<Echec G="0")") != issue.npos) {
      Noter(SaisieNotee::Refusee);
      if (!excuse.empty()) return ExigerDans(issue, excuse);
    }
    if (issue.find("<Echec") != issue.npos) throw std::runtime_error(issue);
    Noter(SaisieNotee::Enregistree);
    ++FJournee.Enregistrements;
    ExigerDans(FNavigateur->Appeler(page, ""), FMarque);
  }

  // A web server that was started again knows no session, so that it cannot acknowledge what it has lost.
  std::string AttendreIssue(Cardinal saisie) {
    std::string reponse;
    Patienter("the outcome of an entry", [&] {
      std::this_thread::sleep_for(std::chrono::milliseconds(50));
      reponse = FNavigateur->Appeler("TraitementEnCours", fmt::format(R"(<Traitement N="{}"/>)", saisie));
      ExigerDans(reponse, "TraitementEnCoursReponse");
      return Navigateur::Traitement(reponse) == 0;
    });
    return reponse;
  }

  void Noter(SaisieNotee::TypeIssue issue) { FJournee.Saisies.Noter({FMarque, issue}); }

  Journee& FJournee;
  std::optional<Navigateur> FNavigateur;
  Cardinal FSaisies = 0;  // that this teacher will still make
  std::string FMarque;
};

// Uploads a large document over a slow line, again and again in place of the one before.
class PorteurDeDocument {
 public:
  explicit PorteurDeDocument(Journee& journee) : FJournee(journee) {}

  void Agir() {
    const std::scoped_lock avecDeLaPlace(FJournee.DisqueDuSite);
    if (!FNavigateur || FNavigateur->EstPerime()) {
      FNavigateur.emplace(FJournee).SeConnecter(FJournee.Qui.Enseignants.front());
      FNavigateur->ParMegaoctet = Duree(0.3);
    }
    ExigerDans(FNavigateur->Televerser("grand", "grand", "1", FDocument), "grand");
  }

 private:
  Journee& FJournee;
  std::optional<Navigateur> FNavigateur;
  const std::string FDocument = std::string(9'900'000, '*');
};

}  // namespace

void EngagerEnseignants(Troupe& troupe) {
  troupe.Engager<PosteDEnseignant>("a teacher", 0.5, 12);
  troupe.Engager<PorteurDeDocument>("a teacher with a large document", 0.2, 1);
}

void FaireUneDerniereSaisie(Journee& journee) { PosteDEnseignant(journee).Agir(); }

std::string ContenuDuDocument(const std::string& marque) { return marque + std::string(10'000, '*') + marque; }

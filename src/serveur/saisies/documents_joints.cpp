#include "serveur/saisies/documents_joints.h"

#include <algorithm>

#include "domaine/documents/document_joint.h"
#include "domaine/documents/fichier_externe.h"
#include "domaine/documents/relation_document_joint.h"
#include "plateforme/fichiers/disque.h"
#include "services/interfaces/fichiers/document_joint.h"

namespace {

constexpr Texte RS_DocumentDUnAutre{"Saisie_RS_DocumentDUnAutre", "Ce document n'est pas le vôtre."};
constexpr Texte RS_FichierNonRecu{"Saisie_RS_FichierNonRecu", "Un fichier n'a pas été reçu : validez à nouveau."};
constexpr Texte RS_NomDeFichierIncorrect{"Saisie_RS_NomDeFichierIncorrect",
                                         "Ce nom de fichier est vide, trop long ou contient un caractère interdit."};
constexpr Texte RS_PlusDePlace{"Saisie_RS_PlusDePlace",
                               "Il n'y a plus assez de place pour vos documents : supprimez ceux qui ne servent plus, "
                               "ou prévenez l'établissement."};
// A page that validates again gives the file a free name.
constexpr Texte RS_DocumentHomonyme{"Saisie_RS_DocumentHomonyme",
                                    "Vous avez déjà un document nommé \"%s\" : validez à nouveau."};

constexpr Cardinal kPremierIdentProvisoire = 4'000'000'000;
constexpr std::size_t kLongueurMaxNomFichier = 200;  // disks take 255 bytes, and it is written under a longer name

bool EstUnNomDeFichier(std::string_view nom) {
  const auto interdit = [](unsigned char c) { return c < ' ' || c == 0x7F || c == '/' || c == '\\'; };
  return !nom.empty() && nom.size() <= kLongueurMaxNomFichier && nom != "." && nom != ".." &&
         std::ranges::none_of(nom, interdit);
}

}  // namespace

std::uint64_t PlacePourDocuments(const std::filesystem::path& dossier) {
  return PlaceLibre(dossier, std::uint64_t{1} << 29);
}

void SaisieDocuments::CreerEtModifier() {
  for (const Saisie::Noeud noeud : Liste()) {
    if (Saisie::Etat(noeud) == XmlEtat_Creation) Creer(noeud);
    if (Saisie::Etat(noeud) == XmlEtat_Modification) Modifier(noeud);
  }
}

void SaisieDocuments::Creer(Saisie::Noeud noeud) {
  const auto [nouveau, unique] = FNouveaux.emplace(*TXmlDonneesProduit::GetNumero(noeud), 0);
  ExigerBienFormee(unique && nouveau->first >= kPremierIdentProvisoire);
  const std::string nom = NomLibre(noeud, 0);
  Reussir(s.Service<IServiceDocumentJoint>().Creer(FProfesseur, nom, nom, PrendreFichier(noeud), 0, nouveau->second));
}

void SaisieDocuments::Modifier(Saisie::Noeud noeud) {
  const IServiceDocumentJoint& service = s.Service<IServiceDocumentJoint>();
  const Cardinal document = SonDocument(noeud);
  const Cardinal fichier = s.Base.DocumentJoint.Get(document).NumeroFichierExterne;
  if (noeud.attribute("L") && Saisie::Libelle(noeud) != s.Base.FichierExterne.NomFichier(fichier)) {
    Reussir(service.ModifierNom(document, NomLibre(noeud, fichier)));
  }
  if (noeud.attribute("I")) {
    Reussir(service.ModifierDocumentJoint(document, s.Base.FichierExterne.NomFichier(fichier), PrendreFichier(noeud)));
  }
}

void SaisieDocuments::Rattacher(Saisie::Noeud noeud, Cardinal contenu) const {
  const GenreXmlEtat etat = Saisie::Etat(noeud);
  if (etat == XmlEtat_Aucun) return;
  ExigerBienFormee(etat != XmlEtat_Modification);
  const Cardinal document = SonDocument(noeud);
  const bool joint =
      s.Base.RelationDocumentJoint.NumeroArticleDeDocumentJointEtProgrammeContenu(document, contenu) != 0;
  if (joint == (etat == XmlEtat_Creation)) return;
  const IServiceDocumentJoint& service = s.Service<IServiceDocumentJoint>();
  Reussir((joint ? service.EnleverAuProgrammeContenu : service.AjouterAuProgrammeContenu)(document, contenu));
}

void SaisieDocuments::Supprimer() const {
  for (const Saisie::Noeud noeud : Liste()) {
    if (Saisie::Etat(noeud) != XmlEtat_Suppression) continue;
    Reussir(s.Service<IServiceDocumentJoint>().SupprimerTableau({SonDocument(noeud)}, kAnnulerSiErreur));
  }
}

Cardinal SaisieDocuments::SonDocument(Saisie::Noeud noeud) const {
  const auto nouveau = FNouveaux.find(*TXmlDonneesProduit::GetNumero(noeud));
  const Cardinal document = nouveau != FNouveaux.end() ? nouveau->second : Saisie::Article(s.Base.DocumentJoint, noeud);
  Exiger(s.Base.DocumentJoint.Get(document).NumeroProfesseur == FProfesseur, RS_DocumentDUnAutre);
  return document;
}

// Each once: an entry writes no more to the disk than was uploaded for it.
std::shared_ptr<TFluxSerialisable> SaisieDocuments::PrendreFichier(Saisie::Noeud noeud) {
  const std::string nom = noeud.attribute("I").value();
  auto fichier = s.Fichiers ? s.Fichiers->Get(nom) : nullptr;
  Exiger(fichier && FFichiersPris.insert(nom).second, RS_FichierNonRecu);
  if (!FPlace) FPlace = PlaceLibre();
  Exiger(fichier->Contenu.size() <= *FPlace, RS_PlusDePlace);
  *FPlace -= fichier->Contenu.size();
  return fichier;
}

// Nobody's documents take more than they leave free: there is always room for those of somebody else.
std::uint64_t SaisieDocuments::PlaceLibre() const {
  std::uint64_t siens = 0;
  for (const Cardinal document : s.Base.DocumentJoint.NumerosArticlesDeProfesseurNumero(FProfesseur)) {
    const Cardinal fichier = s.Base.DocumentJoint.Get(document).NumeroFichierExterne;
    siens += static_cast<std::uint64_t>(s.Base.FichierExterne.TailleFichier(fichier));
  }
  const std::uint64_t place =
      PlacePourDocuments(s.Base.FichierExterne.GetRepertoireRacinePourGenre(GenreDocumentJoint));
  return place - std::min(place, siens);
}

// Its L, which no other file than that one bears.
std::string SaisieDocuments::NomLibre(Saisie::Noeud noeud, Cardinal fichier) const {
  std::string nom = Saisie::Libelle(noeud);
  Exiger(EstUnNomDeFichier(nom), RS_NomDeFichierIncorrect);
  const Cardinal homonyme = s.Base.FichierExterne.NumeroArticleDeGenreEtCheminRelatif(
      GenreDocumentJoint, s.Base.DocumentJoint.MakePathRelatifFichier(FProfesseur, nom));
  if (homonyme != 0 && homonyme != fichier) RefuserSaisie(RS_DocumentHomonyme(nom));
  return nom;
}

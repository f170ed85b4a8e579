#include "moteur/netbase/net_base_client_serveur.h"

#include "application/dialogue.h"
#include "moteur/netbase/exceptions_net.h"
#include "types/fichiers/directory.h"

namespace {

constexpr Texte RS_ConversionReservee{
    "SupNetBases_RS_ConversionReservee",
    "Après une mise à jour, seul un administrateur en modification peut convertir une base."};

constexpr Texte SupNetBasesVersionNonRelue{
    "SupNetBasesVersionNonRelue",
    "La version %s ne relit pas les bases de la version %s : enregistrez d'abord la base avec la version %s."};

constexpr Texte SupPreferenceBaseCXIncomplete{"SupPreferenceBaseCXIncomplete", "Base incomplète"};
constexpr Texte SupPreferenceFichiersmanquants{
    "SupPreferenceFichiersmanquants", "Il manque %d fichier(s) à cette base. Voulez-vous l'ouvrir quand même ?"};

constexpr Texte SupNetBasesCopieDesDocumentsJoints{"SupNetBasesCopieDesDocumentsJoints", "Copie des documents joints"};

// A document of the same name, which another base left there, goes only once its successor is whole.
void CopierDocuments(const std::filesystem::path& ancien, const std::filesystem::path& nouveau,
                     IProgression* progression) {
  if (!TDirectory::Exists(ancien)) return;
  // Listed before the first copy: the new folder may lie in the old one.
  const std::vector<std::filesystem::directory_entry> entrees(std::filesystem::recursive_directory_iterator(ancien),
                                                              {});
  for (const auto& entree : entrees) {
    if (!entree.is_regular_file()) continue;
    const std::filesystem::path cible = nouveau / entree.path().lexically_relative(ancien);
    TDirectory::CreateDirectory(cible.parent_path());
    RemplacerFichier(cible, LireFichier(entree.path()));
    if (progression) progression->Avancer();
  }
}

}  // namespace

TNetBaseClientServeurCX::TNetBaseClientServeurCX(TBaseXi& baseXi, TypeEnvironnementNetBase environnement)
    : TNetBaseMonoFichier(baseXi, ".cmx", std::move(environnement)) {
  ControleBase().SetSauverModifications(false);
}

void TNetBaseClientServeurCX::EcrireParametres(IFormatter& formatter) {
  EcrireBlocParametres(formatter, BaseXi(), GetVersion(), EtatVerifications);
}

IResultat TNetBaseClientServeurCX::LireParametres(Lecteur& lecteur) {
  TypeEnteteParametres entete;
  if (lecteur.Reste() < sizeof(entete)) throw EExceptionAbandonLecture(ResterSilencieux);
  for (std::uint16_t& numero : entete) numero = lecteur.Read<std::uint16_t>();
  DesactiverEtatBase(ebEnConversion);
  if (entete[0] == 1) ActiverEtatBase(ebEnConversion);
  if (entete[0] < 7) return LireAnciensParametres(lecteur, entete);
  return LireBlocParametres(lecteur, entete, BaseXi(), EtatVerifications);
}

IResultat TNetBaseClientServeurCX::LireAnciensParametres(Lecteur&, const TypeEnteteParametres&) {
  throw EExceptionAbandonLecture(VersionTropAncienne);
}

void TNetBaseClientServeurCX::OuvrirBase() {
  TNetBaseMonoFichier::OuvrirBase();
  EtatVerifications = {};
}

void TNetBaseClientServeurCX::ControlerVersionFichier(const TNetFormatter& format, const TypeVersion& version) const {
  TNetBaseMonoFichier::ControlerVersionFichier(format, version);
  if (VersionInferieureATableau(version, {5, 0, 0, 0})) {
    TypeVersion passerelle = GetVersionEcriture();
    passerelle.NoVersion -= 3;
    passerelle.NoSousVersion = 0;
    const auto enTexte = [](const TypeVersion& v) { return VersionEnChaine(v, false, 3); };
    Lever<EExceptionNet>(
        SupNetBasesVersionNonRelue(enTexte(GetVersionEcriture()), enTexte(version), enTexte(passerelle)));
  }
  if (VersionInferieure(version, GetVersionEcriture(), 3) && !PeutConvertir()) {
    Lever<EExceptionConversionReservee>(RS_ConversionReservee());
  }
}

bool TNetBaseClientServeurCX::AccepterFichiersManquants(std::size_t nombre) {
  IDialogue* const dialogue = Environnement().Dialogue;
  return dialogue && dialogue->Confirmer(SupPreferenceBaseCXIncomplete(), SupPreferenceFichiersmanquants(nombre));
}

void TNetBaseClientServeurCX::SignalerFichiersManquants(const TFichiers& fichiers) {
  if (!AccepterFichiersManquants(fichiers.size())) throw EExceptionAbandonLecture(ResterSilencieux);
}

void TNetBaseClientServeurCX::FaireApresEnregistrerSous(const std::filesystem::path& ancienNom,
                                                        IProgression* progression) {
  const std::filesystem::path ancien = DossierBase(ancienNom), nouveau = DossierBase(NomBase());
  std::error_code absent;
  if (std::filesystem::equivalent(ancien, nouveau, absent)) return;
  if (progression)
    progression->Commencer(SupNetBasesCopieDesDocumentsJoints(),
                           static_cast<std::size_t>(TDirectory::AllFilesCount(ancien, "*.*")));
  CopierDocuments(ancien, nouveau, progression);
}

/*
 * Links one table to its base: it stores and loads the articles, applies commands that come from
 * elsewhere and carries out the changes made here. Lire and LireFichierDeTable share LireArticles
 * and end with the step for initial articles. Received commands change the table directly and
 * mostly answer a refusal as an error, whereas local changes throw it and also pass through
 * NetModifier. Listeners are told before and after a change, except for received ones while the
 * base loads. The ident counter, and the idents noted while files are read, keep local creations
 * apart from those that commands will bring.
 */
#include "moteur/netbase/net_xi.h"

#include <fmt/format.h>

#include <algorithm>
#include <limits>

#include "moteur/fichiers/positions.h"
#include "moteur/netbase/exceptions_net.h"
#include "moteur/netbase/net_base.h"
#include "moteur/netbase/net_resultat.h"

namespace {

// One of these two values precedes each article, and LireCanary compares them exactly: with other
// values, files already written could no longer be read.
constexpr Cardinal kArticleEcrit = 0x69547241;     // "ArTi"
constexpr Cardinal kArticleNonEcrit = 0x63456E41;  // "AnEc"

}  // namespace

TNetXi::TNetXi(TNetBase& netBase, TXiClientServeur_& xi)
    : TCustomNetDonnee(xi.GetDeclaration().nom), FNetBase(netBase), FXi(xi) {
  // From here on the table hands its changes to this object. It is held by reference and must
  // outlive it, since the destructor still calls it to take the link away.
  FXi.SetPersistance(this);
}

TNetXi::~TNetXi() { FXi.SetPersistance(nullptr); }

IResultat TNetXi::Ecrire(IFormatter& formatter) {
  IResultat erreurs;
  const TCardinalDynArray numeros = NumerosAEcrire();
  formatter.Write(FXi.GetCompteurIdent());
  // The number counts the articles that are not stored too, as each leaves its marker. Three
  // articles with the second in memory alone give 3, then "ArTi" and a record, "AnEc", "ArTi" and
  // a record.
  formatter.Write(static_cast<Integer>(numeros.size()));
  for (const Cardinal numero : numeros) EcrireArticle(formatter, numero, erreurs);
  IResultat total;
  AjouterAErreur(total, erreurs, fmt::format("Erreur écriture données de la table {}", NomDonnee()));
  return total;
}

TCardinalDynArray TNetXi::NumerosAEcrire() const {
  if (!FEnvoiPartiel) return FXi.ListeArticlesParIdent();
  TCardinalDynArray numeros;
  for (const Cardinal ident : FIdentsAEnvoyer) {
    // An ident whose article is gone by now gives number 0 and is left out, so that the number
    // written stays right.
    if (const Cardinal numero = FXi.IdentEnNumero(ident)) numeros.push_back(numero);
  }
  return numeros;
}

void TNetXi::EcrireArticle(IFormatter& formatter, Cardinal numero, IResultat& erreurs) const {
  Octets article;
  try {
    // The record is built before its marker is written: if this throws, nothing of the article is
    // in the output yet.
    article = FXi.ArticleEnOctets(FXi.Contenu(numero), erreurs);
  } catch (const EExceptionSerialisationArticle&) {  // an article that lives in memory alone
    return formatter.Write(kArticleNonEcrit);
  }
  formatter.Write(kArticleEcrit);
  formatter.WriteOctets(article);
}

IResultat TNetXi::Lire(Lecteur& lecteur) {
  if (lecteur.Reste() < sizeof(Cardinal) + sizeof(Integer)) {
    Lever<EExceptionLectureStream>(NomDonnee() + " : Erreur lecture entête");
  }
  FXi.SetCompteurIdent(lecteur.Read<Cardinal>());
  const auto nombre = lecteur.Read<Integer>();
  if (nombre < 0) throw EReadError();
  // Kept before the articles are read, to see afterwards whether loading them has moved the
  // counter.
  const Cardinal compteur = FXi.GetCompteurIdent();
  IResultat erreurs =
      LireArticles(lecteur, FNetBase.ArticlesAvecCanary(), [reste = nombre]() mutable { return reste-- > 0; });
  const NumeroVersion version = Contexte().version;
  // A counter that went from 10 to 12 during loading, for instance, does not fit its articles. It
  // is only reported, and the higher value stays. Older layouts, and those that do not carry the
  // ident, are not checked.
  if (FXi.GetCompteurIdent() > compteur && version >= NumeroVersion{6, 0, 99} &&
      FXi.DispositionDe(version).PorteIdent()) {
    AjouterAErreur(
        erreurs,
        std::make_shared<TErreur>(fmt::format("LireArticle {} : Désynchronisation compteur ident", NomDonnee())),
        fmt::format("LireArticle {} : warning lecture", NomDonnee()));
  }
  const TypeIdentsEnLecture* idents = IdentsEnLecture();
  // When commands still to come will create articles, the table will not stay empty, so examples
  // are not wanted.
  GererArticlesInitiauxApresLecture(!idents || idents->ACreer.empty());
  return erreurs;
}

// There is neither counter nor number here: the size of a record decides. With records of 100
// octets, a file of 350 has its first 100 skipped, two articles read, and the last 50 consumed
// without being used.
IResultat TNetXi::LireFichierDeTable(Lecteur& lecteur, std::size_t tailleEntete) {
  const Cardinal taille = FXi.DispositionDe(Contexte().version).Taille();
  // A size of zero would keep the loop below running for ever, as zero octets always remain.
  if (taille == 0 || taille < tailleEntete) throw EReadError();
  lecteur.ReadOctets(taille);
  IResultat erreurs = LireArticles(lecteur, false, [&] { return lecteur.Reste() >= taille; });
  lecteur.ReadOctets(lecteur.Reste());
  GererArticlesInitiauxApresLecture();
  return erreurs;
}

template <typename Suite>
IResultat TNetXi::LireArticles(Lecteur& lecteur, bool avecCanary, Suite unAutre) {
  ContexteLecture contexte = Contexte();
  TGestionnaireCleEtrangereALaPosition* const positions = FNetBase.Positions();
  while (unAutre()) {
    // Taken before the marker, so that with markers the position noted for an article is that of
    // its marker, not of its record.
    const std::size_t position = lecteur.Position();
    // An article that was not written still uses up one turn of unAutre, in agreement with the
    // number that Ecrire stored.
    if (avecCanary && !LireCanary(lecteur, contexte.erreurs)) continue;
    const Cardinal numero = FXi.ChargerArticle(lecteur, contexte);
    // Number 0 means that no article was placed in the table, so there is no position to note.
    if (numero != 0 && positions) positions->NotifierCreationArticle(FXi, numero, static_cast<Integer>(position));
  }
  IResultat erreurs;
  AjouterAErreur(erreurs, contexte.erreurs, fmt::format("LireDonnee {} : Erreur chargement", NomDonnee()));
  return erreurs;
}

// False: no article follows.
bool TNetXi::LireCanary(Lecteur& lecteur, IResultat& erreurs) const {
  const auto canary = lecteur.Read<Cardinal>();
  if (canary == kArticleEcrit) return true;
  if (canary != kArticleNonEcrit) {
    // With any other value the reader is no longer at the start of an article, and nothing after
    // it could be trusted to be one: reading stops by an exception. A missing article is only
    // added to the errors.
    Lever<EExceptionLectureFichier>(fmt::format("{} - Canary article non vérifié (décalage ?)", NomDonnee()));
  }
  const std::string message = fmt::format("{} - Article non écrit", NomDonnee());
  AjouterAErreur(erreurs, std::make_shared<TErreur>(message), message);
  return false;
}

ContexteLecture TNetXi::Contexte() const {
  const TypeVersion& version = FNetBase.GetVersion();
  return {.version = {version.NoVersion, version.NoSousVersion, version.NoRelease}, .positions = FNetBase.Positions()};
}

// A base read from a stream, or of a rank other than 0, is treated as a copy, for which missing
// initial articles are not created.
void TNetXi::GererArticlesInitiauxApresLecture(bool avecExemples) {
  FNetBase.GererArticlesInitiaux(
      FXi, FNetBase.GetEtatsBase()[ebEnChargementDepuisStream] || FNetBase.GetRangBase() != 0, avecExemples);
}

TypeIdentsEnLecture* TNetXi::IdentsEnLecture() const {
  return FNetBase.FIdentsEnLecture ? &(*FNetBase.FIdentsEnLecture)[this] : nullptr;
}

// Switching either way forgets the idents gathered so far, so switch on first and add idents
// afterwards.
void TNetXi::SetEnvoiPartiel(bool actif) {
  FEnvoiPartiel = actif;
  FIdentsAEnvoyer.clear();
}

void TNetXi::Annoncer(TypeOperation operation, Cardinal numero, const void* contenu) const {
  const Cardinal courant = FXi.NumArticleCourant();
  FNetBase.BaseXi().Publisher().NotifierXiCS(FXi.NomClasse(), operation, numero, contenu);
  if (FXi.NumArticleCourant() != courant) FXi.AccederParNumero(courant);  // a listener has moved the cursor
}

// --- Changes that arrive

IResultat TNetXi::TraiterCommandeModification(const TCommandeModification& commande) {
  // A command of another kind makes this cast throw std::bad_cast.
  const auto& recue = dynamic_cast<const TCommandeModificationArticle&>(commande);
  if (recue.Commande() == T_NetCommande::C) return CreerRecu(recue);
  const Cardinal numero = FXi.IdentEnNumero(recue.Ident());
  if (numero == 0) return ConstaterAbsence(recue);
  return recue.Commande() == T_NetCommande::M ? ModifierRecu(recue, numero) : DetruireRecu(numero);
}

// A copy may never have had the article. The files of a base have each one that they change.
IResultat TNetXi::ConstaterAbsence(const TCommandeModificationArticle& commande) const {
  const TypeIdentsEnLecture* idents = IdentsEnLecture();
  // Deleting what is absent has nothing left to do. A modification is an error only while files
  // are read, and not if the article was deleted during that reading.
  if (!idents || commande.Commande() != T_NetCommande::M || idents->Supprimes.contains(commande.Ident()))
    return nullptr;
  return std::make_shared<TErreur>(
      fmt::format("Modification d'un article absent ({}) - Ident = {}", NomDonnee(), commande.Ident()));
}

IResultat TNetXi::CreerRecu(const TCommandeModificationArticle& commande) {
  const ArticleIsole article = CreerArticleIsole(*FXi.GetDeclaration().gestion);
  // The initial values come first, so that what the record does not fill is still defined.
  FXi.InitialiserArticle_(article.get());
  const ContexteLecture contexte = LireArticleRecu(commande, article.get());
  AnnoncerRecu(cNotifAvantCreation, 0, article.get());
  const Cardinal numero = FXi.CreerArticle_(article.get());
  if (numero == 0) return RefusRecu("Impossible de créer un article");
  // The counter only rises. At 12, a received ident 8 leaves it, while 15 moves it to 15 and local
  // creations go on from 16.
  if (commande.Ident() > FXi.GetCompteurIdent()) FXi.SetCompteurIdent(commande.Ident());
  return TerminerRecu(cNotifApresCreation, numero, contexte);
}

IResultat TNetXi::ModifierRecu(const TCommandeModificationArticle& commande, Cardinal numero) {
  // Reading goes into a copy of the present content: a faulty record throws before the table is
  // touched, and what the record does not set keeps its value.
  const ArticleIsole article = CreerArticleIsole(*FXi.GetDeclaration().gestion, FXi.Contenu(numero));
  const ContexteLecture contexte = LireArticleRecu(commande, article.get());
  AnnoncerRecu(cNotifAvantModification, numero, article.get());
  if (!FXi.ModifierArticle_(numero, article.get())) return RefusRecu("Impossible de modifier unarticle");
  return TerminerRecu(cNotifApresModification, numero, contexte);
}

IResultat TNetXi::DetruireRecu(Cardinal numero) {
  // Announced while the article still exists, since its content is passed along.
  AnnoncerRecu(cNotifAvantSuppression, numero, FXi.Contenu(numero));
  if (!FXi.DetruireArticle(numero)) return RefusRecu("Impossible de supprimer un article");
  AnnoncerRecu(cNotifApresSuppression, 0);  // listeners rely on it: who needs the number listens before
  return nullptr;
}

ContexteLecture TNetXi::LireArticleRecu(const TCommandeModificationArticle& commande, void* article) {
  ContexteLecture contexte = Contexte();
  contexte.commande = commande.Commande();
  const DispositionArticle& disposition = FXi.DispositionDe(contexte.version);
  const std::string_view octets = commande.NetArticle();
  // A layout of fixed size takes exactly that many octets; one more or one less is refused before
  // anything is read.
  if (disposition.EstFixe() && octets.size() != disposition.Taille()) throw EReadError();
  Lecteur lecteur(octets, Lecteur::Tailles::Sans, commande.Encodage());
  const bool lu = FXi.LireArticle(lecteur, article, contexte);
  // The record must be used up to its last octet and carry the same ident as the command, which
  // may not be 0. This catches a record read with the wrong layout before it reaches the table.
  if (!lu || !lecteur.Fini() || FXi.GetIdent_(article) != commande.Ident() || commande.Ident() == 0) throw EReadError();
  return contexte;
}

IResultat TNetXi::TerminerRecu(TypeOperation operation, Cardinal numero, ContexteLecture contexte) {
  // During loading the table completes the article here; the announcement that follows is then
  // silent.
  if (FNetBase.GetEtatsBase()[ebEnChargement]) FXi.ApresChargement(numero, contexte);
  AnnoncerRecu(operation, numero);
  return contexte.erreurs;
}

IResultat TNetXi::RefusRecu(std::string_view message) const {
  // The sign is turned round for the text: a result of -5 is shown as 5.
  return std::make_shared<TErreur>(fmt::format("{} ({}) - Erreur = {}", message, NomDonnee(), -FXi.GetResultat()));
}

// While a file is read nobody listens to single articles, not even to those of its commands.
void TNetXi::AnnoncerRecu(TypeOperation operation, Cardinal numero, const void* contenu) const {
  if (FNetBase.GetEtatsBase()[ebEnChargement]) return;
  try {
    Annoncer(operation, numero, contenu);
  } catch (const std::exception& erreur) {  // the copy follows the main server whatever a listener thinks of it
    FNetBase.Journaliser(fmt::format("Notification de la table {}", NomDonnee()), erreur.what());
  }
}

// --- Changes made here

template <typename Resultat>
void TNetXi::Refuser() const {
  const auto resultat = std::make_shared<Resultat>(&FXi);
  // Only the classes that have a field for the index get this part; the others would not compile
  // with it.
  if constexpr (std::derived_from<Resultat, TResultatBaseInfosIndex>) {
    if (const THookXi* index = FXi.IndexErreur()) {
      resultat->FIdentifiantIndexErreur = static_cast<Cardinal>(index->Identifiant());
    }
  }
  DeclencherException(resultat);
}

// Idents that later commands will create are passed over: with the counter at 7 and 8 and 9
// reserved, the answer is 10. The counter itself does not move here.
Cardinal TNetXi::ProchainIdent() const {
  const TypeIdentsEnLecture* idents = IdentsEnLecture();
  Cardinal ident = FXi.GetCompteurIdent();
  do {
    // Tested before adding, as the ident would otherwise wrap round to 0, which LireArticleRecu
    // refuses.
    if (ident == std::numeric_limits<Cardinal>::max()) Refuser<TResultatBaseCreationImpossible>();
    ++ident;
  } while (idents && idents->ACreer.contains(ident));
  return ident;
}

Cardinal TNetXi::CreerArticle(void* contenu) {
  const Cardinal ident = ProchainIdent();
  FXi.SetIdent_(contenu, ident);
  // The number is 0 because the article has none yet. An exception from a listener ends the
  // creation here, before the table has changed.
  Annoncer(cNotifAvantCreation, 0, contenu);
  const Cardinal numero = FXi.CreerArticle_(contenu);
  if (numero == 0) Refuser<TResultatBaseCreationImpossible>();
  // Moved only after success, so that a refused creation uses up no ident.
  FXi.SetCompteurIdent(ident);
  FNetBase.NetModifier(*this, T_NetCommande::C, numero);
  FNetBase.SessionDeTravail().DeclencherSessionModifiee();
  Annoncer(cNotifApresCreation, numero);
  return numero;
}

void TNetXi::ModifierArticle(Cardinal numero, const void* contenu) {
  // A listener that throws here prevents the modification, unlike in DetruireArticle.
  Annoncer(cNotifAvantModification, numero, contenu);
  if (!FXi.ModifierArticle_(numero, contenu)) Refuser<TResultatBaseModificationImpossible>();
  FNetBase.NetModifier(*this, T_NetCommande::M, numero);
  FNetBase.SessionDeTravail().DeclencherSessionModifiee();
  Annoncer(cNotifApresModification, numero);
}

void TNetXi::DetruireArticle(Cardinal numero) {
  std::exception_ptr refusIgnore;
  try {
    Annoncer(cNotifAvantSuppression, numero, FXi.Contenu(numero));
  } catch (...) {  // a listener cannot keep the article, but the caller hears of it
    refusIgnore = std::current_exception();
  }
  // Called before the deletion, while the number still leads to the article and its ident; the
  // same holds for the note in Supprimes, which lets later modifications of this article pass
  // without an error.
  FNetBase.NetModifier(*this, T_NetCommande::S, numero);
  if (TypeIdentsEnLecture* idents = IdentsEnLecture()) idents->Supprimes.insert(FXi.NumeroEnIdent(numero));
  if (!FXi.DetruireArticle(numero)) Refuser<TResultatBaseSuppressionImpossible>();
  FNetBase.SessionDeTravail().DeclencherSessionModifiee();
  Annoncer(cNotifApresSuppression, numero);
  // Only now, with the article gone and the listeners told, does the caller get the exception held
  // back above.
  if (refusIgnore) std::rethrow_exception(refusIgnore);
}

// Listeners may move the cursor: what the window held is taken out of it first.
ArticleIsole TNetXi::PrendreFenetre() {
  // The copy must come before the rollback, which drops the unsaved input from the window. The
  // caller owns the copy.
  ArticleIsole article = CreerArticleIsole(*FXi.GetDeclaration().gestion, FXi.Fenetre());
  FXi.RollbackCourant();
  return article;
}

void TNetXi::Creer() { FXi.AccederParNumero(FXi.CreerCS_(PrendreFenetre().get())); }
void TNetXi::Modifier() {
  // The number is fixed before listeners are called, so a cursor that they move does not change
  // which article is modified.
  const Cardinal numero = FXi.NumArticleCourant();
  FXi.ModifierCS_(numero, PrendreFenetre().get());
}
void TNetXi::Detruire() {
  // Unsaved input in the window is dropped first, as the article is about to go.
  FXi.RollbackCourant();
  FXi.DetruireCS(FXi.NumArticleCourant());
}

// Ident and content are both taken from the table, even for a suppression, so the article must
// still be there when this is called.
std::shared_ptr<TCommandeModificationArticle> TNetXi::CreerCommande(T_NetCommande commande, Cardinal numero) const {
  IResultat erreurs;
  return std::make_shared<TCommandeModificationArticle>(
      NomDonnee(), commande, FXi.NumeroEnIdent(numero),
      FXi.ArticleEnOctets(FXi.Contenu(numero), erreurs, TCommandeModificationArticle::kEnTete));
}

/*
 * Describes one operation of a service and carries its calls, on either side of the link.
 * Parameters are handled through two parallel rows, Codecs and the addresses of the values, in
 * which slot 0 is the result and its codec is null when there is none. Decrire produces the
 * published form, and Rapprocher compares it with what a server publishes. Appeler then runs the
 * local body if there is one, or else sends the call, which Rapprocher must have accepted first.
 * In the process that receives it, Recevoir reads the parameters, goes through Appeler again and
 * writes the answers.
 */
#include <fmt/format.h>

#include "liaison/services/codec.h"
#include "liaison/services/invocation.h"
#include "moteur/base_xi.h"

namespace {

using enum TypeModeParametre;
constexpr Integer kDebutPile = 8;  // behind the result in its register, and the return address

bool EstOption(const Codec* codec) { return codec && codec->Type == typeid(TypeOptionOperationTableau); }

// A const parameter goes by value up to 4 bytes and by reference beyond: one of 4 bytes lies on
// the stack itself, one of 8 is pointed to. A plain value stays by value whatever its size.
TypeModesParametre ModesDe(const Codec& codec, const TSerialisateurParametre& serialisateur) {
  using parametres::Passage;
  TypeModesParametre modes;
  if (codec.Entrant()) modes.Ajouter(mpEntrant);
  if (codec.Sortant()) modes.Ajouter(mpSortant);
  const bool parValeur =
      codec.Passage == Passage::Valeur || (codec.Passage == Passage::Constante && serialisateur.TailleMemoire() <= 4);
  if (!parValeur) modes.Ajouter(mpParReference);
  return modes;
}

// The three types named first qualify whatever their size. Interfaces, strings and dynamic arrays
// are excluded even at 4 bytes or less; such a result is described as a parameter instead.
bool TientDansUnRegistre(const Codec& codec, const TSerialisateurParametre& serialisateur) {
  using enum TSerialisateurParametre::Genre;
  if (codec.Type == typeid(double) || codec.Type == typeid(TDateTime) || codec.Type == typeid(std::int64_t))
    return true;
  const auto forme = serialisateur.Forme;
  return forme != Interface && forme != String && forme != TableauDynamique && serialisateur.TailleMemoire() <= 4;
}

// Answers where it lies.
Integer Empiler(TInfoMethodeServiceInvocable& methode, Integer taille) {
  const Integer offset = kDebutPile + methode.TaillePile;
  // Sizes are rounded up to whole groups of 4 bytes: 1 takes 4, 5 takes 8. The offset was taken
  // before this, so the first entry lies at 8.
  methode.TaillePile = static_cast<std::uint16_t>(methode.TaillePile + (taille + 3) / 4 * 4);
  return offset;
}

void AjouterParametre(TInfoMethodeServiceInvocable& methode, std::string_view nom, const Codec& codec,
                      TSerialisateurParametre serialisateur) {
  const TypeModesParametre modes = ModesDe(codec, serialisateur);
  // By reference, 4 bytes are reserved whatever the size of the value. Modes and offset are worked
  // out before `serialisateur` is moved away.
  const Integer offset = Empiler(methode, modes.Contient(mpParReference) ? 4 : serialisateur.TailleMemoire());
  methode.InfoParametres.push_back({std::string(nom), offset, modes, std::move(serialisateur)});
}

// A result in a register takes no stack and is listed at offset 0. Otherwise it takes the first
// place on the stack, which pushes the interface and the parameters further.
void AjouterResultat(TInfoMethodeServiceInvocable& methode, const Codec& codec, TSerialisateurParametre serialisateur) {
  methode.ResultatDansEax = TientDansUnRegistre(codec, serialisateur);
  if (!methode.ResultatDansEax) return AjouterParametre(methode, "Result", codec, std::move(serialisateur));
  methode.InfoParametres.push_back({"Result", 0, {mpSortant}, std::move(serialisateur)});
}

// For NumeroEtGenre, Taille first holds the position of the parameter that chooses the table,
// counted from 0 without the result. Here a copy of that parameter goes into Parties and Taille
// returns to 0: a Taille of 1 yields the second declared parameter. For a dynamic array the
// element is treated, not the array.
void NommerLesGenres(std::span<TInfoParametreServiceInvocable> declares) {
  for (TInfoParametreServiceInvocable& info : declares) {
    using enum TSerialisateurParametre::Genre;
    const bool tableau = info.Serialisateur->Forme == TableauDynamique;
    TSerialisateurParametre& serialisateur = *(tableau ? info.Serialisateur->Parties[0] : info).Serialisateur;
    if (serialisateur.Forme != NumeroEtGenre) continue;
    serialisateur.Parties = {declares[static_cast<std::size_t>(std::exchange(serialisateur.Taille, 0))]};
  }
}

// Passing by reference is not compared. The codec must not be null, so callers leave out the slot
// of a missing result.
bool MemeSens(const Codec* codec, const TInfoParametreServiceInvocable& info) {
  return codec->Entrant() == info.Modes.Contient(mpEntrant) && codec->Sortant() == info.Modes.Contient(mpSortant);
}

// Documents go over the link without a copy.
Octets Invoquer(IInvocateurService& invocateur, const TGuid& service, Integer indice, OctetsPartages donnees,
                Integer autorisations) {
  // The network invoker can take the data in parts; other invokers receive them joined into one
  // buffer.
  auto* const reseau = dynamic_cast<TNetInvocateurService*>(&invocateur);
  return reseau ? reseau->Appeler(service, indice, std::move(donnees), autorisations)
                : invocateur.Invoquer(service, indice, donnees.Reunir(), autorisations);
}

TContexteSerialisation* ContexteDe(TBaseXi* base) { return base ? &base->ContexteSerialisation() : nullptr; }

}  // namespace

// Indice is 3 plus the number of operations registered before, so the order of declaration fixes
// the number sent over the link: the first operation is 3, and inserting one shifts those behind
// it. The service keeps a bare pointer to this object, which must therefore stay where it is.
OperationBase::OperationBase(TServiceInvocable& service, DroitDAppel droit, std::string_view nom,
                             std::string_view declaration, std::span<const Codec* const> codecs)
    : Nom(nom),
      Codecs(codecs),
      Indice(TProxyAutoServiceInvocable::kPremiereMethode + static_cast<Integer>(service.Operations.size())),
      Droit(droit),
      FEnTransaction(service.ListeProxies.Base && !EstParElement()),
      FService(service),
      FDeclaration(declaration) {
  service.Operations.push_back(this);
}

// Such an operation gets no transaction around its body, even when the list has a base.
bool OperationBase::EstParElement() const { return std::ranges::any_of(Codecs, EstOption); }

// The latest wrapper is the outermost, and it decides whether and when the earlier body runs. Set
// the body first: wrapping an empty one would make Appeler believe that there is a body.
void OperationBase::Encadrer(std::function<void(const std::function<void()>& corps)> autour) {
  FCorps = [corps = std::move(FCorps), autour = std::move(autour)](void* const* adresses) {
    autour([&] { corps(adresses); });
  };
}

// The last word of each declaration.
std::vector<std::string_view> OperationBase::NomsParametres() const {
  std::vector<std::string_view> noms;
  int niveau = 0;
  // Starting at 1 gives an empty declaration no names at all. The step past the end acts as a
  // comma and closes the last name.
  for (std::size_t fin = 1; fin <= FDeclaration.size(); ++fin) {
    const char c = fin < FDeclaration.size() ? FDeclaration[fin] : ',';
    niveau += (c == '<') - (c == '>');
    // A comma between angle brackets belongs to a type, so NumeroSelon<0, A, B> does not split its
    // parameter.
    if (c != ',' || niveau > 0) continue;
    const std::size_t debut = FDeclaration.find_last_of(" &>", fin) + 1;
    noms.push_back(FDeclaration.substr(debut, fin - debut));
  }
  return noms;
}

// The order of the calls fixes the offsets: result, interface, parameters. Without a result, the
// interface lies at 8 and the first parameter at 12.
TInfoMethodeServiceInvocable OperationBase::Decrire() const {
  const Trajet trajet{FService.ListeProxies.Base};
  TInfoMethodeServiceInvocable methode{.Nom = std::string(Nom),
                                       .AutorisationsSpeciales = FService.Identite.AutorisationsSpeciales};
  if (Codecs[0]) AjouterResultat(methode, *Codecs[0], Codecs[0]->Decrire(trajet));
  Empiler(methode, 4);  // the interface that it is called on
  const std::vector<std::string_view> noms = NomsParametres();
  for (std::size_t i = 1; i < Codecs.size(); ++i) {
    AjouterParametre(methode, noms[i - 1], *Codecs[i], Codecs[i]->Decrire(trajet));
  }
  // Positions of parameters do not count the result, so it is cut off the front when there is one.
  NommerLesGenres(std::span(methode.InfoParametres).last(noms.size()));
  return methode;
}

// Clearing first means that a mismatch leaves the operation unavailable for sending, even if an
// earlier match had succeeded. Number, name and directions must all agree, and a different count
// of parameters fails too.
void OperationBase::Rapprocher(const TProxyAutoServiceInvocable& publie) {
  FAutorisationsPubliees.reset();
  if (Indice >= std::ssize(publie.InfoMethodes)) return;
  const TInfoMethodeServiceInvocable& methode = publie.InfoMethodes[static_cast<std::size_t>(Indice)];
  if (MajusculesAscii(methode.Nom) != MajusculesAscii(Nom)) return;
  // A missing result has no entry in the published form, so its null slot is skipped.
  if (!std::ranges::equal(Codecs.subspan(Codecs[0] ? 0 : 1), methode.InfoParametres, MemeSens)) return;
  FAutorisationsPubliees = methode.AutorisationsSpeciales;
}

void OperationBase::Appeler(void* const* adresses) const {
  if (FCorps) return Executer(adresses);
  if (FAutorisationsPubliees) return Envoyer(adresses);
  throw std::runtime_error(
      fmt::format("L'opération {}.{} n'est pas offerte sous cette forme par le serveur", FService.Identite.Nom, Nom));
}

void OperationBase::Executer(void* const* adresses) const {
  for (std::size_t i = 1; i < Codecs.size(); ++i) {
    // Parameters that are only answered are emptied, so the body does not see what the caller left
    // in them.
    if (!Codecs[i]->Entrant()) Codecs[i]->Vider(adresses[i]);
  }
  if (!FEnTransaction) return FCorps(adresses);
  const auto transaction = FService.ListeProxies.Base->CreerTransaction(false);
  FCorps(adresses);
  // Only a result of type IResultat is passed on to the end of the transaction; for others null
  // stands in. An exception from the body leaves before this point.
  const bool avecResultat = Codecs[0] && Codecs[0]->Type == typeid(IResultat);
  CommitOuRollback(*transaction, avecResultat ? *static_cast<IResultat*>(adresses[0]) : nullptr);
}

// What is sent goes in the order of the declaration; what is answered in the reverse order, the result last.
void OperationBase::Ecrire(const Trajet& trajet, IFormatter& formatter) const {
  formatter.Contexte = ContexteDe(trajet.Base);
  for (std::size_t rang = 0; rang < Codecs.size(); ++rang) {
    const std::size_t i = trajet.EstReponse ? Codecs.size() - 1 - rang : rang;
    // Porte also receives the null codec of a missing result and has to refuse it, as the codec is
    // used right after.
    if (trajet.Porte(Codecs[i])) Codecs[i]->Ecrire(trajet, formatter, trajet.Adresses[i]);
  }
}

void OperationBase::Lire(Trajet trajet, Lecteur& lecteur) const {
  lecteur.Contexte = ContexteDe(trajet.Base);
  for (std::size_t rang = 0; rang < Codecs.size(); ++rang) {
    const std::size_t i = trajet.EstReponse ? Codecs.size() - 1 - rang : rang;
    if (trajet.Porte(Codecs[i])) Codecs[i]->Lire(trajet, lecteur, trajet.Adresses[i]);
  }
  // Checked after the loop because answers come in reverse: with the choosing parameter at 0 and
  // the article at 1, the article is read before the value it depends on.
  for (const auto& [parametre, genre] : trajet.GenresLus) {
    if (trajet.Genre(parametre) != genre) throw EReadError();
  }
}

// Relies on Appeler having found FAutorisationsPubliees set. Answers are read straight into the
// caller's variables, through the same addresses that the request was written from.
void OperationBase::Envoyer(void* const* adresses) const {
  const TListeProxiesServicesInvocables& liste = FService.ListeProxies;
  FormatterPartage demande;
  Ecrire({liste.Base, adresses, false}, demande);
  const Octets octets =
      Invoquer(*liste.Invocateur(), FService.Identite.Guid, Indice, demande.Prendre(), *FAutorisationsPubliees);
  Lecteur reponse(octets);
  Lire({liste.Base, adresses, true}, reponse);
}

void OperationBase::Recevoir(Lecteur& demande, IFormatter& reponse) const {
  std::vector<std::shared_ptr<void>> valeurs;
  std::vector<void*> adresses;
  // `valeurs` owns the values and `adresses` points to them, slot for slot, with null for a
  // missing result; both must last until the answer is written.
  for (const Codec* codec : Codecs) adresses.push_back(valeurs.emplace_back(codec ? codec->Creer() : nullptr).get());
  Lire({FService.ListeProxies.Base, adresses.data(), false}, demande);
  Appeler(adresses.data());
  Ecrire({FService.ListeProxies.Base, adresses.data(), true}, reponse);
}

/*
 * Checks calls to services of another program, with both ends in one process. A proxy in distants
 * writes its arguments, ServeurDeServices carries the order through bytes, and the body assigned
 * to the service in locaux runs and answers by the same way. The owner's base and its copy number
 * the same country differently, so article numbers must be converted between them. connecte
 * fetches what the server offers and has to run before a method of distant can succeed. Some tests
 * call the local service directly instead, with forged bytes or to see failed changes undone.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "application/journaux/formateur_texte.h"
#include "domaine/tables.h"
#include "fondation/serialisation/flux.h"
#include "liaison/liaison.h"
#include "liaison/ordres/interlocuteurs.h"
#include "liaison/services/declarer.h"
#include "liaison/services/invocation.h"
#include "tests/domaine/base.h"

namespace {

using namespace std::string_literals;
using testing::HasSubstr;
using testing::ThrowsMessage;

// The values follow the order of the types in NumeroSelon below: 0 is void, 1 TXiSite, 2 TXiPays.
// Changing one list without the other would look numbers up in the wrong table.
enum class Endroit : std::uint8_t { Aucun, Site, Pays };
struct Etiquette {
  std::string Texte;
  std::array<std::uint16_t, 3> Mots;
};
// The pointer serves only to choose the overload. The order of the tuple is the order of the
// fields in the bytes: Texte, then Mots.
constexpr auto ChampsTransmis(const Etiquette*) {
  return std::tuple(ChampTransmis("Texte", &Etiquette::Texte), ChampTransmis("Mots", &Etiquette::Mots));
}

struct IServiceEssai : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceEssai", "{00000001-0002-0003-0405-060708090A0B}"_guid,
                                             kClientBaseProduit, 12};
  using TServiceInvocable::TServiceInvocable;

  // Methods are called by a number that follows the order of declaration, starting at 3 for this
  // one, so Nommer is 5 and Remplir 6 in the forged calls below. Inserting a method would shift
  // those after it.
  FONCTION(Integer, Compter, const Etiquette& AEtiquette, Cardinal& ATotal, Sortie<bool> AFini);
  OPERATION(Creer, std::string ANom, Sortie<Numero<TXiPays>> ANumeroCree);
  FONCTION(std::string, Nommer, NumeroSelon<1, void, TXiSite, TXiPays> ANumero, Endroit AGenre);
  PROCEDURE(Remplir, std::shared_ptr<TFluxSerialisable> AFlux, const Numeros<TXiPays>& APays);
};

// What an older main server publishes under the same identifier.
struct IServiceEssaiAncien : TServiceInvocable {
  static constexpr IdentiteService kIdentite = IServiceEssai::kIdentite;
  using TServiceInvocable::TServiceInvocable;

  // ATotal is passed by value here and by reference in IServiceEssai, which is enough for the two
  // methods not to match. The lower-case name of the next one makes no difference.
  FONCTION(Integer, Compter, const Etiquette& AEtiquette, Cardinal ATotal, Sortie<bool> AFini);
  OPERATION(creer, std::string ANom, Sortie<Numero<TXiPays>> ANumeroCree);
};

struct IServiceReserve : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceReserve", "{00000002-0002-0003-0405-060708090A0B}"_guid,
                                             kClientBaseUtilisateurs};
  using TServiceInvocable::TServiceInvocable;

  PROCEDURE(Faire);
};

// A main server at the end of a wire: every order is written, read, executed, and answered the same way.
struct ServeurDeServices : TInterlocuteur {
  explicit ServeurDeServices(const Hote& programme) : TInterlocuteur(programme, TComportementSynchrone) {}

  // recu is filled only from the bytes of demande, so anything the order fails to write is missing
  // at the other end. Demande is noted before the permission check and Reponse after the call, so
  // a refusal leaves the Reponse of an earlier order in place. The answer is read back into the
  // caller's own order, which is how outputs reach the proxy.
  IResultat TraiterSynchrone(TOrdreReseau& ordre, Integer autorisations) override {
    TBinaryFormatter demande, reponse;
    ordre.SerialiserTout(demande, FormatSerialisation::Complet);
    TOrdreInvocationService recu;
    Lecteur lectureDemande(demande.Contenu());
    recu.DeserialiserRequete(lectureDemande);
    Autorisations.push_back(autorisations);
    Demande = recu.Suite.Ecrits;
    if (!recu.EstPermis(Client)) return std::make_shared<TErreur>("refusé");
    recu.TraiterLocalement({Programme, autorisations, &Client});
    Reponse = recu.Donnees;
    recu.SerialiserReponse(reponse);
    Lecteur lectureReponse(reponse.Contenu());
    ordre.DeserialiserReponse(lectureReponse);
    return nullptr;
  }
  // A service call needs its answer, so one sent without waiting is a mistake that must stop the
  // test.
  IResultat TraiterAsynchrone(TOrdreReseau&, Integer) override { throw std::logic_error("services wait"); }

  Appelant Client{.Logue = true};
  std::vector<Integer> Autorisations;
  Octets Demande, Reponse;
};

struct ServicesDistants : testing::Test {
  ServicesDistants() {
    DeclarerClassesLiaison();
    // The copy numbers its countries otherwise than their owner.
    const Cardinal trou = pays("Atlantide");
    utopie = pays("Utopie");
    // Has to come before the image is read. Without this hole both bases could give Utopie the
    // same number, and a proxy that sent its numbers unconverted would pass.
    proprietaire.Xi.Pays.DetruireCS(trou);
    copie.Lire(proprietaire.Image());
    programme.Offrir(offres);
    offres.DeclarerObjetReseau(kBaseProduit, locaux);
    locaux.Declarer<IServiceReserve>().Faire = [] {};
    distants.Declarer<IServiceReserve>();
  }
  Cardinal pays(const std::string& nom) {
    return proprietaire.Xi.Pays.Creer([&](TypePays& pays) { pays.Nom = pays.Nationalite = nom; });
  }
  // Goes through the ident, which both bases share, as the numbers differ. The owner must still
  // have the country when this is called.
  Cardinal dansLaCopie(Cardinal pays) { return copie.Xi.Pays.IdentEnNumero(proprietaire.Xi.Pays.NumeroEnIdent(pays)); }
  void connecte() { ChargerProxiesDistants(distants, serveur, kBaseProduit); }

  // Members are built in this order: the lists take the addresses of the two bases, local and
  // distant refer into the lists, and serveur uses programme.
  BaseCX proprietaire, copie;
  Cardinal utopie;
  TListeProxiesServicesInvocables locaux{&proprietaire.Xi}, distants{&copie.Xi};
  IServiceEssai& local = locaux.Declarer<IServiceEssai>();
  IServiceEssai& distant = distants.Declarer<IServiceEssai>();
  Hote programme;
  TGestionnaireIdentificationReseau offres;
  ServeurDeServices serveur{programme};
};

TEST_F(ServicesDistants, InputsGoInOrderAndOutputsComeBackInReverse) {
  local.Compter = [](const Etiquette& etiquette, Cardinal& total, bool& fini) {
    total += etiquette.Mots[2];
    fini = true;
    return static_cast<Integer>(etiquette.Texte.size());
  };
  connecte();
  Cardinal total = 1;
  bool fini = false;
  // The text "é" has two bytes in UTF-8, hence the result 2, and the total becomes 1 + 3 = 4.
  EXPECT_EQ(distant.Compter({"é", {1, 2, 3}}, total, fini), 2);
  EXPECT_EQ(total, 4u);
  EXPECT_TRUE(fini);
  // The request holds the length 2 and the text, three words of 16 bits, then the total 1; AFini
  // is an output and is absent. The answer starts from the last parameter: fini 1, total 4, and
  // finally the result 2.
  EXPECT_EQ(serveur.Demande, "\2\0\0\0é\1\0\2\0\3\0\1\0\0\0"s);
  EXPECT_EQ(serveur.Reponse, "\1\4\0\0\0\2\0\0\0"s);
  EXPECT_THAT(serveur.Autorisations, testing::ElementsAre(0, 0, 0, 13));
}

TEST_F(ServicesDistants, ArticlesTravelByIdentAndObjectsComeBackInPlace) {
  local.Nommer = [&](Cardinal pays, Endroit) { return proprietaire.Xi.Pays.Get(pays).Nom; };
  local.Remplir = [&](const auto& flux, const TCardinalDynArray& pays) {
    flux->Contenu += proprietaire.Xi.Pays.Get(pays.at(0)).Nom;
  };
  connecte();
  ASSERT_NE(dansLaCopie(utopie), utopie);
  EXPECT_EQ(distant.Nommer(dansLaCopie(utopie), Endroit::Pays), "Utopie");
  // The body appends to the object it received, and the change has to appear in this same object,
  // not in a new one.
  const auto flux = std::make_shared<TFluxSerialisable>("en ");
  distant.Remplir(flux, {dansLaCopie(utopie)});
  EXPECT_EQ(flux->Contenu, "en Utopie");

  // Aucun selects void, so there is no table in which the number 1 could be converted.
  EXPECT_THAT([&] { distant.Nommer(1, Endroit::Aucun); }, ThrowsMessage<std::runtime_error>(HasSubstr("du genre")));
  // Taken before the country is destroyed, since the conversion asks the owner for its ident. The
  // copy still holds the country afterwards, so the number is good here and unknown only to the
  // owner.
  const Cardinal perime = dansLaCopie(utopie);
  proprietaire.Xi.Pays.DetruireCS(utopie);
  EXPECT_THROW(distant.Nommer(perime, Endroit::Pays), EExceptionArticleInexistant);
}

TEST_F(ServicesDistants, ForgedCallsReachNoBody) {
  // std::logic_error is not a std::runtime_error, so a body that was reached would fail the
  // EXPECT_THROW below. The last numbers of the table lie just after Remplir, just before Compter,
  // and below zero.
  local.Nommer = [](Cardinal, Endroit) -> std::string { throw std::logic_error("reached"); };
  local.Remplir = [](const auto&, const auto&) { throw std::logic_error("reached"); };
  const std::pair<Integer, Octets> appels[] = {{5, "\2\0\0\0\0\1"s},  // a country that is said to be a site
                                               {5, "\2\0\0\0\0\3"s},  // no such kind
                                               {5, "\2\0\0"s},        // cut
                                               {6, "\7\0\0\0TERREUR\0\0\0\0\0\0\0\0\0"s},  // an object of another class
                                               {6, "\3\0\0\0NIL\xff\xff\xff\x7f"s},        // more numbers than bytes
                                               {7, ""},
                                               {2, ""},
                                               {-1, ""}};
  for (const auto& [methode, donnees] : appels) {
    EXPECT_THROW(local.InvoquerLocalement(methode, donnees), std::runtime_error) << methode;
  }
}

TEST_F(ServicesDistants, AnErrorOrAnExceptionTakesTheChangesBack) {
  // The country is created before either failure, so there is a change to take back each time. The
  // image is compared after both, and the last call shows that a success is kept.
  local.Creer = [&](const std::string& nom, Cardinal& cree) -> IResultat {
    cree = pays(nom);
    if (nom == "lève") throw std::runtime_error("non");
    return nom == "erreur" ? std::make_shared<TErreur>("non") : nullptr;
  };
  const Octets avant = proprietaire.Image();
  Cardinal cree = 0;
  EXPECT_THROW(local.Creer("lève", cree), std::runtime_error);
  EXPECT_NE(local.Creer("erreur", cree), nullptr);
  EXPECT_EQ(proprietaire.Image(), avant);
  EXPECT_EQ(local.Creer("Lilliput", cree), nullptr);
  EXPECT_EQ(proprietaire.Xi.Pays.Get(cree).Nom, "Lilliput");
}

TEST_F(ServicesDistants, WhatTheServerOffersOtherwiseOrNotAtAllFailsAtItsUse) {
  // Declared before connecte, so that its description is the one fetched. Only Creer matches; the
  // other methods do not prevent the connection and fail when they are called. IServiceReserve
  // belongs to the user base, which connecte does not load, so it cannot even be accessed.
  locaux.Declarer<IServiceEssaiAncien>().creer = [](const std::string&, Cardinal&) {};
  connecte();
  Cardinal nombre = 0;
  bool fini = false;
  EXPECT_EQ(distant.Creer("Lilliput", nombre), nullptr);
  const auto nonOfferte = ThrowsMessage<std::runtime_error>(HasSubstr("pas offerte"));
  EXPECT_THAT([&] { distant.Compter({}, nombre, fini); }, nonOfferte);
  EXPECT_THAT([&] { distant.Nommer(0, Endroit::Pays); }, nonOfferte);
  EXPECT_THAT([&] { distants.Acceder<IServiceReserve>(); },
              ThrowsMessage<std::runtime_error>("Service non recensé {00000002-0002-0003-0405-060708090A0B}"));
}

TEST_F(ServicesDistants, BeforeItsLoginAClientLearnsOfTheUserBaseAndCallsNothing) {
  offres.DeclarerObjetReseau(kBaseUtilisateurs, locaux);
  serveur.Client.Logue = false;
  EXPECT_THROW(connecte(), std::runtime_error);
  ChargerProxiesDistants(distants, serveur, kBaseUtilisateurs);
  // The refusal that the server returns as a result is thrown here as EResultat, since a PROCEDURE
  // has no result to give it in. After the login the same proxy works without being loaded again.
  EXPECT_THROW(distants.Acceder<IServiceReserve>().Faire(), EResultat);
  serveur.Client.Logue = true;
  distants.Acceder<IServiceReserve>().Faire();
  EXPECT_EQ(serveur.Autorisations.back(), 18);
}

TEST_F(ServicesDistants, DescriptorsHaveTheOffsetsOfA32BitStackAndSurviveTheLink) {
  TBinaryFormatter flux;
  flux.SerialiserObjet(local.Decrire().get(), FormatSerialisation::Complet);
  Lecteur lecteur(flux.Contenu());
  const auto lu =
      std::dynamic_pointer_cast<TProxyAutoServiceInvocable>(lecteur.DeserialiserObjet(FormatSerialisation::Complet));
  ASSERT_TRUE(lu && lecteur.Fini());

  // Method, parameter, offset and modes. The parameters of Compter lie four bytes apart, at 12, 16
  // and 20, and Mots is at 4 because Texte counts for four bytes, whatever a std::string takes in
  // this build. AEtiquette is only sent and has 5, AFini only comes back and has 6, and ATotal
  // does both and has 5 | 6 = 7. "compter" also shows that the case of a name is ignored.
  const std::tuple<const char*, const char*, Integer, Cardinal> attendus[] = {
      {"compter", "Result", 0, 2}, {"Compter", "AEtiquette", 12, 5}, {"Compter", "ATotal", 16, 7},
      {"Compter", "AFini", 20, 6}, {"Creer", "Result", 8, 6},        {"Creer", "ANom", 16, 1},
      {"Remplir", "AFlux", 12, 3}, {"Remplir", "APays", 16, 1},      {"Compter", "AEtiquette.Mots", 4, 0}};
  for (const auto& [methode, parametre, offset, modes] : attendus) {
    const auto* info = lu->InfoMethodeDeNom(methode)->InfoParametreDeNom(parametre);
    ASSERT_NE(info, nullptr) << parametre;
    EXPECT_EQ(std::pair(info->Offset, Cardinal(info->Modes)), std::pair(offset, modes)) << parametre;
  }
  EXPECT_EQ(lu->InfoMethodes[3].TaillePile, 16);
  // The description names the table of the numbers and the parameter that gives the kind.
  EXPECT_EQ(lu->InfoMethodeDeNom("Remplir")->InfoParametreDeNom("APays.Elements")->Serialisateur->Tables[0], "PAYS");
  EXPECT_EQ(lu->InfoMethodeDeNom("Nommer")->InfoParametreDeNom("ANumero")->Serialisateur->Parties[0].Nom, "AGenre");

  Octets trace;
  TFormateurTexte texte(trace);
  lu->Serialiser(texte, FormatSerialisation::TraceInfoInvocation);
  EXPECT_THAT(trace, testing::AllOf(HasSubstr("InfoParametreGenre"), testing::Not(HasSubstr("_AddRef"))));
}

}  // namespace

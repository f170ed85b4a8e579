#pragma once

#include <gmock/gmock.h>

#include <QTest>
#include <deque>

#include "controles/boites/boite_de_dialogue.h"
#include "controles/liste/saisie.h"
#include "controles/socle/bureau.h"
#include "controles/socle/parente.h"
#include "fenetres/commun/liste_articles.h"
#include "fenetres/etage_fenetres.h"
#include "fenetres/habillage.h"
#include "serveur/serveur_principal.h"
#include "services/resultats.h"
#include "tests/application/dossier.h"
#include "tests/serveur/client_de_test.h"
#include "tests/serveur/processus.h"

// The whole program with its window, and a main server on the same loop. Controls are found as a user finds them: by
// what they say, among those that show.
class DevantLaFenetre : public testing::Test {
 protected:
  using enum TypeEtatClient;

  DevantLaFenetre() {
    DeclarerClassesServices();
    std::filesystem::create_directories(maison);
    for (const char* nom : {"Config.lng", "CxServeurHttp.fr.langue", "wwwroot"}) {
      create_symlink(std::filesystem::path(PROGRAMME).parent_path() / nom, maison / nom);
    }
    setenv("ORSOLEN_DOSSIER", (maison / "").c_str(), 1);
    setenv("ORSOLEN_REGISTRE_MACHINE", (maison / "machine.reg").c_str(), 1);
    setenv("APPDATA", (maison / "utilisateur").c_str(), 1);
    Boucle boucle;
    ClientDeTest modele(boucle, dossier / "modele");
    TBaseXiCX neuve(0);
    TNetBaseCX(neuve, modele.NetBase.Environnement()).CreerBaseAvecFichiers(fichier);
  }
  ~DevantLaFenetre() override {
    for (const char* variable : {"ORSOLEN_DOSSIER", "ORSOLEN_REGISTRE_MACHINE", "APPDATA"}) unsetenv(variable);
  }

  // Runs the program, told to call the main server as a server ("S") or as a controller ("C"), until the scenario ends.
  void Jouer(const Tache& scenario, const std::string& pair = "S", const std::vector<std::string>& options = {}) {
    portServeur = PortLibre();
    std::vector<std::string> ligne{"CxServeurHttp",  "-" + pair + "T", std::to_string(portServeur),
                                   "-" + pair + "A", "127.0.0.1",      "--"};
    ligne.insert(ligne.end(), options.begin(), options.end());
    TApplicationServeurHttp application(TCmdLine(ligne), dialogue);
    FBoucle = &application.GetBoucle();
    FEtage = &application.Ajouter<EtageFenetres>(application, AjouterEtages(application), dialogue);
    DemarrerServeur();
    const auto regard = FBoucle->Minuterie(std::chrono::milliseconds(2), true, [this] { FaireLeGesteSuivant(); });
    const auto secours = FBoucle->Minuterie(std::chrono::seconds(60), false, [this] {
      ADD_FAILURE() << "nobody ended the wait";
      FBoucle->Terminer();
    });
    FBoucle->Differer([&] {
      EXPECT_NO_THROW(scenario());
      FBoucle->Terminer();
    });
    EXPECT_EQ(application.Execute(), 0);
    EXPECT_THAT(FGestes, testing::IsEmpty());
    serveur.reset();
  }
  void DemarrerServeur() { serveur.emplace(*FBoucle, journal, fichier).Ecouter({TIPAddress::Loopback(), portServeur}); }
  static std::uint16_t PortLibre() { return PortLocal(EcouterTcp(TIPAddress(), 0, 1)); }

  Poste& poste() { return FEtage->GetPoste(); }
  TFicheServeurHttp& fiche() { return FEtage->Fiche(); }

  // Throws when it does not come true.
  void Attendre(const std::function<bool()>& vrai) {
    if (!FBoucle->AttendreUtilisateur(vrai)) throw std::runtime_error("waited in vain");
    Servir();
  }
  void AttendreEtat(TypeEtatClient etat) {
    Attendre([=, this] { return poste().Etat() == etat; });
  }
  static void Servir() {
    for (int i = 0; i < 3; ++i) Bureau::Courant().TraiterMessages();
  }

  QWidget& Dessus() { return QApplication::activeModalWidget() ? *QApplication::activeModalWidget() : fiche(); }
  template <typename Controle>
  Controle& Trouver(const QString& nom) {
    for (QWidget* controle : Dessus().findChildren<QWidget*>()) {
      const auto* bouton = dynamic_cast<QAbstractButton*>(controle);
      const bool nomme = controle->accessibleName() == nom || (bouton && bouton->text().remove('&') == nom);
      if (auto* trouve = dynamic_cast<Controle*>(controle); trouve && nomme && controle->isVisible()) return *trouve;
    }
    throw std::runtime_error("no control named " + DepuisQt(nom));
  }
  std::string Lisible() {
    QString textes;
    for (const QLabel* texte : Dessus().findChildren<QLabel*>())
      textes += texte->isVisible() ? texte->text() + '\n' : "";
    return DepuisQt(textes);
  }

  void Cliquer(const QString& nom) {
    auto& bouton = Trouver<QAbstractButton>(nom);
    QTest::mouseClick(&bouton, Qt::LeftButton, {}, {8, bouton.height() / 2});
  }
  void Remplir(const QString& nom, const QString& texte) {
    auto& champ = Trouver<QLineEdit>(nom);
    champ.selectAll();
    QTest::keyClick(&champ, Qt::Key_Delete);
    QTest::keyClicks(&champ, texte);
    QTest::keyClick(&champ, Qt::Key_Return);
  }
  void Aller(std::string_view adresse) {
    fiche().Ecran->Travail->PermuterSurAdresse("TRAVAIL/" + std::string(adresse));
    Servir();
  }
  QAction& Commande(const QString& titre) {
    for (QAction* element : fiche().findChildren<QAction*>()) {
      if (element->text().remove('&') == titre) return *element;
    }
    throw std::runtime_error("no command named " + DepuisQt(titre));
  }
  void DonnerLeCompte(const QString& login, const QString& motDePasse) {
    Remplir("Code de l'utilisateur", login);
    Remplir("Mot de passe", motDePasse);
    Cliquer("Valider");
  }
  void Identifier(const QString& login = "spr", const QString& motDePasse = "") {
    AttendreEtat(EHC_EnCoursDeSaisieDuLogin);
    DonnerLeCompte(login, motDePasse);
    AttendreEtat(EHC_EnEdition);
  }
  void Publier() {
    Remplir("Port du site", QString::number(PortLibre()));
    Cliquer("Publier le site");
  }

  // What the user does when the program next waits for him; one gesture after the other.
  void Quand(std::function<bool()> pret, Tache geste) { FGestes.emplace_back(std::move(pret), std::move(geste)); }
  void DansLaBoite(Tache geste) {
    Quand([] { return QApplication::activeModalWidget() != nullptr; }, std::move(geste));
  }
  void Repondre(const QString& bouton) {
    DansLaBoite([=, this] {
      boite = Lisible();
      Cliquer(bouton);
    });
  }
  void Taper(const QString& texte, QKeyCombination fin = Qt::Key_Return) {
    Quand([] { return EstSaisieEnCours(); },
          [=, this] {
            for (QLineEdit* champ : Dessus().findChildren<QLineEdit*>()) {
              if (!Ancetre<ListeArticles>(champ)) continue;
              QTest::keyClicks(champ, texte);
              return QTest::keyClick(champ, fin.key(), fin.keyboardModifiers());
            }
          });
  }
  void AttendreLesGestes() {
    Attendre([this] { return FGestes.empty() && !QApplication::activeModalWidget(); });
  }

  // With the variable CAPTURES, a picture of the window in front, in that folder.
  void Capturer(const QString& nom, QWidget* autre = nullptr) {
    const QString captures = qEnvironmentVariable("CAPTURES");
    if (!captures.isEmpty()) (autre ? *autre : Dessus()).grab().save(captures + "/" + nom + ".png");
  }

  DossierDeTest dossier;
  const std::filesystem::path maison = dossier / "programme", fichier = dossier / "Ecole.cmx";
  JournalEnMemoire journal;
  std::optional<ServeurPrincipal> serveur;
  std::uint16_t portServeur = 0;
  std::string boite;  // what the last one that was answered said

 private:
  void FaireLeGesteSuivant() {
    if (FGestes.empty() || !FBoucle->AccepteSaisie() || !FGestes.front().first()) return;
    const Tache geste = std::move(FGestes.front().second);
    FGestes.pop_front();
    EXPECT_NO_THROW(geste());
  }

  Habillage FHabillage;
  TDialogueAvecFenetres dialogue;
  Boucle* FBoucle = nullptr;
  EtageFenetres* FEtage = nullptr;
  std::deque<std::pair<std::function<bool()>, Tache>> FGestes;
};

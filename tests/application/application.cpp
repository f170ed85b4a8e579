/*
 * Runs a TApplicationOrsolen with a test dialogue and checks the order of its stages, its idle
 * work, and how it ends or fails. Stages, services and posted callbacks append marks to shared
 * strings, so one comparison checks a whole sequence. What is posted before Execute runs inside
 * it, once the loop turns.
 */
#include "application/application.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <stdexcept>

#include "plateforme/fichiers/fichiers.h"
#include "tests/application/dossier.h"

using namespace std::chrono_literals;

namespace {

// Messages are joined without a separator, so three reports of "!" read "!!!". FairePatienter runs
// the work at once, before it returns.
struct DialogueDeTest : IDialogue {
  void Afficher(std::string_view, std::string_view message) override { textes += message; }
  bool Confirmer(std::string_view, std::string_view) override { return false; }
  void FairePatienter(std::string_view, std::string_view, const std::function<void()>& traitement) override {
    traitement();
  }
  void Informer(std::string_view, std::string_view) override {}
  std::string textes;
};

class Application : public testing::Test {
 protected:
  // Notes "+a" "*a" "-a" when it initialises, launches, finalises.
  struct EtageDeTest : Etage {
    EtageDeTest(Application& test, char nom, char echec) : test(test), nom(nom), echec(echec) {}
    void Passer(char moment) {
      // Noted before the exception, so a stage that fails still shows that it was entered.
      test.journal += {moment, nom};
      if (moment == echec) throw std::runtime_error("panne");
    }
    void Initialiser() override { Passer('+'); }
    void Lancer() override { Passer('*'); }
    // echec must not be '-': Finaliser is noexcept, and an exception leaving it would end the
    // program.
    void Finaliser() noexcept override { Passer('-'); }
    Application& test;
    char nom, echec;
  };

  // Only the middle stage can fail, at the moment given by its mark; 0 matches no moment. The
  // result is the exit code of Execute.
  int Executer(char echecDeB = 0) {
    application.Ajouter<EtageDeTest>(*this, 'a', '\0');
    application.Ajouter<EtageDeTest>(*this, 'b', echecDeB);
    application.Ajouter<EtageDeTest>(*this, 'c', '\0');
    return application.Execute();
  }
  void AjouterService(TServicesApplication::TypeGenreService genre, std::function<void()> travail) {
    struct Service : TServiceOrsolen {
      Service(TMulticastEventsManager& evenements, std::function<void()> travail)
          : TServiceOrsolen("", evenements), travail(std::move(travail)) {}
      // The comma runs the work first, then gives a null result; an exception from the work goes
      // through to the caller.
      IResultat Traiter() override { return travail(), nullptr; }
      std::function<void()> travail;
    };
    application.GetServices().Ajouter(std::make_shared<Service>(application.GetEvenements(), std::move(travail)), genre,
                                      TServicesApplication::TypePriorite::PS_1, true);
  }

  std::string journal;
  // Declared before application, which receives it by reference: members are destroyed in reverse
  // order, so the dialogue outlives its user.
  DialogueDeTest dialogue;
  TApplicationOrsolen application{TCmdLine({"CxServeurHttp"}), dialogue};
};

TEST_F(Application, StagesStartInOrderAndStopInReverse) {
  // Posted before any stage exists, yet the '.' comes after "*c": the loop serves callbacks only
  // when all the stages are launched.
  application.GetBoucle().Poster([&] {
    journal += '.';
    application.GetBoucle().Terminer();
  });
  EXPECT_EQ(Executer(), 0);
  EXPECT_EQ(journal, "+a+b+c*a*b*c.-c-b-a");
  EXPECT_EQ(dialogue.textes, "");
}

TEST_F(Application, WhatNobodyOwnsLivesUntilNothingWaits) {
  struct Temporaire : TObjetInterfacable {
    explicit Temporaire(std::string& journal) : journal(journal) {}
    ~Temporaire() override { journal += 'x'; }
    std::string& journal;
  };
  Boucle& boucle = application.GetBoucle();
  boucle.Poster([&] {
    // The collector gets the only pointer to the object, so 'x' marks the moment when it lets go.
    application.GetRamasseMiettes().Ajouter(std::make_shared<Temporaire>(journal));
    bool fini = false;
    const Boucle::Abonnement reveil = boucle.Minuterie(1ms, false, [&] { fini = true; });
    boucle.AttendreQue([&] { return fini; });  // idle, but inside a wait
    // This mark precedes 'x' only if the nested wait above released nothing.
    journal += '.';
    AjouterService(TServicesApplication::TypeGenreService::S_OnIdle, [&] { boucle.Terminer(); });
  });
  EXPECT_EQ(application.Execute(), 0);
  EXPECT_EQ(journal, ".x");
}

TEST_F(Application, WhatIsUnderWayMayFinish) {
  struct EtageOccupe : Etage {
    explicit EtageOccupe(std::string& journal) : journal(journal) {}
    // Agrees only when a '.' came just before this call. The calls before the timer leave "f",
    // "ff" and so on and answer false, so the application has to ask again until the journal ends
    // with ".f".
    bool Fermer() override { return (journal += 'f').ends_with(".f"); }
    std::string& journal;
  };
  application.Ajouter<EtageOccupe>(journal);
  Boucle& boucle = application.GetBoucle();
  // Held outside the callback, because the timer falls due after the callback has returned.
  Boucle::Abonnement travail;
  boucle.Poster([&] {
    application.Terminer();
    travail = boucle.Minuterie(1ms, false, [&] { journal += '.'; });
  });
  EXPECT_EQ(application.Execute(), 0);
  EXPECT_TRUE(journal.ends_with(".f")) << journal;
}

TEST_F(Application, AskedTwiceItEndsAtOnce) {
  struct EtageBloque : Etage {
    bool Fermer() override { return false; }
  };
  application.Ajouter<EtageBloque>();
  application.GetBoucle().Poster([&] {
    application.Terminer();
    // The stage never agrees to close, so only this second request can let Execute return.
    application.Terminer();
  });
  EXPECT_EQ(application.Execute(), 0);
}

TEST_F(Application, AFailedStartStopsWhatHadBegun) {
  EXPECT_EQ(Executer('+'), 1);
  // The stage that failed is finalised too, since it had begun; 'c' was never initialised and is
  // left alone.
  EXPECT_EQ(journal, "+a+b-b-a");
  EXPECT_EQ(dialogue.textes, "panne");
}

TEST_F(Application, ToldToEndWhileItStartsItGoesNoFurther) {
  struct EtageEnAttente : Etage {
    explicit EtageEnAttente(TApplicationOrsolen& application) : application(application) {}
    void Initialiser() override {
      application.GetBoucle().Poster([this] { application.Terminer(); });
      // The condition can never hold, so the wait returns only because the posted callback ends
      // the application; false tells that case from a condition met.
      EXPECT_FALSE(application.GetBoucle().AttendreQue([] { return false; }));
    }
    TApplicationOrsolen& application;
  };
  application.Ajouter<EtageEnAttente>(application);
  EXPECT_EQ(Executer(), 0);
  // The waiting stage was added first, so the three others are neither initialised nor finalised.
  // Ending this way is no failure: the exit code is 0.
  EXPECT_EQ(journal, "");
}

TEST_F(Application, AFailedLaunchStopsEverything) {
  EXPECT_EQ(Executer('*'), 1);
  // 'c' was initialised but not launched, and it is finalised all the same.
  EXPECT_EQ(journal, "+a+b+c*a*b-c-b-a");
}

TEST_F(Application, IdleWorkRunsBetweenEventsAndOnlyTheRightPartInsideWaits) {
  std::string tours;
  AjouterService(TServicesApplication::TypeGenreService::S_Defaut, [&] {
    tours += 'd';
    throw std::runtime_error("!");  // the others go on
  });
  AjouterService(TServicesApplication::TypeGenreService::S_OnIdle, [&] { tours += 'i'; });
  Boucle& boucle = application.GetBoucle();
  const auto attendre = [&] {
    tours += '(';
    // Turns the loop from inside a callback, which is what a wait does; the parentheses show what
    // ran during it.
    boucle.Tourner(false);
    tours += ')';
  };
  const auto traitement = [&] {
    attendre();
    application.OnIdleActif = false;
    attendre();
    boucle.Terminer();
  };
  int appels = 0;
  application.OnIdleProc = [&] {
    tours += 'p';
    if (++appels == 2) boucle.Poster(traitement);
    return appels != 1;  // the first time: once more at once
  };
  EXPECT_EQ(Executer(), 0);
  // Two idle rounds give "dpi" each, the second because OnIdleProc first returned false. Inside
  // the wait only 'p' and 'i' run, and with OnIdleActif off nothing does. Each of the three 'd'
  // throws, hence "!!!" in the dialogue.
  EXPECT_EQ(tours, "dpidpi(pi)()d");  // the last one: what the services still have to do
  EXPECT_EQ(dialogue.textes, "!!!");
}

TEST_F(Application, AnotherAccountsTemporaryFolderIsNotInItsWay) {
  const DossierDeTest commun;
  RemplacerFichier(commun / "Orsolen", "");  // stands for a folder that only its owner may open
  setenv("TEMP", (commun / "").c_str(), 1);
  EXPECT_TRUE(std::filesystem::is_directory(application.RepertoireUserTemp()));
  // The environment belongs to the whole process, so the value would otherwise reach the tests
  // that follow.
  unsetenv("TEMP");
}

}  // namespace

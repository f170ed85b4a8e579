/*
 * Runs an event loop with real pipes, timers and tasks, and checks when its callbacks are called.
 * The callbacks append to a string or count, and the final string tells the order in which they
 * ran. Executer blocks until a callback calls Terminer, so each test arranges for one that does.
 * AttendreQue and AttendreUtilisateur, called inside a callback, run the loop one level deeper
 * until their condition holds.
 */
#include "plateforme/boucle.h"

#include <gtest/gtest.h>
#include <sys/epoll.h>
#include <unistd.h>

#include <stdexcept>
#include <string>
#include <thread>

using namespace std::chrono_literals;

namespace {

// Owns both ends of a pipe. One byte written by Remplir makes the reading end ready for epoll
// until Vider takes it out.
struct Tube {
  int lecture, ecriture;
  Tube() {
    int bouts[2];
    if (pipe(bouts) != 0) throw std::runtime_error("pipe");
    lecture = bouts[0];
    ecriture = bouts[1];
  }
  ~Tube() {
    close(lecture);
    close(ecriture);
  }
  void Remplir() const { EXPECT_EQ(write(ecriture, "x", 1), 1); }
  void Vider() const {
    char c;
    EXPECT_EQ(read(lecture, &c, 1), 1);
  }
};

TEST(Boucle, ReadyEventsGoOnInsideAWaitEachOnce) {
  Boucle boucle;
  Tube tubes[3];
  std::string ordre;
  // Declared after the loop and the pipes, so the subscriptions are destroyed first, while both
  // still exist.
  Boucle::Abonnement abonnements[3];
  for (int i = 0; i < 3; ++i) {
    tubes[i].Remplir();
    abonnements[i] = boucle.Surveiller(tubes[i].lecture, EPOLLIN, [&, i](std::uint32_t) {
      tubes[i].Vider();
      ordre += std::to_string(i) + (boucle.Profondeur() > 1 ? "'" : "");
      // True just for the first callback, when the text is "0". The two others then add "1'" and
      // "2'" at depth 2, which makes 1 + 2 + 2 = 5 characters and ends the wait.
      if (ordre.size() == 1) EXPECT_TRUE(boucle.AttendreQue([&] { return ordre.size() >= 5; }));
      if (boucle.Profondeur() == 1) boucle.Terminer();
    });
  }
  boucle.Executer();
  EXPECT_EQ(ordre, "01'2'");
}

TEST(Boucle, ACancelledSourceIsNeverCalledEvenWhenItWasReady) {
  Boucle boucle;
  Tube tubes[2];
  Boucle::Abonnement abonnements[2];
  int appels = 0;
  for (int i = 0; i < 2; ++i) {
    tubes[i].Remplir();
    abonnements[i] = boucle.Surveiller(tubes[i].lecture, EPOLLIN, [&](std::uint32_t) {
      ++appels;
      // Cancels the subscription whose callback is running as well as the other one, whose pipe
      // still holds its byte. A second call would bring the count to 2.
      for (auto& abonnement : abonnements) abonnement.Annuler();
    });
  }
  const auto fin = boucle.Minuterie(5ms, false, [&] { boucle.Terminer(); });
  boucle.Executer();
  EXPECT_EQ(appels, 1);
}

TEST(Boucle, DeferredTasksWaitForTheEndOfWaits) {
  Boucle boucle;
  std::string ordre;
  boucle.Poster([&] {
    // Were this task run inside the wait, its 'd' would fulfil the condition and come first. It
    // has to wait for 'f', which is added after the wait.
    boucle.Differer([&] {
      ordre += 'd';
      boucle.Terminer();
    });
    // The join makes sure that the task from the other thread is already posted when the wait
    // begins.
    std::thread([&] { boucle.Poster([&] { ordre += 'p'; }); }).join();
    EXPECT_TRUE(boucle.AttendreQue([&] { return !ordre.empty(); }));
    ordre += 'f';
  });
  boucle.Executer();
  EXPECT_EQ(ordre, "pfd");
}

TEST(Boucle, WaitsEndWithTheProgramAndErrorsDoNotEndTheLoop) {
  Boucle boucle;
  std::string erreurs;
  boucle.SurErreur([&](const std::exception& erreur) { erreurs += erreur.what(); });
  boucle.Poster([] { throw std::runtime_error("a"); });
  const auto fin = boucle.Minuterie(1ms, false, [&] { boucle.Terminer(); });
  // The condition never holds, so the wait can end only through Terminer, called by the timer, and
  // then returns false.
  boucle.Poster([&] { EXPECT_FALSE(boucle.AttendreQue([] { return false; })); });
  boucle.Executer();
  EXPECT_EQ(erreurs, "a");
}

TEST(Boucle, TimersHaveTheirTurnAmongEndlessEvents) {
  Boucle boucle;
  int taches = 0;
  const Tache encore = [&] {
    // A way out should the timer never get its turn: the test then fails instead of hanging. The
    // task captures itself by reference, so it must outlive Executer.
    if (++taches == 10'000'000) boucle.Terminer();
    boucle.Poster(encore);
  };
  boucle.Poster(encore);
  const auto fin = boucle.Minuterie(1ms, false, [&] { boucle.Terminer(); });
  boucle.Executer();
  EXPECT_LT(taches, 10'000'000);
}

TEST(Boucle, EndlessPostedAndDeferredTasksTakeTurns) {
  Boucle boucle;
  std::string ordre;
  const auto noter = [&](char lettre) {
    ordre += lettre;
    if (ordre.size() == 6) boucle.Terminer();
  };
  const Tache postee = [&] {
    // Posted again before its letter is noted, so neither queue is empty when the loop chooses.
    // The posted task comes first although the deferred one was queued before it.
    boucle.Poster(postee);
    noter('p');
  };
  const Tache differee = [&] {
    boucle.Differer(differee);
    noter('d');
  };
  boucle.Differer(differee);
  boucle.Poster(postee);
  boucle.Executer();
  EXPECT_EQ(ordre, "pdpdpd");
}

TEST(Boucle, RestIsToldOnceNothingWaits) {
  Boucle boucle;
  int taches = 0;
  for (int i = 0; i < 5; ++i) boucle.Poster([&] { ++taches; });
  boucle.AuRepos([&] {
    EXPECT_EQ(taches, 5);
    boucle.Terminer();
  });
  boucle.Executer();
}

TEST(Boucle, AWaitEndedByIdleWorkDoesNotFallAsleep) {
  Boucle boucle;
  bool fini = false;
  boucle.AuRepos([&] { fini = true; });
  // If the loop slept once the idle work had set fini, this timer would be the next to wake it,
  // after 60 s and beyond the limit of 50 s.
  const auto secours = boucle.Minuterie(60s, false, [] {});
  const auto debut = Boucle::Horloge::now();
  EXPECT_TRUE(boucle.AttendreQue([&] { return fini; }));
  EXPECT_LT(Boucle::Horloge::now() - debut, 50s);
}

TEST(Boucle, DeferredTasksGoOnWhileTheUserIsAwaitedButNotInsideAnotherWait) {
  Boucle boucle;
  std::string ordre;
  // Notes '-' in place of the letter where input is not accepted: 'b' runs inside AttendreQue and
  // gives '-', while 'c' runs inside the inner AttendreUtilisateur and keeps its letter. 'd' has
  // to wait until the outer task is over.
  const auto noter = [&](char lettre) { ordre += boucle.AccepteSaisie() ? lettre : '-'; };
  boucle.Poster([&] {
    boucle.Differer([&] { noter('a'); });
    EXPECT_TRUE(boucle.AttendreUtilisateur([&] { return ordre == "a"; }));
    boucle.Differer([&] {
      noter('d');
      boucle.Terminer();
    });
    boucle.Poster([&] {
      noter('b');
      boucle.Poster([&] { noter('c'); });
      boucle.AttendreUtilisateur([&] { return ordre.size() == 3; });
    });
    boucle.AttendreQue([&] { return ordre.size() == 3; });
  });
  boucle.Executer();
  EXPECT_EQ(ordre, "a-cd");
}

TEST(Boucle, TheNeighbourSleepsInItsPlaceUntilTheNextTimer) {
  Boucle boucle;
  const auto minuterie = boucle.Minuterie(60s, false, [] {});
  boucle.Partager([&](int delai) {
    EXPECT_EQ(boucle.Profondeur(), 1);
    if (delai == 0) return;
    // The delay is in milliseconds: between 50,000 and 60,000 for a timer of 60 s.
    EXPECT_NEAR(delai, 55'000, 5'000);
    boucle.Terminer();
  });
  boucle.Executer();
}

TEST(Boucle, TheNeighbourHasItsTurnAmongEndlessEvents) {
  Boucle boucle;
  int taches = 0, tours = 0;
  const Tache encore = [&] {
    if (++taches == 10'000'000) boucle.Terminer();
    boucle.Poster(encore);
  };
  boucle.Poster(encore);
  boucle.Partager([&](int delai) {
    // A task is always waiting here, so the neighbour is given no time to sleep.
    EXPECT_EQ(delai, 0);
    if (++tours == 3) boucle.Terminer();
  });
  boucle.Executer();
  EXPECT_EQ(tours, 3);
}

}  // namespace

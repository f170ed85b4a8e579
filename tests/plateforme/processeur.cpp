/*
 * Measures how much of a span counts as work, once while sleeping and once while sharing the
 * processor with a busy thread.
 */
#include "plateforme/processeur.h"

#include <gtest/gtest.h>
#include <sched.h>

#include <atomic>
#include <thread>

using namespace std::chrono_literals;

namespace {

TEST(TempsDeTravail, WhatAnotherTakesFromTheProcessorIsNoWorkButAWaitForTheDiskIs) {
  std::atomic<bool> fini = false;
  TempsDeTravail::Duree dispute{}, sommeil{};
  // A thread of its own, so that the binding to one processor ends with it. The thread started
  // inside inherits that binding, and the two share 100 ms, about 50 each.
  std::thread([&] {
    cpu_set_t processeur;
    CPU_ZERO(&processeur);
    CPU_SET(static_cast<std::size_t>(sched_getcpu()), &processeur);
    sched_setaffinity(0, sizeof(processeur), &processeur);
    TempsDeTravail travail;
    travail.Pendant({});
    std::this_thread::sleep_for(100ms);
    sommeil = travail.Pendant(100ms);
    std::thread autre([&] {  // on the same processor
      while (!fini) continue;
    });
    const auto debut = std::chrono::steady_clock::now();
    while (std::chrono::steady_clock::now() - debut < 100ms) continue;
    dispute = travail.Pendant(100ms);
    fini = true;
    autre.join();
  }).join();
  EXPECT_GT(sommeil, 50ms);
  EXPECT_LT(dispute, 80ms);
}

}  // namespace

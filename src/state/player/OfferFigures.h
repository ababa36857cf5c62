#pragma once

namespace game {

// How the player takes offers: ads and videos seen, gold blocks cleared for one, offers refused in a row. The
// rules about when to leave somebody alone read it.
class OfferFigures {
 public:
  static void AddAdRevenue(float revenue);
  static float AdRevenue();

  // --- gold blocks, which ask for a video ---
  static int RewardShowCount();  // videos watched for them
  static void AddRewardShow();
  static int GoldOffers();
  static void AddGoldOffer();
  static int GoldOffersTaken();
  static void AddGoldOfferTaken();
  static int RefusedGold();  // in a row
  static void AddRefusedGold();
  static void ForgetRefusedGold();
  // Whoever keeps refusing them is spared for a while, which is measured in special blocks or in days.
  static bool IsSpared();
  static void Spare(bool isSpared);
  static int SpecialsWhileSpared();
  static void AddSpecialWhileSpared();
  static void ForgetSpecialsWhileSpared();
  static int DaysSpared();  // that he has played
  static void NoteFirstSparedDay();
  static void ForgetSparedDays();

  // --- videos ---
  static void NoteVideoPrice(double ecpm);
  static bool HasPriceOfLastDay();
  static float BestPriceOfLastDay();  // on which he played
  static int VideosSeen();            // without today's
  static void AddVideoSeen();
  static float VideosADay();        // or today's when there are more
  static double TakenVideoShare();  // of the latest that gold blocks offered; -1: not known yet
  static void CountGoldAnswer(bool isTaken);
  static int RefusedVideos();  // in a row
  static void AddRefusedVideo();
  static void ForgetRefusedVideos();
  // The share of taken videos that has once decided about second chances; -1: hasn't yet.
  static float ShareForSecondChance();
  static void SetShareForSecondChance(float share);

  // An ad between two screens covers the game. Still so at the next start: the player has left because of it.
  static bool IsAdOpen();
  static void SetAdOpen(bool isOpen);

 protected:
  static void LoadAdRevenue();
  static void LoadOffers();
  static void BeginOfferDay();
};

}  // namespace game

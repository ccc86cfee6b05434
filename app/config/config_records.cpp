/*
 * Ties the keys of the configuration document to the members of its records. Reading starts at
 * GameConfig::Fields and reaches the nested records through their own Fields methods. A member can
 * be renamed freely, but a changed key no longer matches existing documents, including a set that
 * is stored on the device.
 */
#include "app/config/config_records.h"

#include "platform/record/fields.h"

namespace Vexo::Pimlo {

// The key differs from the member's name, so search a document for Format.
void ContentConfig::Fields(FieldVisitor& f) { f("Format", assetBundleFormatVersion); }

void BundleConfig::Fields(FieldVisitor& f) {
  f("Amount", amount);
  f("Coins", coins);
}

void GlobalConstants::Fields(FieldVisitor& f) {
  f("Boosters", boosters);
  f("PowerUps", powerUps);
  f("RecipesRefreshTimer", recipesRefreshTimer);
  f("MedalsDrops", medalsDrops);
  f("PushNotificationsMinLevel", pushNotificationsMinLevel);
  f("DataPolicyUrl", dataPolicyUrl);
  f("LoseDedoduvaAdTurns", loseDedoduvaAdTurns);
}

void MapReleaseConfig::Fields(FieldVisitor& f) {
  f("Id", id);
  // The member starts as true in the header as well. Change the two together.
  f("IsActive", isActive, Declared(true));
}

void AlbumConfig::Fields(FieldVisitor& f) {
  f("Id", id);
  f("IsIntro", isIntro);
  f("Maps", maps);
}

void UnlockingConfig::Fields(FieldVisitor& f) {
  f("Feature", feature);
  f("Tutorial", tutorial);
  f("DedoduvaTutorial", dedoduvaTutorial);
}

void UpdateNoteConfig::Fields(FieldVisitor& f) {
  f("Version", version);
  f("RewardId", rewardId);
}

void UIThemeConfig::Fields(FieldVisitor& f) {
  f("Id", id);
  f("Start", start);
  f("End", end);
}

void RestedBonusConfig::Fields(FieldVisitor& f) {
  // RestedBonus occurs at two depths of a document: in GameConfig it names this whole record, and
  // below it names the number of turns.
  f("RefillCost", refillCost);
  f("RestedBonus", restedBonus);
  f("MaxStamina", maxStamina);
  f("RefillHours", refillHours);
  f("LifeRefillMinutes", lifeRefillMinutes);
  f("MaxLives", maxLives);
}

void ABTestConfig::Fields(FieldVisitor& f) {
  f("Id", id);
  f("Active", active);
}

void ExtraTurnsConfig::Fields(FieldVisitor& f) {
  f("Turns", turns);
  f("Cost", cost);
  f("Bonuses", bonuses);
}

void TutorialConfig::Fields(FieldVisitor& f) { f("DailyLogin", dailyLogin); }

void GameConfig::Fields(FieldVisitor& f) {
  f("Content", content);
  f("DailyPursuits", dailyPursuits);
  f("GlobalConstants", globalConstants);
  f("Albums", albums);
  f("Collectibles", collectibles);
  f("Unlocking", unlocking);
  f("Tutorial", tutorial);
  f("RewardBundles", rewardBundles);
  f("RewardedAds", rewardedAds);
  f("UpdateNote", updateNote);
  f("ExtraTurns", extraTurns);
  f("Themes", themes);
  // This member can be empty, as can the one for BoostersConfig, so check it before reading.
  f("RestedBonus", restedBonus);
  f("ABTests", abTests);
  f("BoostersConfig", boostersConfig);
  f("CrownRewards", crownRewards);
}

}  // namespace Vexo::Pimlo

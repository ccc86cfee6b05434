/*
 * Holds the strings by which code asks the sound service for an event, as compile-time constants
 * that take no part in loading or playing. The service looks a key up by exact, case-sensitive
 * match among the events of the loaded libraries; a key that isn't there logs a warning and starts
 * nothing. The compiler can't check a value against the assets, so an event and its string must be
 * renamed together, while a constant's own name may change freely.
 */
#pragma once

#include <string_view>

namespace Vexo::Pimlo {

// The names of the game's sound events. The puzzle engine has a list of its own.
namespace MusicSoundKeys {
// Nothing in the type sets these apart from the UI keys. What happens to the sound follows from
// the method that gets the key: PlayMusic replaces the current music, while Play starts a sound
// that ends by itself.
inline constexpr std::string_view MapMusic = "MapMusic";
inline constexpr std::string_view ActionMusic = "ActionMusic";
inline constexpr std::string_view WinningBackgroundLoop = "WinningBackgroundLoop";
}  // namespace MusicSoundKeys

namespace UiSoundKeys {
// `SfxOpenSettings` below repeats this string as a literal of its own, so a new value here doesn't
// carry over to it.
inline constexpr std::string_view SfxOpenPopup = "SfxOpenPopup";
inline constexpr std::string_view SfxClosePopup = "SfxClosePopup";
inline constexpr std::string_view SfxGenericButton = "SfxGenericButton";
inline constexpr std::string_view SfxExploreTile = "SfxExploreTile";
inline constexpr std::string_view SfxOpenChest = "SfxOpenChest";
inline constexpr std::string_view KeySightReadyToUnlock = "KeySightReadyToUnlock";
inline constexpr std::string_view KeySightUnlock = "KeySightUnlock";
inline constexpr std::string_view UIButtonShine = "UIButtonShine";
inline constexpr std::string_view UIButtonTransition = "UIButtonTransition";
inline constexpr std::string_view LevelListButtonElement = "LevelListButtonElement";
inline constexpr std::string_view LevelListButtonMedalTransition = "LevelListButtonMedalTransition";
inline constexpr std::string_view LevelListButtonScroll = "LevelListButtonScroll";
inline constexpr std::string_view LevelListButtonSelect = "LevelListButtonSelect";
inline constexpr std::string_view LevelListButtonSpecialUnlock = "LevelListButtonSpecialUnlock";
inline constexpr std::string_view LevelListButtonStandardUnlock = "LevelListButtonStandardUnlock";
inline constexpr std::string_view LevelListButtonStateChange = "LevelListButtonStateChange";
// If this is played at each count, the event's `spacing` thins it out: with a spacing of 0.1,
// plays at 0, 0.05 and 0.15 seconds give sound at 0 and 0.15.
inline constexpr std::string_view FrontEndStarCounter = "FrontEndStarCounter";
inline constexpr std::string_view CraftingTransitionExplosion = "CraftingTransitionExplosion";
inline constexpr std::string_view CraftingTransitionIn = "CraftingTransitionIn";
inline constexpr std::string_view CraftingTransitionOut = "CraftingTransitionOut";
inline constexpr std::string_view WinOverlayMedalSlotsTransition = "WinOverlayMedalSlotsTransition";
inline constexpr std::string_view WinOverlayMedalTransitionIn = "WinOverlayMedalTransitionIn";
inline constexpr std::string_view WinOverlayRibbonTransitionIn = "WinOverlayRibbonTransitionIn";
// The three stars are separate events, each with its own clips and volume. PlayCascaded would
// instead raise the pitch of a single event, by 0.3 a step unless the asset says otherwise.
inline constexpr std::string_view WinOverlayStar1 = "WinOverlayStar1";
inline constexpr std::string_view WinOverlayStar2 = "WinOverlayStar2";
inline constexpr std::string_view WinOverlayStar3 = "WinOverlayStar3";
inline constexpr std::string_view WinOverlayCardTransitionIn = "WinOverlayCardTransitionIn";
// Several plays of one key between two updates start a single sound. The negative and the positive
// mark have different names, so one of each can start together.
inline constexpr std::string_view WinOverlayRequirementCheckmarkNegative =
    "WinOverlayRequirementCheckmarkNegative";
inline constexpr std::string_view WinOverlayRequirementCheckmarkPositive =
    "WinOverlayRequirementCheckmarkPositive";
inline constexpr std::string_view WinOverlayRequirementsTransitionIn = "WinOverlayRequirementsTransitionIn";
inline constexpr std::string_view WinOverlayStarsTransitionOut = "WinOverlayStarsTransitionOut";
inline constexpr std::string_view WinOverlayToastChallenge = "WinOverlayToastChallenge";
inline constexpr std::string_view WinOverlayToastHiScore = "WinOverlayToastHiScore";
inline constexpr std::string_view TutorialButtonShine = "TutorialButtonShine";
inline constexpr std::string_view TutorialHandTransition = "TutorialHandTransition";
inline constexpr std::string_view TutorialRevealSmoke = "TutorialRevealSmoke";
inline constexpr std::string_view TutorialSpeechbubbleAvatar = "TutorialSpeechbubbleAvatar";
inline constexpr std::string_view TutorialSpeechbubbleText = "TutorialSpeechbubbleText";
inline constexpr std::string_view UIBottomBarTransition = "UIBottomBarTransition";
inline constexpr std::string_view ShopPulse = "ShopPulse";
inline constexpr std::string_view RewardsBoosterPlacementTransition = "RewardsBoosterPlacementTransition";
inline constexpr std::string_view RewardsBoosterTurnsTransition = "RewardsBoosterTurnsTransition";
// Whether an event loops is set in its asset and not by its key. Play refuses a looping event,
// which has to be started with PlaySpecial and ended through the id that this returns.
inline constexpr std::string_view RewardsCoinsLoop = "RewardsCoinsLoop";
inline constexpr std::string_view RewardsCoinsTransition = "RewardsCoinsTransition";
inline constexpr std::string_view RewardsCounter = "RewardsCounter";
inline constexpr std::string_view RewardsGloveTransition = "RewardsGloveTransition";
inline constexpr std::string_view RewardsItemGain = "RewardsItemGain";
inline constexpr std::string_view RewardsLabelTransitionOut = "RewardsLabelTransitionOut";
inline constexpr std::string_view RewardsUIElementTransition = "RewardsUIElementTransition";
inline constexpr std::string_view RewardsHammerTransition = "RewardsHammerTransition";
inline constexpr std::string_view RewardsItemDefaultTransition = "RewardsItemDefaultTransition";
inline constexpr std::string_view RewardsKiteBlaster = "RewardsKiteBlaster";
inline constexpr std::string_view RewardsSummaryJingle = "RewardsSummaryJingle";
inline constexpr std::string_view RewardsRevealJingle = "RewardsRevealJingle";
inline constexpr std::string_view LocationCompleteFanfare = "LocationCompleteFanfare";
inline constexpr std::string_view LocationCompleteJumps = "LocationCompleteJumps";
inline constexpr std::string_view LoseJingle = "LoseJingle";
inline constexpr std::string_view PowerupPopup = "PowerupPopup";
inline constexpr std::string_view ShopClose = "ShopClose";
inline constexpr std::string_view ShopCoinsLoop = "ShopCoinsLoop";
inline constexpr std::string_view ShopItemGained = "ShopItemGained";
inline constexpr std::string_view ShopMoreButton = "ShopMoreButton";
inline constexpr std::string_view WinOverlayFirstTry = "WinOverlayFirstTry";
inline constexpr std::string_view StarMeterFailed = "StarMeterFailed";
inline constexpr std::string_view BuyPowerupConfirmation = "BuyPowerupConfirmation";
inline constexpr std::string_view StarMeterComplete = "StarMeterComplete";
inline constexpr std::string_view StarMeterSingle = "StarMeterSingle";
// In this group the value differs from the constant's name. Here the extra word stands before
// `Loop`, and in the others it comes last, so the string can't be derived from the name.
inline constexpr std::string_view AdsAmbienceLoop = "AdsAmbienceUnderwaterLoop";
inline constexpr std::string_view AdsCounter = "AdsCounterUnderwater";
inline constexpr std::string_view AdsMilestone = "AdsMilestoneUnderwater";
inline constexpr std::string_view AdsRewardSweetner = "AdsRewardSweetnerUnderwater";
inline constexpr std::string_view AdsScroll = "AdsScrollUnderwater";
inline constexpr std::string_view AdsTransitionIn = "AdsTransitionInUnderwater";
inline constexpr std::string_view LevelMenuDeplete = "LevelMenuDeplete";
// These two share the events of the popup keys. The service compares event names, so opening a
// popup and the settings between the same two updates is heard once.
inline constexpr std::string_view SfxOpenSettings = "SfxOpenPopup";
inline constexpr std::string_view SfxCloseSettings = "SfxClosePopup";
}  // namespace UiSoundKeys

}  // namespace Vexo::Pimlo

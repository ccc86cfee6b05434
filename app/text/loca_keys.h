#pragma once

#include <string_view>

namespace Vexo::Pimlo {

// The keys of all texts that the code asks for by name. Each is its own name; the texts are in
// content/texts/en.json and its translations.
namespace LocaKeys {

// PopupPlayDedoduva
inline constexpr std::string_view PopupPlayDedoduva_PlayButton_TryAgain =
    "PopupPlayDedoduva_PlayButton_TryAgain";
inline constexpr std::string_view PopupPlayDedoduva_PlayButton_Play = "PopupPlayDedoduva_PlayButton_Play";
inline constexpr std::string_view PopupPlayDedoduva_MapButton = "PopupPlayDedoduva_MapButton";
inline constexpr std::string_view PopupPlayDedoduva_Booster_Recommended =
    "PopupPlayDedoduva_Booster_Recommended";

// General
inline constexpr std::string_view General_LevelName = "General_LevelName";
inline constexpr std::string_view General_TapToContinue = "General_TapToContinue";
inline constexpr std::string_view General_TapToSkip = "General_TapToSkip";
inline constexpr std::string_view General_Day_Short = "General_Day_Short";
inline constexpr std::string_view General_Hour_Short = "General_Hour_Short";
inline constexpr std::string_view General_Minute_Short = "General_Minute_Short";
inline constexpr std::string_view General_Second_Short = "General_Second_Short";
inline constexpr std::string_view General_Button_Ok = "General_Button_Ok";
inline constexpr std::string_view General_Button_Yes = "General_Button_Yes";
inline constexpr std::string_view General_Button_No = "General_Button_No";
inline constexpr std::string_view General_Button_Unlock = "General_Button_Unlock";
inline constexpr std::string_view General_Button_Continue = "General_Button_Continue";
inline constexpr std::string_view General_Button_Restart = "General_Button_Restart";
inline constexpr std::string_view General_Button_Back = "General_Button_Back";
inline constexpr std::string_view General_Button_Quit = "General_Button_Quit";

// MapLevel
inline constexpr std::string_view MapLevel_Normal = "MapLevel_Normal";
inline constexpr std::string_view MapLevel_Hard = "MapLevel_Hard";
inline constexpr std::string_view MapLevel_Tough = "MapLevel_Tough";
inline constexpr std::string_view MapLevel_Challenge = "MapLevel_Challenge";

// PopupWinDedoduva
inline constexpr std::string_view PopupWinDedoduva_Title = "PopupWinDedoduva_Title";
inline constexpr std::string_view PopupWinDedoduva_HighscoreLabel = "PopupWinDedoduva_HighscoreLabel";
inline constexpr std::string_view PopupWinDedoduva_FirstTryReward = "PopupWinDedoduva_FirstTryReward";
inline constexpr std::string_view PopupWinDedoduva_Crown = "PopupWinDedoduva_Crown";

// PopupLoseDedoduva
inline constexpr std::string_view PopupLoseDedoduva_OutOfTurns_Title = "PopupLoseDedoduva_OutOfTurns_Title";
inline constexpr std::string_view PopupLoseDedoduva_OutOfTurns_Body = "PopupLoseDedoduva_OutOfTurns_Body";
inline constexpr std::string_view PopupLoseDedoduva_OutOfSpace_Title = "PopupLoseDedoduva_OutOfSpace_Title";
inline constexpr std::string_view PopupLoseDedoduva_Generic_Body = "PopupLoseDedoduva_Generic_Body";
inline constexpr std::string_view PopupLoseDedoduva_Ad_Description_Single =
    "PopupLoseDedoduva_Ad_Description_Single";
inline constexpr std::string_view PopupLoseDedoduva_Ad_Description_Multiple =
    "PopupLoseDedoduva_Ad_Description_Multiple";
inline constexpr std::string_view PopupLoseDedoduva_Ad_Description_Invalid =
    "PopupLoseDedoduva_Ad_Description_Invalid";
inline constexpr std::string_view PopupLoseDedoduva_GeneralDescription =
    "PopupLoseDedoduva_GeneralDescription";

// Booster and PowerUp
inline constexpr std::string_view Booster_Placement = "Booster_Placement";
inline constexpr std::string_view Booster_Placement_Description = "Booster_Placement_Description";
inline constexpr std::string_view Booster_Smart = "Booster_Smart";
inline constexpr std::string_view Booster_Smart_Description = "Booster_Smart_Description";
inline constexpr std::string_view Booster_Turns = "Booster_Turns";
inline constexpr std::string_view Booster_Turns_Description = "Booster_Turns_Description";
inline constexpr std::string_view PowerUp_Glove = "PowerUp_Glove";
inline constexpr std::string_view PowerUp_Glove_Description = "PowerUp_Glove_Description";
inline constexpr std::string_view PowerUp_Hammer = "PowerUp_Hammer";
inline constexpr std::string_view PowerUp_Hammer_Description = "PowerUp_Hammer_Description";
inline constexpr std::string_view PowerUp_Shuffle_Description = "PowerUp_Shuffle_Description";
inline constexpr std::string_view PowerUp_Shuffle = "PowerUp_Shuffle";

// Shop
inline constexpr std::string_view Shop_LoginBonus_Title = "Shop_LoginBonus_Title";
inline constexpr std::string_view Shop_LoginBonus_BadgeText = "Shop_LoginBonus_BadgeText";
inline constexpr std::string_view Shop_LoginBonus_ClaimButton = "Shop_LoginBonus_ClaimButton";
inline constexpr std::string_view Shop_LoginBonus_CollectedLabel = "Shop_LoginBonus_CollectedLabel";
inline constexpr std::string_view Shop_MoreButton = "Shop_MoreButton";
inline constexpr std::string_view Shop_Title = "Shop_Title";
inline constexpr std::string_view Shop_OfflineLabel = "Shop_OfflineLabel";
inline constexpr std::string_view Shop_CSOffer_Description_ReachLevel = "Shop_CSOffer_Description_ReachLevel";
inline constexpr std::string_view Shop_Ad_Title = "Shop_Ad_Title";
inline constexpr std::string_view Shop_Bundle_Bonus = "Shop_Bundle_Bonus";

// Quit popups
inline constexpr std::string_view PopupQuitGame_Title = "PopupQuitGame_Title";
inline constexpr std::string_view PopupQuitGame_Body = "PopupQuitGame_Body";
inline constexpr std::string_view PopupQuitDedoduva_Title = "PopupQuitDedoduva_Title";
inline constexpr std::string_view PopupQuitDedoduva_Body = "PopupQuitDedoduva_Body";

// PopupMessage
inline constexpr std::string_view PopupMessage_Title_Error = "PopupMessage_Title_Error";
inline constexpr std::string_view PopupMessage_Title_TempError = "PopupMessage_Title_TempError";
inline constexpr std::string_view PopupMessage_Title_Notice = "PopupMessage_Title_Notice";
inline constexpr std::string_view PopupMessage_Title_Update = "PopupMessage_Title_Update";
inline constexpr std::string_view PopupMessage_Body_GenericError = "PopupMessage_Body_GenericError";
inline constexpr std::string_view PopupMessage_Button_Contact = "PopupMessage_Button_Contact";
inline constexpr std::string_view PopupMessage_Body_PurchasesRestored = "PopupMessage_Body_PurchasesRestored";
inline constexpr std::string_view PopupMessage_Body_Offline = "PopupMessage_Body_Offline";
inline constexpr std::string_view PopupMessage_Body_TransactionError = "PopupMessage_Body_TransactionError";
inline constexpr std::string_view PopupMessage_Body_PurchasingUninitialized =
    "PopupMessage_Body_PurchasingUninitialized";
inline constexpr std::string_view PopupMessage_Body_PurchasingUnavailable =
    "PopupMessage_Body_PurchasingUnavailable";
inline constexpr std::string_view PopupMessage_Body_NoProductsAvailable =
    "PopupMessage_Body_NoProductsAvailable";
inline constexpr std::string_view PopupMessage_Body_AppNotKnown = "PopupMessage_Body_AppNotKnown";
inline constexpr std::string_view PopupMessage_Body_ExistingPurchasePending =
    "PopupMessage_Body_ExistingPurchasePending";
inline constexpr std::string_view PopupMessage_Body_ProductUnavailable =
    "PopupMessage_Body_ProductUnavailable";
inline constexpr std::string_view PopupMessage_Body_SignatureInvalid = "PopupMessage_Body_SignatureInvalid";
inline constexpr std::string_view PopupMessage_Body_PaymentDeclined = "PopupMessage_Body_PaymentDeclined";
inline constexpr std::string_view PopupMessage_Body_DuplicateTransaction =
    "PopupMessage_Body_DuplicateTransaction";
inline constexpr std::string_view PopupMessage_Body_UnknownPurchasingError =
    "PopupMessage_Body_UnknownPurchasingError";
inline constexpr std::string_view PopupMessage_Body_PurchaseValidationFailed =
    "PopupMessage_Body_PurchaseValidationFailed";
inline constexpr std::string_view PopupMessage_Body_ProductBundleUnavailable =
    "PopupMessage_Body_ProductBundleUnavailable";
inline constexpr std::string_view PopupMessage_Body_ProductBundleNotInStore =
    "PopupMessage_Body_ProductBundleNotInStore";
inline constexpr std::string_view PopupMessage_Body_TransactionTimedOut =
    "PopupMessage_Body_TransactionTimedOut";
inline constexpr std::string_view PopupMessage_Body_ForceUpdate = "PopupMessage_Body_ForceUpdate";
inline constexpr std::string_view PopupMessage_Body_RecommendedUpdate = "PopupMessage_Body_RecommendedUpdate";
inline constexpr std::string_view PopupMessage_Button_Update = "PopupMessage_Button_Update";
inline constexpr std::string_view PopupMessage_Title_Admin_MetaProgress =
    "PopupMessage_Title_Admin_MetaProgress";
inline constexpr std::string_view PopupMessage_Body_Admin_MetaProgress =
    "PopupMessage_Body_Admin_MetaProgress";
inline constexpr std::string_view PopupMessage_Title_Admin_Reward = "PopupMessage_Title_Admin_Reward";
inline constexpr std::string_view PopupMessage_Body_Admin_Reward = "PopupMessage_Body_Admin_Reward";
inline constexpr std::string_view PopupMessage_Title_Reload = "PopupMessage_Title_Reload";
inline constexpr std::string_view PopupMessage_Body_DebugReload = "PopupMessage_Body_DebugReload";
inline constexpr std::string_view PopupMessage_Title_SelectLanguage = "PopupMessage_Title_SelectLanguage";
inline constexpr std::string_view PopupMessage_Body_SelectLanguage = "PopupMessage_Body_SelectLanguage";
inline constexpr std::string_view PopupMessage_Title_Admin_ResetGameState =
    "PopupMessage_Title_Admin_ResetGameState";
inline constexpr std::string_view PopupMessage_Body_Admin_ResetGameState =
    "PopupMessage_Body_Admin_ResetGameState";
inline constexpr std::string_view PopupMessage_Title_OutOfContent = "PopupMessage_Title_OutOfContent";
inline constexpr std::string_view PopupMessage_Body_OutOfContent = "PopupMessage_Body_OutOfContent";
inline constexpr std::string_view PopupMessage_Body_MiscError3rdPartyConnect =
    "PopupMessage_Body_MiscError3rdPartyConnect";
inline constexpr std::string_view PopupMessage_Title_MiscError3rdPartyConnect =
    "PopupMessage_Title_MiscError3rdPartyConnect";

// Crafting and collectibles
inline constexpr std::string_view PopupCrafting_Title = "PopupCrafting_Title";
inline constexpr std::string_view PopupCrafting_Collectibles_Title = "PopupCrafting_Collectibles_Title";
inline constexpr std::string_view PopupCrafting_Consumables_Title = "PopupCrafting_Consumables_Title";
inline constexpr std::string_view PopupCrafting_Customs_Title = "PopupCrafting_Customs_Title";
inline constexpr std::string_view PopupCrafting_Consumables_RefreshLabel =
    "PopupCrafting_Consumables_RefreshLabel";
inline constexpr std::string_view PopupCrafting_Recipes_CraftButton = "PopupCrafting_Recipes_CraftButton";
inline constexpr std::string_view PopupCrafting_Recipes_CompletedLabel =
    "PopupCrafting_Recipes_CompletedLabel";
inline constexpr std::string_view PopupCrafting_Recipes_LimitLabel = "PopupCrafting_Recipes_LimitLabel";
inline constexpr std::string_view PopupCrafting_Recipes_LockedLabel = "PopupCrafting_Recipes_LockedLabel";
inline constexpr std::string_view CollectibleRarity_All = "CollectibleRarity_All";
inline constexpr std::string_view CollectibleRarity_Common = "CollectibleRarity_Common";
inline constexpr std::string_view CollectibleRarity_Uncommon = "CollectibleRarity_Uncommon";
inline constexpr std::string_view CollectibleRarity_Rare = "CollectibleRarity_Rare";
inline constexpr std::string_view CollectibleRarity_Legendary = "CollectibleRarity_Legendary";
inline constexpr std::string_view Collectible_All = "Collectible_All";
inline constexpr std::string_view Collectible_Scene = "Collectible_Scene";
inline constexpr std::string_view Collectible_Reward = "Collectible_Reward";

// Map and key sights
inline constexpr std::string_view PopupKeySight_Body = "PopupKeySight_Body";
inline constexpr std::string_view PopupKeySight_Button_Unlock = "PopupKeySight_Button_Unlock";
inline constexpr std::string_view DedoduvaUI_PuzzleSolvedLabel = "DedoduvaUI_PuzzleSolvedLabel";
inline constexpr std::string_view MapUI_LevelList_PrevMapButton = "MapUI_LevelList_PrevMapButton";
inline constexpr std::string_view MapUI_LevelList_NextMapButton = "MapUI_LevelList_NextMapButton";
inline constexpr std::string_view PopupLocationComplete_Title = "PopupLocationComplete_Title";
inline constexpr std::string_view PopupLocationComplete_Body = "PopupLocationComplete_Body";
inline constexpr std::string_view PopupLocationComplete_Button_Yes = "PopupLocationComplete_Button_Yes";
inline constexpr std::string_view DioramaTitle_General = "DioramaTitle_General";
inline constexpr std::string_view Download_Preparing = "Download_Preparing";
inline constexpr std::string_view Download_Reading = "Download_Reading";
inline constexpr std::string_view Download_Remaining = "Download_Remaining";
inline constexpr std::string_view PopupUpdateNote_Header = "PopupUpdateNote_Header";
inline constexpr std::string_view PopupUpdateNote_Body = "PopupUpdateNote_Body";
inline constexpr std::string_view PopupMapRequirements_Header = "PopupMapRequirements_Header";
inline constexpr std::string_view PopupMapRequirements_Body = "PopupMapRequirements_Body";
inline constexpr std::string_view Popup_MapOverview_Header = "Popup_MapOverview_Header";
inline constexpr std::string_view Popup_Keysight_NeedsStars = "Popup_Keysight_NeedsStars";
inline constexpr std::string_view Popup_Keysight_EnoughStars = "Popup_Keysight_EnoughStars";
inline constexpr std::string_view ButtonInfo_ComingSoon = "ButtonInfo_ComingSoon";

// Settings and languages
inline constexpr std::string_view PopupSettings_Title = "PopupSettings_Title";
inline constexpr std::string_view PopupSettings_SupportButton = "PopupSettings_SupportButton";
inline constexpr std::string_view PopupSettings_DataPolicyButton = "PopupSettings_DataPolicyButton";
inline constexpr std::string_view PopupSettings_PlayerIdLabel = "PopupSettings_PlayerIdLabel";
inline constexpr std::string_view PopupSettings_LanguageButton = "PopupSettings_LanguageButton";
inline constexpr std::string_view PopupSettings_Language_Title = "PopupSettings_Language_Title";
inline constexpr std::string_view PopupSettings_SocialDescription = "PopupSettings_SocialDescription";
inline constexpr std::string_view PupupSettings_Button_FacebookLogin = "PupupSettings_Button_FacebookLogin";
inline constexpr std::string_view PupupSettings_Button_FacebookLogout = "PupupSettings_Button_FacebookLogout";
inline constexpr std::string_view Language_en = "Language_en";
inline constexpr std::string_view Language_de = "Language_de";
inline constexpr std::string_view Language_fr = "Language_fr";
inline constexpr std::string_view Language_nl = "Language_nl";
inline constexpr std::string_view Language_it = "Language_it";
inline constexpr std::string_view Language_es = "Language_es";
inline constexpr std::string_view Language_mx = "Language_mx";
inline constexpr std::string_view Language_pt = "Language_pt";
inline constexpr std::string_view Language_pt_br = "Language_pt_br";
inline constexpr std::string_view Support_Greeting = "Support_Greeting";

// Toasts
inline constexpr std::string_view PopupToast_Out_Of_Moves = "PopupToast_Out_Of_Moves";
inline constexpr std::string_view PopupToast_Shuffling = "PopupToast_Shuffling";
inline constexpr std::string_view PopupToast_Cancelled = "PopupToast_Cancelled";
inline constexpr std::string_view Toast_Ad_Loading = "Toast_Ad_Loading";
inline constexpr std::string_view Toast_Ad_NotAvailable = "Toast_Ad_NotAvailable";
inline constexpr std::string_view Toast_Ad_Skipped = "Toast_Ad_Skipped";
inline constexpr std::string_view Toast_Ad_Cooldown = "Toast_Ad_Cooldown";
inline constexpr std::string_view Toast_Ad_Error = "Toast_Ad_Error";

// Rating and merge
inline constexpr std::string_view PopupRating_Title_Rating = "PopupRating_Title_Rating";
inline constexpr std::string_view PopupRating_Title_Feedback = "PopupRating_Title_Feedback";
inline constexpr std::string_view PopupRating_Title_Fun = "PopupRating_Title_Fun";
inline constexpr std::string_view PopupRating_Body_Rating = "PopupRating_Body_Rating";
inline constexpr std::string_view PopupRating_Body_Feedback = "PopupRating_Body_Feedback";
inline constexpr std::string_view PopupRating_Body_Fun = "PopupRating_Body_Fun";
inline constexpr std::string_view PopupRating_Button_Later = "PopupRating_Button_Later";
inline constexpr std::string_view PopupRating_Toggle = "PopupRating_Toggle";
inline constexpr std::string_view PopupRating_Thanks = "PopupRating_Thanks";
inline constexpr std::string_view PopupMerge_Header = "PopupMerge_Header";
inline constexpr std::string_view PopupMerge_Description = "PopupMerge_Description";
inline constexpr std::string_view PopupMerge_Button_A = "PopupMerge_Button_A";
inline constexpr std::string_view PopupMerge_Button_B = "PopupMerge_Button_B";

// Offers and ads
inline constexpr std::string_view PopupBuyOffer_Button_Close = "PopupBuyOffer_Button_Close";
inline constexpr std::string_view PopupBuyOffer_Button_OpenShop = "PopupBuyOffer_Button_OpenShop";
inline constexpr std::string_view PopupBuyOffer_Button_Buy = "PopupBuyOffer_Button_Buy";
inline constexpr std::string_view PopupBuyOffer_Title = "PopupBuyOffer_Title";
inline constexpr std::string_view PopupBuyOffer_FindOfferInShop = "PopupBuyOffer_FindOfferInShop";
inline constexpr std::string_view Button_RewardedAd = "Button_RewardedAd";
inline constexpr std::string_view PopupShopLeaveAd_Header = "PopupShopLeaveAd_Header";
inline constexpr std::string_view PopupShopLeaveAd_Description = "PopupShopLeaveAd_Description";
inline constexpr std::string_view SequentialAd_Title = "SequentialAd_Title";

// Stamina and rested bonus
inline constexpr std::string_view Currency_Stamina = "Currency_Stamina";
inline constexpr std::string_view Currency_Stamina_Description = "Currency_Stamina_Description";
inline constexpr std::string_view Currency_Stamina_Description_Updated =
    "Currency_Stamina_Description_Updated";
inline constexpr std::string_view RestedBonus_Full = "RestedBonus_Full";
inline constexpr std::string_view PopupRestedBonus_Title = "PopupRestedBonus_Title";
inline constexpr std::string_view PopupRestedBonusFull_Header = "PopupRestedBonusFull_Header";
inline constexpr std::string_view PopupRestedBonusFull_Description = "PopupRestedBonusFull_Description";
inline constexpr std::string_view PopupRestedBonusEmpty_Header = "PopupRestedBonusEmpty_Header";
inline constexpr std::string_view PopupRestedBonusEmpty_Description = "PopupRestedBonusEmpty_Description";
inline constexpr std::string_view PopupRestedBonusEmpty_WaitDescription =
    "PopupRestedBonusEmpty_WaitDescription";
inline constexpr std::string_view PopupRestedBonusEmpty_AdDescription = "PopupRestedBonusEmpty_AdDescription";
inline constexpr std::string_view PopupRestedBonusTransition_Title = "PopupRestedBonusTransition_Title";
inline constexpr std::string_view PopupRestedBonusTransition_Description =
    "PopupRestedBonusTransition_Description";
inline constexpr std::string_view PopupRestedBonus_Title_Energy = "PopupRestedBonus_Title_Energy";
inline constexpr std::string_view PopupRestedBonusFull_Description_Energy =
    "PopupRestedBonusFull_Description_Energy";
inline constexpr std::string_view PopupRestedBonusEmpty_Description_Energy =
    "PopupRestedBonusEmpty_Description_Energy";

// Goals, pursuits and info
inline constexpr std::string_view MissionGoals_Header = "MissionGoals_Header";
inline constexpr std::string_view PopupDailyPursuits_Header = "PopupDailyPursuits_Header";
inline constexpr std::string_view PopupDailyPursuits_Timeout = "PopupDailyPursuits_Timeout";
inline constexpr std::string_view PopupDailyPursuits_ButtonClaim = "PopupDailyPursuits_ButtonClaim";
inline constexpr std::string_view Pursuit_Pieces = "Pursuit_Pieces";
inline constexpr std::string_view Pursuit_Blaster = "Pursuit_Blaster";
inline constexpr std::string_view Pursuit_Combination = "Pursuit_Combination";
inline constexpr std::string_view Pursuit_Pieces_Mechanical = "Pursuit_Pieces_Mechanical";
inline constexpr std::string_view Pursuit_Pieces_Mental = "Pursuit_Pieces_Mental";
inline constexpr std::string_view Pursuit_Pieces_Cunning = "Pursuit_Pieces_Cunning";
inline constexpr std::string_view Pursuit_Pieces_Clumsy = "Pursuit_Pieces_Clumsy";
inline constexpr std::string_view Pursuit_Pieces_Physical = "Pursuit_Pieces_Physical";
inline constexpr std::string_view Pursuit_Pieces_Verbal = "Pursuit_Pieces_Verbal";
inline constexpr std::string_view Pursuit_Pieces_Turns = "Pursuit_Pieces_Turns";
inline constexpr std::string_view Pursuit_Pieces_Any = "Pursuit_Pieces_Any";
inline constexpr std::string_view Pursuit_Blaster_LineBlaster = "Pursuit_Blaster_LineBlaster";
inline constexpr std::string_view Pursuit_Blaster_BombBlaster = "Pursuit_Blaster_BombBlaster";
inline constexpr std::string_view Pursuit_Blaster_SmartBlaster = "Pursuit_Blaster_SmartBlaster";
inline constexpr std::string_view Pursuit_Blaster_ColorBombBlaster = "Pursuit_Blaster_ColorBombBlaster";
inline constexpr std::string_view Pursuit_Blaster_Any = "Pursuit_Blaster_Any";
inline constexpr std::string_view Pursuit_Stars = "Pursuit_Stars";
inline constexpr std::string_view Pursuit_Combination_LineBlaster = "Pursuit_Combination_LineBlaster";
inline constexpr std::string_view Pursuit_Combination_BombBlaster = "Pursuit_Combination_BombBlaster";
inline constexpr std::string_view Pursuit_Combination_SmartBlaster = "Pursuit_Combination_SmartBlaster";
inline constexpr std::string_view Pursuit_Combination_ColorBombBlaster =
    "Pursuit_Combination_ColorBombBlaster";
inline constexpr std::string_view Pursuit_Booster = "Pursuit_Booster";
inline constexpr std::string_view Pursuit_PowerUp = "Pursuit_PowerUp";
inline constexpr std::string_view Pursuit_Combination_Any = "Pursuit_Combination_Any";
inline constexpr std::string_view Pursuit_Booster_Turns = "Pursuit_Booster_Turns";
inline constexpr std::string_view Pursuit_Booster_Placement = "Pursuit_Booster_Placement";
inline constexpr std::string_view Pursuit_Booster_Smart = "Pursuit_Booster_Smart";
inline constexpr std::string_view Pursuit_Booster_Any = "Pursuit_Booster_Any";
inline constexpr std::string_view Pursuit_PowerUp_Hammer = "Pursuit_PowerUp_Hammer";
inline constexpr std::string_view Pursuit_PowerUp_Glove = "Pursuit_PowerUp_Glove";
inline constexpr std::string_view Pursuit_PowerUp_Any = "Pursuit_PowerUp_Any";
inline constexpr std::string_view Pursuit_PowerUp_Shuffle = "Pursuit_PowerUp_Shuffle";
inline constexpr std::string_view InfoPopup_Header_Stars = "InfoPopup_Header_Stars";
inline constexpr std::string_view InfoPopup_FirstStarExplained = "InfoPopup_FirstStarExplained";
inline constexpr std::string_view InfoPopup_SecondStarExplained = "InfoPopup_SecondStarExplained";
inline constexpr std::string_view InfoPopup_ThirdStarExplained = "InfoPopup_ThirdStarExplained";
inline constexpr std::string_view InfoPopup_CrownExplained = "InfoPopup_CrownExplained";

// Tutorial
inline constexpr std::string_view Tutorial_Intro_1 = "Tutorial_Intro_1";
inline constexpr std::string_view Tutorial_Intro_2 = "Tutorial_Intro_2";
inline constexpr std::string_view Tutorial_Intro_3 = "Tutorial_Intro_3";
inline constexpr std::string_view Tutorial_Collectible_1 = "Tutorial_Collectible_1";
inline constexpr std::string_view Tutorial_Collectible_2 = "Tutorial_Collectible_2";
inline constexpr std::string_view Tutorial_Collectible_3 = "Tutorial_Collectible_3";
inline constexpr std::string_view Tutorial_SimpleMatch_1 = "Tutorial_SimpleMatch_1";
inline constexpr std::string_view Tutorial_ColorFaceGoal_1 = "Tutorial_ColorFaceGoal_1";
inline constexpr std::string_view Tutorial_ColorFaceGoal_2 = "Tutorial_ColorFaceGoal_2";
inline constexpr std::string_view Tutorial_Turn_1 = "Tutorial_Turn_1";
inline constexpr std::string_view Tutorial_Reward_1 = "Tutorial_Reward_1";
inline constexpr std::string_view Tutorial_Reward_2 = "Tutorial_Reward_2";
inline constexpr std::string_view Tutorial_Play_Level_2 = "Tutorial_Play_Level_2";
inline constexpr std::string_view Tutorial_StarMeter_1 = "Tutorial_StarMeter_1";
inline constexpr std::string_view Tutorial_TapLineBlaster_1 = "Tutorial_TapLineBlaster_1";
inline constexpr std::string_view Tutorial_TapLineBlaster_2 = "Tutorial_TapLineBlaster_2";
inline constexpr std::string_view Tutorial_LineBlaster_1 = "Tutorial_LineBlaster_1";
inline constexpr std::string_view Tutorial_LineBlaster_2 = "Tutorial_LineBlaster_2";
inline constexpr std::string_view Tutorial_WinOverlay_1 = "Tutorial_WinOverlay_1";
inline constexpr std::string_view Tutorial_WinOverlay_2 = "Tutorial_WinOverlay_2";
inline constexpr std::string_view Tutorial_WinOverlay_3 = "Tutorial_WinOverlay_3";
inline constexpr std::string_view Tutorial_FirstKeysight_1 = "Tutorial_FirstKeysight_1";
inline constexpr std::string_view Tutorial_FirstKeysight_2 = "Tutorial_FirstKeysight_2";
inline constexpr std::string_view Tutorial_FirstKeysight_2_Test = "Tutorial_FirstKeysight_2_Test";
inline constexpr std::string_view Tutorial_FirstKeysight_3 = "Tutorial_FirstKeysight_3";
inline constexpr std::string_view Tutorial_Play_Level_6 = "Tutorial_Play_Level_6";
inline constexpr std::string_view Tutorial_BombBlaster_1 = "Tutorial_BombBlaster_1";
inline constexpr std::string_view Tutorial_BombBlaster_2 = "Tutorial_BombBlaster_2";
inline constexpr std::string_view Tutorial_SmartBlaster_1 = "Tutorial_SmartBlaster_1";
inline constexpr std::string_view Tutorial_SmartBlaster_2 = "Tutorial_SmartBlaster_2";
inline constexpr std::string_view Tutorial_SmartBlaster_3 = "Tutorial_SmartBlaster_3";
inline constexpr std::string_view Tutorial_GatherMoreCollectibles_1 = "Tutorial_GatherMoreCollectibles_1";
inline constexpr std::string_view Tutorial_ColorBombBlaster_1 = "Tutorial_ColorBombBlaster_1";
inline constexpr std::string_view Tutorial_ColorBombBlaster_2 = "Tutorial_ColorBombBlaster_2";
inline constexpr std::string_view Tutorial_FirstChallenge_1 = "Tutorial_FirstChallenge_1";
inline constexpr std::string_view Tutorial_FirstChallenge_2 = "Tutorial_FirstChallenge_2";
inline constexpr std::string_view Tutorial_FirstChallenge_2_Test = "Tutorial_FirstChallenge_2_Test";
inline constexpr std::string_view Tutorial_FirstChallenge_3 = "Tutorial_FirstChallenge_3";
inline constexpr std::string_view Tutorial_FirstChallenge_4 = "Tutorial_FirstChallenge_4";
inline constexpr std::string_view Tutorial_MedalChallenge_1 = "Tutorial_MedalChallenge_1";
inline constexpr std::string_view Tutorial_MedalChallenge_2 = "Tutorial_MedalChallenge_2";
inline constexpr std::string_view Tutorial_LineBombBlasterCombination_1 =
    "Tutorial_LineBombBlasterCombination_1";
inline constexpr std::string_view Tutorial_Crafting_1 = "Tutorial_Crafting_1";
inline constexpr std::string_view Tutorial_Crafting_2 = "Tutorial_Crafting_2";
inline constexpr std::string_view Tutorial_Crafting_3 = "Tutorial_Crafting_3";
inline constexpr std::string_view Tutorial_PlayHammerLevel = "Tutorial_PlayHammerLevel";
inline constexpr std::string_view Tutorial_Hammer_1 = "Tutorial_Hammer_1";
inline constexpr std::string_view Tutorial_Hammer_2 = "Tutorial_Hammer_2";
inline constexpr std::string_view Tutorial_SecondKeysight_CollectMore_1 =
    "Tutorial_SecondKeysight_CollectMore_1";
inline constexpr std::string_view Tutorial_Box_1 = "Tutorial_Box_1";
inline constexpr std::string_view Tutorial_SecondKeysight_Unlock_1 = "Tutorial_SecondKeysight_Unlock_1";
inline constexpr std::string_view Tutorial_UsePlacementBooster_1 = "Tutorial_UsePlacementBooster_1";
inline constexpr std::string_view Tutorial_UsePlacementBooster_2 = "Tutorial_UsePlacementBooster_2";
inline constexpr std::string_view Tutorial_CollectDailyLogin_1 = "Tutorial_CollectDailyLogin_1";
inline constexpr std::string_view Tutorial_CollectDailyLogin_2 = "Tutorial_CollectDailyLogin_2";
inline constexpr std::string_view Tutorial_UseSmartBlasterBooster_1 = "Tutorial_UseSmartBlasterBooster_1";
inline constexpr std::string_view Tutorial_UseSmartBlasterBooster_2 = "Tutorial_UseSmartBlasterBooster_2";
inline constexpr std::string_view Tutorial_AlmostEnd_1 = "Tutorial_AlmostEnd_1";
inline constexpr std::string_view Tutorial_UseTurnsBooster_1 = "Tutorial_UseTurnsBooster_1";
inline constexpr std::string_view Tutorial_UseTurnsBooster_2 = "Tutorial_UseTurnsBooster_2";
inline constexpr std::string_view Tutorial_GatherCollectibles_1 = "Tutorial_GatherCollectibles_1";
inline constexpr std::string_view Tutorial_MissingKey = "Tutorial_MissingKey";
inline constexpr std::string_view Tutorial_MissingKey_Scene = "Tutorial_MissingKey_Scene";
inline constexpr std::string_view Tutorial_NextLocation_1 = "Tutorial_NextLocation_1";
inline constexpr std::string_view Tutorial_NextLocation_2 = "Tutorial_NextLocation_2";
inline constexpr std::string_view Tutorial_WelcomeToFirstMap = "Tutorial_WelcomeToFirstMap";
inline constexpr std::string_view Tutorial_Board_1 = "Tutorial_Board_1";
inline constexpr std::string_view Tutorial_Ice_1 = "Tutorial_Ice_1";
inline constexpr std::string_view Tutorial_Chains_1 = "Tutorial_Chains_1";
inline constexpr std::string_view Tutorial_BoardStack_1 = "Tutorial_BoardStack_1";
inline constexpr std::string_view Tutorial_Oil_1 = "Tutorial_Oil_1";
inline constexpr std::string_view Tutorial_Hand_1 = "Tutorial_Hand_1";
inline constexpr std::string_view Tutorial_Hand_2 = "Tutorial_Hand_2";
inline constexpr std::string_view Tutorial_Hand_3 = "Tutorial_Hand_3";
inline constexpr std::string_view Tutorial_Can_1 = "Tutorial_Can_1";
inline constexpr std::string_view Tutorial_NotEnoughKeysAndKeySight = "Tutorial_NotEnoughKeysAndKeySight";
inline constexpr std::string_view Tutorial_NotEnoughKeySight = "Tutorial_NotEnoughKeySight";
inline constexpr std::string_view Tutorial_NotEnoughKeys = "Tutorial_NotEnoughKeys";
inline constexpr std::string_view Tutorial_Missed3Stars = "Tutorial_Missed3Stars";
inline constexpr std::string_view Tutorial_LockedChallenge = "Tutorial_LockedChallenge";
inline constexpr std::string_view Tutorial_LockedPuzzle = "Tutorial_LockedPuzzle";
inline constexpr std::string_view Tutorial_NoBooster = "Tutorial_NoBooster";
inline constexpr std::string_view Tutorial_BoosterHint = "Tutorial_BoosterHint";
inline constexpr std::string_view Tutorial_BoosterHint2 = "Tutorial_BoosterHint2";
inline constexpr std::string_view Tutorial_CraftingReminder1 = "Tutorial_CraftingReminder1";
inline constexpr std::string_view Tutorial_CraftingReminder2 = "Tutorial_CraftingReminder2";
inline constexpr std::string_view Tutorial_ScenesReminder1 = "Tutorial_ScenesReminder1";
inline constexpr std::string_view Tutorial_ScenesReminder2 = "Tutorial_ScenesReminder2";
inline constexpr std::string_view Tutorial_RecipeCrafting = "Tutorial_RecipeCrafting";
inline constexpr std::string_view Tutorial_RecipeScene = "Tutorial_RecipeScene";
inline constexpr std::string_view Tutorial_RemindLoginBonus = "Tutorial_RemindLoginBonus";
inline constexpr std::string_view Tutorial_NoCoins = "Tutorial_NoCoins";
inline constexpr std::string_view Tutorial_ExtraTurnsPiece = "Tutorial_ExtraTurnsPiece";
inline constexpr std::string_view Tutorial_RestedBonus_1 = "Tutorial_RestedBonus_1";
inline constexpr std::string_view Tutorial_RestedBonus_2 = "Tutorial_RestedBonus_2";
inline constexpr std::string_view Tutorial_Donut_1 = "Tutorial_Donut_1";
inline constexpr std::string_view Tutorial_FirstChallenge_ZoomedIn = "Tutorial_FirstChallenge_ZoomedIn";
inline constexpr std::string_view Tutorial_FirstChallenge_PlayAgain = "Tutorial_FirstChallenge_PlayAgain";
inline constexpr std::string_view Tutorial_FirstKeySight_AllreadyUnlocked =
    "Tutorial_FirstKeySight_AllreadyUnlocked";
inline constexpr std::string_view Tutorial_FirstChallenge_PlayAgain2 = "Tutorial_FirstChallenge_PlayAgain2";
inline constexpr std::string_view Tutorial_FirstChallenge_Complete = "Tutorial_FirstChallenge_Complete";
inline constexpr std::string_view Tutorial_FirstChallenge_PlayAgain3 = "Tutorial_FirstChallenge_PlayAgain3";
inline constexpr std::string_view Tutorial_Pursuits_Claim1 = "Tutorial_Pursuits_Claim1";
inline constexpr std::string_view Tutorial_Pursuits_Claim2 = "Tutorial_Pursuits_Claim2";
inline constexpr std::string_view Tutorial_FirstPlay_Header1 = "Tutorial_FirstPlay_Header1";
inline constexpr std::string_view Tutorial_FirstPlay_Body1 = "Tutorial_FirstPlay_Body1";
inline constexpr std::string_view Tutorial_FirstLevel_Header1 = "Tutorial_FirstLevel_Header1";
inline constexpr std::string_view Tutorial_FirstLevel_Body1 = "Tutorial_FirstLevel_Body1";
inline constexpr std::string_view Tutorial_Plane_Header1 = "Tutorial_Plane_Header1";
inline constexpr std::string_view Tutorial_Plane_Body1 = "Tutorial_Plane_Body1";
inline constexpr std::string_view Tutorial_Plane_Body2 = "Tutorial_Plane_Body2";
inline constexpr std::string_view Tutorial_CB_Header1 = "Tutorial_CB_Header1";
inline constexpr std::string_view Tutorial_CB_Body1 = "Tutorial_CB_Body1";
inline constexpr std::string_view Tutorial_GenericFeature_Header1 = "Tutorial_GenericFeature_Header1";
inline constexpr std::string_view Tutorial_BoxFeature_Body1 = "Tutorial_BoxFeature_Body1";
inline constexpr std::string_view Tutorial_NextMap_Header1 = "Tutorial_NextMap_Header1";
inline constexpr std::string_view Tutorial_NextMap_Body1 = "Tutorial_NextMap_Body1";
inline constexpr std::string_view Tutorial_PowerUp_Header1 = "Tutorial_PowerUp_Header1";
inline constexpr std::string_view Tutorial_PowerUp_Body1 = "Tutorial_PowerUp_Body1";
inline constexpr std::string_view Tutorial_TinkerTable_Header1 = "Tutorial_TinkerTable_Header1";
inline constexpr std::string_view Tutorial_TinkerTable_Body1 = "Tutorial_TinkerTable_Body1";
inline constexpr std::string_view Tutorial_TinkerTable_Header2 = "Tutorial_TinkerTable_Header2";
inline constexpr std::string_view Tutorial_TinkerTable_Body2 = "Tutorial_TinkerTable_Body2";
inline constexpr std::string_view Tutorial_CanFeature_Body1 = "Tutorial_CanFeature_Body1";
inline constexpr std::string_view Tutorial_Pursuits_Header1 = "Tutorial_Pursuits_Header1";
inline constexpr std::string_view Tutorial_Pursuits_Body1 = "Tutorial_Pursuits_Body1";
inline constexpr std::string_view Tutorial_GenericBooster_Header1 = "Tutorial_GenericBooster_Header1";
inline constexpr std::string_view Tutorial_TurnsBooster_Body1 = "Tutorial_TurnsBooster_Body1";
inline constexpr std::string_view Tutorial_PlacementBooster_Body1 = "Tutorial_PlacementBooster_Body1";
inline constexpr std::string_view Tutorial_SmartBooster_Body1 = "Tutorial_SmartBooster_Body1";
inline constexpr std::string_view Tutorial_Keysight_Header1 = "Tutorial_Keysight_Header1";
inline constexpr std::string_view Tutorial_Keysight_Body1 = "Tutorial_Keysight_Body1";
inline constexpr std::string_view Tutorial_Keysight_Header2 = "Tutorial_Keysight_Header2";
inline constexpr std::string_view Tutorial_Keysight_Body2 = "Tutorial_Keysight_Body2";
inline constexpr std::string_view Tutorial_Keysight_Header2_Complete = "Tutorial_Keysight_Header2_Complete";
inline constexpr std::string_view Tutorial_Keysight_Body2_Complete = "Tutorial_Keysight_Body2_Complete";
inline constexpr std::string_view Tutorial_Feature_OilBody1 = "Tutorial_Feature_OilBody1";
inline constexpr std::string_view Tutorial_Feature_IceBody1 = "Tutorial_Feature_IceBody1";
inline constexpr std::string_view Tutorial_Feature_ChainsBody1 = "Tutorial_Feature_ChainsBody1";
inline constexpr std::string_view Tutorial_Feature_GenericDonut_Body1 = "Tutorial_Feature_GenericDonut_Body1";
inline constexpr std::string_view Tutorial_Feature_Juwel_Body1 = "Tutorial_Feature_Juwel_Body1";
inline constexpr std::string_view Tutorial_Feature_Boards_Body1 = "Tutorial_Feature_Boards_Body1";
inline constexpr std::string_view Tutorial_Feature_BoardStack_Body1 = "Tutorial_Feature_BoardStack_Body1";
inline constexpr std::string_view Tutorial_Feature_Login_Header1 = "Tutorial_Feature_Login_Header1";
inline constexpr std::string_view Tutorial_Feature_Login_Body1 = "Tutorial_Feature_Login_Body1";
inline constexpr std::string_view Tutorial_ColorBomb_Body1 = "Tutorial_ColorBomb_Body1";
inline constexpr std::string_view Tutorial_ColorBomb_Header1 = "Tutorial_ColorBomb_Header1";

// Stage lines of the puzzle backdrop
inline constexpr std::string_view Zandrel_Stage_Help = "Zandrel_Stage_Help";
inline constexpr std::string_view Zandrel_Stage_7 = "Zandrel_Stage_7";
inline constexpr std::string_view Zandrel_Stage_9 = "Zandrel_Stage_9";
inline constexpr std::string_view Zandrel_Stage_9_a = "Zandrel_Stage_9_a";
inline constexpr std::string_view Zandrel_Stage_9_b = "Zandrel_Stage_9_b";
inline constexpr std::string_view Ilvo_Stage_Car = "Ilvo_Stage_Car";
inline constexpr std::string_view Ilvo_Stage_Crash = "Ilvo_Stage_Crash";
inline constexpr std::string_view Ilvo_Stage_Hit = "Ilvo_Stage_Hit";
inline constexpr std::string_view Velmora_Stage_Insult_01 = "Velmora_Stage_Insult_01";
inline constexpr std::string_view Velmora_Stage_Insult_02 = "Velmora_Stage_Insult_02";
inline constexpr std::string_view Velmora_Stage_Insult_03 = "Velmora_Stage_Insult_03";
inline constexpr std::string_view Desert_Stage_Bang = "Desert_Stage_Bang";
inline constexpr std::string_view Ostrel_Stage_3 = "Ostrel_Stage_3";
inline constexpr std::string_view Ostrel_Stage_4 = "Ostrel_Stage_4";
inline constexpr std::string_view Ostrel_Stage_5 = "Ostrel_Stage_5";
inline constexpr std::string_view Ostrel_Stage_6 = "Ostrel_Stage_6";
inline constexpr std::string_view Grendholm_Stage_3 = "Grendholm_Stage_3";

// Notifications
inline constexpr std::string_view Notif_LoginBonus_Header = "Notif_LoginBonus_Header";
inline constexpr std::string_view Notif_LoginBonus_Body = "Notif_LoginBonus_Body";
inline constexpr std::string_view Notif_Retention_Day1_Header = "Notif_Retention_Day1_Header";
inline constexpr std::string_view Notif_Retention_Day1_Body = "Notif_Retention_Day1_Body";
inline constexpr std::string_view Notif_Retention_Day4_Header = "Notif_Retention_Day4_Header";
inline constexpr std::string_view Notif_Retention_Day4_Body = "Notif_Retention_Day4_Body";
inline constexpr std::string_view Notif_Retention_Day7_Header = "Notif_Retention_Day7_Header";
inline constexpr std::string_view Notif_Retention_Day7_Body = "Notif_Retention_Day7_Body";
inline constexpr std::string_view Notif_LoginBonusForgotten_Header = "Notif_LoginBonusForgotten_Header";
inline constexpr std::string_view Notif_LoginBonusForgotten_Body = "Notif_LoginBonusForgotten_Body";

}  // namespace LocaKeys
}  // namespace Vexo::Pimlo

/*
 * Names the data and requests that concern one player: profile, statistics, reports, login,
 * diagnostics, social accounts, vehicles, liveries, levels, onboarding and server time. The nested
 * classes sit side by side and use nothing from one another, so each can be initialised without
 * the rest. They share the Parameter type and the enclosing Parameters class, whose new modifier
 * lets it hide an inherited member of that name. Some identifiers occur more than once, such as
 * ConfigurationName, and Vehicle and Stats are both nested classes and fields of Player, so
 * callers should write the full path.
 */
namespace Zorvik.Kivo.Network;

// Names for player data.
public partial class KivoServer
{
    public static new partial class Parameters
    {
        /// <summary>Player data, profile parts and name rules.</summary>
        public static class Player
        {
            public static readonly Parameter BanEndDate = Key();
            /// <summary>
            /// Separate from CountryCode below: the flag a player shows and the country code are
            /// two values, and neither should be filled from the other without a reason.
            /// </summary>
            public static readonly Parameter FlagCountryCode = Key();
            public static readonly Parameter CountryCode = Key();
            public static readonly Parameter CreationDate = Key();
            public static readonly Parameter DebugLog = Key();
            public static readonly Parameter GraphicsQualityMode = Key();
            public static readonly Parameter Language = Key();
            public static readonly Parameter LastLoginDate = Key();
            public static readonly Parameter Nickname = Key();
            public static readonly Parameter ShortName = Key();
            public static readonly Parameter Number = Key();
            public static readonly Parameter Helmet = Key();
            public static readonly Parameter Helmets = Key();
            public static readonly Parameter GamertagBanner = Key();
            public static readonly Parameter GamertagBadge = Key();
            public static readonly Parameter Cars = Key();
            /// <summary>
            /// Spelled out because the text, "rndProfile", is lower-case up to the P, while the
            /// field mixes cases in "RnD".
            /// </summary>
            public static readonly Parameter RnDProfile = new("rndProfile");
            /// <summary>
            /// Parameters.Player.Vehicle is this single name, while Parameters.Vehicle is the class
            /// that holds names such as ModelDescUID. Leaving out or adding "Player" changes the
            /// meaning.
            /// </summary>
            public static readonly Parameter Vehicle = Key();
            public static readonly Parameter Ranking = Key();
            public static readonly Parameter ESportProfile = Key();
            public static readonly Parameter AdsProfile = Key();
            public static readonly Parameter ChristmasPassProfile = Key();
            public static readonly Parameter Wallet = Key();
            public static readonly Parameter CustomizationProfile = Key();
            public static readonly Parameter ShopProfile = Key();
            public static readonly Parameter EndOnBoarding = Key();
            /// <summary>
            /// The same double use as Vehicle: this is one name, and Parameters.Stats is the class
            /// with the driving statistics.
            /// </summary>
            public static readonly Parameter Stats = Key();
            public static readonly Parameter Inventory = Key();
            public static readonly Parameter ServerMigrationHappened = Key();
            public static readonly Parameter MissionsProfile = Key();
            public static readonly Parameter SeasonalContentProfiles = Key();
            public static readonly Parameter SeasonPassesData = Key();
            /// <summary>
            /// Both letters of "AI" are lower-case in the text. Lowering the first letter alone
            /// would give "aICupsPointsOffset", which is a different key.
            /// </summary>
            public static readonly Parameter AICupsPointsOffset = new("aiCupsPointsOffset");
            /// <summary>
            /// Defaults have names of their own, so DefaultNickname never stands for the player's
            /// Nickname. The helmet, banner and badge defaults also end in UID, which Helmet,
            /// GamertagBanner and GamertagBadge do not, so adding "Default" to a field name does
            /// not always give its partner.
            /// </summary>
            public static readonly Parameter DefaultNickname = Key();
            public static readonly Parameter DefaultShortName = Key();
            public static readonly Parameter DefaultNumber = Key();
            public static readonly Parameter DefaultHelmetUID = Key();
            public static readonly Parameter DefaultGamertagBannerUID = Key();
            public static readonly Parameter DefaultGamertagBadgeUID = Key();
            public static readonly Parameter DefaultFlagCountryCode = Key();
            public static readonly Parameter DefaultCarModelDescUID = Key();
            public static readonly Parameter DefaultDebugLog = Key();
            public static readonly Parameter DefaultGraphicsQualityMode = Key();
            /// <summary>
            /// The name marks this bound as exclusive: with a value of 100, the highest number
            /// allowed would be 99. MaxNicknameLength below has no such mark, so do not apply the
            /// same comparison to both without checking.
            /// </summary>
            public static readonly Parameter MaxPilotNumberExcluded = Key();
            public static readonly Parameter MaxNicknameLength = Key();
            public static readonly Parameter CircumventingPreventers = Key();
            public static readonly Parameter CircumventingReference = Key();
            public static readonly Parameter CircumventingReplacements = Key();
            /// <summary>
            /// Whole names and name parts are kept apart because they call for different tests. An
            /// entry "abc" compared as a whole name does not match "xabcx", but the same entry
            /// searched for as a part does.
            /// </summary>
            public static readonly Parameter ForbiddenCompleteNames = Key();
            public static readonly Parameter ForbiddenNameParts = Key();
            public static readonly Parameter ForbiddenShortNames = Key();
            public static readonly Parameter ForbiddenNumbers = Key();
            public static readonly Parameter AllowedFlagsCountryCodes = Key();
            public static readonly Parameter SubscribedToNewsletter = Key();
            public static readonly Parameter VipSubscriptionEndDate = Key();
            /// <summary>
            /// The text contains "Profile" although the class is called Player, so it cannot be
            /// formed from the class name plus "Configuration".
            /// </summary>
            public static readonly Parameter ConfigurationName = new("playerProfileConfiguration");
            /// <summary>
            /// The public variant has its own name on the next line. Both have the same type, so
            /// choosing the wrong one is not a compile error; check which set of data the caller
            /// should ask for.
            /// </summary>
            public static readonly Parameter GetPlayerDataEventKey = new("DATA_GetPlayerData");
            public static readonly Parameter GetPublicPlayerDataEventKey = new("DATA_GetPublicPlayerData");
            public static readonly Parameter ChangePlayerDetailsEventKey = new("DATA_ChangePlayerDetails");
            /// <summary>
            /// This name starts with "PROG_" and the next with "INV_", while the names around them
            /// start with "DATA_". Grouping player requests by the "DATA_" prefix would drop these
            /// two.
            /// </summary>
            public static readonly Parameter UpdateTutorialProgressionEventKey = new("PROG_UpdateTutorialProgression");
            public static readonly Parameter UpdatePlayerInventoryEventKey = new("INV_UpdatePlayerInventory");
            public static readonly Parameter UpdatePreferencesEventKey = new("DATA_UpdatePreferences");
            public static readonly Parameter UpdateMissionsProfileEventKey = new("DATA_UpdateMissionsProfile");
            public static readonly Parameter Achievements = Key();
            public static readonly Parameter AchievementsProgress = Key();
            public static readonly Parameter UnlockAchievementEventKey = new("DATA_UnlockAchievement");
            public static readonly Parameter UpdateAchievementsEventKey = new("DATA_UpdateAchievements");
            /// <summary>
            /// The field describes giving a reward, but the text, "DATA_NewsletterSubscribed",
            /// describes the subscription. Search for the text when tracing the request.
            /// </summary>
            public static readonly Parameter RewardNewsletterSubscriptionEventKey = new("DATA_NewsletterSubscribed");
        }

        /// <summary>Analytics preferences.</summary>
        public static class PlayerStats
        {
            /// <summary>
            /// The text keeps its capital A, so a case-sensitive reader must ask for
            /// "AnalyticsProperties" and not "analyticsProperties".
            /// </summary>
            public static readonly Parameter AnalyticsProperties = new("AnalyticsProperties");
            public static readonly Parameter AnalyticsSampleGroup = Key();
            /// <summary>
            /// Enabled and denied are two names and not one value with its opposite, so code that
            /// changes one should also decide what happens to the other.
            /// </summary>
            public static readonly Parameter AnalyticsEnabled = Key();
            public static readonly Parameter AnalyticsDenied = Key();
        }

        /// <summary>Driving statistics and track records.</summary>
        public static class Stats
        {
            /// <summary>
            /// The unit is part of the name: 1.5 km is 1500 here. TotalDistanceDrivenMeters below
            /// is a separate value in the same unit, so the two can be added or compared without
            /// conversion but not exchanged.
            /// </summary>
            public static readonly Parameter DistanceDrivenMeters = Key();
            public static readonly Parameter TotalDistanceDrivenMeters = Key();
            public static readonly Parameter JoinedGPEventsCount = Key();
            public static readonly Parameter TracksRecords = Key();
            public static readonly Parameter TrackUID = Key();
            /// <summary>
            /// Milliseconds, so a lap of 83.456 seconds is 83456. Converting to seconds with
            /// integer division would lose the last three digits, which can decide between two
            /// laps.
            /// </summary>
            public static readonly Parameter LapTimeMS = Key();
            /// <summary>
            /// Kilometres per hour, unlike the distances above, which are in metres. To combine
            /// them, divide by 3.6 first: 252 km/h is 70 metres per second.
            /// </summary>
            public static readonly Parameter TopSpeedKMH = Key();
            public static readonly Parameter UpdateTrackRecordsEventKey = new("DATA_UpdateTrackRecords");
        }

        /// <summary>Reports about another player's driving or name.</summary>
        public static class Report
        {
            public static readonly Parameter IndirectContact = Key();
            public static readonly Parameter DirectContact = Key();
            public static readonly Parameter AbusiveCornerCutting = Key();
            public static readonly Parameter OffensiveName = Key();
            public static readonly Parameter ReportPlayerEventKey = new("DATA_ReportPlayer");
        }

        /// <summary>Login and maintenance.</summary>
        public static class Login
        {
            /// <summary>
            /// The text leaves out the "A" of the field name and reads "isRealLiveServer", which is
            /// why it is given explicitly.
            /// </summary>
            public static readonly Parameter IsARealLiveServer = new("isRealLiveServer");
            public static readonly Parameter NextMaintenanceDate = Key();
            public static readonly Parameter TemporarilyDebugDisable = Key();
            public static readonly Parameter AuthLogin = Key();
            /// <summary>
            /// Built through Key(), unlike the event keys, whose prefixed text is written out.
            /// LevelChangedExtensionCode in Experience follows the same form.
            /// </summary>
            public static readonly Parameter MaintenanceTriggerExtensionCode = Key();
            public static readonly Parameter ConfigurationName = new("loginConfiguration");
        }

        /// <summary>Client diagnostics and debug requests.</summary>
        public static class Debug
        {
            public static readonly Parameter ClientVersion = Key();
            public static readonly Parameter PreviousClientVersion = Key();
            public static readonly Parameter DeviceModel = Key();
            public static readonly Parameter FirstUID = Key();
            public static readonly Parameter SecondUID = Key();
            public static readonly Parameter UploadId = Key();
            public static readonly Parameter DebugLogsUploadIds = Key();
            public static readonly Parameter Url = Key();
            /// <summary>
            /// Belongs to the diagnostics but starts with "UTIL_", as does ResetPlayerEventKey
            /// below. The other six event keys in this class start with "DBG_", so a filter on that
            /// prefix does not cover the whole class.
            /// </summary>
            public static readonly Parameter UploadRequestExceptionEventKey = new("UTIL_UploadRequestException");
            /// <summary>
            /// The offset is in milliseconds: one hour is 3600000. A 32-bit signed integer holds a
            /// little under 25 days of them, so larger shifts need a 64-bit value.
            /// </summary>
            public static readonly Parameter SetPlayerDateOffsetMSEventKey = new("DBG_SetPlayerDateOffsetMS");
            public static readonly Parameter SetCupsPointsEventKey = new("DBG_SetCupsPoints");
            public static readonly Parameter CreditCurrencyEventKey = new("DBG_CreditCurrency");
            public static readonly Parameter DropLootBoxEventKey = new("DBG_DropLootBox");
            public static readonly Parameter UnlockEverythingEventKey = new("DBG_UnlockEverything");
            public static readonly Parameter ResetPlayerEventKey = new("UTIL_ResetPlayer");
            public static readonly Parameter ResetAdsProfileEventKey = new("DBG_ResetAdsProfile");
        }

        /// <summary>Social network accounts.</summary>
        public static class Socials
        {
            public static readonly Parameter SocialType = Key();
            public static readonly Parameter SwitchMode = Key();
            public static readonly Parameter AccessToken = Key();
            public static readonly Parameter DisplayName = Key();
            public static readonly Parameter ExternalPlayerId = Key();
            public static readonly Parameter PublicKeyUrl = Key();
            public static readonly Parameter Salt = Key();
            public static readonly Parameter Signature = Key();
            public static readonly Parameter Timestamp = Key();
            /// <summary>
            /// A separate name from AuthLogin in Login; code that handles both must not read one in
            /// place of the other.
            /// </summary>
            public static readonly Parameter AuthLoginToUse = Key();
            public static readonly Parameter SocialConnectEventKey = new("SOC_SocialConnect");
        }

        /// <summary>Vehicles.</summary>
        public static class Vehicle
        {
            /// <summary>
            /// Player has DefaultCarModelDescUID for the default model; this one belongs to a
            /// vehicle's own data.
            /// </summary>
            public static readonly Parameter ModelDescUID = Key();
            public static readonly Parameter CurrentCustomization = Key();
            /// <summary>
            /// Vehicle and livery updates are requested under different names; the other is
            /// "CUS_UpdateCustomization" in Customization.
            /// </summary>
            public static readonly Parameter UpdateVehicleEventKey = new("VEH_UpdateVehicle");
        }

        /// <summary>Liveries and stickers.</summary>
        public static class Customization
        {
            public static readonly Parameter VehicleCustomizations = Key();
            public static readonly Parameter SelectedVehicleCustomization = Key();
            public static readonly Parameter MasterLiveryUID = Key();
            public static readonly Parameter MasterLiveryColorsUIDs = Key();
            public static readonly Parameter Liveries = Key();
            public static readonly Parameter StickersCollection = Key();
            public static readonly Parameter StickerUID = Key();
            public static readonly Parameter StickerLocationID = Key();
            /// <summary>
            /// The text has a plural ending, "stickerColorsUIDs", which the field lacks.
            /// MasterLiveryColorsUIDs above has the plural in the field itself.
            /// </summary>
            public static readonly Parameter StickerColorsUID = new("stickerColorsUIDs");
            /// <summary>
            /// Stickers, Sticker and StickersCollection are three names that differ by a few
            /// letters. They share a type, so a slip between them compiles without warning.
            /// </summary>
            public static readonly Parameter Stickers = Key();
            public static readonly Parameter Sticker = Key();
            public static readonly Parameter DefaultMasterLivery = Key();
            /// <summary>
            /// The three default colours are numbered from zero, so a loop over them runs from 0 to
            /// 2. Each slot is a field of its own, and a further colour would need another field.
            /// </summary>
            public static readonly Parameter DefaultLiveryColor0 = Key();
            public static readonly Parameter DefaultLiveryColor1 = Key();
            public static readonly Parameter DefaultLiveryColor2 = Key();
            public static readonly Parameter ConfigurationName = new("customizationConfiguration");
            public static readonly Parameter UpdateCustomizationEventKey = new("CUS_UpdateCustomization");
        }

        /// <summary>Experience levels.</summary>
        public static class Experience
        {
            public static readonly Parameter Level = Key();
            public static readonly Parameter RewardUID = Key();
            public static readonly Parameter ConfigurationName = new("experienceConfiguration");
            /// <summary>
            /// Sits after ConfigurationName but is not a literal like it: the name comes through
            /// Key(), as with the extension code in Login.
            /// </summary>
            public static readonly Parameter LevelChangedExtensionCode = Key();
        }

        /// <summary>The onboarding sequence.</summary>
        public static class OnBoarding
        {
            public static readonly Parameter RacesUIDs = Key();
            public static readonly Parameter LootBoxesRarities = Key();
            public static readonly Parameter LootBoxesContents = Key();
            /// <summary>
            /// The B is a capital in the text, so "onboardingConfiguration" would not match in a
            /// case-sensitive lookup.
            /// </summary>
            public static readonly Parameter ConfigurationName = new("onBoardingConfiguration");
        }

        /// <summary>Server time.</summary>
        public static class Time
        {
            /// <summary>
            /// Names the time value itself, while GetServerTimeEventKey below names the request for
            /// it, with the prefix "UTIL_".
            /// </summary>
            public static readonly Parameter ServerTime = Key();
            public static readonly Parameter GetServerTimeEventKey = new("UTIL_GetServerTime");
        }
    }
}

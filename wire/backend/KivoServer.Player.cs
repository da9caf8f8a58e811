namespace Zorvik.Kivo.Network;

// Names for player data.
public partial class KivoServer
{
    public static new partial class Parameters
    {
        /// <summary>Player data, profile parts and name rules.</summary>
        public static class Player
        {
            public static readonly Parameter BanEndDate = Key(), FlagCountryCode = Key(), CountryCode = Key(), CreationDate = Key(),
                DebugLog = Key(), GraphicsQualityMode = Key(), Language = Key(), LastLoginDate = Key(), Nickname = Key(), ShortName = Key(),
                Number = Key(), Helmet = Key(), Helmets = Key(), GamertagBanner = Key(), GamertagBadge = Key(), Cars = Key(),
                RnDProfile = new("rndProfile"), Vehicle = Key(), Ranking = Key(), ESportProfile = Key(), AdsProfile = Key(),
                ChristmasPassProfile = Key(), Wallet = Key(), CustomizationProfile = Key(), ShopProfile = Key(), EndOnBoarding = Key(),
                Stats = Key(), Inventory = Key(), ServerMigrationHappened = Key(), MissionsProfile = Key(), SeasonalContentProfiles = Key(),
                SeasonPassesData = Key(), AICupsPointsOffset = new("aiCupsPointsOffset"), DefaultNickname = Key(), DefaultShortName = Key(),
                DefaultNumber = Key(), DefaultHelmetUID = Key(), DefaultGamertagBannerUID = Key(), DefaultGamertagBadgeUID = Key(),
                DefaultFlagCountryCode = Key(), DefaultCarModelDescUID = Key(), DefaultDebugLog = Key(), DefaultGraphicsQualityMode = Key(),
                MaxPilotNumberExcluded = Key(), MaxNicknameLength = Key(), CircumventingPreventers = Key(), CircumventingReference = Key(),
                CircumventingReplacements = Key(), ForbiddenCompleteNames = Key(), ForbiddenNameParts = Key(), ForbiddenShortNames = Key(),
                ForbiddenNumbers = Key(), AllowedFlagsCountryCodes = Key(), SubscribedToNewsletter = Key(), VipSubscriptionEndDate = Key(),
                ConfigurationName = new("playerProfileConfiguration"), GetPlayerDataEventKey = new("DATA_GetPlayerData"),
                GetPublicPlayerDataEventKey = new("DATA_GetPublicPlayerData"),
                ChangePlayerDetailsEventKey = new("DATA_ChangePlayerDetails"),
                UpdateTutorialProgressionEventKey = new("PROG_UpdateTutorialProgression"),
                UpdatePlayerInventoryEventKey = new("INV_UpdatePlayerInventory"), UpdatePreferencesEventKey = new("DATA_UpdatePreferences"),
                UpdateMissionsProfileEventKey = new("DATA_UpdateMissionsProfile"),
                Achievements = Key(), AchievementsProgress = Key(), UnlockAchievementEventKey = new("DATA_UnlockAchievement"),
                UpdateAchievementsEventKey = new("DATA_UpdateAchievements"),
                RewardNewsletterSubscriptionEventKey = new("DATA_NewsletterSubscribed");
        }

        /// <summary>Analytics preferences.</summary>
        public static class PlayerStats
        {
            public static readonly Parameter AnalyticsProperties = new("AnalyticsProperties"), AnalyticsSampleGroup = Key(),
                AnalyticsEnabled = Key(), AnalyticsDenied = Key();
        }

        /// <summary>Driving statistics and track records.</summary>
        public static class Stats
        {
            public static readonly Parameter DistanceDrivenMeters = Key(), TotalDistanceDrivenMeters = Key(), JoinedGPEventsCount = Key(),
                TracksRecords = Key(), TrackUID = Key(), LapTimeMS = Key(), TopSpeedKMH = Key(),
                UpdateTrackRecordsEventKey = new("DATA_UpdateTrackRecords");
        }

        /// <summary>Reports about another player's driving or name.</summary>
        public static class Report
        {
            public static readonly Parameter IndirectContact = Key(), DirectContact = Key(), AbusiveCornerCutting = Key(), OffensiveName = Key(),
                ReportPlayerEventKey = new("DATA_ReportPlayer");
        }

        /// <summary>Login and maintenance.</summary>
        public static class Login
        {
            public static readonly Parameter IsARealLiveServer = new("isRealLiveServer"), NextMaintenanceDate = Key(),
                TemporarilyDebugDisable = Key(), AuthLogin = Key(), MaintenanceTriggerExtensionCode = Key(),
                ConfigurationName = new("loginConfiguration");
        }

        /// <summary>Client diagnostics and debug requests.</summary>
        public static class Debug
        {
            public static readonly Parameter ClientVersion = Key(), PreviousClientVersion = Key(), DeviceModel = Key(), FirstUID = Key(),
                SecondUID = Key(), UploadId = Key(), DebugLogsUploadIds = Key(), Url = Key(),
                UploadRequestExceptionEventKey = new("UTIL_UploadRequestException"),
                SetPlayerDateOffsetMSEventKey = new("DBG_SetPlayerDateOffsetMS"), SetCupsPointsEventKey = new("DBG_SetCupsPoints"),
                CreditCurrencyEventKey = new("DBG_CreditCurrency"), DropLootBoxEventKey = new("DBG_DropLootBox"),
                UnlockEverythingEventKey = new("DBG_UnlockEverything"), ResetPlayerEventKey = new("UTIL_ResetPlayer"),
                ResetAdsProfileEventKey = new("DBG_ResetAdsProfile");
        }

        /// <summary>Social network accounts.</summary>
        public static class Socials
        {
            public static readonly Parameter SocialType = Key(), SwitchMode = Key(), AccessToken = Key(), DisplayName = Key(),
                ExternalPlayerId = Key(), PublicKeyUrl = Key(), Salt = Key(), Signature = Key(), Timestamp = Key(), AuthLoginToUse = Key(),
                SocialConnectEventKey = new("SOC_SocialConnect");
        }

        /// <summary>Vehicles.</summary>
        public static class Vehicle
        {
            public static readonly Parameter ModelDescUID = Key(), CurrentCustomization = Key(),
                UpdateVehicleEventKey = new("VEH_UpdateVehicle");
        }

        /// <summary>Liveries and stickers.</summary>
        public static class Customization
        {
            public static readonly Parameter VehicleCustomizations = Key(), SelectedVehicleCustomization = Key(), MasterLiveryUID = Key(),
                MasterLiveryColorsUIDs = Key(), Liveries = Key(), StickersCollection = Key(), StickerUID = Key(), StickerLocationID = Key(),
                StickerColorsUID = new("stickerColorsUIDs"), Stickers = Key(), Sticker = Key(), DefaultMasterLivery = Key(),
                DefaultLiveryColor0 = Key(), DefaultLiveryColor1 = Key(), DefaultLiveryColor2 = Key(),
                ConfigurationName = new("customizationConfiguration"), UpdateCustomizationEventKey = new("CUS_UpdateCustomization");
        }

        /// <summary>Experience levels.</summary>
        public static class Experience
        {
            public static readonly Parameter Level = Key(), RewardUID = Key(), ConfigurationName = new("experienceConfiguration"),
                LevelChangedExtensionCode = Key();
        }

        /// <summary>The onboarding sequence.</summary>
        public static class OnBoarding
        {
            public static readonly Parameter RacesUIDs = Key(), LootBoxesRarities = Key(), LootBoxesContents = Key(),
                ConfigurationName = new("onBoardingConfiguration");
        }

        /// <summary>Server time.</summary>
        public static class Time
        {
            public static readonly Parameter ServerTime = Key(), GetServerTimeEventKey = new("UTIL_GetServerTime");
        }
    }
}

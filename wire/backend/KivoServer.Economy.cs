namespace Zorvik.Kivo.Network;

// Names for currencies, the shop and research.
public partial class KivoServer
{
    public static new partial class Parameters
    {
        /// <summary>Currencies.</summary>
        public static class Wallet
        {
            public static readonly Parameter ResourcePoints = Key();
            public static readonly Parameter KivoTickets = Key();
            public static readonly Parameter XP = new("xp");
            public static readonly Parameter Balance = Key();
            public static readonly Parameter CurrencyBalanceChangedExtensionCode = Key();
        }

        /// <summary>Purchases, shop items and packs.</summary>
        public static class Purchase
        {
            public static readonly Parameter Contexts = Key();
            public static readonly Parameter Context = Key();
            public static readonly Parameter PartsQuantity = Key();
            public static readonly Parameter TransactionDate = Key();
            public static readonly Parameter PartDescUids = Key();
            public static readonly Parameter RewardDeliveryType = new("deliveryType");
            public static readonly Parameter Transaction = Key();
            public static readonly Parameter Theme = Key();
            public static readonly Parameter GuaranteedRegularParts = Key();
            public static readonly Parameter GuaranteedRareParts = Key();
            public static readonly Parameter GuaranteedEpicParts = Key();
            public static readonly Parameter GuaranteedLegendaryParts = Key();
            public static readonly Parameter LatestIAPPurchaseDate = Key();
            public static readonly Parameter SeasonYear = Key();
            public static readonly Parameter PhysicalItem = Key();
            public static readonly Parameter LatestDailyGiftVIPDate = Key();
            public static readonly Parameter Item = Key();
            public static readonly Parameter SoldOut = Key();
            public static readonly Parameter Rules = Key();
            public static readonly Parameter CustomType = Key();
            public static readonly Parameter LeagueIndex = Key();
            public static readonly Parameter MinPartCount = Key();
            public static readonly Parameter MaxPartCount = Key();
            public static readonly Parameter RegularPartsDropRate = Key();
            public static readonly Parameter RarePartsDropRate = Key();
            public static readonly Parameter EpicPartsDropRate = Key();
            public static readonly Parameter LegendaryPartsDropRate = Key();
            public static readonly Parameter Quantity = new("values");
            public static readonly Parameter DailyItems = Key();
            public static readonly Parameter IsInApp = new("inApp");
            public static readonly Parameter IsRewardOnly = Key();
            public static readonly Parameter Bundles = Key();
            public static readonly Parameter Consumables = Key();
            public static readonly Parameter Customs = Key();
            public static readonly Parameter Items = Key();
            public static readonly Parameter Stores = Key();
            public static readonly Parameter PromoContentType = Key();
            public static readonly Parameter PromoStartTime = new("promoStartDate");
            public static readonly Parameter PromoEndTime = new("promoEndDate");
            public static readonly Parameter FreeBonusPack = Key();
            public static readonly Parameter PromotionDatesCollectionName = new("promotionDatesCollection");
            public static readonly Parameter TeamPacksCollectionName = Key();
            public static readonly Parameter PerformPurchaseEventKey = new("PURCH_StartPurchase");
            public static readonly Parameter GetDailyGiftVIPEventKey = new("VIP_GetDailyGiftVIP");
        }

        /// <summary>Daily part packs of the shop.</summary>
        public static class DailyPack
        {
            public static readonly Parameter LastUpdate = Key();
            public static readonly Parameter NextUpdate = Key();
            public static readonly Parameter DropRateRegular = Key();
            public static readonly Parameter DropRateRare = Key();
            public static readonly Parameter DropRateEpic = Key();
            public static readonly Parameter DropRateLegendary = Key();
            public static readonly Parameter FreeDailySlot = Key();
            public static readonly Parameter DailyPartSlots = Key();
            public static readonly Parameter SlotIndex = Key();
            public static readonly Parameter DailyPartPackUids = Key();
            public static readonly Parameter DailyPackUids = Key();
            public static readonly Parameter ConfigurationName = new("dailyPackConfiguration");
            public static readonly Parameter ClaimDailyPackEventKey = new("PURCH_DailyPart");
        }

        /// <summary>Rewarded adverts.</summary>
        public static class Ads
        {
            public static readonly Parameter MainMenuAd = Key();
            public static readonly Parameter BoostDuelRewardsAd = Key();
            public static readonly Parameter DailyGiftAd = Key();
            public static readonly Parameter SkipChallengeAd = Key();
            public static readonly Parameter WatchDate = Key();
            public static readonly Parameter TicksCooldown = Key();
            public static readonly Parameter DuelsCooldown = Key();
            public static readonly Parameter BoostPercentage = Key();
            public static readonly Parameter DailyGiftShopUID = Key();
            public static readonly Parameter ConfigurationName = new("adsConfiguration");
            public static readonly Parameter AdWatchedEventKey = new("ADS_AdWatched");
        }

        /// <summary>Rewards kept in the local save.</summary>
        public static class LocalSave
        {
            public static readonly Parameter PendingRewardsList = Key();
            public static readonly Parameter PendingReward = Key();
        }

        /// <summary>Research and development: decks, parts and research slots.</summary>
        public static class RnD
        {
            public static readonly Parameter Deck = Key();
            public static readonly Parameter Decks = Key();
            public static readonly Parameter DeckCount = Key();
            public static readonly Parameter CurrentDeckInventoryIndex = Key();
            public static readonly Parameter TracksDecksDictionary = Key();
            public static readonly Parameter Inventory = Key();
            public static readonly Parameter Inventories = Key();
            public static readonly Parameter ResearchSlotsList = Key();
            public static readonly Parameter VIPPartsChoices = new("vipPartsChoices");
            public static readonly Parameter PerformancePartsPool = Key();
            public static readonly Parameter RndPoints = Key();
            public static readonly Parameter PerformancePart = Key();
            public static readonly Parameter PerformancePartDescUID = Key();
            public static readonly Parameter PerformancePartLevel = Key();
            public static readonly Parameter PerformancePartCount = Key();
            public static readonly Parameter IsPartNew = Key();
            public static readonly Parameter PartsNoLongerNew = Key();
            public static readonly Parameter PerformanceSlot = Key();
            public static readonly Parameter IsPerformanceSlotLocked = Key();
            public static readonly Parameter PerformanceSlotPart = Key();
            public static readonly Parameter ResearchSlot = Key();
            public static readonly Parameter ResearchStartTime = Key();
            public static readonly Parameter ResearchState = Key();
            public static readonly Parameter PerfsPartsDescsUIDs = Key();
            public static readonly Parameter PartsChoice = Key();
            public static readonly Parameter ChoiceIndex = Key();
            public static readonly Parameter Rarity = Key();
            public static readonly Parameter Category = Key();
            public static readonly Parameter League = Key();
            public static readonly Parameter Regular = Key();
            public static readonly Parameter Rare = Key();
            public static readonly Parameter Epic = Key();
            public static readonly Parameter Legendary = Key();
            public static readonly Parameter ResearchTimeInMinutes = Key();
            public static readonly Parameter LootBoxShopUID = Key();
            public static readonly Parameter DailyPartCreditsCosts = Key();
            public static readonly Parameter UpgradePartsCounts = Key();
            public static readonly Parameter UpgradeResourcePointsCosts = Key();
            public static readonly Parameter UpgradeXpReward = Key();
            public static readonly Parameter RecycleCreditsCost = Key();
            public static readonly Parameter RecycleResourcePointsReward = Key();
            public static readonly Parameter DeckSlotsCount = Key();
            public static readonly Parameter DeckSlotsCountPerLeague = Key();
            public static readonly Parameter DefaultResearchSlotsCount = Key();
            public static readonly Parameter VIPResearchSlotsCount = new("vipResearchSlotsCount");
            public static readonly Parameter DailyPartAlgorithmBaseWeight = Key();
            public static readonly Parameter DailyPartAlgorithmOwnedWeight = Key();
            public static readonly Parameter DailyPartAlgorithmEquippedWeight = Key();
            public static readonly Parameter DailyPartAlgorithmPostDailyUpgradableWeight = Key();
            public static readonly Parameter FastTrackPricePerMinute = Key();
            public static readonly Parameter DropSequence = Key();
            public static readonly Parameter StartResearchEventKey = new("RND_StartResearch");
            public static readonly Parameter CompleteResearchEventKey = new("RND_CompleteResearch");
            public static readonly Parameter UpgradePartEventKey = new("RND_UpgradePart");
            public static readonly Parameter RecyclePartEventKey = new("RND_RecyclePart");
            public static readonly Parameter UpdateDecksEventKey = new("RND_UpdateDecks");
            public static readonly Parameter SaveDeckForTrackEventKey = new("RND_SaveDeckForTrack");
            public static readonly Parameter ChoosePartEventKey = new("VIP_ChoosePart");
            public static readonly Parameter CollectionName = new("performancePartsCollection");
            public static readonly Parameter ConfigurationName = new("rndConfiguration");
            public static readonly Parameter DecksResetExtensionCode = Key();
        }
    }
}

namespace Zorvik.Kivo.Network;

// Names for currencies, the shop and research.
public partial class KivoServer
{
    public static new partial class Parameters
    {
        /// <summary>Currencies.</summary>
        public static class Wallet
        {
            public static readonly Parameter ResourcePoints = Key(), KivoTickets = Key(), XP = new("xp"), Balance = Key(),
                CurrencyBalanceChangedExtensionCode = Key();
        }

        /// <summary>Purchases, shop items and packs.</summary>
        public static class Purchase
        {
            public static readonly Parameter Contexts = Key(), Context = Key(), PartsQuantity = Key(), TransactionDate = Key(),
                PartDescUids = Key(), RewardDeliveryType = new("deliveryType"), Transaction = Key(), Theme = Key(),
                GuaranteedRegularParts = Key(), GuaranteedRareParts = Key(), GuaranteedEpicParts = Key(), GuaranteedLegendaryParts = Key(),
                LatestIAPPurchaseDate = Key(), SeasonYear = Key(), PhysicalItem = Key(), LatestDailyGiftVIPDate = Key(), Item = Key(), SoldOut = Key(),
                Rules = Key(), CustomType = Key(), LeagueIndex = Key(), MinPartCount = Key(), MaxPartCount = Key(),
                RegularPartsDropRate = Key(), RarePartsDropRate = Key(), EpicPartsDropRate = Key(), LegendaryPartsDropRate = Key(),
                Quantity = new("values"), DailyItems = Key(), IsInApp = new("inApp"), IsRewardOnly = Key(), Bundles = Key(),
                Consumables = Key(), Customs = Key(), Items = Key(), Stores = Key(), PromoContentType = Key(),
                PromoStartTime = new("promoStartDate"), PromoEndTime = new("promoEndDate"), FreeBonusPack = Key(),
                PromotionDatesCollectionName = new("promotionDatesCollection"), TeamPacksCollectionName = Key(),
                PerformPurchaseEventKey = new("PURCH_StartPurchase"), GetDailyGiftVIPEventKey = new("VIP_GetDailyGiftVIP");
        }

        /// <summary>Daily part packs of the shop.</summary>
        public static class DailyPack
        {
            public static readonly Parameter LastUpdate = Key(), NextUpdate = Key(), DropRateRegular = Key(), DropRateRare = Key(),
                DropRateEpic = Key(), DropRateLegendary = Key(), FreeDailySlot = Key(), DailyPartSlots = Key(), SlotIndex = Key(),
                DailyPartPackUids = Key(), DailyPackUids = Key(), ConfigurationName = new("dailyPackConfiguration"),
                ClaimDailyPackEventKey = new("PURCH_DailyPart");
        }

        /// <summary>Rewarded adverts.</summary>
        public static class Ads
        {
            public static readonly Parameter MainMenuAd = Key(), BoostDuelRewardsAd = Key(), DailyGiftAd = Key(), SkipChallengeAd = Key(),
                WatchDate = Key(), TicksCooldown = Key(), DuelsCooldown = Key(), BoostPercentage = Key(), DailyGiftShopUID = Key(),
                ConfigurationName = new("adsConfiguration"), AdWatchedEventKey = new("ADS_AdWatched");
        }

        /// <summary>Rewards kept in the local save.</summary>
        public static class LocalSave
        {
            public static readonly Parameter PendingRewardsList = Key(), PendingReward = Key();
        }

        /// <summary>Research and development: decks, parts and research slots.</summary>
        public static class RnD
        {
            public static readonly Parameter Deck = Key(), Decks = Key(), DeckCount = Key(), CurrentDeckInventoryIndex = Key(),
                TracksDecksDictionary = Key(), Inventory = Key(), Inventories = Key(), ResearchSlotsList = Key(),
                VIPPartsChoices = new("vipPartsChoices"), PerformancePartsPool = Key(), RndPoints = Key(), PerformancePart = Key(),
                PerformancePartDescUID = Key(), PerformancePartLevel = Key(), PerformancePartCount = Key(), IsPartNew = Key(),
                PartsNoLongerNew = Key(), PerformanceSlot = Key(), IsPerformanceSlotLocked = Key(), PerformanceSlotPart = Key(),
                ResearchSlot = Key(), ResearchStartTime = Key(), ResearchState = Key(), PerfsPartsDescsUIDs = Key(), PartsChoice = Key(),
                ChoiceIndex = Key(), Rarity = Key(), Category = Key(), League = Key(), Regular = Key(), Rare = Key(), Epic = Key(),
                Legendary = Key(), ResearchTimeInMinutes = Key(), LootBoxShopUID = Key(), DailyPartCreditsCosts = Key(),
                UpgradePartsCounts = Key(), UpgradeResourcePointsCosts = Key(), UpgradeXpReward = Key(), RecycleCreditsCost = Key(),
                RecycleResourcePointsReward = Key(), DeckSlotsCount = Key(), DeckSlotsCountPerLeague = Key(),
                DefaultResearchSlotsCount = Key(), VIPResearchSlotsCount = new("vipResearchSlotsCount"),
                DailyPartAlgorithmBaseWeight = Key(), DailyPartAlgorithmOwnedWeight = Key(), DailyPartAlgorithmEquippedWeight = Key(),
                DailyPartAlgorithmPostDailyUpgradableWeight = Key(), FastTrackPricePerMinute = Key(), DropSequence = Key(),
                StartResearchEventKey = new("RND_StartResearch"), CompleteResearchEventKey = new("RND_CompleteResearch"),
                UpgradePartEventKey = new("RND_UpgradePart"), RecyclePartEventKey = new("RND_RecyclePart"),
                UpdateDecksEventKey = new("RND_UpdateDecks"), SaveDeckForTrackEventKey = new("RND_SaveDeckForTrack"),
                ChoosePartEventKey = new("VIP_ChoosePart"), CollectionName = new("performancePartsCollection"),
                ConfigurationName = new("rndConfiguration"), DecksResetExtensionCode = Key();
        }
    }
}

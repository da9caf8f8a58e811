/*
 * Gives shared names to the data fields, requests, collections and configurations used for
 * grand-prix events, season passes, the December calendar, e-sport and missions, so that calling
 * code can use a static field instead of repeating text. Each field is built once, when its nested
 * class is initialised, either from a literal passed to the Parameter constructor or through
 * Key(), which is called without arguments. The nested classes divide one Parameters class by
 * subject; they run no logic on each other and need no order of calls. The literals need the most
 * care, because several differ from their field in case, number or wording.
 */
namespace Zorvik.Kivo.Network;

// Names for seasons, missions and their rewards.
public partial class KivoServer
{
    public static new partial class Parameters
    {
        /// <summary>Grand-prix seasons, events and sessions.</summary>
        public static class GPEvents
        {
            /// <summary>
            /// Key() is given no text, so the resulting name cannot be read off this line as it can
            /// with the new("...") form. Look at Key before renaming a field that uses it, since
            /// the rename may not be neutral.
            /// </summary>
            public static readonly Parameter SeasonalContentDescriptionUID = Key();
            public static readonly Parameter SeasonUID = Key();
            public static readonly Parameter EventUID = Key();
            /// <summary>
            /// The literal keeps its leading capitals. It is not tied to the identifier: if the
            /// field were renamed, the text would still be "GPEventProfile".
            /// </summary>
            public static readonly Parameter GPEventProfile = new("GPEventProfile");
            public static readonly Parameter GPEvent = new("GPEvent");
            public static readonly Parameter GPEventsArray = new("GPEventsArray");
            /// <summary>
            /// Special events have an array name of their own, so code that handles both kinds has
            /// to use this field as well as GPEventsArray.
            /// </summary>
            public static readonly Parameter GPEventsSpecialArray = new("GPEventsSpecialArray");
            public static readonly Parameter Points = Key();
            public static readonly Parameter BestPoints = Key();
            public static readonly Parameter MinPoints = Key();
            public static readonly Parameter PointsArray = Key();
            public static readonly Parameter Phase = Key();
            public static readonly Parameter Completed = Key();
            public static readonly Parameter Locked = Key();
            /// <summary>
            /// The text is "start", and EndDate below is "end". Searching data for "startDate" or
            /// "endDate" will not find these values.
            /// </summary>
            public static readonly Parameter StartDate = new("start");
            public static readonly Parameter EndDate = new("end");
            public static readonly Parameter SeasonalContentAgents = new("SeasonalContentAgents");
            public static readonly Parameter Closed = Key();
            public static readonly Parameter EntryCost = Key();
            public static readonly Parameter Tier = Key();
            public static readonly Parameter Tiers = Key();
            public static readonly Parameter DivisionTier = Key();
            public static readonly Parameter CardPackID = Key();
            public static readonly Parameter MinValue = Key();
            public static readonly Parameter MaxValue = Key();
            public static readonly Parameter MaxPlayers = Key();
            public static readonly Parameter Offset = Key();
            public static readonly Parameter TopRank = Key();
            public static readonly Parameter BottomRank = Key();
            public static readonly Parameter TopScore = Key();
            public static readonly Parameter BottomScore = Key();
            public static readonly Parameter SeasonPassFactor = Key();
            public static readonly Parameter UseSeasonPass = Key();
            public static readonly Parameter IsSeasonPassExclusive = Key();
            public static readonly Parameter RewardsWhenSeasonPassBought = Key();
            public static readonly Parameter Series = Key();
            public static readonly Parameter SerieId = Key();
            public static readonly Parameter ContentType = Key();
            public static readonly Parameter LimitTime = Key();
            public static readonly Parameter HasScored = Key();
            public static readonly Parameter Score = Key();
            public static readonly Parameter BestScore = Key();
            public static readonly Parameter SubScore = Key();
            public static readonly Parameter BestSubScore = Key();
            public static readonly Parameter SubValue = Key();
            public static readonly Parameter MaxBeginPosition = Key();
            public static readonly Parameter PolePositionTimes = Key();
            public static readonly Parameter R1PositionTimes = Key();
            public static readonly Parameter Sessions = Key();
            public static readonly Parameter RaceUID = Key();
            public static readonly Parameter SessionUID = Key();
            public static readonly Parameter Objectives = Key();
            public static readonly Parameter PointsBonus = Key();
            public static readonly Parameter PointsBonusSecondary = Key();
            public static readonly Parameter Position = Key();
            public static readonly Parameter NextPositionTime = Key();
            public static readonly Parameter Count = Key();
            public static readonly Parameter SeasonOverview = Key();
            public static readonly Parameter Seasons = Key();
            public static readonly Parameter GPSeasonProfile = new("GPSeasonProfile");
            /// <summary>
            /// Here the text has a lower-case p, "GpSpecialEventProfile", while GPSeasonProfile
            /// above keeps "GP". Copying the field name into a case-sensitive lookup would miss it.
            /// </summary>
            public static readonly Parameter GPSpecialEventProfile = new("GpSpecialEventProfile");
            /// <summary>
            /// The field name tells the direction of the mapping, from league id to pool id, but
            /// the text "leagueMappings" does not. Keep the longer identifier so that readers do
            /// not use the map backwards.
            /// </summary>
            public static readonly Parameter GPEventLeagueIdToLeaguePoolID = new("leagueMappings");
            /// <summary>
            /// This names a rank value, whereas GetSeasonRank below names a request. Both are of
            /// type Parameter, so the compiler will not notice if one is used for the other.
            /// </summary>
            public static readonly Parameter GPEventSeasonPlayerRank = new("playerRank");
            public static readonly Parameter Restriction = Key();
            public static readonly Parameter CappedPI = Key();
            public static readonly Parameter ForcedCarUID = Key();
            public static readonly Parameter CarsUIDs = Key();
            public static readonly Parameter CarUID = Key();
            public static readonly Parameter ExcludeLowIOS = Key();
            public static readonly Parameter MissionsCompletedRequired = Key();
            public static readonly Parameter MissionType = Key();
            public static readonly Parameter MissionsCount = Key();
            /// <summary>
            /// The prefix belongs to the literal and is not added later by this code. Fields such
            /// as GetLeaderboards and UpdateSeasonTier carry the same "GPE_" prefix without ending
            /// in EventKey, so search by the text rather than by the suffix to find the whole
            /// group.
            /// </summary>
            public static readonly Parameter EnterSeasonEventKey = new("GPE_EnterSeason");
            public static readonly Parameter JoinEventKey = new("GPE_Join");
            /// <summary>
            /// This one starts with "LB_" and not "GPE_", and it is separate from
            /// GetSeasonLeaderboard below, whose text is "GPE_GetSeasonLeaderboard".
            /// </summary>
            public static readonly Parameter GPSeasonLeaderBoardRequestKey = new("LB_GPSeasonLeaderBoards");
            public static readonly Parameter ScoreEventKey = new("GPE_Score");
            /// <summary>
            /// The field says get but the text says consume, so do not take the request for a plain
            /// read on the strength of the identifier.
            /// </summary>
            public static readonly Parameter GetRewardsEventKey = new("GPE_ConsumeRewards");
            /// <summary>
            /// Plural in the field, singular in the text: "GPE_GetLeaderboard".
            /// </summary>
            public static readonly Parameter GetLeaderboards = new("GPE_GetLeaderboard");
            public static readonly Parameter GetGPEventProfiles = new("GPE_GetGPEventProfiles");
            public static readonly Parameter RetryGPEventKey = new("GPE_RetryGPEvent");
            public static readonly Parameter GetSeasonRank = new("GPE_GetSeasonRank");
            public static readonly Parameter UpdateSeasonTier = new("GPE_UpdateSeasonTier");
            public static readonly Parameter GetSeasonLeaderboard = new("GPE_GetSeasonLeaderboard");
            public static readonly Parameter GetChampionshipOverview = new("GPE_GetChampionshipOverview");
            /// <summary>
            /// In this name and the next, "GPE" follows "DBG_" and has no underscore after it. A
            /// filter on names starting with "GPE_" therefore leaves out both
            /// "DBG_GPESetSeriesPoints" and "DBG_GPEDeleteProfiles".
            /// </summary>
            public static readonly Parameter DBGSetSeriesPointsEventKey = new("DBG_GPESetSeriesPoints");
            public static readonly Parameter DBGDeleteGPEProfilesEventKey = new("DBG_GPEDeleteProfiles");
            /// <summary>
            /// Distinct from ScoreEventKey, whose text is "GPE_Score". Swapping the two still
            /// compiles but selects a different name.
            /// </summary>
            public static readonly Parameter SetPlayerNewScoreEventKey = new("GPE_SetPlayerNewScore");
            /// <summary>
            /// The three collection names start with a capital and have no "Collection" ending,
            /// unlike "missionsCollection" in Missions, so one pattern cannot produce them all.
            /// </summary>
            public static readonly Parameter GpEventsCollectionName = new("GpEvents");
            public static readonly Parameter GpEventSessionsCollectionName = new("GpEventSessions");
            public static readonly Parameter KivoRewardPoolsCollectionName = new("KivoRewardPools");
        }

        /// <summary>Season passes.</summary>
        public static class SeasonPass
        {
            public static readonly Parameter CarShortCode = Key();
            public static readonly Parameter HelmetShortCode = Key();
            public static readonly Parameter Description = Key();
            /// <summary>
            /// The text is shorter than the field and drops "PendingReward". The calendar pass has
            /// its own claim name, "CP_ClaimChristmasPassDayGift", so the two claims are not
            /// interchangeable.
            /// </summary>
            public static readonly Parameter ClaimPendingRewardGiftEventKey = new("PR_ClaimGift");
        }

        /// <summary>The December calendar pass.</summary>
        public static class ChristmasPass
        {
            public static readonly Parameter ChristmasPassShortCode = Key();
            /// <summary>
            /// As named, the period runs from December into January and so crosses a year boundary.
            /// Compare full dates: by month number alone, the start (12) would come after the end
            /// (1).
            /// </summary>
            public static readonly Parameter DecemberStartDate = Key();
            public static readonly Parameter JanuaryEndDate = Key();
            public static readonly Parameter DaysCount = Key();
            /// <summary>
            /// ESport also has a ConfigurationName, with different text. Write the class name in
            /// front, because importing both classes with using static makes the bare identifier
            /// ambiguous.
            /// </summary>
            public static readonly Parameter ConfigurationName = new("christmasPassConfiguration");
            /// <summary>
            /// Opening a day and claiming its gift have separate names, so handling one does not
            /// cover the other.
            /// </summary>
            public static readonly Parameter OpenDayEventKey = new("CP_OpenChristmasPassDay");
            public static readonly Parameter ClaimDayGiftEventKey = new("CP_ClaimChristmasPassDayGift");
        }

        /// <summary>E-sport missions.</summary>
        public static class ESport
        {
            public static readonly Parameter MissionsProgressionJSON = Key();
            public static readonly Parameter CurrentMissionUID = Key();
            /// <summary>
            /// One-time and skippable entries are named apart for missions and again for rewards,
            /// which makes four names. A change to one kind has to be followed through its missions
            /// and its rewards.
            /// </summary>
            public static readonly Parameter OneTimeMissions = Key();
            public static readonly Parameter SkippableMissions = Key();
            public static readonly Parameter OneTimeRewards = Key();
            public static readonly Parameter SkippableRewards = Key();
            public static readonly Parameter MissionSkipCreditsCost = Key();
            public static readonly Parameter OneTimeMissionsCompletedQualificationCount = Key();
            public static readonly Parameter QualificationRequiredMissionsCount = Key();
            public static readonly Parameter UpdateMissionsProgressionEventKey = new("ES_UpdateMissionsProgression");
            public static readonly Parameter CompleteMissionEventKey = new("ES_CompleteMission");
            public static readonly Parameter SkipMissionEventKey = new("ES_SkipMission");
            public static readonly Parameter ConfigurationName = new("eSportConfiguration");
        }

        /// <summary>Daily and one-time missions.</summary>
        public static class Missions
        {
            public static readonly Parameter CurrentMissionsIds = Key();
            public static readonly Parameter DailyMissionsIds = Key();
            public static readonly Parameter DailyMissionsCooldown = Key();
            /// <summary>
            /// The text ends in the singular "Tick", which is why it is spelled out. The plain,
            /// ticks and date forms of the cooldown are three separate names, so a value written
            /// under one is not found under another.
            /// </summary>
            public static readonly Parameter DailyMissionsCooldownTicks = new("dailyMissionsCooldownTick");
            public static readonly Parameter DailyMissionsCooldownDate = Key();
            public static readonly Parameter CompletedOneTimeMissions = Key();
            public static readonly Parameter CompletedMissionsCount = Key();
            public static readonly Parameter DailyMissionsPoolLeague = Key();
            public static readonly Parameter DailyMissionsPoolMissionIndex = Key();
            public static readonly Parameter PersistentMissionFinishedRaces = Key();
            public static readonly Parameter PredefinedMissionsIds = Key();
            public static readonly Parameter PermanentMissionId = Key();
            public static readonly Parameter CollectedMissionId = Key();
            /// <summary>
            /// Begins with a lower-case letter, unlike the grand-prix collection names such as
            /// "GpEvents"; keep the case as written.
            /// </summary>
            public static readonly Parameter CollectionName = new("missionsCollection");
        }
    }
}

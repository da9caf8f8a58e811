namespace Zorvik.Kivo.Network;

// Names for seasons, missions and their rewards.
public partial class KivoServer
{
    public static new partial class Parameters
    {
        /// <summary>Grand-prix seasons, events and sessions.</summary>
        public static class GPEvents
        {
            public static readonly Parameter SeasonalContentDescriptionUID = Key(), SeasonUID = Key(), EventUID = Key(),
                GPEventProfile = new("GPEventProfile"), GPEvent = new("GPEvent"), GPEventsArray = new("GPEventsArray"),
                GPEventsSpecialArray = new("GPEventsSpecialArray"), Points = Key(), BestPoints = Key(), MinPoints = Key(),
                PointsArray = Key(), Phase = Key(), Completed = Key(), Locked = Key(), StartDate = new("start"), EndDate = new("end"),
                SeasonalContentAgents = new("SeasonalContentAgents"), Closed = Key(), EntryCost = Key(), Tier = Key(), Tiers = Key(),
                DivisionTier = Key(), CardPackID = Key(), MinValue = Key(), MaxValue = Key(), MaxPlayers = Key(), Offset = Key(),
                TopRank = Key(), BottomRank = Key(), TopScore = Key(), BottomScore = Key(), SeasonPassFactor = Key(), UseSeasonPass = Key(),
                IsSeasonPassExclusive = Key(), RewardsWhenSeasonPassBought = Key(), Series = Key(), SerieId = Key(), ContentType = Key(),
                LimitTime = Key(), HasScored = Key(), Score = Key(), BestScore = Key(), SubScore = Key(), BestSubScore = Key(),
                SubValue = Key(), MaxBeginPosition = Key(), PolePositionTimes = Key(), R1PositionTimes = Key(), Sessions = Key(),
                RaceUID = Key(), SessionUID = Key(), Objectives = Key(), PointsBonus = Key(), PointsBonusSecondary = Key(),
                Position = Key(), NextPositionTime = Key(), Count = Key(), SeasonOverview = Key(), Seasons = Key(),
                GPSeasonProfile = new("GPSeasonProfile"), GPSpecialEventProfile = new("GpSpecialEventProfile"),
                GPEventLeagueIdToLeaguePoolID = new("leagueMappings"), GPEventSeasonPlayerRank = new("playerRank"), Restriction = Key(),
                CappedPI = Key(), ForcedCarUID = Key(), CarsUIDs = Key(), CarUID = Key(), ExcludeLowIOS = Key(),
                MissionsCompletedRequired = Key(), MissionType = Key(), MissionsCount = Key(),
                EnterSeasonEventKey = new("GPE_EnterSeason"), JoinEventKey = new("GPE_Join"),
                GPSeasonLeaderBoardRequestKey = new("LB_GPSeasonLeaderBoards"), ScoreEventKey = new("GPE_Score"),
                GetRewardsEventKey = new("GPE_ConsumeRewards"), GetLeaderboards = new("GPE_GetLeaderboard"),
                GetGPEventProfiles = new("GPE_GetGPEventProfiles"), RetryGPEventKey = new("GPE_RetryGPEvent"),
                GetSeasonRank = new("GPE_GetSeasonRank"), UpdateSeasonTier = new("GPE_UpdateSeasonTier"),
                GetSeasonLeaderboard = new("GPE_GetSeasonLeaderboard"), GetChampionshipOverview = new("GPE_GetChampionshipOverview"),
                DBGSetSeriesPointsEventKey = new("DBG_GPESetSeriesPoints"), DBGDeleteGPEProfilesEventKey = new("DBG_GPEDeleteProfiles"),
                SetPlayerNewScoreEventKey = new("GPE_SetPlayerNewScore"), GpEventsCollectionName = new("GpEvents"),
                GpEventSessionsCollectionName = new("GpEventSessions"), KivoRewardPoolsCollectionName = new("KivoRewardPools");
        }

        /// <summary>Season passes.</summary>
        public static class SeasonPass
        {
            public static readonly Parameter CarShortCode = Key(), HelmetShortCode = Key(), Description = Key(),
                ClaimPendingRewardGiftEventKey = new("PR_ClaimGift");
        }

        /// <summary>The December calendar pass.</summary>
        public static class ChristmasPass
        {
            public static readonly Parameter ChristmasPassShortCode = Key(), DecemberStartDate = Key(), JanuaryEndDate = Key(),
                DaysCount = Key(), ConfigurationName = new("christmasPassConfiguration"), OpenDayEventKey = new("CP_OpenChristmasPassDay"),
                ClaimDayGiftEventKey = new("CP_ClaimChristmasPassDayGift");
        }

        /// <summary>E-sport missions.</summary>
        public static class ESport
        {
            public static readonly Parameter MissionsProgressionJSON = Key(), CurrentMissionUID = Key(), OneTimeMissions = Key(),
                SkippableMissions = Key(), OneTimeRewards = Key(), SkippableRewards = Key(), MissionSkipCreditsCost = Key(),
                OneTimeMissionsCompletedQualificationCount = Key(), QualificationRequiredMissionsCount = Key(),
                UpdateMissionsProgressionEventKey = new("ES_UpdateMissionsProgression"),
                CompleteMissionEventKey = new("ES_CompleteMission"), SkipMissionEventKey = new("ES_SkipMission"),
                ConfigurationName = new("eSportConfiguration");
        }

        /// <summary>Daily and one-time missions.</summary>
        public static class Missions
        {
            public static readonly Parameter CurrentMissionsIds = Key(), DailyMissionsIds = Key(), DailyMissionsCooldown = Key(),
                DailyMissionsCooldownTicks = new("dailyMissionsCooldownTick"), DailyMissionsCooldownDate = Key(),
                CompletedOneTimeMissions = Key(), CompletedMissionsCount = Key(), DailyMissionsPoolLeague = Key(),
                DailyMissionsPoolMissionIndex = Key(), PersistentMissionFinishedRaces = Key(), PredefinedMissionsIds = Key(),
                PermanentMissionId = Key(), CollectedMissionId = Key(), CollectionName = new("missionsCollection");
        }
    }
}

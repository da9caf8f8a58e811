namespace Zorvik.Kivo.Network;

// Names for races, duels and leagues.
public partial class KivoServer
{
    public static new partial class Parameters
    {
        /// <summary>Races.</summary>
        public static class Race
        {
            public static readonly Parameter Track = Key(), Mode = Key(), Segment = Key(), Allowed = Key(),
                MinGraphicQualitySettings = Key(), MinQualityLow = new("Low"), MinQualityHigh = new("High"), ForcedRaceUID = Key(),
                QualifyingProbability = Key(), RaceStartProbability = Key(), OvertakingProbability = Key(), SingleParticipationXP = Key(),
                DuelParticipationXP = Key(), GPQualifParticipationXP = new("gpQualifParticipationXP"),
                GPRaceParticipationXP = new("gpRaceParticipationXP"), CollectionName = new("racesCollection"),
                ConfigurationName = new("racesConfiguration"), RaceXpConfigurationName = new("raceXpConfiguration"),
                SingleRaceEndedEventKey = new("SG_RaceEnded");
        }

        /// <summary>Race events.</summary>
        public static class RaceEvent
        {
            public static readonly Parameter GameMode = Key(), Name = Key(), MinimumLeagueID = Key(), RacesUIDs = Key(),
                CollectionName = new("raceEventsCollection");
        }

        /// <summary>Generated AI opponents.</summary>
        public static class AIsGeneration
        {
            public static readonly Parameter PilotProfile = Key(), VehicleProfile = Key();
        }

        /// <summary>Duel settings.</summary>
        public static class Duel
        {
            public static readonly Parameter SendLoadTimeAllowedMS = Key(), LoadingTimeAllowedMS = Key(),
                SynchronizationTimeAllowedMS = Key(), TimeBeforeStartMS = Key(), KivoTicketsCumulativeProbabilities = Key(),
                ResourcePointsPerSector = Key(), IsPingCheckEnabled = Key(), MaxPingAllowedMS = Key(), OverPingsCountAllowed = Key(),
                DisconnectionToleranceMS = Key(), DefaultSafetyRatingValue = Key(), BadSafetyRatingThreshold = Key(),
                GoodSafetyRatingThreshold = Key(), MinMatchsCountForSafetyRating = Key(), BadRaceSafenessThreshold = Key(),
                GoodRaceSafenessThreshold = Key(), ClockRepeaterIntervalMS = Key(), IsDebugEnabled = Key(), IsLogEnabled = Key(),
                IsLiveLogEnabled = Key(), ConfigurationName = new("duelConfiguration");
        }

        /// <summary>Skill rating.</summary>
        public static class EloSystem
        {
            public static readonly Parameter DefaultSkillValue = Key(), DefaultVarianceValue = Key(), SkillDeltaFactorStartValue = Key(),
                SkillDeltaFactorGamesToZero = Key(), SkillOffsetPerWinLoseStreak = Key(), ConfigurationName = new("eloSystemConfiguration");
        }

        /// <summary>Match-making.</summary>
        public static class Matchmaking
        {
            public static readonly Parameter MatchGroup = Key(), MatchConfiguration = Key(), ThresholdDuration = new("thresholdDuration_"),
                StartMatchmakingEventKey = new("MATCH_StartMatchmaking"), StopMatchmakingEventKey = new("MATCH_StopMatchmaking");
        }

        /// <summary>Leagues and elite leagues.</summary>
        public static class League
        {
            public static readonly Parameter MinCupsPoints = Key(), MaxCupsPoints = Key(),
                AIProbabilityForDuel = new("aiProbabilityForDuel"), UseLeagueTracksProbability = Key(), DuelWinnerMinSkillDelta = Key(),
                DuelWinnerMaxSkillDelta = Key(), DuelLoserMinSkillDelta = Key(), DuelLoserMaxSkillDelta = Key(),
                DuelBadRaceSafenessResourcePointsBonus = Key(), DuelMediumRaceSafenessResourcePointsBonus = Key(),
                DuelGoodRaceSafenessResourcePointsBonus = Key(), VIPDailyBoxUID = new("vipDailyBoxUID"), MaxCupsPointsAllowed = Key(),
                OnBoardingLeagueIndex = Key(), EliteLeagueIndex = Key(), EliteLeagueResetMinCupsPoints = Key(),
                EliteLeagueResetMaxCupsPoints = Key(), LeagueProgressionRewards = Key(), RewardMultiplier = Key(),
                SeasonRewardShopUID = Key(), LeaguePromoDurationInHours = Key(), LeaguePromoEndDate = Key(),
                CollectionName = new("leaguesCollection"), EliteCollectionName = new("eliteLeaguesCollection"),
                ConfigurationName = new("leaguesConfiguration");
        }

        /// <summary>Cups, leagues and safety rating of the player.</summary>
        public static class Ranking
        {
            public static readonly Parameter CupsPoints = Key(), CupsVariance = Key(), MaxCupsPoints = Key(),
                LeagueProgressionRewardsConsumed = Key(), LeagueTier = Key(), EliteLeagueTier = Key(), HighestLeagueReached = Key(),
                HighestEliteLeagueReached = Key(), LatestEliteLeagueDuelResults = Key(), PendingEliteSeasonRewards = Key(),
                MatchsCount = Key(), DuelsWon = Key(), PreviousDeltaCupsPoints = Key(), WinLoseStreak = Key(), SafetyRating = Key(),
                EliteSeasonPartitionCode = Key(), Rank = Key(), DefaultSafetyRating = Key(),
                ConfigurationName = new("rankingConfiguration"), LeagueChangedExtensionCode = Key(),
                EliteLeagueChangedExtensionCode = Key(), PreviousLeagueTier = Key(), NextLeagueTier = Key(), NewHighestLeague = Key(),
                UpdateSafetyRatingEventKey = new("RANK_UpdateSafetyRating"),
                ConsumeEliteSeasonRewardEventKey = new("RANK_ConsumeEliteSeasonReward"),
                ConsumeLeagueProgressionRewardsEventKey = new("RANK_ConsumeLeagueProgressionRewards"),
                GetEliteLeaderboardEventKey = new("RANK_GetEliteLeaderboard");
        }
    }
}

/*
 * Builds the string keys for races, race events, duels, skill rating, match-making, leagues and
 * ranking as static fields of nested classes. Key() in Parameters receives the name of the field
 * that calls it and lowers its first letter, so the field name itself decides the text. Fields
 * whose text can't be formed that way, such as event and configuration names, pass a literal to
 * the constructor instead. The nested classes only group keys in C# and add nothing to the text,
 * so the same text can occur in two of them. No field here reads another, so their order doesn't
 * matter.
 */
namespace Zorvik.Kivo.Network;

// Names for races, duels and leagues.
public partial class KivoServer
{
    public static new partial class Parameters
    {
        /// <summary>Races.</summary>
        public static class Race
        {
            /// <summary>
            /// Becomes "track". Renaming a field that uses Key() also changes its text, so the game
            /// and the backend must change together.
            /// </summary>
            public static readonly Parameter Track = Key();
            public static readonly Parameter Mode = Key();
            public static readonly Parameter Segment = Key();
            public static readonly Parameter Allowed = Key();
            public static readonly Parameter MinGraphicQualitySettings = Key();
            /// <summary>
            /// A literal, because Key() would give "minQualityLow" and not the bare, capitalised
            /// word.
            /// </summary>
            public static readonly Parameter MinQualityLow = new("Low");
            public static readonly Parameter MinQualityHigh = new("High");
            public static readonly Parameter ForcedRaceUID = Key();
            public static readonly Parameter QualifyingProbability = Key();
            public static readonly Parameter RaceStartProbability = Key();
            public static readonly Parameter OvertakingProbability = Key();
            public static readonly Parameter SingleParticipationXP = Key();
            public static readonly Parameter DuelParticipationXP = Key();
            /// <summary>
            /// Key() lowers only one letter and would give "gPQualifParticipationXP", so names that
            /// begin with an abbreviation need a literal.
            /// </summary>
            public static readonly Parameter GPQualifParticipationXP = new("gpQualifParticipationXP");
            public static readonly Parameter GPRaceParticipationXP = new("gpRaceParticipationXP");
            /// <summary>
            /// RaceEvent and League have a CollectionName too. With Key(), all three would become
            /// "collectionName" and could no longer be told apart.
            /// </summary>
            public static readonly Parameter CollectionName = new("racesCollection");
            public static readonly Parameter ConfigurationName = new("racesConfiguration");
            public static readonly Parameter RaceXpConfigurationName = new("raceXpConfiguration");
            public static readonly Parameter SingleRaceEndedEventKey = new("SG_RaceEnded");
        }

        /// <summary>Race events.</summary>
        public static class RaceEvent
        {
            public static readonly Parameter GameMode = Key();
            /// <summary>
            /// Hides Parameters.Name inside this class. Both have the text "name", so it makes no
            /// difference which one is used.
            /// </summary>
            public static readonly Parameter Name = Key();
            /// <summary>
            /// League 0 is the best, so the minimum is the highest number allowed: in DuelRaces, a
            /// value of 3 admits leagues 3, 2, 1 and 0.
            /// </summary>
            public static readonly Parameter MinimumLeagueID = Key();
            /// <summary>
            /// Becomes "racesUIDs": capitals after the first letter stay as they are.
            /// </summary>
            public static readonly Parameter RacesUIDs = Key();
            public static readonly Parameter CollectionName = new("raceEventsCollection");
        }

        /// <summary>Generated AI opponents.</summary>
        public static class AIsGeneration
        {
            public static readonly Parameter PilotProfile = Key();
            public static readonly Parameter VehicleProfile = Key();
        }

        /// <summary>Duel settings.</summary>
        public static class Duel
        {
            /// <summary>
            /// The unit is part of the text, "sendLoadTimeAllowedMS". DuelConfiguration holds this
            /// and the other duel times as whole milliseconds.
            /// </summary>
            public static readonly Parameter SendLoadTimeAllowedMS = Key();
            public static readonly Parameter LoadingTimeAllowedMS = Key();
            public static readonly Parameter SynchronizationTimeAllowedMS = Key();
            public static readonly Parameter TimeBeforeStartMS = Key();
            /// <summary>
            /// DuelConfiguration reads the list as cumulative, so its values must not decrease. For
            /// example, 0.5, 0.8, 1 means a 50% chance of no ticket, 30% of exactly one and 20% of
            /// two.
            /// </summary>
            public static readonly Parameter KivoTicketsCumulativeProbabilities = Key();
            public static readonly Parameter ResourcePointsPerSector = Key();
            public static readonly Parameter IsPingCheckEnabled = Key();
            public static readonly Parameter MaxPingAllowedMS = Key();
            public static readonly Parameter OverPingsCountAllowed = Key();
            public static readonly Parameter DisconnectionToleranceMS = Key();
            /// <summary>
            /// Easily confused with Ranking.DefaultSafetyRating, whose text lacks the final
            /// "Value".
            /// </summary>
            public static readonly Parameter DefaultSafetyRatingValue = Key();
            public static readonly Parameter BadSafetyRatingThreshold = Key();
            public static readonly Parameter GoodSafetyRatingThreshold = Key();
            public static readonly Parameter MinMatchsCountForSafetyRating = Key();
            /// <summary>
            /// This threshold and the next one split driving into three bands, in line with the
            /// three safeness bonuses of a league.
            /// </summary>
            public static readonly Parameter BadRaceSafenessThreshold = Key();
            public static readonly Parameter GoodRaceSafenessThreshold = Key();
            public static readonly Parameter ClockRepeaterIntervalMS = Key();
            public static readonly Parameter IsDebugEnabled = Key();
            public static readonly Parameter IsLogEnabled = Key();
            public static readonly Parameter IsLiveLogEnabled = Key();
            /// <summary>
            /// Literal for the same reason as the collection names: several classes here have a
            /// ConfigurationName, and each needs its own text.
            /// </summary>
            public static readonly Parameter ConfigurationName = new("duelConfiguration");
        }

        /// <summary>Skill rating.</summary>
        public static class EloSystem
        {
            public static readonly Parameter DefaultSkillValue = Key();
            public static readonly Parameter DefaultVarianceValue = Key();
            public static readonly Parameter SkillDeltaFactorStartValue = Key();
            public static readonly Parameter SkillDeltaFactorGamesToZero = Key();
            public static readonly Parameter SkillOffsetPerWinLoseStreak = Key();
            public static readonly Parameter ConfigurationName = new("eloSystemConfiguration");
        }

        /// <summary>Match-making.</summary>
        public static class Matchmaking
        {
            public static readonly Parameter MatchGroup = Key();
            public static readonly Parameter MatchConfiguration = Key();
            /// <summary>
            /// The underscore at the end belongs to the text. Key() would drop it and give
            /// "thresholdDuration".
            /// </summary>
            public static readonly Parameter ThresholdDuration = new("thresholdDuration_");
            public static readonly Parameter StartMatchmakingEventKey = new("MATCH_StartMatchmaking");
            public static readonly Parameter StopMatchmakingEventKey = new("MATCH_StopMatchmaking");
        }

        /// <summary>Leagues and elite leagues.</summary>
        public static class League
        {
            public static readonly Parameter MinCupsPoints = Key();
            /// <summary>
            /// Has the same text as Ranking.MaxCupsPoints, "maxCupsPoints". Only the object that
            /// contains the key tells a league's value from a player's.
            /// </summary>
            public static readonly Parameter MaxCupsPoints = Key();
            /// <summary>
            /// Key() would give "aIProbabilityForDuel". DuelLeague holds the value as a fraction
            /// from 0 to 1, not as a percentage.
            /// </summary>
            public static readonly Parameter AIProbabilityForDuel = new("aiProbabilityForDuel");
            public static readonly Parameter UseLeagueTracksProbability = Key();
            /// <summary>
            /// In DuelLeague, the minimum applies to beating a much weaker player and the maximum
            /// to beating a much stronger one, so the winner's cups depend on the rival's strength.
            /// </summary>
            public static readonly Parameter DuelWinnerMinSkillDelta = Key();
            public static readonly Parameter DuelWinnerMaxSkillDelta = Key();
            public static readonly Parameter DuelLoserMinSkillDelta = Key();
            public static readonly Parameter DuelLoserMaxSkillDelta = Key();
            public static readonly Parameter DuelBadRaceSafenessResourcePointsBonus = Key();
            public static readonly Parameter DuelMediumRaceSafenessResourcePointsBonus = Key();
            public static readonly Parameter DuelGoodRaceSafenessResourcePointsBonus = Key();
            public static readonly Parameter VIPDailyBoxUID = new("vipDailyBoxUID");
            /// <summary>
            /// Not the same as MaxCupsPoints: DuelRules has a single value of this name for all
            /// leagues together.
            /// </summary>
            public static readonly Parameter MaxCupsPointsAllowed = Key();
            public static readonly Parameter OnBoardingLeagueIndex = Key();
            public static readonly Parameter EliteLeagueIndex = Key();
            public static readonly Parameter EliteLeagueResetMinCupsPoints = Key();
            /// <summary>
            /// In DuelRules, the property of this name defaults to int.MaxValue, which leaves cups
            /// uncapped at the start of a season.
            /// </summary>
            public static readonly Parameter EliteLeagueResetMaxCupsPoints = Key();
            public static readonly Parameter LeagueProgressionRewards = Key();
            /// <summary>
            /// DuelLeague and DuelTier both have this value. In the best league, the tier's value
            /// replaces the league's; the two aren't multiplied.
            /// </summary>
            public static readonly Parameter RewardMultiplier = Key();
            public static readonly Parameter SeasonRewardShopUID = Key();
            public static readonly Parameter LeaguePromoDurationInHours = Key();
            public static readonly Parameter LeaguePromoEndDate = Key();
            public static readonly Parameter CollectionName = new("leaguesCollection");
            /// <summary>
            /// Elite leagues have a collection of their own, so a change to the text of
            /// CollectionName doesn't affect them.
            /// </summary>
            public static readonly Parameter EliteCollectionName = new("eliteLeaguesCollection");
            public static readonly Parameter ConfigurationName = new("leaguesConfiguration");
        }

        /// <summary>Cups, leagues and safety rating of the player.</summary>
        public static class Ranking
        {
            public static readonly Parameter CupsPoints = Key();
            public static readonly Parameter CupsVariance = Key();
            public static readonly Parameter MaxCupsPoints = Key();
            public static readonly Parameter LeagueProgressionRewardsConsumed = Key();
            public static readonly Parameter LeagueTier = Key();
            public static readonly Parameter EliteLeagueTier = Key();
            public static readonly Parameter HighestLeagueReached = Key();
            public static readonly Parameter HighestEliteLeagueReached = Key();
            public static readonly Parameter LatestEliteLeagueDuelResults = Key();
            public static readonly Parameter PendingEliteSeasonRewards = Key();
            /// <summary>
            /// The spelling is part of the text, "matchsCount". Correcting it here alone would
            /// break the match with data that uses this key.
            /// </summary>
            public static readonly Parameter MatchsCount = Key();
            public static readonly Parameter DuelsWon = Key();
            public static readonly Parameter PreviousDeltaCupsPoints = Key();
            public static readonly Parameter WinLoseStreak = Key();
            public static readonly Parameter SafetyRating = Key();
            public static readonly Parameter EliteSeasonPartitionCode = Key();
            public static readonly Parameter Rank = Key();
            public static readonly Parameter DefaultSafetyRating = Key();
            public static readonly Parameter ConfigurationName = new("rankingConfiguration");
            public static readonly Parameter LeagueChangedExtensionCode = Key();
            public static readonly Parameter EliteLeagueChangedExtensionCode = Key();
            public static readonly Parameter PreviousLeagueTier = Key();
            public static readonly Parameter NextLeagueTier = Key();
            public static readonly Parameter NewHighestLeague = Key();
            /// <summary>
            /// The four event keys of this class start with "RANK_" and keep their capitals, which
            /// Key() couldn't produce.
            /// </summary>
            public static readonly Parameter UpdateSafetyRatingEventKey = new("RANK_UpdateSafetyRating");
            public static readonly Parameter ConsumeEliteSeasonRewardEventKey = new("RANK_ConsumeEliteSeasonReward");
            /// <summary>
            /// Ends in the plural "Rewards", unlike the elite season's event above, so neither text
            /// can be derived from the other by swapping the middle.
            /// </summary>
            public static readonly Parameter ConsumeLeagueProgressionRewardsEventKey = new("RANK_ConsumeLeagueProgressionRewards");
            public static readonly Parameter GetEliteLeaderboardEventKey = new("RANK_GetEliteLeaderboard");
        }
    }
}

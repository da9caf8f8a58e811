namespace Zorvik.Network;

/// <summary>The rules that the services need for duels.</summary>
public sealed record DuelRules
{
    public required DuelConfiguration DuelConfiguration { get; init; }

    /// <summary>Steps of the search for a rival, with increasing differences in cups. After the last step, the player gets an AI rival.</summary>
    public required IReadOnlyList<MatchThreshold> Thresholds { get; init; }

    /// <summary>The best league first.</summary>
    public required IReadOnlyList<DuelLeague> Leagues { get; init; }

    /// <summary>The tiers of the best league, the best first.</summary>
    public required IReadOnlyList<DuelTier> EliteLeagues { get; init; }

    public required int MaxCupsPointsAllowed { get; init; }

    /// <summary>How long players who reach a league are offered its pack.</summary>
    public int LeagueOfferHours { get; init; }

    /// <summary>Maximum number of cups at the start of a season in the best league.</summary>
    public int EliteLeagueResetMaxCupsPoints { get; init; } = int.MaxValue;

    /// <summary>Maximum difference in cups between the player and an AI rival.</summary>
    public required int AICupsPointsOffset { get; init; }
    public required int DuelParticipationXP { get; init; }

    /// <summary>Additional resource points for a watched advert, as a fraction of the duel's resource points.</summary>
    public required float BoostPercentage { get; init; }

    public required IReadOnlyList<DuelRaces> Races { get; init; }

    /// <summary>The shortest times that the server accepts, by race ID.</summary>
    public IReadOnlyDictionary<int, MinDuelTimes> MinTimes { get; init; } = new Dictionary<int, MinDuelTimes>();

    /// <summary>The track of each race, by race ID. Includes the tutorial's races.</summary>
    public IReadOnlyDictionary<int, int> Tracks { get; init; } = new Dictionary<int, int>();

    /// <summary>The tracks that games of all versions have.</summary>
    public IReadOnlyList<int> TracksOfAllVersions { get; init; } = [];

    /// <summary>The version of the games that have all tracks.</summary>
    public string Version { get; init; } = "";

    /// <summary>The races of the tutorial, in their order.</summary>
    public required IReadOnlyList<int> OnBoardingRaces { get; init; }

    /// <summary>The rewards for the tutorial's races, in the same order.</summary>
    public IReadOnlyList<DuelBox> OnBoardingBoxes { get; init; } = [];

    /// <summary>The drivers who appear as AI rivals, the strongest team first.</summary>
    public required IReadOnlyList<DuelPilot> Pilots { get; init; }
}

/// <summary>Times and rewards of a duel.</summary>
public sealed record DuelConfiguration
{
    /// <summary>Maximum time until all players have connected.</summary>
    public required int SendLoadTimeAllowedMS { get; init; }

    /// <summary>Maximum time until all players' cars are on the grid. Doesn't apply to a player who races against an AI rival.</summary>
    public required int LoadingTimeAllowedMS { get; init; }
    public required int SynchronizationTimeAllowedMS { get; init; }

    /// <summary>Time from the start message to the start time that it contains.</summary>
    public required int TimeBeforeStartMS { get; init; }

    /// <summary>How long a player may be disconnected during the race.</summary>
    public required int DisconnectionToleranceMS { get; init; }
    public required int ClockRepeaterIntervalMS { get; init; }

    /// <summary>Probabilities of winning no ticket, at most one, and so on.</summary>
    public required IReadOnlyList<float> KivoTicketsCumulativeProbabilities { get; init; }
    public required int ResourcePointsPerSector { get; init; }
    public required float BadRaceSafenessThreshold { get; init; }
    public required float GoodRaceSafenessThreshold { get; init; }
}

/// <summary>The shortest times that the server accepts for a race and for each of its sectors, in units of 100 nanoseconds.</summary>
public readonly record struct MinDuelTimes(long Race, long Sector);

/// <summary>A step of the search for a rival.</summary>
/// <param name="Period">The end of the step, in seconds since the search began.</param>
/// <param name="CupsRange">Maximum difference in cups during the step.</param>
public sealed record MatchThreshold(float Period, int CupsRange);

/// <param name="AiProbabilityForDuel">Probability of an AI rival, from 0 to 1.</param>
/// <param name="DuelWinnerMinSkillDelta">Cups for beating a much weaker player. The next value is for beating a much stronger player.</param>
/// <param name="DuelBadRaceSafenessResourcePointsBonus">
/// Additional resource points for unsafe driving. The next two values are for medium and safe driving.
/// </param>
public sealed record DuelLeague(
    int MinCupsPoints,
    float AiProbabilityForDuel,
    float RewardMultiplier,
    float DuelWinnerMinSkillDelta,
    float DuelWinnerMaxSkillDelta,
    float DuelLoserMinSkillDelta,
    float DuelLoserMaxSkillDelta,
    float DuelBadRaceSafenessResourcePointsBonus,
    float DuelMediumRaceSafenessResourcePointsBonus,
    float DuelGoodRaceSafenessResourcePointsBonus
);

/// <param name="RewardMultiplier">Replaces the league's.</param>
public sealed record DuelTier(int MinCupsPoints, float RewardMultiplier);

/// <param name="MinimumLeagueID">The lowest league whose players get these races. Players of better leagues get them too.</param>
public sealed record DuelRaces(int MinimumLeagueID, IReadOnlyList<int> RacesUIDs);

public sealed record DuelPilot(
    string Nickname,
    string ShortName,
    int Number,
    int Helmet,
    string FlagCountryCode,
    int ModelDescUID,
    int GamertagBanner = -1,
    int GamertagBadge = -1
);

/// <summary>A blueprint as a reward: its rarity, and the IDs of the parts that the player gets by researching it.</summary>
public sealed record DuelBox(int Rarity, IReadOnlyList<int> Parts);

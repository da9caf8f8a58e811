namespace Zorvik.Network;

/// <summary>What the services must know to hold duels.</summary>
public sealed record DuelRules
{
    public required DuelConfiguration DuelConfiguration { get; init; }

    /// <summary>When a search widens, and the last time gives up on players.</summary>
    public required IReadOnlyList<MatchThreshold> Thresholds { get; init; }

    /// <summary>The best league first.</summary>
    public required IReadOnlyList<DuelLeague> Leagues { get; init; }

    /// <summary>The tiers of the best league, the best first.</summary>
    public required IReadOnlyList<DuelTier> EliteLeagues { get; init; }

    public required int MaxCupsPointsAllowed { get; init; }

    /// <summary>How long players who come into a league are offered its pack.</summary>
    public int LeagueOfferHours { get; init; }

    /// <summary>Nobody begins a season of the best league with more.</summary>
    public int EliteLeagueResetMaxCupsPoints { get; init; } = int.MaxValue;

    /// <summary>How many cups more or less than the player a rival without a player has at most.</summary>
    public required int AICupsPointsOffset { get; init; }
    public required int DuelParticipationXP { get; init; }

    /// <summary>The part by which a watched advert makes the research points grow: 2 adds twice as many.</summary>
    public required float BoostPercentage { get; init; }

    public required IReadOnlyList<DuelRaces> Races { get; init; }

    /// <summary>What nobody drives faster, by race.</summary>
    public IReadOnlyDictionary<int, MinDuelTimes> MinTimes { get; init; } = new Dictionary<int, MinDuelTimes>();

    /// <summary>Where the races of players and those of the tutorial are driven.</summary>
    public IReadOnlyDictionary<int, int> Tracks { get; init; } = new Dictionary<int, int>();

    /// <summary>The races of the tutorial, in their order.</summary>
    public required IReadOnlyList<int> OnBoardingRaces { get; init; }

    /// <summary>What each of them brings.</summary>
    public IReadOnlyList<DuelBox> OnBoardingBoxes { get; init; } = [];

    /// <summary>Who drives where no player was found, as players' public profiles show it.</summary>
    public required IReadOnlyList<DuelPilot> Pilots { get; init; }
}

/// <summary>Times of a duel, and what it is worth.</summary>
public sealed record DuelConfiguration
{
    /// <summary>Until all players have come.</summary>
    public required int SendLoadTimeAllowedMS { get; init; }

    /// <summary>Until their cars stand on the grid.</summary>
    public required int LoadingTimeAllowedMS { get; init; }
    public required int SynchronizationTimeAllowedMS { get; init; }

    /// <summary>Time from the word to the start.</summary>
    public required int TimeBeforeStartMS { get; init; }

    /// <summary>How long a player may be gone.</summary>
    public required int DisconnectionToleranceMS { get; init; }
    public required int ClockRepeaterIntervalMS { get; init; }

    /// <summary>Chances of winning no ticket, at most one, and so on.</summary>
    public required IReadOnlyList<float> KivoTicketsCumulativeProbabilities { get; init; }
    public required int ResourcePointsPerSector { get; init; }
    public required float BadRaceSafenessThreshold { get; init; }
    public required float GoodRaceSafenessThreshold { get; init; }
}

/// <summary>Ticks that a race and each of its sectors take at the very least.</summary>
public readonly record struct MinDuelTimes(long Race, long Sector);

/// <param name="Period">Seconds since the search began.</param>
/// <param name="CupsRange">How many cups players may be apart until then.</param>
public sealed record MatchThreshold(float Period, int CupsRange);

/// <param name="AiProbabilityForDuel">Of a rival who is no player, from 0 to 1.</param>
/// <param name="DuelWinnerMinSkillDelta">Cups for beating somebody much weaker; the most is for somebody much stronger.</param>
/// <param name="DuelBadRaceSafenessResourcePointsBonus">Research points for driving badly, fairly or well.</param>
public sealed record DuelLeague(int MinCupsPoints, float AiProbabilityForDuel, float RewardMultiplier,
    float DuelWinnerMinSkillDelta, float DuelWinnerMaxSkillDelta, float DuelLoserMinSkillDelta, float DuelLoserMaxSkillDelta,
    float DuelBadRaceSafenessResourcePointsBonus, float DuelMediumRaceSafenessResourcePointsBonus,
    float DuelGoodRaceSafenessResourcePointsBonus);

/// <param name="RewardMultiplier">Takes the place of the league's.</param>
public sealed record DuelTier(int MinCupsPoints, float RewardMultiplier);

/// <param name="MinimumLeagueID">Players of this league and the better ones race there.</param>
public sealed record DuelRaces(int MinimumLeagueID, IReadOnlyList<int> RacesUIDs);

public sealed record DuelPilot(string Nickname, string ShortName, int Number, int Helmet, string FlagCountryCode, int ModelDescUID,
    int GamertagBanner = -1, int GamertagBadge = -1);

/// <summary>A blueprint, and the parts that it becomes.</summary>
public sealed record DuelBox(int Rarity, IReadOnlyList<int> Parts);

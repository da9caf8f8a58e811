using Zorvik.Network;

namespace Zorvik.Kivo.Event;

/// <summary>What the services have to know of a season to count its grands prix. Leagues of one pool have the same objectives.</summary>
public sealed record GrandPrixRules
{
    public int SeasonUID { get; init; }

    /// <summary>Leagues that aren't listed share pool 0.</summary>
    public Dictionary<int, int> LeaguePools { get; init; } = [];

    /// <summary>What points bring at the end of the season, and of each of its grands prix. The least come first.</summary>
    public List<GrandPrixTier> SeasonTiers { get; init; } = [];
    public List<GrandPrixTier> EventTiers { get; init; } = [];

    /// <summary>For each part of a grand prix that was driven to its end.</summary>
    public RewardPack SerieReward { get; init; } = new();

    /// <summary>The parts of each grand prix, in the order in which they are driven.</summary>
    public Dictionary<int, List<GrandPrixSerieRules>> Events { get; init; } = [];
}

/// <param name="Points">From which it is reached.</param>
/// <param name="Tier">Its number in the game's catalog.</param>
public sealed record GrandPrixTier(int Points, RewardPack Reward, int Tier);

/// <summary>A qualification or a race. All times are in ticks.</summary>
public sealed record GrandPrixSerieRules
{
    public int Id { get; init; }
    public List<GrandPrixSessionRules> Sessions { get; init; } = [];

    // For a qualification.
    public int Points { get; init; }

    // For both: the least, and what each millisecond adds.
    public int LeastPoints { get; init; }
    public int PointsPerMillisecond { get; init; }

    // For a race: the points by place, and the qualifying times that decide its grid, by pool.
    public List<int> PointsByPlace { get; init; } = [];
    public int LastPlace { get; init; }
    public List<long> PoleTimes { get; init; } = [];
    public List<long> WantedPlaceTimes { get; init; } = [];
}

/// <param name="ObjectiveType">As the game names it.</param>
/// <param name="Objectives">By pool: ticks, or a place and the ticks that it should take.</param>
public sealed record GrandPrixSessionRules(int UID, string ObjectiveType, List<GrandPrixObjective> Objectives)
{
    public const string Rank = "Rank";

    /// <summary>Ticks that it takes at the very least.</summary>
    public long LeastTime { get; init; }

    public bool IsRank => ObjectiveType == Rank;
}

public readonly record struct GrandPrixObjective(long Value, long SubValue);

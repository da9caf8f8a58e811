using Zorvik.Network;

namespace Zorvik.Kivo.Event;

/// <summary>What the services have to know to hold seasons of grands prix, and to count what is driven in them.</summary>
public sealed record GrandPrixRules
{
    public List<GrandPrixSeason> Seasons { get; init; } = [];

    /// <summary>The parts of a grand prix, in the order in which they are driven, by the number of its first session: many seasons come to one circuit.</summary>
    public Dictionary<int, List<GrandPrixSerieRules>> Courses { get; init; } = [];

    /// <summary>What points bring. Seasons and grands prix name a table by its place. The least come first.</summary>
    public List<List<GrandPrixTier>> Tiers { get; init; } = [];

    /// <summary>Reward for each part of a grand prix that was driven to its end.</summary>
    public RewardPack SerieReward { get; init; } = new();

    public GrandPrixSeason? FindSeason(int uid) => Seasons.Find(season => season.UID == uid);

    /// <summary>The grand prix with its season.</summary>
    public (GrandPrixSeason Season, GrandPrixEvent Prix)? FindEvent(int uid)
    {
        foreach (GrandPrixSeason season in Seasons)
            if (season.Events.Find(prix => prix.UID == uid) is { } prix) return (season, prix);
        return null;
    }

    public List<GrandPrixSerieRules> SeriesOf(GrandPrixEvent prix) => Courses[prix.Course];
    public List<GrandPrixTier> TiersOf(GrandPrixSeason season) => Tiers[season.Tiers];
    public List<GrandPrixTier> TiersOf(GrandPrixEvent prix) => Tiers[prix.Tiers];
}

/// <summary>Grands prix that belong together. Leagues of one pool have the same price, objectives and rewards.</summary>
public sealed record GrandPrixSeason
{
    public int UID { get; init; }

    // Universal time. A season without an end has no results.
    public DateTime Announced { get; init; } = DateTime.MinValue;
    public DateTime Begin { get; init; } = DateTime.MinValue;
    public DateTime End { get; init; } = DateTime.MaxValue;
    public DateTime Over { get; init; } = DateTime.MaxValue;

    /// <summary>Leagues that aren't listed share pool 0.</summary>
    public Dictionary<int, int> LeaguePools { get; init; } = [];

    /// <summary>Entry costs in tickets, for each grand prix, by pool.</summary>
    public Dictionary<int, int> EntryCosts { get; init; } = [];
    public GrandPrixEntryRules EntryRules { get; init; } = new();
    public int Tiers { get; init; }
    public List<GrandPrixEvent> Events { get; init; } = [];
    public List<GrandPrixSpecial> Specials { get; init; } = [];

    /// <summary>Null for a season that sells none.</summary>
    public GrandPrixPass? Pass { get; init; }

    public bool IsOpen(DateTime time) => Begin <= time && time < End;
}

/// <param name="Course">Names its parts.</param>
/// <param name="Tiers">Names what its points bring at once.</param>
public sealed record GrandPrixEvent(int UID, int Course, int Tiers, DateTime Begin, DateTime End);

/// <summary>A prize for who has finished enough grands prix.</summary>
/// <param name="Results">When it is given.</param>
/// <param name="Tiers">For how many: the least come first.</param>
public sealed record GrandPrixSpecial(int UID, DateTime Results, List<int> Events, List<GrandPrixTier> Tiers);

/// <summary>Who may take part. What is null asks for nothing.</summary>
/// <param name="LastLeague">The best league has the smallest number.</param>
/// <param name="LastEliteLeague">At best that was ever reached; who was never there has 0.</param>
/// <param name="Cars">One of them has to be owned.</param>
public sealed record GrandPrixEntryRules(int? LastLeague = null, int? LastEliteLeague = null, List<string>? Cars = null, int Missions = 0);

/// <param name="End">Nobody buys it later.</param>
/// <param name="Factor">By which the season's prize is multiplied.</param>
/// <param name="Reward">Comes at once.</param>
public sealed record GrandPrixPass(DateTime End, float Factor, RewardPack Reward);

/// <param name="Points">From which it is reached.</param>
/// <param name="Tier">Its number in the game's catalog.</param>
/// <param name="Rewards">By pool.</param>
public sealed record GrandPrixTier(int Points, int Tier, List<RewardPack> Rewards)
{
    /// <summary>Pools outside of the list have that of the nearest one.</summary>
    public RewardPack RewardOf(int pool) => Rewards.Count == 0 ? new RewardPack() : Rewards[Math.Clamp(pool, 0, Rewards.Count - 1)];
}

/// <summary>A qualification or a race. All times are in ticks.</summary>
public sealed record GrandPrixSerieRules
{
    public int Id { get; init; }
    public List<GrandPrixSessionRules> Sessions { get; init; } = [];

    // Points for a qualification.
    public int Points { get; init; }

    // For both: the least, and what each millisecond adds.
    public int MinPoints { get; init; }
    public int PointsPerMillisecond { get; init; }

    // For a race: the points by place, and the qualifying times that decide its grid, by pool.
    public List<int> PointsByPosition { get; init; } = [];
    public int LastPosition { get; init; }
    public List<long> PoleTimes { get; init; } = [];
    public List<long> TargetPositionTimes { get; init; } = [];
}

/// <param name="ObjectiveType">As the game names it.</param>
/// <param name="Objectives">By pool: ticks, or a place and the ticks that it should take.</param>
public sealed record GrandPrixSessionRules(int UID, string ObjectiveType, List<GrandPrixObjective> Objectives)
{
    public const string Rank = "Rank";

    /// <summary>Ticks that it takes at the very least.</summary>
    public long MinTicks { get; init; }

    public bool IsRank => ObjectiveType == Rank;
}

public readonly record struct GrandPrixObjective(long Value, long SubValue);

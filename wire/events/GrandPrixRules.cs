using Zorvik.Network;

namespace Zorvik.Kivo.Event;

/// <summary>The rules that the services need for seasons of grands prix and their points.</summary>
public sealed record GrandPrixRules
{
    public List<GrandPrixSeason> Seasons { get; init; } = [];

    /// <summary>For each circuit, the qualifications and races of its grands prix, in order. The key is the ID of the first session.</summary>
    public Dictionary<int, List<GrandPrixSerieRules>> Courses { get; init; } = [];

    /// <summary>Tables of rewards for points, in ascending order. Seasons and grands prix refer to a table by its index.</summary>
    public List<List<GrandPrixTier>> Tiers { get; init; } = [];

    /// <summary>Reward for each finished qualification or race of a grand prix.</summary>
    public RewardPack SerieReward { get; init; } = new();

    public GrandPrixSeason? FindSeason(int uid) => Seasons.Find(season => season.UID == uid);

    /// <summary>Returns the grand prix together with its season.</summary>
    public (GrandPrixSeason Season, GrandPrixEvent Prix)? FindEvent(int uid)
    {
        foreach (GrandPrixSeason season in Seasons)
            if (season.Events.Find(prix => prix.UID == uid) is { } prix)
                return (season, prix);
        return null;
    }

    public List<GrandPrixSerieRules> SeriesOf(GrandPrixEvent prix) => Courses[prix.Course];

    public List<GrandPrixTier> TiersOf(GrandPrixSeason season) => Tiers[season.Tiers];

    public List<GrandPrixTier> TiersOf(GrandPrixEvent prix) => Tiers[prix.Tiers];
}

/// <summary>Grands prix that belong together. Leagues in the same pool have the same price, objectives and rewards.</summary>
public sealed record GrandPrixSeason
{
    public int UID { get; init; }

    // In UTC. Players can drive from Begin until End. The results phase then lasts until Over.
    public DateTime Announced { get; init; } = DateTime.MinValue;
    public DateTime Begin { get; init; } = DateTime.MinValue;
    public DateTime End { get; init; } = DateTime.MaxValue;
    public DateTime Over { get; init; } = DateTime.MaxValue;

    /// <summary>The pool of each league. Leagues that aren't listed are in pool 0.</summary>
    public Dictionary<int, int> LeaguePools { get; init; } = [];

    /// <summary>The price of entering one grand prix of the season, in tickets, by pool.</summary>
    public Dictionary<int, int> EntryCosts { get; init; } = [];
    public GrandPrixEntryRules EntryRules { get; init; } = new();
    public int Tiers { get; init; }
    public List<GrandPrixEvent> Events { get; init; } = [];
    public List<GrandPrixSpecial> Specials { get; init; } = [];

    /// <summary>The pass that the season sells; null if there is none.</summary>
    public GrandPrixPass? Pass { get; init; }

    public bool IsOpen(DateTime time) => Begin <= time && time < End;
}

/// <param name="Course">Key in <see cref="GrandPrixRules.Courses"/>.</param>
/// <param name="Tiers">Index in <see cref="GrandPrixRules.Tiers"/>.</param>
public sealed record GrandPrixEvent(int UID, int Course, int Tiers, DateTime Begin, DateTime End);

/// <summary>A prize for players who have finished enough grands prix.</summary>
/// <param name="Results">When it is given.</param>
/// <param name="Tiers">By the number of finished grands prix, in ascending order.</param>
public sealed record GrandPrixSpecial(int UID, DateTime Results, List<int> Events, List<GrandPrixTier> Tiers);

/// <summary>Conditions for taking part. Conditions that are null don't apply.</summary>
/// <param name="LastLeague">The lowest league that may take part. The best league has the smallest number.</param>
/// <param name="LastEliteLeague">
/// The player must have reached this tier of the elite league, or a better one, at least once. The best tier has the smallest number.
/// </param>
/// <param name="Cars">The player must own one of these cars.</param>
public sealed record GrandPrixEntryRules(int? LastLeague = null, int? LastEliteLeague = null, List<string>? Cars = null, int Missions = 0);

/// <param name="End">The end of its sale.</param>
/// <param name="Factor">Factor for the reward at the end of the season.</param>
/// <param name="Reward">Given immediately after the purchase.</param>
public sealed record GrandPrixPass(DateTime End, float Factor, RewardPack Reward);

/// <param name="Points">Minimum number of points.</param>
/// <param name="Tier">Its number in the game's catalog.</param>
/// <param name="Rewards">By pool.</param>
public sealed record GrandPrixTier(int Points, int Tier, List<RewardPack> Rewards)
{
    /// <summary>Returns the reward for a pool. Pools that aren't listed get the reward of the nearest pool.</summary>
    public RewardPack RewardOf(int pool) => Rewards.Count == 0 ? new RewardPack() : Rewards[Math.Clamp(pool, 0, Rewards.Count - 1)];
}

/// <summary>A qualification or a race. All times are in ticks.</summary>
public sealed record GrandPrixSerieRules
{
    public int Id { get; init; }
    public List<GrandPrixSessionRules> Sessions { get; init; } = [];

    // For qualifying: the points for reaching exactly the target time.
    public int Points { get; init; }

    // For qualifying and races: each millisecond below the target time adds `PointsPerMillisecond`, and each one above it subtracts as many. The
    // points for the time are at least `MinPoints`.
    public int MinPoints { get; init; }
    public int PointsPerMillisecond { get; init; }

    // For a race: the points by position, and the values that determine its grid. The times are listed by pool.
    public List<int> PointsByPosition { get; init; } = [];
    public int LastPosition { get; init; }
    public List<long> PoleTimes { get; init; } = [];
    public List<long> TargetPositionTimes { get; init; } = [];
}

/// <param name="ObjectiveType">As the game names it.</param>
/// <param name="Objectives">The target for each pool. For qualifying, a time in ticks. For a race, a position and a time in ticks.</param>
public sealed record GrandPrixSessionRules(int UID, string ObjectiveType, List<GrandPrixObjective> Objectives)
{
    public const string Rank = "Rank";

    /// <summary>Minimum duration in ticks.</summary>
    public long MinTicks { get; init; }

    public bool IsRank => ObjectiveType == Rank;
}

public readonly record struct GrandPrixObjective(long Value, long SubValue);

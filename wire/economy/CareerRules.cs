namespace Zorvik.Network;

/// <summary>The rules that the services need for the career on the world map.</summary>
public sealed record CareerRules
{
    /// <summary>The player object of a new player, as JSON.</summary>
    public string NewPlayer { get; init; } = "{}";

    /// <summary>Parts of the map.</summary>
    public List<CareerZone> Zones { get; init; } = [];

    /// <summary>All races on the map, by ID.</summary>
    public Dictionary<int, CareerRace> Races { get; init; } = [];

    /// <summary>Races with a different length in some events, by event ID and race ID.</summary>
    public Dictionary<int, Dictionary<int, CareerRace>> ChangedRaces { get; init; } = [];

    public DailyEventRules Daily { get; init; } = new();

    /// <summary>Districts in which players race each other. Each is offered to players with a certain number of stars.</summary>
    public List<CareerDistrict> Districts { get; init; } = [];

    /// <summary>The contests of the districts. In each district, they take turns every week.</summary>
    public List<CareerContest> Contests { get; init; } = [];

    public CareerLeagueRules League { get; init; } = new();

    /// <summary>The winner's reward for each minute of the race's <see cref="CareerRace.BestSeconds"/>. Other players get a part of it.</summary>
    public RewardPack Race { get; init; } = new();

    /// <summary>The reward for all stars of a championship, by its ID.</summary>
    public Dictionary<int, RewardPack> AllStars { get; init; } = [];

    /// <summary>
    /// Rewards for the stars that players win on the podium of championship races. They replace the resource points of <see cref="Race"/>, but not
    /// its experience.
    /// </summary>
    public StarRules Stars { get; init; } = new();

    /// <summary>Returns the race as the event uses it, or null for a race that isn't on the map.</summary>
    public CareerRace? FindRace(int eventId, int race) =>
        ChangedRaces.GetValueOrDefault(eventId)?.GetValueOrDefault(race) ?? Races.GetValueOrDefault(race);
}

/// <param name="ZoneId">The zone's number on the map, from 1.</param>
/// <param name="Championships">The races of each championship.</param>
public sealed record CareerZone(int Id, int ZoneId, int Stars, Dictionary<int, List<int>> Championships);

/// <param name="MinSeconds">Faster times are rejected.</param>
/// <param name="BestSeconds">The time of the best drivers.</param>
public sealed record CareerRace(int Track, string Mode, float MinSeconds, float BestSeconds);

public sealed record StarRules
{
    /// <summary>The reward for each star, from the first to the last, as a fraction of <see cref="RaceStars.Points"/>.</summary>
    public List<float> Parts { get; init; } = [];

    /// <summary>Factor for the values in <see cref="Parts"/> when a star is won again.</summary>
    public float RepeatFactor { get; init; }

    /// <summary>Points for stars, by race ID.</summary>
    public Dictionary<int, RaceStars> Races { get; init; } = [];
}

/// <param name="Points">The race's base reward. Each star pays a part of it: <see cref="StarRules.Parts"/>.</param>
/// <param name="Once">Additional points for each star when it is won for the first time.</param>
public sealed record RaceStars(int Points, List<int> Once);

public sealed record DailyEventRules
{
    public int Stars { get; init; }
    public int Count { get; init; }
    public double CoolDownMinutes { get; init; }

    // IDs of items in the shop. Retry pays for an attempt without waiting, and Reroll replaces the day's events.
    public string Retry { get; init; } = "";
    public string Reroll { get; init; } = "";
    public List<DailyRarity> Rarities { get; init; } = [];

    // Events are drawn from these. The cars are lent to the player.
    public List<int> Races { get; init; } = [];
    public List<int> Cars { get; init; } = [];
}

/// <param name="Share">Fraction of all events.</param>
public sealed record DailyRarity(string Name, double Share, RewardPack Reward);

public sealed record CareerDistrict(int Id, int MinStars, int MaxStars, List<int> Contests);

/// <param name="Day">The day of the week on which the contest begins: 0 for Monday.</param>
/// <param name="Rewards">The rewards from the best rank down. The last reward is for all remaining participants.</param>
public sealed record CareerContest(int Id, int Day, int Days, List<int> Races, List<RankReward> Rewards);

public sealed record RankReward(int LastRank, RewardPack Reward);

public sealed record CareerLeagueRules
{
    public int Stars { get; init; }

    /// <summary>The leagues, from the lowest to the highest.</summary>
    public List<CareerLeague> Levels { get; init; } = [];
    public List<CareerContest> Contests { get; init; } = [];
}

/// <param name="UpPoints">Players with this many points are promoted when the season ends.</param>
/// <param name="DownPoints">Players with fewer are relegated.</param>
/// <param name="Reward">For players who are promoted to this league.</param>
public sealed record CareerLeague(string Name, double UpPoints, double DownPoints, RewardPack Reward);

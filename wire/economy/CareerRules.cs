namespace Zorvik.Network;

/// <summary>What the services know of the career on the world map.</summary>
public sealed record CareerRules
{
    /// <summary>The player object of somebody who begins, as JSON.</summary>
    public string NewPlayer { get; init; } = "{}";

    /// <summary>Parts of the map.</summary>
    public List<CareerZone> Zones { get; init; } = [];

    /// <summary>All that can be driven on the map, by number.</summary>
    public Dictionary<int, CareerRace> Races { get; init; } = [];

    /// <summary>Races that events have longer or shorter than everybody else, by the numbers of event and race.</summary>
    public Dictionary<int, Dictionary<int, CareerRace>> ChangedRaces { get; init; } = [];

    public DailyEventRules Daily { get; init; } = new();

    /// <summary>Where players race each other, by their stars.</summary>
    public List<CareerDistrict> Districts { get; init; } = [];

    /// <summary>Contests take turns, a week each.</summary>
    public List<CareerContest> Contests { get; init; } = [];

    public CareerLeagueRules League { get; init; } = new();

    /// <summary>For a race against others, and each minute that the best drivers need: the winner gets all of it.</summary>
    public RewardPack Race { get; init; } = new();

    /// <summary>What all stars of a championship bring, by its number.</summary>
    public Dictionary<int, RewardPack> AllStars { get; init; } = [];

    /// <summary>What the races of championships bring to those on the podium, in place of the points above.</summary>
    public StarRules Stars { get; init; } = new();

    /// <summary>The race as the event has it. Null for what isn't driven on the map.</summary>
    public CareerRace? FindRace(int eventId, int race) => ChangedRaces.GetValueOrDefault(eventId)?.GetValueOrDefault(race) ?? Races.GetValueOrDefault(race);
}

/// <param name="ZoneId">Its place on the map.</param>
/// <param name="Championships">The races of each.</param>
public sealed record CareerZone(int Id, int ZoneId, int Stars, Dictionary<int, List<int>> Championships);

/// <param name="MinSeconds">Nobody is faster.</param>
/// <param name="BestSeconds">What the best drivers need.</param>
public sealed record CareerRace(int Track, string Mode, float MinSeconds, float BestSeconds);

public sealed record StarRules
{
    /// <summary>Points of each star, from the first to the last, as a part of what its race brings.</summary>
    public List<float> Parts { get; init; } = [];

    /// <summary>What is left of that when a star is won again.</summary>
    public float RepeatFactor { get; init; }

    /// <summary>Stars by the race's number.</summary>
    public Dictionary<int, RaceStars> Races { get; init; } = [];
}

/// <param name="Points">What the race brings.</param>
/// <param name="Once">Points that come with each star when it is new.</param>
public sealed record RaceStars(int Points, List<int> Once);

public sealed record DailyEventRules
{
    public int Stars { get; init; }
    public int Count { get; init; }
    public double CoolDownMinutes { get; init; }

    // What the shop calls a try without a wait, and other events in place of the day's.
    public string Retry { get; init; } = "";
    public string Reroll { get; init; } = "";
    public List<DailyRarity> Rarities { get; init; } = [];

    // Any of these may be drawn. The cars are lent.
    public List<int> Races { get; init; } = [];
    public List<int> Cars { get; init; } = [];
}

/// <param name="Share">Of all events.</param>
public sealed record DailyRarity(string Name, double Share, RewardPack Reward);

public sealed record CareerDistrict(int Id, int MinStars, int MaxStars, List<int> Contests);

/// <param name="Day">Of the week, on which it begins.</param>
/// <param name="Rewards">For ranks up to a number, the best first. The last one is for all others who have taken part.</param>
public sealed record CareerContest(int Id, int Day, int Days, List<int> Races, List<RankReward> Rewards);

public sealed record RankReward(int LastRank, RewardPack Reward);

public sealed record CareerLeagueRules
{
    public int Stars { get; init; }

    /// <summary>The lowest comes first.</summary>
    public List<CareerLeague> Levels { get; init; } = [];
    public List<CareerContest> Contests { get; init; } = [];
}

/// <param name="UpPoints">With so many the player climbs when the season ends.</param>
/// <param name="DownPoints">With fewer he goes down.</param>
/// <param name="Reward">For whoever climbs into it.</param>
public sealed record CareerLeague(string Name, double UpPoints, double DownPoints, RewardPack Reward);

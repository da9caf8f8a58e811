using Social;
using static GameManager;

/// <summary>Which ghosts to race against, and how many.</summary>
public class QuorGhostRequestParams(GhostRace race, GhostsRequestMode requestMode)
{
    public int EventId => race.EventId;
    public int RaceId => race.RaceId;
    public string Instance => race.Instance;
    public DunvikGameModes GameMode => race.GameMode;
    public int LocalGhostsCount => race.LocalGhostsCount;
    public int NetworkGhostsCount => race.NetworkGhostsCount;
    public int GhostsCount => LocalGhostsCount + NetworkGhostsCount;
    public Platform Platform => race.Platform;
    public IJSONExportable? CustomInfo => race.CustomInfo;
    public GhostsRequestMode RequestMode { get; } = requestMode;
}

/// <summary>Where ghosts were driven, and how many are wanted: what all requests say.</summary>
/// <param name="Instance">Which of an event's repetitions.</param>
public readonly record struct GhostRace(int EventId, int RaceId, string Instance, DunvikGameModes GameMode, int LocalGhostsCount,
    int NetworkGhostsCount, Platform Platform, IJSONExportable? CustomInfo);

public sealed class QuorGhostRequestParamsTopRanked(GhostRace race) : QuorGhostRequestParams(race, GhostsRequestMode.TopRanked);
public sealed class QuorGhostRequestParamsAroundMe(GhostRace race) : QuorGhostRequestParams(race, GhostsRequestMode.AroundMe);
public sealed class QuorGhostRequestParamsJustMe(GhostRace race) : QuorGhostRequestParams(race, GhostsRequestMode.JustMe);
public sealed class QuorGhostRequestParamsWorstRanked(GhostRace race) : QuorGhostRequestParams(race, GhostsRequestMode.WorstRanked);

/// <summary>One player's ghost with one car.</summary>
public sealed class QuorGhostRequestParamsSpecific(GhostRace race, string vehicleId, string userLogin)
    : QuorGhostRequestParams(race, GhostsRequestMode.Specific)
{
    public string VehicleId { get; } = vehicleId;
    public string UserLogin { get; } = userLogin;
}

/// <summary>Those within a range of scores.</summary>
public class QuorGhostRequestParamsBounded(GhostRace race, float minScore, float maxScore, GhostsRequestMode mode = GhostsRequestMode.Bounded)
    : QuorGhostRequestParams(race, mode)
{
    public float MinScore { get; } = minScore;
    public float MaxScore { get; } = maxScore;
}

/// <summary>Those within a range of scores, if need be from another of the event's repetitions.</summary>
public sealed class QuorGhostRequestParamsExtremBounded(GhostRace race, bool anyInstance, float minScore, float maxScore)
    : QuorGhostRequestParamsBounded(race, minScore, maxScore)
{
    public bool AnyInstance { get; } = anyInstance;
}

public sealed class QuorGhostRequestParamsFriends(GhostRace race, List<Friend> friends, float minScore, float maxScore)
    : QuorGhostRequestParamsBounded(race with { Instance = "" }, minScore, maxScore, GhostsRequestMode.Friends)
{
    public List<Friend> Friends { get; } = friends;
}

/// <summary>A choice from all over the event, by the time that they are ahead or behind.</summary>
public sealed class QuorGhostRequestParamsEventOverview(GhostRace race, float minTimeDelta, float maxTimeDelta)
    : QuorGhostRequestParams(race, GhostsRequestMode.EventOverview)
{
    public float MinTimeDelta { get; } = minTimeDelta;
    public float MaxTimeDelta { get; } = maxTimeDelta;
}

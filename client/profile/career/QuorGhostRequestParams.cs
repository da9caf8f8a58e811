using Social;
using static GameManager;
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>Determines which ghosts to race against, and how many.</summary>
public class QuorGhostRequestParams(GhostRace race, GhostsRequestMode requestMode)
{
    public int EventId => race.EventId;
    public int RaceId => race.RaceId;
    public string? Instance => race.Instance;
    public DunvikGameModes GameMode => race.GameMode;

    // A debug setting changes these numbers so that all ghosts come from this device.
    public int LocalGhostsCount { get; set; } = race.LocalGhostsCount;
    public int NetworkGhostsCount { get; set; } = race.NetworkGhostsCount;
    public int GhostsCount => LocalGhostsCount + NetworkGhostsCount;
    public Platform Platform => race.Platform;
    public IJSONExportable? CustomInfo => race.CustomInfo;
    public GhostsRequestMode RequestMode => requestMode;

    /// <summary>The ID of the event's leaderboard in the services' cache. Empty until the game has loaded the leaderboard.</summary>
    public string CacheID { get; } = LeaderBoardManager.TryGetInstance?.GetCacheId(race.EventId) ?? "";

    public virtual JSONClass ToJSONString()
    {
        var json = new JSONClass
        {
            [Keys.GhostsMode.Value] = RequestMode.ToString(),
            [Keys.Count.Value] = JSONNode.Text(NetworkGhostsCount),
            [Keys.Race.Value] = JSONNode.Text(RaceId),
            [Keys.Event.Value] = JSONNode.Text(EventId),
            [Keys.Instance.Value] = Instance ?? "",
            [Keys.GameMode.Value] = GameMode.ToString(),
            [Keys.Platform.Value] = Platform.ToString(),
            [Keys.CacheID.Value] = CacheID,
        };
        if (CustomInfo is { } custom)
            json[Keys.CustomData.Value] = custom.ToJSONString();
        return json;
    }

    /// <summary>Adds the values of one type of request.</summary>
    private protected static JSONClass Add(JSONClass json, params ReadOnlySpan<(Zorvik.Network.Server.Parameter Key, JSONNode? Value)> own)
    {
        foreach ((Zorvik.Network.Server.Parameter key, JSONNode? value) in own)
            json[key.Value] = value;
        return json;
    }
}

/// <summary>The values that every request contains, such as the race and the number of ghosts.</summary>
/// <param name="Instance">Identifies one occurrence of a repeated event.</param>
public readonly record struct GhostRace(
    int EventId,
    int RaceId,
    string? Instance,
    DunvikGameModes GameMode,
    int LocalGhostsCount,
    int NetworkGhostsCount,
    Platform Platform,
    IJSONExportable? CustomInfo
);

public sealed class QuorGhostRequestParamsTopRanked(GhostRace race) : QuorGhostRequestParams(race, GhostsRequestMode.TopRanked);

public sealed class QuorGhostRequestParamsAroundMe(GhostRace race) : QuorGhostRequestParams(race, GhostsRequestMode.AroundMe);

public sealed class QuorGhostRequestParamsJustMe(GhostRace race) : QuorGhostRequestParams(race, GhostsRequestMode.JustMe);

public sealed class QuorGhostRequestParamsWorstRanked(GhostRace race) : QuorGhostRequestParams(race, GhostsRequestMode.WorstRanked);

/// <summary>Requests one player's ghost with one car.</summary>
public sealed class QuorGhostRequestParamsSpecific(GhostRace race, string vehicleId, string userLogin)
    : QuorGhostRequestParams(race, GhostsRequestMode.Specific)
{
    public string VehicleId => vehicleId;
    public string UserLogin => userLogin;

    public override JSONClass ToJSONString() => Add(base.ToJSONString(), (Keys.VehicleID, vehicleId), (Keys.User, userLogin));
}

/// <summary>Requests ghosts within a range of times, in seconds.</summary>
public class QuorGhostRequestParamsBounded(
    GhostRace race,
    float minScore,
    float maxScore,
    GhostsRequestMode mode = GhostsRequestMode.Bounded
) : QuorGhostRequestParams(race, mode)
{
    public float MinScore => minScore;
    public float MaxScore => maxScore;

    public override JSONClass ToJSONString() =>
        Add(base.ToJSONString(), (Keys.MinScore, JSONNode.Text(minScore)), (Keys.MaxScore, JSONNode.Text(maxScore)));
}

/// <summary>Requests ghosts within a range of times, in seconds, optionally from any instance of the event.</summary>
public sealed class QuorGhostRequestParamsExtremBounded(GhostRace race, bool anyInstance, float minScore, float maxScore)
    : QuorGhostRequestParamsBounded(race, minScore, maxScore)
{
    public bool AnyInstance => anyInstance;

    public override JSONClass ToJSONString() => Add(base.ToJSONString(), (Keys.AnyInstance, JSONNode.Text(anyInstance)));
}

public sealed class QuorGhostRequestParamsFriends(GhostRace race, List<Friend> friends, float minScore, float maxScore)
    : QuorGhostRequestParamsBounded(race with { Instance = "" }, minScore, maxScore, GhostsRequestMode.Friends)
{
    public List<Friend> Friends => friends;

    public override JSONClass ToJSONString() => Add(base.ToJSONString(), (Keys.Friends, Friend.Serialize(friends)));
}

/// <summary>Requests ghosts by the difference between their time and the player's, in seconds.</summary>
public sealed class QuorGhostRequestParamsEventOverview(GhostRace race, float minTimeDelta, float maxTimeDelta)
    : QuorGhostRequestParams(race, GhostsRequestMode.EventOverview)
{
    public float MinTimeDelta => minTimeDelta;
    public float MaxTimeDelta => maxTimeDelta;

    public override JSONClass ToJSONString() =>
        Add(base.ToJSONString(), (Keys.DeltaMin, JSONNode.Text(minTimeDelta)), (Keys.DeltaMax, JSONNode.Text(maxTimeDelta)));
}

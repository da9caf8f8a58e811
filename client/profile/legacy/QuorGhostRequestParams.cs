using Social;
using static GameManager;
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>Which ghosts to race against, and how many.</summary>
public class QuorGhostRequestParams(GhostRace race, GhostsRequestMode requestMode)
{
    public int EventId => race.EventId;
    public int RaceId => race.RaceId;
    public string? Instance => race.Instance;
    public DunvikGameModes GameMode => race.GameMode;

    // Developers may want all of them from this device.
    public int LocalGhostsCount { get; set; } = race.LocalGhostsCount;
    public int NetworkGhostsCount { get; set; } = race.NetworkGhostsCount;
    public int GhostsCount => LocalGhostsCount + NetworkGhostsCount;
    public Platform Platform => race.Platform;
    public IJSONExportable? CustomInfo => race.CustomInfo;
    public GhostsRequestMode RequestMode => requestMode;

    /// <summary>The services have the event's leaderboard at hand under it. Empty before the player has seen one.</summary>
    public string CacheID { get; } = LeaderBoardManager.TryGetInstance?.GetCacheId(race.EventId) ?? "";

    public virtual JSONClass ToJSONString()
    {
        var json = new JSONClass
        {
            [Keys.GhostsMode.Value] = RequestMode.ToString(), [Keys.Count.Value] = JSONNode.Text(NetworkGhostsCount),
            [Keys.Race.Value] = JSONNode.Text(RaceId), [Keys.Event.Value] = JSONNode.Text(EventId), [Keys.Instance.Value] = Instance ?? "",
            [Keys.GameMode.Value] = GameMode.ToString(), [Keys.Platform.Value] = Platform.ToString(), [Keys.CacheID.Value] = CacheID,
        };
        if (CustomInfo is { } custom) json[Keys.CustomData.Value] = custom.ToJSONString();
        return json;
    }

    /// <summary>What a kind of request says beside the rest.</summary>
    private protected static JSONClass Add(JSONClass json, params ReadOnlySpan<(Zorvik.Network.Server.Parameter Key, JSONNode? Value)> own)
    {
        foreach ((Zorvik.Network.Server.Parameter key, JSONNode? value) in own) json[key.Value] = value;
        return json;
    }
}

/// <summary>Where ghosts were driven, and how many are wanted: what all requests say.</summary>
/// <param name="Instance">Which of an event's repetitions.</param>
public readonly record struct GhostRace(int EventId, int RaceId, string? Instance, DunvikGameModes GameMode, int LocalGhostsCount,
    int NetworkGhostsCount, Platform Platform, IJSONExportable? CustomInfo);

public sealed class QuorGhostRequestParamsTopRanked(GhostRace race) : QuorGhostRequestParams(race, GhostsRequestMode.TopRanked);
public sealed class QuorGhostRequestParamsAroundMe(GhostRace race) : QuorGhostRequestParams(race, GhostsRequestMode.AroundMe);
public sealed class QuorGhostRequestParamsJustMe(GhostRace race) : QuorGhostRequestParams(race, GhostsRequestMode.JustMe);
public sealed class QuorGhostRequestParamsWorstRanked(GhostRace race) : QuorGhostRequestParams(race, GhostsRequestMode.WorstRanked);

/// <summary>One player's ghost with one car.</summary>
public sealed class QuorGhostRequestParamsSpecific(GhostRace race, string vehicleId, string userLogin)
    : QuorGhostRequestParams(race, GhostsRequestMode.Specific)
{
    public string VehicleId => vehicleId;
    public string UserLogin => userLogin;

    public override JSONClass ToJSONString() => Add(base.ToJSONString(), (Keys.VehicleID, vehicleId), (Keys.User, userLogin));
}

/// <summary>Asks for recordings within a range of scores.</summary>
public class QuorGhostRequestParamsBounded(GhostRace race, float minScore, float maxScore, GhostsRequestMode mode = GhostsRequestMode.Bounded)
    : QuorGhostRequestParams(race, mode)
{
    public float MinScore => minScore;
    public float MaxScore => maxScore;

    public override JSONClass ToJSONString() =>
        Add(base.ToJSONString(), (Keys.MinScore, JSONNode.Text(minScore)), (Keys.MaxScore, JSONNode.Text(maxScore)));
}

/// <summary>Asks for recordings within a range of scores, if need be from another of the event's repetitions.</summary>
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

/// <summary>A choice from all over the event, by the time that they are ahead or behind.</summary>
public sealed class QuorGhostRequestParamsEventOverview(GhostRace race, float minTimeDelta, float maxTimeDelta)
    : QuorGhostRequestParams(race, GhostsRequestMode.EventOverview)
{
    public float MinTimeDelta => minTimeDelta;
    public float MaxTimeDelta => maxTimeDelta;

    public override JSONClass ToJSONString() =>
        Add(base.ToJSONString(), (Keys.DeltaMin, JSONNode.Text(minTimeDelta)), (Keys.DeltaMax, JSONNode.Text(maxTimeDelta)));
}

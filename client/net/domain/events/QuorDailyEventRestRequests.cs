/*
 * Sends the start, completion and retry of a daily event, and the discovery of a map zone, to the
 * event endpoint. A daily event request goes through Send, which stores the event and its
 * parameters before performing; Read then parses the response and passes it to the subclass's
 * ReadData. The responses update the DailyEvent object that the caller passed in, not a new one.
 * The zone request stands apart: it remembers what was sent and applies that to the player's
 * profile.
 */
using System.Collections;
using System.Globalization;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Network;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Network;

/// <summary>Reports what the player does in one of today's events.</summary>
public abstract class QuorDailyEventRestRequest(string action)
    : QuorPlayerRestRequest<QuorPlayerProfile>(
        QuorHttpRestRequest.ReadState.Write,
        HttpTimeOut.Short,
        QuorServer.EndPoints.EventEndPoint,
        action
    )
{
    public DailyEvent? DailyEvent { get; private set; }

    /// <summary>
    /// Returns whether an error can happen in normal play, for example because the event is over or on cooldown. The caller then notifies the player.
    /// </summary>
    protected override bool IsExpected(uint errorCode) => errorCode == (uint)HttpStatus.EventTerminated || base.IsExpected(errorCode);

    /// <summary>
    /// Sealed so that subclasses implement ReadData instead, which is called only with data that
    /// could be parsed.
    /// </summary>
    protected sealed override bool Read(HttpResponse response) => Parse(response) is { } data && ReadData(data);

    protected abstract bool ReadData(JSONNode data);

    private protected bool Send(DailyEvent dailyEvent, Hashtable parameters, QuorHttpRestRequestPool? requestPool = null)
    {
        // Checked before anything is stored, so a refused call leaves DailyEvent and the
        // parameters unchanged.
        if (ResponseEvent is null)
        {
            Logger.LogError(GetType().Name, "Cannot perform request with null response.");
            return false;
        }
        // Must be set before performing, because ReadEvent and the retry's ReadData write to
        // DailyEvent! when the response arrives.
        DailyEvent = dailyEvent;
        SetParameters(parameters);
        return Perform(requestPool);
    }

    private protected bool ReadEvent(JSONNode data) => data[Keys.DailyEvent.Value] is { } dailyEvent && DailyEvent!.SetFromJSON(dailyEvent);
}

public sealed class QuorStartDailyEventRestRequest() : QuorDailyEventRestRequest(QuorServer.Actions.StartDailyEvent)
{
    public List<Reward> Rewards { get; } = [];

    public bool Perform(DailyEvent dailyEvent) => Send(dailyEvent, new Hashtable { [Keys.DailyEvent.Value] = dailyEvent.ToJSONString() });

    protected override bool ReadData(JSONNode data) => ReadEvent(data);
}

public sealed class QuorCompleteDailyEventRestRequest() : QuorDailyEventRestRequest(QuorServer.Actions.CompleteDailyEvent)
{
    /// <summary>
    /// Kept from Perform because it decides whether ReadData demands rewards in the response.
    /// </summary>
    private bool _succeeded;

    /// <summary>The rewards for the event; null until the player has won.</summary>
    public RewardListEvent? Rewards { get; private set; }

    public bool Perform(DailyEvent dailyEvent, bool succeeded)
    {
        _succeeded = succeeded;
        return Send(dailyEvent, new Hashtable { [Keys.DailyEvent.Value] = dailyEvent.ToJSONString(), [Keys.Success.Value] = succeeded });
    }

    protected override bool ReadData(JSONNode data)
    {
        // The result is kept until the end instead of returning at once, so that rewards are still
        // read when the event isn't. With valid rewards but no event, for example, Rewards is set
        // and the method returns false.
        bool isRead = ReadEvent(data);
        // After a defeat no rewards are looked for: Rewards stays null and the event alone decides
        // the result.
        if (!_succeeded)
            return isRead;
        if (data[Keys.Rewards.Value] is not { } rewards)
            return false;
        // The factory picks the type from the JSON. If it isn't a RewardListEvent, the cast gives
        // null and the comparison with true below makes the read fail.
        Rewards = RewardListFactory.InstantiateFromJson(rewards) as RewardListEvent;
        return Rewards?.SetFromJSON(rewards) == true && isRead;
    }
}

public sealed class QuorRetryDailyEventRestRequest() : QuorDailyEventRestRequest(QuorServer.Actions.RetryDailyEvent)
{
    public List<Reward> Rewards { get; } = [];

    public bool Perform(DailyEvent dailyEvent, QuorHttpRestRequestPool? requestPool) =>
        Send(dailyEvent, new Hashtable { [Keys.UID.Value] = dailyEvent.UniqueID }, requestPool);

    /// <summary>Reads the end of the cool-down. An invalid date counts as past.</summary>
    protected override bool ReadData(JSONNode data)
    {
        // The rest of the event isn't read here. Without this key the old cool-down stays and the
        // read fails.
        if (data[Keys.EndDailyEventCoolDown.Value] is not { } end)
            return false;
        DailyEvent!.EndCoolDown = Utils.TryParseDate(end.AsText, INetworkManager.DateFormat, CultureInfo.InvariantCulture);
        return true;
    }
}

/// <summary>Reports whether the player has discovered a zone of the map.</summary>
public sealed class QuorDiscoverZoneRestRequest()
    : QuorPlayerRestRequest<QuorPlayerProfile>(
        ReadState.Write,
        HttpTimeOut.Short,
        QuorServer.EndPoints.EventEndPoint,
        QuorServer.Actions.DiscoverZoneAction
    )
{
    private int _zoneId;
    private bool _discovered = true;

    public bool Perform(int zoneId, bool discovered)
    {
        if (ResponseEvent is null)
        {
            Logger.LogError(GetType().Name, "Cannot perform request with null OnDiscoverZone.");
            return false;
        }
        // Stored before sending, because Read applies these two values.
        _zoneId = zoneId;
        _discovered = discovered;
        SetParameters(new Hashtable { [Keys.UID.Value] = zoneId, [Keys.Discovered.Value] = discovered });
        return Send();
    }

    protected override bool Read(HttpResponse response)
    {
        // The response's body isn't examined: the values that were sent are taken as confirmed.
        PlayerProfile!.SetZoneDiscovered(_zoneId, _discovered);
        return true;
    }
}

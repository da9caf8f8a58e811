/*
 * Asks for the events open to the player and stores the answer in the player's profile. The base
 * class sends the device's date and UTC offset with each request, then parses the response and
 * passes the data to ReadData, which each subclass implements for its own kind of event. The
 * result of ReadData becomes the result of reading. Daily events are the exception: they stay in
 * the request, where the handler can get them from DailyEvents.
 */
using System.Globalization;
using Zorvik.Network;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Network;

/// <summary>Requests events that are open to the player.</summary>
public abstract class QuorGetEventsRestRequest(string action)
    : QuorPlayerRestRequest<QuorPlayerProfile>(
        QuorHttpRestRequest.ReadState.Read,
        HttpTimeOut.Long,
        QuorServer.EndPoints.EventEndPoint,
        action
    )
{
    private JSONArray? _dailyEvents;

    /// <summary>Today's events; null unless the response contains them.</summary>
    public JSONArray? DailyEvents => _dailyEvents;

    /// <summary>
    /// Refuses to send without a handler, since nobody would learn of the result.
    /// </summary>
    public override bool Perform(QuorHttpRestRequestPool? requestPool)
    {
        if (ResponseEvent is null)
        {
            Logger.LogError(GetType().Name, "Cannot perform request with null OnEventsGet.");
            return false;
        }
        // The clock is read once, so that the offset belongs to the same moment as the date, even
        // around a change to or from daylight saving time. The offset is in hours and can be a
        // fraction: UTC+05:30 gives 5.5.
        DateTime now = DateTime.Now;
        SetParameter(
            new JSONClass
            {
                [Keys.Date.Value] = now.ToString(INetworkManager.DateFormat, CultureInfo.InvariantCulture),
                [Keys.UtcOffset.Value] = JSONNode.Text(TimeZoneInfo.Local.GetUtcOffset(now).TotalHours),
            }
        );
        return base.Perform(requestPool);
    }

    /// <summary>
    /// Sealed so that subclasses only see parsed data. If Parse gives null, reading fails and
    /// ReadData isn't called.
    /// </summary>
    protected sealed override bool Read(HttpResponse response) => Parse(response) is { } data && ReadData(data);

    protected abstract bool ReadData(JSONNode data);

    /// <summary>
    /// The result tells whether the key is there, not whether its value is usable. If the value
    /// isn't an array, DailyEvents is null although this returns true.
    /// </summary>
    private protected bool ReadDailyEvents(JSONNode data)
    {
        _dailyEvents = data[Keys.DailyEvents.Value] as JSONArray;
        return data.HasKey(Keys.DailyEvents.Value);
    }
}

public sealed class QuorGetAvailableEventsRestRequest() : QuorGetEventsRestRequest(QuorServer.Actions.GetAvailableEventsAction)
{
    protected override bool ReadData(JSONNode data)
    {
        // The result is ignored because daily events are optional in this answer. The coefficients
        // are optional too, and are skipped while there is no game manager or no server settings.
        // Only the available events decide the result.
        ReadDailyEvents(data);
        if (data[Keys.Coefficient.Value] is { } coefficients)
            GameManager.TryGetInstance?.ServerSettings?.RewardConfiguration.SetFromJSON(coefficients);
        return data[Keys.AvailableEvents.Value] is { } events && PlayerProfile!.SetAvailableEventsFromJSON(events);
    }
}

/// <summary>Requests the zones of the map that are open to the player.</summary>
public sealed class QuorGetAvailablePVEEventsRestRequest() : QuorGetEventsRestRequest(QuorServer.Actions.GetAvailablePVEEventsAction)
{
    protected override bool ReadData(JSONNode data) =>
        data[Keys.AvailableEvents.Value] is { } events && PlayerProfile!.MapProfile.SetPVEFromJSON(events);
}

/// <summary>Requests the contests against other players.</summary>
public sealed class QuorGetAvailablePVPEventsRestRequest() : QuorGetEventsRestRequest(QuorServer.Actions.GetAvailablePVPEventsAction)
{
    protected override bool ReadData(JSONNode data) =>
        data[Keys.AvailableEvents.Value] is { } events && PlayerProfile!.MapProfile.SetPVPFromJSON(events);
}

public sealed class QuorGetAvailableLeagueEventsRestRequest() : QuorGetEventsRestRequest(QuorServer.Actions.GetAvailableLeagueEventsAction)
{
    protected override bool ReadData(JSONNode data) =>
        data[Keys.AvailableEvents.Value] is { } events && PlayerProfile!.MapProfile.SetLeagueFromJSON(events);
}

public sealed class QuorGetAvailableDailyEventsRestRequest() : QuorGetEventsRestRequest(QuorServer.Actions.GetAvailableDailyEventsAction)
{
    /// <summary>
    /// Here the daily events are all that was asked for, so a response without their key counts as
    /// failed.
    /// </summary>
    protected override bool ReadData(JSONNode data) => ReadDailyEvents(data);
}

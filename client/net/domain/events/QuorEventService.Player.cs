/*
 * Sends the requests about events for a player and copies received daily events into the map
 * catalog and the player's profile. The public methods check that sending is possible, create a
 * request, attach the player and perform it; the lists of events share GetEvents for this. When
 * GetEvents succeeds with daily events in the response, they are parsed before the callback runs.
 * The catalog and the profile's daily events are cleared together and filled together, so they
 * describe the same set. An offline player often gets a successful result without a request, so
 * true doesn't prove that the server answered.
 */
using Database;
using QuorProfile;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Network;

namespace Network;

// The events that are open to the player, and what the player does there.
public partial class QuorEventService
{
    private const string NotLoggedIn = "Cannot perform request if player is not logged in.";

    /// <summary>Requests everything that takes place on the map, including today's events.</summary>
    public void PerformGetAvailableEvents(
        QuorPlayerProfile player,
        Action<bool>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null,
        IHttpRequestEmitter? requestEmitter = null
    ) => GetEvents<QuorGetAvailableEventsRestRequest>(player, "available events", callback, delay, requestPool, requestEmitter);

    /// <summary>
    /// Differs from PerformGetAvailableEvents only in the request type and the name used in the log
    /// message. Daily events in the response would be handled in the same way, in GetEvents.
    /// </summary>
    public void PerformGetAvailablePVEEvents(
        QuorPlayerProfile player,
        Action<bool>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null,
        IHttpRequestEmitter? requestEmitter = null
    ) => GetEvents<QuorGetAvailablePVEEventsRestRequest>(player, "available PVE events", callback, delay, requestPool, requestEmitter);

    public void PerformGetAvailablePVPEvents(
        QuorPlayerProfile player,
        Action<bool>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null,
        IHttpRequestEmitter? requestEmitter = null
    ) => GetEvents<QuorGetAvailablePVPEventsRestRequest>(player, "available PVP events", callback, delay, requestPool, requestEmitter);

    public void PerformGetAvailableLeagueEvents(
        QuorPlayerProfile player,
        Action<bool>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null,
        IHttpRequestEmitter? requestEmitter = null
    ) =>
        GetEvents<QuorGetAvailableLeagueEventsRestRequest>(player, "available League events", callback, delay, requestPool, requestEmitter);

    /// <summary>
    /// Refreshes the daily events through GetEvents. Success means that the request succeeded, not
    /// that all entries were usable: invalid ones are logged and skipped.
    /// </summary>
    public void PerformGetAvailableDailyEvents(
        QuorPlayerProfile player,
        Action<bool>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null,
        IHttpRequestEmitter? requestEmitter = null
    ) => GetEvents<QuorGetAvailableDailyEventsRestRequest>(player, "available daily events", callback, delay, requestPool, requestEmitter);

    public void PerformDiscoverZone(
        int zoneId,
        bool discovered,
        QuorPlayerProfile? player,
        Action<bool>? callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    )
    {
        // The player may be null in this method. The uses of player! below depend on EnsureCanSend
        // refusing a null player, and on it not reporting such a player as offline.
        if (!EnsureCanSend(player, NotLoggedIn, OnNotSent))
            return;
        var request = Create<QuorDiscoverZoneRestRequest>(callback, "Fail to discover a zone.", delay, requestEmitter);
        request.AttachPlayerProfile(player!);
        request.Perform(zoneId, discovered);

        void OnNotSent(bool isOffline)
        {
            // Offline, the zone is marked in the profile right away, as the request's Read would
            // do after a response, and the caller gets true. If the player isn't logged in, the
            // profile stays unchanged and the caller gets false.
            if (isOffline)
                player!.SetZoneDiscovered(zoneId, discovered);
            callback.Alive?.Invoke(isOffline);
        }
    }

    public void PerformStartDailyEvent(
        DailyEvent dailyEvent,
        QuorPlayerProfile player,
        Action<bool>? callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    )
    {
        // Offline, the caller gets true but dailyEvent isn't updated, because that happens only
        // when a response is read.
        if (!EnsureCanSend(player, NotLoggedIn, isOffline => callback.Alive?.Invoke(isOffline)))
            return;
        var request = Create<QuorStartDailyEventRestRequest>(callback, "Fail to start daily event.", delay, requestEmitter);
        request.AttachPlayerProfile(player);
        request.Perform(dailyEvent);
    }

    /// <param name="callback">Gets the player's reward, which the services have already paid; null if there is none.</param>
    public void PerformCompleteDailyEvent(
        DailyEvent dailyEvent,
        bool succeeded,
        QuorPlayerProfile player,
        Action<bool, RewardListEvent?>? callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    )
    {
        // Offline, the caller gets true with null rewards, even if succeeded is true. Code that
        // shows the rewards has to allow for this.
        if (!EnsureCanSend(player, NotLoggedIn, isOffline => callback.Alive?.Invoke(isOffline, null)))
            return;
        var request = Create<QuorCompleteDailyEventRestRequest>(
            OnDailyEventCompleted,
            "Fail to complete daily event.",
            delay,
            requestEmitter
        );
        request.AttachPlayerProfile(player);
        request.Perform(dailyEvent, succeeded);

        // The rewards can be non-null when isSuccess is false, for example if they were read but
        // the event in the same response wasn't.
        void OnDailyEventCompleted(QuorCompleteDailyEventRestRequest request, bool isSuccess) =>
            callback.Alive?.Invoke(isSuccess, request.Rewards);
    }

    /// <summary>Ends the event's cool-down if the player has paid for this.</summary>
    public void PerformRetryDailyEvent(
        DailyEvent dailyEvent,
        QuorPlayerProfile player,
        Action<bool>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null,
        IHttpRequestEmitter? requestEmitter = null
    )
    {
        if (!EnsureCanSend(player, NotLoggedIn, isOffline => callback.Alive?.Invoke(isOffline)))
            return;
        var request = Create<QuorRetryDailyEventRestRequest>(callback, "Fail to retry daily event.", delay, requestEmitter);
        request.AttachPlayerProfile(player);
        // The pool is handed to Perform, not to Create, and may be null. On success the request
        // has moved EndCoolDown on this same dailyEvent object before the callback runs.
        request.Perform(dailyEvent, requestPool);
    }

    /// <summary>Enters the player in the league.</summary>
    public void PerformActivateLeague(
        QuorPlayerProfile player,
        Action<bool>? callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    )
    {
        if (!EnsureCanSend(player, NotLoggedIn, isOffline => callback.Alive?.Invoke(isOffline)))
            return;
        // An active league counts as success without a request, so calling this again is harmless
        // to the caller. The check comes after EnsureCanSend, so a player who can't send gets that
        // result first.
        if (player.MapProfile.LeagueProfile.Active)
        {
            Logger.LogWarning(GetType().Name, "Calling PerformActivateLeague but the player is already activated!");
            callback.Alive?.Invoke(true);
            return;
        }
        var request = Create<QuorActivateLeagueRestRequest>(callback, "Fail to Activate League.", delay, requestEmitter);
        request.AttachPlayerProfile(player);
        request.Perform();
    }

    public void PerformRegisterOnLeague(
        QuorPlayerProfile player,
        int eventID,
        Action<bool>? callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    )
    {
        if (!EnsureCanSend(player, NotLoggedIn, isOffline => callback.Alive?.Invoke(isOffline)))
            return;
        var request = Create<QuorRegisterOnLeagueRestRequest>(callback, "Fail to register on league.", delay, requestEmitter);
        // Perform takes no arguments here, so the event has to be given through the property
        // before it is called.
        request.EventID = eventID;
        request.AttachPlayerProfile(player);
        request.Perform();
    }

    /// <summary>Requests the car with which a player has raced in an event.</summary>
    /// <param name="targetPlayerLogin">The player's public ID.</param>
    /// <param name="callback">
    /// Receives whether the request succeeded, the player's public ID, and the car. The car is null if the services don't know it.
    /// </param>
    public void PerformGetEventPlayerVehicle(
        string eventID,
        string raceID,
        string targetPlayerLogin,
        QuorPlayerProfile player,
        Action<bool, string, QuorVehicleProfile?>? callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    )
    {
        // The conditions are tested directly instead of through EnsureCanSend, so there is no
        // offline result that counts as success: without a signed player and a session the caller
        // gets false. The login is still returned, so that the caller can tell which player the
        // answer is about.
        if (!player.IsSigned() || !HasSession)
        {
            Logger.LogWarning(GetType().Name, NotLoggedIn);
            callback.Alive?.Invoke(false, targetPlayerLogin, null);
            return;
        }
        var request = Create<QuorGetEventPlayerVehicleRestRequest>(
            OnEventPlayerVehicleRetrieved,
            "Fail to get player vehicle.",
            delay,
            requestEmitter
        );
        request.AttachPlayerProfile(player);
        request.Perform(eventID, raceID, targetPlayerLogin, requestPool: null);

        // The login comes from the request, so callers with several requests under way can match
        // each car to its player.
        void OnEventPlayerVehicleRetrieved(QuorGetEventPlayerVehicleRestRequest request, bool isSuccess) =>
            callback.Alive?.Invoke(isSuccess, request.TargetPlayerLogin, request.Vehicle);
    }

    /// <summary>
    /// The type parameter chooses what is requested, and the text in what only completes the log
    /// message: "available events" gives "Fail to Get available events."
    /// </summary>
    private void GetEvents<T>(
        QuorPlayerProfile player,
        string what,
        Action<bool>? callback,
        TimeSpan? delay,
        QuorHttpRestRequestPool? requestPool,
        IHttpRequestEmitter? requestEmitter
    )
        where T : QuorGetEventsRestRequest, new()
    {
        if (!EnsureCanSend(player, NotLoggedIn, isOffline => callback.Alive?.Invoke(isOffline)))
            return;
        var request = Create<T>(OnGetAvailableEventsResponse, $"Fail to Get {what}.", delay, requestEmitter);
        request.AttachPlayerProfile(player);
        request.Perform(requestPool);

        void OnGetAvailableEventsResponse(T request, bool isSuccess)
        {
            // Parsing comes before the callback, so that the caller already finds the new daily
            // events in the catalog and profile. A response with no DailyEvents leaves the present
            // ones in place; an empty array goes on to ParseDailyEvents and removes them.
            if (isSuccess && request.DailyEvents is { } today)
                ParseDailyEvents(player, today);
            callback.Alive?.Invoke(isSuccess);
        }
    }

    /// <summary>Replaces the daily events by those in the response. Invalid ones are skipped.</summary>
    private void ParseDailyEvents(QuorPlayerProfile player, JSONArray dailyEvents)
    {
        // Tested before the catalog is touched. Here, and when the catalog is missing or not
        // loaded, the method stops before clearing anything, so the old daily events remain.
        if (DatabaseManager.TryGetInstance is null)
            return;
        if (MapElementCatalog.Current is not { } catalog)
            Logger.LogWarning(GetType().Name, "Fail to get map element catalog.");
        else if (!catalog.IsCatalogLoaded)
            Logger.LogError(GetType().Name, "Cannot process daily events on an unloaded catalog or json is null.");
        else
        {
            // The old events must go before the new ones are read, because ParseDailyEvent refuses
            // an ID that the catalog already contains. If event 7 is in both the old and the new
            // list, it would otherwise be logged as a duplicate and not refreshed.
            catalog.RemoveEvents(catalog.GetDailyEvents());
            player.MapProfile.ClearDailyEvents();
            foreach (JSONNode? entry in dailyEvents)
            {
                // An entry that isn't a JSON object is logged and the loop goes on, so one bad
                // entry doesn't cost the player the others.
                if (entry is JSONClass json)
                    ParseDailyEvent(catalog, player, json);
                else
                    Logger.LogError(GetType().Name, $"Cannot parse daily event JSON : {entry}");
            }
        }
    }

    private void ParseDailyEvent(MapElementCatalog catalog, QuorPlayerProfile player, JSONClass dailyEventJson)
    {
        // The solo test comes first and wins if both match. If neither matches, today is null and
        // the event is reported as unreadable below.
        DailyEvent? today =
            DailyEventSolo.IsDailyEventSolo(dailyEventJson) ? new DailyEventSolo()
            : DailyEventPvP.IsDailyEventPvP(dailyEventJson) ? new DailyEventPvP()
            : null;
        // Comparing with true covers both an unknown type (null) and a failed read (false).
        // Reading has to come before the duplicate test, since UniqueID is filled from the JSON.
        // When two entries of one response share an ID, the first is kept.
        if (today?.SetFromJSON(dailyEventJson) != true)
            Logger.LogError(GetType().Name, $"Cannot read daily event {dailyEventJson}");
        else if (catalog.ContainsEvent(today.UniqueID))
            Logger.LogError(GetType().Name, $"Daily event {today.UniqueID} cannot be added because this id is already used in catalog.");
        else
        {
            // If the race is already on the map, the event takes over its position. Otherwise the
            // event keeps the position it has after reading.
            if (catalog.ContainsRace(today.Race))
                today.Position = catalog.FindMapElementRace(today.Race)!.Position;
            catalog.AddEvent(today);
            // Only events that were added to the catalog get here, so a rejected one leaves no
            // entry in the profile. The dates and type are copied from the event, and it is marked
            // as registered without a separate registration request.
            QuorEventProfile profile = player.MapProfile.DailyEventsProfile.GetOrCreateDailyEvent(today.UniqueID);
            profile.StartDate = today.StartDate;
            profile.EndDate = today.EndDate;
            profile.IsRegistered = true;
            profile.IsDailyEvent = true;
            profile.SetType(today.Type);
        }
    }
}

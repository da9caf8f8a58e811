/*
 * Gets the player's profile for an e-sports event and updates the tickets for it. The service
 * checks its input, creates a request and performs it with the event's description. Both requests
 * share a base class that sends the event's unique ID as their only parameter here. Each Read then
 * keeps its values in the request, and the service's local function passes them to the callback.
 */
using System.Collections;
using System.Globalization;
using QuorProfile;
using SeasonalContent;
using Zorvik.Common.Player;
using Zorvik.Network;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Network;

/// <summary>Handles the player's part in e-sports events of the career.</summary>
public class QuorSeasonalService : QuorDomainService
{
    public void PerformGetESportsProfile(
        ESportsEventDescription? description,
        Action<bool, QuorESportsEventProfile?>? callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    )
    {
        // Answers at once with false and null, so the caller isn't left waiting.
        if (description is null)
        {
            Logger.LogWarning(GetType().Name, "Cannot perform request if ESports Description is null.");
            callback?.Invoke(false, null);
            return;
        }
        Create<QuorGetESportsProfileRestRequest>(OnESportsProfileReceived, "", delay, requestEmitter).Perform(description);

        void OnESportsProfileReceived(QuorGetESportsProfileRestRequest request, bool isSuccess) =>
            callback?.Invoke(isSuccess, request.ESportsEventProfile);
    }

    /// <param name="callback">Gets the player's number of tickets, and when tickets were last added.</param>
    public void PerformUpdateRefillESportsTickets(
        ESportsEventDescription? description,
        Action<bool, int, DateTime>? callback,
        TimeSpan? delay = null,
        QuorHttpRestRequestPool? requestPool = null,
        IHttpRequestEmitter? requestEmitter = null
    )
    {
        // No request is sent without a description, for an event without active agents, or in
        // forced offline mode. The order matters: the pattern sets contest, and the agents are
        // looked up only if it isn't null.
        if (
            description is not { } contest
            || contest.FindActiveAgents().Count == 0
            || DunvikDebugManager.Instance.DebugSettings is { ForceOfflineMode: true }
        )
        {
            // The tickets and date are placeholders here. The callback must check the flag before
            // it uses them, because 0 tickets could also be a real number.
            callback.Alive?.Invoke(false, 0, DateTime.MinValue);
            return;
        }
        Create<QuorUpdateRefillESportsTicketsRestRequest>(
                OnUpdateESportsRefill,
                "Could not update tickets refill for esports",
                delay,
                requestEmitter
            )
            .Perform(contest);

        void OnUpdateESportsRefill(QuorUpdateRefillESportsTicketsRestRequest request, bool isSuccess) =>
            callback.Alive?.Invoke(isSuccess, request.Tickets, request.LastTicketsRefilledDate);
    }
}

/// <summary>A request about an e-sports event.</summary>
public abstract class QuorESportsRestRequest(string action)
    : QuorPlayerRestRequest<QuorPlayerProfile>(
        QuorHttpRestRequest.ReadState.Write,
        HttpTimeOut.Short,
        QuorServer.EndPoints.SeasonalEventEndPoint,
        action
    )
{
    public bool Perform(ESportsEventDescription description)
    {
        SetParameters(new Hashtable { [Keys.SeasonalContentDescriptionUID.Value] = description.UniqueID });
        return Send();
    }
}

public sealed class QuorGetESportsProfileRestRequest() : QuorESportsRestRequest(QuorServer.Actions.GetESportsProfileAction)
{
    private QuorESportsEventProfile? _eSportsEventProfile;

    /// <summary>Always null, because <see cref="SeasonalContentFactory"/> can't create profiles for e-sports events.</summary>
    public QuorESportsEventProfile? ESportsEventProfile => _eSportsEventProfile;

    /// <summary>
    /// Needs three things in turn: data that can be parsed, the player's own career, and a seasonal
    /// profile that the factory creates and that accepts the data. The first two failures are
    /// logged here, but the last only returns false.
    /// </summary>
    protected override bool Read(HttpResponse response)
    {
        if (Parse(response) is not { } data)
            Logger.LogError(GetType().Name, "SeasonalContent json is wrong");
        else if (QuorPlayerProgressionHelper.FindProfile() is not { } career)
            Logger.LogError(GetType().Name, "Player profile cast failed");
        else if (
            SeasonalContentFactory.InstantiateProfile(data, out ISeasonalContentProfile? profile)
            && profile?.SetFromJSON(data, career) == true
        )
        {
            // The cast gives null for a seasonal profile of another kind, and reading still
            // succeeds. Success therefore doesn't promise a profile.
            _eSportsEventProfile = profile as QuorESportsEventProfile;
            return true;
        }
        return false;
    }
}

public sealed class QuorUpdateRefillESportsTicketsRestRequest() : QuorESportsRestRequest(QuorServer.Actions.RefillESportTicketsAction)
{
    /// <summary>
    /// Stays 0 until a response supplies a number, so 0 alone doesn't show that the player has no
    /// tickets.
    /// </summary>
    private int _tickets;
    private DateTime _lastTicketsRefilledDate = DateTime.MinValue;

    public int Tickets => _tickets;
    public DateTime LastTicketsRefilledDate => _lastTicketsRefilledDate;

    protected override bool Read(HttpResponse response)
    {
        if (Parse(response) is not { } data)
            return false;
        // A missing ticket value is accepted and leaves the number as it was. A value that is
        // present must be a whole number: "5" gives 5 and true, but "abc" gives 0 and false,
        // because TryParse resets its output when it fails.
        bool isRead =
            data[Keys.Ticket.Value] is not { } tickets || int.TryParse(tickets.AsText, CultureInfo.InvariantCulture, out _tickets);
        // The date is read even if the tickets weren't valid, and it doesn't affect the result.
        // Without it, the earlier value remains, which is DateTime.MinValue at first.
        if (data[Keys.LastTicketsRefilledDate.Value] is { } date)
            _lastTicketsRefilledDate = Utils.TryParseDate(date.AsText, INetworkManager.DateFormat, CultureInfo.InvariantCulture);
        return isRead;
    }
}

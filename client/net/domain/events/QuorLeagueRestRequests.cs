/*
 * Holds the player's league requests and a request for the car that another player used in a race.
 * Each Perform checks what it needs, and returns through Fail if that is missing or sends the
 * request otherwise. Read then applies the response: the league requests change the attached
 * player profile, while the car is kept in the request for its handler.
 */
using System.Collections;
using QuorProfile;
using Zorvik.Network;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Network;

/// <summary>Enters the player in the league.</summary>
public sealed class QuorActivateLeagueRestRequest()
    : QuorPlayerRestRequest<QuorPlayerProfile>(
        ReadState.Write,
        HttpTimeOut.Normal,
        QuorServer.EndPoints.LeagueEndPoint,
        QuorServer.Actions.ActivateLeagueProfile
    )
{
    public override bool Perform() => PlayerProfile is not null ? Send() : Fail("Cannot perform request with no player profile attached.");

    protected override bool Read(HttpResponse response)
    {
        // The response's content isn't examined. Reaching this point is enough to mark the league
        // profile as active locally.
        PlayerProfile!.MapProfile.LeagueProfile._Active = true;
        return true;
    }
}

/// <summary>Registers the player for an event of the league. The services identify this request by its path alone.</summary>
public sealed class QuorRegisterOnLeagueRestRequest()
    : QuorPlayerRestRequest<QuorPlayerProfile>(
        ReadState.Write,
        HttpTimeOut.Normal,
        QuorServer.EndPoints.SwitchLeagueRegistrationEndPoint,
        action: null
    )
{
    /// <summary>
    /// Must be set before Perform, which copies it into the parameters. Otherwise 0 is sent.
    /// </summary>
    public int EventID { get; set; }

    public override bool Perform()
    {
        if (PlayerProfile is null)
            return Fail("Cannot perform request with no player profile attached.");
        SetParameters(new Hashtable { [Keys.Event.Value] = EventID });
        return Send();
    }

    /// <summary>
    /// The answer to a registration carries league events, which go into the map profile. Without
    /// them the request counts as failed, even if the response could be parsed.
    /// </summary>
    protected override bool Read(HttpResponse response) =>
        Parse(response)?[Keys.AvailableEvents.Value] is { } events && PlayerProfile!.MapProfile.SetLeagueFromJSON(events);
}

/// <summary>Requests the car with which a player has raced.</summary>
public sealed class QuorGetEventPlayerVehicleRestRequest()
    : QuorPlayerRestRequest<QuorPlayerProfile>(
        ReadState.Read,
        HttpTimeOut.Normal,
        QuorServer.EndPoints.EventEndPoint,
        QuorServer.Actions.GetEventPlayerVehicle
    )
{
    public string TargetPlayerLogin { get; private set; } = "";

    /// <summary>The player's car; null if the services know none.</summary>
    public QuorVehicleProfile? Vehicle { get; private set; }

    public bool Perform(string eventID, string raceID, string targetPlayerLogin, QuorHttpRestRequestPool? requestPool)
    {
        // Stored before the checks, so that the login can be read from the request even when
        // Perform fails.
        TargetPlayerLogin = targetPlayerLogin;
        if (ResponseEvent is null || PlayerProfile is null)
            return Fail("Cannot perform request with null ResponseEvent or player profile.");
        SetParameters(
            new Hashtable
            {
                [Keys.Event.Value] = eventID,
                [Keys.Race.Value] = raceID,
                [Keys.LogAuthLogin.Value] = targetPlayerLogin,
            }
        );
        return Perform(requestPool);
    }

    protected override bool Read(HttpResponse response)
    {
        // Fills a new car and publishes it only once SetFromJSON has accepted the data, so a
        // partly read car never appears in Vehicle.
        var car = new QuorVehicleProfile();
        if (Parse(response) is { } json && car.SetFromJSON(json))
            Vehicle = car;
        // A response without a usable car is still a success, so handlers must test Vehicle for
        // null as well as the flag.
        return true;
    }
}

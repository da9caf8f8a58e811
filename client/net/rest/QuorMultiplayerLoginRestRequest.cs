using Zorvik.Network;

namespace Network;

/// <summary>Logs in a player of a console with the console's account token. Of the player's profile, only the league is read.</summary>
public class QuorMultiplayerLoginRestRequest : QuorLoginRestRequest
{
    private const string TokenHeader = "auth-token";

    public string? AuthToken { get; set; } = "";

    public override string CurrentPlatform => "Switch";

    public override bool Perform()
    {
        if (string.IsNullOrWhiteSpace(AuthToken))
        {
            RegisterError(HttpStatus.BadRequest);
            OnHttpComplete(this);
            return false;
        }
        SetHeader(TokenHeader, AuthToken);
        return base.Perform();
    }

    protected override bool SetProfilesFromJSON(QuorPlayerProfile? profile, JSONNode loginData) =>
        loginData[QuorServer.Parameters.AvailableEvents.Value] is { } events
        && profile is not null
        && profile.MapProfile.SetLeagueFromJSON(events);
}

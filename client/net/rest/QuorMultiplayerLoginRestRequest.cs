using Zorvik.Network;

namespace Network;

/// <summary>The login for players of a console, who have a token from the console. Only their league is read.</summary>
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
        loginData[QuorServer.Parameters.AvailableEvents.Value] is { } events && profile is not null
        && profile.MapProfile.SetLeagueFromJSON(events);
}

using Zorvik.Kivo.Player;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Changes who the player is for others. The profile follows once the services have agreed.</summary>
public sealed class GSChangePlayerDetailsRequest(KivoPlayerProfile player, string nickname, string shortName, int number, int helmet,
    string flagCountryCode, int gamertagBannerUID, int gamertagBadgeUID, Action<bool>? callback) : IGSRequest
{
    public override HttpTimeOut Timeout => HttpTimeOut.Normal;

    protected override IReadOnlyCollection<string> Refusals =>
    [
        Keys.Player.Nickname.Value, Keys.Player.ShortName.Value, Keys.Player.Number.Value, Keys.Player.Helmet.Value,
        Keys.Player.FlagCountryCode.Value, Keys.Player.GamertagBanner.Value, Keys.Player.GamertagBadge.Value,
    ];

    protected override void SendRequest() => SendEvent(Keys.Player.ChangePlayerDetailsEventKey.Value, new JSONClass
    {
        [Keys.Player.Nickname.Value] = nickname, [Keys.Player.ShortName.Value] = shortName,
        [Keys.Player.Number.Value] = number, [Keys.Player.Helmet.Value] = helmet,
        [Keys.Player.FlagCountryCode.Value] = flagCountryCode,
        [Keys.Player.GamertagBanner.Value] = gamertagBannerUID, [Keys.Player.GamertagBadge.Value] = gamertagBadgeUID,
    });

    protected override void OnSuccess(JSONNode response)
    {
        (player.Nickname, player.ShortName, player.Number, player.Helmet) = (nickname, shortName, number, helmet);
        player.FlagCountryCode = flagCountryCode;
        (player.GamerTagBannerUID, player.GamerTagBadgeUID) = (gamertagBannerUID, gamertagBadgeUID);
        callback.Alive?.Invoke(true);
    }

    /// <summary>The player only sees what may be chosen, so a refusal is an error like any other.</summary>
    protected override void OnFailure(JSONNode? response)
    {
        callback.Alive?.Invoke(false);
        if (IsRefused) RaiseError(NetworkError.NetworkErrorType.LightServerError);
    }
}

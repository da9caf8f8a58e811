using Zorvik.Kivo.Player;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Changes the details that other players see. The profile is updated once the services have accepted the change.</summary>
public sealed class GSChangePlayerDetailsRequest(
    KivoPlayerProfile player,
    string nickname,
    string shortName,
    int number,
    int helmet,
    string flagCountryCode,
    int gamertagBannerUID,
    int gamertagBadgeUID,
    Action<bool>? callback
) : IGSRequest
{
    private readonly KivoPlayerProfile _player = player;
    private readonly string _nickname = nickname;
    private readonly string _shortName = shortName;
    private readonly string _flagCountryCode = flagCountryCode;
    private readonly int _number = number;
    private readonly int _helmet = helmet;
    private readonly int _gamertagBannerUID = gamertagBannerUID;
    private readonly int _gamertagBadgeUID = gamertagBadgeUID;
    private readonly Action<bool>? _callback = callback;

    public override HttpTimeOut Timeout => HttpTimeOut.Normal;

    protected override IReadOnlyCollection<string> RejectionKeys =>
        [
            Keys.Player.Nickname.Value,
            Keys.Player.ShortName.Value,
            Keys.Player.Number.Value,
            Keys.Player.Helmet.Value,
            Keys.Player.FlagCountryCode.Value,
            Keys.Player.GamertagBanner.Value,
            Keys.Player.GamertagBadge.Value,
        ];

    protected override void SendRequest() =>
        SendEvent(
            Keys.Player.ChangePlayerDetailsEventKey.Value,
            new JSONClass
            {
                [Keys.Player.Nickname.Value] = _nickname,
                [Keys.Player.ShortName.Value] = _shortName,
                [Keys.Player.Number.Value] = _number,
                [Keys.Player.Helmet.Value] = _helmet,
                [Keys.Player.FlagCountryCode.Value] = _flagCountryCode,
                [Keys.Player.GamertagBanner.Value] = _gamertagBannerUID,
                [Keys.Player.GamertagBadge.Value] = _gamertagBadgeUID,
            }
        );

    protected override void OnSuccess(JSONNode response)
    {
        _player.Nickname = _nickname;
        _player.ShortName = _shortName;
        _player.Number = _number;
        _player.Helmet = _helmet;
        _player.FlagCountryCode = _flagCountryCode;
        _player.GamerTagBannerUID = _gamertagBannerUID;
        _player.GamerTagBadgeUID = _gamertagBadgeUID;
        PersonalSettings.StoreName(_player);
        _callback.Alive?.Invoke(true);
    }

    /// <summary>Notifies the player of a refusal, unless the game has sent the request by itself. Such requests have no callback.</summary>
    protected override void OnFailure(JSONNode? response)
    {
        _callback.Alive?.Invoke(false);
        if (IsRejected && _callback is not null)
            RaiseError(NetworkError.NetworkErrorType.LightServerError);
    }
}

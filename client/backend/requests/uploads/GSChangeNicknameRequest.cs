using Zorvik.Common.Player;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Changes only the player's name.</summary>
public sealed class GSChangeNicknameRequest(IPlayerProfile player, string nickname, Action<bool, string?>? callback) : IGSRequest
{
    public override HttpTimeOut Timeout => HttpTimeOut.Short;

    protected override IReadOnlyCollection<string> RejectionKeys => [Keys.Player.Nickname.Value];

    protected override void SendRequest() =>
        CustomSend(
            new JSONClass { [BackendProtocol.Kind] = BackendProtocol.NameChange, [BackendProtocol.DisplayName] = nickname },
            OnResponse
        );

    protected override void OnSuccess(JSONNode response)
    {
        player.Nickname = nickname;
        callback.Alive?.Invoke(true, nickname);
    }

    protected override void OnFailure(JSONNode? response) => callback.Alive?.Invoke(false, null);
}

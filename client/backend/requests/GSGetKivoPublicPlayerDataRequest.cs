using Zorvik.Common.Player;
using Zorvik.Kivo.Player;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Requests the public data of another player.</summary>
/// <param name="playerId">The player's ID on the backend.</param>
public sealed class GSGetKivoPublicPlayerDataRequest(string playerId, Action<PublicPlayerProfile?>? callback) : IGSRequest
{
    private KivoPublicPlayerProfile? _profile;

    public override HttpTimeOut Timeout => HttpTimeOut.Short;

    protected override IReadOnlyCollection<string> RejectionKeys => [Keys.UID.Value];

    protected override void SendRequest() =>
        SendEvent(Keys.Player.GetPublicPlayerDataEventKey.Value, new JSONClass { [Keys.UID.Value] = playerId });

    protected override bool Read(JSONNode data)
    {
        _profile = new KivoPublicPlayerProfile();
        if (_profile.SetFromJSON(data[Keys.JsonKey.Value]))
            return true;
        Logger.LogError(GetType().Name, $"Failed to parse public player data (player id = {playerId})");
        return false;
    }

    protected override void OnSuccess(JSONNode response) => callback.Alive?.Invoke(_profile);

    protected override void OnFailure(JSONNode? response) => callback.Alive?.Invoke(null);
}

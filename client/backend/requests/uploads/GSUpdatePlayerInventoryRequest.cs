/*
 * Sends the inventory as one ready-made JSON string under a single key and tells the optional
 * callback only whether that succeeded. The response's content isn't read here.
 */
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Stores everything that the player owns according to this device. Only earlier backends accept it.</summary>
public sealed class GSUpdatePlayerInventoryRequest(string playerInventoryJSON, Action<bool>? callback) : IGSRequest
{
    private readonly string _playerInventoryJSON = playerInventoryJSON;
    private readonly Action<bool>? _callback = callback;

    public override HttpTimeOut Timeout => HttpTimeOut.Short;

    public override bool HandleError()
    {
        RaiseError(NetworkError.NetworkErrorType.ProgressionUpdateError);
        return true;
    }

    /// <summary>
    /// The string is passed on without being parsed or checked here, so the caller must supply
    /// complete JSON.
    /// </summary>
    protected override void SendRequest() =>
        SendEvent(Keys.Player.UpdatePlayerInventoryEventKey.Value, new JSONClass { [Keys.Player.Inventory.Value] = _playerInventoryJSON });

    protected override void OnSuccess(JSONNode response) => _callback.Alive?.Invoke(true);

    protected override void OnFailure(JSONNode? response) => _callback.Alive?.Invoke(false);
}

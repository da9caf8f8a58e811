using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Stores all that the device says the player owns. Only the framework's earlier backends believe it.</summary>
public sealed class GSUpdatePlayerInventoryRequest(string playerInventoryJSON, Action<bool>? callback) : IGSRequest
{
    public override HttpTimeOut Timeout => HttpTimeOut.Short;

    public override bool HandleError()
    {
        RaiseError(NetworkError.NetworkErrorType.ProgressionUpdateError);
        return true;
    }

    protected override void SendRequest() =>
        SendEvent(Keys.Player.UpdatePlayerInventoryEventKey.Value, new JSONClass { [Keys.Player.Inventory.Value] = playerInventoryJSON });

    protected override void OnSuccess(JSONNode response) => callback.Alive?.Invoke(true);

    protected override void OnFailure(JSONNode? response) => callback.Alive?.Invoke(false);
}

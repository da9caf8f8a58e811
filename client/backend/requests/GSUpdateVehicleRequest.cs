/*
 * Sends the ID of the chosen car and changes the local profile only after the backend has accepted
 * it, so a failure leaves the selection as it was.
 */
using Zorvik.Kivo.Player;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Selects another of the player's cars.</summary>
public sealed class GSUpdateVehicleRequest(KivoPlayerProfile player, int modelDescriptionUID, Action<bool>? callback) : IGSRequest
{
    public override HttpTimeOut Timeout => HttpTimeOut.Short;

    /// <summary>
    /// An error under this key ends the request as rejected, without another attempt.
    /// </summary>
    protected override IReadOnlyCollection<string> RejectionKeys => [Keys.Vehicle.ModelDescUID.Value];

    protected override void SendRequest() =>
        SendEvent(Keys.Vehicle.UpdateVehicleEventKey.Value, new JSONClass { [Keys.Vehicle.ModelDescUID.Value] = modelDescriptionUID });

    protected override void OnSuccess(JSONNode response)
    {
        player.Car.ModelDescriptionUID = modelDescriptionUID;
        callback.Alive?.Invoke(true);
    }

    protected override void OnFailure(JSONNode? response) => callback.Alive?.Invoke(false);
}

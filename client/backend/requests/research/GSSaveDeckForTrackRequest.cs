using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Stores the deck with which the player races on a track.</summary>
public sealed class GSSaveDeckForTrackRequest(int deckIndex, int trackUID, Action<bool>? callback) : IGSRequest
{
    public override HttpTimeOut Timeout => HttpTimeOut.Short;

    protected override void SendRequest() =>
        SendEvent(
            Keys.RnD.SaveDeckForTrackEventKey.Value,
            new JSONClass { [Keys.RnD.Deck.Value] = deckIndex, [Keys.Race.Track.Value] = trackUID }
        );

    protected override void OnSuccess(JSONNode response) => callback.Alive?.Invoke(true);

    protected override void OnFailure(JSONNode? response) => callback.Alive?.Invoke(false);
}

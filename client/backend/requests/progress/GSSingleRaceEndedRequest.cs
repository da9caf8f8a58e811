using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Reports a finished single race to the backend.</summary>
/// <param name="race">The race's ID. The race counts only once, even if it is reported again.</param>
public sealed class GSSingleRaceEndedRequest(Action<bool>? callback, string? race = null) : IGSRequest(race)
{
    private readonly Action<bool>? _callback = callback;

    public override HttpTimeOut Timeout => HttpTimeOut.Normal;

    protected override void SendRequest() => SendEvent(Keys.Race.SingleRaceEndedEventKey.Value);

    protected override void OnSuccess(JSONNode response) => _callback.Alive?.Invoke(true);

    protected override void OnFailure(JSONNode? response) => _callback.Alive?.Invoke(false);
}

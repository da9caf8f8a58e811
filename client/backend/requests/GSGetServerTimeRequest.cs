using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Requests the backend's time.</summary>
public sealed class GSGetServerTimeRequest(Action<bool, DateTime>? callback) : IGSRequest
{
    private DateTime _time;

    public override HttpTimeOut Timeout => HttpTimeOut.Short;

    protected override void SendRequest() => SendEvent(Keys.Time.GetServerTimeEventKey.Value);

    protected override bool Read(JSONNode data)
    {
        _time = GSExtensions.GetDate(data, Keys.Time.ServerTime.Value);
        return _time != DateTime.MinValue;
    }

    protected override void OnSuccess(JSONNode response) => callback.Alive?.Invoke(true, _time);

    protected override void OnFailure(JSONNode? response) => callback.Alive?.Invoke(false, ZorvikTime.UtcNowInFrame);
}

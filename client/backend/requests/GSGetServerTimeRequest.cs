using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Asks the backend what time it is.</summary>
public sealed class GSGetServerTimeRequest(Action<bool, DateTime>? callback) : IGSRequest
{
    public override HttpTimeOut Timeout => HttpTimeOut.Short;

    protected override void SendRequest() => SendEvent(Keys.Time.GetServerTimeEventKey.Value);

    protected override void OnSuccess(JSONNode response)
    {
        DateTime time = GSExtensions.GetDate(response[BackendProtocol.ScriptData]!, Keys.Time.ServerTime.Value);
        callback.Alive?.Invoke(true, time);
        base.OnSuccess(response);
    }

    protected override void OnFailure(JSONNode? response)
    {
        callback.Alive?.Invoke(false, ZorvikTime.UtcNowInFrame);
        base.OnFailure(response);
    }
}

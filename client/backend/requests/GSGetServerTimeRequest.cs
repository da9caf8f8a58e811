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
        if (Utils.IsActionValid(ref callback)) callback(true, time);
        base.OnSuccess(response);
    }

    protected override void OnFailure(JSONNode? response)
    {
        if (Utils.IsActionValid(ref callback)) callback(false, ZorvikTime.UtcNowInFrame);
        base.OnFailure(response);
    }
}

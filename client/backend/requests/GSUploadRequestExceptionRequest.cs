using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Tells the backend that another request has thrown. It goes out at once, and nobody waits for it.</summary>
public sealed class GSUploadRequestExceptionRequest(string requestName, string exceptionName) : IGSRequest
{
    public override HttpTimeOut Timeout => HttpTimeOut.Long;

    public override bool HandleError() => false;

    protected override void SendRequest() => SendEvent(Keys.Debug.UploadRequestExceptionEventKey.Value,
        new JSONClass { [Keys.Name.Value] = requestName, [Keys.Type.Value] = exceptionName });
}

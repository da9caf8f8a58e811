using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Reports an exception of another request to the backend, without waiting for a response.</summary>
public sealed class GSUploadRequestExceptionRequest(string requestName, string exceptionName) : IGSRequest
{
    public override HttpTimeOut Timeout => HttpTimeOut.Long;

    public override bool HandleError() => false;

    protected override void SendRequest() => SendEvent(Keys.Debug.UploadRequestExceptionEventKey.Value,
        new JSONClass { [Keys.Name.Value] = requestName, [Keys.Type.Value] = exceptionName });
}

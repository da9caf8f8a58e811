using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Reports to the backend that another request has thrown an exception. Doesn't wait for a response.</summary>
public sealed class GSUploadRequestExceptionRequest(string requestName, string exceptionName) : IGSRequest
{
    public override HttpTimeOut Timeout => HttpTimeOut.Long;

    public override bool HandleError() => false;

    protected override void SendRequest() =>
        SendEvent(
            Keys.Debug.UploadRequestExceptionEventKey.Value,
            new JSONClass { [Keys.Name.Value] = requestName, [Keys.Type.Value] = exceptionName }
        );
}

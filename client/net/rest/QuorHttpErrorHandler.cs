using Zorvik.Network;

namespace Network;

/// <summary>Stores every failure as the pending error, not only time-outs and bad requests.</summary>
public class QuorHttpErrorHandler : HttpErrorHandler
{
    public override bool RaiseError(uint errorCode) => errorCode != (uint)HttpStatus.OK;

    public override bool RaiseError(HttpRequest request) => request.Response.IsFailed();
}

using Zorvik.Network;

namespace Network;

/// <summary>Treats every failed request as an error that the player must see, not only time-outs and bad requests.</summary>
public class QuorHttpErrorHandler : HttpErrorHandler
{
    public override bool RaiseError(uint errorCode) => errorCode != (uint)HttpStatus.OK;

    public override bool RaiseError(HttpRequest request) => request.Response.IsFailed();
}

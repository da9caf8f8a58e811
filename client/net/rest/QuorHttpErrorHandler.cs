using Zorvik.Network;

namespace Network;

/// <summary>Reports every failure to the player, not only connection errors.</summary>
public class QuorHttpErrorHandler : HttpErrorHandler
{
    public override bool RaiseError(uint errorCode) => errorCode != (uint)HttpStatus.OK;

    public override bool RaiseError(HttpRequest request) => request.Response.IsFailed();
}

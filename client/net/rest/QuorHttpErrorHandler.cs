using Zorvik.Network;

namespace Network;

/// <summary>Shows every failure to the player.</summary>
public class QuorHttpErrorHandler : HttpErrorHandler
{
    public override bool RaiseError(uint errorCode) => errorCode != (uint)HttpStatus.OK;

    public override bool RaiseError(HttpRequest request) => request.Response.IsFailed();
}

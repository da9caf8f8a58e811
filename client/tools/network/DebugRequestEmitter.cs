using Zorvik.Network;

/// <summary>Cancels every request that is sent with it, to test how cancellation is reported.</summary>
public sealed class DebugRequestEmitter : IHttpRequestEmitter
{
    public bool CanPerformRequest(HttpRequest request) => false;
}

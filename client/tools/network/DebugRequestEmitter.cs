using Zorvik.Network;

/// <summary>Takes back every request in whose name it goes out, to see what is told then.</summary>
public sealed class DebugRequestEmitter : IHttpRequestEmitter
{
    public bool CanPerformRequest(HttpRequest request) => false;
}

using Zorvik.Network;

namespace Network;

/// <summary>The way that the game's requests take: to the series' own helper and from there to the backend.</summary>
public sealed class RequestHelper_backend(IRequestHelper target) : ForwardingRequestHelper(target)
{
    public RequestHelper_backend() : this(new KivoRequestHelper_backend())
    {
    }

    public QuorHttpRestRequestPool CreateRequestPool(IHttpRequestEmitter? requestEmitter) =>
        CreateRequestPool(requestEmitter, isLocal: true);
}

using Zorvik.Network;

namespace Network;

/// <summary>Passes all requests to another helper, by default to <see cref="KivoRequestHelper_backend"/>.</summary>
public sealed class RequestHelper_backend(IRequestHelper target) : ForwardingRequestHelper(target)
{
    public RequestHelper_backend()
        : this(new KivoRequestHelper_backend()) { }

    public QuorHttpRestRequestPool CreateRequestPool(IHttpRequestEmitter? requestEmitter) =>
        CreateRequestPool(requestEmitter, isLocal: true);
}

using System.Net.Http;

namespace Zorvik.Network;

/// <summary>
/// Leads what the game asks of its services to another machine, and takes no other certificate for it. Only downloads stay here: content can call
/// methods, and what another version or system has made doesn't fit this game.
/// </summary>
public sealed class JoinedServer : DelegatingHandler
{
    private static readonly Uri _services = new(ServiceAddress.Root), _downloads = new(_services, $"{ServiceAddress.Downloads}/");

    private readonly Uri _address;
    private readonly HttpMessageInvoker _server;
    private volatile bool _hasWrongCertificate;

    /// <param name="network">Takes all other addresses, and the downloads.</param>
    public JoinedServer(ServerInvitation server, HttpMessageHandler network) : base(network)
    {
        _address = new Uri($"https://{server.Host}:{server.Port}");
        var connection = (SocketsHttpHandler)WebTransfer.CreateNetwork();
        // The services send nobody elsewhere: he who does is up to something.
        connection.AllowAutoRedirect = false;
        connection.SslOptions.RemoteCertificateValidationCallback = (_, certificate, _, _) => !(_hasWrongCertificate = !server.Matches(certificate));
        _server = new HttpMessageInvoker(connection);
    }

    /// <summary>Whoever answered last has another certificate: the line is wrong or old, or somebody else is there.</summary>
    public bool HasWrongCertificate => _hasWrongCertificate;

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken abort)
    {
        if (request.RequestUri is not { } target || !_services.IsBaseOf(target) || _downloads.IsBaseOf(target)) return base.SendAsync(request, abort);
        request.RequestUri = new Uri(_address, target.PathAndQuery);
        return _server.SendAsync(request, abort);
    }

    protected override void Dispose(bool disposing)
    {
        if (disposing) _server.Dispose();
        base.Dispose(disposing);
    }
}

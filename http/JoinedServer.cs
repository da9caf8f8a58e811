using System.Net.Http;

namespace Zorvik.Network;

/// <summary>
/// Sends requests for the game's services to another machine. Game content still comes from this machine: content can call the game's methods, so
/// content from another machine could attack the game.
/// </summary>
public sealed class JoinedServer : DelegatingHandler
{
    private static readonly Uri _services = new(ServiceAddress.Root);
    private static readonly Uri _downloads = new(_services, $"{ServiceAddress.Downloads}/");

    private readonly Uri _address;
    private readonly HttpMessageInvoker _server;
    private volatile bool _hasWrongCertificate;

    /// <param name="network">Handles the downloads and requests to all other addresses.</param>
    public JoinedServer(ServerInvitation server, HttpMessageHandler network)
        : base(network)
    {
        _address = new Uri($"https://{server.Host}:{server.Port}");
        var connection = (SocketsHttpHandler)WebTransfer.CreateNetwork();
        // The services never redirect, so a redirection can only be an attack.
        connection.AllowAutoRedirect = false;
        connection.SslOptions.RemoteCertificateValidationCallback = (_, certificate, _, _) =>
        {
            bool isRight = server.Matches(certificate);
            _hasWrongCertificate = !isRight;
            return isRight;
        };
        _server = new HttpMessageInvoker(connection);
    }

    /// <summary>Whether the server's last certificate didn't match the invitation, for example because the invitation is outdated.</summary>
    public bool HasWrongCertificate => _hasWrongCertificate;

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken abort)
    {
        if (request.RequestUri is not { } target || !_services.IsBaseOf(target) || _downloads.IsBaseOf(target))
            return base.SendAsync(request, abort);
        request.RequestUri = new Uri(_address, target.PathAndQuery);
        return _server.SendAsync(request, abort);
    }

    protected override void Dispose(bool disposing)
    {
        if (disposing)
            _server.Dispose();
        base.Dispose(disposing);
    }
}

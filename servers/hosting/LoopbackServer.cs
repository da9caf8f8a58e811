using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;
using Microsoft.Extensions.Logging.Abstractions;
using Microsoft.Extensions.Options;

namespace Zorvik.Servers;

/// <summary>Runs the services behind a real web server that only this machine can reach.</summary>
public sealed class LoopbackServer : IAsyncDisposable
{
    private readonly KestrelServer _server;

    private LoopbackServer(KestrelServer server) => _server = server;

    /// <summary>The root of all services, without a slash at its end.</summary>
    public string Address => _server.Features.Get<IServerAddressesFeature>()!.Addresses.First();

    /// <summary>Starts the server. Port 0 selects any free port.</summary>
    public static async Task<LoopbackServer> Start(ServiceHost host, int port = 0)
    {
        // Use the bare server: a whole web application would also handle the process's signals.
        var options = new KestrelServerOptions { AddServerHeader = false };
        options.Listen(System.Net.IPAddress.Loopback, port);
        var sockets = new SocketTransportFactory(Options.Create(new SocketTransportOptions()), NullLoggerFactory.Instance);
        var server = new KestrelServer(Options.Create(options), sockets, NullLoggerFactory.Instance);
        await server.StartAsync(new Application(host), CancellationToken.None);
        return new LoopbackServer(server);
    }

    /// <summary>Stops the server, and aborts requests that are still being handled.</summary>
    public async ValueTask DisposeAsync()
    {
        await _server.StopAsync(new CancellationToken(canceled: true));
        _server.Dispose();
    }

    private sealed class Application(ServiceHost host) : IHttpApplication<HttpContext>
    {
        public HttpContext CreateContext(IFeatureCollection features) => new DefaultHttpContext(features);

        public void DisposeContext(HttpContext context, Exception? error) { }

        public Task ProcessRequestAsync(HttpContext context) => WebBridge.HandleRequest(host, context);
    }
}

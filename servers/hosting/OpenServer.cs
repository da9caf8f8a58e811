using System.Diagnostics;
using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;
using Microsoft.Extensions.Logging;
using Zorvik.Network;

namespace Zorvik.Servers;

/// <summary>Serves players on other machines over one encrypted port. Their games recognise the server by its certificate.</summary>
public sealed class OpenServer : IAsyncDisposable
{
    // Maximum time for notifying all players that the server closes, and then for sending the last responses.
    private static readonly TimeSpan _closingMessageTime = TimeSpan.FromSeconds(3);
    private static readonly TimeSpan _finalResponseTime = TimeSpan.FromSeconds(0.5);

    private readonly ServiceHost _host;
    private readonly WebApplication _application;
    private readonly CancellationTokenSource _end = new();
    private readonly Task _duels;

    private OpenServer(ServiceHost host, WebApplication application, ServerInvitation invitation)
    {
        _host = host;
        _application = application;
        Invitation = invitation;
        _duels = host.LocalDuels?.RunInRealTime(_end.Token) ?? Task.CompletedTask;
    }

    public ServerInvitation Invitation { get; }

    /// <param name="folder">Contains the certificate, so that invitations stay valid.</param>
    /// <param name="port">If it is 0 or not available, any free port is used.</param>
    public static OpenServer Start(ServiceHost host, string folder, int port)
    {
        X509Certificate2 certificate = FindCertificate(Path.Combine(folder, "certificate.pfx"));
        try
        {
            return Start(host, certificate, port).GetAwaiter().GetResult();
        }
        // The port is in use or reserved by the system. Windows reserves whole ranges of ports.
        catch (Exception error) when (port != 0 && error is IOException or SocketException)
        {
            return Start(host, certificate, port: 0).GetAwaiter().GetResult();
        }
    }

    /// <summary>Closes the server. Notifies all players first, and aborts requests that don't end in time.</summary>
    public async ValueTask DisposeAsync()
    {
        _host.RaiseClosing();
        long start = Stopwatch.GetTimestamp();
        while (_host.GuestTest() && Stopwatch.GetElapsedTime(start) < _closingMessageTime)
            await Task.Delay(10);
        // End the duels before the server stops. This closes their connections normally. After a broken connection, games would try to reconnect.
        _host.LocalDuels?.Service.End();
        using (var patience = new CancellationTokenSource(_finalResponseTime))
            await _application.StopAsync(patience.Token);
        await _end.CancelAsync();
        await _duels.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        await _application.DisposeAsync();
    }

    private static async Task<OpenServer> Start(ServiceHost host, X509Certificate2 certificate, int port)
    {
        var visitors = new ConnectionLimit();
        WebApplicationBuilder builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions());
        builder.Logging.ClearProviders();
        builder.Services.AddSingleton<IHostLifetime, Lifetime>();
        builder
            .WebHost.UseKestrelCore()
            .UseKestrelHttpsConfiguration()
            .ConfigureKestrel(options =>
            {
                options.AddServerHeader = false;
                options.Limits.MaxRequestBodySize = RequestLimits.Bytes;
                options.ListenAnyIP(port, endPoint =>
                {
                    // One request at a time for each connection.
                    endPoint.Protocols = HttpProtocols.Http1;
                    endPoint.Use(next => connection => visitors.HandleConnection(connection, next));
                    endPoint.UseHttps(certificate);
                });
            });
        WebApplication application = builder.Build();
        application.UseWebSockets(
            new WebSocketOptions { KeepAliveInterval = PacketSocket.ReceiveTimeout, KeepAliveTimeout = PacketSocket.ReceiveTimeout }
        );
        application.Run(context =>
            context.WebSockets.IsWebSocketRequest
                ? DuelEndpoint.Open(host.LocalDuels?.Service, context)
                : WebBridge.HandleRequest(host, context)
        );
        await application.StartAsync();
        int taken = new Uri(application.Urls.First()).Port;
        var invitation = new ServerInvitation(FindLocalAddress(), taken, ServerInvitation.FingerprintOf(certificate));
        return new OpenServer(host, application, invitation);
    }

    /// <summary>
    /// Returns the certificate by which guests' games recognise this host. With a new certificate, guests would lose their data for this host. The
    /// file is therefore stored twice.
    /// </summary>
    private static X509Certificate2 FindCertificate(string file)
    {
        string copy = $"{file}.copy";
        if ((Read(file) ?? Read(copy)) is { } stored)
        {
            try
            {
                WriteIfChanged(file, stored);
                WriteIfChanged(copy, stored);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // The disk may have space next time. One of the two files is intact.
            }
            return Load(stored);
        }
        using ECDsa key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        var request = new CertificateRequest("CN=Kivo Racing", key, HashAlgorithmName.SHA256);
        using X509Certificate2 made = request.CreateSelfSigned(DateTimeOffset.UtcNow.AddDays(-1), DateTimeOffset.UtcNow.AddYears(50));
        byte[] content = made.Export(X509ContentType.Pfx);
        WriteIfChanged(file, content);
        WriteIfChanged(copy, content);
        return Load(content);
    }

    private static X509Certificate2 Load(byte[] content) => X509CertificateLoader.LoadPkcs12(content, null);

    /// <summary>Reads a certificate file. Returns null if it is missing, unreadable or damaged.</summary>
    private static byte[]? Read(string file)
    {
        if (!File.Exists(file))
            return null;
        try
        {
            byte[] content = File.ReadAllBytes(file);
            Load(content).Dispose();
            return content;
        }
        catch (Exception error) when (error is CryptographicException or IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>
    /// Writes the file completely or not at all. Throws if an existing file can't be read, because it may contain the certificate that guests know.
    /// </summary>
    private static void WriteIfChanged(string file, byte[] content)
    {
        if (File.Exists(file) && File.ReadAllBytes(file).AsSpan().SequenceEqual(content))
            return;
        DurableFile.Write(file, content, onlyForOwner: true);
    }

    /// <summary>Returns this machine's address in the local network, or the loopback address if there is none.</summary>
    private static string FindLocalAddress()
    {
        IEnumerable<NetworkInterface> cards = NetworkInterface
            .GetAllNetworkInterfaces()
            .Where(static card =>
                card.OperationalStatus == OperationalStatus.Up && card.NetworkInterfaceType != NetworkInterfaceType.Loopback
            );
        // Addresses of cards with a gateway come first.
        IEnumerable<IPAddress> addresses = cards
            .Select(static card => card.GetIPProperties())
            .OrderByDescending(static card => card.GatewayAddresses.Count)
            .SelectMany(static card => card.UnicastAddresses)
            .Select(static address => address.Address);
        return addresses
            .FirstOrDefault(static address => address.AddressFamily == AddressFamily.InterNetwork, IPAddress.Loopback)
            .ToString();
    }

    /// <summary>Does nothing: the game itself decides when to end, and handles the system's signals.</summary>
    private sealed class Lifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken abort) => Task.CompletedTask;

        public Task StopAsync(CancellationToken abort) => Task.CompletedTask;
    }
}

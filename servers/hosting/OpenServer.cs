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

/// <summary>The services for players on other machines, duels included: one port, encrypted, known by its certificate alone.</summary>
public sealed class OpenServer : IAsyncDisposable
{
    /// <summary>Time for the last word to everybody, and for what is still on its way then.</summary>
    private static readonly TimeSpan _closingMessageTime = TimeSpan.FromSeconds(3), _finalResponseTime = TimeSpan.FromSeconds(0.5);

    private readonly ServiceHost _host;
    private readonly WebApplication _application;
    private readonly CancellationTokenSource _end = new();
    private readonly Task _duels;

    private OpenServer(ServiceHost host, WebApplication application, ServerInvitation invitation)
    {
        (_host, _application, Invitation) = (host, application, invitation);
        _duels = host.LocalDuels?.RunInRealTime(_end.Token) ?? Task.CompletedTask;
    }

    /// <summary>The invitation for the other players.</summary>
    public ServerInvitation Invitation { get; }

    /// <param name="folder">Keeps the certificate, so that invitations stay good.</param>
    /// <param name="port">When nobody may have it, or 0, any that is free.</param>
    public static OpenServer Start(ServiceHost host, string folder, int port)
    {
        X509Certificate2 certificate = FindCertificate(Path.Combine(folder, "certificate.pfx"));
        try
        {
            return Start(host, certificate, port).GetAwaiter().GetResult();
        }
        // A port that is taken, or that the system keeps for itself, as Windows does with whole ranges.
        catch (Exception error) when (port != 0 && error is IOException or SocketException)
        {
            return Start(host, certificate, port: 0).GetAwaiter().GetResult();
        }
    }

    /// <summary>Says so to everybody, and breaks off what takes longer. The door stays open for whoever is between two questions.</summary>
    public async ValueTask DisposeAsync()
    {
        _host.RaiseClosing();
        for (long start = Stopwatch.GetTimestamp(); _host.GuestTest() && Stopwatch.GetElapsedTime(start) < _closingMessageTime;) await Task.Delay(10);
        // A line that breaks without a word is made anew.
        _host.LocalDuels?.Service.End();
        using (var patience = new CancellationTokenSource(_finalResponseTime)) await _application.StopAsync(patience.Token);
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
        builder.WebHost.UseKestrelCore().UseKestrelHttpsConfiguration().ConfigureKestrel(options =>
        {
            options.AddServerHeader = false;
            options.Limits.MaxRequestBodySize = RequestLimits.Bytes;
            options.ListenAnyIP(port, endPoint =>
            {
                // One question at a time for each connection.
                endPoint.Protocols = HttpProtocols.Http1;
                endPoint.Use(next => connection => visitors.HandleConnection(connection, next));
                endPoint.UseHttps(certificate);
            });
        });
        WebApplication application = builder.Build();
        application.UseWebSockets(new WebSocketOptions { KeepAliveInterval = PacketSocket.ReceiveTimeout, KeepAliveTimeout = PacketSocket.ReceiveTimeout });
        application.Run(context => context.WebSockets.IsWebSocketRequest
            ? DuelEndpoint.Open(host.LocalDuels?.Service, context) : WebBridge.HandleRequest(host, context));
        await application.StartAsync();
        int taken = new Uri(application.Urls.First()).Port;
        var invitation = new ServerInvitation(FindLocalAddress(), taken, ServerInvitation.FingerprintOf(certificate));
        return new OpenServer(host, application, invitation);
    }

    /// <summary>Guests know this host by it, and keep what they have here under its name. So there are two of it.</summary>
    private static X509Certificate2 FindCertificate(string file)
    {
        string copy = $"{file}.copy";
        if ((Read(file) ?? Read(copy)) is { } known)
        {
            try
            {
                WriteIfChanged(file, known);
                WriteIfChanged(copy, known);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // The disk may have room next time. One of them is sound.
            }
            return Load(known);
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

    /// <summary>Null when there is none that can be read, or the game was killed while it wrote.</summary>
    private static byte[]? Read(string file)
    {
        if (!File.Exists(file)) return null;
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
    /// Whole or not at all, and for its owner only: whoever reads it could pass for this server. Throws where there is one that can't be read, which
    /// may be the one that guests know.
    /// </summary>
    private static void WriteIfChanged(string file, byte[] content)
    {
        if (File.Exists(file) && File.ReadAllBytes(file).AsSpan().SequenceEqual(content)) return;
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        string beside = $"{file}.new";
        File.Delete(beside);
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        try
        {
            using (var stream = new FileStream(beside, options))
            {
                stream.Write(content);
                stream.Flush(flushToDisk: true);
            }
            File.Move(beside, file, overwrite: true);
        }
        catch
        {
            File.Delete(beside);
            throw;
        }
    }

    /// <summary>The address under which the neighbours see this machine; this machine's own name for itself when there are none.</summary>
    private static string FindLocalAddress() => NetworkInterface.GetAllNetworkInterfaces()
        .Where(static card => card.OperationalStatus == OperationalStatus.Up && card.NetworkInterfaceType != NetworkInterfaceType.Loopback)
        .Select(static card => card.GetIPProperties()).OrderByDescending(static card => card.GatewayAddresses.Count)
        .SelectMany(static card => card.UnicastAddresses).Select(static address => address.Address)
        .FirstOrDefault(static address => address.AddressFamily == AddressFamily.InterNetwork, IPAddress.Loopback).ToString();

    /// <summary>The game itself decides when all ends, and hears the system's signals.</summary>
    private sealed class Lifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken abort) => Task.CompletedTask;
        public Task StopAsync(CancellationToken abort) => Task.CompletedTask;
    }
}

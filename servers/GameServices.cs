using System.Net.Http;
using Zorvik.Network;

namespace Zorvik.Servers;

/// <summary>All services of the game. They run in the game's process.</summary>
public sealed class GameServices : IDisposable
{
    private static readonly Uri _address = new(ServiceAddress.Root);

    private readonly ServiceHost _host;
    private readonly LoopbackServer? _server;

    /// <param name="network">Handles requests to addresses outside of these services.</param>
    public GameServices(ServiceHost host, HttpMessageHandler network, bool overWebServer = false)
    {
        _host = host;
        ServiceAddress.IsOwn = true;
        if (overWebServer)
        {
            _server = LoopbackServer.Start(host).GetAwaiter().GetResult();
            Handler = new RedirectHandler(_address, new Uri(_server.Address), network);
        }
        else
            Handler = new InProcessHandler(host, _address, network);
    }

    /// <summary>Handles the game's web requests.</summary>
    public HttpMessageHandler Handler { get; }

    /// <summary>Connects to the duels, or null if these services host none.</summary>
    public IDuelConnector? Duels => _host.Duels;

    /// <summary>Creates the services that handle the game's requests.</summary>
    /// <param name="folder">Where the services store their data.</param>
    /// <param name="forDevelopers">Whether players may use the developers' shortcuts, such as unlocking everything or shifting their clock.</param>
    /// <param name="time">Replaces the machine's clock. The services correct impossible times of the machine's clock, but not of this one.</param>
    public static ServiceHost CreateHost(string folder, GameRules rules, bool forDevelopers = false, TimeProvider? time = null)
    {
        var host = new ServiceHost();
        var database = new BackendDatabase(Path.Combine(folder, "backend.db"));
        if (time is null)
        {
            var machine = new ServiceTime(TimeProvider.System, database);
            host.Ended += machine.StoreTime;
            time = machine;
        }
        var files = new GameFiles(Path.Combine(folder, "files"));
        var directory = new DirectoryService(Path.Combine(folder, "directory.json"), time);
        var backend = new BackendService(database, files, rules, time, forDevelopers) { Directory = directory };
        backend.AddTo(host);
        new CareerService(backend, database, rules, time, Path.Combine(folder, "ghosts")).AddTo(host);
        new ClubService(backend.Club, backend.FindAccount, time).AddTo(host);
        if (rules.Duels is not null)
            AddDuels(host, backend, rules.Duels, time);
        new GameFilesService(files).AddTo(host);
        directory.AddTo(host);
        if (rules.ContentFolder is { } content)
            new ContentService(content).AddTo(host);
        host.Ended += database.Dispose;
        return host;
    }

    private static void AddDuels(ServiceHost host, BackendService backend, DuelRules rules, TimeProvider services)
    {
        var time = new SteppedTime(services);
        var duels = new DuelService(backend, rules, time, Random.Shared);
        duels.Failed += error => host.LogError(error);
        host.Ended += duels.End;
        host.LocalDuels = new LocalDuels(duels, time);
    }

    public void Dispose()
    {
        ServiceAddress.IsOwn = false;
        _server?.DisposeAsync().AsTask().GetAwaiter().GetResult();
        _host.Dispose();
    }

    /// <summary>Redirects requests from one address to another.</summary>
    private sealed class RedirectHandler(Uri from, Uri to, HttpMessageHandler network) : DelegatingHandler(network)
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken abort)
        {
            if (request.RequestUri is { } target && from.IsBaseOf(target))
                request.RequestUri = new Uri(to, target.PathAndQuery);
            return base.SendAsync(request, abort);
        }
    }
}

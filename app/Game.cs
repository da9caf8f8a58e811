using System.Net.Http;
using Zorvik.Assets;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using Zorvik.Servers;
using Club = Social.Club;

namespace Kivo;

/// <summary>Where the game's services run.</summary>
internal enum ServicePlace
{
    InProcess,

    /// <summary>Behind a real web server on this machine.</summary>
    WebServer,

    /// <summary>In the game's process, and open to players on other machines.</summary>
    Open,

    /// <summary>No services, as without a network.</summary>
    None,
}

/// <summary>Starts the game: its content, window, services and first scene.</summary>
internal static class Game
{
    /// <summary>The port on which other players join. If it is taken, another port is used.</summary>
    private const int Port = 27750;

    private const int MaxReports = 50;

    // The delay before the first progress line, and the interval between lines when the output is redirected.
    private const int BuildNoticeDelayMilliseconds = 1000;
    private const int LineMilliseconds = 10_000;

    /// <summary>How long to wait for a game that was just closed and is still saving.</summary>
    private static readonly TimeSpan _folderLockTimeout = TimeSpan.FromSeconds(5);

    private static int _failures;
    private static long _nextProgress;
    private static FolderLock? _folder;

    public static void Start(GameOptions options, ServicePlace services = ServicePlace.InProcess)
    {
        LockFolder(options.DataFolder ?? Device.PersistentFolder);
        ServiceStart? start = null;
        Begin(options, () =>
        {
            if (services == ServicePlace.None)
                return;
            start = new ServiceStart(() => MakeServices(services));
            start.GetOrStart();
        });
        Scenes.Load(SceneNames.PreStart);
        if (start is not null)
            UseWhenStarted(start);
    }

    /// <summary>Uses services that are still starting in the background. Requests wait until the services have started.</summary>
    private static void UseWhenStarted(ServiceStart start)
    {
        WebTransfer.DefaultHandler = new ServiceHandler(start);
        Scenes.Entered += OnEntered;
        GameLoop.Ended += EndUnused;

        void OnEntered(Scene scene)
        {
            if (start.WaitForServices() is not { } services)
                return;
            Forget();
            UseServices(services);
        }

        void EndUnused()
        {
            Forget();
            start.WaitForServices()?.End?.Invoke();
        }

        void Forget()
        {
            Scenes.Entered -= OnEntered;
            GameLoop.Ended -= EndUnused;
        }
    }

    /// <summary>Starts the game with the services of another player, the host. Progress is stored separately for each host.</summary>
    public static void Join(GameOptions options, ServerInvitation server)
    {
        string folder = Path.Combine(Device.PersistentFolder, PersonalSettings.JoinedFolder, server.Fingerprint);
        LockFolder(folder);
        CopySettings(folder);
        Begin(options with { DataFolder = folder });
        HttpMessageHandler network = ContentService.CreateHandler(Device.ReadOnlyFolder, WebTransfer.CreateNetwork());
        UseServices(new StartedServices(new JoinedServer(server, network), new WebSocketDuels(server), server, End: null));
        Scenes.Load(SceneNames.PreStart);
    }

    private static void CopySettings(string folder)
    {
        try
        {
            PersonalSettings.CopyToJoinedFolder(folder);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The player's settings can't be copied: {error.Message}", error);
        }
    }

    /// <summary>Locks the player's folder against other instances of the game, and opens the log file there.</summary>
    private static void LockFolder(string folder)
    {
        // Release the lock of an earlier game in the same process.
        _folder?.Dispose();
        _folder = FolderLock.TryAcquire(folder, _folderLockTimeout)
            ?? throw new InvalidOperationException(
                "Kivo Racing is already running. A second game would overwrite what the first one saves."
            );
        Log.OpenFile(folder);
    }

    private static void Begin(GameOptions options, Action? beforeWindow = null)
    {
        if (Fonts.AreMissing)
        {
            throw new InvalidOperationException(
                "Kivo Racing can't find a font. Install one, ideally Inter (Debian and Ubuntu: fonts-inter), and start the game again."
            );
        }
        _nextProgress = Environment.TickCount64 + BuildNoticeDelayMilliseconds;
        BuildReport content = AssetsBuilder.Build(Device.ReadOnlyFolder, Device.Platform, ShowProgress);
        if (content.Built.Count > 0)
            Log.Info($"Built content in {content.Duration.TotalSeconds:0.0} s");
        GameLoop.Start(
            options with
            {
                BeforeWindow = () =>
                {
                    Scenes.Prepare(SceneNames.PreStart);
                    Preferences.Prepare();
                    StaticConstructorAttribute.Prepare();
                    global::Database.DatabasePreloader.Begin();
                    beforeWindow?.Invoke();
                },
            }
        );
    }

    /// <summary>Builds the content of a packed game for Linux or Windows. Returns the exit code.</summary>
    public static int MakeContent(string folder, string system)
    {
        Engine.Platform platform = system.StartsWith("win", StringComparison.Ordinal)
            ? Engine.Platform.WindowsPlayer
            : Engine.Platform.LinuxPlayer;
        return AssetsBuilder.Build(folder, platform, ShowProgress).Failed.Count == 0 ? 0 : 1;
    }

    /// <summary>Prints the progress of the content build, which runs before the window opens.</summary>
    private static void ShowProgress(int ready, int all)
    {
        if (Environment.TickCount64 < _nextProgress)
            return;
        string line = $"Generating circuits, cars and sounds: {ready} of {all}";
        if (Console.IsOutputRedirected)
        {
            Log.Print(line);
            _nextProgress = Environment.TickCount64 + LineMilliseconds;
        }
        else
            Console.Write($"\r{line}{(ready == all ? "\n" : "")}");
    }

    /// <summary>Starts the services. They end with the game.</summary>
    public static void StartServices(ServicePlace place) => UseServices(MakeServices(place));

    /// <summary>Creates the services. Can be called on any thread.</summary>
    private static StartedServices MakeServices(ServicePlace place)
    {
        string folder = Path.Combine(Device.PersistentFolder, "servers");
        ServiceHost host = GameServices.CreateHost(
            folder,
            GameRules.Read(Device.ReadOnlyFolder),
            forDevelopers: Device.IsDebugBuild && place != ServicePlace.Open
        );
        host.Failed += ReportFailure;
        host.LineLogged += static line => Log.Info(line);
        OpenServer? server;
        try
        {
            server = place == ServicePlace.Open ? OpenServer.Start(host, folder, Port) : null;
        }
        catch
        {
            host.Dispose();
            throw;
        }
        if (server is not null)
            Log.Print($"Friends can join with: ./play --join {server.Invitation}\n(on Windows: .\\play.cmd instead of ./play)");
        var services = new GameServices(host, WebTransfer.CreateNetwork(), place == ServicePlace.WebServer);
        return new StartedServices(
            services.Handler,
            services.Duels,
            server?.Invitation,
            () =>
            {
                server?.DisposeAsync().AsTask().GetAwaiter().GetResult();
                services.Dispose();
            },
            host.GuestTest
        );
    }

    /// <summary>Logs a limited number of failed requests, so that invalid requests from outside can't fill the disk.</summary>
    private static void ReportFailure(ServiceRequest? request, Exception error)
    {
        int count = Interlocked.Increment(ref _failures);
        if (count <= MaxReports)
            Log.Exception(error);
        if (count == MaxReports)
            Log.Warning("Further failed requests of the services aren't logged");
    }

    /// <summary>Uses these services until the game ends.</summary>
    private static void UseServices(StartedServices services)
    {
        WebTransfer.DefaultHandler = services.Handler;
        BackendRTComponent.DuelConnector = services.Duels;
        Club.Invitation = services.Invitation;
        Club.GuestTest = services.GuestTest;
        GameLoop.Ended += End;

        void End()
        {
            GameLoop.Ended -= End;
            WebTransfer.DefaultHandler = WebTransfer.CreateNetwork();
            BackendRTComponent.DuelConnector = null;
            Club.Invitation = null;
            Club.GuestTest = null;
            // Save first: when the system shuts down, it may not wait until the services have ended.
            Preferences.Save();
            services.End?.Invoke();
        }
    }

    /// <param name="Invitation">An invitation for other players, or null if they can't join.</param>
    /// <param name="GuestTest">Returns whether other players are connected.</param>
    private sealed record StartedServices(
        HttpMessageHandler Handler,
        IDuelConnector? Duels,
        ServerInvitation? Invitation,
        Action? End,
        Func<bool>? GuestTest = null
    );

    /// <summary>Starts the services in the background. If the start fails, the next request tries again.</summary>
    private sealed class ServiceStart(Func<StartedServices> make)
    {
        private readonly Lock _lock = new();
        private Task<StartedServices>? _startTask;
        private string _lastError = "";

        public Task<StartedServices> GetOrStart()
        {
            lock (_lock)
                return _startTask is null or { IsFaulted: true } ? _startTask = Begin() : _startTask;
        }

        /// <summary>Waits for the services. Returns null if the last attempt has failed.</summary>
        public StartedServices? WaitForServices()
        {
            Task<StartedServices> last;
            lock (_lock)
                last = _startTask!;
            last.ContinueWith(static _ => { }, TaskScheduler.Default).Wait();
            return last.IsCompletedSuccessfully ? last.Result : null;
        }

        private Task<StartedServices> Begin() =>
            Task.Run(() =>
            {
                try
                {
                    return make();
                }
                catch (Exception error)
                {
                    // Each request tries again, so log repeated errors only once.
                    if (_lastError != error.Message)
                        Log.Error($"The services can't start: {error.Message}", error);
                    _lastError = error.Message;
                    throw;
                }
            });
    }

    private sealed class ServiceHandler(ServiceStart start) : HttpMessageHandler
    {
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            StartedServices services = await start.GetOrStart().WaitAsync(cancellationToken);
            return await new HttpMessageInvoker(services.Handler, disposeHandler: false).SendAsync(request, cancellationToken);
        }
    }
}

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

    /// <summary>In the game, and open to players on other machines.</summary>
    Open,

    /// <summary>Nothing answers, as without a network.</summary>
    None,
}

/// <summary>Puts the game together: its content, its window, its services, its first scene.</summary>
internal static class Game
{
    /// <summary>The port that others join, if it is free.</summary>
    private const int Port = 27750;

    private const int MaxReports = 50;

    /// <summary>The time without a window before the first progress line, and between lines that can't replace each other.</summary>
    private const int BuildNoticeDelayMilliseconds = 1000, LineMilliseconds = 10_000;

    /// <summary>Patience with a game that was just closed and still saves.</summary>
    private static readonly TimeSpan _folderLockTimeout = TimeSpan.FromSeconds(5);

    private static int _failures;
    private static long _nextProgress;
    private static FolderLock? _folder;

    public static void Start(GameOptions options, ServicePlace services = ServicePlace.InProcess)
    {
        TakeFolder(options.DataFolder ?? Device.PersistentFolder);
        ServiceStart? start = null;
        Begin(options, () =>
        {
            if (services == ServicePlace.None) return;
            start = new ServiceStart(() => MakeServices(services));
            start.GetOrStart();
        });
        Scenes.Load(SceneNames.PreStart);
        if (start is not null) UseWhenStarted(start);
    }

    /// <summary>The first picture doesn't wait for them. Who asks earlier waits. A disk without room may have some at the next try.</summary>
    private static void UseWhenStarted(ServiceStart start)
    {
        WebTransfer.DefaultHandler = new Entrance(start);
        Scenes.Entered += OnEntered;
        GameLoop.Ended += EndUnused;

        void OnEntered(Scene scene)
        {
            if (start.WaitForServices() is not { } services) return;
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

    /// <summary>Plays with the services of somebody else's game. What the player is and has there is kept apart, but he is no beginner.</summary>
    public static void Join(GameOptions options, ServerInvitation server)
    {
        string folder = Path.Combine(Device.PersistentFolder, PersonalSettings.JoinedFolder, server.Fingerprint);
        TakeFolder(folder);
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
            Log.Warning($"The player's settings can't be taken along: {error.Message}", error);
        }
    }

    /// <summary>Keeps other games out of the player's folder and begins its log.</summary>
    private static void TakeFolder(string folder)
    {
        // The game before has ended, if there was one in this program.
        _folder?.Dispose();
        _folder = FolderLock.TryAcquire(folder, _folderLockTimeout)
            ?? throw new InvalidOperationException("Kivo Racing is already running. A second game would overwrite what the first one saves.");
        Log.OpenFile(folder);
    }

    private static void Begin(GameOptions options, Action? beforeWindow = null)
    {
        if (Fonts.AreMissing) throw new InvalidOperationException("Kivo Racing can't find a font. Install one, ideally Inter (Debian and Ubuntu: fonts-inter), and start the game again.");
        _nextProgress = Environment.TickCount64 + BuildNoticeDelayMilliseconds;
        BuildReport content = AssetsBuilder.Build(Device.ReadOnlyFolder, Device.Platform, ShowProgress);
        if (content.Built.Count > 0) Log.Info($"Made content in {content.Duration.TotalSeconds:0.0} s");
        GameLoop.Start(options with
        {
            BeforeWindow = () =>
            {
                Scenes.Prepare(SceneNames.PreStart);
                Preferences.Prepare();
                StaticConstructorAttribute.Prepare();
                global::Database.DatabasePreloader.Begin();
                beforeWindow?.Invoke();
            },
        });
    }

    /// <summary>Makes the content of a packed game, which may run on another system. Returns the exit code.</summary>
    public static int MakeContent(string folder, string system)
    {
        Engine.Platform platform = system.StartsWith("win", StringComparison.Ordinal) ? Engine.Platform.WindowsPlayer : Engine.Platform.LinuxPlayer;
        return AssetsBuilder.Build(folder, platform, ShowProgress).Failed.Count == 0 ? 0 : 1;
    }

    /// <summary>The first start and updates build much content before there is a window.</summary>
    private static void ShowProgress(int ready, int all)
    {
        if (Environment.TickCount64 < _nextProgress) return;
        string line = $"Making circuits, cars and sounds: {ready} of {all}";
        if (Console.IsOutputRedirected)
        {
            Log.Print(line);
            _nextProgress = Environment.TickCount64 + LineMilliseconds;
        }
        else Console.Write($"\r{line}{(ready == all ? "\n" : "")}");
    }

    /// <summary>The services end with the game.</summary>
    public static void StartServices(ServicePlace place) => UseServices(MakeServices(place));

    /// <summary>Safe on any thread.</summary>
    private static StartedServices MakeServices(ServicePlace place)
    {
        string folder = Path.Combine(Device.PersistentFolder, "servers");
        ServiceHost host = GameServices.CreateHost(folder, GameRules.Read(Device.ReadOnlyFolder),
            forDevelopers: Device.IsDebugBuild && place != ServicePlace.Open);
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
        if (server is not null) Log.Print($"Friends can join with: ./play --join {server.Invitation}\n(on Windows: .\\play.cmd instead of ./play)");
        var services = new GameServices(host, WebTransfer.CreateNetwork(), place == ServicePlace.WebServer);
        return new StartedServices(services.Handler, services.Duels, server?.Invitation, () =>
        {
            server?.DisposeAsync().AsTask().GetAwaiter().GetResult();
            services.Dispose();
        }, host.GuestTest);
    }

    /// <summary>Strangers who send nonsense mustn't fill the disk with it.</summary>
    private static void ReportFailure(ServiceRequest? request, Exception error)
    {
        int count = Interlocked.Increment(ref _failures);
        if (count <= MaxReports) Log.Exception(error);
        if (count == MaxReports) Log.Warning("The services say no more about requests that fail");
    }

    /// <summary>Until the game ends.</summary>
    private static void UseServices(StartedServices services)
    {
        (WebTransfer.DefaultHandler, BackendRTComponent.DuelConnector, Club.Invitation, Club.GuestTest) = (services.Handler, services.Duels, services.Invitation, services.GuestTest);
        GameLoop.Ended += End;

        void End()
        {
            GameLoop.Ended -= End;
            (WebTransfer.DefaultHandler, BackendRTComponent.DuelConnector, Club.Invitation, Club.GuestTest) = (WebTransfer.CreateNetwork(), null, null, null);
            // Guests are told that the game ends, which may take longer than a system that shuts down waits.
            Preferences.Save();
            services.End?.Invoke();
        }
    }

    /// <param name="Invitation">For others to join. None where nobody can.</param>
    /// <param name="GuestTest">Whether others have joined.</param>
    private sealed record StartedServices(HttpMessageHandler Handler, IDuelConnector? Duels, ServerInvitation? Invitation, Action? End, Func<bool>? GuestTest = null);

    /// <summary>The first question begins it. One try at a time: after one that has failed the next question begins another.</summary>
    private sealed class ServiceStart(Func<StartedServices> make)
    {
        private readonly Lock _lock = new();
        private Task<StartedServices>? _startTask;
        private string _lastError = "";

        public Task<StartedServices> GetOrStart()
        {
            lock (_lock) return _startTask is null or { IsFaulted: true } ? _startTask = Begin() : _startTask;
        }

        /// <summary>Null when the last try has failed.</summary>
        public StartedServices? WaitForServices()
        {
            Task<StartedServices> last;
            lock (_lock) last = _startTask!;
            last.ContinueWith(static _ => { }, TaskScheduler.Default).Wait();
            return last.IsCompletedSuccessfully ? last.Result : null;
        }

        private Task<StartedServices> Begin() => Task.Run(() =>
        {
            try
            {
                return make();
            }
            catch (Exception error)
            {
                // The game asks each second.
                if (_lastError != error.Message) Log.Error($"The services can't start: {error.Message}", error);
                _lastError = error.Message;
                throw;
            }
        });
    }

    private sealed class Entrance(ServiceStart start) : HttpMessageHandler
    {
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            StartedServices services = await start.GetOrStart().WaitAsync(cancellationToken);
            return await new HttpMessageInvoker(services.Handler, disposeHandler: false).SendAsync(request, cancellationToken);
        }
    }
}

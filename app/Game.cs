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
    InTheGame,

    /// <summary>Behind a real web server on this machine.</summary>
    WebServer,

    /// <summary>In the game, and open to players on other machines.</summary>
    Open,

    /// <summary>Nothing answers, as without a network.</summary>
    Nowhere,
}

/// <summary>Puts the game together: its content, its window, its services, its first scene.</summary>
internal static class Game
{
    /// <summary>The port that others join, if it is free.</summary>
    private const int Port = 27750;

    private const int MostReports = 50, PatienceMilliseconds = 3000;

    /// <summary>Patience with a game that was just closed and still saves.</summary>
    private static readonly TimeSpan _folderPatience = TimeSpan.FromSeconds(5);

    private static int _failures;
    private static FolderLock? _folder;

    public static void Start(GameOptions options, ServicePlace services = ServicePlace.InTheGame)
    {
        Task<StartedServices>? starting = null;
        Begin(options, () => starting = services == ServicePlace.Nowhere ? null : Task.Run(() => MakeServices(services)));
        Scenes.Load(SceneNames.PreStart);
        if (starting is not null) UseWhenStarted(starting);
    }

    /// <summary>The first picture doesn't wait for them. Who asks earlier waits.</summary>
    private static void UseWhenStarted(Task<StartedServices> starting)
    {
        WebTransfer.DefaultHandler = new Entrance(starting);
        Scenes.Entered += OnEntered;
        GameLoop.Ended += EndUnused;

        void OnEntered(Scene scene) => Use(Await());

        void EndUnused() => Await().End?.Invoke();

        StartedServices Await()
        {
            Scenes.Entered -= OnEntered;
            GameLoop.Ended -= EndUnused;
            return starting.GetAwaiter().GetResult();
        }
    }

    /// <summary>Plays with the services of somebody else's game. What the player is and has there is kept apart, but he is no beginner.</summary>
    public static void Join(GameOptions options, ServerInvitation server)
    {
        string folder = Path.Combine(Device.PersistentFolder, "joined", server.Fingerprint);
        TakeSettingsAlong(folder);
        Begin(options with { DataFolder = folder });
        Use(new StartedServices(new JoinedServer(server, WebTransfer.CreateNetwork()), new WebSocketDuels(server), server, End: null));
        Scenes.Load(SceneNames.PreStart);
    }

    private static void TakeSettingsAlong(string folder)
    {
        try
        {
            Preferences.HandOn(Device.PersistentFolder, folder, PersonalSettings.Contains);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The player's settings can't be taken along: {error.Message}");
        }
    }

    private static void Begin(GameOptions options, Action? beforeWindow = null)
    {
        // The game before has ended, if there was one in this program.
        _folder?.Dispose();
        _folder = FolderLock.TryTake(options.DataFolder ?? Device.PersistentFolder, _folderPatience)
            ?? throw new InvalidOperationException("Kivo Racing is running already. A second game would write over what the first one saves.");
        if (Fonts.AreMissing) throw new InvalidOperationException("Kivo Racing finds no font to write with. Install one, best of all Inter (Debian and Ubuntu: fonts-inter), and start it again.");
        BuildReport content;
        // After an update much is made anew, and there is no window yet.
        using (new Timer(static _ => Log.Print("Making circuits, cars and sounds. This takes a minute or two."), null, PatienceMilliseconds, Timeout.Infinite))
            content = AssetsBuilder.Build(Device.ReadOnlyFolder);
        if (content.Built.Count > 0) Log.Info($"Made {content.Built.Count} pieces of content in {content.Duration.TotalSeconds:0.0} s");
        GameLoop.Start(options with
        {
            BeforeWindow = () =>
            {
                Scenes.Prepare(SceneNames.PreStart);
                Preferences.Prepare();
                StaticConstructorAttribute.Prepare();
                global::Database.DatabaseAhead.Begin();
                beforeWindow?.Invoke();
            },
        });
    }

    /// <summary>The services end with the game.</summary>
    public static void StartServices(ServicePlace place) => Use(MakeServices(place));

    /// <summary>Safe on any thread.</summary>
    private static StartedServices MakeServices(ServicePlace place)
    {
        string folder = Path.Combine(Device.PersistentFolder, "servers");
        ServiceHost host = GameServices.CreateHost(folder, GameRules.Read(Device.ReadOnlyFolder),
            forDevelopers: Device.IsDebugBuild && place != ServicePlace.Open);
        host.Failed += Report;
        host.Noted += static line => Log.Info(line);
        OpenServer? server = place == ServicePlace.Open ? OpenServer.Start(host, folder, Port) : null;
        if (server is not null) Log.Print($"Others join with: ./play --join {server.Invitation}");
        var services = new GameServices(host, WebTransfer.CreateNetwork(), place == ServicePlace.WebServer);
        return new StartedServices(services.Handler, services.Duels, server?.Invitation, () =>
        {
            server?.DisposeAsync().AsTask().GetAwaiter().GetResult();
            services.Dispose();
        }, host.GuestTest);
    }

    /// <summary>Strangers who send nonsense mustn't fill the disk with it.</summary>
    private static void Report(ServiceRequest? request, Exception error)
    {
        int count = Interlocked.Increment(ref _failures);
        if (count <= MostReports) Log.Exception(error);
        if (count == MostReports) Log.Warning("The services say no more about requests that fail");
    }

    /// <summary>Until the game ends.</summary>
    private static void Use(StartedServices services)
    {
        (WebTransfer.DefaultHandler, BackendRTComponent.Gate, Club.Invitation, Club.GuestTest) = (services.Handler, services.Duels, services.Invitation, services.GuestTest);
        GameLoop.Ended += End;

        void End()
        {
            GameLoop.Ended -= End;
            (WebTransfer.DefaultHandler, BackendRTComponent.Gate, Club.Invitation, Club.GuestTest) = (WebTransfer.CreateNetwork(), null, null, null);
            services.End?.Invoke();
        }
    }

    /// <param name="Invitation">For others to join. None where nobody can.</param>
    /// <param name="GuestTest">Whether others have joined.</param>
    private sealed record StartedServices(HttpMessageHandler Handler, IDuelGate? Duels, ServerInvitation? Invitation, Action? End, Func<bool>? GuestTest = null);

    private sealed class Entrance(Task<StartedServices> starting) : HttpMessageHandler
    {
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            StartedServices services = await starting.WaitAsync(cancellationToken);
            return await new HttpMessageInvoker(services.Handler, disposeHandler: false).SendAsync(request, cancellationToken);
        }
    }
}

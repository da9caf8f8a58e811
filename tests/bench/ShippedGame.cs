using System.Text.Json.Nodes;
using Network;
using Zorvik.Assets;
using Zorvik.Common.MainMenu;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tools;
using Zorvik.Network;
using Zorvik.Servers;
using static GameManager;

namespace Zorvik.Benchmarks;

/// <summary>The game as it ships, in its main menu, with its services in the same process.</summary>
internal sealed class ShippedGame : IDisposable
{
    private readonly GameServices _services;

    /// <param name="hasAllCircuits">Whether to add the circuits that don't ship with the game.</param>
    public ShippedGame(bool hasAllCircuits = true)
    {
        AssetsBuilder.Build(Device.ReadOnlyFolder);
        if (hasAllCircuits)
            Downloaded.CacheAll();
        ServiceHost host = GameServices.CreateHost(Path.Combine(Device.PersistentFolder, "servers"), GameRules.Read(Device.ReadOnlyFolder));
        _services = new GameServices(host, WebTransfer.CreateNetwork());
        WebTransfer.DefaultHandler = _services.Handler;
        BackendRTComponent.DuelConnector = _services.Duels;
        Camera.IsScreenCovered = true;
        Learner.SkipTermsAndTutorials();
        Scenes.Load("PreStart");
        Await(static () =>
            GameManager.HasInstance && GameManager.Instance is { CurrentGameMode: MainMenu, CurrentGameLoopState: GameLoopState.Running }
        );
    }

    public static void Await(Func<bool> isTrue)
    {
        for (int i = 0; !isTrue(); i++)
        {
            if (i > 20_000)
                throw new TimeoutException();
            GameLoop.Step();
            // Give background threads time for files and services.
            if (i % 10 == 0)
                Thread.Sleep(1);
        }
    }

    /// <summary>Changes the player's data in the services' database, then updates the game's copy.</summary>
    public static void Change(Action<JsonObject> change)
    {
        string account = KivoPlayerProfile.Current!.ServerUID;
        using (var database = new BackendDatabase(Path.Combine(Device.PersistentFolder, "servers", "backend.db")))
            database.Transact(opened =>
            {
                JsonObject player = Players.Read(opened, account);
                change(player);
                return Players.Write(opened, account, player);
            });
        bool isKnown = false;
        RequestHelper.Instance.PerformUpdatePlayerProfile(GameManager.Instance.PlayerProfile!, _ => isKnown = true);
        Await(() => isKnown);
    }

    public void Dispose()
    {
        Camera.IsScreenCovered = false;
        WebTransfer.DefaultHandler = WebTransfer.CreateNetwork();
        BackendRTComponent.DuelConnector = null;
        _services.Dispose();
    }
}

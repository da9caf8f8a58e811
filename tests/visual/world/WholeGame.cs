using System.Text.Json.Nodes;
using SeasonalContent;
using Zorvik.Assets.Series;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common;
using Zorvik.Common.Player;
using Zorvik.DLC;
using Zorvik.Graphics;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tools;
using Zorvik.Network;
using Zorvik.Servers;

namespace Zorvik.Visual.World;

/// <summary>Starts the whole game with its own services and a new player.</summary>
internal static class WholeGame
{
    private static string _data = "";

    /// <summary>Starts the game up to the main menu. The terms are already accepted.</summary>
    /// <param name="hasAllCircuits">Whether to add the circuits that don't ship with the game.</param>
    /// <param name="time">The services' clock, or null for the system time.</param>
    public static void Start(bool hasAllCircuits = true, TimeProvider? time = null)
    {
        string data = Directory.CreateTempSubdirectory("kivo-game-").FullName;
        _data = data;
        ServiceHost host = GameServices.CreateHost(data, GameRules.Read(Device.ReadOnlyFolder), forDevelopers: true, time);
        var services = new GameServices(host, WebTransfer.CreateNetwork());
        WebTransfer.DefaultHandler = services.Handler;
        BackendRTComponent.DuelConnector = services.Duels;
        GameLoop.Ended += End;
        Learner.SkipTermsAndTutorials();
        if (hasAllCircuits)
        {
            Downloaded.CacheAll();
            // Skip the messages about new circuits.
            Zorvik.Savegame.Savegame.Mount();
            var claimed = new JSONArray(
                DownloadableCircuits.All.Select(static circuit => new JSONClass { [DlcManager.DLC_KEY] = circuit.TagName })
            );
            Zorvik.Savegame.Savegame.SaveClaimedDlcs(new JSONClass { [DlcManager.ARRAY_KEY] = claimed });
        }
        else
            Downloaded.ClearCache();
        Preferences.SetInt(
            GraphicsQualityManager.ChosenModeKey,
            (int)(SceneRunner.WantedQuality ?? GraphicsQualityMode.AutomaticOrDefault)
        );
        Scenes.Load(SceneNames.PreStart);

        void End()
        {
            GameLoop.Ended -= End;
            WebTransfer.DefaultHandler = WebTransfer.CreateNetwork();
            BackendRTComponent.DuelConnector = null;
            services.Dispose();
            Directory.Delete(data, recursive: true);
        }
    }

    /// <summary>Whether a menu, the map or a race of this type is open, and can be operated.</summary>
    public static bool IsOpen<T>()
        where T : IGameMode =>
        GameManager.HasInstance
        && GameManager.Instance is { CurrentGameMode: T, CurrentGameLoopState: GameManager.GameLoopState.Running }
        && !Transitions.TransitionManager.Instance.IsInTransition;

    /// <summary>Gives the player all stars of the world map, and reveals all zones. The stars unlock the league.</summary>
    public static void OpenWholeMap()
    {
        QuorPlayerProfile career = GameManager.Instance.GetGameContext<Zorvik.GameManagement.IPlayerProfileGameContext>()!.OpenCareer();
        QuorPlayerProgressionHelper.GiveAllStars();
        QuorPlayerProgressionHelper.UnlockZonesByStars(career);
        foreach (Zone zone in MapElementCatalog.Current!.ConstructZonesArray())
            career.SetZoneDiscovered(zone.UniqueID, true);
    }

    /// <summary>Changes the clock of the game and of the services.</summary>
    public static void MoveClock(TimeSpan offset)
    {
        Change(player => player[Kivo.Network.KivoServer.Parameters.Offset.Value] = (long)offset.TotalMilliseconds);
        SeasonalManager.Instance.TimeOffset = offset;
    }

    /// <summary>Changes the player's data in the services' database. The game receives it with its next request.</summary>
    public static void Change(Action<JsonObject> change) =>
        ChangeServices(
            (services, account) =>
            {
                JsonObject player = Players.Read(services, account);
                change(player);
                Players.Write(services, account, player);
            }
        );

    /// <summary>Changes the services' database. The callback receives the database and the ID of the player's account.</summary>
    public static void ChangeServices(Action<BackendDatabase, string> change)
    {
        using var database = new BackendDatabase(Path.Combine(_data, "backend.db"));
        string account = KivoPlayerProfile.Current!.ServerUID;
        database.Transact(opened =>
        {
            change(opened, account);
            return 0;
        });
    }
}

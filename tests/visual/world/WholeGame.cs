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

/// <summary>Begins the game as it ships, with services and a player of its own.</summary>
internal static class WholeGame
{
    private static string _data = "";

    /// <summary>On the way to the main menu: the terms are accepted.</summary>
    /// <param name="hasAllCircuits">Also those that don't ship.</param>
    /// <param name="time">The services', where it isn't this machine's.</param>
    public static void Start(bool hasAllCircuits = true, TimeProvider? time = null)
    {
        string data = _data = Directory.CreateTempSubdirectory("kivo-game-").FullName;
        ServiceHost host = GameServices.CreateHost(data, GameRules.Read(Device.ReadOnlyFolder), forDevelopers: true, time);
        var services = new GameServices(host, WebTransfer.CreateNetwork());
        (WebTransfer.DefaultHandler, BackendRTComponent.DuelConnector) = (services.Handler, services.Duels);
        GameLoop.Ended += End;
        Learner.KnowsAll();
        if (hasAllCircuits)
        {
            Downloaded.All();
            // And he has read so.
            Zorvik.Savegame.Savegame.Mount();
            Zorvik.Savegame.Savegame.SaveClaimedDlcs(new JSONClass
            {
                [DlcManager.ARRAY_KEY] = new JSONArray(LaterCircuits.All.Select(static circuit => new JSONClass { [DlcManager.DLC_KEY] = circuit.TagName })),
            });
        }
        else Downloaded.Nothing();
        Preferences.SetInt(GraphicsQualityManager.ChosenModeKey, (int)(SceneRunner.WantedQuality ?? GraphicsQualityMode.AutomaticOrDefault));
        Scenes.Load(SceneNames.PreStart);

        void End()
        {
            GameLoop.Ended -= End;
            (WebTransfer.DefaultHandler, BackendRTComponent.DuelConnector) = (WebTransfer.CreateNetwork(), null);
            services.Dispose();
            Directory.Delete(data, recursive: true);
        }
    }

    /// <summary>The player has all stars of the world map, enough for its league, and has seen each part of it.</summary>
    public static void OpenWholeMap()
    {
        QuorPlayerProfile career = GameManager.Instance.GetGameContext<Zorvik.GameManagement.IPlayerProfileGameContext>()!.OpenCareer();
        QuorPlayerProgressionHelper.GiveAllStars();
        QuorPlayerProgressionHelper.UnlockZonesByStars(career);
        foreach (Zone zone in MapElementCatalog.Current!.ConstructZonesArray()) career.SetZoneDiscovered(zone.UniqueID, true);
    }

    /// <summary>For game and services alike.</summary>
    public static void MoveClock(TimeSpan offset)
    {
        Change(player => player[Kivo.Network.KivoServer.Parameters.Offset.Value] = (long)offset.TotalMilliseconds);
        SeasonalManager.Instance.TimeOffset = offset;
    }

    /// <summary>What the services know of the player. The game hears of it when it next asks.</summary>
    public static void Change(Action<JsonObject> change) => ChangeServices((services, account) =>
    {
        JsonObject player = Players.Read(services, account);
        change(player);
        Players.Write(services, account, player);
    });

    /// <summary>The same for whatever else they know. Told the player's account.</summary>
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

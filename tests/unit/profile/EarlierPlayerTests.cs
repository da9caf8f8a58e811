using Database;
using Network;
using Purchase;
using Social;
using Vehicle;
using Zorvik.Assets;
using Zorvik.Common;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Network;
using Zorvik.Tests.Net;
using Zorvik.UI;

namespace Zorvik.Tests.Profile;

/// <summary>Tests features that only the career on the world map has, for example the car for players who signed up early.</summary>
public sealed class EarlierPlayerTests : GameTest
{
    private static readonly string _made = Path.Combine(AppContext.BaseDirectory, "earlier-player-test");

    private readonly QuorPlayerProfile _player = new() { AuthLogin = "ada" };
    private readonly GameManager _game;

    public EarlierPlayerTests()
    {
        Assert.Empty(AssetsBuilder.Build(_made, [typeof(CoreSettings), typeof(Panels)]).Failed);
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = _made });
        StaticConstructorAttribute.Initialize();
        _game = new SceneObject("Game").AddComponent<GameManager>();
        Play(_player);
    }

    public override void Dispose()
    {
        ClearErrors();
        base.Dispose();
    }

    /// <summary>The world map opens twice, but the player must get the promised car only once.</summary>
    [Fact]
    public void PreRegistrationCarIsGivenOnce()
    {
        Catalog cars = DataAsset.Create<Catalog>();
        cars.AddDescription(
            new Description { _uniqueID = 7, _modelDescriptions = [new() { _uniqueID = 8, _purchasableBundleUniqueID = "owed" }] }
        );
        PurchaseCatalog offers = DataAsset.Create<PurchaseCatalog>();
        offers.SetDescription(
            new PurchaseDescription
            {
                _bundleDescriptionsDico =
                {
                    ["owed"] = new BundleDescription { _uniqueID = "owed", _items = ["car"] },
                },
                _itemDescriptionsDico =
                {
                    ["car"] = new ItemDescription { _uniqueID = "car", _type = PurchaseType.Vehicle },
                },
            }
        );
        DatabaseManager database = new SceneObject("Database").AddComponent<DatabaseManager>();
        database.Catalogs.AddRange([cars, offers]);
        var manager = new SceneObject("Manager").AddComponent<PreRegistrationManager>();
        var owed = JSONNode.Parse(
            """{ "UID": "3", "deliveryType": "PreRegistration", "Upgraded": "True", "items": ["owed"], "rewards": [{ "type": "KivoTicket", "value": 5 }] }"""
        );
        var series = new Zorvik.Kivo.Player.KivoPlayerProfile();
        Assert.True(series.SetRewardsFromJSON(new JSONArray([owed]), additive: false));
        _player.Rewards = series.Rewards;
        GameLoop.Step();
        Call(manager, "OnPlayerConnection", _player, true);
        Assert.Equal(8, manager.GetPendingPreRegistrationVehicle(out bool upgraded)!.UniqueID);
        Assert.True(upgraded);

        Call(manager, "OnGameModeStarted", new Map.Map());
        Call(manager, "OnGameModeStarted", new Map.Map());
        Assert.Equal(5f, _player.WalletProfile.KivoTickets);
        Assert.True(_player.HasGameFlags(QuorPlayerProfile.GameFlags.PreRegistrationOver));
        Assert.Null(manager.GetPendingPreRegistrationVehicle(out _));
    }

    [Fact]
    public void PlayerInfoPanelClosesWithoutMatchingData()
    {
        var network = new SceneObject("Network").AddComponent<Manager>();
        var row = new SceneObject("Row", typeof(UiRect));
        var manager = new SceneObject("Manager").AddComponent<PlayerInfoManager>();
        int hidden = 0;
        manager.PlayerInfoPanelHiddenEvent += () => hidden++;
        Show("ada");
        Assert.Same(_player, Panel!.Player);
        Show("ben");
        Assert.Equal("ben", Panel!.Player!.AuthLogin);
        // The panel closes if the response is about another player, or if this game's player has no career on the map.
        Show("cat");
        Assert.Equal((1, false), (hidden, manager.IsPlayerInfoPanelDisplayed));
        Play(new Zorvik.Kivo.Player.KivoPlayerProfile());
        Show("ben");
        Assert.Equal((2, false), (hidden, manager.IsPlayerInfoPanelDisplayed));
        Assert.NotNull(network);

        void Show(string login)
        {
            manager.DisplayPlayerInfoPanel(
                new PlayerInfoParameters(PlayerInfoPanelType.Regular, login, SocialType.Dunvik, row.Transform, null, null, true, false)
            );
            for (int i = 0; i < 200; i++)
                GameLoop.Step();
        }
    }

    [Fact]
    public void ProfilePackerRestoresCarsFromJson()
    {
        PlayerProfilePacker packer = DataAsset.Create<PlayerProfilePacker>();
        packer.PackCurrentProfile();
        Assert.Equal(("[]", "[]"), (packer.VehiclesProfileJSON, packer.JobsProfileJSON));
        _player.AddVehicleProfile(new QuorProfile.QuorVehicleProfile { DescUniqueID = 4, ModelDescUniqueID = 5 });
        packer.PackCurrentProfile();
        _player.Vehicles.Clear();
        packer.UploadPackedProfile();
        Assert.Equal(4, Assert.Single(_player.Vehicles.ToArray()).DescUniqueID);
        Play(new Zorvik.Kivo.Player.KivoPlayerProfile());
        packer.PackCurrentProfile();
        ExpectError("Player profile cast failed");
    }

    private static UIMapPlayerInfoPanel? Panel => Scenes.FindComponent<UIMapPlayerInfoPanel>(includeInactive: true);

    private void Play(IPlayerProfile player) => _game.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = player;

    private static void Call(object target, string method, params object[] arguments) =>
        target
            .GetType()
            .GetMethod(method, System.Reflection.BindingFlags.NonPublic | System.Reflection.BindingFlags.Instance)!
            .Invoke(target, arguments);

    private sealed class Panels : ContentPiece
    {
        public override void Build(ContentOutput content)
        {
            var root = new SceneObject("player", typeof(UiRect), typeof(CanvasGroup));
            var panel = root.AddComponent<UIMapPlayerInfoPanel>();
            panel._defaultBehaviourOnEnable = MenuEnableBehaviour.Show;
            var inside = new SceneObject("inside", typeof(UiRect));
            inside.Transform.SetParent(root.Transform, keepWorldPlace: false);
            panel._content = inside;
            panel._waiterTransform = (UiRect)inside.Transform;
            content.Bundle("GUI/PlayerInfoPanel", root);
        }
    }

    private sealed class Manager : QuorNetworkManager
    {
        public override T? GetService<T>()
            where T : class => new Players() as T;
    }

    /// <summary>Returns Ben's profile for every player.</summary>
    private sealed class Players : QuorPlayerProfileService
    {
        public override void PerformDownloadPlayerProfile(
            string targetPlayerId,
            QuorPlayerProfile.ProfileFlag profiles,
            SocialType socialType,
            QuorPlayerProfile player,
            Action<bool, QuorPlayerProfile?>? callback,
            TimeSpan? delay,
            IHttpRequestEmitter? requestEmitter
        ) => callback!(true, new QuorPlayerProfile { AuthLogin = "ben" });
    }
}

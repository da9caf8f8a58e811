using Database;
using MessageBoard;
using Network;
using Purchase;
using Vehicle;
using Zorvik.Assets.Catalogs;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Network;

namespace Zorvik.Tests.Net;

/// <summary>Opens the car dealer of the world map with a new player, and restores the previous player afterwards.</summary>
internal sealed class DealerVisit
{
    private readonly IPlayerProfileGameContext _players = GameManager.Instance.GetGameContext<IPlayerProfileGameContext>()!;
    private readonly IPlayerProfile _host;

    public DealerVisit()
    {
        _host = _players.PlayerProfile!;
        DatabaseManager database = DatabaseManager.Instance;
        Player.WalletProfile.ApplyCurrency(Consumable.ResourcePoint, 12000f, silent: true, raiseEvent: false);
        Player.WalletProfile.ApplyCurrency(Consumable.KivoTicket, 26f, silent: true, raiseEvent: false);
        Services = new Seller();
        RequestHelper.Implementation = Services;
        _players.PlayerProfile = Player;
        GameManager.Instance.GameModeStopped += OnModeStopped;
    }

    public QuorPlayerProfile Player { get; } = new() { Nickname = "Ada" };
    public Seller Services { get; }

    /// <summary>Returns the data of a dealer. A dealer in a locked part of the map shows a message instead of selling.</summary>
    public static VehicleDealerData Describe(DealerPurchaseState state)
    {
        var data = new VehicleDealerData(MapElementCatalog.Current!.FindLevel(MapRecords.Dealer)!.AsCarDealer(), state);
        if (state == DealerPurchaseState.Locked)
        {
            data.AddCustomData(
                new VehiclePurchaseInterceptor(static _ =>
                    ConfirmDialogManager.Instance.QueueDialog("CARDEALER_ZONELOCKED", null, false, false, true) is not null
                )
            );
        }
        return data;
    }

    public static void Open(VehicleDealerData data) =>
        GameManager.Instance.PushGameMode(SceneNames.CarDealer, GameManager.DunvikGameModes.VehicleDealer, data);

    /// <summary>Restores the previous player and the default services when the dealer is closed.</summary>
    private void OnModeStopped(IGameMode mode)
    {
        if (mode is not VehicleDealer)
            return;
        GameManager.Instance.GameModeStopped -= OnModeStopped;
        _players.PlayerProfile = _host;
        RequestHelper.Implementation = null;
    }

    /// <summary>Accepts every purchase and delivers the cars in it, unless <see cref="RefusesPurchases"/> is set.</summary>
    public sealed class Seller() : ForwardingRequestHelper(new RequestHelper_backend()), IRequestHelper
    {
        public bool RefusesPurchases { get; set; }

        void IRequestHelper.PerformPurchase(
            QuorPurchaseContext[] contexts,
            IPlayerProfile profile,
            Action<bool, ConsumablesDictionary?, List<RewardList>?>? callback,
            TimeSpan? delay,
            QuorHttpRestRequestPool? requestPool
        )
        {
            if (!RefusesPurchases)
            {
                IEnumerable<QuorPurchaseContextVehicle> cars = contexts
                    .OfType<QuorPurchaseContextBundle>()
                    .SelectMany(static bundle => bundle.ChildrenContexts)
                    .OfType<QuorPurchaseContextVehicle>();
                foreach (QuorPurchaseContextVehicle car in cars)
                    profile.Vehicles.Add(car.VehicleProfile);
            }
            callback?.Invoke(!RefusesPurchases, RefusesPurchases ? [] : null, null);
        }
    }
}

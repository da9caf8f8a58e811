using Purchase;
using Zorvik.Kivo.Player;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Buys an item with the game's own currencies.</summary>
public sealed class GSPurchaseVirtualGoodRequest(
    KivoPlayerProfile player,
    QuorPurchaseContext context,
    Action<bool, ConsumablesDictionary?, List<RewardList>?>? callback
) : IGSRequest
{
    private const string MAX_QUANTITY_REACHED_KEY = "MaxQuantityReached";
    private const string NOT_ENOUGH_MONEY_KEY = "NotEnoughCurrency";
    private const string NOT_FOR_SALE_KEY = "forbidden";

    private readonly string _itemId = context.Purchasable?.GetItemId() ?? "";
    private readonly string _contextId = context.GenerateContext();
    private readonly JSONClass _transaction = context.ToJSONString();
    private ConsumablesDictionary _walletConsumables = [];
    private List<RewardList>? _rewards;

    public override HttpTimeOut Timeout => HttpTimeOut.Long;

    /// <summary>The player's new balances.</summary>
    public ConsumablesDictionary WalletConsumables => _walletConsumables;
    public List<RewardList>? Rewards => _rewards;

    protected override IReadOnlyCollection<string> RejectionKeys => [MAX_QUANTITY_REACHED_KEY, NOT_ENOUGH_MONEY_KEY, NOT_FOR_SALE_KEY];

    public override bool HandleError()
    {
        RaiseError(NetworkError.NetworkErrorType.PurchaseError, replaceIfAny: true);
        return true;
    }

    public override string ToString() => $"{GetType().Name}\nPlayer  : {player.Nickname}\nItem ID : {_itemId}\nContext : {_contextId}\n";

    protected override void SendRequest() =>
        SendEvent(
            Keys.Purchase.PerformPurchaseEventKey.Value,
            new JSONClass
            {
                [Keys.UID.Value] = _itemId,
                [Keys.Purchase.Context.Value] = _contextId,
                [Keys.Purchase.Transaction.Value] = _transaction,
            }
        );

    protected override bool Read(JSONNode data)
    {
        _rewards = ReadRewards(data, out _);
        _walletConsumables = ReadWallet(data[Keys.JsonKey.Value]?[Keys.Player.Wallet.Value]);
        // Read the season passes, so that the gifts of a new pass can be chosen immediately.
        if (
            data[Keys.JsonKey.Value] is { } playerData
            && playerData.HasKey(Keys.Player.SeasonPassesData.Value)
            && !player._SetSeasonPassesFromJSON(playerData)
        )
        {
            Logger.LogError(GetType().Name, "Failed to parse received season passes data from JSON");
            return false;
        }
        return Read(data, "shop profile", player.ShopProfile.SetFromJSON)
            && Read(data, "RnD profile", player.RndProfile.SetFromJSON)
            && Read(data, "KivoInventory profile", player.KivoInventoryProfile.SetFromJSON);
    }

    private static ConsumablesDictionary ReadWallet(JSONNode? wallet)
    {
        var balances = new ConsumablesDictionary();
        for (Consumable currency = Consumable.ResourcePoint; currency <= Consumable.XP; currency++)
            if (wallet?[WalletProfile.GetServerKeyFromConsumable(currency)] is { } balance)
                balances[currency] = balance.AsInt;
        return balances;
    }

    protected override void OnSuccess(JSONNode response) => callback.Alive?.Invoke(true, _walletConsumables, _rewards);

    protected override void OnFailure(JSONNode? response)
    {
        JSONNode? errors = response?[BackendProtocol.Errors];
        if (errors?.HasKey(MAX_QUANTITY_REACHED_KEY) == true)
            Logger.LogError(GetType().Name, "Can not buy virtual good as max quantity is already reached");
        if (errors?.HasKey(NOT_ENOUGH_MONEY_KEY) == true)
            Logger.LogError(GetType().Name, "Not enough currencies to perform purchase");
        callback.Alive?.Invoke(false, IsRejected ? [] : null, null);
    }
}

/*
 * Wraps one purchase of an in-game item. The constructor checks the context and stores it only if
 * it fits. Execute hands it to PurchaseHelper with two separate callbacks: one passes the result
 * on with the item's id, the other applies the rewards to the player's profile.
 */
using Purchase;

namespace Store;

/// <summary>Buys an item with the game's own currencies, and gives the player its contents.</summary>
public sealed class QuorPurchaseInGameStoreItemTransaction
{
    private readonly Action<PurchaseResult, string>? _callback;
    private readonly QuorPurchaseContextStore? _context;

    /// <param name="callback">Receives the result and the id of the purchased item.</param>
    public QuorPurchaseInGameStoreItemTransaction(QuorPurchaseContextStore context, Action<PurchaseResult, string>? callback)
    {
        if (context.StoreItem is { StoreType: QuorStoreType.InGame, Purchasable: not null })
        {
            _context = context;
            _callback = callback;
        }
        else
            Log("You can only purchase in game store items with this transaction and purchasable must not be null.");
    }

    public void Execute()
    {
        // A rejected context leaves both fields null, so Execute then only logs. A null callback
        // cancels the purchase as well.
        if (_context is not null && _callback is not null && QuorPurchaseManager.HasInstance)
        {
            PurchaseHelper.SafePurchase(_context, OnPurchaseResult, OnRewardsListReceived);
            return;
        }
        Log("An error has occurred during the transaction. Purchase is canceled.");
        // _callback is stored only together with _context, so the id is available whenever there
        // is a callback to invoke.
        _callback?.Invoke(PurchaseResult.Fail, _context!.StoreItem.Id);
    }

    private static void Log(string error) => Logger.LogError(nameof(QuorPurchaseInGameStoreItemTransaction), error);

    private void OnPurchaseResult(PurchaseResult result) => _callback!(result, _context!.StoreItem.Id);

    /// <summary>Applies the rewards of a successful purchase.</summary>
    private static void OnRewardsListReceived(bool success, List<RewardList>? rewards)
    {
        if (success && GameManager.TryGetInstance?.PlayerProfile is { } player)
            rewards?.ForEach(list => list.ApplyRewardsToProfile(player, silent: false));
    }
}

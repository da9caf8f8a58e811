using System.Collections;
using MessageBoard;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Network;

namespace Purchase;

/// <summary>How a purchase ended for the player.</summary>
public enum PurchaseResult
{
    Success = 0,

    /// <summary>The player keeps the money.</summary>
    Fail = 1,

    /// <summary>The purchase ended before the payment, for example because the player declined.</summary>
    Cancel = 2,

    /// <summary>The player already owns the item.</summary>
    Duplicate = 3,
}

// Buying an item: the wallet is checked, the player confirms, the wallet pays, and the services confirm the purchase.
public static partial class PurchaseHelper
{
    private static readonly List<PendingPurchase> _pendingPurchases = [];

    static PurchaseHelper() => GameLoop.Ended += _pendingPurchases.Clear;

    /// <inheritdoc cref="SafePurchase(QuorPurchaseContext[], Action{PurchaseResult}, Action{bool, List{RewardList}}, bool)"/>
    public static void SafePurchase(
        QuorPurchaseContext context,
        Action<PurchaseResult>? resultCallback = null,
        Action<bool, List<RewardList>?>? rewardsCallback = null,
        bool noPremiumConfirmation = false
    ) => SafePurchase([context], resultCallback, rewardsCallback, noPremiumConfirmation);

    /// <summary>Buys the items if the player can pay and agrees.</summary>
    /// <param name="resultCallback">Called once, when the purchase has ended.</param>
    /// <param name="rewardsCallback">
    /// Called after `resultCallback` with the rewards, or with null if the purchase failed. Must add the rewards to the wallet before it returns. The
    /// wallet is then set to the services' balances, which already include the rewards, so that a later addition would count twice. Without this
    /// callback, the rewards are added automatically.
    /// </param>
    /// <param name="noPremiumConfirmation">Whether the player has already agreed to the price.</param>
    public static void SafePurchase(
        QuorPurchaseContext[] contexts,
        Action<PurchaseResult>? resultCallback = null,
        Action<bool, List<RewardList>?>? rewardsCallback = null,
        bool noPremiumConfirmation = false
    )
    {
        var sale = new PendingPurchase(contexts, resultCallback, rewardsCallback);
        if (
            GameManager.TryGetInstance is not { PlayerProfile: { } player } game
            || QuorPurchaseManager.TryGetInstance is null
            || DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description is null
        )
        {
            Logger.LogError(nameof(PurchaseHelper), "Trying to EnsurePlayerCanPurchase, but we have no database/ no conversion desc !");
            sale.End(PurchaseResult.Fail);
            return;
        }
        if (game.GetGameContext<IInitializerGameContext>() is { } connection)
            connection.DisconnectionHandler += CancelPendingPurchases;
        _pendingPurchases.Add(sale);
        sale.Routine = RoutineManager.Start(RunPurchase(sale, player.WalletProfile, noPremiumConfirmation));
    }

    private static IEnumerator RunPurchase(PendingPurchase sale, WalletProfile wallet, bool noPremiumConfirmation)
    {
        if (Array.Exists(sale.Contexts, static context => context.IsOwned))
        {
            sale.End(PurchaseResult.Duplicate);
            yield break;
        }
        ConsumablesDictionary price = GetTotalPrice(sale.Contexts);
        if (sale.Contexts.FirstOrDefault(static context => !IsForSale(context)) is { } unsold)
        {
            Logger.LogError(nameof(PurchaseHelper), $"{unsold.Purchasable?.GetItemId()} isn't for sale");
            ShowPurchaseError(sale.Contexts);
            sale.End(PurchaseResult.Fail);
            yield break;
        }
        if (!HasEnoughInWallet(wallet, price))
        {
            ConvertMissingSoftToPremium(wallet, price, out bool hasConversion, out ConsumablesDictionary converted);
            hasConversion &= !Array.Exists(sale.Contexts, static context => context.GivesTickets);
            if (hasConversion)
            {
                var question = new WaitConfirmDialogRoutineResult
                {
                    OverallPriceRefreshFunc = () => ConvertMissingSoftToPremium(wallet, price),
                    CurrenciesConverted = converted,
                    PendingPurchase = sale,
                    Thing = FindName(sale.Contexts),
                };
                yield return WaitConfirmDialog(ConfirmDialogType.ConvertMissingSoftCurrencies, question);
                if (question.Result == DialogButtonResult.Cancel)
                {
                    sale.End(PurchaseResult.Cancel);
                    yield break;
                }
            }
            // If money is missing, cancel the purchase. The player may open the shop to get more.
            if (FindMissing(wallet, hasConversion ? ConvertMissingSoftToPremium(wallet, price) : price) is { } missing)
            {
                Array.ForEach(sale.Contexts, SendNotEnoughMoneyAnalytics);
                yield return SuggestCashShop(missing, new RoutineResult { PendingPurchase = sale });
                sale.End(PurchaseResult.Cancel);
                yield break;
            }
        }
        else if (!noPremiumConfirmation && price.Values.Any(static amount => PriceSteps.RoundPrice(amount) >= 1f))
        {
            var question = new WaitConfirmDialogRoutineResult
            {
                OverallPriceRefreshFunc = () => GetTotalPrice(sale.Contexts),
                PendingPurchase = sale,
                Thing = FindName(sale.Contexts),
            };
            yield return WaitConfirmDialog(ConfirmDialogType.SpendPremium, question);
            if (question.Result == DialogButtonResult.Cancel)
            {
                sale.End(PurchaseResult.Cancel);
                yield break;
            }
        }
        if (!Array.TrueForAll(sale.Contexts, static context => context.IsAvailable))
        {
            sale.End(PurchaseResult.Cancel);
            yield break;
        }
        _pendingPurchases.Remove(sale);
        PurchaseProgressDialog? wait = SkipsErrorDialog(sale.Contexts) ? null : PurchaseProgressDialog.Begin();
        QuorPurchaseManager.Instance.Purchase(
            sale.Contexts,
            result =>
            {
                wait?.End();
                sale.InvokeCallback(result);
            },
            sale.Rewards
        );
    }

    /// <summary>Tells the player that the items can't be bought at the moment. Does nothing if the purchase hides its errors.</summary>
    internal static void ShowPurchaseError(QuorPurchaseContext[] contexts)
    {
        if (!SkipsErrorDialog(contexts))
            ConfirmDialogManager.TryGetInstance?.QueueDialog(ConfirmDialogNames[ConfirmDialogType.UnknownError], null, false, false, true);
    }

    /// <summary>Returns whether to hide the purchase's progress and errors. For example, a race must not wait until a rewind is paid.</summary>
    private static bool SkipsErrorDialog(QuorPurchaseContext[] contexts) =>
        contexts is [{ IsAutomatic: true } or QuorPurchaseContextMission or { Purchasable: RewindUnitDescription }, ..];

    /// <summary>Returns whether the item is for sale. Prices that are negative or not a number are invalid.</summary>
    private static bool IsForSale(QuorPurchaseContext context) =>
        context.Purchasable is not null
        && context.Count > 0
        && context.GetPrices(disregardPurchaseHistory: false).Values.All(PriceSteps.IsPrice);

    /// <summary>Cancels the purchases that the player hasn't confirmed yet. Called when the connection is lost.</summary>
    private static void CancelPendingPurchases()
    {
        foreach (PendingPurchase sale in _pendingPurchases.ToArray())
        {
            RoutineManager.Stop(sale.Routine);
            sale.CloseDialog?.Invoke();
            sale.End(PurchaseResult.Cancel);
        }
    }

    /// <summary>A purchase that the player hasn't confirmed yet.</summary>
    internal sealed class PendingPurchase(
        QuorPurchaseContext[] contexts,
        Action<PurchaseResult>? result,
        Action<bool, List<RewardList>?>? rewards
    )
    {
        public QuorPurchaseContext[] Contexts => contexts;
        public Action<bool, List<RewardList>?>? Rewards => rewards;
        public RoutineEx? Routine { get; set; }

        /// <summary>Closes the dialog that asks the player.</summary>
        public Action? CloseDialog { get; set; }

        public void InvokeCallback(PurchaseResult how) => result.Alive?.Invoke(how);

        /// <summary>Ends the purchase before anything was paid.</summary>
        public void End(PurchaseResult how)
        {
            _pendingPurchases.Remove(this);
            InvokeCallback(how);
            rewards.Alive?.Invoke(false, null);
        }
    }
}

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

    /// <summary>He has his money.</summary>
    Fail = 1,

    /// <summary>He didn't want to, or couldn't pay.</summary>
    Cancel = 2,

    /// <summary>He has it already.</summary>
    Duplicate = 3,
}

// Buying something: the wallet is asked, then the player, then the wallet pays, and the services confirm it.
public static partial class PurchaseHelper
{
    private static readonly List<PendingPurchase> _pendingPurchases = [];

    static PurchaseHelper() => GameLoop.Ended += _pendingPurchases.Clear;

    /// <inheritdoc cref="SafePurchase(QuorPurchaseContext[], Action{PurchaseResult}, Action{bool, List{RewardList}}, bool)"/>
    public static void SafePurchase(
        QuorPurchaseContext context, Action<PurchaseResult>? resultCallback = null, Action<bool, List<RewardList>?>? rewardsCallback = null,
        bool noPremiumConfirmation = false) => SafePurchase([context], resultCallback, rewardsCallback, noPremiumConfirmation);

    /// <summary>The player pays, or nothing happens.</summary>
    /// <param name="resultCallback">Told once, when the services have answered or nobody will ask them.</param>
    /// <param name="rewardsCallback">
    /// Told right after that, once and in any case, what the player was given. It pays the rewards into his wallet before it returns: then the
    /// services' word on the wallet counts. Without it that is done here.
    /// </param>
    /// <param name="noPremiumConfirmation">He has agreed to the price already.</param>
    public static void SafePurchase(
        QuorPurchaseContext[] contexts, Action<PurchaseResult>? resultCallback = null, Action<bool, List<RewardList>?>? rewardsCallback = null,
        bool noPremiumConfirmation = false)
    {
        var sale = new PendingPurchase(contexts, resultCallback, rewardsCallback);
        if (GameManager.TryGetInstance is not { PlayerProfile: { } player } game || QuorPurchaseManager.TryGetInstance is null
            || DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description is null)
        {
            Logger.LogError(nameof(PurchaseHelper), "Trying to EnsurePlayerCanPurchase, but we have no database/ no conversion desc !");
            sale.End(PurchaseResult.Fail);
            return;
        }
        if (game.GetGameContext<IInitializerGameContext>() is { } connection) connection.DisconnectionHandler += CancelPendingPurchases;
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
            Logger.LogError(nameof(PurchaseHelper), $"Nobody sells {unsold.Purchasable?.GetItemId()}");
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
                    OverallPriceRefreshFunc = () => ConvertMissingSoftToPremium(wallet, price), CurrenciesConverted = converted, PendingPurchase = sale, Thing = FindName(sale.Contexts),
                };
                yield return WaitConfirmDialog(ConfirmDialogType.ConvertMissingSoftCurrencies, question);
                if (question.Result == DialogButtonResult.Cancel)
                {
                    sale.End(PurchaseResult.Cancel);
                    yield break;
                }
            }
            // Nothing is bought without the money, wherever the player is led to.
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
            var question = new WaitConfirmDialogRoutineResult { OverallPriceRefreshFunc = () => GetTotalPrice(sale.Contexts), PendingPurchase = sale, Thing = FindName(sale.Contexts) };
            yield return WaitConfirmDialog(ConfirmDialogType.SpendPremium, question);
            if (question.Result == DialogButtonResult.Cancel)
            {
                sale.End(PurchaseResult.Cancel);
                yield break;
            }
        }
        _pendingPurchases.Remove(sale);
        PurchaseProgressDialog? wait = SkipsErrorDialog(sale.Contexts) ? null : PurchaseProgressDialog.Begin();
        QuorPurchaseManager.Instance.Purchase(sale.Contexts, result =>
        {
            wait?.End();
            sale.InvokeCallback(result);
        }, sale.Rewards);
    }

    /// <summary>It isn't on sale, or the services have said no: it may be his already.</summary>
    internal static void ShowPurchaseError(QuorPurchaseContext[] contexts)
    {
        if (!SkipsErrorDialog(contexts)) ConfirmDialogManager.TryGetInstance?.QueueDialog(ConfirmDialogNames[ConfirmDialogType.UnknownError], null, false, false, true);
    }

    /// <summary>In a race nothing may wait for a dialog, and whoever skips a mission has just pressed a button in one.</summary>
    private static bool SkipsErrorDialog(QuorPurchaseContext[] contexts) => contexts is [{ IsAutomatic: true } or QuorPurchaseContextMission or { Purchasable: RewindUnitDescription }, ..];

    /// <summary>What costs less than nothing, or no number, is for nobody.</summary>
    private static bool IsForSale(QuorPurchaseContext context) =>
        context.Purchasable is not null && context.Count > 0 && context.GetPrices(disregardPurchaseHistory: false).Values.All(PriceSteps.IsPrice);

    /// <summary>The backend is gone. What was sent already ends by itself.</summary>
    private static void CancelPendingPurchases()
    {
        foreach (PendingPurchase sale in _pendingPurchases.ToArray())
        {
            RoutineManager.Stop(sale.Routine);
            sale.CloseDialog?.Invoke();
            sale.End(PurchaseResult.Cancel);
        }
    }

    /// <summary>A purchase that the player thinks about.</summary>
    internal sealed class PendingPurchase(QuorPurchaseContext[] contexts, Action<PurchaseResult>? result, Action<bool, List<RewardList>?>? rewards)
    {
        public QuorPurchaseContext[] Contexts => contexts;
        public Action<bool, List<RewardList>?>? Rewards => rewards;
        public RoutineEx? Routine { get; set; }

        /// <summary>Takes the question away that the player is asked.</summary>
        public Action? CloseDialog { get; set; }

        public void InvokeCallback(PurchaseResult how) => result.Alive?.Invoke(how);

        /// <summary>Before anything was paid.</summary>
        public void End(PurchaseResult how)
        {
            _pendingPurchases.Remove(this);
            InvokeCallback(how);
            rewards.Alive?.Invoke(false, null);
        }
    }
}

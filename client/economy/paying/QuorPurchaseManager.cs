using Analytics;
using Network;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Network;

namespace Purchase;

/// <summary>Buys items from the services. The wallet pays immediately, and gets a refund if the services refuse the purchase.</summary>
public sealed class QuorPurchaseManager : Singleton<QuorPurchaseManager>
{
    /// <summary>Fraction of the price that is refunded when a job, such as a car repair, is cancelled.</summary>
    public const float REFUND_RATE = 0.5f;

    private Listeners<Action<List<IPurchaseAction>>> _purchaseActionsOccured;
    private int _waitingForCheck;

    /// <summary>The last balances from the services, while there are open purchases.</summary>
    private ConsumablesDictionary? _lastServerWallet;

    /// <summary>Raised with the actions that the game has to perform after a purchase.</summary>
    public event Action<List<IPurchaseAction>> PurchaseActionsOccured
    {
        add => _purchaseActionsOccured.Add(value);
        remove => _purchaseActionsOccured.Remove(value);
    }

    private static IPlayerProfile Player => GameManager.Instance.PlayerProfile!;

    public static bool HasEnoughMoney(ConsumablesDictionary price) => PurchaseHelper.HasEnoughInWallet(Player.WalletProfile, price);

    public static bool HasEnoughMoney(QuorPurchaseContext[] contexts) => HasEnoughMoney(PurchaseHelper.GetTotalPrice(contexts));

    public void Purchase(
        QuorPurchaseContext context,
        Action<PurchaseResult>? resultCallback,
        Action<bool, List<RewardList>?>? rewardsCallback
    ) => Purchase([context], resultCallback, rewardsCallback);

    /// <summary>Buys the items. The purchase succeeds if at least one of the items could be bought.</summary>
    public void Purchase(
        QuorPurchaseContext[] contexts,
        Action<PurchaseResult>? resultCallback,
        Action<bool, List<RewardList>?>? rewardsCallback
    )
    {
        WalletProfile wallet = Player.WalletProfile;
        Bill[] bills = CreateBills(contexts, wallet);
        List<RewardList> rewards = [];
        List<QuorPurchaseContext> bought = [];
        int left = contexts.Length;
        bool isRefused = false;
        foreach (Bill bill in bills)
            Pay(wallet, bill.Price, -1f);
        if (left == 0)
            End();
        foreach (Bill bill in bills)
        {
            RequestPurchase(bill.Context, (isBought, balances, given) =>
            {
                if (isBought)
                    bought.Add(bill.Context);
                else if (wallet.ServerUpdateCount == bill.ServerUpdateCount)
                    Pay(wallet, bill.Price, 1f);
                isRefused |= !isBought && balances is not null;
                rewards.AddRange(given ?? []);
                left--;
                if (left == 0)
                    End();
            });
        }

        void End()
        {
            bool isSuccess = contexts.Length == 0 || bought.Count > 0;
            if (isRefused)
                PurchaseHelper.ShowPurchaseError(contexts);
            else if (!isSuccess)
                RaiseError();
            Utils.InvokeEach(resultCallback.Alive, handler => handler(isSuccess ? PurchaseResult.Success : PurchaseResult.Fail));
            if (rewardsCallback.Alive is { } listener)
                listener(isSuccess, isSuccess ? rewards : null);
            else
                rewards.ForEach(ApplyReward);
            TryCheckWalletConsistency(wallet);
            if (bought.Count > 0)
                PurchaseAnalyticsHelper.SendPurchaseAnalytics([.. bought], SumPrices(bills.Where(bill => bought.Contains(bill.Context))));
            List<IPurchaseAction> actions = bought
                .SelectMany(static context => (context.Purchasable as ItemDescription)?.PurchaseActions ?? [])
                .ToList();
            if (actions.Count > 0)
                _purchaseActionsOccured.Alive?.Invoke(actions);
        }
    }

    /// <summary>Applies a reward that no caller handles. `RewardMessageManager` decides whether a window shows it.</summary>
    private static void ApplyReward(RewardList list)
    {
        list.ApplyRewardsToProfile(Player, silent: false);
        list.AlreadyConsumed = true;
        if (Rewards.RewardMessageManager.TryGetInstance is not { } messages)
            return;
        messages.EnqueueReward(list);
        messages.ShowRewards();
    }

    /// <summary>Completes the purchases of a finished job, such as a car repair. The player has already paid for them.</summary>
    /// <param name="speedupRatio">The fraction of the job's duration that was skipped.</param>
    public void TerminatePurchase(QuorPurchaseContext[] contexts, float speedupRatio, Action<bool, List<RewardList>?>? rewardsCallback) =>
        RequestHelper.Instance.PerformTerminatePurchase(contexts, speedupRatio, Player, (isDone, _, rewards) =>
        {
            if (isDone)
                PurchaseAnalyticsHelper.SendTerminatePurchaseAnalytics(contexts);
            rewardsCallback.Alive?.Invoke(isDone, rewards);
        });

    /// <summary>Refunds half of the price, if the services agree.</summary>
    public void CancelPurchase(QuorPurchaseContext[] contexts)
    {
        WalletProfile wallet = Player.WalletProfile;
        ConsumablesDictionary refund = FindRefund(contexts);
        Pay(wallet, refund, 1f);
        int words = wallet.ServerUpdateCount;
        RequestHelper.Instance.PerformCancelPurchase(contexts, Player, (isDone, _) =>
        {
            if (isDone)
            {
                PurchaseAnalyticsHelper.SendCancelPurchaseAnalytics(contexts, refund);
                return;
            }
            if (wallet.ServerUpdateCount == words)
                Pay(wallet, refund, -1f);
            RaiseError();
        });
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    /// <summary>
    /// Computes the price of each item. Tickets replace missing amounts of other currencies. Each item reduces the balance for the next ones.
    /// </summary>
    private static Bill[] CreateBills(QuorPurchaseContext[] contexts, WalletProfile wallet)
    {
        ConsumablesDictionary left = wallet.ToConsumablesDictionary();
        return Array.ConvertAll(contexts, context =>
        {
            ConsumablesDictionary price = PurchaseHelper.ConvertMissingSoftToPremium(
                currency => left.GetValueOrDefault(currency),
                context.GetPrices(disregardPurchaseHistory: false),
                out bool hasConversion,
                out _
            );
            if (hasConversion)
                context.AddCustomData(new ContextDataAuthorizeConversion());
            var whole = new ConsumablesDictionary();
            foreach ((Consumable currency, float amount) in price)
                whole.BankConsumables(currency, PriceSteps.RoundPrice(amount));
            left -= whole;
            return new Bill(context, whole, wallet.ServerUpdateCount);
        });
    }

    private static ConsumablesDictionary SumPrices(IEnumerable<Bill> bills)
    {
        var sum = new ConsumablesDictionary();
        foreach (Bill bill in bills)
            sum += bill.Price;
        return sum;
    }

    private static void Pay(WalletProfile wallet, ConsumablesDictionary amounts, float sign)
    {
        if (amounts.Count > 0)
            wallet.ApplyAdditiveCurrencies(amounts * sign, CurrencyProvider.Purchase, silent: false);
    }

    private static void RaiseError() =>
        GameManager
            .TryGetInstance?.GetGameContext<IErrorGameContext>()
            ?.RaiseError(NetworkError.NetworkErrorType.PurchaseError, replaceIfAny: false);

    /// <summary>Returns the total refund for the latest purchase of each context.</summary>
    private static ConsumablesDictionary FindRefund(QuorPurchaseContext[] contexts)
    {
        var refund = new ConsumablesDictionary();
        HashSet<QuorPurchasedContextProfile> taken = [];
        foreach (string name in contexts.Select(static context => context.GenerateContext()))
        {
            if (Player.PurchasedContexts.FindLast(bought => bought.Context == name && !taken.Contains(bought)) is not { } record)
            {
                Logger.LogWarning(nameof(QuorPurchaseManager), $"Corresponding profile no found when trying to refund on cancel : {name}");
                continue;
            }
            taken.Add(record);
            foreach ((Consumable currency, float price) in record.Prices)
                refund.BankConsumables(currency, MathF.Ceiling(price * REFUND_RATE));
        }
        return refund;
    }

    private void RequestPurchase(QuorPurchaseContext context, Action<bool, ConsumablesDictionary?, List<RewardList>?> answer)
    {
        _waitingForCheck++;
        RequestHelper.Instance.PerformPurchase([context], Player, (isBought, balances, rewards) =>
        {
            _waitingForCheck--;
            if (isBought && balances is { Count: > 0 })
                _lastServerWallet = balances;
            answer(isBought, balances, rewards);
        });
    }

    /// <summary>Applies the services' balances when no purchase is open.</summary>
    private void TryCheckWalletConsistency(WalletProfile wallet)
    {
        if (_waitingForCheck > 0 || _lastServerWallet is not { } serverWallet)
            return;
        _lastServerWallet = null;
        string differences = string.Concat(
            from balance in wallet.ToConsumablesDictionary()
            let real = serverWallet.GetValueOrDefault(balance.Key)
            where PriceSteps.RoundPrice(balance.Value) != PriceSteps.RoundPrice(real)
            select $"\n- {balance.Key} : Local={PriceSteps.RoundPrice(balance.Value)}¤ / Distant ={real}¤"
        );
        if (differences.Length > 0 && INetworkManager.HasInstance && !INetworkManager.Instance.AllowOfflineMode)
            Logger.LogWarning(nameof(QuorPurchaseManager), $"Inconsistent values between local and distant wallets :{differences}");
        wallet.ApplyServerBalances(serverWallet);
    }

    private sealed record Bill(QuorPurchaseContext Context, ConsumablesDictionary Price, int ServerUpdateCount);
}

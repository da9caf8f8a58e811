using MessageBoard;
using Network;
using Zorvik.Common;
using Zorvik.Common.Player;
using Zorvik.UI;

namespace Purchase;

// Buying something: the wallet is asked, then the player, then the wallet pays, and the services confirm it.
public static partial class PurchaseHelper
{
    private const string AgreeToPay = "PURCHASE_PREMIUMPAYMENT", OutOfPremium = "PURCHASE_OUTOFPREMIUM", OutOfResourcePoints = "PURCHASE_OUTOFRESOURCEPOINTS";

    /// <summary>The player pays, or nothing happens. One purchase is answered once.</summary>
    /// <param name="rewardsCallback">Hears after the other what the services have given, and also when they gave nothing.</param>
    /// <param name="noPremiumConfirmation">He has agreed to the price already.</param>
    public static void SafePurchase(QuorPurchaseContext context, Action<PurchaseResult>? resultCallback = null,
        Action<bool, List<RewardList>?>? rewardsCallback = null, bool noPremiumConfirmation = false) =>
        Purchase(context, (result, rewards) =>
        {
            resultCallback?.Invoke(result);
            rewardsCallback?.Invoke(result == PurchaseResult.Success, rewards);
        }, noPremiumConfirmation);

    private static void Purchase(QuorPurchaseContext context, Action<PurchaseResult, List<RewardList>?> callback, bool noPremiumConfirmation)
    {
        IPlayerProfile? player = GameManager.TryGetInstance?.PlayerProfile;
        ConsumablesDictionary price = context.Purchasable is null or RewindUnitDescription ? [] : context.GetPrices(disregardPurchaseHistory: false);
        if (player is null || context.Purchasable is null || price.Values.Any(float.IsInfinity))
        {
            Logger.LogError(nameof(PurchaseHelper), $"Nobody sells {context.Purchasable?.GetItemId()}");
            callback(PurchaseResult.Fail, null);
        }
        // They have a place of their own in the wallet.
        else if (context.Purchasable is RewindUnitDescription) callback(player.WalletProfile.TryTakeRewinds(context.Count) ? PurchaseResult.Success : PurchaseResult.Cancel, null);
        else if (!HasEnoughInWallet(player.WalletProfile, price))
        {
            ConfirmDialogManager.TryGetInstance?.QueueDialog(price.ContainsKey(Consumable.KivoTicket) ? OutOfPremium : OutOfResourcePoints, null, false, false, true);
            callback(PurchaseResult.Cancel, null);
        }
        else if (noPremiumConfirmation || !price.Values.Any(static amount => Whole(amount) >= 1f)) Pay(context, player, price, callback);
        else Ask(context, answer =>
        {
            if (answer) Pay(context, player, price, callback);
            else callback(PurchaseResult.Cancel, null);
        });
    }

    public static bool HasEnoughInWallet(WalletProfile wallet, ConsumablesDictionary price) =>
        price.All(part => wallet.GetCurrency(part.Key) >= Whole(part.Value));

    private static float Whole(float amount) => MathF.Round(amount, MidpointRounding.ToEven);

    private static void Ask(QuorPurchaseContext context, Action<bool> callback)
    {
        ConfirmDialogData? question = ConfirmDialogManager.TryGetInstance?.QueueDialog(
            AgreeToPay, answer => callback(answer.Result != DialogButtonResult.Cancel), false, false, true);
        if (question is null) callback(false);
        else question.AddReplacementString(DialogTextPart.Buttons, "%%price%%",
            FormatHelper.FormatPrice(context, FormatHelper.ConsumablesSeparator.MinSpace, FormatHelper.ConsumablesFormatting.Default, setFreeTextifEmpty: true));
    }

    /// <summary>What the services refuse is paid back, unless they have told what the player has.</summary>
    private static void Pay(QuorPurchaseContext context, IPlayerProfile player, ConsumablesDictionary price, Action<PurchaseResult, List<RewardList>?> callback)
    {
        WalletProfile wallet = player.WalletProfile;
        (Consumable Currency, float Before, float After)[] parts =
            [.. price.Select(part => (part.Key, wallet.GetCurrency(part.Key), wallet.GetCurrency(part.Key) - Whole(part.Value)))];
        foreach ((Consumable currency, _, float after) in parts) wallet.ApplyCurrency(currency, after, silent: false, raiseEvent: true);
        AsyncOperationWaiting? waiter = AsyncOperationWaitingManager.TryGetInstance?.CreateNewWaiter(IconPosition.Center, useAlpha: true, isModal: true, buttonsToDisable: null);
        RequestHelper.Instance.PerformPurchase([context], player, (isBought, _, rewards) =>
        {
            AsyncOperationWaitingManager.TryGetInstance?.RemoveWaiter(waiter);
            foreach ((Consumable currency, float before, float after) in parts)
                if (!isBought && wallet.GetCurrency(currency) == after) wallet.ApplyCurrency(currency, before, silent: false, raiseEvent: true);
            callback(isBought ? PurchaseResult.Success : PurchaseResult.Fail, rewards);
        });
    }
}

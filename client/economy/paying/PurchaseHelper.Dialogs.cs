using System.Collections;
using MessageBoard;
using Zorvik.Localization;

namespace Purchase;

public enum ConfirmDialogType
{
    ConvertMissingSoftCurrencies = 0,
    SpendPremium = 1,
    FastTrack = 2,
    Cancel = 3,
    OutOfEngineerSingle = 4,
    OutOfEngineerMultiple = 5,
    OutOfPremium = 6,
    JobTargetInUse = 7,
    UnknownError = 8,
    OutOfCurrencies = 9,
    OutOfResourcePoints = 10,
    WaitForServer = 11,
    Succeed = 12,
}

/// <summary>The player's answer to a dialog. Counts as a refusal until the player has answered.</summary>
public class RoutineResult
{
    public DialogButtonResult Result { get; set; } = DialogButtonResult.Cancel;

    /// <summary>The purchase whose end closes the dialog.</summary>
    internal PurchaseHelper.PendingPurchase? PendingPurchase { get; init; }
}

/// <summary>The player's answer to a dialog, together with the data that the dialog displays.</summary>
public sealed class WaitConfirmDialogRoutineResult : RoutineResult
{
    /// <summary>Returns the current price, while the player is deciding.</summary>
    public Func<ConsumablesDictionary>? OverallPriceRefreshFunc { get; init; }
    public ConsumablesDictionary? CurrenciesConverted { get; init; }
    public List<JobsToTerminateInfos>? JobsToEnd { get; init; }
    public bool HasPremium { get; init; }

    /// <summary>The name of the item in the shop; empty if it has none.</summary>
    internal string Thing { get; init; } = "";
}

// The dialogs of a purchase.
public static partial class PurchaseHelper
{
    private const float SecondsPerRefresh = 1f;
    private const string Price = "%%price%%";
    private const string JobName = "%%jobName%%";
    private const string Details = "%%details%%";
    private const string CurrencyType = "%%currencyType%%";
    private const string Thing = "%%thing%%";

    public static readonly IReadOnlyDictionary<ConfirmDialogType, string> ConfirmDialogNames = new Dictionary<ConfirmDialogType, string>
    {
        [ConfirmDialogType.ConvertMissingSoftCurrencies] = "PURCHASE_SOFTCONVERSION",
        [ConfirmDialogType.SpendPremium] = "PURCHASE_PREMIUMPAYMENT",
        [ConfirmDialogType.FastTrack] = "PURCHASE_FASTTRACK",
        [ConfirmDialogType.Cancel] = "PURCHASE_CANCELRECREATIVEJOB",
        [ConfirmDialogType.OutOfEngineerSingle] = "PURCHASE_OUTOFENGI_SINGLE",
        [ConfirmDialogType.OutOfEngineerMultiple] = "PURCHASE_OUTOFENGI_MULTIPLE",
        [ConfirmDialogType.OutOfPremium] = "PURCHASE_OUTOFPREMIUM",
        [ConfirmDialogType.JobTargetInUse] = "PURCHASE_WORKSHOPALREADYINUSE",
        [ConfirmDialogType.UnknownError] = "PURCHASE_UNKNOWNERROR",
        [ConfirmDialogType.OutOfCurrencies] = "PURCHASE_OUTOFCURRENCIES",
        [ConfirmDialogType.OutOfResourcePoints] = "PURCHASE_OUTOFRESOURCEPOINTS",
        [ConfirmDialogType.WaitForServer] = "PURCHASE_WAIT_SERVER",
    };

    public static readonly IReadOnlyDictionary<JobActionWhenEngineerRequired, ConfirmDialogType> ConfirmDialogByAction = new Dictionary<
        JobActionWhenEngineerRequired,
        ConfirmDialogType
    >
    {
        [JobActionWhenEngineerRequired.FastTrack] = ConfirmDialogType.FastTrack,
        [JobActionWhenEngineerRequired.Cancel] = ConfirmDialogType.Cancel,
    };

    /// <summary>Offers to open the shop for a currency that the player lacks.</summary>
    public static void GoToCashShop(Consumable currency, Action<bool>? callback)
    {
        RoutineManager.Start(Go());

        IEnumerator Go()
        {
            var answer = new RoutineResult();
            yield return SuggestCashShop(currency, answer);
            callback.Alive?.Invoke(answer.Result != DialogButtonResult.Cancel);
        }
    }

    public static IEnumerator SuggestCashShop(Consumable currency, RoutineResult result)
    {
        var question = new WaitConfirmDialogRoutineResult { PendingPurchase = result.PendingPurchase };
        yield return WaitConfirmDialog(
            currency == Consumable.ResourcePoint ? ConfirmDialogType.OutOfResourcePoints : ConfirmDialogType.OutOfPremium,
            question
        );
        result.Result = question.Result;
        if (result.Result != DialogButtonResult.Cancel)
            PurchaseFromCashShop(currency);
    }

    public static void PurchaseFromCashShop(Consumable currency) =>
        CashShopManager.TryGetInstance?.DisplayCashShop(
            currency == Consumable.ResourcePoint ? CashShopCategory.ResourcePoint : CashShopCategory.KivoTicket
        );

    /// <summary>Shows a dialog and waits for the answer. The answer is no if the dialog can't be shown.</summary>
    public static IEnumerator WaitConfirmDialog(ConfirmDialogType type, WaitConfirmDialogRoutineResult holder)
    {
        while (GameManager.TryGetInstance is { CurrentGameLoopState: GameManager.GameLoopState.LevelLoading })
            yield return null;
        bool isAnswered = false;
        ConfirmDialogData? dialog = ConfirmDialogManager.TryGetInstance?.QueueDialog(
            ConfirmDialogNames[type],
            answer =>
            {
                holder.Result = answer.Result;
                isAnswered = true;
            },
            removeCloseButton: false,
            removeDefaultButton: false,
            shouldCloseMessageBoardAfterClick: true
        );
        if (dialog is null)
            yield break;
        if (holder.PendingPurchase is { } sale)
            sale.CloseDialog = Discard;
        Fill(dialog, type, holder);

        bool endsByItself = holder.JobsToEnd?.TrueForAll(static job => job.Action != JobActionWhenEngineerRequired.Cancel) == true;
        // An error may replace the dialog before the player has answered. This counts as a refusal.
        for (float wait = 0f; !isAnswered && ConfirmDialogManager.TryGetInstance?.IsQueued(dialog) == true; wait -= Clock.FrameTime)
        {
            if (wait <= 0f && holder.OverallPriceRefreshFunc?.Invoke() is { } price)
            {
                dialog.AddReplacementString(DialogTextPart.Buttons, Price, Format(price, FormatHelper.ConsumablesSeparator.MinSpace));
                wait = SecondsPerRefresh;
                if (endsByItself && price.GetValueOrDefault(PremiumConsumable) == 0f)
                {
                    holder.Result = DialogButtonResult.Confirm;
                    Discard();
                    break;
                }
            }
            yield return null;
        }
        if (holder.PendingPurchase is { } purchase)
            purchase.CloseDialog = null;

        void Discard() => ConfirmDialogManager.TryGetInstance?.DiscardDialog(dialog.Dialog);
    }

    private static void Fill(ConfirmDialogData dialog, ConfirmDialogType type, WaitConfirmDialogRoutineResult holder)
    {
        dialog.AddReplacementString(
            DialogTextPart.Title,
            Thing,
            holder.Thing.Length > 0 ? holder.Thing : new LocalizedString("PURCHASE_TITLE").Text
        );
        switch (type)
        {
            case ConfirmDialogType.ConvertMissingSoftCurrencies when holder.CurrenciesConverted is { } converted:
                dialog.AddReplacementString(DialogTextPart.Body, Price, Format(converted, FormatHelper.ConsumablesSeparator.LargeSpace));
                dialog.AddReplacementString(
                    DialogTextPart.Title,
                    CurrencyType,
                    FormatHelper.FormatPrice(
                        converted,
                        FormatHelper.ConsumablesSeparator.LargeSpace,
                        FormatHelper.ConsumablesFormatting.OnlySymbol,
                        setFreeTextifEmpty: false
                    )
                );
                if (converted.ContainsKey(Consumable.ResourcePoint))
                    dialog.ChangeBodyIcon(BodyIcon.KivoResourcePoints);
                break;
            case ConfirmDialogType.FastTrack when holder.JobsToEnd is [var first, ..]:
                dialog.AddReplacementString(DialogTextPart.Body, JobName, first.Job.GetLocalizedName(Jobs.JobNameFormat.InPhrase));
                break;
            case ConfirmDialogType.OutOfEngineerSingle or ConfirmDialogType.OutOfEngineerMultiple or ConfirmDialogType.JobTargetInUse:
                dialog.AddReplacementString(DialogTextPart.Body, "%%count%%", "1");
                dialog.AddReplacementString(DialogTextPart.Body, Details, Describe(holder));
                break;
        }
    }

    /// <summary>Returns a line for each consequence of agreeing.</summary>
    private static string Describe(WaitConfirmDialogRoutineResult holder)
    {
        List<string> lines = [];
        foreach (JobsToTerminateInfos job in holder.JobsToEnd ?? [])
            lines.Add(Say(ConfirmDialogByAction[job.Action]).Replace(JobName, job.Job.GetLocalizedName(Jobs.JobNameFormat.InPhrase)));
        if (holder.CurrenciesConverted is { Count: > 0 } converted)
        {
            lines.Add(
                Say(ConfirmDialogType.ConvertMissingSoftCurrencies)
                    .Replace(Price, Format(converted, FormatHelper.ConsumablesSeparator.LargeSpace))
            );
        }
        if (holder.HasPremium)
            lines.Add(Say(ConfirmDialogType.SpendPremium));
        return string.Join('\n', lines);

        static string Say(ConfirmDialogType type) => new LocalizedString(ConfirmDialogNames[type]).Text;
    }

    private static string Format(ConsumablesDictionary prices, FormatHelper.ConsumablesSeparator separator) =>
        FormatHelper.FormatPrice(prices, separator, FormatHelper.ConsumablesFormatting.Default, setFreeTextifEmpty: true);
}

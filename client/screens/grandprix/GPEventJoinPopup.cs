/*
 * Shows a grand prix with its first track and lets the player confirm or cancel. ConfirmPrice
 * fills the localized texts and passes them to Show, which stores one callback for each answer.
 * The buttons and OnClosed all end in CloseWith, so at most one of the two callbacks runs each
 * time the popup is shown.
 */
using Purchase;
using SeasonalContent;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>Asks for confirmation before the player pays to join a grand prix.</summary>
public sealed class GPEventJoinPopup : GPEventPopup<GPEventJoinPopup>
{
    private const string JoinTitle = "GP_JOIN_TITLE";
    private const string JoinText = "GP_JOIN_TEXT";
    private const string JoinButton = "GP_JOIN_ANSWER";

    [Authored]
    internal Label _titleText = null!;

    [Authored]
    internal Label _confirmText = null!;

    [Authored]
    internal Label _contentText = null!;

    [Authored]
    internal Label _trackNameText = null!;

    [Authored]
    internal Image _flag = null!;

    [Authored]
    internal TrackPreview _trackPreview = null!;

    private Action? _confirmCallBack;
    private Action? _closeCallBack;

    /// <param name="confirmCallBack">Called if the player confirms. Otherwise closeCallBack is called.</param>
    public void Show(
        GPEventDescription gpEventDescription,
        string titleText,
        string contentText,
        string confirmText,
        Action? confirmCallBack,
        Action? closeCallBack
    )
    {
        _popup.Show();
        _titleText.Text = titleText;
        _contentText.Text = contentText;
        _confirmText.Text = confirmText;
        _trackNameText.Text = gpEventDescription.LocalizedName;
        _confirmCallBack = confirmCallBack;
        _closeCallBack = closeCallBack;
        Catalogs.KivoTrack? track = gpEventDescription.GetFirstTrack(out Catalogs.KivoRace? race);
        if (track is not null)
            UIHelpers.LoadImage(track.FlagSpritePath, _flag, null, GetType(), PriorityLoad.High);
        _trackPreview.Show(track, race);
    }

    /// <summary>Asks the player to confirm the price. If the player confirms but has too few tickets, the shop opens.</summary>
    public void ConfirmPrice(GPEventDescription grandPrix, int price, Action join)
    {
        string cost = $"{price}{FormatHelper.GetConsumableIcon(Consumable.KivoTicket)}";
        Show(
            grandPrix,
            Fill(JoinTitle),
            Fill(JoinText),
            Fill(JoinButton),
            () =>
            {
                // The balance is checked only after confirming. With a price of 10, a balance of 9
                // opens the shop and a balance of 10 joins. If no wallet is available, the
                // condition is false and join is called.
                if (
                    GameManager.TryGetInstance?.PlayerProfile?.WalletProfile is { } wallet
                    && wallet.GetCurrency(Consumable.KivoTicket) < price
                )
                    PurchaseHelper.GoToCashShop(Consumable.KivoTicket, null);
                else
                    join();
            },
            null
        );

        // A placeholder that a text doesn't contain changes nothing, so title, content and button
        // share this function. The remaining time is inserted once and doesn't count down while
        // the popup is open.
        string Fill(string text) =>
            LocalizationTools
                .GetText(text)
                .Replace("%%eventName%%", grandPrix.LocalizedName, StringComparison.Ordinal)
                .Replace("%%price%%", cost, StringComparison.Ordinal)
                .Replace("%%date%%", FormatTimeLeft(grandPrix), StringComparison.Ordinal);
    }

    /// <summary>Returns the remaining time of the grand prix's season.</summary>
    private static string FormatTimeLeft(GPEventDescription grandPrix)
    {
        if (
            GPEventManager.TryGetInstance is { } events
            && events.FindSeason(grandPrix) is { } season
            && events.GetActiveSeasonAgent(season.UniqueID) is { } agent
        )
        {
            // DateTime.MaxValue would give a meaningless countdown of millions of days, so a dash
            // is shown.
            return agent.UtcEnd == DateTime.MaxValue
                ? "-"
                : StringFormattingTools.FormatToLocalizedDayCountdown(agent.UtcEnd - SeasonalManager.GetSeasonalUTCNow());
        }
        // Reached if the manager, the season or its active agent is missing. The popup still
        // opens, with a dash as the time.
        Logger.LogError(nameof(GPEventJoinPopup), "Failed to retrieve event ongoing agent");
        return "-";
    }

    // Bound to the buttons.

    public void ConfirmButton() => CloseWith(_confirmCallBack);

    public void CloseButton() => CloseWith(_closeCallBack);

    protected override void OnClosed()
    {
        // Cleared so that a later grand prix without a track doesn't show this flag.
        _flag.Sprite = null;
        _trackPreview.Clear();
        // Treats closing without a button as a refusal. After a button, the field is already null,
        // so nothing is called twice.
        CloseWith(_closeCallBack);
    }

    /// <summary>
    /// The fields are cleared before Hide, because otherwise OnClosed could still find the close
    /// callback after a confirmation. The callback runs last, so it can show this popup again
    /// without its new callbacks being cleared here.
    /// </summary>
    private void CloseWith(Action? callback)
    {
        _confirmCallBack = null;
        _closeCallBack = null;
        Hide();
        callback.Alive?.Invoke();
    }
}

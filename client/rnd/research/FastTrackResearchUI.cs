/*
 * Runs the popup that offers to end a running research at once for a price in tickets. Init fixes
 * the slot, the page and the price for one opening; OnFastTrack asks the slot to complete, and
 * OnFastTrackValidate receives the answer through the static FastTrackFinishedEvent. OnHidden,
 * called by the popup's hide event and on destruction, drops that subscription and clears _slot,
 * so _slot also tells whether the popup is open.
 */
using Zorvik.Common;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>Offers to finish a running research immediately for tickets.</summary>
public sealed class FastTrackResearchUI : RnDUIComponent
{
    private const string PricePlaceholder = "%%price%%";
    private const string TimePlaceholder = "%%remainingTime%%";

    [Authored]
    internal PopupWidget _root = null!;

    [Authored]
    internal BlueprintPack _pack = null!;

    [Authored]
    internal LocalizedRichText _fastTrackText = null!;

    [Authored]
    internal LocalizedRichText _contentText = null!;

    /// <summary>Shown if the player selected another blueprint, which has to wait for this one.</summary>
    [Authored]
    internal SceneObject _otherResearchText = null!;

    private ResearchSlot? _slot;
    private MainMenuPage? _page;
    /// <summary>
    /// Set once the request is sent. It blocks a second press and keeps OnFrame from closing the
    /// popup if the slot stops researching before the answer arrives.
    /// </summary>
    private bool _isFastTracked;
    /// <summary>
    /// Computed once in Init, so the amount confirmed after success equals the one shown and
    /// reported at opening, although the time left has shrunk since.
    /// </summary>
    private int _fastTrackCost;

    public bool IsShown => _slot is not null;

    private static MainMenuPage? OpenPage => MainMenuNavigator.TryGetInstance?.FocusedButton?.Page;

    /// <param name="isCurrentResearch">Whether the player selected this blueprint.</param>
    public void Init(ResearchSlot slot, bool isCurrentResearch)
    {
        _slot = slot;
        _isFastTracked = false;
        _page = OpenPage;
        _root.Show();
        _otherResearchText.SetActive(!isCurrentResearch);
        _fastTrackCost = RnDHelpers.ComputeFastTrackCost(slot);
        ResearchAnalytics.ReportPurchaseIntent(ResearchSlot.FastTrackProduct, CurrencyType.KivoCredits, _fastTrackCost);
        string price = FormatHelper.FormatPrice(Consumable.KivoTicket, _fastTrackCost, setFreeTextifEmpty: true);
        _fastTrackText.AddReplacementString(PricePlaceholder, price);
        _contentText.AddReplacementString(PricePlaceholder, price);
        _contentText.AddReplacementString(
            TimePlaceholder,
            LocalizationTools.FormatDDHHMMSS(slot.ComputeTimeLeft(), LocalizationTools.TimeSeparator.Space)
        );
        _pack.Show(slot.Rarity, slot.LeagueTier);
    }

    public void Hide() => _root.Hide();

    // Bound to the buttons.

    public void OnFastTrack()
    {
        if (_isFastTracked || _slot is not { } slot)
            return;
        _isFastTracked = true;
        ResearchSlot.FastTrackFinishedEvent += OnFastTrackValidate;
        slot.CompleteResearch(isFastTrack: true);
    }

    public void OnBackButtonClicked() => Hide();

    public void OnFastTrackValidate(bool success, ResearchSlot slot)
    {
        // The event is static and also reports other slots. Their answers must not close this
        // popup.
        if (!ReferenceEquals(slot, _slot))
            return;
        if (success)
            ResearchAnalytics.Confirm(ResearchSlot.FastTrackProduct, CurrencyType.KivoCredits, _fastTrackCost);
        // A failure closes the popup too. The player can open it again, which computes a new
        // price.
        Hide();
    }

    protected override void OnWake() => _root.HidePopupEvent += OnHidden;

    /// <summary>Closes the popup when the player opens another page or the research has ended.</summary>
    protected override void OnFrame()
    {
        if (_slot is not { } slot)
            return;
        bool hasEnded = !_isFastTracked && !slot.IsResearchStarted();
        if (hasEnded || _page != OpenPage)
            Hide();
    }

    protected override void OnDestroy() => OnHidden();

    private void OnHidden()
    {
        // Removing a handler that isn't subscribed does nothing, so this also works if the popup
        // closes without a purchase.
        ResearchSlot.FastTrackFinishedEvent -= OnFastTrackValidate;
        _slot = null;
    }
}

using System.Globalization;
using Purchase;
using SeasonalContent;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.SeasonPass;
using Zorvik.Kivo.UI;
using Zorvik.Localization;
using Zorvik.Network;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>Asks for confirmation before a grand prix is restarted.</summary>
public sealed class GPEventRetryPopup : GPEventPopup<GPEventRetryPopup>
{
    /// <summary>Shows how long the grand prix is open. May contain "%%time%%" for the total hours and "%%left%%" for the remaining time.</summary>
    [Authored]
    internal LocalizedRichText _durationText = null!;

    [Authored]
    internal LocationWidget _locationWidget = null!;

    [Authored]
    internal TrackPreview _trackPreview = null!;

    [Authored]
    internal Button _closeButton = null!;

    [Authored]
    internal Button _acceptButton = null!;

    /// <summary>Contains "%%pass%%". Players who own the season pass see its icon there.</summary>
    [Authored]
    internal LocalizedRichText _localizedAcceptText = null!;

    /// <summary>Shown to players who can still buy the season pass.</summary>
    [Authored]
    internal SceneObject _seasonPassGroup = null!;

    private Action<bool, GPEventProfile?, int>? _closeCallback;
    private GSRetryGPEventRequest? _retryRequest;
    private GPEventSeasonDescription? _seasonDescription;
    private GPEventDescription? _gpEventDescription;

    /// <summary>Price of another attempt. Empty, as it's free.</summary>
    internal ConsumablesDictionary Price { get; } = [];

    /// <param name="callback">
    /// Receives whether the restart succeeded, the player's profile of the grand prix, and the price. Not called if the player doesn't confirm.
    /// </param>
    public void Show(
        GPEventSeasonDescription? seasonDescription,
        GPEventDescription gpEventDescription,
        Action<bool, GPEventProfile?, int>? callback
    )
    {
        _seasonDescription = seasonDescription;
        _gpEventDescription = gpEventDescription;
        _closeCallback = callback;
        _popup.Show();
        KivoTrack? track = gpEventDescription.GetFirstTrack(out KivoRace? race);
        if (track is not null)
            _locationWidget.SetLocationByText(track, gpEventDescription.LocalizedName);
        _trackPreview.Show(track, race);
        SetButtonsInteractable(_retryRequest is null);
        DateTime end = gpEventDescription.GetCatalogUTCdate(SeasonalContentPhase.Ongoing, SeasonalPhaseEvent.End);
        _durationText.SceneObject.SetActive(end < DateTime.MaxValue);
        _durationText.AddReplacementString(
            "%%time%%",
            gpEventDescription.GetDuration(SeasonalContentPhase.Ongoing).TotalHours.ToString("0.#", CultureInfo.CurrentCulture)
        );
        _durationText.AddReplacementString(
            "%%left%%",
            LocalizationTools.FormatDDHHMMSS(end - SeasonalManager.GetSeasonalUTCNow(), LocalizationTools.TimeSeparator.Space)
        );
        bool isPassOwned = seasonDescription is not null && SeasonPassHelper.DoPlayerOwnSeasonPass(seasonDescription.UniqueID);
        _localizedAcceptText.AddReplacementString("%%pass%%", isPassOwned ? $"<size=37>{TextIcon.SEASON_PASS}</size>  " : "");
        _seasonPassGroup.SetActive(!isPassOwned && seasonDescription is not null && SeasonPassHelper.IsEventPassForSale(seasonDescription));
    }

    // Bound to the buttons.

    public void OnCloseButton() => Hide();

    public void OnBuyButton()
    {
        if (_retryRequest is not null || _gpEventDescription is not { } grandPrix)
            return;
        SetButtonsInteractable(false);
        if (!CheckWalletBeforeBuy())
            return;
        _retryRequest = new GSRetryGPEventRequest(_seasonDescription?.UniqueID ?? grandPrix.SeasonUID, grandPrix.UniqueID, OnGPEventRetry);
        GSManager.Instance.AddRequest(_retryRequest);
    }

    public void OnSeasonPassButtonClicked()
    {
        Hide();
        if (_seasonDescription is { } season)
            SeasonPassHelper.OpenShopPopUpForSeasonPass(season.UniqueID);
    }

    protected override void OnClosed() => _trackPreview.Clear();

    /// <summary>Returns false and opens the shop if the player doesn't have enough money.</summary>
    private bool CheckWalletBeforeBuy()
    {
        if (GameManager.TryGetInstance?.PlayerProfile?.WalletProfile is not { } wallet || PurchaseHelper.HasEnoughInWallet(wallet, Price))
            return true;
        Hide();
        PurchaseHelper.GoToCashShop(Consumable.KivoTicket, OnGoToCashShopCallback);
        return false;
    }

    /// <summary>Reopens the popup if nothing was bought.</summary>
    private void OnGoToCashShopCallback(bool success)
    {
        if (!success && this != null && _gpEventDescription is { } grandPrix)
            Show(_seasonDescription, grandPrix, _closeCallback);
    }

    private void OnGPEventRetry(bool result, GPEventProfile? gpEventProfile)
    {
        _retryRequest = null;
        if (this == null)
            return;
        SetButtonsInteractable(true);
        Hide();
        _closeCallback.Alive?.Invoke(result, gpEventProfile, 0);
    }

    private void SetButtonsInteractable(bool isAllowed) => _closeButton.Interactable = _acceptButton.Interactable = isAllowed;
}

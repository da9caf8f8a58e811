/*
 * Puts up the question before a driven grand prix starts again, sends the request and hands the
 * answer to whoever opened the popup. Show keeps the season, the grand prix and the callback and
 * fills the widgets; OnBuyButton builds a request from them, and OnGPEventRetry hides the popup
 * and calls the callback. The held request ties these steps together: while it is there, the close
 * and accept buttons are locked.
 */
using System.Globalization;
using SeasonalContent;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.SeasonPass;
using Zorvik.Kivo.UI;
using Zorvik.Network;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>Asks before a grand prix that has been driven begins anew. It costs nothing.</summary>
public sealed class GPEventRetryPopup : GPEventPopup<GPEventRetryPopup>
{
    /// <summary>How long the grand prix is open, with "%%time%%" in hours. Some never end.</summary>
    [Authored] internal LocalizedRichText _durationText = null!;
    [Authored] internal LocationWidget _locationWidget = null!;
    [Authored] internal TrackPreview _trackPreview = null!;
    [Authored] internal Button _closeButton = null!, _acceptButton = null!;

    /// <summary>For who could still buy the season's pass.</summary>
    [Authored] internal SceneObject _seasonPassGroup = null!;

    private Action<bool, GPEventProfile?, int>? _closeCallback;
    /// <summary>
    /// Held from the click until the answer. It stops a second request, and Show reads it so that a
    /// popup opened again meanwhile keeps its buttons locked.
    /// </summary>
    private GSRetryGPEventRequest? _retryRequest;
    private GPEventSeasonDescription? _seasonDescription;
    private GPEventDescription? _gpEventDescription;

    /// <param name="callback">Hears of the answer of the services, and what it has cost. Who closes the popup asks them nothing.</param>
    public void Show(GPEventSeasonDescription? seasonDescription, GPEventDescription gpEventDescription, Action<bool, GPEventProfile?, int>? callback)
    {
        (_seasonDescription, _gpEventDescription, _closeCallback) = (seasonDescription, gpEventDescription, callback);
        _popup.Show();
        KivoTrack? track = gpEventDescription.GetFirstTrack(out KivoRace? race);
        if (track is not null) _locationWidget.SetLocationByText(track, gpEventDescription.LocalizedName);
        _trackPreview.Show(track, race);
        AllowAnswer(_retryRequest is null);
        // DateTime.MaxValue as the end means that there is none, and then the text is hidden.
        _durationText.SceneObject.SetActive(gpEventDescription.GetCatalogUTCdate(SeasonalContentPhase.Ongoing, SeasonalPhaseEvent.End) < DateTime.MaxValue);
        // At most one decimal: 36 hours give "36", an hour and a half "1.5" or "1,5" by the
        // culture.
        _durationText.AddReplacementString("%%time%%", gpEventDescription.GetDuration(SeasonalContentPhase.Ongoing).TotalHours.ToString("0.#", CultureInfo.CurrentCulture));
        // The null check comes first because both questions to the helper need a season.
        _seasonPassGroup.SetActive(seasonDescription is not null && SeasonPassHelper.IsEventPassForSale(seasonDescription) && !SeasonPassHelper.DoPlayerOwnSeasonPass(seasonDescription.UniqueID));
    }

    // Bound to the buttons.

    public void OnCloseButton() => Hide();

    public void OnBuyButton()
    {
        if (_retryRequest is not null || _gpEventDescription is not { } grandPrix) return;
        AllowAnswer(false);
        // Show accepts a null season, so the grand prix's own season id stands in for it.
        _retryRequest = new GSRetryGPEventRequest(_seasonDescription?.UniqueID ?? grandPrix.SeasonUID, grandPrix.UniqueID, OnGPEventRetry);
        GSManager.Instance.AddRequest(_retryRequest);
    }

    public void OnSeasonPassButtonClicked()
    {
        Hide();
        if (_seasonDescription is { } season) SeasonPassHelper.OpenShopPopUpForSeasonPass(season.UniqueID);
    }

    protected override void OnClosed() => _trackPreview.Clear();

    private void OnGPEventRetry(bool result, GPEventProfile? gpEventProfile)
    {
        _retryRequest = null;
        // The popup may be destroyed while the request is under way; then neither its widgets nor
        // the callback are touched.
        if (this == null) return;
        AllowAnswer(true);
        Hide();
        // A refusal comes this way too, with result false. The cost is passed as 0 in either case.
        _closeCallback.Alive?.Invoke(result, gpEventProfile, 0);
    }

    private void AllowAnswer(bool isAllowed) => _closeButton.Interactable = _acceptButton.Interactable = isAllowed;
}

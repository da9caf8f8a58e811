/*
 * Requests the player's profiles for a season, asks for a season tier update if there are any, and
 * then replaces itself with the season's panel. Open starts the first request; its answer leads to
 * the tier update, straight to the season, or home on failure. Each running request is held in a
 * field, and its callback compares itself with that field, so clearing the fields in Close drops
 * late answers.
 */
using SeasonalContent;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Network;

namespace Zorvik.Kivo.Event.UI;

/// <summary>Shown while the player's progress in a season is being requested. Then opens the season.</summary>
public sealed class GPEventUIGetProfilesSubPanel : IGPEventUISubPanel
{
    [Authored]
    internal SceneObject _loadingPreventer = null!;

    [Authored]
    internal GPEventSeasonTierChangePopup _gpEventSeasonTierChangePopup = null!;

    // The current requests. Responses to earlier requests are ignored.
    private GSGetGPEventProfilesRequest? _getProfilesRequest;
    private GSUpdateSeasonTierRequest? _updateSeasonTierRequest;
    /// <summary>
    /// Stays -1 when the agent has no content description; the request is still sent with that
    /// value.
    /// </summary>
    private int _seasonUID = -1;

    public override void Open(EventMainMenu menu, KivoEventAgent? agent)
    {
        base.Open(menu, agent);
        ShowMenuWidgets(showNavigator: false, showHeader: true, showResearchSlots: false);
        _seasonUID = agent?.ContentDescription?.UniqueID ?? -1;
        LaunchGetProfilesRequest(_seasonUID);
    }

    public override void Close()
    {
        base.Close();
        // The panel can be closed in the middle of a request, whose answer is then ignored, so the
        // loading object has to be hidden here.
        _loadingPreventer.SetActive(false);
        _getProfilesRequest = null;
        _updateSeasonTierRequest = null;
    }

    private void LaunchGetProfilesRequest(int seasonUID)
    {
        _loadingPreventer.SetActive(true);
        if (_getProfilesRequest is not null)
            return;
        GSGetGPEventProfilesRequest? request = null;
        request = new GSGetGPEventProfilesRequest(seasonUID, (success, profiles) =>
        {
            if (ReferenceEquals(request, _getProfilesRequest))
                OnGetProfiles(success, profiles);
        });
        // Stored before the request is added, so that the callback's check already matches however
        // soon the answer comes.
        _getProfilesRequest = request;
        GSManager.Instance.AddRequest(request);
    }

    private void OnGetProfiles(bool result, IReadOnlyList<ISeasonalContentProfile>? profiles)
    {
        _loadingPreventer.SetActive(false);
        // Cleared so that a later launch isn't stopped by the check for a running request.
        _getProfilesRequest = null;
        if (!result)
            GoHome();
        else if (profiles is { Count: > 0 })
            LaunchUpdateSeasonTierRequest(_seasonUID);
        else
            OpenSeason();
    }

    private void LaunchUpdateSeasonTierRequest(int seasonUID)
    {
        _loadingPreventer.SetActive(true);
        if (_updateSeasonTierRequest is not null)
            return;
        GSUpdateSeasonTierRequest? request = null;
        request = new GSUpdateSeasonTierRequest(seasonUID, (success, season, oldTier) =>
        {
            if (ReferenceEquals(request, _updateSeasonTierRequest))
                OnUpdateSeasonTier(success, season, oldTier);
        });
        _updateSeasonTierRequest = request;
        GSManager.Instance.AddRequest(request);
    }

    private void OnUpdateSeasonTier(bool result, GPEventSeasonProfile? seasonProfile, int oldTier)
    {
        _updateSeasonTierRequest = null;
        if (!result)
        {
            GoHome();
            return;
        }
        OpenSeason();
        // With an old tier of 2, a new tier of 3 or 1 brings up the popup, while 2 or a negative
        // tier doesn't. It comes after OpenSeason, which swaps the panels.
        if (seasonProfile is { RewardTier: >= 0 } && seasonProfile.RewardTier != oldTier)
            _gpEventSeasonTierChangePopup.TryShow(GPEventManager.FindSeason(seasonProfile.DescriptionUID), seasonProfile);
    }

    private void OpenSeason()
    {
        if (GPEventMainMenuPanel is not { } page)
            return;
        // This panel must go first: once the season's panel is open, the top one would no longer
        // be this one.
        page.CloseTopSubPanel();
        page.OpenSeasonSubPanel();
        // Select a control, because there was none to select during the request.
        page.ParentMenu?.RefreshSelection();
    }
}

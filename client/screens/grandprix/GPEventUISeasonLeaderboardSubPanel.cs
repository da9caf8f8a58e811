/*
 * Shows a season's ranking in one shared list, filled either with the players around the local
 * player or with the best of a chosen tier. Open prepares the header and the tabs, then starts
 * with the player's own rank. Each view has its own request field, and switching views clears the
 * other one, so a late answer can't overwrite the list now on screen. Picking a tab sends a new
 * request through OnTabChangedEvent.
 */
using Zorvik.Kivo.Leaderboards;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Network;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>The leaderboards of a season. Shows either the players ranked around the local player or the best players of a tier.</summary>
public sealed class GPEventUISeasonLeaderboardSubPanel : IGPEventUISubPanel
{
    private const int None = -1;

    [Authored]
    internal KivoUIGPSeasonLeaderboard _leaderboardUI = null!;

    [Authored]
    internal GPEventTierInfos? _nextTier;

    [Authored]
    internal GPEventTierInfos? _currentTier;

    [Authored]
    internal GPEventTierInfos? _previousTier;

    [Authored]
    internal RankTabWidget _rankTabWidget = null!;

    // The title and the back button use the text colour of the season.
    [Authored]
    internal Label _titleText = null!;

    [Authored]
    internal Image? _backButtonImage;

    [Authored]
    internal Image _titleImage = null!;

    [Authored]
    internal Image _headerBackgroundImage = null!;

    [Authored]
    internal GPEventLeaderboardSelect _leaderboardMyRankSelect = null!;

    [Authored]
    internal GPEventLeaderboardSelect _leaderboardTopRankSelect = null!;

    // The current requests. Responses to earlier requests are ignored.
    private GSGetSeasonRankRequest? _leaderboardMyRankRequest;
    private GSGetSeasonLeaderboardRequest? _leaderboardTopRanksRequest;

    /// <summary>The season that the tabs were created for.</summary>
    private int _tabsOfSeason = None;

    /// <summary>
    /// Null if the open event isn't a season. The methods that need a season then return early.
    /// </summary>
    private GPEventSeasonDescription? Season => CurEventAgent?.ContentDescription as GPEventSeasonDescription;

    public override void Open(EventMainMenu menu, KivoEventAgent? agent)
    {
        base.Open(menu, agent);
        ShowMenuWidgets(showNavigator: false, showHeader: false, showResearchSlots: false);
        if (Season is not { } season)
            return;
        _titleText.Text = season.LocalizedName;
        _titleText.Color = season.UiTextColor;
        if (_backButtonImage != null)
            _backButtonImage.Color = season.UiTextColor;
        ShowPictures(season);
        // The tabs survive closing the panel and are built again just when another season is
        // opened. The starting value None makes the first opening build them.
        if (season.UniqueID != _tabsOfSeason)
        {
            _tabsOfSeason = season.UniqueID;
            _rankTabWidget.ShowTiers(season.GPEventRewardsWithCondition, OnTabChangedEvent);
        }
        OnPushButtonMyRank();
    }

    public override void Close()
    {
        base.Close();
        _leaderboardMyRankRequest = null;
        _leaderboardTopRanksRequest = null;
    }

    // Bound to the buttons.

    public void OnPushButtonBack() => OnBackButtonClicked();

    /// <summary>
    /// Cancels the tier view before loading, because both views write to the same list.
    /// </summary>
    public void OnPushButtonMyRank()
    {
        Select(isMyRank: true);
        ClearTopRanks();
        InitMyRank();
    }

    public void OnPushButtonTopRanks()
    {
        Select(isMyRank: false);
        ClearMyRank();
        _rankTabWidget.SceneObject.SetActive(true);
        // The selection must not be silent: this method sends no request itself and relies on
        // OnTabChangedEvent to load the first tier.
        _rankTabWidget.SelectRank(0, silentSelect: false);
    }

    private void Select(bool isMyRank)
    {
        _leaderboardMyRankSelect.SetSelected(isMyRank);
        _leaderboardTopRankSelect.SetSelected(!isMyRank);
    }

    private void ShowPictures(GPEventSeasonDescription season)
    {
        // The visibility set here is also the test below for whether there is a picture to load,
        // so these two lines have to come first.
        _titleImage.SceneObject.SetActive(season.UiSpriteTitlePath.Length > 0);
        _headerBackgroundImage.SceneObject.SetActive(season.UiSpriteBackgroundPath.Length > 0);
        if (GPEventManager.TryGetInstance?.SeasonUIResourcesManager is not { } pictures)
            return;
        if (_titleImage.SceneObject.ActiveSelf)
            pictures.SetSeasonTitleSprite(season, _titleImage);
        if (_headerBackgroundImage.SceneObject.ActiveSelf)
            pictures.SetSeasonBackgroundSprite(season, _headerBackgroundImage);
    }

    private void InitMyRank()
    {
        // Hides the tiers of an earlier answer, which would otherwise stand beside an empty list
        // while the new one loads.
        GPEventTierInfos.HideAll(_previousTier, _currentTier, _nextTier);
        if (Season is not { } season)
            return;
        ShowLoading();
        GSGetSeasonRankRequest? request = null;
        request = new GSGetSeasonRankRequest(season.UniqueID, (_, board) =>
        {
            if (!ReferenceEquals(request, _leaderboardMyRankRequest))
                return;
            _leaderboardMyRankRequest = null;
            // The success flag is ignored; the list judges the board itself. The tiers around the
            // player are shown if it reports true, which is taken to mean that the board isn't
            // null.
            if (_leaderboardUI.LoadLeaderboardFinished(season, board))
                GPEventTierInfos.ShowAround(season, board!, _previousTier, _currentTier, _nextTier);
        });
        _leaderboardMyRankRequest = request;
        GSManager.Instance.AddRequest(request);
    }

    private void ClearMyRank()
    {
        _leaderboardMyRankRequest = null;
        GPEventTierInfos.HideAll(_previousTier, _currentTier, _nextTier);
    }

    /// <summary>
    /// Forgetting the request makes its answer fail the check in the callback. The tabs are
    /// unselected too, so that the next visit starts with a fresh selection.
    /// </summary>
    private void ClearTopRanks()
    {
        _leaderboardTopRanksRequest = null;
        _rankTabWidget.SceneObject.SetActive(false);
        _rankTabWidget.Unselect();
    }

    private void OnTabChangedEvent(int itemId)
    {
        // A negative id stands for no tab, so there is nothing to load.
        if (itemId < 0 || Season is not { } season)
            return;
        ShowLoading();
        GSGetSeasonLeaderboardRequest? request = null;
        request = new GSGetSeasonLeaderboardRequest(season.UniqueID, itemId, (_, board) =>
        {
            if (!ReferenceEquals(request, _leaderboardTopRanksRequest))
                return;
            _leaderboardTopRanksRequest = null;
            _leaderboardUI.LoadLeaderboardFinished(season, board);
        });
        // Replaces the request of the previous tab. If the player picks tab 0 and quickly tab 2,
        // the answer for 0 no longer matches and just 2 fills the list.
        _leaderboardTopRanksRequest = request;
        GSManager.Instance.AddRequest(request);
    }

    /// <summary>
    /// Empties the list before a request, so rows of the previous view or tier aren't taken for the
    /// new ones.
    /// </summary>
    private void ShowLoading()
    {
        _leaderboardUI.ResetLeaderboard();
        _leaderboardUI.InitializeLeaderboard();
    }
}

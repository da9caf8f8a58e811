/*
 * Opens the elite season's boards and loads them tier by tier on demand. OpenLeaderboard calls
 * Initialize, which builds the tabs, the board cache and the subscriptions, and then selects a
 * panel. Panel and tab events end in SelectItem, which shows a cached board or requests it through
 * GetLeaderboard. Responses fill the cache, and ShowTier passes a board to the list. The cache
 * dictionary also identifies the current opening: it's replaced by Initialize and dropped by
 * Close, so late responses can be recognized.
 */
using System.Globalization;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tools;
using Zorvik.Localization;
using Zorvik.Network;
using Zorvik.UI;

namespace Zorvik.Kivo.Elite.UI;

/// <summary>The leaderboards of the current elite season, one for each tier. Elite players also see the players ranked around them.</summary>
public sealed class EliteLeagueLeaderboardPopup : PopupWidget
{
    /// <summary>Selects the players ranked around the local player instead of a tier.</summary>
    private const int AroundPlayer = -1;

    [Authored]
    internal EliteLeagueLeaderboard? _eliteLeagueLeaderboard;

    [Authored]
    internal TabPanelController _tabs = null!;

    [Authored]
    internal EliteLeagueStandingsPanel _standingsPanel = null!;

    /// <summary>Only active if the player is in the elite league.</summary>
    [Authored]
    internal SceneObject _myRankTab = null!;

    [Authored]
    internal EliteLeagueMyRankPanel _myRankPanel = null!;

    [Authored]
    internal Button _closeButton = null!;

    [Authored]
    internal Label _popupTitle = null!;

    /// <summary>Contains "%%leagueTier%%".</summary>
    [Authored]
    internal LocalizedString _eliteTitlePattern = new();

    /// <summary>Contains "%%leagueSeasonName%%".</summary>
    [Authored]
    internal LocalizedString _leaderboardPopupTitle = new();

    /// <summary>Boards by tier. null for a tier without players.</summary>
    private Dictionary<int, KivoLeaderboardElite?>? _leaderboardByTier;

    /// <summary>Tiers whose request is still pending.</summary>
    private readonly HashSet<int> _pendingTiers = [];
    /// <summary>
    /// The latest selection, whether or not its board has arrived. Responses are compared with it
    /// to decide what to display.
    /// </summary>
    private int _rankToShow = AroundPlayer;
    private Listeners<Action> _onClose;

    public event Action OnClose
    {
        add => _onClose.Add(value);
        remove => _onClose.Remove(value);
    }

    private static KivoPlayerRanking? Ranking => KivoPlayerProfile.Current?.Ranking;
    private RankTabWidget Tiers => _standingsPanel.RankTabWidget;

    public void OpenLeaderboard()
    {
        Show();
        if (!Initialize(out KivoLeagueCatalog? leagues))
            return;
        // Without a ranking the player counts as not elite and starts on the standings.
        bool isElite = Ranking is { } ranking && ranking.LeagueTier == leagues!.Configuration?.EliteLeagueIndex;
        _myRankTab.SetActive(isElite);
        // Selecting the panel can already run its handler through OnPanelDisplayed, and the direct
        // call below runs it again. _pendingTiers keeps this from sending a second request for the
        // same tier.
        _tabs.SelectPanel(isElite ? _myRankPanel.SceneObject : _standingsPanel.SceneObject);
        // Selecting a panel that is already open raises no event.
        if (isElite)
            OnMyRankDisplayed();
        else
            OnStandingsDisplayed();
        RefreshSelection();
    }

    // Bound to the buttons.
    public void Close()
    {
        Hide();
        // With the cache gone, a response that is still on its way no longer matches and is
        // ignored.
        _leaderboardByTier = null;
        _pendingTiers.Clear();
        Unsubscribe();
        // Listeners run last, when the popup is hidden and its state cleared, so they can open it
        // again.
        _onClose.Alive?.Invoke();
    }

    public override void OnBack() => Close();

    public void SelectItem(int leagueTier)
    {
        if (_leaderboardByTier is null)
        {
            Logger.LogWarning(nameof(EliteLeagueLeaderboardPopup), "Rewards By Id is not initialized abort");
            return;
        }
        // Must be set before GetLeaderboard, because without a backend that method reports the
        // failure at once and compares the tier with this field.
        _rankToShow = leagueTier;
        // A key with a null board counts as loaded, so an empty tier isn't requested again. A
        // failed request leaves no key, so the next selection tries once more.
        if (_leaderboardByTier.ContainsKey(leagueTier))
            ShowTier(leagueTier);
        else
            GetLeaderboard(leagueTier);
    }

    public void GetLeaderboard(int leagueTier)
    {
        if (_eliteLeagueLeaderboard != null)
        {
            // Done even if the request is already pending, because the list may have shown another
            // tier in the meantime.
            _eliteLeagueLeaderboard.SceneObject.SetActive(true);
            _eliteLeagueLeaderboard.InitializeLeaderboard();
        }
        // Add returns false for a tier that is already waiting. Selecting tiers 2, 3 and 2 again
        // before any response sends two requests, not three.
        if (!_pendingTiers.Add(leagueTier))
            return;
        if (GSManager.TryGetInstance is not { } backend)
        {
            // Takes the same path as a failed request, which also removes the tier from
            // _pendingTiers so that it can be selected again.
            OnGSGetEliteLeaderboard(leagueTier, result: false, null);
            return;
        }
        // Remembers which opening the request belongs to. Comparing references is enough, because
        // Initialize creates a new dictionary each time.
        Dictionary<int, KivoLeaderboardElite?>? opening = _leaderboardByTier;
        // AroundPlayer is sent as tier 1, since Math.Max(-1, 1) is 1. The callback still uses -1,
        // so the request is completed under the key that was selected.
        backend.AddRequest(
            new GSGetEliteLeaderboardRequest(
                KivoEliteLeaguesTools.GetSeasonPartitionCode(),
                (success, boards) =>
                {
                    // The popup may have been closed and reopened in the meantime.
                    if (this != null && opening is not null && ReferenceEquals(opening, _leaderboardByTier))
                        OnGSGetEliteLeaderboard(leagueTier, success, boards);
                },
                Math.Max(leagueTier, 1)
            )
        );
    }

    public void ShowTier(int leagueTier)
    {
        if (_eliteLeagueLeaderboard == null)
        {
            Logger.LogWarning(nameof(EliteLeagueLeaderboardPopup), "Leader-board is null, Abort initialization");
            return;
        }
        _eliteLeagueLeaderboard.ResetLeaderboard();
        // An empty tier passes null to the list, which has been reset first so that no rows of the
        // previous tier remain.
        _eliteLeagueLeaderboard.LoadLeaderboardFinished(_leaderboardByTier?.GetValueOrDefault(leagueTier));
        // If the player has a row, the list is centred on it already.
        if (leagueTier == AroundPlayer && _eliteLeagueLeaderboard.PlayerIndex < 0)
            _eliteLeagueLeaderboard.ScrollToMid();
    }

    protected override void OnDestroy()
    {
        _leaderboardByTier = null;
        _onClose = default;
        base.OnDestroy();
    }

    /// <summary>
    /// Returns true only with a catalog that has a description, which is why the caller may use
    /// leagues without a null check. On false, the cache and the subscriptions aren't renewed.
    /// </summary>
    private bool Initialize(out KivoLeagueCatalog? leagues)
    {
        Tiers.ClearItems();
        // Removed first so that opening the popup repeatedly doesn't bind Close more than once.
        // It's bound before the catalog check, so the popup can be closed even if that check
        // fails.
        _closeButton.Clicked.RemoveListener(Close);
        _closeButton.Clicked.AddListener(Close);
        _popupTitle.Text = _leaderboardPopupTitle.Text.Replace("%%leagueSeasonName%%", TextIcon.KIVOMR_ESPORT);
        leagues = DatabaseManager.TryGetInstance?.GetCatalog<KivoLeagueCatalog>();
        if (leagues?.Description is not { } description)
        {
            Logger.LogError(nameof(EliteLeagueLeaderboardPopup), "Unable to get league catalog");
            return false;
        }
        // The count includes index 0, which gets no tab: a count of 4 gives the tabs 1, 2 and 3.
        for (int tier = 1; tier < description.GetEliteLeaguesCount(); tier++)
        {
            string name = _eliteTitlePattern.Text.Replace("%%leagueTier%%", tier.ToString(CultureInfo.InvariantCulture));
            Tiers.AddItem(
                tier,
                $"{KivoEliteLeaguesTools.GetEliteIcon(tier, isTinted: false)} {name}",
                KivoConstants.UNKNOWN_QUALITY_COLOR,
                selected: false
            );
        }
        _leaderboardByTier = [];
        // Responses to an earlier opening are ignored and so never remove their tier. Left in the
        // set, such a tier could not be requested again.
        _pendingTiers.Clear();
        _myRankPanel.TierInfoWidget.HideAllTiers();
        // Prevents double subscriptions if the popup is opened again without being closed. The
        // handlers are added after the cache exists, because they lead to SelectItem, which needs
        // it.
        Unsubscribe();
        _myRankPanel.OnPanelDisplayed += OnMyRankDisplayed;
        _standingsPanel.OnPanelDisplayed += OnStandingsDisplayed;
        Tiers.TabChangedEvent += OnRankTabChanged;
        return true;
    }

    /// <summary>
    /// Has to mirror the subscriptions made in Initialize. A handler added only there would survive
    /// Close.
    /// </summary>
    private void Unsubscribe()
    {
        _myRankPanel.OnPanelDisplayed -= OnMyRankDisplayed;
        _standingsPanel.OnPanelDisplayed -= OnStandingsDisplayed;
        Tiers.TabChangedEvent -= OnRankTabChanged;
    }

    private void OnMyRankDisplayed()
    {
        // Without this, the standings couldn't select the first tier again.
        Tiers.Unselect();
        SelectItem(AroundPlayer);
        _myRankPanel.TierInfoWidget.InitializeTierInfo(Ranking?.CupsPoints ?? 0);
    }

    /// <summary>
    /// The selection isn't silent, so it raises TabChangedEvent, and OnRankTabChanged then loads
    /// tier 1.
    /// </summary>
    private void OnStandingsDisplayed() => Tiers.SelectRankId(1, silentSelect: false);

    private void OnRankTabChanged(int rankIndex)
    {
        // Values below 1 are not tiers. Passed on, -1 would select the list around the player.
        if (rankIndex >= 1)
            SelectItem(rankIndex);
    }

    /// <summary>
    /// A successful result needs _leaderboardByTier, which the request's callback has checked. The
    /// failure branch doesn't touch it.
    /// </summary>
    private void OnGSGetEliteLeaderboard(int tier, bool result, List<KivoLeaderboardElite>? listEliteLeaderboards)
    {
        _pendingTiers.Remove(tier);
        if (!result)
        {
            Logger.LogWarning(nameof(EliteLeagueLeaderboardPopup), "Something went wrong during the fetch of Elite leader-boards, Abort!");
            // Selecting the tier again repeats the request.
            if (tier == _rankToShow && _eliteLeagueLeaderboard != null)
                _eliteLeagueLeaderboard.ShowFailure();
            return;
        }
        // A response can bring boards of several tiers. Each is stored under its own tier, which
        // saves later requests.
        foreach (KivoLeaderboardElite board in listEliteLeaderboards ?? [])
            _leaderboardByTier![board.Tier] = board;
        // Marks the requested tier as loaded but empty if the response had no board for it. A
        // board stored by the loop is kept.
        _leaderboardByTier!.TryAdd(tier, null);
        // The player may have moved on: if tier 2 arrives while tier 3 is selected and not cached,
        // tier 2 is only stored. A list that is already loaded isn't filled again.
        if (_leaderboardByTier.ContainsKey(_rankToShow) && _eliteLeagueLeaderboard is not { IsLeaderboardLoaded: true })
            ShowTier(_rankToShow);
    }
}

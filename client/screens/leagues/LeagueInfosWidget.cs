/*
 * Runs the league panel: builds the league path, opens and closes the panel over the home page,
 * and keeps the cups on it current. The path is built by one shared iterator, which Prepare
 * advances a step per frame and Show completes at once if the player is faster. Show hides parts
 * of the menu, Hide brings them back, and both Hide and HideSilent go through Close. The elite
 * popups take the panel's place and reopen it through ShowAgain when they close. Handlers added in
 * OnFirstFrame are removed in OnDestroy, those added to the menu by Show in Close.
 */
using System.Collections;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.Elite.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.Tools;
using Zorvik.Kivo.Tutorial;
using Zorvik.Localization;
using MenuMode = Zorvik.Common.MainMenu.MainMenu;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Shows the leagues with their rewards, the player's progress and the rewards to collect. Opened above the home page.</summary>
public sealed partial class LeagueInfosWidget : Component, IBackButtonUser
{
    /// <summary>Animation speed when the cups change. The animation takes two seconds.</summary>
    private const float RunSpeed = 0.5f;

    [Authored]
    internal SceneObject _panel = null!;

    [Authored]
    internal LeaguePath _leaguePath = null!;

    [Authored]
    internal Button _eliteLeaderboardButton = null!;

    // Lower numbers are better.
    [Authored]
    internal int _startingLeague = 8;

    [Authored]
    internal int _maxLeague = 1;

    /// <summary>
    /// Owned by this widget, which deletes the rewards in OnDestroy.
    /// </summary>
    private Dictionary<int, LeagueInfosRewards> _rewards = [];
    /// <summary>
    /// Kept after it has finished, so that the path isn't built twice; a finished iterator simply
    /// has no more steps.
    /// </summary>
    private IEnumerator? _buildRoutine;
    private LeaguePathAssetLoader? _assetLoader;
    /// <summary>
    /// The ranking whose event was subscribed to. Ranking may return another object later, and the
    /// handler has to be removed from this one.
    /// </summary>
    private KivoPlayerRanking? _observedRanking;

    public bool IsShown => _panel != null && _panel.ActiveSelf;
    /// <summary>
    /// League 0 is the elite league. Without a profile the result is false.
    /// </summary>
    public bool IsPlayerInEliteLeague => Ranking is { LeagueTier: 0 };

    private static KivoPlayerRanking? Ranking => KivoPlayerProfile.Current?.Ranking;
    private static UIMainMenu? Menu => MenuMode.Current?.UIMainMenu;

    /// <summary>Whether the player is still in the tutorial's league or the next one, and has never seen this panel.</summary>
    private static bool IsNewToLeagues =>
        Ranking is { LeagueTier: >= KivoConstants.TUTORIAL_LEAGUE - 1 } && TutorialManager.TryGetInstance?.ShouldExplainLeague() == true;
    private static KivoLeagueCatalog? Leagues => DatabaseManager.TryGetInstance?.GetCatalog<KivoLeagueCatalog>();

    /// <param name="lockBackButton">Whether to leave out the back button, because the tutorial closes the panel itself.</param>
    public void Show(bool lockBackButton)
    {
        if (!_leaguePath.Initialized)
            BuildLeaguePath();
        if (_assetLoader is { } pictures)
            pictures.IsHeld = false;
        // Has to be worked out before the panel is activated, because IsShown is true from then
        // on. When the tutorial opens the panel, it runs the presentation itself.
        bool isNews = !lockBackButton && !IsShown && IsNewToLeagues;
        // The player has opened the panel, so it needn't open by itself any more.
        _opensWhenReady = false;
        _leaguePath.Translate();
        // Showing an open panel again only refreshes it; the back button is registered just when
        // it opens.
        if (!IsShown)
        {
            _panel.SetActive(true);
            if (!lockBackButton)
                BackButton.TryGetInstance?.RegisterUser(this);
        }
        // RefreshCups does nothing while the panel is closed, so it has to come after the
        // activation.
        RefreshCups();
        UpdateEliteTimer();
        if (isNews)
        {
            TutorialManager.Instance.StartExplainLeague();
            FocusEliteLeague();
            PlayLeaguePresentation(null);
        }
        _leaguePath.FillWindow();
        // Selecting the current page again would trigger the action of its button.
        if (MainMenuNavigator.TryGetInstance is { } pages)
        {
            // The page is swapped before OnFocusChanged is attached, since that handler closes the
            // panel and would react to this very change.
            if (pages.FocusedButton?.Page != MainMenuPage.Duel)
                pages.SwapNavigatorFocus(MainMenuPage.Duel);
            pages.ChangeFocusEvent += OnFocusChanged;
        }
        if (Menu is not { } menu)
            return;
        menu.HideCurrentPanel();
        menu.HideNavigator();
        menu.HideResearchSlots();
        menu.ShowHeader();
        menu.OnCameraModalOpened();
        if (menu.Header?.PlayerPanel is { } player)
            player.ShowPopupEvent += Hide;
        menu.RefreshSelection();
    }

    public void Hide()
    {
        // If the panel wasn't open, the menu is left as it is, so a second call does no harm to
        // what is shown now.
        if (!Close() || Menu is not { } menu)
            return;
        menu.ShowCurrentPanel();
        menu.ShowDefaultWidgets();
        menu.OnCameraModalClosed();
        menu.RefreshSelection();
    }

    /// <summary>Closes the panel without showing the home page again. Used when another page is selected.</summary>
    public void HideSilent() => Close();

    // Bound to the league display in the menu's header.
    public void UpdateEliteAndShow()
    {
        UpdateEliteTimer();
        Show(lockBackButton: false);
    }

    public void OnShowInfosClicked() => UpdateEliteTimer();

    public void OnHideInfosClicked() => _eliteLeagueInfoContainer.SetActive(false);

    public void OnBackButtonClicked() => Hide();

    public void OnEliteRewardClick(int tier)
    {
        if (EliteLeaguePopups.TryGetInstance?.RewardPopup is not { } popup)
            return;
        // ShowAgain removes this handler again, so one click brings the panel back once.
        popup.OnClose += ShowAgain;
        popup.OpenRewardDetailsPanel(tier, tierIndex: -1);
        Hide();
    }

    /// <summary>Hides the leagues while the leaderboard is open.</summary>
    public void OnEliteLeaderboardButtonClicked()
    {
        if (EliteLeaguePopups.TryGetInstance?.LeaderboardPopup is not { } popup)
            return;
        // Removing the handler first keeps it attached only once, even if the button is clicked
        // repeatedly.
        popup.OnClose -= ShowAgain;
        popup.OnClose += ShowAgain;
        Hide();
        popup.OpenLeaderboard();
    }

    public void OpenRewardDetailsPanelByLeagueIndex(int leagueIndex) =>
        EliteLeaguePopups.TryGetInstance?.RewardPopup.OpenRewardDetailsPanelByLeagueIndex(leagueIndex);

    public void ShowLeagueProgressionPanel() => RefreshCups();

    /// <summary>
    /// The argument isn't used, because RefreshCups reads the cups from the current ranking.
    /// </summary>
    public void UpdateProgression(int cupPoints) => RefreshCups();

    /// <summary>Shows new players the path up to the best league.</summary>
    public void ShowLeagueProgressionPanelTuto()
    {
        if (!_leaguePath.Initialized)
            BuildLeaguePath();
        // The focus can only be set on a built path, and it is set before the panel becomes
        // visible. Since the back button is locked, Show doesn't start the presentation on its
        // own.
        FocusEliteLeague();
        Show(lockBackButton: true);
    }

    /// <summary>
    /// The presentation moves the path away from the player's position, so the real cups are
    /// restored before the caller is told that it is over.
    /// </summary>
    public void PlayLeaguePresentation(Action? onLeaguePresentationComplete) =>
        _leaguePath.PlayLeaguePresentation(() =>
        {
            RefreshCups();
            onLeaguePresentationComplete?.Invoke();
        });

    /// <summary>
    /// Sets the bar to the old count at once, so that the next RefreshCups animates from there to
    /// the new one. The new count is only logged.
    /// </summary>
    public void PreUpdateProgression(int currentCupPoints, int nextCupPoints)
    {
        Logger.Log(nameof(LeagueInfosWidget), $"Notify that cup points will change from {currentCupPoints} to {nextCupPoints}");
        _leaguePath.SetCupValueInstant(currentCupPoints);
    }

    /// <summary>Builds the path and fills the part that is visible first.</summary>
    internal IEnumerator Prepare()
    {
        // The iterator may already be in use or finished. The loop also ends when Show has
        // completed the path between two frames.
        _buildRoutine ??= BuildRoutine();
        while (!_leaguePath.Initialized && _buildRoutine.MoveNext())
            yield return null;
        // Fills around the player's cups, one step per frame, and stops as soon as the panel is
        // open, because Show fills the visible window itself.
        while (!IsShown && _leaguePath.FillNextAt(Ranking?.CupsPoints ?? 0))
            yield return null;
        MainMenuPanel.ActivateBriefly(_panel);
    }

    /// <summary>
    /// The segment's name in capitals completes the key: a segment called Abc gives
    /// COMMON_GAME_MODE_ABC. The invariant culture keeps the key the same in each system language;
    /// Turkish, for example, capitalizes i differently.
    /// </summary>
    public static string GetSegmentName(SegmentType segment) =>
        new LocalizedString($"COMMON_GAME_MODE_{segment.ToString().ToUpperInvariant()}").Text;

    public static string GetCategoryLocalized(PartCategory category) => RnDHelpers.GetCategoryLocalization(category);

    internal SceneObject? GetFirstSelectable() => _leaguePath.FindFirstSelectable();

    protected override void OnWake()
    {
        _panel.SetActive(false);
        _currentSeasonPartitionCode = Tools.KivoEliteLeaguesTools.GetSeasonPartitionCode();
    }

    protected override void OnFirstFrame()
    {
        UpdateHighestLeagues();
        _eliteLeaderboardButton.Clicked.RemoveAllListeners();
        _eliteLeaderboardButton.Clicked.AddListener(OnEliteLeaderboardButtonClicked);
        if (KivoPlayerInfoManager.TryGetInstance is { } news)
        {
            news.LeagueChangedEvent += OnNotifyLeagueChanged;
            news.EliteLeagueChangedEvent += OnNotifyEliteLeagueChanged;
        }
        if (SharingAccountManager.TryGetInstance is { } accounts)
            accounts.AccountChangedTrigger += OnAccountChanged;
        // Remembered even if null; in that case there is no subscription, and OnDestroy has none
        // to remove.
        _observedRanking = Ranking;
        if (_observedRanking is { } ranking)
            ranking.CupsPointsChanged += UpdateProgression;
    }

    protected override void OnDestroy()
    {
        if (KivoPlayerInfoManager.TryGetInstance is { } news)
        {
            news.LeagueChangedEvent -= OnNotifyLeagueChanged;
            news.EliteLeagueChangedEvent -= OnNotifyEliteLeagueChanged;
        }
        if (SharingAccountManager.TryGetInstance is { } accounts)
            accounts.AccountChangedTrigger -= OnAccountChanged;
        if (_observedRanking is { } ranking)
            ranking.CupsPointsChanged -= UpdateProgression;
        // The popups may outlive the widget and would otherwise still call ShowAgain on it.
        UnsubscribeFromPopups();
        BackButton.TryGetInstance?.UnregisterUser(this);
        _windowClosedEvent = default;
        foreach (LeagueInfosRewards rewards in _rewards.Values)
            rewards.Delete();
        _rewards.Clear();
    }

    /// <summary>Builds the parts of the path that haven't been prepared yet.</summary>
    private void BuildLeaguePath()
    {
        // Continues where Prepare stopped. The steps yield only null, so they can run in a row
        // without a frame between them.
        _buildRoutine ??= BuildRoutine();
        while (_buildRoutine.MoveNext()) { }
    }

    /// <summary>
    /// The order is fixed: the rewards are the input for the path's data, and the pieces are built
    /// from that data. Each yield is a point where Prepare lets a frame pass.
    /// </summary>
    private IEnumerator BuildRoutine()
    {
        _rewards = LeagueInfosRewards.BuildAll(_startingLeague, _maxLeague);
        yield return null;
        _assetLoader = SceneObject.AddComponent<LeaguePathAssetLoader>();
        // On hold from the start, so that preparing the path in the background differs from
        // showing it; Show releases the loader.
        _assetLoader.IsHeld = true;
        _leaguePath.InitializeData(new LeaguePathDataBuilder().CreateLeaguePathData(_rewards), _assetLoader, ConsumeReward);
        yield return null;
        IEnumerator pieces = _leaguePath.BuildRoutine();
        // Advanced by hand, so that one step of this iterator is one piece, whether Prepare or
        // BuildLeaguePath drives it.
        while (pieces.MoveNext())
            yield return null;
    }

    /// <summary>
    /// The presentation spans from the player's cups to the minimum of the elite league. A missing
    /// ranking or catalog counts as 0 cups.
    /// </summary>
    private void FocusEliteLeague() =>
        _leaguePath.SetFocusCupPresentation(
            Ranking?.CupsPoints ?? 0,
            Leagues?.Description?.GetEliteLeague(1, clampEliteLeagueIndex: true)?.MinCupsPoints ?? 0
        );

    /// <summary>Shows the player's current cups on the league path. The path can only colour its markers while the panel is open.</summary>
    private void RefreshCups()
    {
        if (!IsShown || !_leaguePath.Initialized || Ranking is not { } ranking)
            return;
        // The animation is started only if the path is really visible, including its parents. The
        // best value and the collected rewards are set in either case.
        if (_leaguePath.SceneObject.ActiveInHierarchy)
            _leaguePath.SetCupValue(ranking.CupsPoints, RunSpeed);
        _leaguePath.SetHighestCupValue(ranking.MaxCupsPoints, ranking.LeagueProgressionRewardsConsumed);
    }

    private void OnFocusChanged(MainMenuNavigatorButton? button) => HideSilent();

    private void ShowAgain()
    {
        // Both popups are released first, so that a popup opened later from somewhere else doesn't
        // bring the leagues back when it closes.
        UnsubscribeFromPopups();
        Show(lockBackButton: false);
    }

    private void UnsubscribeFromPopups()
    {
        if (EliteLeaguePopups.TryGetInstance is not { } popups)
            return;
        if (popups.RewardPopup != null)
            popups.RewardPopup.OnClose -= ShowAgain;
        if (popups.LeaderboardPopup != null)
            popups.LeaderboardPopup.OnClose -= ShowAgain;
    }

    /// <summary>Closes the panel and returns whether it was open.</summary>
    private bool Close()
    {
        // The handlers go before the test, so they are removed even if the panel is already
        // closed. Removing one that isn't attached has no effect.
        if (MainMenuNavigator.TryGetInstance is { } pages)
            pages.ChangeFocusEvent -= OnFocusChanged;
        if (Menu?.Header?.PlayerPanel is { } player)
            player.ShowPopupEvent -= Hide;
        if (!IsShown)
            return false;
        _panel.SetActive(false);
        BackButton.TryGetInstance?.UnregisterUser(this);
        // Raised after the deactivation, so that listeners already find IsShown false.
        _windowClosedEvent.Alive?.Invoke(this);
        return true;
    }
}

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

/// <summary>The leagues: what each one brings, how far the player is, and what waits to be collected. It lies over the home page.</summary>
public sealed partial class LeagueInfosWidget : Component, IBackButtonUser
{
    /// <summary>Speed of a run to new cups: it takes two seconds.</summary>
    private const float RunSpeed = 0.5f;

    [Authored] internal SceneObject _panel = null!;
    [Authored] internal LeaguePath _leaguePath = null!;
    [Authored] internal Button _eliteLeaderboardButton = null!;

    /// <summary>Smaller ones are better.</summary>
    [Authored] internal int _startingLeague = 8, _maxLeague = 1;

    private Dictionary<int, LeagueInfosRewards> _rewards = [];
    private IEnumerator? _buildRoutine;
    private LeaguePathAssetLoader? _assetLoader;
    private KivoPlayerRanking? _observedRanking;

    public bool IsShown => _panel != null && _panel.ActiveSelf;
    public bool IsPlayerInEliteLeague => Ranking is { LeagueTier: 0 };

    private static KivoPlayerRanking? Ranking => KivoPlayerProfile.Current?.Ranking;
    private static UIMainMenu? Menu => MenuMode.Current?.UIMainMenu;

    /// <summary>He has never seen them, and isn't far from where everybody begins.</summary>
    private static bool IsNewToLeagues => Ranking is { LeagueTier: >= KivoConstants.TUTORIAL_LEAGUE - 1 } && TutorialManager.TryGetInstance?.ShouldExplainLeague() == true;
    private static KivoLeagueCatalog? Leagues => DatabaseManager.TryGetInstance?.GetCatalog<KivoLeagueCatalog>();

    /// <param name="lockBackButton">A lesson leads back by itself.</param>
    public void Show(bool lockBackButton)
    {
        if (!_leaguePath.Initialized) BuildLeaguePath();
        if (_assetLoader is { } pictures) pictures.IsHeld = false;
        bool isNews = !lockBackButton && !IsShown && IsNewToLeagues;
        // Whoever opens them himself has seen what they had to tell.
        _opensWhenReady = false;
        _leaguePath.Translate();
        if (!IsShown)
        {
            _panel.SetActive(true);
            if (!lockBackButton) BackButton.TryGetInstance?.RegisterUser(this);
        }
        RefreshCups();
        UpdateEliteTimer();
        if (isNews)
        {
            TutorialManager.Instance.StartExplainLeague();
            FocusHighestLeague();
            PlayLeaguePresentation(null);
        }
        _leaguePath.FillWindow();
        // A page that is open already would do what its button does.
        if (MainMenuNavigator.TryGetInstance is { } pages)
        {
            if (pages.FocusedButton?.Page != MainMenuPage.Duel) pages.SwapNavigatorFocus(MainMenuPage.Duel);
            pages.ChangeFocusEvent += OnFocusChanged;
        }
        if (Menu is not { } menu) return;
        menu.HideCurrentPanel();
        menu.HideNavigator();
        menu.HideResearchSlots();
        menu.ShowHeader();
        menu.OnCameraModalOpened();
        if (menu.Header?.PlayerPanel is { } player) player.ShowPopupEvent += Hide;
        menu.RefreshSelection();
    }

    public void Hide()
    {
        if (!Close() || Menu is not { } menu) return;
        menu.ShowCurrentPanel();
        menu.ShowDefaultWidgets();
        menu.OnCameraModalClosed();
        menu.RefreshSelection();
    }

    /// <summary>Another page takes over.</summary>
    public void HideSilent() => Close();

    // Bound to the header's league.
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
        if (EliteLeaguePopups.TryGetInstance?.RewardPopup is not { } popup) return;
        popup.OnClose += ShowAgain;
        popup.OpenRewardDetailsPanel(tier, tierIndex: -1);
        Hide();
    }

    /// <summary>The leagues make room for the standings, and come back after them.</summary>
    public void OnEliteLeaderboardButtonClicked()
    {
        if (EliteLeaguePopups.TryGetInstance?.LeaderboardPopup is not { } popup) return;
        popup.OnClose -= ShowAgain;
        popup.OnClose += ShowAgain;
        Hide();
        popup.OpenLeaderboard();
    }

    public void OpenRewardDetailsPanelByLeagueIndex(int leagueIndex) => EliteLeaguePopups.TryGetInstance?.RewardPopup.OpenRewardDetailsPanelByLeagueIndex(leagueIndex);

    public void ShowLeagueProgressionPanel() => RefreshCups();
    public void UpdateProgression(int cupPoints) => RefreshCups();

    /// <summary>Newcomers are shown how far it is to the best league.</summary>
    public void ShowLeagueProgressionPanelTuto()
    {
        if (!_leaguePath.Initialized) BuildLeaguePath();
        FocusHighestLeague();
        Show(lockBackButton: true);
    }

    public void PlayLeaguePresentation(Action? onLeaguePresentationComplete) => _leaguePath.PlayLeaguePresentation(() =>
    {
        RefreshCups();
        onLeaguePresentationComplete?.Invoke();
    });

    public void PreUpdateProgression(int currentCupPoints, int nextCupPoints)
    {
        Logger.Log(nameof(LeagueInfosWidget), $"Notify that cup points will change from {currentCupPoints} to {nextCupPoints}");
        _leaguePath.SetCupValueInstant(currentCupPoints);
    }

    /// <summary>The way, and what the player will see of it first.</summary>
    internal IEnumerator Prepare()
    {
        for (_buildRoutine ??= BuildRoutine(); !_leaguePath.Initialized && _buildRoutine.MoveNext();) yield return null;
        while (!IsShown && _leaguePath.FillNextAt(Ranking?.CupsPoints ?? 0)) yield return null;
        MainMenuPanel.ActivateBriefly(_panel);
    }

    public static string GetSegmentName(SegmentType segment) => new LocalizedString($"COMMON_GAME_MODE_{segment.ToString().ToUpperInvariant()}").Text;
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
        if (SharingAccountManager.TryGetInstance is { } accounts) accounts.AccountChangedTrigger += OnAccountChanged;
        _observedRanking = Ranking;
        if (_observedRanking is { } ranking) ranking.CupsPointsChanged += UpdateProgression;
    }

    protected override void OnDestroy()
    {
        if (KivoPlayerInfoManager.TryGetInstance is { } news)
        {
            news.LeagueChangedEvent -= OnNotifyLeagueChanged;
            news.EliteLeagueChangedEvent -= OnNotifyEliteLeagueChanged;
        }
        if (SharingAccountManager.TryGetInstance is { } accounts) accounts.AccountChangedTrigger -= OnAccountChanged;
        if (_observedRanking is { } ranking) ranking.CupsPointsChanged -= UpdateProgression;
        UnsubscribeFromPopups();
        BackButton.TryGetInstance?.UnregisterUser(this);
        _windowClosedEvent = default;
        foreach (LeagueInfosRewards rewards in _rewards.Values) rewards.Delete();
        _rewards.Clear();
    }

    /// <summary>As far as nobody did before he wants to see it: it has hundreds of parts, and the menu is made anew after each race.</summary>
    private void BuildLeaguePath()
    {
        _buildRoutine ??= BuildRoutine();
        while (_buildRoutine.MoveNext())
        {
        }
    }

    private IEnumerator BuildRoutine()
    {
        _rewards = LeagueInfosRewards.BuildAll(_startingLeague, _maxLeague);
        yield return null;
        _assetLoader = SceneObject.AddComponent<LeaguePathAssetLoader>();
        _assetLoader.IsHeld = true;
        _leaguePath.InitializeData(new LeaguePathDataBuilder().CreateLeaguePathData(_rewards), _assetLoader, ConsumeReward);
        yield return null;
        for (IEnumerator pieces = _leaguePath.BuildRoutine(); pieces.MoveNext();) yield return null;
    }

    private void FocusHighestLeague() =>
        _leaguePath.SetFocusCupPresentation(Ranking?.CupsPoints ?? 0, Leagues?.Description?.GetEliteLeague(1, clampEliteLeagueIndex: true)?.MinCupsPoints ?? 0);

    /// <summary>What changes while nobody looks is shown when the leagues open: markers only take colour in sight.</summary>
    private void RefreshCups()
    {
        if (!IsShown || !_leaguePath.Initialized || Ranking is not { } ranking) return;
        if (_leaguePath.SceneObject.ActiveInHierarchy) _leaguePath.SetCupValue(ranking.CupsPoints, RunSpeed);
        _leaguePath.SetHighestCupValue(ranking.MaxCupsPoints, ranking.LeagueProgressionRewardsConsumed);
    }

    private void OnFocusChanged(MainMenuNavigatorButton? button) => HideSilent();

    private void ShowAgain()
    {
        UnsubscribeFromPopups();
        Show(lockBackButton: false);
    }

    private void UnsubscribeFromPopups()
    {
        if (EliteLeaguePopups.TryGetInstance is not { } popups) return;
        if (popups.RewardPopup != null) popups.RewardPopup.OnClose -= ShowAgain;
        if (popups.LeaderboardPopup != null) popups.LeaderboardPopup.OnClose -= ShowAgain;
    }

    /// <summary>Answers whether it was open.</summary>
    private bool Close()
    {
        if (MainMenuNavigator.TryGetInstance is { } pages) pages.ChangeFocusEvent -= OnFocusChanged;
        if (Menu?.Header?.PlayerPanel is { } player) player.ShowPopupEvent -= Hide;
        if (!IsShown) return false;
        _panel.SetActive(false);
        BackButton.TryGetInstance?.UnregisterUser(this);
        _windowClosedEvent.Alive?.Invoke(this);
        return true;
    }
}

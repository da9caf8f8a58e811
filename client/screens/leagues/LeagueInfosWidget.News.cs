/*
 * Decides when the league panel opens by itself and keeps the elite season's countdown current. A
 * league change or a new season only sets _opensWhenReady; OnFrame waits until the home page is
 * visible and then puts the panel in the window queue, which calls IModalWindow.Show. If the
 * player has left the home page by then, the flag is set again and the wait starts over. The best
 * leagues are kept both in fields and in the device's stored preferences, and a lower number is a
 * better league.
 */
using Network;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tools;
using Zorvik.Savegame;
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

// Opens the panel automatically when the player has reached a new best league or a new elite season has begun.
public sealed partial class LeagueInfosWidget : IModalWindow
{
    public const string LEAGUE_INFOS_HIGHEST_LEAGUE = "LeagueInfos_HighestLeague";
    public const string LEAGUE_INFOS_HIGHEST_ELITE_LEAGUE = "LeagueInfos_HighestEliteLeague";

    /// <summary>Active while the player is in the elite league.</summary>
    [Authored]
    internal SceneObject _eliteLeagueInfoContainer = null!;

    [Authored]
    internal Label _eliteLeagueSeasonTitle = null!;

    /// <summary>Contains "%%time%%".</summary>
    [Authored]
    internal LocalizedRichText _eliteLeagueResetTimer = null!;

    [Authored]
    internal float _eliteLeagueTimerUpdateDelaySeconds = 1f;

    [Authored]
    internal float _eliteLeagueTimerHoursBeforeAlertColor = 72f;

    [Authored]
    internal Color _eliteLeagueTimerColorStandard = Color.Black;

    [Authored]
    internal Color _eliteLeagueTimerColorAlert = Color.Red;

    private int _highestLeagueReached;
    private int _highestEliteLeagueReached = 5;
    /// <summary>
    /// Whether the container was visible in the previous frame, so that OnFrame can notice the
    /// moment it appears.
    /// </summary>
    private bool _eliteLeagueInfoContainerPreviousActiveInHierarchy;
    /// <summary>
    /// A request to open the panel that waits for the home page. Show clears it, however the panel
    /// was opened.
    /// </summary>
    private bool _opensWhenReady;
    private float _eliteLeagueUpdateTimer;
    /// <summary>
    /// The season last seen. OnWake sets it, so that starting the game doesn't count as a change of
    /// season.
    /// </summary>
    private string _currentSeasonPartitionCode = "";
    private Listeners<Action<IModalWindow>> _windowClosedEvent;

    public event Action<IModalWindow> WindowClosedEvent
    {
        add => _windowClosedEvent.Add(value);
        remove => _windowClosedEvent.Remove(value);
    }

    ModalWindowOrder IModalWindow.Order => ModalWindowOrder.League;

    /// <summary>Whether the home page is open without the settings.</summary>
    private static bool IsAtHome =>
        Menu is { CurrentPanel: { SceneObject.ActiveInHierarchy: true } panel } menu
        && ReferenceEquals(panel, menu.InitialPanel)
        && menu.MenuOptionPanel?.SettingsMenuPanel is not { SceneObject.ActiveInHierarchy: true };

    private bool HasEliteNews => IsPlayerInEliteLeague || Ranking is { PendingEliteSeasonRewards.Count: > 0 };

    /// <summary>Adds the panel to the queue one frame late, so that it opens after the popup about the league change.</summary>
    public void Enqueue() => ModalWindowQueue.Instance.Enqueue(this, 1);

    void IModalWindow.Show()
    {
        if (IsAtHome)
        {
            Show(lockBackButton: false);
            return;
        }
        // Nothing was opened, yet the window is reported as closed, because its turn in the queue
        // is over. OnFrame adds it again once the home page is back.
        _opensWhenReady = !IsShown;
        _windowClosedEvent.Alive?.Invoke(this);
    }

    protected override void OnFrame()
    {
        if (_opensWhenReady && IsAtHome)
        {
            _opensWhenReady = false;
            Enqueue();
        }
        _eliteLeagueUpdateTimer += Clock.UnscaledFrameTime;
        bool isSeen = _eliteLeagueInfoContainer.ActiveInHierarchy;
        bool hasAppeared = isSeen && !_eliteLeagueInfoContainerPreviousActiveInHierarchy;
        _eliteLeagueInfoContainerPreviousActiveInHierarchy = isSeen;
        // The work below runs once per delay, by default each second of unscaled time, and also in
        // the frame in which the container appears, so that it doesn't show an old countdown
        // first.
        if (!hasAppeared && _eliteLeagueUpdateTimer < _eliteLeagueTimerUpdateDelaySeconds)
            return;
        _eliteLeagueUpdateTimer = 0f;
        if (IsPlayerInEliteLeague && IsShown)
            UpdateEliteTimer();
        // Players who have left the elite league may still get a reward for the season.
        if (IsPlayerInEliteLeague || Ranking?.HighestLeagueReached < _maxLeague)
            FollowSeason();
    }

    private void FollowSeason()
    {
        string code = KivoEliteLeaguesTools.GetSeasonPartitionCode();
        if (code == _currentSeasonPartitionCode)
            return;
        // With no earlier season to compare, the code is only remembered.
        if (_currentSeasonPartitionCode.Length > 0)
        {
            FetchPlayer(success =>
            {
                // The refresh comes first; the line after it reads the new ranking through
                // HasEliteNews. The reply may arrive when the widget no longer exists, hence the
                // test of this.
                OnPlayerProfileUpdated(success);
                _opensWhenReady = success && this != null && !IsShown && HasEliteNews;
            });
        }
        // Stored without waiting for the reply, so that the next update doesn't start a second
        // fetch for the same season.
        _currentSeasonPartitionCode = code;
    }

    private void UpdateEliteTimer()
    {
        _eliteLeagueInfoContainer.SetActive(IsPlayerInEliteLeague);
        if (!IsPlayerInEliteLeague)
            return;
        TimeSpan left = KivoEliteLeaguesTools.GetSeasonRemainingTime();
        _eliteLeagueSeasonTitle.Text = KivoEliteLeaguesTools.GetLocalizedSeasonMonthTitle(' ');
        _eliteLeagueResetTimer.AddReplacementString("%%time%%", StringFormattingTools.WriteLocalizedDayCountdown(left, forceFull: true));
        // The limit itself counts as alert: with 72 hours, a remaining time of exactly 72 hours is
        // shown in the alert colour and 73 hours in the standard one.
        _eliteLeagueResetTimer.Label!.Color =
            left.TotalHours <= _eliteLeagueTimerHoursBeforeAlertColor ? _eliteLeagueTimerColorAlert : _eliteLeagueTimerColorStandard;
    }

    /// <summary>Updates the player's best leagues, which are stored on this device.</summary>
    private void UpdateHighestLeagues()
    {
        if (Ranking is not { } ranking)
            return;
        // The order matters, because the condition for the elite league reads the
        // _highestLeagueReached settled here. With a starting league of 8, a stored 5 is replaced
        // by an actual 3, while a stored 8 stays 8.
        _highestLeagueReached = Settle(LEAGUE_INFOS_HIGHEST_LEAGUE, ranking.HighestLeagueReached, stored => stored < _startingLeague);
        _highestEliteLeagueReached = Settle(LEAGUE_INFOS_HIGHEST_ELITE_LEAGUE, ranking.HighestEliteLeagueReached, _ =>
            _highestLeagueReached < _maxLeague
        );

        static int Settle(string key, int actual, Func<int, bool> follows)
        {
            // A stored value wins if it equals the actual one or if follows rejects it. Otherwise,
            // and also when nothing is stored, the actual value is saved and returned.
            if (StoredPrefsHelper.TryGetInt(key, out int stored) && (stored == actual || !follows(stored)))
                return stored;
            StoredPrefsHelper.SetInt(key, actual);
            return actual;
        }
    }

    /// <summary>Deletes the stored league, because it belongs to the previous account.</summary>
    private static void OnAccountChanged() => StoredPrefsHelper.DeleteKey(LEAGUE_INFOS_HIGHEST_LEAGUE);

    private void OnNotifyLeagueChanged(int previousLeague, int nextLeague, bool newHighestLeague)
    {
        // Only a new best league better than the starting league opens the panel: with a starting
        // league of 8, reaching 7 does and reaching 8 doesn't.
        if (!newHighestLeague || nextLeague >= _startingLeague || Ranking is not { } ranking)
            return;
        _highestLeagueReached = ranking.HighestLeagueReached;
        StoredPrefsHelper.SetInt(LEAGUE_INFOS_HIGHEST_LEAGUE, _highestLeagueReached);
        OpenWithProgress(ranking);
    }

    private void OnNotifyEliteLeagueChanged(int previousLeague, int nextLeague, bool newHighestLeague)
    {
        if (!newHighestLeague || Ranking is not { } ranking)
            return;
        _highestEliteLeagueReached = nextLeague;
        StoredPrefsHelper.SetInt(LEAGUE_INFOS_HIGHEST_ELITE_LEAGUE, nextLeague);
        OpenWithProgress(ranking);
    }

    /// <summary>Opens the panel once the home page is shown. The bar starts at the cups that the player had before the last duel.</summary>
    private void OpenWithProgress(KivoPlayerRanking ranking)
    {
        // With 1030 cups after a gain of 30, the bar is set to 1000, and RefreshCups then runs it
        // up to 1030 when the panel opens. A loss or a draw without cups leaves the bar alone.
        if (ranking.LatestDuelDeltaCupsPoints > 0)
            _leaguePath.SetCupValueInstant(Math.Max(ranking.CupsPoints - ranking.LatestDuelDeltaCupsPoints, 0));
        _opensWhenReady = !IsShown;
    }

    private static void FetchPlayer(Action<bool> callback)
    {
        // Without a backend or a profile, the callback isn't called and only the error is logged.
        if (RequestHelper.Instance is { } backend && KivoPlayerProfile.Current is { } player)
            backend.PerformUpdatePlayerProfile(player, callback);
        else
            Logger.LogError(nameof(LeagueInfosWidget), "Cannot fetch player profile as request helper or game manager have no instance");
    }

    private void OnPlayerProfileUpdated(bool success)
    {
        // The request may outlast the widget.
        if (this == null)
            return;
        if (!success)
        {
            Logger.LogError(nameof(LeagueInfosWidget), "Cannot update duel / elite rewards button as player profile fetch failed");
            return;
        }
        RefreshCups();
        UpdateEliteTimer();
        if (Menu is not { } menu)
            return;
        menu.Header?.UpdateHeader();
        // The home page may have a season reward to offer now.
        if (!IsShown && IsAtHome)
            menu.InitialPanel.InitializePanel(menu);
    }
}

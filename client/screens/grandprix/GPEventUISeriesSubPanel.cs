/*
 * Shows one grand prix, which has to be set with Choose before Open is called. Open draws the
 * whole panel, and Refresh later redraws only the sessions, the tier and the objective. The season
 * and the player's profile aren't stored but looked up in the event manager on each access, so a
 * redraw uses what the manager holds at that time. Joining and restarting go through the season
 * panel of the menu page, which sends the request or shows the popup and opens the grand prix
 * afterwards.
 */
using SeasonalContent;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>A grand prix: its track, its sessions with the player's results, the current objective and the rewards.</summary>
public sealed class GPEventUISeriesSubPanel : IGPEventUISubPanel
{
    /// <summary>
    /// Static, so the listeners are shared by all instances of the panel and outlive each of them.
    /// </summary>
    private static Listeners<Action> _openSeriesPanelEvent;

    // Header of the season.
    [Authored]
    internal Image _headerBackgroundImage = null!;

    [Authored]
    internal Image _headerTitleImage = null!;

    [Authored]
    internal Label _seasonName = null!;

    [Authored]
    internal MainMenuUITrackData _trackData = null!;

    [Authored]
    internal Label _gpTitleText = null!;

    [Authored]
    internal TrackPreview _gpBackgroundImage = null!;

    // Qualifying, and the two sessions of the race.
    [Authored]
    internal GPEventSerieItemPanel _qualifSerie = null!;

    [Authored]
    internal GPEventSerieItemPanel _raceStartSerie = null!;

    [Authored]
    internal GPEventSerieItemPanel _raceEndSerie = null!;

    [Authored]
    internal Button _resetGPButton = null!;

    [Authored]
    internal Button _rewardsButton = null!;

    [Authored]
    internal GPEventSerieObjectiveUI _objective = null!;

    [Authored]
    internal GPEventScoreTierUI _scoreTier = null!;

    /// <summary>The rewards of the grand prix. Pressing one of them opens the reward panel.</summary>
    [Authored]
    internal GPEventRewardFrieze _rewardFrieze = null!;

    [Authored]
    internal GPEventRewardPopup _rewardPopup = null!;

    private GPEventDescription? _grandPrix;

    /// <summary>
    /// Drops the listeners when the game loop ends; as a static field, the list would otherwise
    /// keep them beyond that point.
    /// </summary>
    static GPEventUISeriesSubPanel() => GameLoop.Ended += static () => _openSeriesPanelEvent = default;

    public static event Action OpenSeriesPanelEvent
    {
        add => _openSeriesPanelEvent.Add(value);
        remove => _openSeriesPanelEvent.Remove(value);
    }

    public GPEventDescription? GrandPrix => _grandPrix;
    public GPEventRewardPopup RewardPopup => _rewardPopup;

    /// <summary>Whether the grand prix can be driven now.</summary>
    public bool IsOpen => _grandPrix?.IsOpen(SeasonalManager.GetSeasonalUTCNow()) == true;

    /// <summary>Entry cost in tickets for players who haven't joined yet.</summary>
    public int EntryCost => Season is { } season ? GPEventHelper.GetEntryCost(season) : 0;

    /// <summary>
    /// Prefers the play button of the next session, then a reward that is waiting to be collected.
    /// If there is neither, the restart button is taken while it is shown, otherwise the rewards
    /// button.
    /// </summary>
    public override SceneObject? FirstSelectable
    {
        get
        {
            if (Rows.FirstOrDefault(static row => row.IsNext) is { } next)
                return next._playButton.SceneObject;
            if (Rows.FirstOrDefault(static row => row.IsRewardWaiting) is { } waiting)
                return waiting._rewardButton.SceneObject;
            return _resetGPButton.SceneObject.ActiveSelf ? _resetGPButton.SceneObject : _rewardsButton.SceneObject;
        }
    }

    /// <summary>
    /// Builds a new array on each access. The order matters, because ShowSessions puts the first
    /// session into the first row, the second into the second row, and so on.
    /// </summary>
    private GPEventSerieItemPanel[] Rows => [_qualifSerie, _raceStartSerie, _raceEndSerie];
    private GPEventSeasonDescription? Season => _grandPrix is { } grandPrix ? GPEventManager.TryGetInstance?.FindSeason(grandPrix) : null;
    /// <summary>
    /// Null if no grand prix is chosen or the event manager is missing, as well as when the manager
    /// returns no profile. The callers treat this as a player without results.
    /// </summary>
    private GPEventProfile? Profile =>
        _grandPrix is { } grandPrix ? GPEventManager.TryGetInstance?.GetCurrentGPEventProfile(grandPrix.UniqueID) : null;

    /// <summary>
    /// Only stores the choice; the panel shows it when it is opened.
    /// </summary>
    public void Choose(GPEventDescription grandPrix) => _grandPrix = grandPrix;

    public override void Open(EventMainMenu menu, KivoEventAgent? agent)
    {
        base.Open(menu, agent);
        ShowMenuWidgets(showNavigator: false, showHeader: true, showResearchSlots: false);
        // Read once, so that the drawing and the check for new points below work with the same
        // profile.
        GPEventProfile? profile = Profile;
        if (_grandPrix is { } grandPrix)
            Initialize(grandPrix, profile);
        else
        {
            // Reached if Choose wasn't called before. Nothing is drawn in this case, but the
            // contents are refreshed.
            SeasonalManager.TryGetInstance?.RefreshSeasonalContents(stopsSleep: true);
            LogError("CurEventAgent has not been started");
        }
        // Raised after the panel has been filled, and also when there was no grand prix to show.
        _openSeriesPanelEvent.Alive?.Invoke();
        // Show the points of the last session in the reward panel first.
        if (profile is { HasNewPoints: true })
            OpenFriezeRewardPanel(-1);
        else
            GPEventManager.ShowBalances();
    }

    public override void Close()
    {
        base.Close();
        // Initialize shows the picture again the next time the panel is opened with a grand prix.
        _gpBackgroundImage.Clear();
    }

    /// <param name="rewardIndex">Index of the reward to centre, or -1 for the player's points.</param>
    public void OpenFriezeRewardPanel(int rewardIndex) => GPEventMainMenuPanel?.OpenFriezeRewardSubPanel(CurEventAgent, rewardIndex);

    /// <summary>Starts a session. Afterwards the player returns to this panel.</summary>
    /// <param name="notStarted">Called if the session couldn't be started.</param>
    public void LaunchSession(GPEventSerie serie, int sessionIndex, Action notStarted)
    {
        if (_grandPrix is not { } grandPrix || GPEventManager.TryGetInstance is not { } events)
            return;
        // The season is passed on only if it is known; the session is started in either case.
        if (Season is { } season)
            events.SetCurSeason(season);
        UIMainMenu.SetInitialPanelToDisplay(InitialPanelType.Event);
        events.StartSession(grandPrix, serie.Id, sessionIndex, notStarted);
    }

    /// <summary>Joins the grand prix. Asks for confirmation first if this costs tickets.</summary>
    public void Join()
    {
        if (_grandPrix is not { } grandPrix || Season is not { } season || GPEventMainMenuPanel is not { } page)
            return;
        // An entry cost of 3 asks the player first and sends the request once the price is
        // confirmed, whereas a cost of 0 sends it at once.
        if (EntryCost is > 0 and var price && GPEventJoinPopup.TryGetInstance is { } question)
            question.ConfirmPrice(grandPrix, price, Ask);
        else
            Ask();

        // Uses the season and the grand prix from the moment of the click, so a different choice
        // made while the popup is open doesn't change what is joined. The season panel ignores the
        // call if a join request is already pending.
        void Ask() => page.Season.LaunchJoinRequest(season.UniqueID, grandPrix);
    }

    public void OpenSerieReward(GPEventSerie serie)
    {
        // Refresh is handed over as the callback, so the rows and the selected button are updated
        // after a reward was collected.
        if (_grandPrix is { } grandPrix)
            _rewardPopup.OpenSeriesRewardPanel(grandPrix.UniqueID, serie, Profile?.GetSerieProfile(serie.Id), Profile, Refresh);
    }

    // Bound to the buttons.

    /// <summary>Asks for confirmation before the grand prix is restarted.</summary>
    public void OnResetButtonClicked()
    {
        // The season panel handles the answer and opens the grand prix again if the restart
        // succeeded.
        if (_grandPrix is { } grandPrix && Season is { } season)
            GPEventMainMenuPanel?.Season.OpenRetryPopup(season.UniqueID, grandPrix);
    }

    public void ShowRanks() => GPEventMainMenuPanel?.OpenLeaderboardsSubPanel(CurEventAgent);

    public void ShowRewards()
    {
        if (_grandPrix is { } grandPrix)
            GPEventMainMenuPanel?.OpenEventRewardsSubPanel(grandPrix);
    }

    private void Initialize(GPEventDescription grandPrix, GPEventProfile? profile)
    {
        KivoTrack? track = grandPrix.GetFirstTrack(out KivoRace? race);
        _trackData.Initialize(track);
        _gpTitleText.Text = grandPrix.LocalizedName;
        _gpBackgroundImage.Show(track, race);
        ShowSeason();
        // The sum is never negative: a missing profile or -1 points both give 0, while 120 points
        // stay 120.
        _rewardFrieze.Init(grandPrix, profile, sum: Math.Max(profile?.Points ?? 0, 0));
        _rewardFrieze.RewardClickEvent += OpenFriezeRewardPanel;
        ShowSessions(grandPrix, profile);
    }

    /// <summary>Updates the sessions. Called when a reward was collected.</summary>
    private void Refresh()
    {
        // The reward popup can call back after this panel was closed or destroyed, and then there
        // is nothing to redraw.
        if (this == null || !SceneObject.ActiveInHierarchy || _grandPrix is not { } grandPrix)
            return;
        ShowSessions(grandPrix, Profile);
        // Collecting a reward can change which button FirstSelectable returns, so the selection is
        // determined again.
        GPEventMainMenuPanel?.ParentMenu?.RefreshSelection();
    }

    private void ShowSeason()
    {
        bool isKnown = Season is not null;
        _headerBackgroundImage.SceneObject.SetActive(isKnown);
        _headerTitleImage.SceneObject.SetActive(isKnown);
        _seasonName.Text = Season?.LocalizedName ?? "";
        if (!isKnown)
            LogError("Unable to find GPEventSeasonDescription, Abort!");
        // The name and the visibility of the images are already set at this point. The pictures
        // need both the season and the resource manager.
        if (Season is not { } season || GPEventManager.TryGetInstance?.SeasonUIResourcesManager is not { } pictures)
            return;
        pictures.SetSeasonBackgroundSprite(season, _headerBackgroundImage);
        pictures.SetSeasonTitleSprite(season, _headerTitleImage);
    }

    /// <summary>
    /// Flattens the series into a single list of sessions, each with its index within its series. A
    /// qualifying series with one session followed by a race with two gives qualifying 0, race 0
    /// and race 1, which fill the three rows in that order.
    /// </summary>
    private void ShowSessions(GPEventDescription grandPrix, GPEventProfile? profile)
    {
        (GPEventSerie Serie, int Index)[] sessions =
        [
            .. grandPrix.GPEventSeries.SelectMany(
                static serie => Enumerable.Range(0, serie.SessionUIDs.Count),
                static (serie, index) => (serie, index)
            ),
        ];
        // The number of rows is fixed: rows without a session are hidden, and sessions beyond the
        // third have no row.
        for (int i = 0; i < Rows.Length; i++)
        {
            Rows[i].SceneObject.SetActive(i < sessions.Length);
            if (i < sessions.Length)
                Rows[i].SetSerieInfo(this, sessions[i].Serie, profile, sessions[i].Index);
        }
        // A restart is offered only while the grand prix is open and the player has scored in at
        // least one series. Without a profile the comparison with true fails, so the button is
        // hidden.
        _resetGPButton.SceneObject.SetActive(IsOpen && profile?.Series.Exists(static serie => serie.HasScored()) == true);
        _scoreTier.Initialize(grandPrix, profile);
        ShowObjective(grandPrix, profile);
    }

    /// <summary>Shows the objective of the next session, or of the race when all sessions are done.</summary>
    private void ShowObjective(GPEventDescription grandPrix, GPEventProfile? profile)
    {
        // A series without a profile counts as not completed, so a player who hasn't joined yet
        // sees the first series. If all are completed, the last one is taken, and without any
        // series the result is null.
        GPEventSerie? serie = grandPrix.GPEventSeries.Find(each => profile?.GetSerieProfile(each.Id) is not { Completed: true })
            ?? grandPrix.GPEventSeries.LastOrDefault();
        GPEventSerieProfile? own = serie is null ? null : profile?.GetSerieProfile(serie.Id);
        // Finds the position of the player's current session. With the sessions 11 and 12 and the
        // current session 12, the index is 1. Without a profile the search for -1 finds nothing,
        // and Max turns the result -1 into 0, the first session.
        GPEventSessionDescription? session = serie?.GetGPEventSessionDescriptionByIndex(
            Math.Max(serie.SessionUIDs.IndexOf(own?.CurSessionUID ?? -1), 0)
        );
        _objective.SceneObject.SetActive(session is not null);
        if (session is null)
            return;
        int pool = Season is { } season ? GPEventHelper.GetLeaguePool(season) : 0;
        // The series can't be null here, because the session was obtained from it. The last
        // argument is the player's result in the race series, or null if there is no such series
        // or no result for it.
        _objective.Initialize(
            serie!,
            session,
            own,
            pool,
            grandPrix.GPEventSeries.Find(static each => each.SerieType == GPEventSerieType.Race) is { } race
                ? profile?.GetSerieProfile(race.Id)
                : null
        );
    }
}

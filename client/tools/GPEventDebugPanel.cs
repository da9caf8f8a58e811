using SeasonalContent;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Shop;
using Zorvik.Network;

namespace Zorvik.Kivo.Event.Debug;

/// <summary>The developers' page for seasons and grands prix: join, send scores, reset, and change the date.</summary>
internal sealed partial class GPEventDebugPanel
{
    private readonly GPEventDebugTimeControl _timeControl = new();
    private readonly GPEventDebugSeriesControl _qualifControl;
    private readonly GPEventDebugSeriesControl _raceControl;
    private readonly List<GPEventDescription> _kivoEventDescriptions = [];
    private readonly GPEventHelper.KivoEventDescriptionComparer _kivoEventDescriptionComparer = new();

    private int _selectedSeasonIndex = -1;
    private int _eventIndex;
    private GPEventSeasonAgent? _selectedSeasonAgent;
    private GPEventDescription? _eventDescription;
    private GPEventProfile? _eventProfile;
    private GSGetGPEventProfilesRequest? _getProfilesRequest;
    private bool _isShown;

    // UI elements of the page.
    private Label _championshipTitleText = null!;
    private Label _eventTitleText = null!;
    private Label _restartWarning = null!;

    private Button _joinEventButton = null!;
    private Button _loadChampionshipButton = null!;
    private Button _previousEventButton = null!;
    private Button _nextEventButton = null!;
    private GPEventSeriesPreviewListUI _seriesPreviewList = null!;

    public GPEventDebugPanel()
    {
        _qualifControl = new GPEventDebugSeriesControl(this, sendSubScore: false, 950_000_000, 0);
        _raceControl = new GPEventDebugSeriesControl(this, sendSubScore: true, 1, 3_000_000_000);
    }

    private static GPEventManager? Events => GPEventManager.TryGetInstance;

    /// <summary>Shows the page. It lists no seasons until the player is signed in.</summary>
    public void Show(DeveloperWindow page)
    {
        _timeControl.Show(page);
        _restartWarning = page.Text("");
        _championshipTitleText = page.Text("No season");
        _loadChampionshipButton = page.Buttons(("Previous", () => StepSeason(-1)), ("Next", () => StepSeason(1)), ("Load", LoadSeason))[2];
        _eventTitleText = page.Text("");
        Button[] arrows = page.Buttons(("Previous", () => StepEvent(-1)), ("Next", () => StepEvent(1)));
        _previousEventButton = arrows[0];
        _nextEventButton = arrows[1];
        _joinEventButton = page.Buttons(("Join", JoinEvent), ("Begin all anew", ClearEventProfile))[0];
        _seriesPreviewList = MakeSeriesPreviewList(page);
        _qualifControl.Show(page);
        _raceControl.Show(page);
        _isShown = true;
        _timeControl.TimeChangedEvent += OnTimeChanged;
        RefreshUI(null);
        MainMenuNavigator.TryGetInstance?.SwapNavigatorFocus(MainMenuPage.Duel);
        if (GameManager.TryGetInstance is not { } game)
            return;
        if (game.PlayerProfile?.IsSigned() == true)
            StartEventDebugPanel();
        else if (game.GetGameContext<IInitializerGameContext>() is { } beginning)
            beginning.ConnectionHandler += OnConnected;
    }

    /// <summary>Closes the page. If the date was changed, sends it to the services and restarts the game.</summary>
    public void Hide()
    {
        _isShown = false;
        _timeControl.TimeChangedEvent -= OnTimeChanged;
        if (GameManager.TryGetInstance?.GetGameContext<IInitializerGameContext>() is { } beginning)
            beginning.ConnectionHandler -= OnConnected;
        if (_timeControl.TimeChanged)
        {
            SeasonalManager.Instance.TimeOffset = _timeControl.Offset;
            Send(new GSSetPlayerDateOffsetMS_dbg((long)_timeControl.Offset.TotalMilliseconds));
            GameManager.TryGetInstance?.RestartGame();
            ShopOffersManager.TryGetInstance?.InitOffers();
        }
        else if (_eventDescription is not null)
            MainMenuNavigator.TryGetInstance?.SwapNavigatorFocus(MainMenuPage.Event);
    }

    public void SetSeriePoints(int serieId, long points)
    {
        if (_eventDescription is not null)
        {
            Send(
                new GSDebugSetSeriePoints(
                    Events!.GetCurSeasonID(),
                    _eventDescription.UniqueID,
                    (isDone, profile) => HandleResult("Serie Points Set", isDone, profile),
                    serieId,
                    points
                )
            );
        }
    }

    public void SetScoreForSession(int serieId, int sessionUID, long score, long subScore)
    {
        if (_eventDescription is null)
            return;
        Send(
            new GSSessionScoreRequest(
                Events!.GetCurSeasonID(),
                _eventDescription.UniqueID,
                (isDone, profile) =>
                {
                    HandleResult("Session Score Sent", isDone, profile);
                    if (isDone && profile is not null)
                        Events?.UpdatePushGetRewards(profile.DescriptionUID);
                    Events?.OnGPEventSendScore();
                },
                serieId,
                sessionUID,
                score,
                subScore
            )
        );
    }

    /// <summary>Sends scores for all remaining sessions, one after the other, until the services refuse one.</summary>
    public void AutoCompleteSerie(GPEventSerieProfile serie, long defaultScore, long defaultSubScore, int startSessionIndex)
    {
        int start = Math.Min(startSessionIndex, serie.SessionProfiles.Count);
        int next = serie.SessionProfiles.FindIndex(start, static session => !session.HasScored);
        if (next < 0 || _eventDescription is null)
            return;
        Send(
            new GSSessionScoreRequest(
                Events!.GetCurSeasonID(),
                _eventDescription.UniqueID,
                OnScoreSent,
                serie.SerieId,
                serie.SessionProfiles[next].GPEventSessionDescriptionUID,
                defaultScore,
                defaultSubScore
            )
        );

        void OnScoreSent(bool isDone, GPEventProfile? profile)
        {
            if (isDone)
            {
                RefreshUI(profile);
                AutoCompleteSerie(profile?.GetSerieProfile(serie.SerieId) ?? serie, defaultScore, defaultSubScore, next + 1);
            }
            if (profile is not null)
                Events?.UpdatePushGetRewards(profile.DescriptionUID);
            LogLine("Auto Complete Serie", isDone);
            Events?.OnGPEventSendScore();
        }
    }

    private static void Send(IGSRequest request) => GSManager.TryGetInstance?.AddRequest(request);

    private static void LogLine(string line) => Logger.Log(nameof(GPEventDebugPanel), line);

    private static void LogLine(string what, bool isDone) => LogLine($"{what}: {(isDone ? "SUCCESS" : "FAIL")}");

    private void OnConnected(IPlayerProfile? player, bool isSigned) => StartEventDebugPanel();

    private void StartEventDebugPanel()
    {
        if (_selectedSeasonAgent is null)
            StepSeason(1);
        InitializeGPEvent();
        RefreshUI(_eventProfile);
    }

    private void OnTimeChanged(bool isChanged)
    {
        _restartWarning.Text = isChanged ? "The game begins anew on that day when this page is left." : "";
        RefreshUI(_eventProfile);
    }

    // Seasons.

    private void StepSeason(int step)
    {
        if (Events is not { ActiveSeasonAgents: { Count: > 0 } seasons })
            return;
        int index = _selectedSeasonAgent is null ? -1 : seasons.IndexOf(_selectedSeasonAgent);
        SelectChampionship(index < 0 ? 0 : (index + step + seasons.Count) % seasons.Count);
    }

    private void SelectChampionship(int index)
    {
        LogLine($"Selected season Index: {index}");
        _selectedSeasonIndex = index;
        _selectedSeasonAgent = Events!.ActiveSeasonAgents[index];
        InitializeGPEvent();
        RefreshUI(_eventProfile);
    }

    private void LoadSeason()
    {
        if (_selectedSeasonAgent?.ContentDescription is not { } season)
            return;
        Events!.SetCurSeasonAgent(_selectedSeasonAgent);
        if (_getProfilesRequest is not null)
            return;
        _getProfilesRequest = new GSGetGPEventProfilesRequest(season.UniqueID, OnProfilesLoaded);
        Send(_getProfilesRequest);
    }

    private void OnProfilesLoaded(bool isDone, IReadOnlyList<ISeasonalContentProfile>? profiles)
    {
        _getProfilesRequest = null;
        if (isDone)
            StartEventDebugPanel();
        else
            LogLine("Unable to get profiles");
    }

    // Grands prix.

    private void StepEvent(int step)
    {
        if (_kivoEventDescriptions.Count == 0)
            return;
        _eventIndex = (_eventIndex + step + _kivoEventDescriptions.Count) % _kivoEventDescriptions.Count;
        InitializeGPEvent();
        RefreshUI(_eventProfile);
    }

    /// <summary>Lists the grands prix of the current season, and selects one of them.</summary>
    private void InitializeGPEvent()
    {
        _kivoEventDescriptions.Clear();
        if (Events?.GetCurSeasonDescription() is { } season)
        {
            _kivoEventDescriptions.AddRange(
                season
                    .GPEventDescriptionUIDs.Select(static uid => GPEventHelper.GetEventDescription<GPEventDescription>(uid))
                    .OfType<GPEventDescription>()
            );
        }
        _kivoEventDescriptions.Sort(_kivoEventDescriptionComparer);
        _eventIndex = Math.Clamp(_eventIndex, 0, Math.Max(0, _kivoEventDescriptions.Count - 1));
        _eventDescription = _kivoEventDescriptions.ElementAtOrDefault(_eventIndex);
        _eventProfile = _eventDescription is null ? null : Events!.GetCurrentGPEventProfile(_eventDescription.UniqueID);
        LogLine($"Selected event description: {_eventDescription?.Name}");
        LogLine($"Selected event profile: {(_eventProfile is null ? " Null" : " Not null")}");
    }

    private void JoinEvent()
    {
        int season = Events?.GetCurSeasonID() ?? -1;
        if (FindStatus() == GPEventHelper.EventStatus.ToRetry)
            Send(new GSRetryGPEventRequest(season, _eventDescription!.UniqueID, OnJoined));
        else if (FindStatus() == GPEventHelper.EventStatus.ToJoin)
            Send(new GSJoinEventRequest(season, _eventDescription!.UniqueID, OnJoined));
        else
            Logger.LogWarning(nameof(GPEventDebugPanel), $"Event status : {FindStatus()} - Can not join !");

        void OnJoined(bool isDone, GPEventProfile? profile)
        {
            HandleResult("Join Event", isDone, profile);
            if (isDone && profile is not null)
                Events?.UpdatePushBeginRace(profile.DescriptionUID);
        }
    }

    /// <summary>
    /// Deletes the player's grand prix profiles and reloads the season. Without the reload, the player couldn't join a grand prix again.
    /// </summary>
    private void ClearEventProfile() =>
        Send(
            new GSDebugDeleteProfiles(isDone =>
            {
                LogLine("Event Profile Deleted", isDone);
                if (!isDone)
                    return;
                InitializeGPEvent();
                RefreshUI(_eventProfile);
                _timeControl.ResetTime();
                LoadSeason();
            })
        );

    private GPEventHelper.EventStatus? FindStatus() =>
        _eventDescription is null ? null : GPEventHelper.CompteEventStatus(_eventDescription, _eventProfile);

    private void HandleResult(string what, bool isDone, GPEventProfile? profile)
    {
        LogLine(what, isDone);
        if (isDone)
            RefreshUI(profile);
    }
}

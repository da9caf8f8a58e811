using SeasonalContent;
using Zorvik.Kivo.Shop;
using Zorvik.Network;

namespace Zorvik.Kivo.Event.Debug;

/// <summary>Seasons and their grands prix for developers: join, send scores, begin anew, and go to another day.</summary>
internal sealed class GPEventDebugPanel
{
    private readonly GPEventDebugTimeControl _timeControl = new();
    private readonly GPEventDebugSeriesControl _qualifControl, _raceControl;
    private readonly List<GPEventDescription> _kivoEventDescriptions = [];
    private readonly GPEventHelper.KivoEventDescriptionComparer _kivoEventDescriptionComparer = new();

    private GPEventSeasonAgent? _selectedSeasonAgent;
    private GPEventDescription? _eventDescription;
    private GPEventProfile? _eventProfile;
    private Button? _joinEventButton;
    private int _eventIndex;
    private bool _isAskingForProfiles;

    public GPEventDebugPanel()
    {
        _qualifControl = new GPEventDebugSeriesControl(this, sendSubScore: false, 950_000_000, 0);
        _raceControl = new GPEventDebugSeriesControl(this, sendSubScore: true, 1, 3_000_000_000);
    }

    private static GPEventManager? Events => GPEventManager.TryGetInstance;

    public void Show(DeveloperWindow page)
    {
        page.Text(() => $"{ZorvikTime.UtcNow + _timeControl.Offset:F}{(_timeControl.TimeChanged ? "\nThe game begins anew on that day when this page is left." : "")}", lines: 2);
        page.Buttons(("+ month", _timeControl.AddMonth), ("+ day", _timeControl.AddDay), ("+ hour", _timeControl.AddHour), ("+ min", _timeControl.AddMin));
        page.Buttons(("- month", _timeControl.SubMonth), ("- day", _timeControl.SubDay), ("- hour", _timeControl.SubHour), ("- min", _timeControl.SubMin), ("Today", _timeControl.ResetTime));
        page.Text(() => $"Season: {_selectedSeasonAgent?.ContentDescription?.Name ?? "none"}{(_selectedSeasonAgent == Events?.CurSeasonAgent ? "" : ", not loaded")}");
        page.Buttons(("Previous", () => SelectSeason(-1)), ("Next", () => SelectSeason(1)), ("Load", LoadSeason));
        page.Text(() => $"Event: {_eventDescription?.LocalizedName ?? "No Event"}");
        page.Buttons(("Previous", () => SelectEvent(-1)), ("Next", () => SelectEvent(1)));
        _joinEventButton = page.Buttons(("Join", JoinEvent), ("Begin all anew", ClearEventProfile))[0];
        page.Text(DescribeSeries, lines: 4);
        _qualifControl.Show(page);
        _raceControl.Show(page);
        SelectSeason(0);
    }

    /// <summary>Another day begins for game and services alike.</summary>
    public void Hide()
    {
        _joinEventButton = null;
        if (!_timeControl.TimeChanged) return;
        SeasonalManager.Instance.TimeOffset = _timeControl.Offset;
        Send(new GSSetPlayerDateOffsetMS_dbg((long)_timeControl.Offset.TotalMilliseconds));
        GameManager.TryGetInstance?.RestartGame();
        ShopOffersManager.TryGetInstance?.InitOffers();
    }

    public void SetScoreForSession(int serieId, int sessionUID, long score, long subScore)
    {
        if (_eventDescription is null) return;
        Send(new GSSessionScoreRequest(Events!.GetCurSeasonID(), _eventDescription.UniqueID, (isDone, profile) =>
        {
            Take("Session Score Sent", isDone, profile);
            if (isDone && profile is not null) Events?.UpdatePushGetRewards(profile.DescriptionUID);
            Events?.OnGPEventSendScore();
        }, serieId, sessionUID, score, subScore));
    }

    /// <summary>One session after the other, as long as the services take them.</summary>
    public void AutoCompleteSerie(GPEventSerieProfile serie, long defaultScore, long defaultSubScore, int startSessionIndex)
    {
        int next = serie.SessionProfiles.FindIndex(Math.Min(startSessionIndex, serie.SessionProfiles.Count), static session => !session.HasScored);
        if (next < 0 || _eventDescription is null) return;
        Send(new GSSessionScoreRequest(Events!.GetCurSeasonID(), _eventDescription.UniqueID, (isDone, profile) =>
        {
            Take("Auto Complete Serie", isDone, profile);
            if (isDone) AutoCompleteSerie(profile?.GetSerieProfile(serie.SerieId) ?? serie, defaultScore, defaultSubScore, next + 1);
            if (profile is not null) Events?.UpdatePushGetRewards(profile.DescriptionUID);
            Events?.OnGPEventSendScore();
        }, serie.SerieId, serie.SessionProfiles[next].GPEventSessionDescriptionUID, defaultScore, defaultSubScore));
    }

    private static void Send(IGSRequest request) => GSManager.TryGetInstance?.AddRequest(request);

    private void Take(string what, bool isDone, GPEventProfile? profile)
    {
        Logger.Log(nameof(GPEventDebugPanel), $"{what}: {(isDone ? "SUCCESS" : "FAIL")}");
        if (isDone) RefreshUI(profile);
    }

    /// <param name="step">0 for the current one, else the first.</param>
    private void SelectSeason(int step)
    {
        if (Events is { ActiveSeasonAgents: { Count: > 0 } seasons } events)
        {
            int index = seasons.IndexOf((step == 0 ? events.CurSeasonAgent : _selectedSeasonAgent)!);
            _selectedSeasonAgent = seasons[index < 0 ? 0 : (index + step + seasons.Count) % seasons.Count];
        }
        InitializeGPEvent();
    }

    private void LoadSeason()
    {
        if (_selectedSeasonAgent?.ContentDescription is not { } season) return;
        Events!.SetCurSeasonAgent(_selectedSeasonAgent);
        if (_isAskingForProfiles) return;
        _isAskingForProfiles = true;
        Send(new GSGetGPEventProfilesRequest(season.UniqueID, (isDone, _) =>
        {
            _isAskingForProfiles = false;
            if (isDone) InitializeGPEvent();
            else Logger.Log(nameof(GPEventDebugPanel), "Unable to get profiles");
        }));
    }

    private void SelectEvent(int step)
    {
        if (_kivoEventDescriptions.Count == 0) return;
        _eventIndex = (_eventIndex + step + _kivoEventDescriptions.Count) % _kivoEventDescriptions.Count;
        InitializeGPEvent();
    }

    /// <summary>Only of the season that is loaded.</summary>
    private void InitializeGPEvent()
    {
        _kivoEventDescriptions.Clear();
        if (_selectedSeasonAgent == Events?.CurSeasonAgent && Events?.GetCurSeasonDescription() is { } season)
            _kivoEventDescriptions.AddRange(season.GPEventDescriptionUIDs.Select(static uid => GPEventHelper.GetEventDescription<GPEventDescription>(uid)).OfType<GPEventDescription>());
        _kivoEventDescriptions.Sort(_kivoEventDescriptionComparer);
        _eventDescription = _kivoEventDescriptions.ElementAtOrDefault(_eventIndex) ?? _kivoEventDescriptions.FirstOrDefault();
        RefreshUI(_eventDescription is null ? null : Events!.GetCurrentGPEventProfile(_eventDescription.UniqueID));
    }

    private void RefreshUI(GPEventProfile? profile)
    {
        _eventProfile = profile;
        if (_joinEventButton == null) return;
        _joinEventButton!.Interactable = FindStatus() is GPEventHelper.EventStatus.ToJoin or GPEventHelper.EventStatus.ToRetry;
        _qualifControl.Init(null, -1);
        _raceControl.Init(null, -1);
        foreach (GPEventSerieProfile serie in profile?.Series ?? [])
        {
            GPEventSessionProfile? session = serie.SessionProfiles.Find(static session => !session.Locked) ?? serie.SessionProfiles.LastOrDefault();
            (serie.SessionProfiles.FirstOrDefault()?.Type == KivoEventObjectiveType.Time ? _qualifControl : _raceControl).Init(serie, session?.GPEventSessionDescriptionUID ?? -1);
        }
    }

    private GPEventHelper.EventStatus? FindStatus() =>
        _eventDescription is null ? null : GPEventHelper.CompteEventStatus(_eventDescription, _eventProfile);

    private void JoinEvent()
    {
        int season = Events?.GetCurSeasonID() ?? -1;
        if (FindStatus() == GPEventHelper.EventStatus.ToRetry) Send(new GSRetryGPEventRequest(season, _eventDescription!.UniqueID, OnJoined));
        else if (FindStatus() == GPEventHelper.EventStatus.ToJoin) Send(new GSJoinEventRequest(season, _eventDescription!.UniqueID, OnJoined));
        else Logger.LogWarning(nameof(GPEventDebugPanel), $"Event status : {FindStatus()} - Can not join !");

        void OnJoined(bool isDone, GPEventProfile? profile)
        {
            Take("Join Event", isDone, profile);
            if (isDone && profile is not null) Events?.UpdatePushBeginRace(profile.DescriptionUID);
        }
    }

    private void ClearEventProfile() => Send(new GSDebugDeleteProfiles(isDone =>
    {
        Logger.Log(nameof(GPEventDebugPanel), $"Event Profile Deleted: {(isDone ? "SUCCESS" : "FAIL")}");
        if (!isDone) return;
        InitializeGPEvent();
        _timeControl.ResetTime();
    }));

    private string DescribeSeries() => _eventProfile is null ? "Not joined" : string.Join('\n', _eventProfile.Series.Select(static serie =>
        $"Series {serie.SerieId}: {serie.Points} points{(serie.Completed ? ", completed" : serie.Locked ? ", locked" : "")}, " +
        $"{serie.SessionProfiles.Count(static session => session.HasScored)} of {serie.SessionProfiles.Count} driven"));
}

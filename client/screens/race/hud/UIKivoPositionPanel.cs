using Vehicle;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Tools;

namespace Zorvik.Kivo.Race.UI;

/// <summary>The running order and the race time.</summary>
public abstract class UIKivoPositionPanel : Component
{
    private const string _zeroTimer = "00:00.00";

    [Authored]
    internal List<UIPositionPanelItem> _positionPanelItems = [];

    [Authored]
    internal Label? _timeRaceDisplay;

    [Authored]
    internal Image? _currentTrackFlag;

    [Authored]
    internal Color _oddRanksBackgroundColor = new(0.25f, 0.25f, 0.25f);

    [Authored]
    internal Color _evenRanksBackgroundColor = new(0f, 0f, 0f, 0.8f);

    /// <summary>Maximum seconds between updates of the rows.</summary>
    [Authored]
    internal float _refreshTime = 0.05f;

    private readonly char[] _fullChronoStr = [.. _zeroTimer];
    private readonly NoAllocStringTool _noAlloc = new();
    private bool _startLineCrossed = true;

    public IKivoRaceMode? RaceMode { get; private set; }
    public LiveRanking? Ranking => RaceMode?.Ranking;
    public bool StartLineCrossed => _startLineCrossed;

    private SegmentType Segment => RaceMode?.RaceModeData?.SegmentType ?? SegmentType.RaceStart;

    public virtual void InitializePanel(IKivoRaceMode raceMode)
    {
        RaceMode = raceMode;
        if (Segment == SegmentType.Qualifying || raceMode.RollingStartEnabled)
            _startLineCrossed = false;
        Reset();
        if (raceMode.Track is { } track)
            SetFlagSprite(track.FlagKey);
    }

    public virtual void Reset() => WriteClock(TimeSpan.Zero);

    /// <summary>
    /// Called every frame. If refresh is true, updates the race time and, in subclasses, the rows. Subclasses also update the rows when the player's
    /// rank changes.
    /// </summary>
    public virtual void UpdatePositionPanel(bool refresh)
    {
        if (refresh && RaceMode is { IsRaceStarted: true })
            SetRaceTime();
    }

    public abstract void UpdateRankings();

    /// <summary>Called when the player has crossed the start line.</summary>
    public virtual void HandleStartLineCrossed(Racer racer) => _startLineCrossed |= RaceMode?.RollingStartEnabled == true;

    public virtual void SetRaceTime()
    {
        if (Segment == SegmentType.Overtaking || _startLineCrossed)
            WriteClock(GetLapTime());
    }

    public TimeSpan GetLapTime() =>
        RaceMode is { RaceModeSettings.Chrono: not null, MainRacer.Progression: { RaceStarted: true } progression }
        && (Segment == SegmentType.Overtaking || _startLineCrossed)
            ? progression.EffectiveTotalTime
            : TimeSpan.Zero;

    public void SetFlagSprite(string countryCode)
    {
        if (_currentTrackFlag == null)
            return;
        if (DatabaseManager.TryGetInstance?.GetDataAsset<FlagDatabase>()?.GetFlagByCountryCode(countryCode, warns: false) is { } flag)
            UIHelpers.LoadImage(flag.Path, _currentTrackFlag, null, GetType());
        else
            Logger.LogError(GetType().Name, $"Flag for country code {countryCode} not found in flags database.");
    }

    /// <param name="reference">The driver whose race time is shown. All other drivers show their gap to this driver.</param>
    protected void UpdateRankingItem(
        UIPositionPanelItem item,
        Racer racer,
        int rank,
        Racer reference,
        bool ongoingPenalty = false,
        bool hasTime = true
    )
    {
        (Color color, string tag) = racer.Pilot is { } pilot ? (pilot.TeamColor, pilot.Tag) : (Color.White, "");
        item.SetGamertag(racer.Pilot, ShowsGamertag(racer));
        item.SetIsPlayer(racer == RaceMode!.MainRacer);
        if (!hasTime)
            item.UpdateItem(rank, color, tag, default(ReadOnlySpan<char>), ongoingPenalty);
        else if (racer == reference)
        {
            FormatClock(GetTime(racer));
            item.UpdateItem(rank, color, tag, _fullChronoStr, ongoingPenalty);
        }
        else
            item.UpdateItem(rank, color, tag, GetGap(racer, reference), ongoingPenalty);
    }

    /// <summary>Returns whether to show the driver's gamertag. By default only the player's gamertag is shown.</summary>
    protected virtual bool ShowsGamertag(Racer racer) => racer == RaceMode!.MainRacer;

    /// <summary>Returns the gap in seconds. While both drivers are racing, the gap is computed from the distance between the cars.</summary>
    private float GetGap(Racer racer, Racer reference) =>
        HasFinished(racer) || HasFinished(reference)
            ? (float)(GetTime(racer) - GetTime(reference)).TotalSeconds + GetTimeLeft(racer) - GetTimeLeft(reference)
            : (reference.Actor!.RacingLineDistance - racer.Actor!.RacingLineDistance) / KivoConstants.METER_TO_SECONDS;

    /// <summary>Returns the race time, or the final time of drivers who have finished.</summary>
    private TimeSpan GetTime(Racer racer) => HasFinished(racer) ? racer.Progression!.FinalTime : GetLapTime();

    private static float GetTimeLeft(Racer racer) =>
        HasFinished(racer) || racer.Actor?.Dynamics.RacingLineAnalyzer is not { } line
            ? 0f
            : (line.RaceMaxMainDistance - line.MainDistance) / KivoConstants.METER_TO_SECONDS;

    private static bool HasFinished(Racer racer) => racer.Progression is { FinishLineCrossTime: > 0f };

    private void FormatClock(TimeSpan time) => _noAlloc.FormatTimeCounterDot(_fullChronoStr, time, 0, 3, 6);

    private void WriteClock(TimeSpan time)
    {
        FormatClock(time);
        _timeRaceDisplay?.SetText(_fullChronoStr);
    }
}

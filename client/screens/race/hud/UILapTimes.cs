/*
 * Follows one racer's laps and writes the last lap, the record and the live gap. Init looks up the
 * stored record and subscribes to lap events, which start, finish and stop a LapPace. OnFrame
 * feeds that pace and, once a ghost is running, a GhostPace, and shows the time lost that results.
 * Without a racer whose car has dynamics, Init leaves the fields null and OnFrame does nothing.
 */
using System.Globalization;
using Zorvik.Kivo.Player;
using Zorvik.Race;
using Zorvik.Vehicle;
using static RacerProgression;

namespace Zorvik.UI.RaceHUD;

/// <summary>
/// Shows the last lap, the player's record on the track, and the current gap to the ghost. Without a ghost, the gap is to the best lap of this
/// session.
/// </summary>
public sealed class UILapTimes : Component, IRacerViewUI
{
    private const string Unknown = "-:--.---";

    [Authored]
    internal Label _last = null!;

    [Authored]
    internal Label _best = null!;

    [Authored]
    internal Label _gap = null!;

    [Authored]
    internal SceneObject _gapRow = null!;

    [Authored]
    internal Color _won = Color.White;

    [Authored]
    internal Color _lost = Color.White;

    private Racer? _racer;
    private IRaceMode? _raceMode;
    private LapPace? _pace;
    private GhostPace? _ghostPace;

    /// <summary>The record in seconds, or 0 if there is none.</summary>
    private float _record;

    public void Init(RacerView racerView)
    {
        if (racerView.Racer is not { Actor: { HasDynamics: true } car, RaceMode: { } race } racer)
            return;
        _racer = racer;
        _raceMode = race;
        _pace = new LapPace(car.Dynamics);
        // These two events are static and report other racers as well, so the handlers compare the
        // racer. They use _pace unchecked, which is why it is created first.
        StartLineCrossedEvent += OnStartLineCrossed;
        NewLapEvent += OnNewLap;
        race.RestartRaceEvent += Reset;
        int? track = race.GetRace()?.TrackUID;
        // Records belong to the owner of the game, not to guests.
        _record =
            track is { } uid && !race.IsLocalMultiplayer && KivoPlayerStats.ContainsTrackRecords(uid)
                ? KivoPlayerStats.GetTrackRecords(uid)!.LapTimeMS / 1000f
                : 0f;
        // Must come after the record is known, because it writes the record to the label.
        Reset();
    }

    protected override void OnFrame()
    {
        if (_pace is null)
            return;
        if (_racer?.Progression is { } progression)
        {
            _pace.Update(progression.LapTimeInSeconds);
            // Tried again each frame until the ghost has started and the car has a place on the
            // racing line. The ghost is compared by total time, the session's best by lap time.
            _ghostPace ??= TryFollowGhost(_racer.Actor!.Dynamics);
            _ghostPace?.Update(progression.TotalTimeInSeconds);
        }
        // With a ghost there is no fallback to the session's best: if its gap is unknown, the row
        // is hidden.
        float? lost = _ghostPace is null ? _pace.TimeLost : _ghostPace.TimeLost;
        if (_gapRow.ActiveSelf != (lost is not null))
            _gapRow.SetActive(lost is not null);
        if (lost is null)
            return;
        // Rounded before the sign is tested, so that text and colour agree: 0.004 shows as 0.00 in
        // the colour for a win, not for a loss.
        float seconds = MathF.Round(lost.Value, 2);
        var letters = new Letters(stackalloc char[16]);
        letters.Add(seconds, "+0.00;-0.00;0.00", CultureInfo.InvariantCulture);
        _gap.SetText(letters.Text);
        _gap.Color = seconds > 0f ? _lost : _won;
    }

    /// <summary>
    /// Considers only the first ghost reader. Null means "not yet", and the caller asks again.
    /// </summary>
    private static GhostPace? TryFollowGhost(Dynamics car) =>
        car.RacingLineAnalyzer?.NearestMainItem is { } place
        && VehicleManager.Instance.GhostReaders is [{ IsStarted: true, VehicleActor: { } ghost }, ..]
            ? new GhostPace(car.Transform, ghost.Transform, place)
            : null;

    protected override void OnDestroy()
    {
        StartLineCrossedEvent -= OnStartLineCrossed;
        NewLapEvent -= OnNewLap;
        if (_raceMode != null)
            _raceMode.RestartRaceEvent -= Reset;
        _racer = null;
        _raceMode = null;
        _pace = null;
        _ghostPace = null;
    }

    private void Reset()
    {
        _pace!.Stop();
        // The ghost is looked up afresh after a restart. The record is kept, including one set in
        // this session.
        _ghostPace = null;
        _gapRow.SetActive(false);
        _last.Text = Unknown;
        _best.Text = Format(_record);
    }

    private void OnStartLineCrossed(Racer racer)
    {
        if (racer == _racer)
            _pace!.Begin();
    }

    private void OnNewLap(LapData data)
    {
        if (data.Racer != _racer)
            return;
        float time = data.LapTimeInSeconds;
        // The finished lap has to be closed before the next one begins.
        _pace!.Finish(time);
        if (data.IsEnd)
            _pace.Stop();
        else
            _pace.Begin();
        // 0 means no record, so the first lap always counts. After that only a faster lap replaces
        // it: 83.4 stays when 84.0 follows.
        if (_record == 0f || time < _record)
            _record = time;
        _last.Text = Format(time);
        _best.Text = Format(_record);
    }

    /// <summary>
    /// 83.456 seconds are split into 1 minute and 23.456 seconds.
    /// </summary>
    private static string Format(float seconds) =>
        seconds > 0f ? StringFormattingTools.FormatLapTime((int)(seconds / 60f), seconds % 60f) : Unknown;
}

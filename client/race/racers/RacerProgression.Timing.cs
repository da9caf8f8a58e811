/*
 * Turns the car's marker crossings into sector, lap and race times and announces them through
 * static events. OnMarkerPassed is the entry: during a rewind it hands over to ApplyRewind,
 * otherwise it stores the old values, deals with the start or finish line and calls Advance if the
 * next marker has moved on. Advance updates the marker indices first, then OnCheckpoint closes a
 * sector or OnNewLap closes a lap. The current lap starts at _raceZeroTime plus _lastLapTotalTime
 * on the car's clock.
 */
using Vehicle;

// Handles each marker that the car crosses.
public partial class RacerProgression
{
    public delegate void MarkerPassedDelegate(LapData data);

    /// <param name="startAsCheckpoint">
    /// Whether the marker is a checkpoint. Also true for the start line if the route crosses it in the middle of a lap.
    /// </param>
    public delegate void ActivateNextMarkerDelegate(IRaceMarker marker, bool startAsCheckpoint, LapData data);

    /// <summary>
    /// Static, so one subscription hears all racers; handlers tell them apart by the Racer argument
    /// or by LapData.Racer.
    /// </summary>
    private static Listeners<Action<Racer>> _raceTimeZeroSettedEvent;
    private static Listeners<Action<Racer>> _startLineCrossedEvent;
    private static Listeners<MarkerPassedDelegate> _newLapEvent;
    private static Listeners<MarkerPassedDelegate> _checkpointEvent;
    private static Listeners<ActivateNextMarkerDelegate> _activateNextMarkerEvent;

    public static event Action<Racer> RaceTimeZeroSettedEvent
    {
        add => _raceTimeZeroSettedEvent.Add(value);
        remove => _raceTimeZeroSettedEvent.Remove(value);
    }

    /// <summary>Raised when the racer has crossed the start line for the first time.</summary>
    public static event Action<Racer> StartLineCrossedEvent
    {
        add => _startLineCrossedEvent.Add(value);
        remove => _startLineCrossedEvent.Remove(value);
    }

    public static event MarkerPassedDelegate NewLapEvent
    {
        add => _newLapEvent.Add(value);
        remove => _newLapEvent.Remove(value);
    }

    public static event MarkerPassedDelegate CheckpointEvent
    {
        add => _checkpointEvent.Add(value);
        remove => _checkpointEvent.Remove(value);
    }

    /// <summary>Raised when another marker becomes the racer's next one.</summary>
    public static event ActivateNextMarkerDelegate ActivateNextMarkerEvent
    {
        add => _activateNextMarkerEvent.Add(value);
        remove => _activateNextMarkerEvent.Remove(value);
    }

    private float CurrentRaceTime => _totalTime - _raceZeroTime;

    /// <summary>Converts a time on the car's clock to the time in the current lap, in seconds.</summary>
    public float ComputeLapTime(float curRaceTime) => MathF.Max(0f, curRaceTime - (_raceZeroTime + _lastLapTotalTime));

    public void RaiseStartLineCrossedEvent() => _startLineCrossedEvent.Alive?.Invoke(_racer);

    public void OnMarkerPassed(object? sender, RaceMarkerCrossedEventArgs args)
    {
        if (VehicleManager.Instance.IsRewinding)
        {
            ApplyRewind(args);
            return;
        }
        // Has to come before the changes below, because these stored values are what a rewind past
        // the marker restores.
        RecordPassage(args.RaceMarkerIndex);
        if (!HasCrossedStartLine)
        {
            HasCrossedStartLine = true;
            OnStartLineCrossed(args.RaceMarker!, RaceMode.RollingStartEnabled, args.Time);
        }
        else if (args.IsRaceFinished)
            FinishLineCrossTime = args.Time - _raceZeroTime;

        // On the grid the next marker is already 1, so the first crossing of marker 0 doesn't
        // advance and can reach the branch below. With the race zero at 10 s and a crossing at
        // 12.5 s, that branch adds 2.5 s to _lastLapTotalTime, and the lap time restarts from 0.
        if (args.NextRaceMarkerIndex > NextCheckpointIndex)
            Advance(args);
        // The first lap is timed from the start line, not from the start signal.
        else if (args is { RaceMarker: RaceStart, RaceMarkerIndex: 0, IsRaceFinished: false } && RaceStarted)
            _lastLapTotalTime += ComputeLapTime(args.Time);
    }

    protected virtual void OnStartLineCrossed(IRaceMarker marker, bool isRollingStartEnabled, float time) => RaiseStartLineCrossedEvent();

    private void Advance(RaceMarkerCrossedEventArgs args)
    {
        if (args.RaceMarker is { IsReturnCheckpoint: true })
            ReverseTrack = !ReverseTrack;
        // Goes first because the next line reads the CurrentCheckpointIndex set here. When a lap
        // ends, listeners to ActivateNextMarkerEvent therefore get the new lap number with the old
        // lap's time.
        ActivateNextMarker(args);
        int entry = _chrono.GetCheckpointSequenceIndex(CurrentCheckpointIndex);
        if (_chrono.IsCheckpoint(entry))
            OnCheckpoint(entry, args.Time);
        else if (_chrono.IsNewLapMarker(entry))
            OnNewLap(args);
    }

    private void ActivateNextMarker(RaceMarkerCrossedEventArgs args)
    {
        CurrentCheckpointIndex = args.RaceMarkerIndex;
        NextCheckpointIndex = args.NextRaceMarkerIndex;
        CurrentLap = args.RaceLapIndex;
        RaiseNextMarker(_chrono.GetCheckpointSequenceIndex(NextCheckpointIndex), CurrentCheckpointIndex);
    }

    private void RaiseNextMarker(int entry, int markerIndex)
    {
        if (_activateNextMarkerEvent.Alive is not { } activateNextMarker)
            return;
        activateNextMarker(
            _chrono.CheckpointSequence[entry],
            _chrono.IsCheckpoint(entry),
            new LapData(_racer, CurrentLap, LapTimeInSeconds, CurrentRaceTime, isBestLap: false, markerIndex, isEnd: false)
        );
    }

    private void OnCheckpoint(int entry, float time)
    {
        // Entry 1 closes sector 0 and entry 2 closes sector 1; the last sector is left to
        // OnNewLap. Without a sector, no event is raised and LastCheckpointTime stays.
        if (GetSectorById(entry - 1) is not { } sector)
            return;
        float lapTime = ComputeLapTime(time);
        // A lap time of 48 s with the previous checkpoint at 30 s gives 18 s. The setter also
        // updates the sector's best time.
        sector.SectorTime = lapTime - LastCheckpointTime;
        if (_checkpointEvent.Alive is { } checkpointPassed)
        {
            checkpointPassed(
                new LapData(_racer, CurrentLap, LapTimeInSeconds, CurrentRaceTime, isBestLap: false, CurrentCheckpointIndex, isEnd: false)
            );
        }
        LastCheckpointTime = lapTime;
    }

    private void OnNewLap(RaceMarkerCrossedEventArgs args)
    {
        // Must be computed before _lastLapTotalTime grows below, or it would come out as 0.
        float lapTime = ComputeLapTime(args.Time);
        if (GetSectorById(_sectors.Count - 1) is { } sector)
            sector.SectorTime = lapTime - LastCheckpointTime;
        CurrentLap = args.RaceLapIndex;
        _lapTimes.Add(lapTime);
        // Moves the start of the next lap to this crossing: laps of 90 s and 88 s put it 178 s
        // after the first lap's start.
        _lastLapTotalTime += lapTime;
        bool isBest = lapTime < BestLapTime;
        if (isBest)
            BestLapTime = lapTime;
        LapTimeInSeconds = 0f;
        // CurrentLap already holds the new lap's index, so with a LapCount of 3 isEnd is true once
        // that index reaches 3.
        if (_newLapEvent.Alive is { } newLapStarted)
        {
            newLapStarted(
                new LapData(
                    _racer,
                    CurrentLap,
                    lapTime,
                    CurrentRaceTime,
                    isBest,
                    CurrentCheckpointIndex,
                    isEnd: CurrentLap >= RaceMode.RaceModeSettings!.LapCount
                )
            );
        }
        // Sector times are differences within one lap, so the next lap's first sector must count
        // from 0.
        LastCheckpointTime = 0f;
    }
}

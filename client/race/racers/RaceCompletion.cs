using Vehicle;
using Zorvik.Catalogs;
using Zorvik.TrackCommon;

/// <summary>Measures how much of the race and of the current lap a car has completed.</summary>
public sealed class RaceCompletion
{
    private IRace? _race;
    private Actor? _actor;
    private bool _hasCrossedStartingLine;

    private static IRaceMode? RaceMode => GameManager.TryGetInstance?.CurrentGameMode as IRaceMode;

    public void Init(IRace race, Actor trackedActor)
    {
        _race = race;
        _actor = trackedActor;
        trackedActor.RaceMarkerCrossedEventHandler += OnMarkerCrossed;
        if (RaceMode is { } mode)
            mode.RestartRaceEvent += OnRaceRestarted;
        if (race.MarkerTimes.Count == 0)
            Logger.LogWarning(nameof(RaceCompletion), "No race marker time");
    }

    /// <summary>Returns the completed fraction of the race, from 0 to 1. It stays 0 until the start line is crossed.</summary>
    public float GetCompletion() => IsCounting ? Maths.Clamp01(_actor!.RacingLineDistance / (_actor.RaceLapLength * _race!.LapCount)) : 0f;

    /// <summary>Returns the completed fraction of the current lap, from 0 to 1. It stays 0 until the start line is crossed.</summary>
    public float GetLapCompletion() =>
        IsCounting ? Maths.Clamp01((_actor!.RacingLineDistance - _actor.LapsDone * _actor.RaceLapLength) / _actor.RaceLapLength) : 0f;

    public bool IsLastLap() => _race is not null && _actor is not null && _race.LapCount == _actor.LapsDone + 1;

    public void Delete()
    {
        if (RaceMode is { } mode)
            mode.RestartRaceEvent -= OnRaceRestarted;
        if (_actor is not null)
            _actor.RaceMarkerCrossedEventHandler -= OnMarkerCrossed;
        _race = null;
        _actor = null;
    }

    private bool IsCounting => _race is not null && _actor is not null && _hasCrossedStartingLine && CurrentTrack.HasInstance;

    private void OnMarkerCrossed(object? sender, RaceMarkerCrossedEventArgs args) => _hasCrossedStartingLine = true;

    private void OnRaceRestarted() => _hasCrossedStartingLine = false;
}

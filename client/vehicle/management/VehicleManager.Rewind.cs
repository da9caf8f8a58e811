using Vehicle;

// Rewinding the whole race.
public sealed partial class VehicleManager
{
    private const float NotRewinding = -1f;

    private bool _isRewinding;
    private float _rewindCoefficient = NotRewinding;
    private Listeners<Action<bool>> _rewindStartEnd;

    /// <summary>Raised with true when a rewind starts, and with false when it ends.</summary>
    public event Action<bool> RewindStartEndEventHandler
    {
        add => _rewindStartEnd.Add(value);
        remove => _rewindStartEnd.Remove(value);
    }

    public bool IsRewinding
    {
        get => _isRewinding;
        set
        {
            _isRewinding = value;
            foreach (GhostCar car in _recordedCars)
                car.IsRewinding = value;
            _rewindCoefficient = value && _playerVehicles is [{ } main, ..] ? main.GhostWriter.RewindCoefficient : NotRewinding;
        }
    }

    /// <summary>Position of a rewind, from 0 (the oldest recorded moment) to 1 (now). -1 while there is no rewind.</summary>
    public float RewindCoefficient
    {
        get => _rewindCoefficient;
        set
        {
            if (!_isRewinding)
                return;
            _rewindCoefficient = value;
            foreach (GhostCar car in _recordedCars)
                car.RewindCoefficient = value;
        }
    }

    /// <summary>
    /// Moves all cars back or forward in the recording. Returns true if this works for all players, for all ghosts or for all AI rivals. Otherwise,
    /// ends the rewind and returns false.
    /// </summary>
    /// <param name="timeShift">In seconds. Negative values go back.</param>
    public bool TryRewind(float timeShift, bool updateGround)
    {
        IsRewinding = true;
        bool canPlayers = Rewind(Array.ConvertAll(_playerVehicles, static player => player.GhostWriter));
        bool canGhosts = _ghostReaders.Length > 0 && Rewind(_ghostReaders);
        bool canRivals = _aiGhostWriters.Length > 0 && Rewind(_aiGhostWriters);
        bool canAny = canPlayers || canGhosts || canRivals;
        IsRewinding = canAny;
        return canAny;

        bool Rewind(GhostCar[] cars)
        {
            bool canAll = true;
            foreach (GhostCar car in cars)
                canAll &= car.TryRewind(timeShift, updateGround);
            return canAll;
        }
    }

    public void OnRewindStarted()
    {
        IsRewinding = true;
        PauseSounds(true);
    }

    /// <summary>Ends the rewind of the players' and the opponents' cars at the selected moment.</summary>
    public void OnRewindEnding()
    {
        foreach (PlayerVehicleData player in _playerVehicles)
            player.Dynamics?.TryStopRewinding();
        foreach (Actor actor in _aiVehicleActors)
            if (actor != null)
                actor.Dynamics.TryStopRewinding();
    }

    public void OnRewindEnded()
    {
        IsRewinding = false;
        PauseSounds(false);
    }

    private void PauseSounds(bool isPaused)
    {
        foreach (PlayerVehicleData player in _playerVehicles)
            player.Actor.HasSoundPaused = isPaused;
        _rewindStartEnd.Alive?.Invoke(isPaused);
    }
}

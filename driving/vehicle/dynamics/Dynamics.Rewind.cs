using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Rewinding, in a race or in a replay. During a rewind, the vehicle's time comes from the recording.</summary>
public abstract partial class Dynamics
{
    /// <summary>Size in bytes of the data that <see cref="TryWriteRewindData"/> writes.</summary>
    private const int RewindDataSize = 8 * sizeof(float) + 2;

    private readonly List<IRewinderUserData> _rewinderUserData = [];
    private int _rewinderUserDataBufferSize;

    public bool IsReplayWriterRewinding
    {
        get => _replayWriter is { IsWriting: true, IsRewinding: true };
        set
        {
            if (IsWritingReplay)
                _replayWriter!.IsRewinding = value;
        }
    }

    public bool IsReplayReaderRewinding
    {
        get => _replayReader is { IsRewinding: true };
        set
        {
            if (_replayReader is not null)
                _replayReader.IsRewinding = value;
        }
    }

    public float ReplayWriterRewindCoefficient
    {
        get => _replayWriter!.RewindCoefficient;
        set => _replayWriter!.RewindCoefficient = value;
    }

    public float ReplayReaderRewindCoefficient
    {
        get => _replayReader!.RewindCoefficient;
        set => _replayReader!.RewindCoefficient = value;
    }

    public bool IsRewinding
    {
        get => IsReplayWriterRewinding || IsReplayReaderRewinding;
        set
        {
            if (IsRewinding == value)
                return;
            if (value)
                TryStartRewinding();
            else
                TryStopRewinding();
        }
    }

    /// <summary>Position in the history: 0 is its start, 1 is now. -1 while there is no rewind.</summary>
    public float RewindCoefficient
    {
        get =>
            IsReplayWriterRewinding ? ReplayWriterRewindCoefficient
            : IsReplayReaderRewinding ? ReplayReaderRewindCoefficient
            : -1f;
        set
        {
            using Lock.Scope hold = LockUpdates();
            if (IsReplayWriterRewinding)
                ReplayWriterRewindCoefficient = value;
            if (IsReplayReaderRewinding)
                ReplayReaderRewindCoefficient = value;
        }
    }

    /// <summary>Adds data that is rewound together with the vehicle. Returns false if rewinding is disabled.</summary>
    public bool TryAddRewinderUserData(IRewinderUserData userData)
    {
        if (!DynamicsManager.Instance.IsRewindModeEnabled)
            return false;
        _replayWriter?.Rewinder?.TryAddUserData(userData);
        _replayReader?.Rewinder?.TryAddUserData(userData);
        _rewinderUserData.Add(userData);
        _rewinderUserDataBufferSize += userData.GetRewindDataSize();
        return true;
    }

    /// <summary>Discards the recorded moments. A later rewind leads back to this one at most.</summary>
    public void ClearRewindHistory()
    {
        using Lock.Scope hold = LockUpdates();
        _replayWriter?.Rewinder?.Clear();
    }

    public bool TryStartRewinding()
    {
        lock (_simulationUpdateLocker)
        {
            FinishQueuedUpdate();
            IsReplayWriterRewinding = true;
            IsReplayReaderRewinding = true;
            if (!IsRewinding)
                return false;
            IsTimeLocked = true;
            TryRaiseEvent(EventType.StartRewinding, true);
            return true;
        }
    }

    public bool TryStopRewinding()
    {
        lock (_simulationUpdateLocker)
        {
            FinishQueuedUpdate();
            IsReplayWriterRewinding = false;
            IsReplayReaderRewinding = false;
            if (IsRewinding || _isDestroyed)
                return false;
            RestoreLaterBrokenParts();
            UpdateRigidBodyMotion(true);
            OnTransformComponentUpdated();
            _elapsedTime = 0f;
            IsTimeLocked = false;
            TryRaiseEvent(EventType.StopRewinding, true);
            return true;
        }
    }

    /// <param name="timeShift">In seconds. Negative values go back.</param>
    public bool TryRewind(float timeShift, bool updateGround)
    {
        if (IsSimulationPaused)
            return false;
        lock (_simulationUpdateLocker)
        {
            FinishQueuedUpdate();
            bool hasWriterRewound = TryRewindReplayWriter(timeShift, updateGround);
            return TryRewindReplayReader(timeShift, updateGround) || hasWriterRewound;
        }
    }

    public bool TryRewindReplayWriter(float timeShift, bool updateGround) =>
        IsReplayWriterRewinding && _replayWriter!.TryRewind(timeShift, updateGround);

    public bool TryRewindReplayReader(float timeShift, bool updateGround) =>
        IsReplayReaderRewinding && _replayReader!.TryRewind(timeShift, updateGround);

    public int GetRewindDataSize() => RewindDataSize;

    public bool TryWriteRewindData(SerializationWriter writer)
    {
        writer.Write((float)_totalElapsedTime);
        writer.Write(PitchAngleInDeg);
        writer.Write(RollAngleInDeg);
        writer.Write((byte)_gearBox.RatioId);
        writer.Write(_engine.Velocity);
        writer.Write(_engine.Position);
        writer.Write(_brakingControl.HandBrakePosition);
        writer.Write(_brakingControl.Position);
        writer.Write(_steeringControl.PositionCommand);
        writer.Write(IsOpponentCollisionIgnored);
        return true;
    }

    public bool TryReadRewindData(SerializationReader reader, float timeOffset)
    {
        _totalElapsedTime = reader.ReadSingle();
        _frameCount = (float)(_totalElapsedTime / DynamicsManager.Instance.FixedDeltaTime);
        PitchAngleInDeg = reader.ReadSingle();
        RollAngleInDeg = reader.ReadSingle();
        _gearBox.RatioId = (GearBoxRatio)reader.ReadByte();
        _engine.Velocity = reader.ReadSingle();
        _engine.Position = reader.ReadSingle();
        _brakingControl.HandBrakePositionCommand = reader.ReadSingle();
        _brakingControl.Position = reader.ReadSingle();
        _steeringControl.PositionCommand = reader.ReadSingle();
        IsOpponentCollisionIgnored = reader.ReadBoolean();
        return true;
    }

    /// <summary>Disables collisions during the rewind.</summary>
    public void StartRewinding()
    {
        HasRigidBodyCollision = false;
        _collider.Clear();
    }

    public void StopRewinding()
    {
        DisableOpponentCollision(IsOpponentCollisionIgnored);
        HasRigidBodyCollision = HasCollision;
    }

    public void DestroyRewindData() { }
}

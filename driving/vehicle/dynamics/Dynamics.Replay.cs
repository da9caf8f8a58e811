namespace Zorvik.Vehicle;

/// <summary>Records a vehicle, and moves it according to a recording.</summary>
public abstract partial class Dynamics
{
    private readonly List<IReplayUserData> _replayUserData = [];
    private BaseReplayWriter? _replayWriter;
    private BaseReplayReader? _replayReader;

    /// <summary>The recording that the reader is playing.</summary>
    private byte[]? _replayContent;

    public BaseReplayWriter? ReplayWriter => _replayWriter;
    public BaseReplayReader? ReplayReader => _replayReader;
    public bool HasReplayWriter => _replayWriter is not null;
    public bool HasReplayReader => _replayReader is not null;
    public bool IsWritingReplay => _replayWriter is { IsWriting: true };
    public bool IsReadingReplay => _replayReader is { IsReading: true };
    public bool IsReadingDeterministReplay => _replayReader is { IsReading: true, Mode: ReplayMode.Determinist };
    public bool IsReadingKeyframeReplay => _replayReader is { IsReading: true, Mode: ReplayMode.Keyframe };
    public float FrameCountAtStop => _replayWriter?.FrameCountAtStop ?? 0f;

    /// <summary>Playback speed of the replay. Can't be changed while the time scale is locked.</summary>
    public float ReplayReaderTimeScale
    {
        get => _replayReader?.TimeScale ?? 1f;
        set
        {
            if (_replayReader is not null && !DynamicsManager.Instance.IsTimeScaleLocked)
                _replayReader.TimeScale = value;
        }
    }

    /// <summary>Adds data to all replays that start from now on.</summary>
    public void AddReplayUserData(IReplayUserData userData) => _replayUserData.Add(userData);

    /// <summary>Starts to record. Returns false before the vehicle was placed. An existing writer starts again.</summary>
    public bool TryStartWritingReplay(ReplayMode replayMode, bool hasRewindMode)
    {
        lock (_simulationUpdateLocker)
        {
            FinishQueuedUpdate();
            if (_isDestroyed || !IsMotionInitialized)
                return false;
            if (_replayWriter is not null)
            {
                _replayWriter.Restart();
            }
            else
            {
                if (!_TryCreateReplayWriter(replayMode, hasRewindMode))
                    return false;
                _replayWriter!.Start();
            }
            _replayWriter.TryWrite(1f);
            return true;
        }
    }

    public bool TryStopWritingReplay(out byte[]? replayContent, bool disposeReplayWriter)
    {
        using Lock.Scope hold = LockUpdates();
        return TryStopWritingReplay(GetTime(), out replayContent, disposeReplayWriter);
    }

    public bool TryStopWritingReplay(float duration, out byte[]? replayContent, bool disposeReplayWriter)
    {
        replayContent = null;
        lock (_simulationUpdateLocker)
        {
            FinishQueuedUpdate();
            if (_replayWriter is null)
                return false;
            bool isStopped = _replayWriter.TryStop(duration, out replayContent);
            if (disposeReplayWriter)
                _DisposeReplayWriter();
            return isStopped;
        }
    }

    /// <summary>Starts to play a recording. Null or the current recording restarts the replay.</summary>
    public bool TryStartReadingReplay(bool isMotionLocked, byte[]? replayContent, bool hasRewindMode)
    {
        lock (_simulationUpdateLocker)
        {
            FinishQueuedUpdate();
            if (_isDestroyed)
                return false;
            return replayContent is null || (_replayContent is not null && replayContent.AsSpan().SequenceEqual(_replayContent))
                ? TryRestartReadingReplay(isMotionLocked)
                : TryStartReadingNewReplay(isMotionLocked, replayContent, hasRewindMode);
        }
    }

    public bool TryStopReadingReplay(bool disposeReplayReader)
    {
        lock (_simulationUpdateLocker)
        {
            FinishQueuedUpdate();
            if (_replayReader is null)
                return false;
            bool isStopped = _replayReader.TryStop();
            if (disposeReplayReader)
                _DisposeReplayReader();
            return isStopped;
        }
    }

    /// <param name="replayContentSize">-1 for all of the content.</param>
    public bool TryCreateReplayReader(
        byte[]? replayContent,
        bool hasRewindMode,
        out BaseReplayReader? replayReader,
        int replayContentIndex,
        int replayContentSize
    )
    {
        replayReader = replayContent is not { Length: > 0 }
            ? null
            : CreateReplayReader(
                replayContent,
                replayContentIndex,
                replayContentSize,
                hasRewindMode && DynamicsManager.Instance.IsRewindModeEnabled
            );
        return replayReader is not null;
    }

    public bool _TryCreateReplayWriter(ReplayMode replayMode, bool hasRewindMode)
    {
        _replayWriter = CreateReplayWriter(replayMode, hasRewindMode && DynamicsManager.Instance.IsRewindModeEnabled);
        return _replayWriter is not null;
    }

    public bool _TryCreateReplayReader(byte[]? replayContent, bool hasRewindMode, int replayContentIndex, int replayContentSize) =>
        TryCreateReplayReader(replayContent, hasRewindMode, out _replayReader, replayContentIndex, replayContentSize);

    public bool _TryDisposeReplayWriter()
    {
        lock (_simulationUpdateLocker)
        {
            FinishQueuedUpdate();
            bool isThere = HasReplayWriter;
            _DisposeReplayWriter();
            return isThere;
        }
    }

    public bool _TryDisposeReplayReader()
    {
        lock (_simulationUpdateLocker)
        {
            FinishQueuedUpdate();
            bool isThere = HasReplayReader;
            _DisposeReplayReader();
            return isThere;
        }
    }

    protected virtual BaseReplayWriter? CreateReplayWriter(ReplayMode replayMode, bool hasRewindMode) =>
        BaseReplayWriter.CreateInstance(
            this,
            replayMode,
            [.. _replayUserData],
            hasRewindMode,
            hasRewindMode ? [.. _rewinderUserData] : [],
            hasRewindMode ? _rewinderUserDataBufferSize : 0
        );

    protected virtual BaseReplayReader? CreateReplayReader(byte[] content, int contentIndex, int contentSize, bool hasRewindMode) =>
        BaseReplayReader.CreateInstance(
            this,
            content,
            contentIndex,
            contentSize,
            [.. _replayUserData],
            hasRewindMode,
            hasRewindMode ? [.. _rewinderUserData] : [],
            hasRewindMode ? _rewinderUserDataBufferSize : 0
        );

    protected virtual void PreReadKeyframeReplay(float deltaTime)
    {
        UpdateSlowness();
        UpdateGround(deltaTime);
    }

    protected virtual void PostReadKeyframeReplay(float deltaTime)
    {
        _brakingControl.Update(deltaTime);
        _steeringControl.Update(deltaTime);
        SaveLiteMotion();
    }

    private bool TryRestartReadingReplay(bool isMotionLocked)
    {
        if (_replayReader is null)
            return false;
        _Restart();
        _replayReader.Restart();
        if (!_TryReadReplay(DynamicsManager.Instance.FixedDeltaTime))
            return false;
        UpdateRigidBodyTransform(false);
        TryLockMotion(isMotionLocked);
        return true;
    }

    private bool TryStartReadingNewReplay(bool isMotionLocked, byte[] replayContent, bool hasRewindMode)
    {
        try
        {
            _DisposeReplayReader();
            if (!_TryCreateReplayReader(replayContent, hasRewindMode, 0, -1))
                return false;
            _replayReader!.Start();
            _replayReader.TryRead(1f);
            _replayContent = replayContent;
            UpdateRigidBodyTransform(false);
            TryLockMotion(isMotionLocked);
            return true;
        }
        catch (Exception error)
        {
            Log.Warning($"{Name} - TryStartReadingReplay exception: {error.Message}, replayContentSize: {replayContent.Length}", error);
            _DisposeReplayReader();
            _Restart();
            return false;
        }
    }

    /// <summary>Updates the vehicle from its replay. Stops the replay after a reading error.</summary>
    private bool _TryReadReplay(float deltaTime)
    {
        BaseReplayReader reader = _replayReader!;
        try
        {
            _collider.Simulate(deltaTime);
            bool isKeyframe = IsReadingKeyframeReplay;
            bool isDeterminist = IsReadingDeterministReplay;
            if (isKeyframe)
                PreReadKeyframeReplay(deltaTime);
            // Simulate first, because the recorded controls apply to the next step.
            if (isDeterminist)
                Simulate(deltaTime);
            float frames = deltaTime / DynamicsManager.Instance.FixedDeltaTime;
            reader.TryRead(frames);
            if (isDeterminist)
            {
                if (IsWritingReplay)
                    _replayWriter!.TryWrite(frames);
            }
            else if (isKeyframe)
            {
                AdvanceTime(deltaTime);
                PostReadKeyframeReplay(deltaTime);
            }
            return true;
        }
        catch (Exception error)
        {
            Log.Warning(
                $"Dynamics - TryReadReplay exception: {error.Message}, replayContentSize: {reader.Reader.BaseStream.Length}",
                error
            );
            bool tellsItsEnd = reader.BytesRemaining == 0;
            if (reader.TryStop() && !tellsItsEnd)
                TryRaiseReplayEvent(EventType.ReplayStop, true);
            return false;
        }
    }

    private void _DisposeReplayWriter()
    {
        _replayWriter?.Dispose();
        _replayWriter = null;
    }

    private void _DisposeReplayReader()
    {
        _replayReader?.Dispose();
        _replayReader = null;
        _replayContent = null;
    }

    private void DestroyReplay()
    {
        _DisposeReplayWriter();
        _DisposeReplayReader();
        _replayUserData.Clear();
        _rewinderUserData.Clear();
    }
}

using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>
/// Moves a vehicle according to a recording: first during the countdown, then during the race. Derived classes read the race in the format of their
/// mode.
/// </summary>
public abstract partial class BaseReplayReader : BaseReplay
{
    /// <summary>Factor for the estimated remaining time of a paused replay.</summary>
    private const float PausedTimeCoefficient = 10f;

    protected readonly SerializationReader _reader;

    private readonly ReplayHeader _header;
    private readonly LockedMotion _lockedMotion = new();
    private LockedMotion _previousLockedMotion = new();
    private LockedMotion _nextLockedMotion = new();
    private bool _isInitialMotionRead;
    private bool _isReadingLockedMotionSequence;
    private float _nextLockedMotionFrameIntervalSize;
    private float _lockedMotionFrameCount;
    private float[] _checkpointFrameCounts = [];
    private float _timeScale = 1f;
    private float _time;

    /// <summary>Simulated frames since the end of the recording. Negative while rewinding into the recording.</summary>
    private float _additionalFrameCount;

    private protected BaseReplayReader(
        Dynamics dynamics,
        SerializationReader reader,
        ReplayHeader header,
        int rewinderBufferSize,
        IRewinderUserData[] rewinderUserData
    )
        : base(dynamics, rewinderBufferSize, rewinderUserData)
    {
        _reader = reader;
        _header = header;
    }

    public abstract ReplayMode Mode { get; }
    public bool IsReading { get; private set; }
    public SerializationReader Reader => _reader;
    public int Version => _header.Version;

    /// <summary>Remaining size of the recorded motion, in bytes.</summary>
    public int BytesRemaining => _header.CheckpointFrameCountsPosition - (int)_reader.BaseStream.Position;

    /// <summary>The frames at which the recorded vehicle has crossed its checkpoints, in order.</summary>
    public IReadOnlyList<float> CheckpointFrameCounts => _checkpointFrameCounts;

    /// <summary>Speed of the playback. 1 is the original speed.</summary>
    public float TimeScale
    {
        get => _timeScale;
        set => _timeScale = MathF.Max(0f, value);
    }

    /// <summary>Current position of the recorded vehicle on the racing line, in metres.</summary>
    public float RacingLineDistance { get; protected set; }

    /// <summary>
    /// The vehicle's race time in the previous playback, in seconds. Estimated if the vehicle hadn't finished; <see cref="float.MaxValue"/> if it
    /// hadn't moved.
    /// </summary>
    public float PreviousTime { get; private set; }

    public float ScaledTime => FrameCount * FixedDeltaTime;

    /// <summary>Creates a reader for a recording. Returns null if the recording can't be read.</summary>
    /// <param name="contentSize">-1 for the rest of the content.</param>
    public static BaseReplayReader? CreateInstance(
        Dynamics dynamics,
        byte[] content,
        int contentIndex,
        int contentSize,
        IReplayUserData[] userData,
        bool hasRewindMode,
        IRewinderUserData[] rewinderUserData,
        int rewinderUserDataBufferSize
    )
    {
        try
        {
            SerializationReader reader = CreateReaderInstance(content, contentIndex, contentSize);
            ReplayHeader header = ReplayHeader.Read(reader, userData);
            BaseReplayReader? replay = header.Mode switch
            {
                ReplayMode.Empty => new EmptyReplayReader(dynamics, reader, header),
                ReplayMode.Keyframe when header.Version < ReplayHeader.FirstWithLiteKeyframes => new KeyframeReplayReader_V4OrLower(
                    dynamics,
                    reader,
                    header,
                    FrameSize(KeyframeReplayReader.RewinderBufferSize),
                    rewinderUserData
                ),
                ReplayMode.Keyframe => new KeyframeReplayReader(
                    dynamics,
                    reader,
                    header,
                    FrameSize(KeyframeReplayReader.RewinderBufferSize),
                    rewinderUserData
                ),
                ReplayMode.Determinist => new DeterministReplayReader(
                    dynamics,
                    reader,
                    header,
                    FrameSize(DeterministReplayReader.RewinderBufferSize),
                    rewinderUserData
                ),
                _ => null,
            };
            replay?.ReadContent(userData);
            return replay;
        }
        catch (Exception error)
        {
            Log.Warning($"BaseReplayReader - a recording of {content.Length} bytes can't be read: {error.Message}", error);
            return null;
        }

        int FrameSize(int ownSize) => hasRewindMode ? rewinderUserDataBufferSize + ownSize : 0;
    }

    public void Start()
    {
        lock (_locker)
            _Start();
    }

    public void Restart()
    {
        lock (_locker)
        {
            IsRewinding = false;
            _Restart();
        }
    }

    /// <summary>Moves the vehicle. Returns false while it is locked, and at the end.</summary>
    public bool TryRead(float deltaFrameCount)
    {
        lock (_locker)
        {
            if (!IsReading || IsRewinding)
                return false;
            bool isMoving = TryReadMotion(_timeScale * deltaFrameCount);
            if (isMoving)
            {
                float previous = FrameCount;
                FrameCount += deltaFrameCount;
                _time += _timeScale * DynamicsManager.Instance.ScaledFixedDeltaTime;
                RecordRewindFrameIfNew(previous, FrameCount);
            }
            // Raise this event immediately instead of queuing it for the main thread, because listeners must follow the vehicle in the same step.
            _dynamics.TryRaiseReplayEvent(
                isMoving ? EventType.ReplayMotionRead : EventType.ReplayMotionLockedRead,
                isEventRaisedOnMainThread: false
            );
            return isMoving;
        }
    }

    public bool TryStop()
    {
        lock (_locker)
        {
            if (!IsReading)
                return false;
            Stop();
            return true;
        }
    }

    /// <summary>Estimates the vehicle's time for the whole race, in seconds. Returns false if the vehicle hasn't moved yet.</summary>
    /// <param name="frameCount">
    /// The frames of the player's race so far. If the vehicle has fewer frames, its estimated time becomes longer in proportion.
    /// </param>
    public bool TryComputeExpectedRaceTime(float frameCount, out float expectedRaceTime)
    {
        expectedRaceTime = float.MaxValue;
        if (FrameCount == 0f)
            return false;
        float time = ScaledTime;
        if (!_dynamics.IsRaceFinished)
            time += MathF.Max(0f, _header.Duration - _time) * (_timeScale == 0f ? PausedTimeCoefficient : 1f / _timeScale);
        expectedRaceTime = time * frameCount / FrameCount;
        return true;
    }

    protected override void Dispose(bool disposing)
    {
        IsReading = false;
        _reader.Close();
        _checkpointFrameCounts = [];
        base.Dispose(disposing);
    }

    /// <summary>Reads the initial motion and the countdown. Derived classes call this method first, and only continue if it returns true.</summary>
    /// <param name="deltaFrameCount">Number of recorded frames to play.</param>
    protected virtual bool TryReadMotion(float deltaFrameCount)
    {
        if (!IsReading)
            return false;
        if (!_isInitialMotionRead)
            ReadInitialMotion();
        if (!_dynamics.IsMotionLocked && !_dynamics.IsMotionLockedNextUpdate)
        {
            while (_isReadingLockedMotionSequence)
                ReadLockedMotion();
            return true;
        }
        if (_isReadingLockedMotionSequence)
            AdvanceLockedMotion(deltaFrameCount);
        return false;
    }

    protected virtual void _Start() => IsReading = true;

    protected virtual void _Restart()
    {
        IsReading = true;
        _reader.BaseStream.Position = _header.MotionPosition;
        _isInitialMotionRead = false;
        TryComputeExpectedRaceTime(FrameCount, out float expectedRaceTime);
        PreviousTime = expectedRaceTime;
        _additionalFrameCount = 0f;
        _time = 0f;
        FrameCount = 0f;
        Rewinder?.Clear();
        // Listeners expect restarts in EventHandler, not in ReplayEventHandler.
        _dynamics.TryRaiseEvent(EventType.ReplayRestart, isEventRaisedOnMainThread: true);
    }

    /// <summary>Stops the replay. Only raises an event if the recording has ended.</summary>
    protected virtual void Stop()
    {
        IsReading = false;
        _dynamics.IsStateLocked = false;
        if (BytesRemaining == 0)
            _dynamics.TryRaiseReplayEvent(EventType.ReplayStop, isEventRaisedOnMainThread: true);
    }

    private void ReadInitialMotion()
    {
        BaseMotion motion = _dynamics.CreateMotionInstance()!;
        motion.Deserialize(_reader);
        _previousLockedMotion.Set(motion);
        _lockedMotion.Set(motion);
        _dynamics.SetInitialMotion(motion, raiseEvent: true);
        // Keep the vehicle active, because an inactive vehicle would stop abruptly at the end of the recording. Deterministic replays
        // simulate the vehicle, which changes its state itself.
        _dynamics.ForceState(DynamicsState.Activated, isStateLocked: Mode != ReplayMode.Determinist);
        _isInitialMotionRead = true;
        ReadLockedMotion();
        _dynamics.TryRaiseReplayEvent(EventType.ReplayInitialized, isEventRaisedOnMainThread: true);
    }

    private void ReadLockedMotion()
    {
        _isReadingLockedMotionSequence = _reader.ReadBoolean();
        if (!_isReadingLockedMotionSequence)
            return;
        _nextLockedMotion.Deserialize(_reader);
        _nextLockedMotionFrameIntervalSize = _reader.ReadByte();
        _lockedMotionFrameCount = 0f;
    }

    private void AdvanceLockedMotion(float deltaFrameCount)
    {
        _lockedMotionFrameCount += deltaFrameCount;
        if (_lockedMotionFrameCount < _nextLockedMotionFrameIntervalSize)
        {
            _lockedMotion.Lerp(_previousLockedMotion, _nextLockedMotion, _lockedMotionFrameCount / _nextLockedMotionFrameIntervalSize);
            _dynamics.ApplLockedMotion(_lockedMotion);
            return;
        }
        _dynamics.ApplLockedMotion(_nextLockedMotion);
        (_previousLockedMotion, _nextLockedMotion) = (_nextLockedMotion, _previousLockedMotion);
        if (BytesRemaining > 0)
            ReadLockedMotion();
        else
            Stop();
    }
}

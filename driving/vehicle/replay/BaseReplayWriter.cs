using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Records a vehicle during its simulation: first the countdown, then the race. Checkpoints and user data follow at the end.</summary>
public abstract partial class BaseReplayWriter : BaseReplay
{
    public const int RewinderBufferSize = 132;

    /// <summary>In metres. Crossings before this distance belong to the start line and aren't recorded.</summary>
    public const float MinDistanceToAddCheckpoint = 5f;

    /// <summary>Frames between two records of a locked vehicle, unless its gear changes.</summary>
    public const byte LockedMotionFrameIntervalSize = 2;

    private const int InitialCapacity = 4096;
    private const float MinRaceCompleteCoefficient = 0.1f;

    protected readonly SerializationWriter _writer;

    /// <summary>Number of frames that <see cref="WriteFrameInterval"/> hasn't written yet. May include a fraction of a frame.</summary>
    protected float _frameIntervalSize;

    private readonly IReplayUserData[] _userData;
    private readonly int _durationStreamPosition;
    private readonly int _initialStreamPosition;
    private readonly List<(int Key, float FrameCount)> _checkpointFrameCounts = new(64);
    private LockedMotion _lockedMotion = new();
    private GearBoxRatio _gearBoxRatioId = GearBoxRatio.Count;
    private bool _isInitialMotionWritten;
    private bool _isLockedMotionSequenceEnded;
    private float _duration = -1f;
    private float _raceCompleteCoefficientAtStop;

    protected BaseReplayWriter(
        Dynamics dynamics,
        SerializationWriter writer,
        IReplayUserData[] userData,
        int rewinderBufferSize,
        IRewinderUserData[] rewinderUserData
    )
        : base(dynamics, rewinderBufferSize, rewinderUserData)
    {
        _writer = writer;
        _userData = userData;
        writer.Write(Replay.Version);
        _durationStreamPosition = StreamPosition;
        WriteHeaderEnd(duration: 0f, checkpointFrameCountsPosition: 0, userDataPosition: 0);
        _initialStreamPosition = StreamPosition;
    }

    /// <summary>Whether updates are recorded. Can be set to false temporarily.</summary>
    public bool IsWriting { get; set; }
    public float FrameCountAtStop { get; private set; }

    /// <summary>Duration of the recording in seconds.</summary>
    public float Time => FrameCount * FixedDeltaTime;

    private int StreamPosition
    {
        get => (int)_writer.BaseStream.Position;
        set => _writer.BaseStream.Position = value;
    }

    /// <summary>Creates a writer. Returns null for an unknown mode.</summary>
    /// <param name="hasRewindMode">Whether to keep a history, so that the player can rewind.</param>
    public static BaseReplayWriter? CreateInstance(
        Dynamics dynamics,
        ReplayMode mode,
        IReplayUserData[] userData,
        bool hasRewindMode,
        IRewinderUserData[] rewinderUserData,
        int rewinderUserDataBufferSize
    )
    {
        if (mode is < 0 or >= ReplayMode.Count)
            return null;
        SerializationWriter writer = SerializationWriter.CreateInstance(InitialCapacity, allowUpdateHeader: true, length: -1);
        writer.Write((byte)mode);
        return mode switch
        {
            ReplayMode.Determinist => new DeterministReplayWriter(
                dynamics,
                writer,
                userData,
                FrameSize(RewinderBufferSize),
                rewinderUserData
            ),
            ReplayMode.Keyframe => new KeyframeReplayWriter(
                dynamics,
                writer,
                userData,
                FrameSize(KeyframeReplayWriter.RewinderBufferSize),
                rewinderUserData
            ),
            _ => new EmptyReplayWriter(dynamics, writer, userData, FrameSize(RewinderBufferSize), rewinderUserData),
        };

        int FrameSize(int ownSize) => hasRewindMode ? rewinderUserDataBufferSize + ownSize : 0;
    }

    public void Start()
    {
        lock (_locker)
            _Start();
    }

    /// <summary>Discards the recording and starts a new one.</summary>
    public void Restart()
    {
        lock (_locker)
        {
            IsRewinding = false;
            _Restart();
        }
    }

    /// <summary>Records a simulation update. Frames aren't counted while the vehicle is locked or rewound.</summary>
    public bool TryWrite(float deltaFrameCount)
    {
        lock (_locker)
        {
            if (!IsWriting || IsRewinding || !TryWriteMotion(deltaFrameCount))
                return false;
            float previous = FrameCount;
            FrameCount += deltaFrameCount;
            RecordRewindFrameIfNew(previous, FrameCount);
            return true;
        }
    }

    /// <param name="checkpointKey">Index of the checkpoint, counted over all laps. Each index is recorded only once.</param>
    /// <param name="distance">On the racing line, in metres.</param>
    /// <returns>Whether every checkpoint from 1 to this one is recorded, and none after it.</returns>
    public bool TryAddCheckpoint(int checkpointKey, float distance)
    {
        if (distance < MinDistanceToAddCheckpoint)
            return false;
        lock (_locker)
        {
            if (!IsCheckpointRecorded(checkpointKey))
                _checkpointFrameCounts.Add((checkpointKey, FrameCount));
            return checkpointKey == _checkpointFrameCounts.Count;
        }
    }

    /// <param name="duration">Duration of the race in seconds.</param>
    public bool TryStop(float duration, out byte[]? content)
    {
        lock (_locker)
        {
            content = null;
            if (!IsWriting)
                return false;
            IsRewinding = false;
            _Stop(duration, out content);
            return true;
        }
    }

    /// <summary>Estimates the vehicle's time for the whole race, in seconds. Returns false if the vehicle hasn't driven far enough yet.</summary>
    /// <param name="frameCount">The player's frame count. The estimate uses it instead of the vehicle's own frame count.</param>
    public bool TryComputeExpectedRaceTime(float frameCount, out float expectedRaceTime)
    {
        float coefficient = IsWriting ? _dynamics.RacingLineAnalyzer?.RaceCompleteCoefficient ?? -1f : _raceCompleteCoefficientAtStop;
        (float frames, float time) = IsWriting ? (FrameCount, Time) : (FrameCountAtStop, _duration);
        bool isKnown = frames != 0f && coefficient > MinRaceCompleteCoefficient;
        expectedRaceTime = isKnown ? frameCount / frames * (time / coefficient) : float.MaxValue;
        return isKnown;
    }

    protected override void Dispose(bool disposing)
    {
        IsWriting = false;
        _writer.Close();
        _checkpointFrameCounts.Clear();
        base.Dispose(disposing);
    }

    /// <summary>Writes the initial motion of the vehicle. Returns false if it was already written.</summary>
    protected virtual bool TryInitialize()
    {
        if (_isInitialMotionWritten)
            return false;
        _dynamics.SerializeMotion(_writer);
        _gearBoxRatioId = _dynamics.GearBox.RatioId;
        _isInitialMotionWritten = true;
        return true;
    }

    /// <summary>Writes the initial motion and the countdown. Derived classes call this method first, and only continue if it returns true.</summary>
    protected virtual bool TryWriteMotion(float deltaFrameCount)
    {
        if (_dynamics.IsRollingStartContextActive)
            return false;
        bool isFirst = TryInitialize();
        bool isLocked = _dynamics.IsMotionLocked;
        // A vehicle that is locked later, for example after the finish, isn't recorded.
        if (_isLockedMotionSequenceEnded && isLocked)
            return false;
        if (!isFirst)
            _frameIntervalSize += deltaFrameCount;
        if (_isLockedMotionSequenceEnded)
            return true;
        if (isLocked)
        {
            TryWriteLockedMotion();
            return false;
        }
        if (!isFirst)
            WriteLockedMotion();
        EndLockedMotionSequence();
        return true;
    }

    protected virtual void _Start() => IsWriting = true;

    protected virtual void _Restart()
    {
        _writer.BaseStream.SetLength(_initialStreamPosition);
        StreamPosition = _initialStreamPosition;
        _raceCompleteCoefficientAtStop = 0f;
        _frameIntervalSize = 0f;
        FrameCountAtStop = 0f;
        FrameCount = 0f;
        _isInitialMotionWritten = false;
        _isLockedMotionSequenceEnded = false;
        _duration = -1f;
        _checkpointFrameCounts.Clear();
        Rewinder?.Clear();
        IsWriting = true;
    }

    /// <summary>Ends the recording and returns its content. Derived classes write their last record first.</summary>
    protected virtual void _Stop(float duration, out byte[] content)
    {
        CompleteStart();
        IsWriting = false;
        int checkpointFrameCountsPosition = StreamPosition;
        _writer.Write(_checkpointFrameCounts.ConvertAll(static checkpoint => checkpoint.FrameCount).ToArray());
        int userDataPosition = StreamPosition;
        foreach (IReplayUserData userData in _userData)
            userData.TryWriteReplayData(_writer);
        // After a rewind, outdated data may follow the end.
        _writer.BaseStream.SetLength(StreamPosition);
        _writer.UpdateHeader();
        StreamPosition = _durationStreamPosition;
        WriteHeaderEnd(duration, checkpointFrameCountsPosition, userDataPosition);
        content = ((MemoryStream)_writer.BaseStream).ToArray();
        _duration = duration;
        FrameCountAtStop = FrameCount;
        _raceCompleteCoefficientAtStop = _dynamics.RacingLineAnalyzer?.RaceCompleteCoefficient ?? -1f;
    }

    /// <summary>Writes the initial motion and the end of the countdown if they are missing. Readers require both.</summary>
    protected void CompleteStart()
    {
        TryInitialize();
        if (!_isLockedMotionSequenceEnded)
            EndLockedMotionSequence();
    }

    /// <summary>Writes the number of whole frames since the last record. The rest is added to the next interval.</summary>
    protected void WriteFrameInterval()
    {
        byte frames = (byte)MathF.Min(_frameIntervalSize, byte.MaxValue);
        _writer.Write(frames);
        _frameIntervalSize -= frames;
    }

    private void WriteHeaderEnd(float duration, int checkpointFrameCountsPosition, int userDataPosition)
    {
        _writer.Write(duration);
        _writer.Write((byte)0);
        _writer.Write(checkpointFrameCountsPosition);
        _writer.Write(userDataPosition);
    }

    private void TryWriteLockedMotion()
    {
        bool hasGearChanged = _frameIntervalSize >= 1f && _dynamics.GearBox.RatioId != _gearBoxRatioId;
        if (hasGearChanged || _frameIntervalSize >= LockedMotionFrameIntervalSize)
            WriteLockedMotion();
    }

    private void WriteLockedMotion()
    {
        _writer.Write(true);
        _dynamics.SaveLockedMotion(ref _lockedMotion).Serialize(_writer);
        WriteFrameInterval();
        _gearBoxRatioId = _lockedMotion.GearBoxRatioId;
    }

    private void EndLockedMotionSequence()
    {
        _writer.Write(false);
        _isLockedMotionSequenceEnded = true;
    }

    private bool IsCheckpointRecorded(int checkpointKey)
    {
        foreach ((int key, _) in _checkpointFrameCounts)
            if (key == checkpointKey)
                return true;
        return false;
    }
}

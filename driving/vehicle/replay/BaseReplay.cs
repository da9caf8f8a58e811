namespace Zorvik.Vehicle;

/// <summary>Base class for recording and playing a vehicle's motion. Counts the frames and keeps the history for rewinding.</summary>
public abstract class BaseReplay : IDisposable
{
    /// <summary>Protects the replay, because the vehicle may be simulated on a worker thread.</summary>
    protected readonly Lock _locker = new();

    protected Dynamics _dynamics;

    /// <param name="rewinderBufferSize">Bytes per frame of the history. 0 disables it.</param>
    protected BaseReplay(Dynamics dynamics, int rewinderBufferSize, IRewinderUserData[] rewinderUserData)
    {
        _dynamics = dynamics;
        if (rewinderBufferSize > 0)
            Rewinder = new Rewinder(rewinderBufferSize, Replay.RewinderMaxFrameCount, rewinderUserData);
    }

    /// <summary>Elapsed fixed frames. In slow motion, a step adds less than one.</summary>
    public float FrameCount { get; set; }

    public Rewinder? Rewinder { get; private set; }

    public bool IsRewinding
    {
        get => Rewinder is { IsRewinding: true };
        set
        {
            lock (_locker)
            {
                if (Rewinder is null || IsRewinding == value)
                    return;
                if (value)
                    Rewinder.StartRewinding();
                else
                    StopRewinding();
            }
        }
    }

    /// <summary>Position in the history: 0 is its start, 1 is now. -1 while there is no rewind.</summary>
    public float RewindCoefficient
    {
        get => IsRewinding ? Rewinder!.Coefficient : -1f;
        set
        {
            if (!IsRewinding)
                return;
            if (Rewinder!.TryGetCurrentFrameIndex(value, out int frameIndex))
                TryRewind(frameIndex, updateGround: false);
            Rewinder.Coefficient = value;
        }
    }

    protected static float FixedDeltaTime => DynamicsManager.Instance.FixedDeltaTime;

    /// <summary>Returns the seconds since the vehicle was at this frame count.</summary>
    public float GetDeltaTime(float frameCount) => (FrameCount - frameCount) * FixedDeltaTime;

    /// <param name="timeShift">In seconds. Negative values go back.</param>
    public bool TryRewind(float timeShift, bool updateGround)
    {
        lock (_locker)
        {
            int frameOffset = Maths.FloorToInt(timeShift / FixedDeltaTime);
            if (Rewinder is null || !Rewinder.TryRewind(ref frameOffset) || frameOffset == 0)
                return false;
            Rewind(frameOffset, updateGround);
            return true;
        }
    }

    /// <param name="currentFrameIndex">Index in the history. 0 is the oldest frame.</param>
    public bool TryRewind(int currentFrameIndex, bool updateGround)
    {
        lock (_locker)
        {
            if (Rewinder is null || !Rewinder.TryRewind(currentFrameIndex, out int frameOffset))
                return false;
            Rewind(frameOffset, updateGround);
            return true;
        }
    }

    public void Dispose()
    {
        lock (_locker)
            Dispose(true);
        GC.SuppressFinalize(this);
    }

    protected virtual void Dispose(bool disposing)
    {
        Rewinder?.Dispose();
        Rewinder = null;
        _dynamics = null!;
    }

    /// <summary>Writes the current state into the next frame of the history.</summary>
    protected virtual void WriteRewindData() => Rewinder!.TryWriteUserData();

    /// <summary>Restores the state from the loaded frame.</summary>
    protected abstract void DeserializeRewindData(float timeOffset);

    protected virtual void PostDeserializeRewindData(bool updateGround, float timeOffset) { }

    protected virtual void MoveFrameCount(int frameOffset) => FrameCount += frameOffset;

    protected virtual void StopRewinding() => Rewinder!.StopRewinding();

    /// <summary>Adds a frame to the history if a new whole frame has started.</summary>
    protected void RecordRewindFrameIfNew(float previousFrameCount, float frameCount)
    {
        if (Rewinder is null || (int)frameCount <= (int)previousFrameCount)
            return;
        WriteRewindData();
        Rewinder.WriteData();
    }

    private void Rewind(int frameOffset, bool updateGround)
    {
        float timeOffset = frameOffset * FixedDeltaTime;
        Rewinder!.TryReadUserData(timeOffset);
        DeserializeRewindData(timeOffset);
        PostDeserializeRewindData(updateGround, timeOffset);
        MoveFrameCount(frameOffset);
        _dynamics.TryRaiseEvent(frameOffset < 0 ? EventType.Rewind : EventType.Forward, isEventRaisedOnMainThread: true);
    }
}

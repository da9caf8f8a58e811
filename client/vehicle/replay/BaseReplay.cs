namespace Zorvik.Vehicle;

/// <summary>What recording a vehicle and playing it back share: a count of frames, and a history to go back in.</summary>
public abstract class BaseReplay : IDisposable
{
    /// <summary>Held by whoever steps, starts, stops or rewinds. The vehicle may step on a worker.</summary>
    protected readonly Lock _locker = new();

    protected Dynamics _dynamics;

    /// <param name="rewinderBufferSize">Bytes of a frame of the history; 0 for none.</param>
    protected BaseReplay(Dynamics dynamics, int rewinderBufferSize, IRewinderUserData[] rewinderUserData)
    {
        _dynamics = dynamics;
        if (rewinderBufferSize > 0) Rewinder = new Rewinder(rewinderBufferSize, Replay.RewinderMaxFrameCount, rewinderUserData);
    }

    /// <summary>Fixed frames so far. While the game is slowed down, a step brings less than one.</summary>
    public float FrameCount { get; set; }

    public Rewinder? Rewinder { get; private set; }

    public bool IsRewinding
    {
        get => Rewinder is { IsRewinding: true };
        set
        {
            lock (_locker)
            {
                if (Rewinder is null || IsRewinding == value) return;
                if (value) Rewinder.StartRewinding();
                else StopRewinding();
            }
        }
    }

    /// <summary>The place in the history: 0 is its start, 1 now; -1 while nothing rewinds.</summary>
    public float RewindCoefficient
    {
        get => IsRewinding ? Rewinder!.Coefficient : -1f;
        set
        {
            if (!IsRewinding) return;
            if (Rewinder!.TryGetCurrentFrameIndex(value, out int frameIndex)) TryRewind(frameIndex, updateGround: false);
            Rewinder.Coefficient = value;
        }
    }

    protected static float FixedDeltaTime => DynamicsManager.Instance.FixedDeltaTime;

    /// <summary>Seconds since that many frames.</summary>
    public float GetDeltaTime(float frameCount) => (FrameCount - frameCount) * FixedDeltaTime;

    /// <param name="timeShift">Seconds, below zero to go back.</param>
    public bool TryRewind(float timeShift, bool updateGround)
    {
        lock (_locker)
        {
            int frameOffset = Maths.FloorToInt(timeShift / FixedDeltaTime);
            if (Rewinder is null || !Rewinder.TryRewind(ref frameOffset) || frameOffset == 0) return false;
            Rewind(frameOffset, updateGround);
            return true;
        }
    }

    /// <param name="currentFrameIndex">In the history; 0 is its oldest frame.</param>
    public bool TryRewind(int currentFrameIndex, bool updateGround)
    {
        lock (_locker)
        {
            if (Rewinder is null || !Rewinder.TryRewind(currentFrameIndex, out int frameOffset)) return false;
            Rewind(frameOffset, updateGround);
            return true;
        }
    }

    public void Dispose()
    {
        lock (_locker) Dispose(true);
        GC.SuppressFinalize(this);
    }

    protected virtual void Dispose(bool disposing)
    {
        Rewinder?.Dispose();
        Rewinder = null;
        _dynamics = null!;
    }

    /// <summary>Writes the present state into the history's next frame.</summary>
    protected virtual void WriteRewindData() => Rewinder!.TryWriteUserData();

    /// <summary>Takes over the frame that was loaded.</summary>
    protected abstract void DeserializeRewindData(float timeOffset);

    protected virtual void PostDeserializeRewindData(bool updateGround, float timeOffset)
    {
    }

    protected virtual void MoveFrameCount(int frameOffset) => FrameCount += frameOffset;

    protected virtual void StopRewinding() => Rewinder!.StopRewinding();

    /// <summary>Keeps one frame of history for each whole frame that has begun.</summary>
    protected void TryRecordRewindFrame(float previousFrameCount, float frameCount)
    {
        if (Rewinder is null || (int)frameCount <= (int)previousFrameCount) return;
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

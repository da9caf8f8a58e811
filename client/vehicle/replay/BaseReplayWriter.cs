namespace Zorvik.Vehicle;

/// <summary>Records a vehicle.</summary>
public abstract class BaseReplayWriter : IDisposable
{
    public abstract bool IsWriting { get; }
    public abstract float FrameCount { get; set; }
    public abstract float FrameCountAtStop { get; }
    public abstract bool IsRewinding { get; set; }
    public abstract float RewindCoefficient { get; set; }
    public abstract Rewinder? Rewinder { get; }

    /// <summary>None for a mode that no writer knows.</summary>
    public static BaseReplayWriter? CreateInstance(Dynamics dynamics, ReplayMode mode, IReplayUserData[] userData, bool hasRewindMode,
        IRewinderUserData[] rewinderUserData, int rewinderUserDataBufferSize) => null;

    public abstract void Start();
    public abstract void Restart();

    /// <summary>Writes frames while it is writing and not rewinding.</summary>
    public abstract bool TryWrite(float deltaFrameCount);

    public abstract bool TryStop(float duration, out byte[]? content);
    public abstract bool TryRewind(float timeShift, bool updateGround);
    public abstract bool TryAddCheckpoint(int checkpointKey, float distance);
    public abstract float GetDeltaTime(float frameCount);
    public abstract bool TryComputeExpectedRaceTime(float frameCount, out float expectedRaceTime);
    public abstract void Dispose();
}

using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Moves a vehicle as a replay tells.</summary>
public abstract class BaseReplayReader : IDisposable
{
    public abstract bool IsReading { get; }

    /// <summary>Of the motion; when none are left, the replay tells its end by itself.</summary>
    public abstract int BytesRemaining { get; }
    public abstract ReplayMode Mode { get; }
    public abstract float TimeScale { get; set; }
    public abstract float FrameCount { get; set; }
    public abstract float PreviousTime { get; }
    public abstract bool IsRewinding { get; set; }
    public abstract float RewindCoefficient { get; set; }
    public abstract SerializationReader Reader { get; }
    public abstract Rewinder? Rewinder { get; }

    /// <summary>The reader for the content's mode; none for a mode that no reader knows.</summary>
    /// <param name="contentSize">-1 for all of it.</param>
    public static BaseReplayReader? CreateInstance(Dynamics dynamics, byte[] content, int contentIndex, int contentSize,
        IReplayUserData[] userData,
        bool hasRewindMode, IRewinderUserData[] rewinderUserData, int rewinderUserDataBufferSize) => null;

    public abstract void Start();
    public abstract void Restart();

    /// <summary>Reads frames into the vehicle and raises the events of the replay.</summary>
    public abstract bool TryRead(float deltaFrameCount);

    /// <summary>Goes on remembering frames after the replay has ended.</summary>
    public abstract bool TryUpdateRewinder(float deltaFrameCount);

    public abstract bool TryStop();
    public abstract bool TryRewind(float timeShift, bool updateGround);
    public abstract float GetDeltaTime(float frameCount);
    public abstract bool TryComputeExpectedRaceTime(float frameCount, out float expectedRaceTime);
    public abstract void Dispose();
}

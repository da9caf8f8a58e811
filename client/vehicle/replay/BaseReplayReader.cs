using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Moves a vehicle as a replay tells.</summary>
public abstract class BaseReplayReader : IDisposable
{
    public abstract bool IsReading { get; }
    public abstract ReplayMode Mode { get; }
    public abstract float TimeScale { get; set; }
    public abstract float FrameCount { get; set; }
    public abstract float PreviousTime { get; }
    public abstract bool IsRewinding { get; set; }
    public abstract float RewindCoefficient { get; set; }
    public abstract SerializationReader Reader { get; }
    public abstract Rewinder? Rewinder { get; }

    public abstract void Start();
    public abstract void Restart();

    /// <summary>Reads frames into the vehicle and raises the events of the replay.</summary>
    public abstract bool TryRead(float deltaFrameCount);

    public abstract bool TryStop();
    public abstract bool TryRewind(float timeShift, bool updateGround);
    public abstract float GetDeltaTime(float frameCount);
    public abstract bool TryComputeExpectedRaceTime(float frameCount, out float expectedRaceTime);
    public abstract void Dispose();
}

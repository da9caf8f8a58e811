using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Recording a vehicle, moving it as a recording tells, and going back in time.</summary>
public abstract partial class Dynamics
{
    public BaseReplayWriter? ReplayWriter { get; private set; }
    public BaseReplayReader? ReplayReader { get; private set; }
    public bool HasReplayWriter => ReplayWriter is not null;
    public bool HasReplayReader => ReplayReader is not null;
    public bool IsReadingReplay => ReplayReader is { IsReading: true };
    public bool IsWritingReplay => ReplayWriter is { IsWriting: true };
    public bool IsRewinding { get; set; }
    public float ReplayReaderTimeScale { get; set; } = 1f;

    public bool TryAddRewinderUserData(IRewinderUserData userData) => false;
    private void TryUpdateRewinder(float frames) { }
    private void DestroyReplay() { }
    protected bool _TryReadReplay(float deltaTime) => false;
    protected virtual void PreReadKeyframeReplay(float deltaTime) { }
    protected virtual void PostReadKeyframeReplay(float deltaTime) { }
    public int GetRewindDataSize() => 34;
    public bool TryWriteRewindData(SerializationWriter writer) => false;
    public bool TryReadRewindData(SerializationReader reader, float timeOffset) => false;
    public void StartRewinding() { }
    public void StopRewinding() { }
}

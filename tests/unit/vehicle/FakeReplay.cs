/*
 * Replaces a replay reader with one that logs calls as text, so tests can check which were made
 * and in what order. Start and Restart go through Begin and switch IsReading on, and TryStop
 * switches it off without a log entry.
 */
using Zorvik.Serialization;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>A replay without content that notes what is asked of it.</summary>
internal sealed class FakeReplayReader(ReplayMode mode) : BaseReplayReader
{
    private bool _isReading;

    public readonly List<string> Calls = [];
    /// <summary>
    /// While this is set, TryRead throws it, but only after noting the call.
    /// </summary>
    public Exception? Failure;

    public override bool IsReading => _isReading;
    /// <summary>
    /// Stays at 1, so the replay never appears to be used up.
    /// </summary>
    public override int BytesRemaining => 1;
    public override ReplayMode Mode => mode;
    public override float TimeScale { get; set; } = 1f;
    public override float FrameCount { get; set; }
    public override float PreviousTime => 0f;
    public override bool IsRewinding { get; set; }
    public override float RewindCoefficient { get; set; } = 1f;
    public override SerializationReader Reader { get; } = new([1, 2, 3]);
    public override Rewinder? Rewinder => null;
    public override float GetDeltaTime(float frameCount) => 0f;

    public override void Start() => Begin("Start");
    public override void Restart() => Begin("Restart");

    public override bool TryRead(float deltaFrameCount)
    {
        Calls.Add("Read");
        return Failure is null ? true : throw Failure;
    }

    public override bool TryUpdateRewinder(float deltaFrameCount) => false;

    public override bool TryStop()
    {
        // The old state is returned, so a second stop in a row gives false.
        bool wasReading = _isReading;
        _isReading = false;
        return wasReading;
    }

    public override bool TryRewind(float timeShift, bool updateGround)
    {
        Calls.Add($"Rewind {timeShift}");
        return true;
    }

    public override bool TryComputeExpectedRaceTime(float frameCount, out float expectedRaceTime)
    {
        // A fixed time that tests can recognise, whatever frame count is asked for.
        expectedRaceTime = 42f;
        return true;
    }

    public override void Dispose() => Calls.Add("Dispose");

    private void Begin(string call)
    {
        Calls.Add(call);
        _isReading = true;
    }
}

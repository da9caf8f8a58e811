/*
 * Checks recording, playback and rewinding of a cart's motion. Record drives a temporary cart with
 * a constant push and returns the replay bytes, which a test hands to another cart through
 * TryStartReadingReplay. That cart gets no push of its own, so its movement comes from the replay.
 * The last test needs no replay and passes rewind data directly from one cart to another.
 */
using Zorvik.Serialization;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

public sealed class VehicleReplayTests : EngineTest
{
    [Fact]
    public void SameReplayIsRestartedAndNewReplayReplacesIt()
    {
        byte[] slow = Record(Vector3.Forward);
        byte[] fast = Record(Vector3.Forward * 9f);
        Cart cart = Cart.Make();
        // Null and empty content are refused with false, not with an exception.
        Assert.False(cart.TryStartReadingReplay(false, null, false) || cart.TryStartReadingReplay(false, [], false));
        Assert.True(cart.TryStartReadingReplay(false, slow, false));
        BaseReplayReader? first = cart.ReplayReader;
        StepFrames(20);
        float way = cart.Position.Z;
        // The copy is a different array with equal bytes, so keeping the first reader shows that
        // replays are compared by content.
        Assert.True(way > 0f && cart.TryStartReadingReplay(false, [.. slow], false));
        Assert.Same(first, cart.ReplayReader);
        Assert.Equal(0f, cart.Position.Z);
        Assert.True(cart.TryStartReadingReplay(false, fast, false));
        Assert.NotSame(first, cart.ReplayReader);
        StepFrames(20);
        // The push is nine times as strong, so the way should be about nine times as long. The
        // factor 5 leaves a margin.
        Assert.True(cart.Position.Z > 5f * way && cart.TryGetExpectedRaceTime(1f, out float time) && time > 0f);
    }

    [Fact]
    public void DamagedReplayStopsWithOneWarning()
    {
        byte[] content = Record(Vector3.Zero, ReplayMode.Determinist, frameCount: 2);
        Cart cart = Cart.Make();
        int warnings = 0;
        int stops = 0;
        void Count(string message, string stack, LogLevel level) =>
            warnings += message.StartsWith("Dynamics - TryReadReplay exception") ? 1 : 0;
        Log.Written += Count;
        cart.ReplayEventHandler += (_, eventType) => stops += eventType == EventType.ReplayStop ? 1 : 0;
        // The damage below reaches the reader only because it reads from this array and not from a
        // copy.
        Assert.True(cart.TryStartReadingReplay(true, content, false));
        // Damage the content after it was opened.
        content.AsSpan(content.Length / 2).Fill(0xFF);
        cart.TryLockMotion(false);
        int steps = cart.StepCount;
        StepFrames(30);
        Log.Written -= Count;
        Assert.Equal(1, warnings);
        Assert.Equal(1, stops);
        Assert.False(cart.IsReadingReplay);
        // The cart goes on being simulated after the replay fails: more than 20 of the 30 frames
        // run a step.
        Assert.True(cart.StepCount > steps + 20);
    }

    [Fact]
    public void VehicleTimeIsLockedDuringRewind()
    {
        Cart cart = Cart.Make();
        cart.TryStartReadingReplay(false, Record(Vector3.Forward), true);
        StepFrames(40);
        Assert.Equal(-1f, cart.RewindCoefficient);
        var heard = new List<EventType>();
        cart.EventHandler += (_, eventType) =>
        {
            if (eventType is EventType.StartRewinding or EventType.StopRewinding or EventType.Rewind)
                heard.Add(eventType);
        };
        cart.IsRewinding = true;
        // Setting the flag again must not raise a second StartRewinding.
        cart.IsRewinding = true;
        Assert.True(cart.IsTimeLocked && cart.TryRewind(-0.5f, false) && cart.RewindCoefficient == 1f);
        cart.PauseSimulation(true);
        // A rewind refused during a pause, or after rewinding has ended, raises no Rewind event,
        // so the list below holds just one.
        Assert.False(cart.TryRewind(-0.5f, false));
        cart.PauseSimulation(false);
        cart.IsRewinding = false;
        Assert.False(cart.TryRewind(-0.5f, false));
        Assert.Equal([EventType.StartRewinding, EventType.Rewind, EventType.StopRewinding], heard);
        Assert.False(cart.IsTimeLocked);
    }

    [Fact]
    public void RewindDataRestoresVehicleComponents()
    {
        Cart cart = Cart.Make();
        Cart other = Cart.Make();
        cart.FrameCount = 90f;
        cart.GearBox.RatioId = GearBoxRatio.Third;
        cart.BrakingControl.Position = 0.5f;
        cart.IsOpponentCollisionIgnored = true;
        var stream = new MemoryStream();
        Assert.True(cart.TryWriteRewindData(new SerializationWriter(stream, false, 0)));
        // The announced size must match the bytes written, so a value added to the rewind data has
        // to be counted there too.
        Assert.Equal(cart.GetRewindDataSize(), stream.Length);
        Assert.True(other.TryReadRewindData(new SerializationReader(stream.ToArray()), 0f));
        Assert.Equal(90f, other.FrameCount);
        Assert.Equal(GearBoxRatio.Third, other.GearBox.RatioId);
        Assert.Equal(0.5f, other.BrakingControl.Position);
        Assert.True(other.IsOpponentCollisionIgnored);
    }

    private static byte[] Record(Vector3 push, ReplayMode mode = ReplayMode.Keyframe, int frameCount = 60)
    {
        Cart cart = Cart.Make();
        cart.Push = push;
        Assert.True(cart.TryStartWritingReplay(mode, hasRewindMode: false));
        StepFrames(frameCount);
        Assert.True(cart.TryStopWritingReplay(out byte[]? content, disposeReplayWriter: true));
        // Without this, later StepFrames calls would go on simulating the recorded cart as well.
        EngineObject.DestroyNow(cart.SceneObject);
        return content!;
    }
}

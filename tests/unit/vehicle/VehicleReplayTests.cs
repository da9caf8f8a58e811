using Zorvik.Serialization;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

public sealed class VehicleReplayTests : EngineTest
{
    [Fact]
    public void TheSameReplayIsRestartedAndAnotherOneReplacesIt()
    {
        Cart cart = Cart.Make();
        Assert.False(cart.TryStartReadingReplay(false, null, false) || cart.TryStartReadingReplay(false, [], false));
        Assert.True(cart.TryStartReadingReplay(false, [1, 2], false));
        var first = (FakeReplayReader)cart.ReplayReader!;
        StepFrames(2);
        Assert.True(cart.TryStartReadingReplay(false, [1, 2], false));
        Assert.Equal(["Start", "Read", "Read", "Read", "Restart", "Read"], first.Calls);
        Assert.True(cart.TryStartReadingReplay(false, [1, 2, 3], false));
        Assert.Equal("Dispose", first.Calls[^1]);
        Assert.NotSame(first, cart.ReplayReader);
        Assert.True(cart.TryGetExpectedRaceTime(0f, out float time) && time == 42f);
    }

    [Fact]
    public void ABrokenReplayEndsWithOneWarning()
    {
        Cart cart = Cart.Make();
        cart.TryStartReadingReplay(false, [1], false);
        int warnings = 0, stops = 0;
        void Count(string message, string stack, LogLevel level) =>
            warnings += message.StartsWith("Dynamics - TryReadReplay exception") ? 1 : 0;
        Log.Written += Count;
        cart.ReplayEventHandler += (_, eventType) => stops += eventType == EventType.ReplayStop ? 1 : 0;
        ((FakeReplayReader)cart.ReplayReader!).Failure = new EndOfStreamException();
        int steps = cart.StepCount;
        StepFrames(30);
        Log.Written -= Count;
        Assert.Equal((1, 1, false), (warnings, stops, cart.IsReadingReplay));
        Assert.Equal(steps + 29, cart.StepCount);
    }

    [Fact]
    public void TimeStandsWhileAVehicleGoesBack()
    {
        Cart cart = Cart.Make();
        cart.TryStartReadingReplay(false, [1], true);
        Assert.Equal(-1f, cart.RewindCoefficient);
        var heard = new List<EventType>();
        cart.EventHandler += (_, eventType) =>
        {
            if (eventType is EventType.StartRewinding or EventType.StopRewinding) heard.Add(eventType);
        };
        cart.IsRewinding = true;
        cart.IsRewinding = true;
        Assert.True(cart.IsTimeLocked && cart.TryRewind(-0.5f, false) && cart.RewindCoefficient == 1f);
        cart.PauseSimulation(true);
        Assert.False(cart.TryRewind(-0.5f, false));
        cart.PauseSimulation(false);
        cart.IsRewinding = false;
        Assert.False(cart.TryRewind(-0.5f, false));
        Assert.Equal([EventType.StartRewinding, EventType.StopRewinding], heard);
        Assert.False(cart.IsTimeLocked);
    }

    [Fact]
    public void RewindingBringsTheVehiclesPartsBack()
    {
        Cart cart = Cart.Make(), other = Cart.Make();
        cart.FrameCount = 90f;
        cart.GearBox.RatioId = GearBoxRatio.Third;
        cart.BrakingControl.Position = 0.5f;
        cart.IsOpponentCollisionIgnored = true;
        var stream = new MemoryStream();
        Assert.True(cart.TryWriteRewindData(new SerializationWriter(stream, false, 0)));
        Assert.Equal(cart.GetRewindDataSize(), stream.Length);
        Assert.True(other.TryReadRewindData(new SerializationReader(stream.ToArray()), 0f));
        Assert.Equal((90f, GearBoxRatio.Third, 0.5f, true),
            (other.FrameCount, other.GearBox.RatioId, other.BrakingControl.Position, other.IsOpponentCollisionIgnored));
    }
}

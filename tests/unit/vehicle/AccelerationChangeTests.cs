using Zorvik.Serialization;

namespace Zorvik.Tests.Vehicle;

/// <summary>What the chase camera feels of a car's speed, given at 60 frames a second.</summary>
public sealed class AccelerationChangeTests : EngineTest
{
    private readonly AccelerationChangeScanner _scanner = new();

    /// <summary>In m/s².</summary>
    [Theory]
    [InlineData(0f, false, false)]
    [InlineData(12f, true, false)]
    [InlineData(-20f, false, true)]
    public void OnlyAChangeOfAccelerationIsFelt(float acceleration, bool isPushed, bool isBraked)
    {
        _scanner.Reset(40f);
        Drive(40f, acceleration, frames: 25);
        Assert.Equal((isPushed, isBraked), (_scanner.AccelGain > 0.3f, _scanner.BrakeGain < -0.3f));

        using var stream = new MemoryStream();
        _scanner.TryWriteRewindData(new SerializationWriter(stream, allowUpdateHeader: false, length: 0));
        Assert.Equal(_scanner.GetRewindDataSize(), stream.Length);
        var earlier = new AccelerationChangeScanner();
        earlier.TryReadRewindData(new SerializationReader(stream.ToArray()), timeOffset: 0f);
        Assert.Equal((_scanner.AccelGain, _scanner.BrakeGain), (earlier.AccelGain, earlier.BrakeGain));

        // Who keeps his speed feels nothing more after a while.
        Drive(40f + acceleration * 25f / 60f, 0f, frames: 400);
        Assert.Equal(0f, _scanner.AccelGain, 0.02f);
        Assert.Equal(0f, _scanner.BrakeGain, 0.02f);
    }

    private void Drive(float speed, float acceleration, int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            GameLoop.Step(1.0 / 60);
            _scanner.AddVelocityValue(speed + acceleration * i / 60f);
        }
    }
}

/*
 * Checks the gains that the scanner derives from a series of speeds. Drive feeds it one speed per
 * frame and collects the strongest push and brake. One test compares the outcome with thresholds,
 * sends the state through the rewind data and waits for the effect to fade, and the other compares
 * the peaks at several frame rates with those at 60.
 */
using Zorvik.Serialization;

namespace Zorvik.Tests.Vehicle;

/// <summary>How the chase camera reacts when a car accelerates or brakes.</summary>
public sealed class AccelerationChangeTests : EngineTest
{
    private readonly AccelerationChangeScanner _scanner = new();

    /// <summary>The acceleration is in m/s².</summary>
    [Theory]
    [InlineData(0f, false, false)]
    [InlineData(12f, true, false)]
    [InlineData(-20f, false, true)]
    public void CameraReactsToAccelerationAndBrakingButNotToConstantSpeed(float acceleration, bool isPushed, bool isBraked)
    {
        _scanner.Reset(40f);
        Drive(40f, acceleration, seconds: 25f / 60f);
        Assert.Equal((isPushed, isBraked), (_scanner.AccelGain > 0.3f, _scanner.BrakeGain < -0.3f));

        using var stream = new MemoryStream();
        _scanner.TryWriteRewindData(new SerializationWriter(stream, allowUpdateHeader: false, length: 0));
        Assert.Equal(_scanner.GetRewindDataSize(), stream.Length);
        var earlier = new AccelerationChangeScanner();
        // The state goes into a fresh scanner, so equal gains can only come from the bytes read.
        earlier.TryReadRewindData(new SerializationReader(stream.ToArray()), timeOffset: 0f);
        Assert.Equal(_scanner.AccelGain, earlier.AccelGain);
        Assert.Equal(_scanner.BrakeGain, earlier.BrakeGain);

        // At constant speed the effect ends after a while.
        Drive(40f + acceleration * 25f / 60f, 0f, seconds: 6.7f);
        Assert.Equal(0f, _scanner.AccelGain, 0.02f);
        Assert.Equal(0f, _scanner.BrakeGain, 0.02f);
    }

    /// <summary>The strength of the camera's reaction hardly depends on the frame rate.</summary>
    [Theory]
    [InlineData(30)]
    [InlineData(75)]
    [InlineData(144)]
    [InlineData(500)]
    public void CameraReactionIsIndependentOfFrameRate(int frameRate)
    {
        foreach (float acceleration in new[] { 12f, -20f })
        {
            (float push, float brake) = FindPeaks(60);
            (float otherPush, float otherBrake) = FindPeaks(frameRate);
            Assert.InRange(otherPush, push * 0.85f - 0.05f, push * 1.15f + 0.05f);
            // Brake gains are negative, so the factor 1.15 gives the lower limit: a peak of -1
            // allows -1.2 to -0.8. The extra 0.05 keeps the range usable when the peak is near 0.
            Assert.InRange(otherBrake, brake * 1.15f - 0.05f, brake * 0.85f + 0.05f);

            (float, float) FindPeaks(int rate)
            {
                _scanner.Reset(40f);
                // Two seconds at constant speed let the scanner settle, and their peaks are
                // discarded.
                Drive(40f, 0f, seconds: 2f, rate);
                return Drive(40f, acceleration, seconds: 1f, rate);
            }
        }
    }

    /// <summary>Drives with a constant acceleration and returns the strongest reactions. The speed changes only in physics steps.</summary>
    private (float Push, float Brake) Drive(float speed, float acceleration, float seconds, int frameRate = 60)
    {
        float push = 0f;
        float brake = 0f;
        float start = Clock.FixedTime;
        for (int i = 0; i < seconds * frameRate; i++)
        {
            GameLoop.Step(1.0 / frameRate);
            // FixedTime moves only with physics steps, so several frames can see the same speed at
            // a high frame rate.
            _scanner.AddVelocityValue(speed + acceleration * (Clock.FixedTime - start));
            push = MathF.Max(push, _scanner.AccelGain);
            brake = MathF.Min(brake, _scanner.BrakeGain);
        }
        return (push, brake);
    }
}

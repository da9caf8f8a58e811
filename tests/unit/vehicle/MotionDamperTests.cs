/*
 * Checks that MotionDamper predicts a motion from the average of its latest samples, and when it
 * refuses to. A damper becomes valid once it holds as many samples as its order, and samples must
 * not go back in time. Both tests feed it motions from At, which move at 60 m/s along z.
 */
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

public sealed class MotionDamperTests : EngineTest
{
    private static readonly Vector3 _push = new(0f, 0f, 2f);

    [Theory]
    [InlineData(1, 1)]
    [InlineData(3, 3)]
    public void MotionDamperExtrapolatesOnceItsBufferIsFull(int order, int needed)
    {
        var damper = new MotionDamper(order, At(0f));
        Assert.True(damper is { IsEmpty: true, IsValid: false });
        for (int i = 0; i < needed; i++)
        {
            Assert.False(damper.IsValid);
            // The samples are 6 m and 0.1 s apart, which matches their velocity of 60 m/s.
            Assert.True(damper.TryAddMotion(_push, At(i * 6f), 5f + i * 0.1f, out _));
        }
        Assert.True(damper is { IsEmpty: false, IsValid: true });

        float last = 5f + (needed - 1) * 0.1f;
        Assert.False(damper.TryAddMotion(_push, At(0f), last - 0.01f, out float interval));
        Assert.Equal(MotionDamper.NoInterval, interval);

        var motion = new LiteMotion();
        // For order 3 the samples are 0.7, 0.6 and 0.5 s old, so the mean age is 0.6 s. Their
        // places 0, 6 and 12 m average 6 m.
        float age = 0.5f + (needed - 1) * 0.05f;
        float mean = (needed - 1) * 3f;
        Assert.True(damper.TryExtrapolateMotion(motion, last + 0.5f, 1f, out float averageAge, 1f, 1f));
        Assert.Equal(age, averageAge, 0.001f);
        // The velocity is raised first and then used for the whole age: 6 + (60 + 2 * 0.6) * 0.6 =
        // 42.72 m for order 3.
        Assert.Equal(mean + 60f * age + 2f * age * age, motion.Position.Z, 0.01f);
        // The motion turns by half a radian per second.
        Assert.Equal(MathF.Sin(0.5f * age), motion.ForwardVector.X, 0.001f);
        // An equal time is still accepted, with an interval of 0.
        Assert.True(damper.TryAddMotion(_push, At(0f), last, out interval) && interval == 0f);
    }

    [Theory]
    [InlineData(10f, 9f, false)]
    [InlineData(10f, 9.01f, true)]
    [InlineData(10f, 10.5f, true)]
    [InlineData(0f, 0.1f, false)]
    public void OutdatedMotionIsNotExtrapolated(float now, float sent, bool isKnown)
    {
        var damper = new MotionDamper(1, At(0f));
        damper.TryAddMotion(_push, At(0f), sent, out _);
        var motion = new LiteMotion { Position = Vector3.One };
        Assert.Equal(isKnown, damper.TryExtrapolateMotion(motion, now, 1f, out _, 1f, 1f));
        // A refused call must leave the motion untouched. An age of exactly 1 s is already too
        // old, while 0.99 s is not.
        Assert.Equal(!isKnown, motion.Position == Vector3.One);
    }

    private static LiteMotion At(float z) =>
        new()
        {
            Position = new Vector3(0f, 0f, z),
            Rotation = Quaternion.Identity,
            Velocity = new Vector3(0f, 0f, 60f),
            AngularVelocity = new Vector3(0f, 0.5f, 0f),
        };
}

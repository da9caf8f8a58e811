/*
 * Checks two helpers for particle systems: one sets rate and size from the speed of the object,
 * the other destroys an effect that has ended. Both tests build a small system, play it for some
 * frames and then look at what is left of it.
 */
using Zorvik.Common;
using Zorvik.Common.Particles;
using static Zorvik.Common.Particles.ParticleSystemPropertiesBySpeed;

namespace Zorvik.Tests.Vehicle;

public sealed class ParticleSpeedTests : EngineTest
{
    /// <summary>
    /// The object moves at 30 m/s, half of the interpolator's highest speed. The particle system keeps its properties when it stops.
    /// </summary>
    [Theory]
    [InlineData(SystemProperty.None, 10f, 1f)]
    [InlineData(SystemProperty.Frequency, 50f, 1f)]
    [InlineData(SystemProperty.All, 50f, 50f)]
    public void ParticleRateAndSizeFollowTheSpeedOfTheirObject(SystemProperty property, float rate, float size)
    {
        // Maps 0 to 60 m/s onto 0 to 100, so 30 m/s gives 50 for whichever property is enabled.
        Interpolator speeds = DataAsset.Create<Interpolator>();
        speeds.MinIncomingValue = 0f;
        speeds.MaxIncomingValue = 60f;
        speeds.OutcomeForMinIncome = 0f;
        speeds.OutcomeForMaxIncome = 100f;
        ParticleSystem dust = new SceneObject("Dust").AddComponent<ParticleSystem>();
        dust.Rate = 10f;
        dust.StartSize = 1f;
        var follower = dust.SceneObject.AddComponent<ParticleSystemPropertiesBySpeed>();
        follower.EnabledProperties = property;
        follower.FrequencyInterpolator = speeds;
        follower.StartSizeInterpolator = speeds;
        dust.Play();
        for (int i = 0; i < 5; i++)
        {
            // The step is scaled by the frame time, so the speed is 30 m/s at any frame length.
            dust.Transform.Position += Vector3.Forward * (30f * Clock.FrameTime);
            GameLoop.Step();
        }
        dust.Stop();
        StepFrames(3);
        // The object has stood still for three frames. A rate taken from its present speed would
        // be 0, not 50.
        Assert.Equal((rate, size), (MathF.Round(dust.Rate.Max), MathF.Round(dust.StartSize.Max)));
    }

    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void FinishedParticleEffectIsDestroyed(bool loops, bool isGone)
    {
        ParticleSystem puff = new SceneObject("Puff").AddComponent<ParticleSystem>();
        puff.Rate = 60f;
        puff.StartLifetime = 0.1f;
        puff._loops = loops;
        // Emission ends after 0.1 s and the last particle lives 0.1 s longer, so the effect is
        // over after about 0.2 s. It must survive the first three frames and be gone after 30
        // more, unless it loops.
        puff._duration = 0.1f;
        puff.SceneObject.AddComponent<ParticleSystemAutoDispose>();
        puff.Play();
        StepFrames(3);
        Assert.False(puff == null);
        StepFrames(30);
        Assert.Equal(isGone, puff == null);
    }
}

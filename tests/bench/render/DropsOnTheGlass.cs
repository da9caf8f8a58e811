/*
 * Times the update of a screen particle system with three effectors, apart from the game loop. The
 * system first runs for a simulated second with both the loop and its own update, and then Update
 * is measured alone.
 */
using Zorvik.Graphics;

namespace Zorvik.Benchmarks.Render;

/// <summary>Measures raindrops on the camera's glass, which fall and are pushed by the wind.</summary>
public sealed class DropsOnTheGlass : IMeasurement
{
    private const int Drops = 200;

    public IEnumerable<Figure> Measure()
    {
        var system = new ScreenParticleSystem();
        var updater = new ScreenParticleUpdater();
        IScreenParticleEffector[] effectors =
        [
            new ScreenParticleStretchFromVelocityEffector(),
            new ScreenParticleGravityOverLifeEffector(),
            new ScreenParticleAccelerationFromWind(),
        ];
        foreach (IScreenParticleEffector effector in effectors)
        {
            effector.IsActive = true;
            updater.Effectors.Add(effector);
        }
        // At 180 drops a second that live for one second, about 180 exist at once, within the 200
        // given here.
        system.Initialize(Drops, new ScreenParticleEmitter { ParticlesEmittedBySeconds = Drops * 0.9f, LifeTime = 1f }, updater);
        system.Start();
        // Sixty frames last as long as a drop lives, so emission and expiry have balanced before
        // measuring starts.
        for (int i = 0; i < 60; i++)
            Frame();
        yield return new Figure("200 raindrops on the camera, a frame", Measuring.Milliseconds(Update, 2000), "ms");
        yield return new Figure("allocated by that frame", Measuring.AllocatedBytes(Update), "bytes");
        system.Clear();

        void Frame()
        {
            GameLoop.Step(1.0 / 60);
            Update();
        }

        void Update() => system.Update(null);
    }
}

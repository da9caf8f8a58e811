using Zorvik.Assets.Effects;

namespace Zorvik.Benchmarks;

/// <summary>Measures the time per frame for 1,000 tweens and for the smoke of many cars.</summary>
public sealed class MotionFigures : IMeasurement
{
    private const int Tweens = 1000;
    private const int Systems = 50;

    public IEnumerable<Figure> Measure()
    {
        double empty = Measuring.Milliseconds(Step);
        for (int i = 0; i < Tweens; i++)
        {
            Transform target = new SceneObject("target").Transform;
            (i % 2 == 0 ? Tween.MoveLocal(target, Vector3.One, 1f + i * 0.001f) : Tween.Scale(target, 2f, 1f))
                .With(Ease.InOutSine)
                .Loop(-1, backAndForth: true);
        }
        yield return new Figure("1,000 running tweens", Measuring.Milliseconds(Step) - empty, "ms a frame");
        yield return new Figure("allocated by that frame", Measuring.AllocatedBytes(Step), "bytes");
        GameLoop.Stop();

        GameLoop.Start(new GameOptions());
        new SceneObject("Eye").AddComponent<Camera>().Transform.Position = new Vector3(0f, 0f, -40f);
        empty = Measuring.Milliseconds(Step);
        var systems = new ParticleSystem[Systems];
        for (int i = 0; i < Systems; i++)
        {
            systems[i] = ParticleRecipes.TyreSmoke("Smoke", Color.White);
            systems[i].Transform.Position = new Vector3(i % 10 * 4f - 18f, i / 10 * 3f - 6f, 0f);
        }
        for (int i = 0; i < 300; i++)
            Step();
        yield return new Figure(
            $"50 particle systems with {systems.Sum(static system => system.ParticleCount):N0} particles",
            Measuring.Milliseconds(Step) - empty,
            "ms a frame"
        );
        yield return new Figure("allocated by that frame", Measuring.AllocatedBytes(Step), "bytes");
    }

    private static void Step() => GameLoop.Step();
}

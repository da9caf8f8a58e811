namespace Zorvik.Benchmarks;

/// <summary>Measures the overhead of the frame loop.</summary>
public sealed class ComponentFrames : IMeasurement
{
    private sealed class Counter : Component
    {
        public int Frames;

        protected override void OnFrame() => Frames++;
    }

    public IEnumerable<Figure> Measure()
    {
        for (int i = 0; i < 10_000; i++)
            new SceneObject("counter").AddComponent<Counter>();
        yield return new Figure("frame with 10,000 updating components", Measuring.Milliseconds(() => GameLoop.Step()), "ms");
        yield return new Figure("allocated by that frame", Measuring.AllocatedBytes(() => GameLoop.Step()), "bytes");
    }
}

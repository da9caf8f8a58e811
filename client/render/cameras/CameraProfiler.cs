using System.Diagnostics;

namespace Zorvik.Graphics;

/// <summary>Measures how long the camera beside it takes to draw, as far as the processor is concerned.</summary>
public sealed class CameraProfiler : Component, ICameraHooks
{
    private readonly Stopwatch _watcher = new();

    public double RenderTimeInMs { get; set; }
    public bool IsDone { get; set; }

    /// <summary>The next picture isn't measured, such as one that loads something.</summary>
    public bool IgnoreNext { get; set; }

    public void Reset()
    {
        (RenderTimeInMs, IsDone) = (0.0, false);
        _watcher.Reset();
    }

    void ICameraHooks.BeforeRender(Camera camera)
    {
        if (IgnoreNext) return;
        Reset();
        _watcher.Start();
    }

    void ICameraHooks.AfterRender(Camera camera)
    {
        if (IgnoreNext)
        {
            IgnoreNext = false;
            return;
        }
        _watcher.Stop();
        (RenderTimeInMs, IsDone) = (_watcher.Elapsed.TotalMilliseconds, true);
    }
}

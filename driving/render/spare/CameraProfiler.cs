using System.Diagnostics;

namespace Zorvik.Graphics;

/// <summary>Measures how long the processor takes to draw for the camera on the same object.</summary>
public sealed class CameraProfiler : Component, ICameraHooks
{
    private readonly Stopwatch _watcher = new();

    public double RenderTimeInMs { get; set; }
    public bool IsDone { get; set; }

    /// <summary>Whether the next frame isn't measured, for example because it loads something.</summary>
    public bool IgnoreNext { get; set; }

    public void Reset()
    {
        RenderTimeInMs = 0.0;
        IsDone = false;
        _watcher.Reset();
    }

    void ICameraHooks.BeforeRender(Camera camera)
    {
        if (IgnoreNext)
            return;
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
        RenderTimeInMs = _watcher.Elapsed.TotalMilliseconds;
        IsDone = true;
    }
}

namespace Engine;

/// <summary>
/// With a software renderer at the lowest quality, renders the world at a lower resolution and upscales it. The resolution adapts to the speed of the
/// machine. UI over the world stays sharp.
/// </summary>
public static class DynamicResolution
{
    private const float MinScale = 0.7f, ScaleStep = 0.1f;

    /// <summary>
    /// Frame times in seconds. Frames that take longer than the first value are too slow. The resolution may rise if frames would still be shorter
    /// than the second value.
    /// </summary>
    private const double MaxFrameSeconds = 1.0 / 45, FastFrameSeconds = 1.0 / 60;

    /// <summary>
    /// Fractions of the frame time spent waiting for the image. Above the first, a lower resolution helps; below the second, a higher one costs
    /// hardly anything.
    /// </summary>
    private const double HighWaitShare = 0.25, LowWaitShare = 0.15;

    private const int FramesPerCheck = 20, MinGrowDelay = 6, MaxGrowDelay = 100;

    private static double _time, _waitSeconds;
    private static int _frameCount, _goodChecks;

    /// <summary>Consecutive good checks before the resolution is raised. Doubled whenever a raised resolution turned out to be too high.</summary>
    private static int _growDelay = MinGrowDelay;
    private static bool _hasGrown;

    /// <summary>Scale of the rendered image in each direction, relative to its size on the screen.</summary>
    public static float Scale { get; private set; } = 1f;

    /// <summary>
    /// Records the duration of a frame, without the pause before the next one, and the part of it spent waiting for the image. Both are in seconds.
    /// Adapts the resolution after some frames.
    /// </summary>
    internal static void AddFrame(double seconds, double waiting)
    {
        if (QualitySettings.Tier > 1 || !GraphicsCard.IsSoftwareRenderer)
        {
            Reset();
            return;
        }
        (_time, _waitSeconds) = (_time + seconds, _waitSeconds + waiting);
        if (++_frameCount < FramesPerCheck) return;
        Check(_time / _frameCount, _waitSeconds / _time);
        (_time, _waitSeconds, _frameCount) = (0, 0, 0);
    }

    internal static void Reset() => (Scale, _time, _waitSeconds, _frameCount, _goodChecks, _growDelay, _hasGrown) = (1f, 0, 0, 0, 0, MinGrowDelay, false);

    /// <summary>Returns the size at which to render an area of the screen.</summary>
    internal static (int Width, int Height) GetSize(int width, int height) =>
        (Math.Max(1, (int)MathF.Round(width * Scale)), Math.Max(1, (int)MathF.Round(height * Scale)));

    private static void Check(double frame, double waiting)
    {
        if (frame > MaxFrameSeconds && waiting > HighWaitShare)
        {
            if (_hasGrown) _growDelay = Math.Min(MaxGrowDelay, _growDelay * 2);
            (Scale, _goodChecks, _hasGrown) = (MathF.Max(MinScale, Scale - ScaleStep), 0, false);
            return;
        }
        // Assume that the next higher resolution at most doubles the time spent waiting for the image.
        bool hasTime = waiting < LowWaitShare || frame * (1.0 + waiting) < FastFrameSeconds;
        _goodChecks = Scale < 1f && hasTime ? _goodChecks + 1 : 0;
        if (_goodChecks < _growDelay) return;
        (Scale, _goodChecks, _hasGrown) = (MathF.Min(1f, Scale + ScaleStep), 0, true);
    }
}

namespace Engine;

/// <summary>Renders the world at a lower resolution if a software renderer is too slow. The UI over the world stays sharp.</summary>
public static class DynamicResolution
{
    private const float MinScale = 0.7f, ScaleStep = 0.1f;

    /// <summary>Frame times in seconds. A frame is too slow above the first value, and fast below the second.</summary>
    private const double MaxFrameSeconds = 1.0 / 45, FastFrameSeconds = 1.0 / 60;

    /// <summary>
    /// Shares of the frame time spent waiting for the image. Above the first, a lower resolution helps. Below the second, a higher resolution costs
    /// little.
    /// </summary>
    private const double HighWaitShare = 0.25, LowWaitShare = 0.15;

    private const int FramesPerCheck = 20, MinGrowDelay = 6, MaxGrowDelay = 100;

    private static double _time, _waitSeconds;
    private static int _frameCount, _goodChecks;

    /// <summary>Number of good checks in a row before the resolution rises. Doubled after a higher resolution proved too slow.</summary>
    private static int _growDelay = MinGrowDelay;
    private static bool _hasGrown;

    /// <summary>Scale of the rendered image in each direction, relative to its size on the screen.</summary>
    public static float Scale { get; private set; } = 1f;

    /// <summary>Records the times of a frame, and adapts the resolution every few frames.</summary>
    /// <param name="seconds">Duration of the frame in seconds, without the pause before the next one.</param>
    /// <param name="waiting">The part of this time spent waiting for the image, in seconds.</param>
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

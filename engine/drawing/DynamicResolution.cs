namespace Engine;

/// <summary>Renders the world at a lower resolution if a software renderer is too slow. The UI over the world stays sharp.</summary>
public static class DynamicResolution
{
    private const float MinScale = 0.7f;
    private const float ScaleStep = 0.1f;

    // Frame times in seconds. A frame is too slow above the first value, and fast below the second.
    private const double MaxFrameSeconds = 1.0 / 45;
    private const double FastFrameSeconds = 1.0 / 60;

    // Shares of the frame time spent waiting for the image. Above the first, a lower resolution helps. Below the second, a higher resolution costs
    // little.
    private const double HighWaitShare = 0.25;
    private const double LowWaitShare = 0.15;

    private const int FramesPerCheck = 20;
    private const int MinGrowDelay = 6;
    private const int MaxGrowDelay = 100;

    private static double _time;
    private static double _waitSeconds;
    private static int _frameCount;
    private static int _goodChecks;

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
        _time += seconds;
        _waitSeconds += waiting;
        if (++_frameCount < FramesPerCheck)
            return;
        Check(_time / _frameCount, _waitSeconds / _time);
        _time = 0;
        _waitSeconds = 0;
        _frameCount = 0;
    }

    internal static void Reset()
    {
        Scale = 1f;
        _time = 0;
        _waitSeconds = 0;
        _frameCount = 0;
        _goodChecks = 0;
        _growDelay = MinGrowDelay;
        _hasGrown = false;
    }

    /// <summary>Returns the size at which to render an area of the screen.</summary>
    internal static (int Width, int Height) GetSize(int width, int height) =>
        (Math.Max(1, (int)MathF.Round(width * Scale)), Math.Max(1, (int)MathF.Round(height * Scale)));

    private static void Check(double frame, double waiting)
    {
        if (frame > MaxFrameSeconds && waiting > HighWaitShare)
        {
            if (_hasGrown)
                _growDelay = Math.Min(MaxGrowDelay, _growDelay * 2);
            Scale = MathF.Max(MinScale, Scale - ScaleStep);
            _goodChecks = 0;
            _hasGrown = false;
            return;
        }
        // Assume that the next higher resolution at most doubles the time spent waiting for the image.
        bool hasTime = waiting < LowWaitShare || frame * (1.0 + waiting) < FastFrameSeconds;
        _goodChecks = Scale < 1f && hasTime ? _goodChecks + 1 : 0;
        if (_goodChecks < _growDelay)
            return;
        Scale = MathF.Min(1f, Scale + ScaleStep);
        _goodChecks = 0;
        _hasGrown = true;
    }
}

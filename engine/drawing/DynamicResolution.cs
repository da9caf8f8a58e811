namespace Engine;

/// <summary>
/// Where the processor draws at the lowest quality, the world's picture may be smaller than its place on the screen, and is enlarged.
/// It is as large as the machine can draw in time. What is written over the world stays sharp.
/// </summary>
public static class DynamicResolution
{
    private const float MinScale = 0.7f, Change = 0.1f;

    /// <summary>Frames longer than the first are too slow, and shorter ones than the second leave time for a larger picture. In seconds.</summary>
    private const double MaxFrameSeconds = 1.0 / 45, Short = 1.0 / 60;

    /// <summary>Shares of a frame that are waiting for the picture: with more a smaller one helps, with less a larger one hardly costs anything.</summary>
    private const double HighWaitShare = 0.25, LowWaitShare = 0.15;

    private const int FramesPerCheck = 20, MinGrowDelay = 6, MaxGrowDelay = 100;

    private static double _time, _waiting;
    private static int _frames, _goodChecks;

    /// <summary>Good looks in a row before the picture grows. Each time that was wrong it takes twice as long.</summary>
    private static int _growDelay = MinGrowDelay;
    private static bool _hasGrown;

    /// <summary>How large the picture is drawn, as a share of its place on the screen in each direction.</summary>
    public static float Share { get; private set; } = 1f;

    /// <summary>Hears of each frame how long it took, without pauses between frames, and how much of that went by until its picture was there.</summary>
    internal static void Follow(double seconds, double waiting)
    {
        if (QualitySettings.Tier > 1 || !GraphicsCard.IsSoftwareRenderer)
        {
            Reset();
            return;
        }
        (_time, _waiting) = (_time + seconds, _waiting + waiting);
        if (++_frames < FramesPerCheck) return;
        Check(_time / _frames, _waiting / _time);
        (_time, _waiting, _frames) = (0, 0, 0);
    }

    internal static void Reset() => (Share, _time, _waiting, _frames, _goodChecks, _growDelay, _hasGrown) = (1f, 0, 0, 0, 0, MinGrowDelay, false);

    /// <summary>The size to draw in for a place on the screen.</summary>
    internal static (int Width, int Height) GetSize(int width, int height) =>
        (Math.Max(1, (int)MathF.Round(width * Share)), Math.Max(1, (int)MathF.Round(height * Share)));

    private static void Check(double frame, double waiting)
    {
        if (frame > MaxFrameSeconds && waiting > HighWaitShare)
        {
            if (_hasGrown) _growDelay = Math.Min(MaxGrowDelay, _growDelay * 2);
            (Share, _goodChecks, _hasGrown) = (MathF.Max(MinScale, Share - Change), 0, false);
            return;
        }
        // One step larger, a picture takes less than twice as long.
        bool hasTime = waiting < LowWaitShare || frame * (1.0 + waiting) < Short;
        _goodChecks = Share < 1f && hasTime ? _goodChecks + 1 : 0;
        if (_goodChecks < _growDelay) return;
        (Share, _goodChecks, _hasGrown) = (MathF.Min(1f, Share + Change), 0, true);
    }
}

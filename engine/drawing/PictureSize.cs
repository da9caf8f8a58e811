namespace Engine;

/// <summary>
/// Where the processor draws at the lowest quality, the world's picture may be smaller than its place on the screen, and is enlarged.
/// It is as large as the machine can draw in time. What is written over the world stays sharp.
/// </summary>
public static class PictureSize
{
    private const float Smallest = 0.7f, Change = 0.1f;

    /// <summary>In seconds a frame: a longer one is too slow; a shorter one would leave room for a larger picture.</summary>
    private const double Longest = 1.0 / 45, Short = 1.0 / 55;

    /// <summary>Of a slow frame at least so much must be waiting for the picture, or a smaller one wouldn't help.</summary>
    private const double LeastWaiting = 0.25;

    private const int FramesPerLook = 20, LooksBeforeGrowth = 6;

    private static double _time, _waiting;
    private static int _frames, _goodLooks;

    /// <summary>Of its place on the screen, in each direction.</summary>
    public static float Share { get; private set; } = 1f;

    /// <summary>Hears of each frame how long it took, without pauses between frames, and how much of that went by until its picture was there.</summary>
    internal static void Follow(double seconds, double waiting)
    {
        if (QualitySettings.Tier > 1 || !GraphicsCard.IsProcessor)
        {
            Reset();
            return;
        }
        (_time, _waiting) = (_time + seconds, _waiting + waiting);
        if (++_frames < FramesPerLook) return;
        Look(_time / _frames, _waiting / _time);
        (_time, _waiting, _frames) = (0, 0, 0);
    }

    internal static void Reset() => (Share, _time, _waiting, _frames, _goodLooks) = (1f, 0, 0, 0, 0);

    /// <summary>The size to draw in for a place on the screen.</summary>
    internal static (int Width, int Height) For(int width, int height) =>
        (Math.Max(1, (int)MathF.Round(width * Share)), Math.Max(1, (int)MathF.Round(height * Share)));

    private static void Look(double frame, double waiting)
    {
        float larger = MathF.Min(1f, Share + Change), growth = larger / Share;
        bool isGood = Share < 1f && frame * growth * growth < Short;
        _goodLooks = isGood ? _goodLooks + 1 : 0;
        if (frame > Longest && waiting > LeastWaiting) Share = MathF.Max(Smallest, Share - Change);
        else if (_goodLooks == LooksBeforeGrowth) (Share, _goodLooks) = (larger, 0);
    }
}

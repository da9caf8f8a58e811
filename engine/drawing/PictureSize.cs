namespace Engine;

/// <summary>
/// Where the processor draws at the lowest quality, the world's picture may be smaller than its place on the screen, and is enlarged.
/// It is as large as the machine can draw in time. What is written over the world stays sharp.
/// </summary>
public static class PictureSize
{
    private const float Smallest = 0.7f, Change = 0.1f;

    /// <summary>Frames longer than the first are too slow, and shorter ones than the second leave time for a larger picture. In seconds.</summary>
    private const double Longest = 1.0 / 45, Short = 1.0 / 60;

    /// <summary>Shares of a frame that are waiting for the picture: with more a smaller one helps, with less a larger one hardly costs anything.</summary>
    private const double MuchWaiting = 0.25, LittleWaiting = 0.15;

    private const int FramesPerLook = 20, LeastPatience = 6, MostPatience = 100;

    private static double _time, _waiting;
    private static int _frames, _goodLooks;

    /// <summary>Good looks in a row before the picture grows. Each time that was wrong it takes twice as long.</summary>
    private static int _patience = LeastPatience;
    private static bool _hasGrown;

    /// <summary>How large the picture is drawn, as a share of its place on the screen in each direction.</summary>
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

    internal static void Reset() => (Share, _time, _waiting, _frames, _goodLooks, _patience, _hasGrown) = (1f, 0, 0, 0, 0, LeastPatience, false);

    /// <summary>The size to draw in for a place on the screen.</summary>
    internal static (int Width, int Height) For(int width, int height) =>
        (Math.Max(1, (int)MathF.Round(width * Share)), Math.Max(1, (int)MathF.Round(height * Share)));

    private static void Look(double frame, double waiting)
    {
        if (frame > Longest && waiting > MuchWaiting)
        {
            if (_hasGrown) _patience = Math.Min(MostPatience, _patience * 2);
            (Share, _goodLooks, _hasGrown) = (MathF.Max(Smallest, Share - Change), 0, false);
            return;
        }
        // One step larger, a picture takes less than twice as long.
        bool hasTime = waiting < LittleWaiting || frame * (1.0 + waiting) < Short;
        _goodLooks = Share < 1f && hasTime ? _goodLooks + 1 : 0;
        if (_goodLooks < _patience) return;
        (Share, _goodLooks, _hasGrown) = (MathF.Min(1f, Share + Change), 0, true);
    }
}

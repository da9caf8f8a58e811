/*
 * Changes the alpha of a full-screen image over unscaled time, with one fade running at most. The
 * static methods pass a factory to TryFade, which either refuses with a result or hands the
 * created iterator to Run. Run wraps it in a routine that clears _currentFade when the fade ends,
 * and that field decides whether the next request is accepted. FadeIn, FadeOut and CrossFade come
 * down to Fade, which starts from the present alpha. Durations shrink by the part already done:
 * uncovering in 2 seconds from an alpha of 0.25 takes 0.5 seconds.
 */
using System.Collections;

/// <summary>Covers the whole screen with a colour and uncovers it, in real time.</summary>
public sealed class FadeManager : Singleton<FadeManager>
{
    public delegate void FadeCallback(Result result);

    public enum Result
    {
        Success = 0,

        /// <summary>Refused because another fade is running.</summary>
        Cut = 1,
        NoManager = 2,
    }

    private const string LogTag = "Fade Manager";

    [Authored]
    internal Image _fullScreenQuad = null!;

    /// <summary>In seconds.</summary>
    [Authored]
    internal float _defaultDuration = 2f;

    /// <summary>
    /// Not null while a fade runs; TryFade then refuses new ones with Cut.
    /// </summary>
    private Routine? _currentFade;

    public bool IsFading => _currentFade is not null;

    /// <summary>Returns whether the cover still hides an object.</summary>
    public bool Covers(SceneObject what) =>
        Cover > 0.5f && Canvas.Of(what.Transform)?.Root.SortingOrder < _fullScreenQuad.Canvas?.Root.SortingOrder;

    /// <summary>
    /// The image's alpha is the only record of how far the screen is covered, so a new fade can
    /// continue from where the last one stopped.
    /// </summary>
    private float Cover
    {
        get => _fullScreenQuad.Color.A;
        set => _fullScreenQuad.Color = _fullScreenQuad.Color with { A = value };
    }

    /// <summary>Uncovers the screen.</summary>
    public static bool TryFadeIn(Color color, float duration, FadeCallback? onFadeFinished) =>
        TryFade("FadeIn", null, onFadeFinished, manager =>
            manager.FadeIn(color, manager.Seconds(duration) * manager.Cover, onFadeFinished)
        );

    /// <summary>Covers the screen.</summary>
    public static bool TryFadeOut(Color color, float duration, FadeCallback? onFadeFinished) =>
        TryFade("FadeOut", null, onFadeFinished, manager =>
            manager.FadeOut(color, manager.Seconds(duration) * (1f - manager.Cover), onFadeFinished)
        );

    /// <summary>Covers the screen immediately. A new fade can start in the same frame.</summary>
    public static void CoverImmediately(Color color)
    {
        if (TryGetInstance is not { } manager)
            return;
        if (manager._currentFade is { } running)
            manager.StopRoutine(running);
        // A stopped routine doesn't reach the line in Run that clears this field, and later fades
        // would be refused if it stayed set.
        manager._currentFade = null;
        manager.SceneObject.EnableChildren(true);
        // The colour's own alpha applies here, whereas Fade replaces it with the present cover.
        manager._fullScreenQuad.Color = color;
    }

    /// <summary>Covers the screen, holds it for some seconds, and uncovers it.</summary>
    public static bool TryCrossFade(
        Color color,
        float duration,
        float fadedDuration,
        FadeCallback? onHalfFade,
        FadeCallback? onFadeFinished
    ) =>
        TryFade("CrossFade", onHalfFade, onFadeFinished, manager =>
            manager.CrossFade(color, manager.Seconds(duration) * (1f - 0.5f * manager.Cover), fadedDuration, onHalfFade, onFadeFinished)
        );

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    private static bool TryFade(string name, FadeCallback? onHalfFade, FadeCallback? onFadeFinished, Func<FadeManager, IEnumerator> fade)
    {
        FadeManager? manager = TryGetInstance;
        if (manager == null)
            Logger.LogError(LogTag, $"Can't {name} because there's no fade manager");
        if (manager == null || manager._currentFade is not null)
        {
            // Both callbacks get the refusal before this method returns, so a caller that waits
            // for one of them isn't left waiting.
            Result refusal = manager == null ? Result.NoManager : Result.Cut;
            onHalfFade?.Invoke(refusal);
            onFadeFinished?.Invoke(refusal);
            return false;
        }
        manager.Run(fade(manager));
        return true;
    }

    private void Run(IEnumerator fade)
    {
        bool isOver = false;
        Routine routine = StartRoutine(Watch());
        // If the fade already ended inside StartRoutine, storing the routine would undo the reset
        // in Watch and block later fades.
        if (!isOver)
            _currentFade = routine;

        IEnumerator Watch()
        {
            yield return fade;
            isOver = true;
            _currentFade = null;
        }
    }

    private float Seconds(float duration) => duration <= 0f ? _defaultDuration : duration;

    private IEnumerator FadeIn(Color color, float duration, FadeCallback? onFadeFinished)
    {
        yield return Fade(color, 0f, duration);
        onFadeFinished?.Invoke(Result.Success);
        SceneObject.EnableChildren(false);
    }

    private IEnumerator FadeOut(Color color, float duration, FadeCallback? onFadeFinished)
    {
        yield return Fade(color, 1f, duration);
        onFadeFinished?.Invoke(Result.Success);
    }

    private IEnumerator CrossFade(Color color, float duration, float fadedDuration, FadeCallback? onHalfFade, FadeCallback? onFadeFinished)
    {
        // The end of the covering half serves as the half-way callback, which thus runs before the
        // hold, while the cover is complete.
        yield return FadeOut(color, duration / 2f, onHalfFade);
        for (float time = 0f; time < fadedDuration; time += Clock.UnscaledFrameTime)
            yield return null;
        yield return FadeIn(color, duration / 2f, onFadeFinished);
    }

    private IEnumerator Fade(Color color, float target, float duration)
    {
        float start = Cover;
        SceneObject.EnableChildren(true);
        _fullScreenQuad.Color = color with { A = start };
        float time = 0f;
        // A zero duration skips the loop, and with it a division by zero; the line after the loop
        // then sets the target directly.
        while (time < duration)
        {
            yield return null;
            time += Clock.UnscaledFrameTime;
            Cover = Maths.Lerp(start, target, time / duration);
        }
        Cover = target;
    }
}

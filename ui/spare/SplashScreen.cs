/*
 * Runs a sequence of splash steps as one routine that starts on every enable. OnWake first stops
 * the steps, so that none shows before its turn. After the warming time, each step plays, is
 * uncovered, runs until its own routine ends, is covered again and stops. The last fade uncovers
 * the screen, then the level is loaded and the listeners are called.
 */
using System.Collections;

namespace Zorvik.UI;

/// <summary>Shows several steps one after the other, with fades between them, then loads a level.</summary>
public sealed class SplashScreen : Component
{
    [Authored]
    internal Component?[] _steps = [];

    /// <summary>Covers the screen between the steps.</summary>
    [Authored]
    internal Image? _fadeBlock;

    // In seconds.
    [Authored]
    internal float _warmingTime = 1f;

    [Authored]
    internal float _interStepDuration = 0.5f;

    [Authored]
    internal float _fadeDuration = 0.25f;

    /// <summary>If empty, no level is loaded.</summary>
    [Authored]
    internal string _levelToLoad = "";

    public Action? OnSplashScreenFinished;

    public void SplashScreenFinished()
    {
        if (_levelToLoad.Length > 0)
            Scenes.Load(_levelToLoad);
    }

    /// <summary>Uncovers the screen.</summary>
    public IEnumerator FadeIn(float duration) => Fade(1f, 0f, duration);

    public IEnumerator FadeOut(float duration) => Fade(0f, 1f, duration);

    protected override void OnWake()
    {
        foreach (Component? step in _steps)
            (step as ISplashscreenStep)?.Stop();
    }

    protected override void OnEnable() => StartRoutine(SplashScreenRoutine());

    private IEnumerator SplashScreenRoutine()
    {
        for (float time = 0f; time < _warmingTime; time += Clock.FrameTime)
            yield return null;
        foreach (Component? entry in _steps)
        {
            // Null entries and components that aren't steps are skipped without fades or a pause.
            if (entry is not ISplashscreenStep step)
                continue;
            step.Play();
            yield return FadeIn(_fadeDuration);
            yield return step.UpdateRoutine;
            yield return FadeOut(_fadeDuration);
            step.Stop();
            for (float time = 0f; time < _interStepDuration; time += Clock.FrameTime)
                yield return null;
        }
        yield return FadeIn(_fadeDuration);
        SplashScreenFinished();
        OnSplashScreenFinished?.Invoke();
    }

    private IEnumerator Fade(float from, float to, float duration)
    {
        // Without a block each fade ends at once, so the steps still run, just without
        // transitions.
        if (_fadeBlock is not { } block || block == null)
            yield break;
        block.SceneObject.SetActive(true);
        block.SetAlpha(from);
        float time = 0f;
        while (time < duration)
        {
            time += Clock.FrameTime;
            // Fading in over 0.25 s, a time of 0.1 s gives 0.4 and thus an alpha of 0.6. A
            // duration of 0 skips the loop, so nothing is divided by 0.
            block.SetAlpha(Maths.Lerp(from, to, Maths.Clamp01(time / duration)));
            yield return null;
        }
        block.SetAlpha(to);
        // A transparent block is switched off. After a fade to 1 it stays active and covers the
        // pause between steps.
        if (to == 0f)
            block.SceneObject.SetActive(false);
    }
}

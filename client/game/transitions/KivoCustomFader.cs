/*
 * Fades a full-screen image in and out by its alpha, which is also the state from which each fade
 * starts. Show and Hide stop the running fade first, so that two routines never write the alpha at
 * once. The canvas is active from the start of a fade until the image is fully transparent again.
 */
using System.Collections;

namespace Zorvik.Kivo.UI;

/// <summary>Covers the whole screen while the game restarts after a connection error.</summary>
public sealed class KivoCustomFader : Singleton<KivoCustomFader>
{
    [Authored]
    internal Canvas _canvas = null!;

    [Authored]
    internal Image _image = null!;

    /// <summary>In seconds of real time.</summary>
    [Authored]
    internal float _defaultFadeDuration = 0.5f;

    private Routine? _fadingRoutine;

    public void Show() => Fade(1f);

    public void Hide() => Fade(0f);

    public void TryStopFade() => _fadingRoutine?.Stop();

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnFirstFrame() => _canvas.SceneObject.SetActive(false);

    private void Fade(float target)
    {
        TryStopFade();
        if (_image.Color.A != target)
            _fadingRoutine = StartRoutine(FadeRoutine(target));
    }

    private IEnumerator FadeRoutine(float target)
    {
        _canvas.SceneObject.SetActive(true);
        float start = _image.Color.A;
        // Keeps the speed constant: with 0.5 s for a full fade, going from 0.5 to 1 takes 0.25 s.
        float duration = _defaultFadeDuration * MathF.Abs(target - start);
        float timer = 0f;
        while (timer < duration)
        {
            timer += Clock.UnscaledFrameTime;
            _image.Color = _image.Color with { A = Maths.Lerp(start, target, timer / duration) };
            yield return null;
        }
        // Sets the exact target, because Fade compares the alpha for equality.
        _image.Color = _image.Color with { A = target };
        if (target == 0f)
            _canvas.SceneObject.SetActive(false);
    }
}

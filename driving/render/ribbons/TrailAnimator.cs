/*
 * Runs a countdown that drives a `Trail` and moves up to two particle systems along with its tip.
 * `Play` starts the countdown, `OnFrame` advances it and passes the result to `UpdateAnimation`,
 * and `Stop` hides the particles and, if so configured, the whole object. The trail needs its
 * curve from `Create` before the first update, because the tip is read from it.
 */
namespace Zorvik.Rendering;

/// <summary>Extends a ribbon from its start to its end, with particles at its tip.</summary>
public sealed class TrailAnimator : Component
{
    [Authored]
    internal Trail _trail = null!;

    /// <summary>In seconds.</summary>
    [Authored]
    internal float _duration = 1f;

    [Authored]
    internal bool _autoStart = true;

    [Authored]
    internal bool _disableAtAnimEnd = true;

    [Authored]
    internal ParticleSystem? _particule1;

    [Authored]
    internal ParticleSystem? _particule2;

    /// <summary>Maps the elapsed fraction of the time to the visible fraction of the ribbon.</summary>
    [Authored]
    internal AnimationCurve _moveCurve = new();

    private bool _isPlayCalled;
    private float _timer;

    /// <summary>
    /// A change during the animation shifts its progress, because the remaining time stays the
    /// same: with 0.5 s left of 1 s, setting 2 s moves the progress from 0.5 to 0.75.
    /// </summary>
    public float Duration
    {
        get => _duration;
        set => _duration = value;
    }

    public void Play()
    {
        _isPlayCalled = true;
        _timer = _duration;
        SceneObject.SetActive(true);
        ShowParticles(true);
    }

    /// <summary>Ends the animation immediately and completes the ribbon.</summary>
    public void ForceEnd()
    {
        _timer = 0f;
        UpdateAnimation();
        Stop();
    }

    protected override void OnFirstFrame()
    {
        if (_autoStart)
            Play();
    }

    protected override void OnFrame()
    {
        if (!_isPlayCalled)
            return;
        // Checked before the countdown, so the frame that reaches the end still shows the final
        // state, and the next one stops.
        if (_timer <= 0f)
        {
            Stop();
            return;
        }
        _timer -= Clock.FrameTime;
        UpdateAnimation();
    }

    private void UpdateAnimation()
    {
        // A duration of zero counts as finished, which avoids a division by zero. The last step
        // can overshoot: -0.02 s left of 1 s gives 1.02.
        float progress = _duration > 0f ? 1f - _timer / _duration : 1f;
        float shown = Maths.Clamp01(_moveCurve.Evaluate(progress));
        _trail.Completion = shown;
        // The tip is in the trail's local space, so the parents of the particles must share that
        // space.
        Vector3 tip = _trail.GetBezierPosition(shown);
        if (_particule1 != null)
            _particule1.Transform.LocalPosition = tip;
        if (_particule2 != null)
            _particule2.Transform.LocalPosition = tip;
    }

    private void Stop()
    {
        if (_disableAtAnimEnd)
            SceneObject.SetActive(false);
        ShowParticles(false);
    }

    private void ShowParticles(bool isShown)
    {
        if (_particule1 != null)
            _particule1.SceneObject.SetActive(isShown);
        if (_particule2 != null)
            _particule2.SceneObject.SetActive(isShown);
    }
}

/*
 * Takes the amount off the counter and moves a temporary label to a target. StartAnimation changes
 * the counter first and then runs Animate, which creates the label, waits for the tweens, destroys
 * it and reports the end. SkipAnimation cuts this short. Both clear _text once the label is gone.
 */
using System.Collections;

namespace Zorvik.UI.Animation;

/// <summary>Animates an amount that leaves a counter. A single text grows, moves away and fades out.</summary>
public sealed class TextCounterInflateAnimation : ITextCounterAnimation
{
    [Authored]
    internal TextCounter _counter = null!;

    /// <summary>Whether the counter counts down while the text moves, instead of changing immediately.</summary>
    [Authored]
    internal bool _progressiveDecrementOnMainCounter = true;

    [Authored]
    internal Vector3 _scale = new(3f, 3f, 3f);

    [Authored]
    internal Ease _scaleEaseType = Ease.InOutQuad;

    // The durations and the delay are in seconds.
    [Authored]
    internal float _scaleDuration = 0.2f;

    [Authored]
    internal UITarget _translationTarget = null!;

    [Authored]
    internal Ease _translationEaseType = Ease.Linear;

    [Authored]
    internal float _translationDuration = 1f;

    [Authored]
    internal float _fadeOutDelay = 0.4f;

    [Authored]
    internal SoundClip? _sfx;

    private Label? _text;

    public override void StartAnimation()
    {
        base.StartAnimation();
        if (_progressiveDecrementOnMainCounter)
            _counter.SubOverTime(_amount, _translationDuration, clampToZero: false);
        else
            _counter.Value = _counter.TargetValue - _amount;
        // An inactive component goes without the label. The counter's change was already requested
        // above, so the amount isn't lost.
        if (IsActiveAndEnabled)
            StartRoutine(Animate());
        else
            SkipAnimation();
    }

    public override void SkipAnimation()
    {
        // The stopped routine no longer reaches its own Destroy, so the label has to be removed
        // here.
        StopAllRoutines();
        if (_text != null)
            Destroy(_text.SceneObject);
        _text = null;
        base.SkipAnimation();
    }

    private IEnumerator Animate()
    {
        _text = TextCounterAnimationTools.CreateSubValue(_counter, _amount, 0f, null, onlyIcon: false);
        UISoundManager.TryGetInstance?.PlayUISound(_sfx);
        // The three tweens start together. With the default values the growth ends after 0.2 s,
        // and the fade lasts 1 - 0.4 = 0.6 s after its delay, so it ends with the movement at 1 s.
        // Keep _fadeOutDelay below _translationDuration.
        yield return new TweenSequence()
            .Append(Tween.Scale(_text.Transform, _scale, _scaleDuration).With(_scaleEaseType))
            .Join(Tween.Move(_text.Transform, _translationTarget.Position, _translationDuration).With(_translationEaseType))
            .Join(Tween.Alpha(_text, 0f, _translationDuration - _fadeOutDelay).WithDelay(_fadeOutDelay));
        Destroy(_text.SceneObject);
        _text = null;
        AnimationFinished();
    }
}

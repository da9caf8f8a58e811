using System.Collections;

namespace Zorvik.UI.Animation;

/// <summary>Animates an amount that reaches or leaves a counter as several small texts.</summary>
public sealed class TextCounterIncrementAnimation : ITextCounterAnimation
{
    public enum Direction
    {
        /// <summary>The texts fly to the counter.</summary>
        FromTarget = 0,
        ToTarget = 1,
    }

    [Authored]
    internal TextCounter? _counter;

    [Authored]
    internal bool _changeCounterValueOverTime;

    [Authored]
    internal UITarget _target = null!;

    /// <summary>Size of the texts at their destination; 0 keeps their size.</summary>
    [Authored]
    internal float _textSize;

    // The duration and the interval are in seconds.
    [Authored]
    internal float _duration = 1f;

    [Authored]
    internal float _interval = 0.2f;

    [Authored]
    internal float _steps = 10f;

    [Authored]
    internal Color _incrementColor = Color.White;

    [Authored]
    internal Color _decrementColor = Color.White;

    [Authored]
    internal Direction _incrementDirection = Direction.FromTarget;

    [Authored]
    internal Direction _decrementDirection = Direction.ToTarget;

    [Authored]
    internal Ease _translationEaseCurve = Ease.Linear;

    [Authored]
    internal Vector2 _scale = new(1.1f, 1.1f);

    [Authored]
    internal float _scaleDuration = 0.1f;

    [Authored]
    internal Ease _scaleEaseCurve = Ease.InOutQuad;

    private readonly List<Label> _movingLabels = [];

    /// <summary>The part of the amount that hasn't been added to the counter yet.</summary>
    private float _missing;
    private int _activeSteps;

    /// <summary>Moves the animation and its target to a counter.</summary>
    public void AttachToCounter(TextCounter counter)
    {
        _counter = counter;
        if (counter.Transform is not UiRect place || Transform is not UiRect own)
            return;
        own.SetParent(place, keepWorldPlace: false);
        own.CopyFrom(place);
        if (_target.Transform is UiRect target)
            target.CopyFrom(place);
    }

    public override void StartAnimation()
    {
        if (_activeSteps > 0)
            SkipAnimation();
        base.StartAnimation();
        _missing = _amount;
        if (IsActiveAndEnabled)
            StartRoutine(ShowSteps());
        else
            SkipAnimation();
    }

    /// <summary>
    /// Starts the animation and waits until the last text has started. <see cref="ITextCounterAnimation.PauseAll"/> doesn't pause this animation.
    /// </summary>
    public IEnumerator StartAndWaitForAnimCompletion()
    {
        if (_activeSteps > 0)
            SkipAnimation();
        _missing = _amount;
        yield return StartRoutine(ShowSteps());
    }

    /// <summary>Ends the animation and adds the rest of the amount to the counter immediately.</summary>
    public override void SkipAnimation()
    {
        StopAllRoutines();
        foreach (Label text in _movingLabels)
            if (text != null)
                Destroy(text.SceneObject);
        _movingLabels.Clear();
        EndPulse();
        if (_missing != 0f)
            UpdateCounter(_missing, isLast: true, atOnce: true);
        _activeSteps = 0;
        base.SkipAnimation();
    }

    protected override void OnDisable()
    {
        if (_activeSteps > 0)
            SkipAnimation();
    }

    private IEnumerator ShowSteps()
    {
        int count = Math.Max(1, (int)MathF.Ceiling(_steps));
        float step = _amount / MathF.Max(1f, _steps);
        float remaining = _amount;
        _activeSteps = _amount == 0f ? 1 : count;
        for (int left = _activeSteps; left > 0; left--)
        {
            while (IsPaused)
                yield return null;
            // The last step gets the remainder, so that the sum is exact.
            float value = left == 1 ? remaining : step;
            remaining -= value;
            StartRoutine(ShowStep(value, isLast: left == 1));
            for (float time = 0f; time < _interval; time += Clock.FrameTime)
                yield return null;
        }
    }

    private IEnumerator ShowStep(float value, bool isLast)
    {
        bool isIncrement = value >= 0f;
        bool comes = (isIncrement ? _incrementDirection : _decrementDirection) == Direction.FromTarget;
        Label text = TextCounterAnimationTools.CreateSubValue(_counter!, value, 0f, null, onlyIcon: false);
        if (isIncrement)
            text.Text = "+" + text.Text;
        text.Color = isIncrement ? _incrementColor : _decrementColor;
        if (comes)
            text.Transform.Position = _target.Position;
        _movingLabels.Add(text);

        Tween? pulse = comes ? null : UpdateCounter(value, isLast, atOnce: false);
        TweenSequence flight = new TweenSequence().Append(
            Tween.Move(text.Transform, comes ? _counter!.Transform.Position : _target.Position, _duration).With(_translationEaseCurve)
        );
        if (_textSize > 0f)
            flight.Join(Tween.FontSize(text, _textSize, _duration).With(_translationEaseCurve));
        yield return flight;
        if (comes)
            pulse = UpdateCounter(value, isLast, atOnce: false);
        _movingLabels.Remove(text);
        Destroy(text.SceneObject);
        yield return pulse;
        if (--_activeSteps == 0)
            AnimationFinished();
    }

    private Tween? UpdateCounter(float value, bool isLast, bool atOnce)
    {
        _missing = isLast ? 0f : _missing - value;
        if (_counter == null)
            return null;
        float target = _counter.TargetValue + value;
        // Remove rounding errors of the parts.
        if (isLast && _counter.IntIncrementRound)
            target = MathF.Round(target);
        if (_changeCounterValueOverTime && !atOnce)
            _counter.AddOverTime(target - _counter.TargetValue, _duration);
        else
            _counter.Value = target;
        return atOnce
            ? null
            : Pulse(_counter.Transform, new Vector3(_scale.X, _scale.Y, 1f), _scaleDuration, _scaleDuration, _scaleEaseCurve);
    }
}

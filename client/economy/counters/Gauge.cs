using System.Collections;
using Zorvik.UI.Animation;

namespace Zorvik.UI;

/// <summary>A bar that fills from 0 to 1.</summary>
public class Gauge : UiBehaviour, ICounter
{
    [Authored]
    internal float _value;

    [Authored]
    internal Image? _frontImage;

    /// <summary>In seconds.</summary>
    [Authored]
    internal float _animationTime = 0.25f;

    /// <summary>Whether to fill the gauge from 0 to 1 whenever it becomes active.</summary>
    [Authored]
    internal bool _animateOnEnable;

    private Listeners<Action> _animationFinishedEvent;

    public event Action AnimationFinished
    {
        add => _animationFinishedEvent.Add(value);
        remove => _animationFinishedEvent.Remove(value);
    }

    public Image? FrontImage
    {
        get => _frontImage;
        set => _frontImage = value;
    }

    public float AnimationTime
    {
        get => _animationTime;
        set => _animationTime = value;
    }

    public bool AnimateOnEnable
    {
        get => _animateOnEnable;
        set => _animateOnEnable = value;
    }

    public virtual Consumable CounterUnit => Consumable.ResourcePoint;

    /// <summary>The displayed value. Values outside 0 to 1 are ignored.</summary>
    public virtual float Value
    {
        get => _value;
        set
        {
            if (value is >= 0f and <= 1f)
                Show(value);
        }
    }

    // Animated values may be outside 0 to 1.

    public RoutineEx SetValueAnimated(float value) => ChangeValueOverTime(value, _animationTime);

    public RoutineEx ChangeValueOverTime(float newValue, float duration) => RoutineManager.Start(Animate(newValue, duration));

    public RoutineEx AddOverTime(float value, float duration) => ChangeValueOverTime(_value + value, duration);

    public RoutineEx SubOverTime(float value, float duration) => ChangeValueOverTime(_value - value, duration);

    public virtual void UpdateImages()
    {
        if (_frontImage != null)
            _frontImage.FillAmount = _value;
    }

    protected override void OnEnable()
    {
        if (!_animateOnEnable)
            return;
        Show(0f);
        SetValueAnimated(1f);
    }

    protected override void OnFirstFrame() => UpdateImages();

    private void Show(float value)
    {
        _value = value;
        UpdateImages();
    }

    private IEnumerator Animate(float newValue, float duration)
    {
        float start = _value;
        for (float elapsed = 0f; elapsed < duration; elapsed += Clock.FrameTime)
        {
            if (this == null)
                yield break;
            Show(Maths.Lerp(start, newValue, elapsed / duration));
            yield return null;
        }
        if (this == null)
            yield break;
        Show(newValue);
        _animationFinishedEvent.Alive?.Invoke();
    }
}

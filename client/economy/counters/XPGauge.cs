using System.Collections;
using Zorvik.UI.Animation;

namespace Zorvik.UI;

/// <summary>Displays the progress to the next level. Fills up to each new value, and starts again from 0 when a level is reached.</summary>
public sealed class XPGauge : Component, ICounter
{
    [Authored]
    internal Image _gaugeImage = null!;

    /// <summary>Full gauges per second.</summary>
    [Authored]
    internal float _fillingSpeed = 2f;

    [Authored]
    internal EngineEvent _onLevelUp = new();

    private readonly List<float> _queuedValues = [];
    private float _value;
    private bool _processing;

    public float Value
    {
        get => _value;
        set => Init(value);
    }

    public Consumable CounterUnit => throw new PurchaseKivoReworkException();

    /// <summary>The last value in the queue, or the displayed value if the queue is empty. New gains are added to it.</summary>
    public float LastQueuedValue => _queuedValues.Count > 0 ? _queuedValues[^1] : _value;

    public void Init(float value) => _gaugeImage.FillAmount = _value = value;

    /// <summary>Adds a value to the queue. The gauge fills up to each value in turn.</summary>
    /// <param name="overrideDuration">Seconds for each value; 0 uses the gauge's own speed.</param>
    public void EnqueueNewValue(float value, float overrideDuration)
    {
        _queuedValues.Add(value);
        if (_processing)
            return;
        if (IsActiveAndEnabled)
            StartRoutine(ShowQueue(overrideDuration));
        else
            FinishQueue();
    }

    protected override void OnFirstFrame()
    {
        if (!_processing)
            _gaugeImage.FillAmount = _value;
    }

    protected override void OnDisable() => FinishQueue();

    private void FinishQueue()
    {
        float value = LastQueuedValue;
        _queuedValues.Clear();
        _processing = false;
        Init(value);
    }

    private IEnumerator ShowQueue(float overrideDuration)
    {
        _processing = true;
        while (_queuedValues.Count > 0)
        {
            // Keep the value in the queue until it has been shown, because callers add new gains to LastQueuedValue.
            float value = _queuedValues[0];
            float way = value < _value ? 1f - _value + value : value - _value;
            float speed = MathF.Max(float.Epsilon, overrideDuration <= 0f ? _fillingSpeed : way / overrideDuration);
            if (value < _value)
            {
                yield return Fill(1f, (1f - _value) / speed);
                _gaugeImage.FillAmount = 0f;
                _onLevelUp.Invoke();
            }
            yield return Fill(value, (value - _gaugeImage.FillAmount) / speed);
            _value = value;
            _gaugeImage.FillAmount = value;
            _queuedValues.RemoveAt(0);
        }
        _processing = false;
    }

    private IEnumerator Fill(float end, float duration)
    {
        float start = _gaugeImage.FillAmount;
        for (float time = 0f; time < duration; time += Clock.FrameTime)
        {
            _gaugeImage.FillAmount = Maths.Lerp(start, end, time / duration);
            yield return null;
        }
        _gaugeImage.FillAmount = end;
    }
}

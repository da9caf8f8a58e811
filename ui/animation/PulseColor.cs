using System.Collections;

namespace Zorvik.UI;

/// <summary>Pulses the colour of an image a few times.</summary>
public sealed class PulseColor : Component
{
    [Authored]
    internal Color _targetColor = Color.White;

    /// <summary>Seconds between the starts of two pulses.</summary>
    [Authored]
    internal float _period = 1f;

    [Authored]
    internal int _nbRepetitions = 5;

    [Authored(isOptional: false)]
    internal Image? _image;

    [Authored]
    internal bool _firstPulseBrighter = true;

    // Change in colour per second. 1 is the whole way to the target colour.
    [Authored]
    internal float _firstPulseIntensity = 1f;

    [Authored]
    internal float _otherPulsesIntensity = 0.75f;

    private Routine? _pulseRoutine;
    private Listeners<Action> _pulseFinishedEvent;

    public event Action PulseFinishedEvent
    {
        add => _pulseFinishedEvent.Add(value);
        remove => _pulseFinishedEvent.Remove(value);
    }

    public Color TargetColor
    {
        get => _targetColor;
        set => _targetColor = value;
    }

    public float Period
    {
        get => _period;
        set => _period = value;
    }

    public int NbRepetitions
    {
        get => _nbRepetitions;
        set => _nbRepetitions = value;
    }

    public Image? Image
    {
        get => _image;
        set => _image = value;
    }

    public bool FirstPulseBrighter
    {
        get => _firstPulseBrighter;
        set => _firstPulseBrighter = value;
    }

    public void StartPulse()
    {
        StopPulse();
        _pulseRoutine = StartRoutine(Pulse());
    }

    /// <summary>Stops the pulse without raising the event. The image keeps its current colour.</summary>
    public void StopPulse()
    {
        if (_pulseRoutine is not null)
            StopRoutine(_pulseRoutine);
        _pulseRoutine = null;
    }

    private IEnumerator Pulse()
    {
        if (_image is not { } image || image == null)
            yield break;
        Color own = image.Color;
        float half = _period * 0.5f;
        for (int i = 0; i < _nbRepetitions; i++)
        {
            float intensity = i == 0 && _firstPulseBrighter ? _firstPulseIntensity : _otherPulsesIntensity;
            float time = 0f;
            for (; time < half; time += Clock.FrameTime)
            {
                image.Color = Color.Lerp(own, _targetColor, time * intensity);
                yield return null;
            }
            for (; time > 0f; time -= Clock.FrameTime)
            {
                image.Color = Color.Lerp(own, _targetColor, time * intensity);
                yield return null;
            }
        }
        image.Color = own;
        _pulseRoutine = null;
        _pulseFinishedEvent.Alive?.Invoke();
    }
}

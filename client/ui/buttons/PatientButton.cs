namespace Zorvik.UI;

/// <summary>
/// Comes when something else was just pressed: whoever presses that twice doesn't mean this one. Pointers and the back key press it at once, and so
/// does who has moved to it himself.
/// </summary>
public sealed class PatientButton : ButtonClassic
{
    /// <summary>Real seconds.</summary>
    private const float LongestDoublePress = 0.5f;

    private float _shownAt;

    /// <summary>False as long as a press too many costs nothing.</summary>
    public bool IsPatient { get; set; } = true;

    public override void OnSubmit(EventData data)
    {
        if (!IsPatient || Clock.RealTime - _shownAt > LongestDoublePress) base.OnSubmit(data);
    }

    /// <summary>Whoever moves here knows where he is.</summary>
    public override void OnSelect(EventData data)
    {
        base.OnSelect(data);
        if (data is not AxisEventData) _shownAt = Clock.RealTime;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        _shownAt = Clock.RealTime;
    }
}

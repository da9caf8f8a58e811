namespace Zorvik.UI;

/// <summary>
/// Takes the place of a button that was just pressed: whoever presses that twice doesn't mean this one. Pointers and the back key press it at once.
/// </summary>
public sealed class PatientButton : ButtonClassic
{
    /// <summary>Real seconds.</summary>
    private const float LongestDoublePress = 1f;

    private float _shownAt;

    public override void OnSubmit(EventData data)
    {
        if (Clock.RealTime - _shownAt > LongestDoublePress) base.OnSubmit(data);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        _shownAt = Clock.RealTime;
    }
}

using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>
/// Comes when something else was just pressed: whoever presses that twice doesn't mean this one. Pointers and the back key press it at once, and so
/// does who has moved to it himself.
/// </summary>
public sealed class PatientButton : ButtonClassic
{
    /// <summary>Real seconds. Whoever was at rest before only needs to have seen the button.</summary>
    private const float LongestDoublePress = 1f, Glance = 0.5f;

    /// <summary>Whoever has pressed his way through rewards first has to see that there are no more.</summary>
    private const float AfterRewards = 2f;

    private float _hearsFrom;

    /// <summary>Whoever moves here knows where he is.</summary>
    private bool _isSought;

    /// <summary>False as long as a press too many costs nothing.</summary>
    public bool IsPatient { get; set; } = true;

    public override void OnSubmit(EventData data)
    {
        if (!IsPatient || _isSought || (Clock.RealTime > _hearsFrom && ModalWindowQueue.Instance.SecondsSinceLast > AfterRewards)) base.OnSubmit(data);
    }

    public override void OnSelect(EventData data)
    {
        base.OnSelect(data);
        Wait();
        _isSought = data is AxisEventData;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Wait();
    }

    private void Wait()
    {
        _isSought = false;
        bool isPressing = Clock.RealTime - ZorvikStandaloneInputModule.Module()?.LastEventDate < LongestDoublePress;
        _hearsFrom = Clock.RealTime + (isPressing ? LongestDoublePress : Glance);
    }
}

namespace Zorvik.UI.EventSystems;

/// <summary>A press of the submit button that may become a hold.</summary>
public class HoldEventData(EventSystem? system) : EventData(system)
{
    /// <summary>What was selected when the button went down.</summary>
    public SceneObject? holdBegin;

    /// <summary>What is selected while the button is down or as it comes up.</summary>
    public SceneObject? holdEnd;

    /// <summary>Seconds until a press is a hold, and until it is a long one.</summary>
    public float holdDuration, longHoldDuration;
}

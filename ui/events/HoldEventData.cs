namespace Zorvik.UI.EventSystems;

/// <summary>Data of a submit press that may become a hold.</summary>
public class HoldEventData(EventSystem? system) : EventData(system)
{
    /// <summary>The object that was selected when the button was pressed.</summary>
    public SceneObject? holdBegin;

    /// <summary>The object that is selected while the button is held or when it is released.</summary>
    public SceneObject? holdEnd;

    // Seconds after which a press counts as a hold and as a long hold.
    public float holdDuration;
    public float longHoldDuration;
}

namespace Zorvik.UI.EventSystems;

/// <summary>Hangs listeners onto the events of any object of a screen.</summary>
public static class EventTriggerExtension
{
    /// <summary>The object's trigger, made if need be.</summary>
    /// <param name="shouldBubbleEvents">A new one lets whoever lies above hear the events too.</param>
    public static EventTrigger GetEventTrigger(SceneObject target, bool shouldBubbleEvents) => target.GetComponent<EventTrigger>()
        ?? (shouldBubbleEvents ? target.AddComponent<EventTriggerBubbler>() : target.AddComponent<EventTrigger>());

    /// <summary>Without a listener the trigger only knows that the kind matters.</summary>
    public static void AddEventListener(this EventTrigger? trigger, EventTriggerKind eventType, Action<EventData>? callback)
    {
        if (trigger == null) return;
        List<EventTriggerEntry> entries = trigger.Entries ?? [];
        EventTriggerEntry? entry = entries.Find(known => known.Kind == eventType);
        if (entry is null)
        {
            entry = new EventTriggerEntry { Kind = eventType };
            entries.Add(entry);
            trigger.Entries = entries;
        }
        if (callback is not null) entry.Event.AddListener(callback);
    }

    public static void RemoveEventListener(this EventTrigger? trigger, EventTriggerKind eventType, Action<EventData> callback)
    {
        if (trigger != null) trigger.Entries?.Find(known => known.Kind == eventType)?.Event.RemoveListener(callback);
    }
}

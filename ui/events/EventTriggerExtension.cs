namespace Zorvik.UI.EventSystems;

/// <summary>Adds listeners to the events of any UI object.</summary>
public static class EventTriggerExtension
{
    /// <summary>Returns the object's trigger, and creates it if necessary.</summary>
    /// <param name="shouldBubbleEvents">Whether a new trigger also passes the events on to the ancestors.</param>
    public static EventTrigger GetEventTrigger(SceneObject target, bool shouldBubbleEvents)
    {
        if (target.GetComponent<EventTrigger>() is { } existing)
            return existing;
        return shouldBubbleEvents ? target.AddComponent<EventTriggerBubbler>() : target.AddComponent<EventTrigger>();
    }

    /// <summary>Adds a listener. Null only adds an entry for this kind of event.</summary>
    public static void AddEventListener(this EventTrigger? trigger, EventTriggerKind eventType, Action<EventData>? callback)
    {
        if (trigger == null)
            return;
        List<EventTriggerEntry> entries = trigger.Entries ?? [];
        EventTriggerEntry? entry = entries.Find(existing => existing.Kind == eventType);
        if (entry is null)
        {
            entry = new EventTriggerEntry { Kind = eventType };
            entries.Add(entry);
            trigger.Entries = entries;
        }
        if (callback is not null)
            entry.Event.AddListener(callback);
    }

    public static void RemoveEventListener(this EventTrigger? trigger, EventTriggerKind eventType, Action<EventData> callback)
    {
        if (trigger != null)
            trigger.Entries?.Find(existing => existing.Kind == eventType)?.Event.RemoveListener(callback);
    }
}

using Vehicle;
using Event = Zorvik.Brenik.Catalogs.MapElement.Event;

/// <summary>
/// The colours of the events and races on the map. Each array contains one colour per class or subclass of cars, in the order of the enum.
/// </summary>
public sealed class EventColorDatabase : DataAsset
{
    private static readonly Class[] _classes = Enum.GetValues<Class>();
    private static readonly SubClass[] _subClasses = Enum.GetValues<SubClass>();

    [Authored]
    internal Color[] _eventClassColors = new Color[_classes.Length];

    [Authored]
    internal Color[] _raceClassColors = new Color[_classes.Length];

    [Authored]
    internal Color[] _eventSubClassColors = new Color[_subClasses.Length];

    [Authored]
    internal Color[] _raceSubClassColors = new Color[_subClasses.Length];

    public Color GetColorForEvent(Event newEvent) => Find(newEvent, _eventClassColors, _eventSubClassColors);

    public Color GetColorForRace(Event newEvent) => Find(newEvent, _raceClassColors, _raceSubClassColors);

    /// <summary>Returns the colour for the event's first restriction, or white if all cars may enter.</summary>
    private static Color Find(Event shown, Color[] classes, Color[] subClasses)
    {
        if (shown.VehicleClasses is { Count: > 0 } allowed)
            return classes[Array.IndexOf(_classes, allowed.GetByte(0))];
        if (shown.VehicleSubClasses is { Count: > 0 } fast)
            return subClasses[Array.IndexOf(_subClasses, fast.GetByte(0))];
        if (shown.VehicleDescriptions is not [var car, ..])
            return Color.White;
        if (DatabaseManager.TryGetInstance?.GetCatalog<Catalog>()?.FindDescription(car) is not { } description)
            return Color.White;
        return subClasses[Array.IndexOf(_subClasses, description.GameplayDescription.SubClass)];
    }
}

/// <summary>Settings for testing the map with events and stars that the player hasn't earned. Nothing uses them.</summary>
public sealed class EventManager : Component
{
    [Authored]
    internal DataAsset? _debugAvailableEvent;

    // Stored; nothing reads them.
    [Authored]
    internal bool _useDebugEvents;

    [Authored]
    internal bool _useDebugStars;

    public DataAsset? DebugAvailableEvent
    {
        get => _debugAvailableEvent;
        set => _debugAvailableEvent = value;
    }

    public bool UseDebugEvents
    {
        get => _useDebugEvents;
        set => _useDebugEvents = value;
    }

    public bool UseDebugStars
    {
        get => _useDebugStars;
        set => _useDebugStars = value;
    }
}

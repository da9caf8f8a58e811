namespace Analytics;

/// <summary>
/// The data of an event. Values are booleans, numbers, strings, enum members, arrays of these, or nested properties. Must not be changed after
/// sending.
/// </summary>
public sealed class EventProperties : Dictionary<string, object?>;

namespace Analytics;

/// <summary>
/// The data of an event. Values are booleans, integers, floating-point numbers, strings, enum members, arrays of these, or nested properties. Must
/// not be changed after it was sent.
/// </summary>
public sealed class EventProperties : Dictionary<string, object?>;

namespace Analytics;

/// <summary>
/// What is told with an event, in its order: truth values, whole numbers, fractions, texts, members of enumerations, arrays of these, and more of such
/// properties. Nothing in it changes once it was told.
/// </summary>
public sealed class EventProperties : Dictionary<string, object?>;

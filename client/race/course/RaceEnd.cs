/// <summary>The finish of a course that isn't closed.</summary>
public sealed class RaceEnd : IRaceMarker;

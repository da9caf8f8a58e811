/// <summary>The line where a race starts, and on a closed course each lap.</summary>
public sealed class RaceStart : IRaceMarker;

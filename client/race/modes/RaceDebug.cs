/// <summary>Drives a circuit alone, without rules: to try a track or a car.</summary>
public sealed class RaceDebug : IRaceMode;

/// <summary>What every race of the series has in its scene.</summary>
public class RaceModeSettings : IRaceModeSettings;

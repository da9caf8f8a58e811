/// <summary>The settings in the scene of every race of the series.</summary>
public class RaceModeSettings : IRaceModeSettings;

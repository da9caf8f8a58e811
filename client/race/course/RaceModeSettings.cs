/// <summary>The settings component in the scene of every race.</summary>
public class RaceModeSettings : IRaceModeSettings;

namespace Zorvik.Driving;

/// <summary>Somebody drives alone, or in the races of the main menu.</summary>
public sealed class TestDriveMode : IGameMode;

namespace Zorvik.Vehicle;

/// <summary>Data about a crossed checkpoint. The checkpoint indices continue across laps.</summary>
public class CheckpointCrossedEventArgs() : BaseEventArgs(EventType.CheckpointCrossed)
{
    /// <summary>The vehicle's simulated time at the crossing, in seconds.</summary>
    public float Time { get; set; } = float.MinValue;

    public int RaceLapCount { get; set; } = int.MinValue;
    public int RaceLapIndex { get; set; } = int.MinValue;
    public int CheckpointIndex { get; set; } = int.MinValue;
    public bool IsLapFinished { get; set; }
    public bool IsRaceFinished { get; set; }
    public int NextCheckpointIndex { get; set; } = int.MinValue;
    public bool WillStartNewLap { get; set; }
    public bool WillFinishRace { get; set; }
    public int FarthestCheckpointCrossedIndex { get; set; } = int.MinValue;

    /// <summary>Clears the data except for the time.</summary>
    public override void Clear()
    {
        base.Clear();
        WillFinishRace = false;
        WillStartNewLap = false;
        IsRaceFinished = false;
        IsLapFinished = false;
        FarthestCheckpointCrossedIndex = int.MinValue;
        NextCheckpointIndex = int.MinValue;
        CheckpointIndex = int.MinValue;
        RaceLapIndex = int.MinValue;
        RaceLapCount = int.MinValue;
    }
}

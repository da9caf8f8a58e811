namespace Zorvik.Vehicle;

/// <summary>A vehicle has crossed a checkpoint.</summary>
public class CheckpointCrossedEventArgs() : BaseEventArgs(EventType.CheckpointCrossed)
{
    /// <summary>On the vehicle's own clock, in seconds.</summary>
    public float Time { get; set; }

    public int RaceLapCount { get; set; }
    public int RaceLapIndex { get; set; }
    public int CheckpointIndex { get; set; }
    public bool IsLapFinished { get; set; }
    public bool IsRaceFinished { get; set; }
    public int NextCheckpointIndex { get; set; }
    public bool WillStartNewLap { get; set; }
    public bool WillFinishRace { get; set; }
    public int FarthestCheckpointCrossedIndex { get; set; }
}

/// <summary>Marks the sequence that replays the race.</summary>
public interface IReplaySequence;

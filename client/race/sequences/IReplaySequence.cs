/// <summary>Marks the sequence that shows the race once more.</summary>
public interface IReplaySequence;

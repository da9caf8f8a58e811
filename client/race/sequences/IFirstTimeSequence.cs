/// <summary>Marks the sequence before the first countdown of a race. The sequence is skipped when the race restarts.</summary>
public interface IFirstTimeSequence;

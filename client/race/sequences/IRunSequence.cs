/// <summary>Marks the sequence in which the cars race.</summary>
public interface IRunSequence;

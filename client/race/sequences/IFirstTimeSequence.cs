/// <summary>Marks the sequence between the intro cinematic and the countdown.</summary>
public interface IFirstTimeSequence;

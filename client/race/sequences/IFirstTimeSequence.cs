/// <summary>Marks the sequence between the flight over the grid and the countdown.</summary>
public interface IFirstTimeSequence;

/// <summary>Ends the race.</summary>
public interface IFinishSequence
{
    FinishState FinishState { get; }

    /// <summary>Prepares the sequence before it is pushed onto the sequencer's stack.</summary>
    void Initialize(FinishState state);
}

/// <summary>Ends the race.</summary>
public interface IFinishSequence
{
    FinishState FinishState { get; }

    /// <summary>Before it is pushed.</summary>
    void Initialize(FinishState state);
}

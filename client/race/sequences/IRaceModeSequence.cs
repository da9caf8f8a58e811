/// <summary>One step of a race, for example the introduction or the finish.</summary>
public abstract class IRaceModeSequence : ISequence
{
    public abstract RaceModeSequence SequenceType { get; }

    /// <summary>Called when the race and its settings are known.</summary>
    public virtual void Initialize() { }

    public abstract void InitSequence(IRaceMode? raceMode, IRaceModeSettings? raceModeSettings);
}

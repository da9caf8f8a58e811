/// <summary>Between the film and the race: waits for the others.</summary>
public class GenericFirstTimeSequence<TMode, TSettings> : GenericRaceModeSequence<TMode, TSettings>, IFirstTimeSequence
    where TMode : IRaceMode where TSettings : IRaceModeSettings
{
    public override RaceModeSequence SequenceType => RaceModeSequence.FirstTime;

    public override void StartSequence()
    {
        SelfPopSequence();
        RaceMode!.WaitForSync();
    }
}

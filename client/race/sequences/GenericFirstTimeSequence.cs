/// <summary>Waits for the other players between the cinematic and the race.</summary>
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

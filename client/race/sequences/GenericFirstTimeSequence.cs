/// <summary>
/// Follows the intro cinematic and ends immediately. The race mode then waits for other machines if necessary, and starts the race.
/// </summary>
public class GenericFirstTimeSequence<TMode, TSettings> : GenericRaceModeSequence<TMode, TSettings>, IFirstTimeSequence
    where TMode : IRaceMode
    where TSettings : IRaceModeSettings
{
    public override RaceModeSequence SequenceType => RaceModeSequence.FirstTime;

    public override void StartSequence()
    {
        SelfPopSequence();
        RaceMode!.WaitForSync();
    }
}

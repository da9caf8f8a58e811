/// <summary>The sequence in which the cars race.</summary>
public class GenericRunSequence<TMode, TSettings> : GenericRaceModeSequence<TMode, TSettings>, IRunSequence
    where TMode : IRaceMode
    where TSettings : IRaceModeSettings
{
    public override RaceModeSequence SequenceType => RaceModeSequence.Run;

    public override void StartSequence() => RacerProgression.NewLapEvent += LapEvent;

    public override void StopSequence() => RacerProgression.NewLapEvent -= LapEvent;

    /// <summary>Called when any racer begins another lap, or has finished the last one.</summary>
    public virtual void LapEvent(RacerProgression.LapData data)
    {
        if (RaceMode!.GameStatus != RaceModeGameStatus.Replay)
            data.VehicleActor?.UniqueBlockCrossed.Clear();
    }

    protected override void OnDestroy()
    {
        RacerProgression.NewLapEvent -= LapEvent;
        base.OnDestroy();
    }
}

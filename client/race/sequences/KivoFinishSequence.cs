namespace Zorvik.Kivo.Race;

/// <summary>Ends the race. Starts no further sequence, so that the results stay.</summary>
public class KivoFinishSequence<TMode, TSettings> : GenericFinishSequence<TMode, TSettings>
    where TMode : IRaceMode
    where TSettings : IRaceModeSettings
{
    public override void PushNextSequence() { }
}

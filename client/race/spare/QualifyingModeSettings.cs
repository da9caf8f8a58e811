/// <summary>A qualifying has two laps until its race says otherwise.</summary>
public sealed class QualifyingModeSettings : RaceModeSettings
{
    protected override void OnEnable()
    {
        Log.Info("[QualifSettings] On Enable !");
        LapCount = 2;
        base.OnEnable();
    }
}

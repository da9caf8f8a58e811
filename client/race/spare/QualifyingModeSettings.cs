/// <summary>Settings of a qualifying race, which has two laps by default.</summary>
public sealed class QualifyingModeSettings : RaceModeSettings
{
    protected override void OnEnable()
    {
        Log.Info("[QualifSettings] On Enable !");
        LapCount = 2;
        base.OnEnable();
    }
}

namespace Zorvik.Kivo.Race;

/// <summary>How near behind another car a player must be to lower his drag, in seconds at 70 m/s. Both ends don't count.</summary>
public sealed class KivoPlayerDRSSettings : SingletonDataAsset<KivoPlayerDRSSettings>
{
    [Authored] internal float _minimumGapInSecond;
    [Authored] internal float _maximumGapInSecond = 1f;

    public float MinimumGapInSecond => _minimumGapInSecond;
    public float MaximumGapInSecond => _maximumGapInSecond;
}

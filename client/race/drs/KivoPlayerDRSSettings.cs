namespace Zorvik.Kivo.Race;

/// <summary>The gap to the car in front at which a player may use DRS, in seconds at 70 m/s. Both limits are exclusive.</summary>
public sealed class KivoPlayerDRSSettings : SingletonDataAsset<KivoPlayerDRSSettings>
{
    [Authored] internal float _minimumGapInSecond;
    [Authored] internal float _maximumGapInSecond = 1f;

    public float MinimumGapInSecond => _minimumGapInSecond;
    public float MaximumGapInSecond => _maximumGapInSecond;
}

namespace Zorvik.Kivo.Race;

/// <summary>
/// A player may use DRS if the gap to the car ahead is between these limits, both exclusive. One second stands for 70 m at any speed.
/// </summary>
public sealed class KivoPlayerDRSSettings : SingletonDataAsset<KivoPlayerDRSSettings>
{
    [Authored]
    internal float _minimumGapInSecond;

    [Authored]
    internal float _maximumGapInSecond = 1f;

    public float MinimumGapInSecond => _minimumGapInSecond;
    public float MaximumGapInSecond => _maximumGapInSecond;
}

using Zorvik.Serialization;

namespace Zorvik.Ai.Settings;

/// <summary>Settings for how strongly each position across the road attracts a driver.</summary>
public sealed class RacingLineInfluenceSettings
{
    [DtdSerializeField]
    internal float _racingLineCenterAttraction = 30f;

    /// <summary>Metres.</summary>
    [DtdSerializeField]
    internal float _racingLineCenterHalfWidth = 1f;

    [DtdSerializeField]
    internal float _racingLineBaseAttraction = 30f;

    [DtdSerializeField]
    internal float _roadSideAttraction = 5f;

    /// <summary>
    /// How much the attraction rises towards the racing line within each zone: the road side, the road, and the centre of the racing line.
    /// </summary>
    [DtdSerializeField]
    internal float _attractionDecreaseRate = 1f;

    public float RacingLineCenterAttraction => _racingLineCenterAttraction;
    public float RacingLineCenterHalfWidth => _racingLineCenterHalfWidth;
    public float RacingLineBaseAttraction => _racingLineBaseAttraction;
    public float RoadSideAttractionAttraction => _roadSideAttraction;
    public float AttractionDecreaseRate => _attractionDecreaseRate;
}

/// <summary>The type of a track's road.</summary>
public enum RoadType
{
    Normal = 0,
    OffRoad = 1,
    Circuit = 2,
}

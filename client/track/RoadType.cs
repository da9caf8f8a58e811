/// <summary>What kind of road a track is.</summary>
public enum RoadType
{
    Normal = 0,
    OffRoad = 1,
    Circuit = 2,
}

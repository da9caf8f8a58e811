using Zorvik.TrackNetwork;

namespace Zorvik.Assets.Circuits;

/// <summary>Where along the game's picture of a circuit its lines lie: the start, then the ends of the first sectors.</summary>
internal static class CourseTimes
{
    /// <summary>One more than checkpoints: the last one ends at the start line. The race's display shows so many.</summary>
    public const int Sectors = 3;

    /// <summary>From 0 to 1, where the start is 0.</summary>
    public static List<float> Find(CircuitDesign design, Road road)
    {
        var holder = new SceneObject(design.LevelName);
        var nearest = new NearestBlock(new TrackMaking(road, Scenery.LayRoadside(design, road)).Build(holder, Scenery.TrunkPoints));
        List<float> times = [0f];
        for (int i = 1; i < Sectors; i++) times.Add(nearest.GetNormalizedTime(road.At(i * road.Length / Sectors).Position));
        EngineObject.DestroyNow(holder);
        return times;
    }
}

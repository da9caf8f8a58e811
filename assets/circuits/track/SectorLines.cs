using Zorvik.TrackNetwork;

namespace Zorvik.Assets.Circuits;

/// <summary>Where a lap is timed: at the start line and twice more on the way.</summary>
internal static class SectorLines
{
    private const int Sectors = 3;

    /// <summary>
    /// The beginning of each sector in the time that the built track counts along itself, so they follow the track's blocks and kind.
    /// </summary>
    public static float[] Find(CircuitDesign design, Road road)
    {
        Track track = TrackMaking.Build(design, road);
        var place = new NearestBlock(track);
        var times = new float[Sectors];
        // The track begins at the start line, where it also ends.
        for (int i = 1; i < Sectors; i++) times[i] = place.GetNormalizedTime(road.At(road.Length * i / Sectors).Position);
        EngineObject.DestroyNow(track.SceneObject);
        return times;
    }
}

using Zorvik.TrackNetwork;

namespace Zorvik.Assets.Circuits;

/// <summary>The lines where a lap is timed: the start line and two others.</summary>
internal static class SectorLines
{
    private const int Sectors = 3;

    /// <summary>Returns the beginning of each sector as normalized time of the built track, so it depends on the track's blocks and type.</summary>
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

using Zorvik.TrackNetwork;

namespace Zorvik.Assets.Circuits;

/// <summary>The lines where a lap is timed: the start line and two others.</summary>
internal static class SectorLines
{
    private const int Sectors = 3;

    /// <summary>
    /// Returns where each sector begins, from 0 to 1 along the track. These positions depend on the track's blocks, so the track is built first.
    /// </summary>
    public static float[] Find(CircuitDesign design, Road road)
    {
        Track track = TrackMaking.Build(design, road);
        var place = new NearestBlock(track);
        var times = new float[Sectors];
        // The first sector begins at 0. A search at the start line could return the end of the track instead.
        for (int i = 1; i < Sectors; i++)
            times[i] = place.GetNormalizedTime(road.At(road.Length * i / Sectors).Position);
        EngineObject.DestroyNow(track.SceneObject);
        return times;
    }
}

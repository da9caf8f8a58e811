namespace Zorvik.TrackCommon;

/// <summary>Tells where on a track a point lies.</summary>
public interface INearestBlock
{
    /// <summary>The number of the nearest block.</summary>
    int Get(Vector3 position);

    /// <summary>The place along the track, in the unit that the track counts in.</summary>
    float GetTime(Vector3 position);

    /// <summary>The place along the track, from 0 to 1.</summary>
    float GetNormalizedTime(Vector3 position);
}

namespace Zorvik.TrackCommon;

/// <summary>Finds the position of a point on a track.</summary>
public interface INearestBlock
{
    /// <summary>Returns the index of the nearest block.</summary>
    int Get(Vector3 position);

    /// <summary>Returns the position along the track, in the track's own unit.</summary>
    float GetTime(Vector3 position);

    /// <summary>Returns the position along the track, from 0 to 1.</summary>
    float GetNormalizedTime(Vector3 position);
}

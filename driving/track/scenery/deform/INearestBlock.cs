namespace Zorvik.TrackCommon;

/// <summary>Determines where along a track a position is.</summary>
public interface INearestBlock
{
    /// <summary>Returns the index of the nearest block.</summary>
    int Get(Vector3 position);

    /// <summary>Returns the position along the track, counted in blocks or in road segments, depending on the track.</summary>
    float GetTime(Vector3 position);

    /// <summary>Returns the position along the track, from 0 to 1.</summary>
    float GetNormalizedTime(Vector3 position);
}

namespace Zorvik.TrackCommon;

/// <summary>What the track asks of the game around it, and the game of whatever track is there.</summary>
public interface TrackProxy
{
    /// <summary>Finds the nearest block for one moving thing; none without a track.</summary>
    INearestBlock? NewNearestBlock();

    /// <summary>A template with all the templates that it is made of.</summary>
    SceneObject? GetCompiledObject(SceneObject? sceneObject);

    /// <summary>How many blocks ahead of the camera and behind it are shown.</summary>
    void GetBlockVisibilityCount(out int front, out int back);
}

/// <summary>Tells where on a track a point lies.</summary>
public interface INearestBlock
{
    /// <summary>The number of the nearest block.</summary>
    int Get(Vector3 position);

    /// <summary>Along the track, in the unit that the track counts in.</summary>
    float GetTime(Vector3 position);

    /// <summary>Along the track, from 0 to 1.</summary>
    float GetNormalizedTime(Vector3 position);
}

/// <summary>Where the track finds the game.</summary>
public static class TrackPlugin
{
    public static TrackProxy Proxy { get; set; } = DunvikTrackProxy.Instance;
}

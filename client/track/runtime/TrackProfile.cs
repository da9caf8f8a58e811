namespace Zorvik.TrackNetwork;

/// <summary>What a kind of track can do.</summary>
public sealed class TrackProfile
{
    /// <summary>The meshes of a block may become one.</summary>
    public bool CanMergeMeshes { get; set; }

    /// <summary>Time along the track gives each block an equal share; otherwise each arc of the road.</summary>
    public bool NearestBlockContiniousTime { get; set; }

    public static TrackProfile CreateDefault() => new() { CanMergeMeshes = true, NearestBlockContiniousTime = true };
}

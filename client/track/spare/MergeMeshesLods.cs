namespace Zorvik.RuntimeLightmaps;

/// <summary>How coarse a model's levels of detail are, as whoever made it noted.</summary>
public sealed class MergeMeshesLods : Component
{
    [Authored] internal List<float> lods = [];
}

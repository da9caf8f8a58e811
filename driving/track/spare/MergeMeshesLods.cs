namespace Zorvik.RuntimeLightmaps;

/// <summary>The coarseness of a model's levels of detail, as set by the model's author.</summary>
public sealed class MergeMeshesLods : Component
{
    [Authored]
    internal List<float> lods = [];
}

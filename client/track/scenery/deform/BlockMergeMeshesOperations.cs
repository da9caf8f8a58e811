using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Merges the meshes of blocks. What already lies below the root stays.</summary>
public class BlockMergeMeshesOperations : MergeMeshesOperation<Track>
{
    public BlockMergeMeshesOperations() => (DestroyChildren, DontMergeLightmap) = (false, true);

    /// <summary>What merged objects are called, where they get names.</summary>
    public string MergeName { get; set; } = "";

    protected override SceneObject CreateNewSceneObject()
    {
        SceneObject merged = BlockDeformer.CreateNewSceneObject();
        if (GenerateName) merged.Name = MergeName;
        return merged;
    }
}

using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Merges the meshes of blocks. Existing children of the root object are kept.</summary>
public class BlockMergeMeshesOperations : MergeMeshesOperation<Track>
{
    public BlockMergeMeshesOperations() => (DestroyChildren, DontMergeLightmap) = (false, true);

    /// <summary>The name for merged objects, if names are generated.</summary>
    public string MergeName { get; set; } = "";

    /// <summary>Adds the mergeable instances of a block.</summary>
    /// <param name="place">The block's transform, relative to the root object.</param>
    public void AddBlock(IDeformedBlock block, in Matrix4x4 place)
    {
        if (GenerateName)
            MergeName += $"{block.Name}_";
        foreach (BlockInstance instance in block.Instances)
        {
            if (
                instance.Model!.NotMergeable
                || AnimationPivotDeformer.HasOwnRenderers(instance.Model)
                || instance.MeshRendererData is not { } data
            )
                continue;
            AddMeshRenderer(data, place);
            instance.MeshRendererData = null;
        }
    }

    protected override SceneObject CreateNewSceneObject()
    {
        SceneObject merged = BlockDeformer.CreateNewSceneObject();
        if (GenerateName)
            merged.Name = MergeName;
        return merged;
    }
}

/// <summary>Merges meshes during a race. Objects and meshes are pooled.</summary>
public sealed class StreamingBlockMergeMeshesOperations : BlockMergeMeshesOperations
{
    private readonly SceneObjectPool _rendererPool;
    private readonly MeshPool _meshPool;

    public StreamingBlockMergeMeshesOperations(SceneObjectPool rendererPool, MeshPool meshPool)
    {
        _rendererPool = rendererPool;
        _meshPool = meshPool;
        UploadMeshDataNoLongerReadable = false;
        UsePool = true;
    }

    protected override SceneObject CreateNewSceneObject()
    {
        SceneObject merged = _rendererPool.New();
        merged.IsStatic = true;
        return merged;
    }

    protected override Mesh CreateNewMesh() => _meshPool.New();
}

using Zorvik.Serialization;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.Kivo.Circuits;

/// <summary>The track of one of the series' circuits: its scene is complete, and the track knows what belongs to which of its blocks.</summary>
public sealed class KivoTrack : Track
{
    [DtdSerializeField] private readonly List<KivoBlock> _kivoBlocks = [];

    static KivoTrack()
    {
        Block.PreDeformEvent += PreDeformBlock;
        TrackDeformer.StaticPreDeformEvent += PreDeformTrack;
        TrackDeformer.StaticPostDeformEvent += PostDeformTrack;
    }

    public new static KivoTrack? Current => Track.Current as KivoTrack;

    /// <summary>By the numbers of the blocks. Emptied once the track is built.</summary>
    public List<KivoBlock> KivoBlocks => _kivoBlocks;

    /// <summary>All of a circuit is seen from everywhere.</summary>
    public static void PreDeformTrack(Track track, DeformContext context)
    {
        if (track is not KivoTrack || track.SceneObject?.GetComponent<BillboardTrackManager>() is not { } manager) return;
        (manager.AllBlocksVisible, manager.ForceLightmap) = (true, true);
        manager.CreateMaterialPropertyBlock();
    }

    public static void PostDeformTrack(Track track, DeformContext context)
    {
        if (track is KivoTrack circuit && TrackTools.IsPlaying) circuit._kivoBlocks.Clear();
    }

    public static void PreDeformBlock(Block block, DeformContext context)
    {
        if (context.RebuildLocator || block.Track is not KivoTrack track || block.Index >= track._kivoBlocks.Count) return;
        foreach (KivoBillboard billboard in track._kivoBlocks[block.Index].Billboards)
            track.AddBillBoardContainer(block, billboard.Container, billboard.LocalToWorld, buildLocator: false);
    }

    /// <param name="buildLocator">The track remembers it, to be stored.</param>
    public void AddBillBoardContainer(Block block, BillboardMeshContainer? container, in Matrix4x4 localToWorld, bool buildLocator)
    {
        if (container == null)
        {
            Logger.LogError(nameof(KivoTrack), $"Cannot add a null billboard container on block : {block.Index}");
            return;
        }
        if (buildLocator) _kivoBlocks[block.Index].Billboards.Add(new KivoBillboard { Container = container, LocalToWorld = localToWorld });
        if (SceneObject?.GetComponent<BillboardTrackManager>() is not { } manager) return;
        Announce(block, container!, manager);
        foreach (BillboardMesh picture in container!.Children)
        {
            if (picture.GetMesh() is null)
            {
                Logger.LogError(nameof(KivoTrack), MissingMesh(block, picture), picture.Transform.Parent?.SceneObject);
                continue;
            }
            Transform at = picture.Transform;
            Matrix4x4 place = localToWorld * Matrix4x4.Compose(at.LocalPosition, at.LocalRotation, at.LocalScale);
            if (picture.CanRotate) place = Matrix4x4.Compose(place.Position, Quaternion.Identity, place.GetScale());
            Material? material = picture.GetComponent<Renderer>()?.SharedMaterial;
            if (manager.GetBillboardBlock(block.Index, material, container.RenderQueueOffset) is not { } target)
            {
                Logger.LogError(nameof(KivoTrack), "No BillboardBlock found.");
                continue;
            }
            if (target.IsFinalized) continue;
            Billboard billboard = target.AddBillboard();
            (billboard.LocalToWorldMatrix, billboard.PivotPosition, billboard.CanRotate) = (place, place.Position, picture.CanRotate);
            billboard.SetInfoFromMesh(picture);
        }
    }

    /// <summary>Tells how much is to come, so that there is room for it.</summary>
    private static void Announce(Block block, BillboardMeshContainer container, BillboardTrackManager manager)
    {
        foreach (BillboardMesh picture in container.Children)
        {
            if (picture.GetMesh() is not { } mesh)
            {
                Logger.LogWarning(nameof(KivoTrack), MissingMesh(block, picture), picture.Transform.Parent?.SceneObject);
                continue;
            }
            if (picture.GetComponent<Renderer>()?.SharedMaterial is not { } material) continue;
            BillboardBlock target = manager.GetOrCreateBillboardBlock(block.Index, material, container.RenderQueueOffset);
            if (target.IsFinalized) continue;
            target.VertexCount += mesh.VertexCount;
            target.IndexCount += manager.MeshCache.GetMeshData(mesh).Indices.Length;
            target.BillboardsCount++;
        }
    }

    private static string MissingMesh(Block block, BillboardMesh picture) => $"{block.SceneObject?.Name} : Null mesh on billboard mesh : "
        + $"{picture.SceneObject.Name}({picture.Transform.Parent?.SceneObject.Name})";
}

/// <summary>What stands beside one block of a circuit.</summary>
public sealed class KivoBlock
{
    [DtdSerializeField] public readonly List<KivoBillboard> Billboards = [];
}

/// <summary>One place where the pictures of a template stand.</summary>
public sealed class KivoBillboard
{
    [DtdSerializeField] public BillboardMeshContainer? Container;
    [DtdSerializeField] public Matrix4x4 LocalToWorld;
}

/// <summary>Holds a circuit's track in its scene.</summary>
public sealed class KivoTrackComponent() : TrackComponent(typeof(KivoTrack))
{
    public new KivoTrack? Instance => (KivoTrack?)base.Instance;
}

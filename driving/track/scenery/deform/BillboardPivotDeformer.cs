/*
 * Handles models that hold several billboard pictures, in two passes over the same pictures. The
 * first adds up vertices, indices and billboards for each group in the track's billboard manager;
 * the second computes a world matrix for each picture and either adds a billboard to its group or
 * attaches an ordinary mesh to the block. Both passes find a group by block index, material and
 * render queue offset, so these must agree between them. The counting has to come first, because
 * the second pass only looks groups up and doesn't create them.
 */
using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Passes billboards to the track's billboard manager. Counts them first, so that the manager allocates memory only once.</summary>
public sealed class BillboardPivotDeformer : MeshesPivotDeformer
{
    /// <summary>
    /// Stays null until PreDeform finds the manager on the track's scene object. While it is null,
    /// no picture is counted or placed.
    /// </summary>
    private BillboardTrackManager? _trackBillboardManager;

    /// <summary>Returns whether billboards are passed to the billboard manager. Otherwise they become ordinary meshes.</summary>
    public bool ActivateBillboards() => !TrackTools.EditorMode || Context.CalculateLightmaps;

    /// <summary>
    /// Accepts the container, not its pictures, which are reached through the container's children.
    /// A model that is itself a picture is withheld, so that later deformers don't process it a
    /// second time.
    /// </summary>
    public override bool TryAdd(BlockModel model, IDeformedTrack track, out bool addModel)
    {
        addModel = model.GetComponent<BillboardMeshContainer>() is not null;
        return model.GetComponent<BillboardMesh>() is not null;
    }

    public override void Deform()
    {
        if (Models.Count > 0)
            PreDeform();
        base.Deform();
    }

    public void PreDeform()
    {
        _trackBillboardManager ??= Block.Track.SceneObject!.GetComponent<BillboardTrackManager>();
        if (_trackBillboardManager is not { } manager)
            return;
        foreach (BlockModel model in Models)
        {
            if (model.GetComponent<BillboardMeshContainer>() is not { } container)
            {
                Log.Error(
                    $"[{nameof(BillboardPivotDeformer)}] Cannot handle model {model.Name} has it does not contain BillboardMeshContainer! "
                        + "Try to reimport the mesh."
                );
                continue;
            }
            foreach (BillboardMesh? picture in container.Children)
            {
                if (!TryRead(container, picture, isCounting: true, out Mesh? mesh))
                    continue;
                if (MaterialOf(picture) is not { } material)
                    continue;
                // Pictures with equal keys share a group and their sizes add up: three pictures of
                // 4 vertices and 6 indices give 12, 18 and a count of 3.
                BillboardBlock group = manager.GetOrCreateBillboardBlock(Block.Index, material, container.RenderQueueOffset);
                // AddBillboard skips finalized groups too, so their totals and contents stay as
                // they are.
                if (group.IsFinalized)
                    continue;
                group.VertexCount += mesh!.VertexCount;
                group.IndexCount += manager.MeshCache.GetMeshData(mesh).Indices.Length;
                group.BillboardsCount++;
            }
        }
    }

    public override void Deform(BlockModel model, Vector3 position, Quaternion rotation, Vector3 scale)
    {
        if (_trackBillboardManager is { } manager && model.GetComponent<BillboardMeshContainer>() is { } container)
        {
            Matrix4x4 place = Block.Transform!.LocalToWorld * Matrix4x4.Compose(position, rotation, scale);
            foreach (BillboardMesh? picture in container.Children)
            {
                if (!TryRead(container, picture, isCounting: false, out Mesh? mesh))
                    continue;
                Matrix4x4 own = place * picture.Transform.GetLocalMatrix();
                // Keeps only world position and scale, so a rotatable picture starts unrotated
                // even if its block is turned by 90°.
                if (picture.CanRotate)
                    own = Matrix4x4.Compose(own.GetPosition(), Quaternion.Identity, own.GetScale());
                // Billboards take the world matrix, but renderer data is relative to the block,
                // hence the inverse: with an unrotated, unscaled block at x = 100, a picture at x
                // = 103 gets 3.
                if (ActivateBillboards())
                    AddBillboard(manager, container, picture, own);
                else
                    Show(model, picture, mesh!, Block.Transform.LocalToWorld.Inverse * own);
            }
        }
        model.NotMergeable = true;
    }

    private void AddBillboard(BillboardTrackManager manager, BillboardMeshContainer container, BillboardMesh picture, in Matrix4x4 place)
    {
        if (manager.GetBillboardBlock(Block.Index, MaterialOf(picture), container.RenderQueueOffset) is not { } group)
        {
            Logger.LogError(nameof(BillboardPivotDeformer), "No BillboardBlock found.");
            return;
        }
        if (group.IsFinalized)
            return;
        Billboard billboard = group.AddBillboard();
        billboard.LocalToWorldMatrix = place;
        billboard.PivotPosition = place.GetPosition();
        billboard.CanRotate = picture.CanRotate;
        billboard.SetInfoFromMesh(picture);
    }

    private void Show(BlockModel model, BillboardMesh picture, Mesh mesh, in Matrix4x4 place)
    {
        // Materials come from the picture's own renderer, so the track's road materials don't
        // apply here.
        MeshRendererData data = FrameObjectPool<MeshRendererData, Track>.New(frame: true);
        data.Materials = picture.GetComponent<Renderer>()?.SharedMaterials;
        data.MeshData = Context.GetMeshData(mesh);
        data.LocalToWorld = place;
        Attach(model, data).DisabledLightmapping = true;
    }

    /// <summary>
    /// When this returns true, the mesh isn't null. A missing mesh is logged as a warning while
    /// counting and as an error while placing; a null picture is a warning in both passes.
    /// </summary>
    private bool TryRead(BillboardMeshContainer container, BillboardMesh? picture, bool isCounting, out Mesh? mesh)
    {
        mesh = null;
        if (picture == null)
        {
            SceneObject? parent = container.Transform.Parent?.SceneObject;
            Logger.LogWarning(
                nameof(BillboardPivotDeformer),
                $"{Block.Name} : Null billboard : {container.SceneObject.Name}({parent?.Name})",
                parent
            );
            return false;
        }
        mesh = picture.GetMesh();
        if (mesh is not null)
            return true;
        SceneObject? above = picture.Transform.Parent?.SceneObject;
        string message = $"{Block.Name} : Null mesh on billboard mesh : {picture.SceneObject.Name}({above?.Name})";
        if (isCounting)
            Logger.LogWarning(nameof(BillboardPivotDeformer), message, above);
        else
            Logger.LogError(nameof(BillboardPivotDeformer), message, above);
        return false;
    }

    private static Material? MaterialOf(BillboardMesh picture) => picture.GetComponent<Renderer>()?.SharedMaterial;
}

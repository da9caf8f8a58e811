/*
 * Notes which decor stands at a block's locators and rebuilds it from those notes. In editor mode
 * without lightmap calculation, PreDeform rewinds the cursor and drops the old notes, a walk with
 * GetCurrentModel, GetCurrentMatrix and Next leads to AddModel, and PostDeform removes what stands
 * at hidden locators. Otherwise the notes stay and Deform turns them into models of the block's
 * dynamic sub-blocks. The two lists of notes are parallel, so entries are added and removed in
 * pairs.
 */
using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

// Tools walk over a block's locators in their order and note what they put there.
public sealed partial class BlockLocators
{
    public void Next() => _currentLocator++;

    /// <summary>None for an empty or hidden place.</summary>
    public AssetRef<SceneObject>? GetCurrentModel() =>
        _currentLocator < Count && IsVisible(_currentLocator) && GetModel(_currentLocator) is not null ? _refModels[_currentLocator] : null;

    /// <summary>
    /// Valid only while the cursor is below Count, as there is no check here. The turn is kept in 7
    /// bits, so 90 degrees is stored as 31 and comes back as about 87.9.
    /// </summary>
    public Matrix4x4 GetCurrentMatrix() => Matrix4x4.Compose(
        Vector3.Zero, Quaternion.AngleAxis(GetRotation(_currentLocator), Vector3.Up), Vector3.One * GetScale(_currentLocator));

    /// <summary>Notes that something stands at a locator.</summary>
    /// <param name="parentModel">The locator.</param>
    /// <param name="matrix">Where it stands in the block's template.</param>
    public void AddModel(AssetRef<SceneObject> locator, BlockModel parentModel, in Matrix4x4 matrix)
    {
        var placed = new BlockModel();
        placed.Create(Block.Track!, locator.Asset!, parentModel);
        (placed.LocalToWorldMatrix, placed.LocatorIndex) = (matrix, parentModel.LocatorIndex);
        // The template is held only by the parallel list; Deform sets it again from there.
        placed._SetSceneObject(null);
        _blockModels.Add(placed);
        _blockModelSceneObjects.Add(ToReference(locator.Asset));
    }

    public void PreDeform(DeformContext context)
    {
        // Rewound in every mode, before the early return.
        _currentLocator = 0;
        if (!TrackTools.EditorMode || context.CalculateLightmaps) return;
        // Hidden bits outlast a build, so a landmark pass starts with all shown and hides anew.
        if (context.LandmarkVisibility)
            for (int i = 0; i < Count; i++) SetVisible(i, true);
        ForgetPlaced();
    }

    /// <summary>Puts everything where it was noted.</summary>
    public void Deform(DeformContext context)
    {
        if (TrackTools.EditorMode && !context.CalculateLightmaps) return;
        for (int i = 0; i < _blockModels.Count; i++)
        {
            BlockModel placed = _blockModels[i];
            // A note whose template is absent is passed over but kept, so the indexes still match.
            if (_blockModelSceneObjects[i].Asset is not { } template) continue;
            placed._SetSceneObject(template);
            Block.DynamicSubBlocks!.AddModels(template, placed, placed.LocalToWorldMatrix, placed, null);
            if (TrackPlugin.Proxy.WooshEnabled && AudioDeformer.GetAudioModel(placed, Block.Track!) is { } sound) AddSound(placed, sound);
        }
    }

    private void AddSound(BlockModel placed, SceneObject sound)
    {
        BlockModel heard = FrameObjectPool<BlockModel, Track>.New(frame: true);
        // Takes part, location and matrix from the decor, so that the sound is heard where it
        // stands.
        heard._SetSceneObject(sound);
        (heard.DeformPart, heard.DeformLocation, heard.LocalToWorldMatrix) = (placed.DeformPart, placed.DeformLocation, placed.LocalToWorldMatrix);
        heard.SetFlag(DeformFlags.IsLocator | DeformFlags.Audio);
        Block.DynamicSubBlocks!.GetSubBlock(placed.DeformPart, placed.DeformLocation).AddModel(heard, Block.Track!);
    }

    public void PostDeform(DeformContext context)
    {
        if (!TrackTools.EditorMode || context.CalculateLightmaps) return;
        // Backwards, because RemoveAt shifts later entries: with 1 and 2 to drop, removing 2 first
        // leaves 1 in place.
        for (int i = _blockModels.Count - 1; i >= 0; i--)
        {
            int locator = _blockModels[i].LocatorIndex;
            // The range is checked before IsVisible, which would read past the stored bytes. Notes
            // out of range are kept.
            if (locator < 0 || locator >= Count || IsVisible(locator)) continue;
            _blockModels.RemoveAt(i);
            _blockModelSceneObjects.RemoveAt(i);
        }
    }

    /// <summary>Decor that would stand inside a landmark is hidden.</summary>
    public void UpdateVisibiltyFromLandmarks(DeformContext context)
    {
        // The first pass decides for each locator, the second hides its instances. If only the
        // second of two meshes touches a landmark, both vanish.
        foreach (BlockInstance instance in Block.Instances)
        {
            BlockModel model = instance.Model!;
            if (!model.IsLocatorChild || model.AmbiantOccluder || model.Locator is not { DisableLandmarkVisibility: false } locator) continue;
            if (locator.LocatorIndex < 0 || locator.LocatorIndex >= Count || instance.MeshRendererData is not { } data) continue;
            SceneObject? chosen = GetModel(locator.LocatorIndex);
            // Decor that equals the chosen left or right barrier is never hidden here.
            if (chosen is null || chosen == GetBarrier(DeformLocation.Left) || chosen == GetBarrier(DeformLocation.Right)) continue;
            if (IsInLandmark(model, data, context)) SetVisible(locator.LocatorIndex, false);
        }
        foreach (BlockInstance instance in Block.Instances)
            if (instance.Model is { IsLocatorChild: true, Locator.LocatorIndex: var index } && index >= 0 && index < Count && !IsVisible(index))
                instance.Hidden = true;
    }

    /// <param name="onlyBoundingSphere">Otherwise each triangle of its own has to touch something.</param>
    public static bool Collide(MeshData meshData, in Matrix4x4 localToWorld, bool onlyBoundingSphere)
    {
        Vector3[] corners = new Vector3[meshData.vertexCount];
        for (int i = 0; i < corners.Length; i++) corners[i] = localToWorld.MultiplyPoint3x4(meshData.vertices[i]);
        // A cheap test of the whole mesh comes first; a miss ends the check.
        bool isNear = IsTouched(corners);
        if (!isNear || onlyBoundingSphere) return isNear;
        // One touching triangle is enough.
        foreach (int[] part in meshData.subMeshes)
            for (int i = 0; i + 2 < part.Length; i += 3)
                if (IsTouched([corners[part[i]], corners[part[i + 1]], corners[part[i + 2]]])) return true;
        return false;
    }

    private bool IsInLandmark(BlockModel model, MeshRendererData data, DeformContext context)
    {
        Matrix4x4 place = Block.Transform!.LocalToWorld * data.LocalToWorld;
        if (model.LodGroup)
            foreach (MeshFilter filter in model.SceneObject!.GetComponentsInChildren<MeshFilter>(includeInactive: true))
                if (filter.SharedMesh is { } mesh && Collide(context.GetMeshData(mesh), place * filter.Transform.LocalToWorld, onlyBoundingSphere: false))
                    return true;
        bool isPicture = model.GetComponent<BillboardMeshContainer>() is not null;
        // Pictures need only their bounding sphere to touch. Without mesh data the model's own
        // mesh counts as clear.
        return data.MeshData is { } own && Collide(own, place, isPicture);
    }

    private static bool IsTouched(ReadOnlySpan<Vector3> corners)
    {
        // Without corners there is no first point to start the box from.
        if (corners.IsEmpty) return false;
        var box = new Bounds(corners[0], Vector3.Zero);
        foreach (Vector3 corner in corners) box.Encapsulate(corner);
        // The sphere encloses the box: extents of 3, 4 and 0 give radius 5. The inverted mask
        // leaves out water.
        return Physics.CheckSphere(box.Center, box.Extents.Length, ~TrackMeshColliders.WaterLayerMask);
    }

    private void ForgetPlaced()
    {
        _blockModels.Clear();
        _blockModelSceneObjects.Clear();
    }
}

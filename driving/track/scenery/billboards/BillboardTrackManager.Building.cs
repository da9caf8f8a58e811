/*
 * Connects the billboard manager to the building events of the track. Static handlers pass each
 * event to the manager component on the current track, if there is one. A build is expected in
 * this order: pre-deform empties the areas and recreates the pools, each finished block is merged
 * into the areas that contain it, and post-deform finalizes the areas and shows them. Removing a
 * block later can release a whole area.
 */
using Zorvik.TrackNetwork;

namespace Zorvik.TrackCommon;

// Reacts to the building of the track and its blocks, and to the removal of blocks.
public partial class BillboardTrackManager
{
    private bool _isDeforming;
    private bool _isDeformed;

    private static BillboardTrackManager? Current => CurrentTrack.SceneObject?.GetComponent<BillboardTrackManager>();

    /// <summary>
    /// An ordinary method despite its name. It must run only once, because a second call would
    /// subscribe the handlers again and each event would be handled twice.
    /// </summary>
    private static void StaticConstructor()
    {
        EditorMode = TrackTools.EditorMode;
        CurrentTrack.StaticPostDeformEvent += OnStaticPostDeform;
        CurrentTrack.StaticPreDeformEvent += OnStaticPreDeform;
        CurrentTrack.BlockPreUninstallEvent += OnStaticBlockPreUninstall;
        CurrentTrack.BlockPostDeformEvent += OnStaticBlockPostDeform;
    }

    private static void OnStaticPreDeform()
    {
        EditorMode = TrackTools.EditorMode;
        Current?.OnTrackPreDeformEvent();
    }

    private static void OnStaticPostDeform() => Current?.OnTrackPostDeformEvent();

    private static void OnStaticBlockPostDeform(int blockIndex) => Current?.OnPostDeformBlock(blockIndex);

    private static void OnStaticBlockPreUninstall(int blockIndex) => Current?.OnPreUninstallBlock(blockIndex);

    private void OnTrackPreDeformEvent()
    {
        _isDeforming = true;
        _isDeformed = false;
        // Clear the areas before the pools are recreated, because their meshes belong to the old pool.
        Clear();
        // The old root goes before the lookup by name, so that FindObject does not return it.
        if (_billboardRoot != null)
            DestroyNow(_billboardRoot.SceneObject);
        SceneObject root = Scenes.FindObject(RootName) ?? new SceneObject(RootName);
        root.HideFlags |= HideFlags.DontSave;
        root.Tag = DontSave.TagName;
        root.Transform.SetParent(Transform.Parent, keepWorldPlace: true);
        _billboardRoot = root.Transform;
        CreateObjectPools(_billboardRoot);
        CurrentMesh = 0;
    }

    private void OnPostDeformBlock(int blockIndex)
    {
        InterruptUpdateRoutine();
        foreach (BillboardArea area in _billboardsArea)
        {
            if (area.GetBillboardBlock(blockIndex) is not { } block)
                continue;
            area.PreBlockIntegration();
            block.FinalizeBlock();
            area.PostBlockIntegration();
        }
    }

    private void OnPreUninstallBlock(int blockIndex)
    {
        for (int i = 0; i < _billboardsArea.Count; i++)
        {
            BillboardArea area = _billboardsArea[i];
            if (!area.ContainsBillboardBlock(blockIndex) || !area.UninstallBlock(blockIndex))
                continue;
            // The decrement keeps the next area from being skipped: after index 2 is removed, the
            // former index 3 moves to 2, and i goes to 1 and then back to 2.
            _billboardsArea.RemoveAt(i--);
            ReleaseBillboardArea(area);
            InterruptUpdateRoutine();
        }
    }

    private void OnTrackPostDeformEvent()
    {
        CurrentMesh = 0;
        foreach (BillboardArea area in _billboardsArea)
            if (!area.Finalized)
                area.FinalizeArea();
        // The statistics are measured in the editor; CreateObjectPools uses them to stock the
        // pools outside it.
        if (EditorMode)
            _billboardStats.CollectData(this);
        _isDeforming = false;
        _isDeformed = true;
        _meshCache.ClearMeshData();
        ShowAllBillboards(Vector3.Zero, sort: false, ignoreVisibilityCulling: false);
    }
}

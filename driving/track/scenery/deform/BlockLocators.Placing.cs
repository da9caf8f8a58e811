using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

// A locator is a position for decor on a block. Tools visit the locators in order, place the decor and record it.
public sealed partial class BlockLocators
{
    public void Next() => _currentLocator++;

    /// <summary>Returns the model at the current locator, or null if it is empty or hidden.</summary>
    public AssetRef<SceneObject>? GetCurrentModel() =>
        _currentLocator < Count && IsVisible(_currentLocator) && GetModel(_currentLocator) is not null ? _refModels[_currentLocator] : null;

    public Matrix4x4 GetCurrentMatrix() => LocatorEncoding.GetMatrix(_hideRotationScales, _currentLocator);

    /// <summary>Records the decor at a locator.</summary>
    /// <param name="locator">The selected decor.</param>
    /// <param name="parentModel">The locator.</param>
    /// <param name="matrix">The transform in the block's template.</param>
    public void AddModel(AssetRef<SceneObject> locator, BlockModel parentModel, in Matrix4x4 matrix)
    {
        var placed = new BlockModel();
        placed.Create(Block.Track!.Deformer.BlockDeformers, locator.Asset!, parentModel);
        placed.LocalToWorldMatrix = matrix;
        placed.LocatorIndex = parentModel.LocatorIndex;
        placed._SetSceneObject(null);
        _blockModels.Add(placed);
        _blockModelSceneObjects.Add(ToReference(locator.Asset));
    }

    public void PreDeform(DeformContext context)
    {
        _currentLocator = 0;
        if (!TrackTools.EditorMode || context.CalculateLightmaps)
            return;
        if (context.LandmarkVisibility)
            for (int i = 0; i < Count; i++)
                SetVisible(i, true);
        ClearPlaced();
    }

    /// <summary>Adds the recorded decor.</summary>
    public void Deform(DeformContext context)
    {
        if (TrackTools.EditorMode && !context.CalculateLightmaps)
            return;
        for (int i = 0; i < _blockModels.Count; i++)
        {
            BlockModel placed = _blockModels[i];
            if (_blockModelSceneObjects[i].Asset is not { } template)
                continue;
            placed._SetSceneObject(template);
            Block.DynamicSubBlocks!.AddModels(template, placed, placed.LocalToWorldMatrix, placed, null);
            if (TrackPlugin.Proxy.WooshEnabled && AudioDeformer.GetAudioModel(placed, Block.Track!) is { } sound)
                AddSound(placed, sound);
        }
    }

    private void AddSound(BlockModel placed, SceneObject sound)
    {
        BlockModel heard = FrameObjectPool<BlockModel, Track>.New(frame: true);
        heard._SetSceneObject(sound);
        heard.DeformPart = placed.DeformPart;
        heard.DeformLocation = placed.DeformLocation;
        heard.LocalToWorldMatrix = placed.LocalToWorldMatrix;
        heard.SetFlag(DeformFlags.IsLocator | DeformFlags.Audio);
        Block.DynamicSubBlocks!.GetSubBlock(placed.DeformPart, placed.DeformLocation).AddModel(heard, Block.Track!);
    }

    public void PostDeform(DeformContext context)
    {
        if (!TrackTools.EditorMode || context.CalculateLightmaps)
            return;
        for (int i = _blockModels.Count - 1; i >= 0; i--)
        {
            int locator = _blockModels[i].LocatorIndex;
            if (locator < 0 || locator >= Count || IsVisible(locator))
                continue;
            _blockModels.RemoveAt(i);
            _blockModelSceneObjects.RemoveAt(i);
        }
    }

    /// <summary>Hides decor that overlaps landmarks.</summary>
    public void UpdateVisibiltyFromLandmarks(DeformContext context) => LocatorEncoding.HideInLandmarks(Block, this, context);

    /// <summary>Rebuilds the track after other decor has been selected for its locators.</summary>
    public static RoutineEx RebuildLocators(Track track)
    {
        track.Invalidate();
        return RoutineManager.Start(track.Deformer.DeformRoutine(new DeformContext { RebuildLocator = true, SynchroneDeform = true }));
    }

    private void ClearPlaced()
    {
        _blockModels.Clear();
        _blockModelSceneObjects.Clear();
    }
}

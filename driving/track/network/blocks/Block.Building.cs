namespace Zorvik.TrackNetwork;

public sealed partial class Block
{
    /// <summary>Rebuilds the sub-blocks from the block's templates. Also rebuilds the block's road if <paramref name="editor"/> is true.</summary>
    public void Create(bool editor)
    {
        UpdateSubBlocks();
        if (editor)
            new BlockGraphUpdater(this).UpdateRoadGraph();
        if (!TrackTools.EditorMode)
            return;
        if (editor)
            Invalidate();
        else
            BlockGraphUpdater.UpdateArcTransform(SplineArc);
    }

    /// <summary>
    /// Collects the block's models from its templates. A block with a single template is rigid if the template's first model is rigid.
    /// </summary>
    public void UpdateSubBlocks()
    {
        _subBlocks = new SubBlockCollection(this, dynamic: false);
        _dynamicSubBlocks = new SubBlockCollection(this, dynamic: true);
        _isRoundAbout = false;
        Deformable = true;
        if (CompiledModel is { } template)
        {
            var models = new List<BlockModel>();
            _subBlocks.AddModels(template, null, Matrix4x4.Identity, null, models);
            Deformable = models.Count == 0 || !models[0].NotDeformable;
            _isRoundAbout = Model!.Name.Contains(RoundAboutName, StringComparison.OrdinalIgnoreCase);
        }
        else
        {
            for (int i = 0; i < BlockModels.Count; i++)
            {
                DeformPartLocationModel slot = _models.GetSubBlock(i);
                _subBlocks.AddModel(slot.model, slot.part, slot.location);
            }
        }
        _subBlocks.ComputeTransforms();
        _subBlocks.ComputeBoundingBox();
    }

    /// <summary>Reverses the direction of the road.</summary>
    public void Reverse()
    {
        if (Connections.Count != 2)
            return;
        SplineArc.Reverse();
        Connections.Reverse();
        Create(editor: true);
    }

    /// <summary>Converts data from older versions.</summary>
    public void Versionning()
    {
        _locators.Versionning();
        foreach (BlockLandmark landmark in _landMarks)
            landmark.Versionning();
        if (_versionned)
            return;
        _versionned = true;
        for (int i = 0; i < BlockModels.Count; i++)
            if (_subBlockModels.GetSceneObject(i) is { } template)
                _models.GetSceneObject(i).Versionning(template);
        _subBlockModels = default;
        if (_model != null)
            _refModel.Versionning(_model);
        _model = null;
    }

    /// <summary>Releases the templates after the block is built, so that the engine can unload them.</summary>
    public void ClearReferences()
    {
        _locators.ClearReferences();
        _models.Clear();
        _refModel.Versionning(null);
        _model = null;
        _subBlockModels = default;
        _subBlocks?.ClearReferences();
    }

    public override void OnDestroy()
    {
        base.OnDestroy();
        ClearReferences();
        _landMarks.Clear();
        _subBlocks = null;
        _dynamicSubBlocks = null;
    }
}

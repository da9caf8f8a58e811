namespace Zorvik.TrackCommon;

// Selects the indices to draw, block by block in the drawing order.
public sealed partial class BillboardArea
{
    private bool IsReady => _sceneObject is not null && _indices is not null;

    public bool NeedUpdate() => IsReady;

    public void ShowAllBillboards(Vector3 cameraPosition, float deepSortThreshold)
    {
        if (!IsReady)
        {
            if (TrackNetwork.TrackTools.IsPlaying)
                ReportNotReady();
            return;
        }
        Array.Sort(_billboardBlocks!);
        Array.Clear(_indices!);
        _visibleBlockCount = 0;
        _indexOffset = 0;
        foreach (BillboardBlock? block in _billboardBlocks!)
            block?.Show(_indices!, ref _indexOffset, cameraPosition, deepSortThreshold);
        Draw();
    }

    public void HideAllBillboards()
    {
        if (!IsReady)
        {
            ReportNotReady();
            return;
        }
        Array.Clear(_indices!);
        Draw();
    }

    /// <summary>Starts an update that is distributed over several frames.</summary>
    /// <param name="visibleBlocks">The visible blocks of the track; null for all blocks of the area.</param>
    public void PreUpdate(List<int>? visibleBlocks, Vector3 cameraPosition, float deepSortThreshold)
    {
        if (!IsReady)
            return;
        if (visibleBlocks is null)
            _billboardBlocks!.CopyTo(_visibleBillboardBlocks!, 0);
        else
        {
            Array.Clear(_visibleBillboardBlocks!);
            int count = 0;
            foreach (int blockIndex in visibleBlocks)
                if (GetBillboardBlock(blockIndex) is { } block)
                    _visibleBillboardBlocks![count++] = block;
        }
        Array.Sort(_visibleBillboardBlocks!);
        Array.Clear(_indices!);
        _visibleBlockCount = 0;
        _indexOffset = 0;
    }

    /// <summary>Adds the visible billboards of a block to the indices.</summary>
    /// <param name="blockIndex">The position of the block in the drawing order, not its index on the track.</param>
    /// <returns>Whether the caller should wait for the next frame before it updates another block.</returns>
    public bool UpdateBlock(int blockIndex, Vector3 cameraPosition, float deepSortThreshold)
    {
        if (!IsReady)
        {
            ReportNotReady();
            return false;
        }
        if (blockIndex >= _visibleBillboardBlocks!.Length)
            return true;
        if (_visibleBillboardBlocks[blockIndex]?.Show(_indices!, ref _indexOffset, cameraPosition, deepSortThreshold) != true)
            return false;
        _visibleBlockCount++;
        return true;
    }

    /// <summary>Displays the result of the update.</summary>
    public void PostUpdate()
    {
        if (_mesh is null || _sceneObject is null)
            return;
        if (_visibleBlockCount > 0)
            Draw();
        else
            _sceneObject.SetActive(false);
    }

    private void Draw()
    {
        _mesh!.SetIndices(_indices, _topology, 0, updateBounds: false);
        _sceneObject!.SetActive(true);
    }

    private void ReportNotReady() =>
        Logger.LogError(
            nameof(BillboardArea),
            $"Billboard Area [{_instantiatedMaterial?.Name}] has not been initialized yet! So you cannot update it!"
        );
}

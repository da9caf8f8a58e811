namespace Zorvik.TrackCommon;

/// <summary>The billboards of one track block in an area.</summary>
public sealed class BillboardBlock : IComparable<BillboardBlock>, IResetable
{
    public const int MaxRendererByBlock = 50;

    private const int NoBlock = -1;

    private readonly List<Renderer> _blockRenderers = new(MaxRendererByBlock);
    private readonly IndexSort<Billboard> _sorter = new();
    private BillboardArea? _area;
    private Billboard?[]? _billboards;
    private int _billboardsCurrentIndex;
    private int _blockIndex = NoBlock;
    private bool _hidden;
    private Bounds _bounds;
    private float _sortAreaSize = 0.1f;
    private float _sortAreaOffset;
    private Billboard?[]? _sorterHashMap;
    private bool _isFinalized;

    public int BlockIndex => _blockIndex;
    public BillboardArea? Area => _area;

    /// <summary>The billboards of the block. Elements after the last billboard are null.</summary>
    public Billboard?[]? Billboards => _billboards;

    // The block's totals, which determine the sizes of its arrays. Increase the totals before adding a billboard.
    public int IndexCount { get; set; }
    public int VertexCount { get; set; }
    public int BillboardsCount { get; set; }

    /// <summary>Whether the track's block is not loaded.</summary>
    public bool Hidden
    {
        get => _hidden;
        set
        {
            _hidden = value;
            if (value)
                _blockRenderers.Clear();
        }
    }

    /// <summary>Whether the billboards have been merged. No more can be added then.</summary>
    public bool IsFinalized => _isFinalized;

    /// <summary>The bounds of the billboards' centres.</summary>
    public Bounds Bounds => _bounds;
    public float SortAreaSize => _sortAreaSize;
    public float SortAreaOffset => _sortAreaOffset;
    public Vector3 CameraPosition => Manager.CameraPosition;

    private BillboardTrackManager Manager => _area!.Manager!;

    public void Initialize(int blockIndex, BillboardArea area)
    {
        _blockIndex = blockIndex;
        _area = area;
        _sorterHashMap = Manager.GetBillboardArray(Manager.SortDimension);
    }

    public Billboard AddBillboard()
    {
        if (_billboards is null)
        {
            _billboards = Manager.GetBillboardArray(Manager.BillboardStats.MaxBillboardsByBlock);
            _billboardsCurrentIndex = 0;
        }
        if (_billboards.Length < BillboardsCount)
            Array.Resize(ref _billboards, BillboardsCount);
        Billboard billboard = Manager.GetBillboard(this);
        _billboards[_billboardsCurrentIndex++] = billboard;
        return billboard;
    }

    /// <summary>Merges the billboards into the area. A block that was merged earlier is only shown again.</summary>
    public void FinalizeBlock()
    {
        if (!_isFinalized)
        {
            BillboardMeshData data = _area!.IncreaseToContain(VertexCount);
            int total = 0;
            for (int i = 0; i < _billboardsCurrentIndex; i++)
                total += _billboards![i]!.VertexCount;
            DeformAndMerge(data, data.ReserveVertexSlot(total));
            _area._IntegrateBlock(this, data);
            _isFinalized = true;
        }
        else if (_hidden)
            _hidden = false;
        else if (!BillboardTrackManager.EditorMode)
        {
            Logger.LogError(nameof(BillboardBlock), $"Block_{_blockIndex} is already finalized : {_area!.InstantiatedMaterial?.Name}");
            Manager.DumpState();
        }
    }

    /// <summary>Adds the block's billboards to the indices if the block is visible.</summary>
    /// <param name="deepSortThreshold">
    /// The billboards are sorted if the camera is closer than this, in metres. With a negative value, the block always counts as visible.
    /// </param>
    /// <returns>Whether the block has billboards and is visible.</returns>
    public bool Show(int[] indices, ref int indexOffset, Vector3 cameraPosition, float deepSortThreshold)
    {
        if (_billboards is null)
            return false;
        if (deepSortThreshold >= 0f && (_hidden || !IsVisible()))
            return false;
        if (_bounds.SquareDistance(cameraPosition) < deepSortThreshold * deepSortThreshold)
        {
            SortBillboards(cameraPosition);
            foreach (Billboard? head in _sorter.HashMap)
            {
                for (Billboard? billboard = head; billboard is not null; billboard = (Billboard?)billboard.GetNext())
                    billboard.Show(indices, ref indexOffset);
            }
            _sorter.Clear();
        }
        else
            for (int i = 0; i < _billboardsCurrentIndex; i++)
                _billboards[i]!.Show(indices, ref indexOffset);
        return true;
    }

    /// <summary>Returns whether any camera sees the track's block. Always true if visibility is ignored.</summary>
    public bool IsVisible()
    {
        if (BillboardTrackManager.EditorMode || Manager.IgnoreVisibilityCulling || Manager.AllBlocksVisible)
            return true;
        if (_blockRenderers.Count == 0 && CurrentTrack.GetBlockRootMesh(_blockIndex) is { } root)
            _blockRenderers.AddRange(root.GetComponentsInChildren<Renderer>());
        foreach (Renderer renderer in _blockRenderers)
            if (renderer != null && renderer.IsVisible)
                return true;
        return false;
    }

    public int CompareTo(BillboardBlock? other)
    {
        bool isBackToFront = Manager.BillboardSortMode is BillboardTrackManager.SortMode.BackToFront;
        if (other is null)
            return isBackToFront ? -1 : 1;
        int order = other._bounds.SquareDistance(CameraPosition).CompareTo(_bounds.SquareDistance(CameraPosition));
        return isBackToFront ? order : -order;
    }

    public void Clear()
    {
        if (_billboards is not null)
        {
            for (int i = 0; i < _billboardsCurrentIndex; i++)
                Manager.ReleaseBillboard(_billboards[i]!);
            Manager.ReleaseArray(_billboards);
        }
        if (_sorterHashMap is not null)
            Manager.ReleaseArray(_sorterHashMap);
        _billboards = null;
        _sorterHashMap = null;
        _billboardsCurrentIndex = 0;
        IndexCount = 0;
        VertexCount = 0;
        BillboardsCount = 0;
    }

    public void Reset()
    {
        Clear();
        _area = null;
        _blockIndex = NoBlock;
        _isFinalized = false;
        _hidden = false;
        _blockRenderers.Clear();
    }

    private void DeformAndMerge(BillboardMeshData data, int vertexOffset)
    {
        _bounds = default;
        int indexOffset = 0;
        for (int i = 0; i < _billboardsCurrentIndex; i++)
        {
            Billboard billboard = _billboards![i]!;
            billboard.AddToBlockMesh(data, ref indexOffset, ref vertexOffset);
            billboard.CleanAfterDeform();
            if (i == 0)
                _bounds = new Bounds(billboard.WorldPosition, Vector3.Zero);
            else
                _bounds.Encapsulate(billboard.WorldPosition);
        }
    }

    private void SortBillboards(Vector3 cameraPosition)
    {
        _sortAreaSize = _bounds.Size.Length;
        _sortAreaOffset = MathF.Sqrt(_bounds.SquareDistance(cameraPosition));
        _sorter.Sort(_billboards!, _sorterHashMap!, Manager.SafeSort);
    }
}

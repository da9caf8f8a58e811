/*
 * Adds up the billboards, vertices and indices that a manager's blocks hold, and derives sizes for
 * one block and one area. CollectData resets the counts and passes each existing block to Add,
 * which updates the maximums, the sums by block index and the totals together. Since Add only
 * accumulates, Clear must come before a new count. The authored fields keep the result, and
 * IsReady tells from the largest vertex count whether there is one.
 */
using System.Text;

namespace Zorvik.TrackCommon;

/// <summary>The numbers of billboards on a track, counted when the track is made. The game uses them to allocate memory.</summary>
[Storable]
public sealed class BillboardsStats
{
    /// <summary>
    /// Means something only if _maxBillboardsByBlock is above 0, because 0 is also the value after
    /// Clear.
    /// </summary>
    [Authored]
    internal int _blockWithMaxBillboard;

    [Authored]
    internal int _maxBillboardsByBlock;

    [Authored]
    internal int _maxIndicesByBlock;

    [Authored]
    internal int _maxVertexByBlock;

    /// <summary>
    /// Keyed by block index. Each entry sums all materials of that block, so it can exceed the
    /// maximums above.
    /// </summary>
    [Authored]
    internal BlockStatsDictionary _blockData = new();

    /// <summary>
    /// A product, not a measured size: the largest vertex count of a block times BlockCountByArea
    /// at the time of the last Add.
    /// </summary>
    [Authored]
    internal int _maxVertexByArea;

    [Authored]
    internal int _maxIndicesByArea;

    [Authored]
    internal int _totalVertex;

    [Authored]
    internal int _totalIndices;

    [Authored]
    internal int _totalBillboards;

    [Storable]
    public sealed class BlockStats
    {
        [Authored]
        public int VertexCount;

        [Authored]
        public int IndicesCount;

        [Authored]
        public int BillboardsCount;

        public BlockStats(int billboardsCount, int vertexCount, int indicesCount) =>
            (BillboardsCount, VertexCount, IndicesCount) = (billboardsCount, vertexCount, indicesCount);

        private BlockStats() { }
    }

    [Storable]
    public sealed class BlockStatsDictionary : SerializableDictionary<int, BlockStats>;

    public int BlockWithMaxBillboard
    {
        get => _blockWithMaxBillboard;
        set => _blockWithMaxBillboard = value;
    }

    public int MaxBillboardsByBlock
    {
        get => _maxBillboardsByBlock;
        set => _maxBillboardsByBlock = value;
    }

    public int MaxIndicesByBlock
    {
        get => _maxIndicesByBlock;
        set => _maxIndicesByBlock = value;
    }

    /// <summary>
    /// Setting this leaves MaxVertexByArea as it is until the next Add, and it also changes what
    /// IsReady returns.
    /// </summary>
    public int MaxVertexByBlock
    {
        get => _maxVertexByBlock;
        set => _maxVertexByBlock = value;
    }

    public BlockStatsDictionary BlockData
    {
        get => _blockData;
        set => _blockData = value;
    }

    public int MaxVertexByArea
    {
        get => _maxVertexByArea;
        set => _maxVertexByArea = value;
    }

    public int MaxIndicesByArea
    {
        get => _maxIndicesByArea;
        set => _maxIndicesByArea = value;
    }

    public int TotalVertex
    {
        get => _totalVertex;
        set => _totalVertex = value;
    }

    public int TotalIndices
    {
        get => _totalIndices;
        set => _totalIndices = value;
    }

    public int TotalBillboards
    {
        get => _totalBillboards;
        set => _totalBillboards = value;
    }

    public void CollectData(BillboardTrackManager manager)
    {
        // Without this, a second collection would double the totals and the sums in _blockData.
        Clear();
        foreach (BillboardArea area in manager.BillboardsArea)
        {
            // An area may have no block list yet, and the list may have empty places; both are
            // skipped.
            foreach (BillboardBlock? block in area.Blocks ?? [])
                if (block is not null)
                    Add(block.BlockIndex, block.BillboardsCount, block.VertexCount, block.IndexCount);
        }
    }

    /// <summary>Adds the billboards of one material in a block. The maximums refer to one material, not to the whole block.</summary>
    public void Add(int blockIndex, int billboards, int vertices, int indices)
    {
        _maxVertexByBlock = Math.Max(_maxVertexByBlock, vertices);
        _maxIndicesByBlock = Math.Max(_maxIndicesByBlock, indices);
        // On a tie, the block that was added first stays. The vertex and index maximums are
        // tracked separately and may come from other blocks.
        if (billboards > _maxBillboardsByBlock)
        {
            _maxBillboardsByBlock = billboards;
            _blockWithMaxBillboard = blockIndex;
        }
        // The same index comes once for each area that has the block, for example one per
        // material. If block 5 is added with 10 and then 6 billboards, its entry holds 16, while
        // the maximum is 10.
        _blockData[blockIndex] = _blockData.TryGetValue(blockIndex, out BlockStats? others)
            ? new BlockStats(others.BillboardsCount + billboards, others.VertexCount + vertices, others.IndicesCount + indices)
            : new BlockStats(billboards, vertices, indices);
        _totalVertex += vertices;
        _totalIndices += indices;
        _totalBillboards += billboards;
        // Assumes that every block of an area is as large as the largest one. With 8 blocks by
        // area and a maximum of 400 vertices, this gives 3200.
        _maxVertexByArea = _maxVertexByBlock * BillboardTrackManager.BlockCountByArea;
        _maxIndicesByArea = _maxIndicesByBlock * BillboardTrackManager.BlockCountByArea;
    }

    public void Clear()
    {
        _blockWithMaxBillboard = 0;
        _maxBillboardsByBlock = 0;
        _maxIndicesByBlock = 0;
        _maxVertexByBlock = 0;
        _maxVertexByArea = 0;
        _maxIndicesByArea = 0;
        _totalVertex = 0;
        _totalIndices = 0;
        _totalBillboards = 0;
        // Empties the same dictionary, so whoever got it from BlockData sees it empty too.
        _blockData.Clear();
    }

    /// <summary>Returns whether anything has been counted.</summary>
    public bool IsReady() => _maxVertexByBlock != 0;

    public override string ToString()
    {
        var text = new StringBuilder();
        text.AppendLine($"Max billboards by block : {_maxBillboardsByBlock} (Block {_blockWithMaxBillboard}) ");
        text.AppendLine($"Max vertex by block : {_maxVertexByBlock}");
        text.AppendLine($"Max index by block : {_maxIndicesByBlock}");
        text.AppendLine($"Max vertex by area : {_maxVertexByArea}");
        text.AppendLine($"Max index by area : {_maxIndicesByArea}");
        text.AppendLine($"Total vertex : {_totalVertex}");
        text.AppendLine($"Total index : {_totalIndices}");
        // No line break here: each block below starts with its own, so the text doesn't end with
        // an empty line.
        text.Append($"Total billboards : {_totalBillboards}");
        foreach ((int block, BlockStats stats) in _blockData)
        {
            text.AppendLine();
            text.Append(
                $"  Block[{block}] : Billboards = {stats.BillboardsCount} / Vertex = {stats.VertexCount} / Index = {stats.IndicesCount}"
            );
        }
        return text.ToString();
    }
}

using Zorvik.Common;
using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

/// <summary>Lets several races share a network of roads. Barriers close all roads that lead off a race's path.</summary>
public sealed partial class TrackRaces : TrackPartComponent
{
    [DtdSerializeField]
    private SceneObject? _pluggingModel;

    [DtdSerializeField]
    private readonly DtdHashSet<Block> _pluggingBlocks = [];

    /// <summary>The barriers of each junction, in the order of its connections. Entries are null for connections that lead nowhere.</summary>
    [DtdSerializeField]
    private readonly Dictionary<Block, List<Block?>> _adjacencies = [];

    /// <summary>The model for new barriers.</summary>
    public SceneObject? PluggingModel
    {
        get => _pluggingModel.Alive;
        set => _pluggingModel = value;
    }

    /// <summary>Appends the paths between consecutive blocks of a list.</summary>
    public static void CompletePath(IReadOnlyList<Block> blocks, List<Block> path)
    {
        for (int i = 1; i < blocks.Count; i++)
            path.AddRange(GetPath(blocks[i - 1], blocks[i]));
    }

    /// <summary>Returns the path with the fewest blocks, including both ends, or an empty list if there is none.</summary>
    public static List<Block> GetPath(Block sourceBlock, Block targetBlock)
    {
        var path = new List<Block>();
        var search = new UndirectedBreadthFirstSearch<Block>();
        search.VisitNode += (block, parameters) =>
        {
            if (!ReferenceEquals(block, targetBlock))
                return;
            for (Block? on = block; on is not null; on = search.GetParentNode(on))
                path.Insert(0, on);
            parameters.Stop(removeFromVisited: false);
        };
        search.Visit(sourceBlock);
        return path;
    }

    /// <summary>Disables all blocks that aren't on a race's path, and closes the junctions along it.</summary>
    public void ApplyPath(IReadOnlyList<Block> path)
    {
        if (TrackTools.EditorMode)
            EditorApplyPath(path);
        else
            ClosePath(path);
    }

    private void EnableOnly(IEnumerable<Block> path)
    {
        foreach (Block block in Track!.Blocks)
            block.Enabled = false;
        foreach (Block block in path)
            block.Enabled = true;
    }

    private bool IsJunction(Block block) => block.Connections.Count >= 3 && !_pluggingBlocks.Contains(block);
}

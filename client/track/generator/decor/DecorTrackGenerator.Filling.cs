using System.Collections;

namespace Zorvik.TrackNetwork.Generator;

// Cliffs close a side that is seen from near; mountains stand in the way of what lies behind.
public sealed partial class DecorTrackGenerator
{
    private delegate int FillMountainDelegate(int sourceBlockIndex, int targetBlockIndex, bool leftLocation);

    /// <summary>Whether the side of a block begins in some way. Models on the left are turned about.</summary>
    public static bool SideModelBeginContains(string modelName, string contains, bool leftLocation) =>
        modelName.Split('_') is var parts && parts.Length > (leftLocation ? 3 : 2)
        && parts[leftLocation ? 3 : 2].Contains(contains, StringComparison.Ordinal);

    /// <summary>From the highest block down.</summary>
    private IEnumerator FillHoles()
    {
        List<Block> blocks = [.. _track.Blocks.OrderByDescending(static block => block.SceneObject!.Transform.Position.Y)];
        for (int i = 0; i < blocks.Count; i++)
        {
            ShowProgress("Decor - slopes", i, blocks.Count);
            yield return FillHoles(blocks[i]);
            yield return null;
        }
        TrackTools.ClearProgressBar();
    }

    private IEnumerator FillHoles(Block source)
    {
        foreach ((Block target, _) in LookAround(source, source.GetNextBlock(), source.GetPreviousBlock())) yield return FillHole(source, target);
    }

    /// <summary>Looks ahead only, and back from each block that is seen.</summary>
    public IEnumerator FillHolesOld(Block source)
    {
        Block? target = source.GetNextBlock();
        for (int i = 0; i <= _frontVisiblity && target is not null; i++)
        {
            yield return FillHole(source, target);
            yield return FillHole(target, source);
            target = target.GetNextBlock();
        }
    }

    /// <summary>First on the side that faces the viewer.</summary>
    private IEnumerator FillHole(Block source, Block target)
    {
        bool facing = IsBlockLeftLocation(target, source);
        yield return FillHole(source.Index, target, facing);
        yield return FillHole(source.Index, target, !facing);
    }

    private IEnumerator FillHole(int sourceBlockIndex, Block target, bool leftLocation)
    {
        if (!Begins(target, _sideSlopeName, !leftLocation) && HoleVisible(sourceBlockIndex, target.Index, leftLocation))
            yield return ApplySide(target, _sideSlopeName, leftLocation);
    }

    /// <summary>From the lowest block up.</summary>
    private IEnumerator FillMountainAllRoutine()
    {
        List<Block> blocks = [.. _track.Blocks.OrderBy(static block => block.SceneObject!.Transform.Position.Y)];
        for (int i = 0; i < blocks.Count; i++)
        {
            yield return FillMountainRoutine(blocks[i]);
            ShowProgress("Decor - mountains", i, blocks.Count);
        }
        TrackTools.ClearProgressBar();
    }

    private IEnumerator FillMountainRoutine(Block source)
    {
        foreach ((Block target, bool reverse) in LookAround(source, source, source))
            yield return FillMountainRoutine(source, target, reverse, HoleVisibleCount);
    }

    /// <summary>Tries a mountain on each block from the viewer to what he sees. Those that hide nothing go again.</summary>
    private IEnumerator FillMountainRoutine(Block source, Block target, bool reverse, FillMountainDelegate fillDelegate)
    {
        Vector3 way = target.SceneObject!.Transform.Position - source.SceneObject!.Transform.Position;
        if (way.Length > _frontVisiblity * TrackGenerator.BlockDefaultLength) yield break;
        bool facing = IsBlockLeftLocation(target, source);
        int least = fillDelegate(source.Index, target.Index, facing);
        if (least < _maxPixelCount) yield break;
        Block? block = source;
        do
        {
            bool side = IsBlockLeftLocation(block, target);
            if (!Begins(block, _sideMountainsName, side))
            {
                string before = Begins(block, _sidePlainName, side) ? _sidePlainName : _sideSlopeName;
                yield return ApplySide(block, _sideMountainsName, side);
                int count = fillDelegate(source.Index, target.Index, facing);
                if (count < _maxPixelCount) break;
                if (count < least) least = count;
                else yield return ApplySide(block, before, side);
            }
            if (ReferenceEquals(block, target)) break;
            block = reverse ? block.GetPreviousBlock() : block.GetNextBlock();
        }
        while (block is not null && !ReferenceEquals(block, source));
        yield return null;
    }

    /// <summary>The block before ends as this one begins.</summary>
    private IEnumerator ApplySide(Block block, string name, bool leftLocation)
    {
        yield return _models.SetPart(_models.GetSideDesc(leftLocation), name, leftLocation ? 1 : 0, [block]);
        UpdateHoleMesh(block, leftLocation);
        if (block.GetPreviousBlock() is { } previous) UpdateHoleMesh(previous, leftLocation);
        yield return DeformInvalidBlocks();
    }

    private IEnumerator DeformInvalidBlocks() =>
        _track.Deformer.DeformInvalidBlocks(new DeformContext { SynchroneDeform = true }, int.MaxValue);

    private static bool Begins(Block block, string word, bool leftLocation) =>
        SideModelBeginContains(GetSideModel(block, leftLocation)?.Name ?? "", word, leftLocation);

    /// <summary>Blocks ahead and behind in turn, as far as one looks.</summary>
    private IEnumerable<(Block Block, bool Reverse)> LookAround(Block source, Block? front, Block? back)
    {
        for (int i = 0; i <= _frontVisiblity; i++)
        {
            if (front is not null) yield return (front, false);
            if (back is not null) yield return (back, true);
            (front, back) = (front?.GetNextBlock(), back?.GetPreviousBlock());
        }
    }
}

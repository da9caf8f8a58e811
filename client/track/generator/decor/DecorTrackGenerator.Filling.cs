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

    /// <summary>Puts cliffs where one sees past the scenery, from the highest block down.</summary>
    private IEnumerator FillHoles()
    {
        List<IDeformedBlock> blocks = [.. _blocks.OrderByDescending(static block => block.Transform!.Position.Y)];
        for (int i = 0; i < blocks.Count; i++)
        {
            ShowProgress("Decor - slopes", i, blocks.Count);
            yield return FillHoles(blocks[i]);
            yield return null;
        }
        TrackTools.ClearProgressBar();
    }

    private IEnumerator FillHoles(IDeformedBlock source)
    {
        foreach ((IDeformedBlock target, _) in FindNeighbours(source, source.Next, source.Previous)) yield return FillHole(source, target);
    }

    /// <summary>Looks ahead only, and back from each block that is seen.</summary>
    public IEnumerator FillHolesOld(IDeformedBlock source)
    {
        IDeformedBlock? target = source.Next;
        for (int i = 0; i <= _frontVisiblity && target is not null; i++)
        {
            yield return FillHole(source, target);
            yield return FillHole(target, source);
            target = target.Next;
        }
    }

    /// <summary>Puts cliffs beside one block, first on the side that faces the viewer.</summary>
    private IEnumerator FillHole(IDeformedBlock source, IDeformedBlock target)
    {
        bool facing = IsBlockLeftLocation(target, source);
        yield return FillHole(source.Index, target, facing);
        yield return FillHole(source.Index, target, !facing);
    }

    private IEnumerator FillHole(int sourceBlockIndex, IDeformedBlock target, bool leftLocation)
    {
        if (!Begins(target, _sideSlopeName, !leftLocation) && HoleVisible(sourceBlockIndex, target.Index, leftLocation))
            yield return ApplySide(target, _sideSlopeName, leftLocation);
    }

    /// <summary>Puts mountains where one sees past the scenery, from the lowest block up.</summary>
    private IEnumerator FillMountainAllRoutine()
    {
        List<IDeformedBlock> blocks = [.. _blocks.OrderBy(static block => block.Transform!.Position.Y)];
        for (int i = 0; i < blocks.Count; i++)
        {
            yield return FillMountainRoutine(blocks[i]);
            ShowProgress("Decor - mountains", i, blocks.Count);
        }
        TrackTools.ClearProgressBar();
    }

    private IEnumerator FillMountainRoutine(IDeformedBlock source)
    {
        foreach ((IDeformedBlock target, bool reverse) in FindNeighbours(source, source, source))
            yield return FillMountainRoutine(source, target, reverse, HoleVisibleCount);
    }

    /// <summary>Tries a mountain on each block from the viewer to what he sees. Those that hide nothing go again.</summary>
    private IEnumerator FillMountainRoutine(IDeformedBlock source, IDeformedBlock target, bool reverse, FillMountainDelegate fillDelegate)
    {
        Vector3 way = target.Transform!.Position - source.Transform!.Position;
        if (way.Length > _frontVisiblity * TrackGenerator.BlockDefaultLength) yield break;
        bool facing = IsBlockLeftLocation(target, source);
        int least = fillDelegate(source.Index, target.Index, facing);
        if (least < _maxPixelCount) yield break;
        IDeformedBlock? block = source;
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
            block = reverse ? block.Previous : block.Next;
        }
        while (block is not null && !ReferenceEquals(block, source));
        yield return null;
    }

    /// <summary>The block before ends as this one begins.</summary>
    private IEnumerator ApplySide(IDeformedBlock block, string name, bool leftLocation)
    {
        if (_setSide(block, name, leftLocation) is not { } steps) yield break;
        yield return steps;
        UpdateHoleMesh(block, leftLocation);
        if (block.Previous is { } previous) UpdateHoleMesh(previous, leftLocation);
        yield return _track.DeformInvalidBlocks(prepareBlock: null);
    }

    private static bool Begins(IDeformedBlock block, string word, bool leftLocation) =>
        SideModelBeginContains(GetSideModel(block, leftLocation)?.Name ?? "", word, leftLocation);

    /// <summary>Blocks ahead and behind in turn, as far as one looks.</summary>
    private IEnumerable<(IDeformedBlock Block, bool Reverse)> FindNeighbours(IDeformedBlock source, IDeformedBlock? front, IDeformedBlock? back)
    {
        for (int i = 0; i <= _frontVisiblity; i++)
        {
            if (front is not null) yield return (front, false);
            if (back is not null) yield return (back, true);
            (front, back) = (front?.Next, back?.Previous);
        }
    }
}

using System.Collections;

namespace Zorvik.TrackNetwork.Generator;

// Hides the outer edges of the scenery. Adds cliffs at the edges, or mountains between the viewer and the edges.
public sealed partial class DecorTrackGenerator
{
    private delegate int FillMountainDelegate(int sourceBlockIndex, int targetBlockIndex, bool leftLocation);

    /// <summary>
    /// Returns whether a side model begins with a kind of land, for example "Cliff" in "KIV_Side_Cliff_Plain_A_High". Models on the left are
    /// reversed, so this one begins with "Plain" there.
    /// </summary>
    public static bool SideModelBeginContains(string modelName, string contains, bool leftLocation) =>
        modelName.Split('_') is var parts
        && parts.Length > (leftLocation ? 3 : 2)
        && parts[leftLocation ? 3 : 2].Contains(contains, StringComparison.Ordinal);

    /// <summary>Adds cliffs where the end of the scenery is visible. Starts with the highest block.</summary>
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
        foreach ((IDeformedBlock target, _) in FindNeighbours(source, source.Next, source.Previous))
            yield return FillHole(source, target);
    }

    /// <summary>Adds cliffs where the end of the scenery is visible between a block and the blocks ahead. Checks both viewing directions.</summary>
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

    /// <summary>Adds cliffs to the target block if its edge is visible from the source block.</summary>
    private IEnumerator FillHole(IDeformedBlock source, IDeformedBlock target)
    {
        bool facing = IsBlockLeftLocation(target, source);
        yield return FillHole(source.Index, target, facing);
        yield return FillHole(source.Index, target, !facing);
    }

    private IEnumerator FillHole(int sourceBlockIndex, IDeformedBlock target, bool leftLocation)
    {
        if (!SideStartsWith(target, _sideSlopeName, !leftLocation) && HoleVisible(sourceBlockIndex, target.Index, leftLocation))
            yield return ApplySide(target, _sideSlopeName, leftLocation);
    }

    /// <summary>Adds mountains where the end of the scenery is visible. Starts with the lowest block.</summary>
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

    /// <summary>Tries a mountain on each block between the source and the target. Keeps only mountains that hide something.</summary>
    private IEnumerator FillMountainRoutine(IDeformedBlock source, IDeformedBlock target, bool reverse, FillMountainDelegate fillDelegate)
    {
        Vector3 way = target.Transform!.Position - source.Transform!.Position;
        if (way.Length > _frontVisiblity * TrackGenerator.BlockDefaultLength)
            yield break;
        bool facing = IsBlockLeftLocation(target, source);
        int least = fillDelegate(source.Index, target.Index, facing);
        if (least < _maxPixelCount)
            yield break;
        IDeformedBlock? block = source;
        do
        {
            bool side = IsBlockLeftLocation(block, target);
            if (!SideStartsWith(block, _sideMountainsName, side))
            {
                string before = SideStartsWith(block, _sidePlainName, side) ? _sidePlainName : _sideSlopeName;
                yield return ApplySide(block, _sideMountainsName, side);
                int count = fillDelegate(source.Index, target.Index, facing);
                if (count < _maxPixelCount)
                    break;
                if (count < least)
                    least = count;
                else
                    yield return ApplySide(block, before, side);
            }
            if (ReferenceEquals(block, target))
                break;
            block = reverse ? block.Previous : block.Next;
        } while (block is not null && !ReferenceEquals(block, source));
        yield return null;
    }

    /// <summary>Sets the side model of a block. The end of the previous block adapts to the new model.</summary>
    private IEnumerator ApplySide(IDeformedBlock block, string name, bool leftLocation)
    {
        if (_setSide(block, name, leftLocation) is not { } steps)
            yield break;
        yield return steps;
        UpdateHoleMesh(block, leftLocation);
        if (block.Previous is { } previous)
            UpdateHoleMesh(previous, leftLocation);
        yield return _track.DeformInvalidBlocks(prepareBlock: null);
    }

    private static bool SideStartsWith(IDeformedBlock block, string word, bool leftLocation) =>
        SideModelBeginContains(GetSideModel(block, leftLocation)?.Name ?? "", word, leftLocation);

    /// <summary>Returns the blocks ahead and behind alternately, up to the view distance.</summary>
    private IEnumerable<(IDeformedBlock Block, bool Reverse)> FindNeighbours(
        IDeformedBlock source,
        IDeformedBlock? front,
        IDeformedBlock? back
    )
    {
        for (int i = 0; i <= _frontVisiblity; i++)
        {
            if (front is not null)
                yield return (front, false);
            if (back is not null)
                yield return (back, true);
            front = front?.Next;
            back = back?.Previous;
        }
    }
}

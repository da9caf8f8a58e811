using System.Collections;

namespace Zorvik.TrackNetwork.Generator;

// During a race, only the blocks around the player are shown. This part adds mountains that hide the places where new blocks appear.
public sealed partial class DecorTrackGenerator
{
    // The number of visible blocks ahead, and the number of blocks that appear together.
    private const int ShownBlocks = 13;
    private const int MergedBlocks = 4;

    private readonly List<IDeformedBlock> _pop = [];
    private readonly Dictionary<MeshRenderer, Material?[]> _popMaterials = [];

    private IEnumerator FillMountainPopRoutine()
    {
        List<IDeformedBlock> blocks = [.. _blocks];
        for (int i = 0; i < 2 * blocks.Count; i++)
        {
            ShowProgress("Decor - pop", i, 2 * blocks.Count);
            yield return FillMountainPopRoutine(blocks[i % blocks.Count], reverse: i >= blocks.Count, restore: true);
        }
        TrackTools.ClearProgressBar();
    }

    /// <param name="restore">
    /// Whether to show all blocks again at the end. Otherwise, distant blocks stay hidden until <see cref="StopGenerate"/>.
    /// </param>
    private IEnumerator FillMountainPopRoutine(IDeformedBlock source, bool reverse, bool restore)
    {
        List<IDeformedBlock> ahead = GetNextBlocks(source, reverse ? -ShownBlocks : ShownBlocks);
        if (ahead.Count == 0)
            yield break;
        _pop.AddRange(GetNextBlocks(ahead[^1], reverse ? -MergedBlocks : MergedBlocks));
        if (_pop.Count == 0 && !_track.IsClosed)
            _pop.Add(reverse ? _blocks[0] : _blocks[^1]);
        HashSet<IDeformedBlock> shown = [source, .. ahead, .. GetNextBlocks(source, reverse ? ShownBlocks : -ShownBlocks), .. _pop];
        try
        {
            foreach (IDeformedBlock block in _blocks)
                block.Transform!.SceneObject.SetActive(shown.Contains(block));
            foreach (IDeformedBlock block in _pop)
                yield return FillMountainRoutine(source, block, reverse, PopVisibleCount);
            while (!restore)
                yield return null;
        }
        finally
        {
            // Blocks that were rebuilt have new renderers, so the old ones may be gone.
            foreach ((MeshRenderer renderer, Material?[] former) in _popMaterials)
                if (renderer != null)
                    renderer.SharedMaterials = former;
            _popMaterials.Clear();
            _pop.Clear();
            foreach (IDeformedBlock block in _blocks)
                block.Transform!.SceneObject.SetActive(true);
        }
        yield return null;
    }

    /// <summary>Counts the visible pixels of the blocks that would appear next during a race.</summary>
    private int PopVisibleCount(int sourceBlockIndex, int targetBlockIndex, bool leftLocation)
    {
        foreach (IDeformedBlock block in _pop)
        {
            foreach (MeshRenderer renderer in block.Transform!.SceneObject.GetComponentsInChildren<MeshRenderer>(includeInactive: true))
                if (_popMaterials.TryAdd(renderer, renderer.SharedMaterials))
                    renderer.SharedMaterials = [OccludeeMaterial];
        }
        return ActiveHoleVisibleCount(sourceBlockIndex, targetBlockIndex);
    }

    /// <summary>Returns the blocks after another one, or before it if the count is negative.</summary>
    private static List<IDeformedBlock> GetNextBlocks(IDeformedBlock block, int count)
    {
        var blocks = new List<IDeformedBlock>();
        IDeformedBlock? next = block;
        for (int i = 0; i < Math.Abs(count); i++)
        {
            next = count > 0 ? next.Next : next.Previous;
            if (next is null)
                break;
            blocks.Add(next);
        }
        return blocks;
    }
}

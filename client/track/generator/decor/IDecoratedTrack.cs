using System.Collections;

namespace Zorvik.TrackNetwork.Generator;

/// <summary>A track of either kind while its scenery is chosen.</summary>
public interface IDecoratedTrack
{
    IReadOnlyList<IDeformedBlock> Blocks { get; }
    bool IsClosed { get; }

    /// <summary>Small things beside the road are only in the way meanwhile.</summary>
    bool ShowObjects { get; set; }

    /// <summary>Gives the left side of a block, or the right one, a model that begins like a word. None where it stays as it is.</summary>
    Func<IDeformedBlock, string, bool, IEnumerator?> CreateSideEditor();

    /// <summary>Makes all blocks count as changed.</summary>
    void Invalidate();

    /// <summary>Builds the blocks anew that have changed.</summary>
    /// <param name="prepareBlock">Called for each of them before it is bent.</param>
    IEnumerator DeformInvalidBlocks(Action<IDeformedBlock>? prepareBlock);

    /// <summary>Builds the whole track anew.</summary>
    IEnumerator DeformAll();
}

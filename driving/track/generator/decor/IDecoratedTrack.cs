using System.Collections;

namespace Zorvik.TrackNetwork.Generator;

/// <summary>Gives the scenery generator access to a track, regardless of the track's type.</summary>
public interface IDecoratedTrack
{
    IReadOnlyList<IDeformedBlock> Blocks { get; }
    bool IsClosed { get; }

    /// <summary>Whether small objects beside the road are shown. Disabled during the generation, because they obstruct the view.</summary>
    bool ShowObjects { get; set; }

    /// <summary>
    /// Returns a function that changes the side model of a block. Its arguments are the block, the type of the new side, and true for the left side.
    /// The function returns null if the model stays the same.
    /// </summary>
    Func<IDeformedBlock, string, bool, IEnumerator?> CreateSideEditor();

    /// <summary>Marks all blocks as changed.</summary>
    void Invalidate();

    /// <summary>Rebuilds the blocks that have changed.</summary>
    /// <param name="prepareBlock">Called for each of them before it is deformed.</param>
    IEnumerator DeformInvalidBlocks(Action<IDeformedBlock>? prepareBlock);

    /// <summary>Rebuilds the whole track.</summary>
    IEnumerator DeformAll();
}

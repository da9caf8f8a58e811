using System.Collections.Immutable;

namespace Zorvik.TrackCommon;

/// <summary>Adjusts the other parts of a model's name after one part has changed.</summary>
public delegate void PartChanged(string[] parts, int partIndex);

/// <summary>Describes the model names for one of a block's seven slots. Each part of a name stands for a feature.</summary>
/// <param name="path2">A second folder to search; empty if there is none.</param>
/// <param name="regexPattern">Contains a group for each part.</param>
/// <param name="addNonePartIndex">The index of the part with the option to leave the slot empty; -1 if there is none.</param>
/// <param name="ins">
/// The indices of the parts that describe the start of a block. These parts must match the <paramref name="outs"/> of the previous block.
/// </param>
/// <param name="hiddens">The indices of the parts that can't be selected, because they depend on other blocks.</param>
public readonly record struct CombosDesc(
    string label,
    string path,
    string path2,
    string regexPattern,
    string format,
    int addNonePartIndex,
    int partCount,
    ImmutableArray<int> ins,
    ImmutableArray<int> outs,
    ImmutableArray<int> hiddens,
    int indexSubBlock,
    PartChanged? partChanged
)
{
    private const string SidePattern = "_([a-zA-Z0-9]+)_([a-zA-Z0-9]+)_([a-zA-Z0-9_]+)";
    private const string SideFormat = "_{0}_{1}_{2}";

    public static CombosDesc Road(string roadsPath, string blocksPath) =>
        new(
            "Road",
            roadsPath,
            blocksPath,
            @"Road([\w]*)_([0-9])([0-9])_([0-9])([0-9])([a-zA-Z0-9])_([0-9])([0-9])",
            "Road{0}_{1}{2}_{3}{4}{5}_{6}{7}",
            -1,
            8,
            [1, 6, 3, 5],
            [2, 7, 4, 5],
            [2, 7, 4],
            0,
            SubBlockNames.RoadPartChanged
        );

    /// <param name="swapInOut">Set for the left side, where models are reversed.</param>
    public static CombosDesc RoadSide(string label, string path, string path2, int indexSubBlock, bool swapInOut) =>
        new(
            label,
            path,
            path2,
            "_RoadSide_([a-zA-Z0-9]+)_([a-zA-Z0-9]+)_([a-zA-Z0-9]+)_([a-zA-Z0-9]+)",
            "_RoadSide_{0}_{1}_{2}_{3}",
            swapInOut ? 2 : 0,
            4,
            swapInOut ? [2, 3] : [0, 1],
            swapInOut ? [0, 1] : [2, 3],
            swapInOut ? [0, 1] : [2, 3],
            indexSubBlock,
            null
        );

    public static CombosDesc SideExtra(string label, string path, string path2, string prefix, int indexSubBlock, bool swapInOut)
    {
        (int from, int to) = swapInOut ? (1, 0) : (0, 1);
        return new(
            label,
            path,
            path2,
            $"_{prefix}{SidePattern}",
            $"_{prefix}{SideFormat}",
            from,
            3,
            [from],
            [to],
            [to],
            indexSubBlock,
            null
        );
    }
}

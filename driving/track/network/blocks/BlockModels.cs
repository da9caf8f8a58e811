/*
 * Keeps one template reference for each of a block's seven parts and lets callers reach them by
 * index from 0 to 6. SlotOf gives the part and side for an index and GetSceneObject the reference;
 * GetSubBlock joins the two, while copying, clearing and collecting loop over the indexes. The
 * order of Slots must therefore match the switch in GetSceneObject and the two slot constants.
 */
using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

/// <summary>A template and its position in a block.</summary>
public readonly record struct DeformPartLocationModel(DeformPart part, DeformLocation location, SceneObject? model);

/// <summary>The templates of a block that is assembled from seven parts. Reading an invalid index returns the last template.</summary>
public sealed class BlockModels : IAssetRefContainer
{
    /// <summary>
    /// Both constants must point to the DeformPart.Side entries of Slots.
    /// </summary>
    internal const int LeftSideSlot = 2;
    internal const int RightSideSlot = 5;

    /// <summary>
    /// The road comes first, then three parts on the left and the same three on the right, so a
    /// left part and its right counterpart are three apart, such as 1 and 4.
    /// </summary>
    private static readonly (DeformPart Part, DeformLocation Location)[] Slots =
    [
        (DeformPart.Road, DeformLocation.LeftRight),
        (DeformPart.RoadSide, DeformLocation.Left),
        (DeformPart.Side, DeformLocation.Left),
        (DeformPart.Extra, DeformLocation.Left),
        (DeformPart.RoadSide, DeformLocation.Right),
        (DeformPart.Side, DeformLocation.Right),
        (DeformPart.Extra, DeformLocation.Right),
    ];

    [DtdSerializeField]
    private readonly AssetRef<SceneObject> _road = new();

    [DtdSerializeField]
    private readonly AssetRef<SceneObject> _leftRoadSide = new();

    [DtdSerializeField]
    private readonly AssetRef<SceneObject> _leftSide = new();

    [DtdSerializeField]
    private readonly AssetRef<SceneObject> _leftExtra = new();

    [DtdSerializeField]
    private readonly AssetRef<SceneObject> _rightRoadSide = new();

    [DtdSerializeField]
    private readonly AssetRef<SceneObject> _rightSide = new();

    [DtdSerializeField]
    private readonly AssetRef<SceneObject> _rightExtra = new();

    public static int Count => Slots.Length;

    public SceneObject? Road => _road.Asset;
    public SceneObject? LeftRoadSide => _leftRoadSide.Asset;
    public SceneObject? LeftSide => _leftSide.Asset;
    public SceneObject? LeftExtra => _leftExtra.Asset;
    public SceneObject? RightRoadSide => _rightRoadSide.Asset;
    public SceneObject? RightSide => _rightSide.Asset;
    public SceneObject? RightExtra => _rightExtra.Asset;

    public DeformPartLocationModel GetSubBlock(int index)
    {
        (DeformPart part, DeformLocation location) = SlotOf(index);
        return new DeformPartLocationModel(part, location, GetSceneObject(index).Asset);
    }

    /// <summary>
    /// Returns the stored reference itself, so a change to it changes this block's template.
    /// </summary>
    public AssetRef<SceneObject> GetSceneObject(int index) =>
        index switch
        {
            0 => _road,
            1 => _leftRoadSide,
            2 => _leftSide,
            3 => _leftExtra,
            4 => _rightRoadSide,
            5 => _rightSide,
            _ => _rightExtra,
        };

    public void SetSceneObject(int index, AssetRef? assetRef)
    {
        // The range is checked here because GetSceneObject maps an index such as 7 to the last
        // reference, which would then be overwritten. A null reference is passed on, as Clear
        // does.
        if (index >= 0 && index < Count)
            GetSceneObject(index).CopyFrom(assetRef);
    }

    public void CopyFrom(BlockModels other)
    {
        for (int i = 0; i < Count; i++)
            SetSceneObject(i, other.GetSceneObject(i));
    }

    public void Clear()
    {
        for (int i = 0; i < Count; i++)
            SetSceneObject(i, null);
    }

    public void GetAssetRefs(List<AssetRef> assetRefs)
    {
        // Adds to the list in slot order and leaves existing entries in place.
        for (int i = 0; i < Count; i++)
            assetRefs.Add(GetSceneObject(i));
    }

    /// <summary>
    /// An index of -1 or 7 becomes 6, the same fallback as in GetSceneObject, so part, side and
    /// template still belong together.
    /// </summary>
    internal static (DeformPart Part, DeformLocation Location) SlotOf(int index) => Slots[index is >= 0 and < 6 ? index : 6];
}

/*
 * Gives a fixed set of template fields access by slot number, so that callers can loop from 0 to
 * Count - 1. The part and side of a slot come from BlockModels.SlotOf, while the template comes
 * from the switch here, so both must keep the same order.
 */
namespace Zorvik.TrackNetwork;

/// <summary>
/// The seven templates for the parts of a block, in the order of <see cref="BlockModels"/>. Only used by <see cref="OlderTrack.Track"/> and in data
/// from older versions.
/// </summary>
[Storable]
public struct SubBlockModels
{
    [Authored]
    public SceneObject? road;

    [Authored]
    public SceneObject? leftRoadSide;

    [Authored]
    public SceneObject? leftSide;

    [Authored]
    public SceneObject? leftExtra;

    [Authored]
    public SceneObject? rightRoadSide;

    [Authored]
    public SceneObject? rightSide;

    [Authored]
    public SceneObject? rightExtra;

    public static int Count => BlockModels.Count;

    /// <summary>
    /// Index 4, for example, pairs the part and side that SlotOf gives for 4 with rightRoadSide.
    /// </summary>
    public readonly DeformPartLocationModel GetSubBlock(int index)
    {
        (DeformPart part, DeformLocation location) = BlockModels.SlotOf(index);
        return new DeformPartLocationModel(part, location, GetSceneObject(index));
    }

    /// <summary>
    /// The last case is the default, so 6 and any index outside 0 to 5 return rightExtra.
    /// </summary>
    public readonly SceneObject? GetSceneObject(int index) =>
        index switch
        {
            0 => road,
            1 => leftRoadSide,
            2 => leftSide,
            3 => leftExtra,
            4 => rightRoadSide,
            5 => rightSide,
            _ => rightExtra,
        };

    /// <summary>
    /// An index outside 0 to 6 changes nothing. As this is a struct, calling it on a copy leaves
    /// the source unchanged.
    /// </summary>
    public void SetSceneObject(int index, SceneObject? template)
    {
        switch (index)
        {
            case 0:
                road = template;
                break;
            case 1:
                leftRoadSide = template;
                break;
            case 2:
                leftSide = template;
                break;
            case 3:
                leftExtra = template;
                break;
            case 4:
                rightRoadSide = template;
                break;
            case 5:
                rightSide = template;
                break;
            case 6:
                rightExtra = template;
                break;
        }
    }
}

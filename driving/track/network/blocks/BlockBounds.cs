using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>The widths of a block's road and road sides. `road0` is the road at the block's start, `road1` at its end.</summary>
[Storable]
public struct BlockBounds
{
    /// <summary>The width of a road without models, in metres.</summary>
    public const float DefaultRoadSize = 10f;

    [Authored]
    public Bounds road0;

    [Authored]
    public Bounds road1;

    [Authored]
    public Bounds roadBounds;

    // The widths of the road's sides. The left one is negative.
    [Authored]
    public float leftRoadSideWidth;

    [Authored]
    public float rightRoadSideWidth;

    // Positive if the road becomes wider on this side, negative if it becomes narrower.
    [Authored]
    public int leftTransition;

    [Authored]
    public int rightTransition;

    /// <param name="time">0 at the block's start, 1 at its end.</param>
    public readonly float GetRoadLeft(float time) => Utils.Lerp(road0.Min.X, road1.Min.X, time);

    public readonly float GetRoadRight(float time) => Utils.Lerp(road0.Max.X, road1.Max.X, time);

    /// <param name="comparesNeighbours">Whether to compare the widths of adjacent blocks if the template's name doesn't describe the lanes.</param>
    public void ComputeBound(IDeformedBlock block, bool comparesNeighbours = false)
    {
        SubBlockCollection subBlocks = block.SubBlocks!;
        roadBounds = subBlocks.RoadBounds;
        leftRoadSideWidth = -subBlocks.GetLocalBounds(DeformPart.RoadSide, DeformLocation.Left).Size.X;
        rightRoadSideWidth = subBlocks.GetLocalBounds(DeformPart.RoadSide, DeformLocation.Right).Size.X;
        ComputeTransitions(block);
        if (comparesNeighbours && !ComputeTransitionsFromSubBlocks(block))
            ComputeTransitionsFromBounds(block);
        road0 = road1 = subBlocks.GetLocalBounds(DeformPart.Road, DeformLocation.LeftRight);
        ExtendTransition(leftTransition, subBlocks.GetLocalBounds(DeformPart.Road, DeformLocation.Left));
        ExtendTransition(rightTransition, subBlocks.GetLocalBounds(DeformPart.Road, DeformLocation.Right));
        if (roadBounds.Size.X < float.Epsilon)
            roadBounds = road0 = road1 = new Bounds(Vector3.Zero, new Vector3(DefaultRoadSize, 0f, 0f));
    }

    /// <summary>Sets the widths from the two vertices of a spline segment.</summary>
    public void ComputeBound(SplineVertex vertex0, SplineVertex vertex1)
    {
        road0 = Across(vertex0);
        road1 = Across(vertex1);
        leftRoadSideWidth = -vertex0.SideWidth;
        rightRoadSideWidth = vertex0.SideWidth;
        leftTransition = 0;
        rightTransition = 0;

        static Bounds Across(SplineVertex vertex) =>
            new(
                new Vector3((vertex.RightWidth - vertex.LeftWidth) * 0.5f, 0f, 0f),
                new Vector3(vertex.LeftWidth + vertex.RightWidth, 0f, 0f)
            );
    }

    public void ComputeTransitions(IDeformedBlock block)
    {
        if (!ComputeTransitionsFromSubBlocks(block))
        {
            leftTransition = 0;
            rightTransition = 0;
        }
    }

    /// <summary>
    /// Reads from the name of the road template how the number of lanes changes. For example, _12_22A_23 means from 1 to 2 lanes on the left, and
    /// from 2 to 3 on the right. If neither side changes, the middle digits apply to both. Returns false if the name has no such part.
    /// </summary>
    public bool ComputeTransitionsFromSubBlocks(IDeformedBlock block)
    {
        const int codeLength = 9;
        if (block.Model != null || block.GetSlot(0) is not { } road)
            return false;
        string name = road.Name;
        for (int i = 0; i < name.Length - codeLength; i++)
        {
            if (name[i] != '_' || !char.IsAsciiDigit(name[i + 1]))
                continue;
            leftTransition = name[i + 2] - name[i + 1];
            rightTransition = name[i + 9] - name[i + 8];
            if (leftTransition == 0 && rightTransition == 0)
                leftTransition = rightTransition = name[i + 5] - name[i + 4];
            return true;
        }
        return false;
    }

    /// <summary>Determines how the road's width changes by comparing the widths of adjacent blocks.</summary>
    public void ComputeTransitionsFromBounds(IDeformedBlock block)
    {
        const float sameWidth = 0.1f;
        float width = roadBounds.Size.X;
        leftTransition = rightTransition =
            width > WidthOf(block.Next) + sameWidth ? -1
            : width > WidthOf(block.Previous) + sameWidth ? 1
            : 0;

        float WidthOf(IDeformedBlock? neighbour) =>
            neighbour is { Deformable: true, SubBlocks: { } subBlocks } ? subBlocks.RoadBounds.Size.X : width;
    }

    private void ExtendTransition(int transition, Bounds lane)
    {
        if (transition > 0)
            road1 = SubBlock.Encapsulate(road1, lane);
        else if (transition < 0)
            road0 = SubBlock.Encapsulate(road0, lane);
    }
}

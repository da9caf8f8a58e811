namespace Zorvik.TrackNetwork;

/// <summary>How wide the road of a block is at its start and its end, as its models show it before they are bent.</summary>
public struct BlockBounds
{
    /// <summary>The width of a road without models, in metres.</summary>
    public const float DefaultRoadSize = 10f;

    public Bounds road0, road1, roadBounds;

    /// <summary>Left widths count negative.</summary>
    public float leftRoadSideWidth, rightRoadSideWidth;

    /// <summary>Above 0 the road gets wider on that side, below 0 narrower.</summary>
    public int leftTransition, rightTransition;

    /// <param name="time">0 at the block's start, 1 at its end.</param>
    public readonly float GetRoadLeft(float time) => Utils.Lerp(road0.Min.X, road1.Min.X, time);
    public readonly float GetRoadRight(float time) => Utils.Lerp(road0.Max.X, road1.Max.X, time);

    public void ComputeBound(Block block)
    {
        SubBlockCollection subBlocks = block.SubBlocks!;
        roadBounds = subBlocks.RoadBounds;
        leftRoadSideWidth = -subBlocks.GetLocalBounds(DeformPart.RoadSide, DeformLocation.Left).Size.X;
        rightRoadSideWidth = subBlocks.GetLocalBounds(DeformPart.RoadSide, DeformLocation.Right).Size.X;
        ComputeTransitions(block);
        road0 = road1 = subBlocks.GetLocalBounds(DeformPart.Road, DeformLocation.LeftRight);
        Widen(leftTransition, subBlocks.GetLocalBounds(DeformPart.Road, DeformLocation.Left));
        Widen(rightTransition, subBlocks.GetLocalBounds(DeformPart.Road, DeformLocation.Right));
        if (roadBounds.Size.X < float.Epsilon) roadBounds = road0 = road1 = new Bounds(Vector3.Zero, new Vector3(DefaultRoadSize, 0f, 0f));
    }

    public void ComputeTransitions(Block block)
    {
        if (!ComputeTransitionsFromSubBlocks(block)) leftTransition = rightTransition = 0;
    }

    /// <summary>
    /// Road templates tell in their names how the lanes change: in _12_22_X23 the digits behind the first mark are the left lanes at start
    /// and end, those behind the X the right ones. Where neither changes, the middle pair counts for both. False without such a name.
    /// </summary>
    public bool ComputeTransitionsFromSubBlocks(Block block)
    {
        const int codeLength = 9;
        if (block.Model != null || block.SubBlockModels.Road is not { } road) return false;
        string name = road.Name;
        for (int i = 0; i < name.Length - codeLength; i++)
        {
            if (name[i] != '_' || !char.IsAsciiDigit(name[i + 1])) continue;
            leftTransition = name[i + 2] - name[i + 1];
            rightTransition = name[i + 9] - name[i + 8];
            if (leftTransition == 0 && rightTransition == 0) leftTransition = rightTransition = name[i + 5] - name[i + 4];
            return true;
        }
        return false;
    }

    private void Widen(int transition, Bounds lane)
    {
        if (transition > 0) road1 = SubBlock.Encapsulate(road1, lane);
        else if (transition < 0) road0 = SubBlock.Encapsulate(road0, lane);
    }
}

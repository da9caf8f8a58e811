namespace Zorvik.TrackNetwork;

public enum RacingLineBuilderEventType
{
    StartComputing = 0,
    ComputationCompleted = 1,

    /// <summary>The task has ended without a line.</summary>
    StopComputing = 2,
    Count = 3,
}

public sealed class RacingLineBuilderEventArgs(RacingLineBuilderEventType type) : EventArgs
{
    public RacingLineBuilderEventType Type { get; } = type;
}

/// <summary>
/// Computes a racing line through items: cross-sections of the road, which are added in driving order. Don't add items or clear the builder while its
/// background task is running.
/// </summary>
public sealed partial class RacingLineBuilder
{
    private readonly List<RacingLineSection> _sections = [];
    private RacingLineSection? _lastSection;
    private bool _hasRoundabout;
    private int _itemCount;

    /// <summary>Raised when the task starts, and on the worker thread when it ends.</summary>
    public event EventHandler<RacingLineBuilderEventArgs>? EventHandler;

    /// <summary>Whether the lines form closed loops.</summary>
    public bool IsClosed { get; set; }
    public bool IsValid => _itemCount > 1;
    public int ItemCount => _itemCount;
    public int SectionCount => _sections.Count;

    /// <summary>Paths are merged if they are at most this far apart, in metres, and have similar directions.</summary>
    public float MaxDistanceOffsetForMerging
    {
        get;
        set => field = MathF.Max(0f, value);
    } = 0.1f;

    public float MinForwardDotProductForMerging
    {
        get;
        set => field = Maths.Clamp01(value);
    } = 0.9f;

    /// <summary>Clears the items and the results.</summary>
    public void Clear()
    {
        IsCompleted = false;
        _isTaskStarted = false;
        _lastSection = null;
        _sections.Clear();
        _itemCount = 0;
        _hasRoundabout = false;
        _racingLineOptimizers = null;
        _racingLine = null;
    }

    /// <summary>Adds an item to one of the road's paths. If the number of paths changes, a new section starts.</summary>
    /// <param name="blockTime">The position on the block, from 0 to 1.</param>
    public RacingLineItem AddItem(
        int blockIndex,
        float blockTime,
        int wayCount,
        bool isOnRoundabout,
        bool isInJunctionSection,
        int wayIndex,
        Vector3 leftPosition,
        float leftRoadSideWidth,
        Vector3 rightPosition,
        float rightRoadSideWidth,
        bool isReversed,
        bool roadSidesAsRoad,
        bool forbiddenRoadSides
    )
    {
        if (_lastSection?.WayCount != wayCount)
            AddSection(wayCount, isOnRoundabout);
        var item = new RacingLineItem(
            blockIndex,
            blockTime,
            isInJunctionSection,
            leftPosition,
            leftRoadSideWidth,
            rightPosition,
            rightRoadSideWidth,
            isReversed,
            roadSidesAsRoad,
            forbiddenRoadSides
        );
        item.BlockIndex = blockIndex;
        _lastSection!.AddItem(wayIndex, item);
        _itemCount++;
        return item;
    }

    public void AddSection(int wayCount, bool isOnRoundabout)
    {
        _lastSection = new RacingLineSection(wayCount, isOnRoundabout);
        _sections.Add(_lastSection);
        _hasRoundabout |= isOnRoundabout;
    }

    /// <summary>Creates a line from a road graph. The line starts at the first suitable node.</summary>
    public bool TryCreateRacingLine(RoadGraph roadGraph, float itemsPerMeter, bool roadSidesAsRoad, bool forbiddenRoadSides)
    {
        for (int i = 0; i < roadGraph.Nodes.Count; i++)
            if (TryCreateRacingLine(roadGraph, i, itemsPerMeter, roadSidesAsRoad, forbiddenRoadSides))
                return true;
        return false;
    }

    private bool TryCreateRacingLine(
        RoadGraph roadGraph,
        int firstNodeIndex,
        float itemsPerMeter,
        bool roadSidesAsRoad,
        bool forbiddenRoadSides
    )
    {
        if (
            !RoadGraphTools.TryComputeSections(roadGraph, firstNodeIndex, out List<RoadGraphSection<RoadNode, RoadArc>> sections)
            || !sections.Exists(static section => section.PathCount > 0)
        )
            return false;
        TryStopTask();
        Clear();
        foreach (RoadGraphSection<RoadNode, RoadArc> section in sections)
            AddPaths(section, itemsPerMeter, roadSidesAsRoad, forbiddenRoadSides);
        if (!TryCreateRacingLines(out List<RacingLine> lines))
            return false;
        RacingLine line = MergeRacingLines(lines, bestIndex: 0);
        if (!line.IsValid)
            return false;
        _racingLine = line;
        return true;
    }

    private void AddPaths(RoadGraphSection<RoadNode, RoadArc> section, float itemsPerMeter, bool roadSidesAsRoad, bool forbiddenRoadSides)
    {
        int wayCount = section.PathCount;
        int count = (int)MathF.Ceiling(section.LinearPaths.Sum(static path => path.Length) / wayCount * itemsPerMeter);
        for (int way = 0; way < wayCount; way++)
        {
            for (int i = 0; i < count; i++)
            {
                float time = i / (float)count;
                section.GetWidthData(
                    way,
                    time,
                    out Vector3 position,
                    out Vector3 left,
                    out float leftSide,
                    out Vector3 right,
                    out float rightSide
                );
                RacingLineItem item = AddItem(
                    blockIndex: 0,
                    time,
                    wayCount,
                    isOnRoundabout: false,
                    isInJunctionSection: time <= 0.5f && wayCount > 1,
                    way,
                    left,
                    leftSide,
                    right,
                    rightSide,
                    isReversed: false,
                    roadSidesAsRoad,
                    forbiddenRoadSides
                );
                item.SetPosition(position);
            }
        }
    }
}

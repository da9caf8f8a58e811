namespace Zorvik.TrackNetwork;

public enum RacingLineBuilderEventType
{
    StartComputing = 0,
    ComputationCompleted = 1,

    /// <summary>The work ended without a line.</summary>
    StopComputing = 2,
    Count = 3,
}

public sealed class RacingLineBuilderEventArgs(RacingLineBuilderEventType type) : EventArgs
{
    public RacingLineBuilderEventType Type { get; } = type;
}

/// <summary>
/// Makes one racing line of items that are fed in driving order. Where the road has several ways, it first makes a line for each way
/// through, then joins them. The work is done on a worker: feed and clear only while none is under way.
/// </summary>
public sealed partial class RacingLineBuilder
{
    private readonly List<RacingLineSection> _sections = [];
    private RacingLineSection? _lastSection;
    private bool _hasRoundabout;
    private int _itemCount;

    /// <summary>The end and the failure are told on the worker.</summary>
    public event EventHandler<RacingLineBuilderEventArgs>? EventHandler;

    /// <summary>The lines are to be rings.</summary>
    public bool IsClosed { get; set; }
    public bool IsValid => _itemCount > 1;
    public int ItemCount => _itemCount;
    public int SectionCount => _sections.Count;

    /// <summary>Ways run together while they are no farther apart than this many metres, and look the same way.</summary>
    public float MaxDistanceOffsetForMerging { get; set => field = MathF.Max(0f, value); } = 0.1f;
    public float MinForwardDotProductForMerging { get; set => field = Maths.Clamp01(value); } = 0.9f;

    /// <summary>Forgets what was fed and made.</summary>
    public void Clear()
    {
        _isTaskStarted = IsCompleted = false;
        _lastSection = null;
        _sections.Clear();
        _itemCount = 0;
        _hasRoundabout = false;
        _racingLineOptimizers = null;
        _racingLine = null;
    }

    /// <summary>Adds an item to one of the ways that the road has here. Another number of ways begins a new section.</summary>
    /// <param name="blockTime">The place on the block, 0 to 1.</param>
    public RacingLineItem AddItem(int blockIndex, float blockTime, int wayCount, bool isOnRoundabout, bool isInJunctionSection,
        int wayIndex, Vector3 leftPosition, float leftRoadSideWidth, Vector3 rightPosition, float rightRoadSideWidth,
        bool isReversed, bool roadSidesAsRoad, bool forbiddenRoadSides)
    {
        if (_lastSection?.WayCount != wayCount) AddSection(wayCount, isOnRoundabout);
        var item = new RacingLineItem(blockIndex, blockTime, isInJunctionSection, leftPosition, leftRoadSideWidth, rightPosition,
            rightRoadSideWidth, isReversed, roadSidesAsRoad, forbiddenRoadSides);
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

    /// <summary>Makes a line straight from a road, beginning wherever one can be made.</summary>
    public bool TryCreateRacingLine(RoadGraph roadGraph, float itemsPerMeter, bool roadSidesAsRoad, bool forbiddenRoadSides)
    {
        for (int i = 0; i < roadGraph.Nodes.Count; i++)
            if (TryCreateRacingLine(roadGraph, i, itemsPerMeter, roadSidesAsRoad, forbiddenRoadSides)) return true;
        return false;
    }

    private bool TryCreateRacingLine(RoadGraph roadGraph, int firstNodeIndex, float itemsPerMeter, bool roadSidesAsRoad,
        bool forbiddenRoadSides)
    {
        if (!RoadGraphTools.TryComputeSections(roadGraph, firstNodeIndex, out List<RoadGraphSection<RoadNode, RoadArc>> sections)
            || !sections.Exists(static section => section.PathCount > 0)) return false;
        TryStopTask();
        Clear();
        foreach (RoadGraphSection<RoadNode, RoadArc> section in sections)
            AddPaths(section, itemsPerMeter, roadSidesAsRoad, forbiddenRoadSides);
        if (!TryCreateRacingLines(out List<RacingLine> lines)) return false;
        RacingLine line = MergeRacingLines(lines, bestIndex: 0);
        if (!line.IsValid) return false;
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
                section.GetWidthData(way, time, out Vector3 position, out Vector3 left, out float leftSide, out Vector3 right,
                    out float rightSide);
                AddItem(blockIndex: 0, time, wayCount, isOnRoundabout: false, isInJunctionSection: time <= 0.5f && wayCount > 1, way,
                    left, leftSide, right, rightSide, isReversed: false, roadSidesAsRoad, forbiddenRoadSides).SetPosition(position);
            }
        }
    }
}

using Zorvik.TrackNetwork;

/// <summary>Imports a road from an external editor, with its turns and braking points.</summary>
public sealed partial class RacingLineComponent
{
    /// <summary>Creates a road from a file. Returns false if the file doesn't contain one.</summary>
    /// <param name="createRacingLineRoadGraph">
    /// Whether the road is used to compute a racing line. Its nodes are then moved down to the ground.
    /// </param>
    /// <param name="keepOnlyMainRoute">Whether to skip pit lanes and other side roads.</param>
    public static bool TryCreateRoadGraphFromAiSplineFile(
        string filePath,
        bool createRacingLineRoadGraph,
        out RoadGraph? roadGraph,
        out List<(Vector3 Start, Vector3 End)>? turns,
        out List<Vector3>? brakingPoints,
        bool keepOnlyMainRoute
    )
    {
        roadGraph = null;
        turns = null;
        brakingPoints = null;
        if (AiSplineFile.Load(filePath) is not { } file)
            return false;
        roadGraph = file.CreateRoadGraph(createRacingLineRoadGraph, keepOnlyMainRoute, out Dictionary<int, RoadNode> gateNodes);
        turns = file.FindTurns(gateNodes, keepOnlyMainRoute);
        brakingPoints = file.FindBrakingPoints(gateNodes, keepOnlyMainRoute);
        return true;
    }

    /// <summary>Marks the items from the start of each turn to its end, for at most one lap.</summary>
    public static void AddTurns(RacingLine racingLine, List<(Vector3 Start, Vector3 End)> turns)
    {
        foreach ((Vector3 start, Vector3 end) in turns)
        {
            if (!racingLine.TryFindRealItem(start, out RacingLineItem? first))
                continue;
            var query = new RacingLineQuery(
                end,
                Vector3.Zero,
                RejectReversedItem: false,
                StayOnItemSeries: true,
                WidthLimit: false,
                ExploreAllItems: true
            );
            first.IsInTurn = true;
            for (RacingLineItem? item = first.NextItem; item is not null && item.MainOrSelf != first.MainOrSelf; item = item.NextItem)
            {
                item.IsInTurn = true;
                if (item.Contains(in query, out _))
                    break;
            }
        }
    }

    /// <summary>Marks the item at each braking point. If the item is already marked, marks the item of a parallel path instead.</summary>
    public static void AddBrakingPoints(RacingLine racingLine, List<Vector3> brakingPoints)
    {
        foreach (Vector3 brakingPoint in brakingPoints)
        {
            if (!racingLine.TryFindRealItem(brakingPoint, out RacingLineItem? item))
                continue;
            if (!item.IsBrakingPoint)
                item.IsBrakingPoint = true;
            else if (item is RacingLineItemCollection { CoItems: [var other, ..] })
                other.IsBrakingPoint = true;
        }
    }
}

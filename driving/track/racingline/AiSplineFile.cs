/*
 * Turns an XML road description into a RoadGraph, and reads corners and braking points in the same
 * coordinates. Load checks the structure and creates the instance, then CreateRoadGraph makes a
 * node for each gate it keeps and joins the nodes with arcs. FindTurns and FindBrakingPoints take
 * their positions from the gateNodes dictionary it fills, so call them afterwards and with the
 * same keepOnlyMainRoute. The instance holds only parsed elements and doesn't change them.
 */
using System.Globalization;
using System.Xml;

namespace Zorvik.TrackNetwork;

/// <summary>A road in the format of external editors. Links connect gates, which lie across the road. The x axis is inverted.</summary>
internal sealed class AiSplineFile
{
    private const string MainRouteId = "0";

    // The height above a gate where the ray to the ground starts, and the length of the ray. In metres.
    private const float RayHeight = 5f;
    /// <summary>
    /// Starting 5 m above the gate, the ray ends 15 m below it.
    /// </summary>
    private const float RayLength = 20f;

    private readonly XmlElement _root;
    private readonly XmlElement _gates;
    private readonly XmlElement _links;

    private AiSplineFile(XmlElement root, XmlElement gates, XmlElement links) => (_root, _gates, _links) = (root, gates, links);

    /// <summary>Reads a file. Returns null if it has no gates or links. External references in the file aren't followed.</summary>
    public static AiSplineFile? Load(string filePath)
    {
        var document = new XmlDocument { XmlResolver = null };
        // With DTDs prohibited, a file that contains a DOCTYPE throws an XmlException here instead
        // of giving null.
        var settings = new XmlReaderSettings { DtdProcessing = DtdProcessing.Prohibit, XmlResolver = null };
        using (var reader = XmlReader.Create(filePath, settings))
            document.Load(reader);
        XmlElement root = document.DocumentElement!;
        return document.GetElementsByTagName("gates") is { Count: 1 } gates && Find(root, "links") is { } links
            ? new AiSplineFile(root, (XmlElement)gates[0]!, links)
            : null;
    }

    /// <param name="isForRacingLine">Whether nodes are on the ground below the gates. Otherwise they are in the centre of the road.</param>
    /// <param name="gateNodes">Receives the nodes of the road by the ID of their gate.</param>
    public RoadGraph CreateRoadGraph(bool isForRacingLine, bool keepOnlyMainRoute, out Dictionary<int, RoadNode> gateNodes)
    {
        (int firstLink, int lastLink) = keepOnlyMainRoute ? FindMainRoute() : (0, int.MaxValue);
        // A gate is on the main route if a link in the ID range starts at it. For a ring with the
        // links 0→1, 1→2 and 2→0, this gives the gates 0, 1 and 2.
        HashSet<int> routeGates =
        [
            .. Children(_links)
                .Where(link => Int(link, "id") >= firstLink && Int(link, "id") <= lastLink)
                .Select(static link => Int(link, "from_gate")),
        ];
        var graph = new RoadGraph();
        gateNodes = [];
        foreach (XmlElement gate in Children(_gates))
        {
            int id = Int(gate, "id");
            if (keepOnlyMainRoute && !routeGates.Contains(id))
                continue;
            RoadNode node = CreateNode(gate, isForRacingLine);
            // If two gates share an ID, the later node takes the entry, and links then attach to
            // that one.
            gateNodes[id] = node;
            graph.AddNode(node);
        }

        var arcs = new List<RoadArc>();
        foreach (XmlElement link in Children(_links))
        {
            int from = Int(link, "from_gate");
            int to = Int(link, "to_gate");
            // Tests the gates, not the link's ID, because both ends need a node. Without the main
            // route filter, a link to an unknown gate throws in the lookup below.
            if (keepOnlyMainRoute && !(gateNodes.ContainsKey(from) && gateNodes.ContainsKey(to)))
                continue;
            var arc = new RoadArc(gateNodes[from], gateNodes[to]);
            graph.AddArc(arc);
            arcs.Add(arc);
            Vector3 way = arc.TargetNode.Position - arc.SourceNode.Position;
            // Each handle is the straight distance divided by pi, so gates 31.4 m apart get
            // handles of about 10 m.
            Vector3 handle = way.Normalized * (way.Length / MathF.PI);
            arc.SetTangentIn(handle, update: false);
            arc.SetTangentOut(-handle, update: false);
        }
        // Runs as a second pass because a node's tangents can depend on arcs that were added after
        // this one.
        foreach (RoadArc arc in arcs)
            arc.TryUpdateTangents(sourceNode: true);
        return graph;
    }

    /// <summary>Returns the start and end of each corner. Returns an empty list if the file doesn't have as many start lines as end lines.</summary>
    public List<(Vector3 Start, Vector3 End)> FindTurns(Dictionary<int, RoadNode> gateNodes, bool keepOnlyMainRoute)
    {
        int[] starts = Gates("corner_start_lines");
        int[] ends = Gates("corner_end_lines");
        if (starts.Length != ends.Length)
            return [];
        // Start and end lines are paired by their order in the file, so the first start belongs to
        // the first end.
        return
        [
            .. starts
                .Zip(ends)
                .Where(pair => !keepOnlyMainRoute || (gateNodes.ContainsKey(pair.First) && gateNodes.ContainsKey(pair.Second)))
                .Select(pair => (gateNodes[pair.First].Position, gateNodes[pair.Second].Position)),
        ];
    }

    public List<Vector3> FindBrakingPoints(Dictionary<int, RoadNode> gateNodes, bool keepOnlyMainRoute) =>
        [.. Gates("brake_lines").Where(gate => !keepOnlyMainRoute || gateNodes.ContainsKey(gate)).Select(gate => gateNodes[gate].Position)];

    private static RoadNode CreateNode(XmlElement gate, bool isForRacingLine)
    {
        var node = new RoadNode();
        // The order of waypoints matters: a track limit subtracts the road width read so far, so
        // the racing limit of that side has to come first. Lengths are negative on the left.
        // Limits of -5 and -7 give a road width of 5 and a side width of 2.
        foreach (XmlElement waypoint in Children(Find(gate, "waypoints")))
        {
            if (!waypoint.HasAttribute("type"))
                continue;
            float length = Float(waypoint.GetAttribute("length"));
            switch (waypoint.GetAttribute("type"))
            {
                case "left_racing_limit":
                    node.LeftRoadWidth = -length;
                    break;
                case "right_racing_limit":
                    node.RightRoadWidth = length;
                    break;
                case "left_track_limit":
                    node.LeftRoadSideWidth = -length - node.LeftRoadWidth;
                    break;
                case "right_track_limit":
                    node.RightRoadSideWidth = length - node.RightRoadWidth;
                    break;
            }
        }
        Vector3 position = Vector(Find(gate, "position"));
        Vector3 normal = Vector(Find(gate, "normal"));
        // The normal lies across the road and must have unit length. A Y of 0.1 gives a roll of
        // about 0.1 rad, and a Y beyond 1 gives NaN.
        node.RollAngle = MathF.Asin(normal.Y);
        // The normal points to the left. With widths of 5 on the left and 3 on the right, the
        // centre is 1 m along it.
        if (!isForRacingLine)
            position += normal * ((node.LeftRoadWidth - node.RightRoadWidth) / 2f);
        else if (Physics.RayCast(position + Vector3.Up * RayHeight, Vector3.Down, RayLength, out RayHit hit))
            position = hit.Point;
        else
            Log.Error($"No raycast hit at position : {position}");
        node.Position = position;
        return node;
    }

    private (int First, int Last) FindMainRoute()
    {
        // Without a main route, the range covers all link IDs from 0 up.
        XmlElement? route = Children(Find(_root, "routes")).LastOrDefault(static route => route.GetAttribute("id") == MainRouteId);
        return route is null ? (0, int.MaxValue) : (Int(route, "from_link"), Int(route, "to_link"));
    }

    private int[] Gates(string lines) => [.. Children(Find(_root, lines)).Select(static line => Int(line, "gate_id"))];

    /// <summary>
    /// Searches all levels below the parent and takes the first match in document order, whereas
    /// Children returns direct children only.
    /// </summary>
    private static XmlElement? Find(XmlElement parent, string name) => (XmlElement?)parent.GetElementsByTagName(name)[0];

    private static IEnumerable<XmlElement> Children(XmlElement? parent) => parent?.ChildNodes.OfType<XmlElement>() ?? [];

    /// <summary>
    /// A missing or non-numeric attribute throws a FormatException.
    /// </summary>
    private static int Int(XmlElement element, string name) => int.Parse(element.GetAttribute(name), CultureInfo.InvariantCulture);

    private static float Float(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    private static Vector3 Vector(XmlElement? element)
    {
        string[] numbers = element switch
        {
            null => throw new FormatException("A gate has no position or normal"),
            _ when !element.HasAttribute("format") => [element.GetAttribute("x"), element.GetAttribute("y"), element.GetAttribute("z")],
            _ when element.GetAttribute("format") == "float3" => element.InnerText.Trim().Split(' '),
            _ => ["0", "0", "0"],
        };
        // Negating x here mirrors positions and normals alike, so they stay consistent with each
        // other.
        return new Vector3(-Float(numbers[0]), Float(numbers[1]), Float(numbers[2]));
    }
}

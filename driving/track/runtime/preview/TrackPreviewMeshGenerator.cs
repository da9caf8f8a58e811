using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>
/// Draws a track's roads, or only the roads around a car, as a flat ribbon for maps, which can be stored and shown while the track isn't loaded.
/// </summary>
public sealed class TrackPreviewMeshGenerator : ITrackPreviewMeshGenerator
{
    public const string TracksThumbailDirectory = "TracksThumbnail";
    public const string TracksThumbailExtension = ".tth";

    /// <summary>The length in metres that counts as one block in <see cref="BlockVisibility"/>. Longer arcs get additional cross-sections.</summary>
    private const float UnitLength = 64f;

    /// <summary>The maximum number of vertices and of indices in a file, which counts them with 16-bit numbers.</summary>
    private const int MaxEntries = short.MaxValue;

    private readonly Track? _track;
    private readonly DistanceRecorder<RoadNode, RoadArc>? _distanceRecorder;
    private ArcPreviewMesh[] _arcs = [];
    private int[] _indices = [];
    private float[] _globalStepTime = [];
    private SplineLocation _nearestLocation;
    private int _indexArrayOffset;

    public TrackPreviewMeshGenerator(Track track, int blockVisibility)
    {
        _track = track;
        BlockVisibility = blockVisibility;
        _distanceRecorder = new DistanceRecorder<RoadNode, RoadArc>(track.RoadGraph) { MaxDistance = blockVisibility * UnitLength };
        _distanceRecorder.Visitor.VisitArc += VisitArc;
    }

    /// <summary>Draws the whole road with the markers of a race, without following a car.</summary>
    public TrackPreviewMeshGenerator(
        Track track,
        int blockVisibility,
        float[] markersTime,
        bool isClosed,
        bool isReversed,
        float markerSizeInMeters,
        float directionSizeInMeters
    )
        : this(markersTime, isClosed, isReversed, markerSizeInMeters, directionSizeInMeters) =>
        (_track, BlockVisibility) = (track, blockVisibility);

    /// <summary>Shows a stored ribbon with the markers of a race. The track doesn't need to be loaded.</summary>
    public TrackPreviewMeshGenerator(
        float[] markersTime,
        bool isClosed,
        bool isReversed,
        float markerSizeInMeters,
        float directionSizeInMeters
    ) => Markers = new MarkerPreviewMesh(markersTime, isClosed, isReversed, markerSizeInMeters, directionSizeInMeters);

    /// <summary>The number of visible blocks in each direction. With 0 the ribbon isn't updated.</summary>
    public int BlockVisibility { get; set; }
    public Mesh? Mesh { get; private set; }

    public MarkerPreviewMesh? Markers { get; }

    /// <summary>Returns the number of cross-sections for each arc. Long arcs get more than requested.</summary>
    public static int[] GetStepsByArcs(Track track, int stepsByArc, out int total)
    {
        int[] steps = [.. track.RoadGraph.Arcs.Select(arc => Math.Max(stepsByArc, (int)(stepsByArc * arc.Length / UnitLength)))];
        total = steps.Sum();
        return steps;
    }

    /// <inheritdoc/>
    /// <param name="stepsByBlock">At least 2, as an arc includes both of its ends.</param>
    public Mesh? GenerateMesh(int stepsByBlock, bool includeRoadSide, float fixedRoadWidth)
    {
        RoadArc[] arcs = [.. _track!.RoadGraph.Arcs];
        int[] stepsByArcs = GetStepsByArcs(_track, stepsByBlock, out int total);
        var ribbon = new PreviewRibbon(total);
        _arcs = new ArcPreviewMesh[arcs.Length];
        for (int i = 0; i < arcs.Length; i++)
        {
            _arcs[i] = new ArcPreviewMesh();
            _arcs[i].Generate(arcs[i], stepsByArcs[i], includeRoadSide, fixedRoadWidth, ribbon, arcs.Length);
        }
        Markers?.TryIntegrateMarker(ribbon.Vertices, ribbon.GlobalStepTime);
        _indices = ribbon.Indices;
        _globalStepTime = ribbon.GlobalStepTime;
        Mesh = ribbon.ToMesh("Roads");
        return Mesh;
    }

    /// <summary>Shows the roads around a position. Rebuilds the ribbon only if the nearest arc has changed.</summary>
    public void Update(Vector3 position)
    {
        if (Mesh is null || _arcs.Length == 0 || _distanceRecorder is null || _track!.Blocks.IsEmpty || BlockVisibility <= 0)
            return;
        int before = _nearestLocation.Initialized ? _nearestLocation.ArcIndex : -1;
        _nearestLocation = NearestSpline.GetNearest(_track.RoadGraph, position, _nearestLocation);
        if (_nearestLocation.ArcIndex == before)
            return;
        Array.Clear(_indices);
        _indexArrayOffset = 0;
        _distanceRecorder.Start(_nearestLocation);
        _distanceRecorder.Clear();
        Mesh.SetTriangles(_indices, updateBounds: false);
    }

    public void Clear()
    {
        _arcs = [];
        Markers?.Clear();
    }

    /// <summary>Returns the file contents for the current ribbon.</summary>
    public byte[] Serialize()
    {
        Vector3[] vertices = Mesh!.Vertices;
        int corners = _arcs.Sum(static arc => arc.IndexCount);
        if (Math.Max(vertices.Length, corners) > MaxEntries)
        {
            throw new InvalidOperationException(
                $"A track's thumbnail can have at most {MaxEntries} vertices and indices, not {vertices.Length} and {corners}"
            );
        }
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write((short)vertices.Length);
        for (int i = 0; i < vertices.Length; i++)
        {
            if (i % 2 == 0)
                writer.Write(_globalStepTime[i / 2]);
            writer.Write(vertices[i].X);
            writer.Write(vertices[i].Y);
            writer.Write(vertices[i].Z);
        }
        writer.Write((short)corners);
        writer.Write((short)_arcs.Length);
        foreach (ArcPreviewMesh arc in _arcs)
            arc.Serialize(writer);
        return stream.ToArray();
    }

    /// <summary>Reads the ribbon of a track and adds the markers. Incomplete files count as missing.</summary>
    /// <param name="scale">How far each edge moves outwards, in metres. As an exception, 1 leaves the edges unchanged.</param>
    public void TryDeserializeAsync(string name, float scale, Action<bool>? callback)
    {
        if (callback is null)
            return;
        Clear();
        TrackPlugin.Proxy.TryDeserializeStreamingAssets(TracksThumbailDirectory, name + TracksThumbailExtension, (content, isSuccess) =>
            callback(isSuccess && TryRead(content!, scale))
        );
    }

    internal bool TryRead(byte[] content, float scale)
    {
        using var reader = new BinaryReader(new MemoryStream(content));
        try
        {
            int count = reader.ReadInt16();
            int roadSize = count * 7 * sizeof(float) / 2;
            if (count < 0 || count % 2 != 0 || sizeof(short) + roadSize + sizeof(short) > content.Length)
                return false;
            var ribbon = new PreviewRibbon(count / 2, Math.Max((short)0, BitConverter.ToInt16(content, sizeof(short) + roadSize)));
            for (int i = 0; i < count / 2; i++)
            {
                float time = reader.ReadSingle();
                ribbon.AddStep(ReadPoint(), ReadPoint(), time);
            }
            reader.ReadInt16();
            var arcs = new ArcPreviewMesh[Math.Max((short)0, reader.ReadInt16())];
            for (int i = 0; i < arcs.Length; i++)
            {
                arcs[i] = new ArcPreviewMesh();
                if (!arcs[i].TryDeserialize(reader, count) || ribbon.IndexOffset + arcs[i].IndexCount > ribbon.Indices.Length)
                    return false;
                arcs[i].Append(ribbon.Indices, ref ribbon.IndexOffset);
            }
            Markers?.TryIntegrateMarker(ribbon.Vertices, ribbon.GlobalStepTime);
            ScaleWidth(scale, ribbon.Vertices);
            for (int i = 0; i < count; i++)
                ribbon.Uvs[i] = new Vector2(i % 2, i / 2 % 2);
            _arcs = arcs;
            _indices = ribbon.Indices;
            _globalStepTime = ribbon.GlobalStepTime;
            Mesh = ribbon.ToMesh("Roads");
        }
        catch (EndOfStreamException)
        {
            return false;
        }
        Markers?.CreateMarkerMesh(scale);
        Markers?.CreateDirectionMarkerMesh(scale);
        return true;

        Vector3 ReadPoint() => new(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle());
    }

    private void VisitArc(RoadArc arc, bool reversed, VisitParameters parameters) =>
        _arcs[arc.Index].Append(_indices, ref _indexArrayOffset);

    private static void ScaleWidth(float scale, Vector3[] vertices)
    {
        if (scale == 1f)
            return;
        for (int i = 0; i < vertices.Length; i += 2)
        {
            Vector3 outwards = (vertices[i] - vertices[i + 1]).Normalized * scale;
            vertices[i] += outwards;
            vertices[i + 1] = vertices[i + 1] - outwards;
        }
    }
}

/*
 * Writes a ribbon to bytes with Serialize and rebuilds it with TryRead, which TryDeserializeAsync
 * calls once the content has been loaded. Both methods must keep the same order of fields:
 * vertices in left and right pairs, each pair led by its time, then the index total, the arc count
 * and the arcs. TryRead also places the markers, widens the road and creates the meshes.
 */
using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

// Stores the ribbon (the flat mesh of a track's roads) in a small file, so that it can be shown while the track isn't loaded.
public sealed partial class TrackPreviewMeshGenerator
{
    public const string TracksThumbailDirectory = "TracksThumbnail";
    public const string TracksThumbailExtension = ".tth";

    /// <summary>The maximum number of vertices and of indices, which are counted with 16-bit numbers.</summary>
    private const int MaxEntries = short.MaxValue;

    /// <summary>
    /// One value for each pair of vertices. It is kept here because Serialize needs it and the mesh
    /// doesn't hold it.
    /// </summary>
    private float[] _globalStepTime = [];

    public TrackPreviewMeshGenerator(
        float[] markersTime,
        bool isClosed,
        bool isReversed,
        float markerSizeInMeters,
        float directionSizeInMeters
    ) => Markers = new MarkerPreviewMesh(markersTime, isClosed, isReversed, markerSizeInMeters, directionSizeInMeters);

    public MarkerPreviewMesh? Markers { get; }

    /// <summary>Returns the file contents for the current ribbon.</summary>
    public byte[] Serialize()
    {
        // Needs a mesh, so a ribbon must have been generated or read before.
        Vector3[] vertices = Mesh!.Vertices;
        int corners = _arcs.Sum(static arc => arc.IndexCount);
        // Checked before writing, as the casts to short below would silently wrap. Vertices come
        // in pairs, so 32766 is the highest count that passes in practice.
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
        // Without a callback nothing is loaded, and the current ribbon isn't cleared either.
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
            // A pair takes 7 floats, its time and two points, or 28 bytes. With 4 vertices that
            // makes 56, so the index total starts at byte 58 and the content needs at least 60.
            int roadSize = count * 7 * sizeof(float) / 2;
            if (count < 0 || count % 2 != 0 || sizeof(short) + roadSize + sizeof(short) > content.Length)
                return false;
            // The ribbon allocates its indices on creation, so their total is read ahead from
            // behind the vertices without moving the reader. A negative total counts as 0.
            var ribbon = new PreviewRibbon(count / 2, Math.Max((short)0, BitConverter.ToInt16(content, sizeof(short) + roadSize)));
            for (int i = 0; i < count / 2; i++)
            {
                float time = reader.ReadSingle();
                // Arguments are evaluated from left to right, so the left point is read first, as
                // it was written.
                ribbon.AddStep(ReadPoint(), ReadPoint(), time);
            }
            // Skips the total that was already read ahead.
            reader.ReadInt16();
            var arcs = new ArcPreviewMesh[Math.Max((short)0, reader.ReadInt16())];
            for (int i = 0; i < arcs.Length; i++)
            {
                arcs[i] = new ArcPreviewMesh();
                // Stops before an arc's triangles would run past the announced total.
                if (!arcs[i].TryDeserialize(reader, count) || ribbon.IndexOffset + arcs[i].IndexCount > ribbon.Indices.Length)
                    return false;
                arcs[i].Append(ribbon.Indices, ref ribbon.IndexOffset);
            }
            // Markers take the edges before they are widened, because their own meshes apply the
            // same scale below.
            Markers?.TryIntegrateMarker(ribbon.Vertices, ribbon.GlobalStepTime);
            ScaleWidth(scale, ribbon.Vertices);
            // U is 0 on the left and 1 on the right, and V alternates by step: vertices 0 to 3 get
            // (0,0), (1,0), (0,1) and (1,1).
            for (int i = 0; i < count; i++)
                ribbon.Uvs[i] = new Vector2(i % 2, i / 2 % 2);
            // Assigned only after all reading is done, so content that ends early leaves the
            // previous ribbon's fields as they were.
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

    private static void ScaleWidth(float scale, Vector3[] vertices)
    {
        if (scale == 1f)
            return;
        for (int i = 0; i < vertices.Length; i += 2)
        {
            // Computed once, before either edge moves. With edges at -4 and 4 and a scale of 2,
            // they move to -6 and 6, so the road grows by twice the scale.
            Vector3 outwards = (vertices[i] - vertices[i + 1]).Normalized * scale;
            vertices[i] += outwards;
            vertices[i + 1] = vertices[i + 1] - outwards;
        }
    }
}

using Zorvik.Catalogs;
using Zorvik.TrackNetwork;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>A map of a track that isn't loaded: its road, the start of the race and the direction.</summary>
public sealed class TrackRibbon : Graphic
{
    // In metres. The road's edges are moved outwards by EdgeOffset, to make the road visible on the small map.
    private const float EdgeOffset = 18f;
    private const float LineLength = 40f;
    private const float DirectionLength = 240f;

    [Authored]
    internal Color _startColor = Color.White;

    [Authored]
    internal Color _directionColor = Color.White;

    private TrackPreviewMeshGenerator? _ribbon;
    private string? _shown;

    /// <summary>Shows the map of a track, or no map if its file is missing. Keeps the previous map if an argument is null.</summary>
    public void Show(string? level, IRace? race)
    {
        if (level is null || race is null || level == _shown)
            return;
        _shown = level;
        Clear();
        float[] start = race.MarkerTimes is [var first, ..] ? [first] : [0f];
        var ribbon = new TrackPreviewMeshGenerator(start, isClosed: true, race.ReverseTrack, LineLength, DirectionLength);
        ribbon.TryDeserializeAsync(level, EdgeOffset, isRead =>
        {
            if (this == null || level != _shown || !isRead)
                return;
            _ribbon = ribbon;
            MarkVerticesDirty();
        });
        MarkVerticesDirty();
    }

    protected override void FillMesh(UiMesh mesh)
    {
        if (_ribbon is not { Mesh: { } road, Markers: { } markers })
            return;
        Bounds bounds = road.Bounds;
        Rect place = UiRect.Rect;
        float scale = MathF.Min(place.Width / bounds.Size.X, place.Height / bounds.Size.Z);
        Add(road.Vertices, road.Triangles, Color);
        AddArrow(markers.DirectionMesh!.Vertices);
        Add(markers.Mesh!.Vertices, markers.Mesh.Triangles, _startColor);

        void Add(Vector3[] vertices, int[] triangles, Color color)
        {
            int first = mesh.VertexCount;
            foreach (Vector3 at in vertices)
                mesh.AddVertex(At(at, color));
            for (int i = 0; i + 2 < triangles.Length; i += 3)
                mesh.AddTriangle(first + triangles[i], first + triangles[i + 1], first + triangles[i + 2]);
        }

        // Adds an arrowhead for the direction, in place of the generator's plain band.
        void AddArrow(Vector3[] band)
        {
            if (band.Length < 4)
                return;
            Vector3 middle = (band[0] + band[1]) * 0.5f;
            Vector3 aside = (band[0] - middle) * 2.2f;
            int first = mesh.AddVertex(At(middle + aside, _directionColor));
            mesh.AddVertex(At((band[2] + band[3]) * 0.5f, _directionColor));
            mesh.AddVertex(At(middle - aside, _directionColor));
            mesh.AddTriangle(first, first + 1, first + 2);
        }

        UiVertex At(Vector3 point, Color color)
        {
            Vector3 way = (point - bounds.Center) * scale;
            return new UiVertex(new Vector3(place.Center.X + way.X, place.Center.Y + way.Z, 0f), default, color, UiFill.Plain);
        }
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Clear();
    }

    private void Clear()
    {
        if (_ribbon is not { } ribbon)
            return;
        EngineObject.DestroyNow(ribbon.Mesh);
        ribbon.Clear();
        _ribbon = null;
    }
}

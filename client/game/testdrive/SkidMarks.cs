/*
 * Draws skid marks as strips of four-cornered pieces, each joined to the one before through the
 * SkidTrail that its wheel keeps. Draw decides whether a trail begins, waits, grows or ends, and
 * Add writes a new piece into the current mesh. All wheels share one ring of 16 meshes with 128
 * pieces each, so 2048 pieces can lie on the road before the oldest go.
 */
using Zorvik.Vehicle;

namespace Zorvik.Driving;

/// <summary>Where one wheel's mark goes on.</summary>
public sealed class SkidTrail
{
    /// <summary>
    /// The contact point where the mark was last extended; the distance from here decides when the
    /// next piece is due.
    /// </summary>
    internal Vector3 Last;
    internal Vector3 Left, Right;
    /// <summary>
    /// The slide at the last edge, or 0 where a mark has just begun, so that its first piece fades
    /// in.
    /// </summary>
    internal float Strength;
    internal bool IsOn;
}

/// <summary>Dark stripes of rubber on the road. The oldest ones make room for new ones.</summary>
public sealed class SkidMarks : Component
{
    /// <summary>In metres: the length of a piece and its height over the road.</summary>
    private const float Piece = 0.4f, Above = 0.012f;
    private const float LongestPiece = 4f, Faintest = 0.18f, Darkest = 0.75f;
    private const int PiecesPerMesh = 128, Meshes = 16;

    /// <summary>
    /// The pieces of the current mesh only; Add uploads them whole after each change.
    /// </summary>
    private readonly Vector3[] _vertices = new Vector3[PiecesPerMesh * 4], _normals = new Vector3[PiecesPerMesh * 4];
    private readonly Color32[] _colors = new Color32[PiecesPerMesh * 4];
    private readonly MeshFilter[] _meshes = new MeshFilter[Meshes];
    private SceneObject? _holder;
    private int _mesh, _piece;

    /// <summary>Goes on with a wheel's mark, or ends it when the wheel rolls again.</summary>
    /// <param name="slide">From 0 to 1.</param>
    public void Draw(SkidTrail trail, Wheel wheel, float slide)
    {
        // Without a holder there was no material to draw with, so no trail ever begins.
        if (slide < Faintest || _holder == null)
        {
            trail.IsOn = false;
            return;
        }
        Vector3 up = wheel.Ground.Normal, contact = wheel.Ground.ClosestPoint(wheel.Position) + up * Above;
        Vector3 way = contact - trail.Last;
        // Too short for a piece yet: the trail stays as it is, and the distance adds up over the
        // next frames.
        if (trail.IsOn && way.SquareLength < Piece * Piece) return;
        // A wheel that moved 4 m or more in one step was put elsewhere, for instance back on the
        // grid; the mark begins anew instead of stretching across the gap.
        bool goesOn = trail.IsOn && way.SquareLength < LongestPiece * LongestPiece;
        // Half the mark's width: 0.42 to either side makes it 84% as wide as the wheel. A new mark
        // has no direction yet and takes the wheel's.
        Vector3 aside = Vector3.Cross(up, goesOn ? way.Normalized : wheel.Longitudinal) * (wheel.Width * 0.42f);
        Vector3 left = contact - aside, right = contact + aside;
        if (goesOn) Add(trail.Left, left, right, trail.Right, up, trail.Strength, slide);
        (trail.Last, trail.Left, trail.Right, trail.Strength, trail.IsOn) = (contact, left, right, goesOn ? slide : 0f, true);
    }

    protected override void OnFirstFrame()
    {
        if (RaceFxManager.GetSkidmarksRenderer()?.Material is not { } look) return;
        _holder = new SceneObject("Skid marks");
        // Beside the car and not under it, or the marks would travel along. That is why OnDestroy
        // has to remove the holder itself.
        _holder.Transform.SetParent(Transform.Parent, keepWorldPlace: false);
        int[] triangles = new int[PiecesPerMesh * 6];
        // Two triangles for each piece: piece 1 has the corners 4 to 7 and uses 4, 5, 6 and 4, 6,
        // 7. These indices stay fixed; only the corners change later.
        for (int i = 0; i < PiecesPerMesh; i++)
            new[] { i * 4, i * 4 + 1, i * 4 + 2, i * 4, i * 4 + 2, i * 4 + 3 }.CopyTo(triangles, i * 6);
        for (int i = 0; i < Meshes; i++)
        {
            var mesh = new Mesh("Skid marks") { Vertices = _vertices, Normals = _normals, Colors32 = _colors };
            mesh.MarkDynamic();
            mesh.SetTriangles(triangles);
            var part = new SceneObject("Marks", typeof(MeshFilter), typeof(MeshRenderer));
            part.Transform.SetParent(_holder.Transform, keepWorldPlace: false);
            _meshes[i] = part.GetComponent<MeshFilter>()!;
            _meshes[i].SharedMesh = mesh;
            part.GetComponent<MeshRenderer>()!.SharedMaterial = look;
        }
    }

    protected override void OnDestroy()
    {
        if (_holder != null) Destroy(_holder);
    }

    private void Add(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector3 up, float from, float to)
    {
        // The current mesh is full. The next one in the ring is written from its start, and the
        // 128 pieces it held vanish together.
        if (_piece == PiecesPerMesh)
        {
            (_piece, _mesh) = (0, (_mesh + 1) % Meshes);
            Array.Clear(_vertices);
        }
        int first = _piece++ * 4;
        (_vertices[first], _vertices[first + 1], _vertices[first + 2], _vertices[first + 3]) = (a, b, c, d);
        // Both edges get their own opacity, so the strip blends along its length: a slide of 0.4
        // gives 0.4 * 0.75 = 0.3.
        Color32 start = Color.FromHex(0x101114, from * Darkest), end = Color.FromHex(0x101114, to * Darkest);
        (_colors[first], _colors[first + 1], _colors[first + 2], _colors[first + 3]) = (start, end, end, start);
        _normals.AsSpan(first, 4).Fill(up);
        // What isn't used yet lies in one point.
        _vertices.AsSpan(first + 4).Fill(c);
        Mesh mesh = _meshes[_mesh].SharedMesh!;
        mesh.SetVertices(_vertices);
        mesh.SetNormals(_normals);
        mesh.SetColors(_colors);
        // The unused corners lie on the newest piece, so the bounds enclose just what is drawn.
        mesh.RecalculateBounds();
    }
}

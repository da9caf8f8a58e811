/*
 * Turns an array of curves into one ribbon mesh and marks sections of it through vertex colours
 * alone, so highlighting never rebuilds the geometry. The constructor and the BezierCurves setter
 * call BuildMesh, which also stores the plain colours and the vertices of each curve. SplitBeziers
 * and MergeBeziers start from those plain colours, and DrawBezier only records a draw call. After
 * Clear, nothing is drawn or highlighted until curves are assigned again.
 */
using Zorvik.Common;

namespace Zorvik.Rendering;

/// <summary>Draws roads seen from above as flat ribbons. Sections of them can be highlighted.</summary>
public sealed class BezierGraph : IDeletable
{
    /// <summary>The number of straight segments per curve.</summary>
    public const int BezierSteps = 10;

    /// <summary>Half of the road's width, in metres.</summary>
    public const float RoadWidth = 10f;

    private const int VerticesPerStep = 4;
    private const int ShaderPass = 1;

    private Bezier[] _bezierCurves;
    private Mesh? _mesh;
    private int[]? _indices;
    /// <summary>
    /// The colours without highlights, one per vertex in mesh order. SplitBeziers and MergeBeziers
    /// copy them and leave this list unchanged.
    /// </summary>
    private List<Color> _ratios = [];
    private bool _splitted;
    /// <summary>
    /// Maps a curve's position in the array to its slice of the triangle indices. Shared corners
    /// repeat: a curve has 60 entries for 40 vertices.
    /// </summary>
    private readonly Dictionary<int, int[]> _bezierVertexIndices = [];

    public BezierGraph(Bezier[] curves)
    {
        _bezierCurves = curves;
        BuildMesh();
    }

    /// <summary>A section of a curve. Ratios are 0 at the curve's start and 1 at its end.</summary>
    /// <param name="Splitted">False for the whole curve.</param>
    public readonly record struct BezierSubCurve(int BezierIndex, float StartRatio, float EndRatio, bool Splitted);

    /// <summary>
    /// Only assigning an array rebuilds the mesh; changing an element in place doesn't.
    /// </summary>
    public Bezier[] BezierCurves
    {
        get => _bezierCurves;
        set
        {
            _bezierCurves = value;
            BuildMesh();
        }
    }

    public Mesh? Mesh
    {
        get => _mesh.Alive;
        // Replaces the reference only: the former mesh isn't destroyed, and the stored colours and
        // indices still describe the last one built.
        set => _mesh = value;
    }

    public bool IsGraphSplitted() => Mesh is not null && _splitted;

    public void DrawBezier(CommandList commandBuffer, Material material)
    {
        // The identity matrix means that the curves' positions are used as world positions.
        if (Mesh is { } mesh)
            commandBuffer.DrawMesh(mesh, Matrix4x4.Identity, material, 0, ShaderPass);
    }

    /// <summary>Highlights only the given sections of curves.</summary>
    public void SplitBeziers(params ReadOnlySpan<BezierSubCurve> curves)
    {
        if (Mesh is null || _indices is null)
        {
            Logger.LogError(nameof(BezierGraph), "Cannot split a mesh that is not created yet...");
            return;
        }
        // Starting from the plain colours makes each call replace the previous highlights instead
        // of adding to them.
        Color[] colors = [.. _ratios];
        foreach (BezierSubCurve curve in curves)
        {
            if (!_bezierVertexIndices.TryGetValue(curve.BezierIndex, out int[]? vertices))
                continue;
            // The shader highlights the curve up to `bound`, or from there to its end if `isToEnd` is 1.
            (float bound, float isToEnd) =
                !curve.Splitted ? (1f, 0f)
                : curve.StartRatio == 0f ? (curve.EndRatio, 0f)
                : (curve.StartRatio, 1f);
            // Red keeps the vertex's ratio along the curve and green switches the highlight on. A
            // section from 0 to 0.4 gives blue 0.4 and alpha 0; one from 0.4 to 1 gives blue 0.4
            // and alpha 1. Repeated vertices are harmless because red is preserved.
            foreach (int vertex in vertices)
                colors[vertex] = new Color(colors[vertex].R, 1f, bound, isToEnd);
        }
        _mesh!.Colors = colors;
        _splitted = true;
    }

    public void MergeBeziers()
    {
        if (Mesh is null || _indices is null)
        {
            Logger.LogError(nameof(BezierGraph), "Cannot merge a mesh that is not created yet...");
            return;
        }
        _mesh!.Colors = [.. _ratios];
        _splitted = false;
    }

    /// <summary>
    /// Keeps the curves themselves, so assigning BezierCurves afterwards creates a new mesh.
    /// </summary>
    public void Clear()
    {
        EngineObject.DestroyNow(_mesh);
        _mesh = null;
        _indices = null;
        _ratios = [];
        _splitted = false;
        _bezierVertexIndices.Clear();
    }

    public void Delete() => Clear();

    private void BuildMesh()
    {
        _mesh = Mesh ?? new Mesh { Name = nameof(BezierGraph) };
        _mesh.Clear();
        _bezierVertexIndices.Clear();
        // Steps don't share vertices, so two curves give 20 steps, 80 vertices and 120 indices.
        int count = _bezierCurves.Length * BezierSteps;
        var vertices = new Vector3[count * VerticesPerStep];
        var uv = new Vector2[count * VerticesPerStep];
        var ratios = new Color[count * VerticesPerStep];
        var indices = new int[count * 6];
        for (int curve = 0, v = 0, t = 0; curve < _bezierCurves.Length; curve++)
        {
            Bezier bezier = _bezierCurves[curve];
            int first = t;
            (Vector3 point, Vector3 side, float ratio) = Measure(bezier, 0f);
            for (int i = 1; i <= BezierSteps; i++, v += VerticesPerStep)
            {
                (Vector3 nextPoint, Vector3 nextSide, float nextRatio) = Measure(bezier, i / (float)BezierSteps);
                vertices[v] = point - side;
                vertices[v + 1] = point + side;
                vertices[v + 2] = nextPoint - nextSide;
                vertices[v + 3] = nextPoint + nextSide;
                // The other two vertices keep the default 0, so U runs from 0 to 1 across the
                // road.
                uv[v + 1] = uv[v + 3] = new Vector2(1f, 0f);
                ratios[v] = ratios[v + 1] = new Color(ratio, 0f, 1f, 0f);
                ratios[v + 2] = ratios[v + 3] = new Color(nextRatio, 0f, 1f, 0f);
                ReadOnlySpan<int> triangleCorners = [0, 1, 2, 1, 3, 2];
                foreach (int corner in triangleCorners)
                    indices[t++] = v + corner;
                // The end of this step becomes the start of the next, which joins the quads
                // without gaps and measures each point once.
                point = nextPoint;
                side = nextSide;
                ratio = nextRatio;
            }
            _bezierVertexIndices.Add(curve, indices[first..t]);
        }
        _mesh.Vertices = vertices;
        _mesh.Uv = uv;
        _mesh.Colors = ratios;
        _mesh.Triangles = indices;
        _mesh.RecalculateBounds();
        _indices = indices;
        _ratios = [.. ratios];
        _splitted = false;
    }

    /// <summary>
    /// The cross product with the up vector keeps the side horizontal, so the ribbon doesn't bank;
    /// its length reaches from the centre line to one edge.
    /// </summary>
    private static (Vector3 Point, Vector3 Side, float Ratio) Measure(in Bezier bezier, float ratio) =>
        (bezier.GetPosition(ratio), Vector3.Cross(bezier.GetTangent(ratio), Vector3.Up).Normalized * RoadWidth, ratio);
}

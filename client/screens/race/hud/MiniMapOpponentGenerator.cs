using Zorvik.Racing.Rendering;

namespace Zorvik.UI.RaceHUD;

/// <summary>Creates a flat square for each opponent. All squares are in one mesh, which is updated every frame.</summary>
public sealed class MiniMapOpponentGenerator
{
    private const int Corners = 4;

    private static readonly Vector3[] _corners = [new(-0.5f, 0f, -0.5f), new(-0.5f, 0f, 0.5f), new(0.5f, 0f, 0.5f), new(0.5f, 0f, -0.5f)];
    private static readonly Vector2[] _uvs = [new(0f, 0f), new(0f, 1f), new(1f, 1f), new(1f, 0f)];

    private readonly Transform[] _cars;
    private readonly float _scale;
    private readonly Vector3[] _vertices;
    private readonly Color[] _colors;

    /// <param name="cars">The cars of the opponents. Cars that join later aren't shown.</param>
    /// <param name="scale">Side length of each square, in metres.</param>
    public MiniMapOpponentGenerator(Transform[] cars, float scale)
    {
        _cars = cars;
        _scale = scale;
        _vertices = new Vector3[cars.Length * Corners];
        _colors = new Color[cars.Length * Corners];
        Mesh = MakeSquares(cars.Length, scale);
    }

    public Mesh Mesh { get; }

    public static Mesh MakeSquares(int count, float scale)
    {
        var mesh = new Mesh("Marks");
        mesh.MarkDynamic();
        mesh.SetVertices([.. Enumerable.Range(0, count * Corners).Select(i => _corners[i % Corners] * scale)]);
        mesh.SetUv(0, (ReadOnlySpan<Vector2>)[.. Enumerable.Range(0, count * Corners).Select(static i => _uvs[i % Corners])]);
        mesh.SetTriangles([.. Enumerable.Range(0, count).SelectMany(static i => MakeTriangles(i * Corners))]);
        mesh.RecalculateNormals();
        mesh.RecalculateBounds();
        return mesh;

        static int[] MakeTriangles(int first) => [first, first + 1, first + 2, first + 2, first + 3, first];
    }

    public void Update()
    {
        GhostRenderManager? ghosts = GhostRenderManager.TryGetInstance;
        for (int i = 0; i < _vertices.Length; i++)
        {
            Transform car = _cars[i / Corners];
            _vertices[i] = car.Position + _corners[i % Corners] * _scale;
            // Ghosts are as transparent as on the track.
            if (i % Corners == 0)
                _colors[i] = Color.White * (ghosts?.IsGamePlayDrivenGhost(car) == true ? ghosts.GetGhostitude(car) : 1f);
            else
                _colors[i] = _colors[i - 1];
        }
        Bounds bounds = Mesh.Bounds;
        Mesh.SetVertices(_vertices);
        Mesh.SetColors(_colors);
        Mesh.Bounds = bounds;
    }
}

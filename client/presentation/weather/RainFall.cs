using Zorvik.Graphics;

namespace Zorvik.Racing.Rendering;

/// <summary>Draws rain around every camera. The streaks show how the drops move relative to the camera.</summary>
public sealed class RainFall : ICameraListener
{
    /// <summary>A camera that is faster than this, in metres per second, has been repositioned.</summary>
    private const float MaxCameraSpeed = 150f;

    private const int Corners = 4;

    private static readonly PropertyId _fallProperty = "_RainFall";
    private static readonly PropertyId _relativeVelocityProperty = "_RainWay";
    private static readonly PropertyId _levelProperty = "_RainFallLevel";

    [Authored]
    internal int _drops = 4000;

    /// <summary>The velocity of the rain, in metres per second.</summary>
    [Authored]
    internal Vector3 _fall = new(0.9f, -9f, 0.5f);

    /// <summary>The visibility of the rain, from 0 to 1.</summary>
    [Authored]
    internal float _level = 1f;

    private readonly List<RainCamera> _rainCameras = [];
    private Mesh? _mesh;

    private sealed record RainCamera(Camera Camera)
    {
        public Vector3 Position { get; set; } = Camera.Transform.Position;
        public Vector3 Velocity { get; set; }
        public float Time { get; set; }
    }

    public override GraphicParadigm GetParadigm() => GraphicParadigm.All;

    public override void BeforeRenderCamera(Camera camera)
    {
        RainCamera eye = Find(camera);
        float passed = Clock.GameTime - eye.Time;
        if (passed > 0f)
        {
            Vector3 position = camera.Transform.Position;
            Vector3 velocity = (position - eye.Position) / passed;
            eye.Position = position;
            eye.Time = Clock.GameTime;
            eye.Velocity = velocity.SquareLength < MaxCameraSpeed * MaxCameraSpeed ? velocity : default;
        }
        Shader.Globals.SetVector(_fallProperty, _fall);
        Shader.Globals.SetVector(_relativeVelocityProperty, _fall - eye.Velocity);
        Shader.Globals.SetFloat(_levelProperty, _level);
    }

    protected override void OnWake()
    {
        _mesh = CreateDrops(_drops);
        SceneObject.AddComponent<MeshFilter>().SharedMesh = _mesh;
        SceneObject.AddComponent<MeshRenderer>().SharedMaterial = new Material(Shader.Find(GameShaders.RainFall)!) { Name = "Rain" };
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        _rainCameras.Clear();
    }

    protected override void OnDestroy()
    {
        if (_mesh != null)
            Destroy(_mesh);
    }

    private RainCamera Find(Camera camera)
    {
        foreach (RainCamera eye in _rainCameras)
            if (ReferenceEquals(eye.Camera, camera))
                return eye;
        _rainCameras.RemoveAll(static eye => eye.Camera == null);
        _rainCameras.Add(new RainCamera(camera));
        return _rainCameras[^1];
    }

    /// <summary>Creates the drops in a box. The shader places the box around the camera.</summary>
    private static Mesh CreateDrops(int count)
    {
        var places = new Vector3[count * Corners];
        var corners = new Vector2[count * Corners];
        var triangles = new int[count * 6];
        // Steps of these fractions never repeat a position and fill the box evenly.
        var step = new Vector3(0.8191725f, 0.6710436f, 0.5497005f);
        for (int drop = 0; drop < count; drop++)
        {
            var place = new Vector3(step.X * drop % 1f, step.Y * drop % 1f, step.Z * drop % 1f);
            int first = drop * Corners;
            for (int corner = 0; corner < Corners; corner++)
            {
                places[first + corner] = place;
                corners[first + corner] = new Vector2(corner % 2, corner / 2);
            }
            ((ReadOnlySpan<int>)[first, first + 1, first + 2, first + 2, first + 1, first + 3]).CopyTo(triangles.AsSpan(drop * 6));
        }
        // The bounds are huge, because the drops are always around the camera.
        return new Mesh("Rain")
        {
            Vertices = places,
            Uv = corners,
            Triangles = triangles,
            Bounds = new Bounds(default, Vector3.One * 1e6f),
        };
    }
}

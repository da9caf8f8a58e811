namespace Engine;

/// <summary>Draws immediately, inside or outside a camera's rendering. Command lists use the same methods.</summary>
public static class Drawing
{
    internal static readonly PropertyId MainTexture = "_MainTex";

    private static readonly PropertyId _view = "_View";
    private static readonly PropertyId _projection = "_Projection";
    private static readonly PropertyId _viewProjection = "_ViewProjection";
    private static readonly PropertyId _cameraPosition = "_CameraPosition";
    private static readonly PropertyId _targetSize = "_TargetSize";
    private static readonly PropertyBlock _copyBlock = new();

    private static Mesh? _quad;
    private static Mesh? _stream;

    /// <summary>The state that a camera changes and must restore.</summary>
    internal record struct State(DrawTarget Target, int X, int Y, int Width, int Height, Matrix4x4 View, Matrix4x4 Projection);

    private static State _state;

    /// <summary>Whether back faces are drawn instead of front faces, for mirrors.</summary>
    public static bool InvertCulling { get; set; }

    internal static DrawTarget Target => _state.Target;

    /// <summary>A square from 0 to 1 in x and y, with texture coordinates.</summary>
    public static Mesh Quad => _quad ??= MakeQuad();

    public static void SetTarget(RenderTexture? target, int face = 0)
    {
        DrawTarget drawTarget = DrawTarget.Of(target.Alive, face);
        SetTarget(drawTarget, 0, 0, drawTarget.Width, drawTarget.Height);
    }

    /// <summary>Sets colour and depth targets from different textures. If both are empty, the screen is the target.</summary>
    public static void SetTarget(RenderBuffer color, RenderBuffer depth)
    {
        var target = new DrawTarget(color.Texture, depth.Texture);
        SetTarget(target, 0, 0, target.Width, target.Height);
    }

    public static void Clear(bool color, bool depth, Color value = default, float depthValue = 1f) =>
        GraphicsDevice.Current.Clear(color, depth, value, depthValue);

    /// <summary>Sets the matrices for the following draws. The view looks along -z.</summary>
    public static void SetViewProjection(in Matrix4x4 view, in Matrix4x4 projection)
    {
        _state.View = view;
        _state.Projection = projection;
        PropertyBlock globals = Shader.Globals;
        globals.SetMatrix(_view, view);
        globals.SetMatrix(_projection, projection);
        globals.SetMatrix(_viewProjection, projection * view);
        globals.SetVector(_cameraPosition, view.Inverse.Position);
    }

    public static void DrawMesh(
        Mesh mesh,
        in Matrix4x4 world,
        Material material,
        int subMesh = 0,
        int pass = 0,
        PropertyBlock? block = null
    )
    {
        if (mesh == null || material == null)
            return;
        GraphicsDevice.Current.Draw(
            new DrawCall
            {
                Mesh = mesh,
                Material = material,
                Shader = material.Shader,
                Block = block,
                World = world,
                SubMesh = subMesh,
                Pass = pass,
            }
        );
    }

    /// <summary>Fills a target by drawing a texture over it.</summary>
    /// <param name="target">Null for the screen.</param>
    /// <param name="material">Null for an unchanged copy.</param>
    /// <param name="pass">Pass of the material; -1 for all passes.</param>
    public static void Copy(Texture? source, RenderTexture? target, Material? material = null, int pass = 0)
    {
        State before = _state;
        SetTarget(target);
        DrawFull(source, material, pass);
        Restore(before);
    }

    /// <summary>Draws a texture over the current drawing area, which may be only a part of the target.</summary>
    internal static void DrawFull(Texture? source, Material? material, int pass)
    {
        Matrix4x4 view = _state.View;
        Matrix4x4 projection = _state.Projection;
        SetViewProjection(Matrix4x4.Identity, Matrix4x4.Orthographic(0f, 1f, 0f, 1f, -1f, 100f));
        if (material == null)
            material = BuiltInShaders.CopyMaterial;
        _copyBlock.Clear();
        if (source != null)
            _copyBlock.SetTexture(MainTexture, source);
        for (int i = Math.Max(0, pass); i < (pass < 0 ? material.PassCount : pass + 1); i++)
            DrawMesh(Quad, Matrix4x4.Identity, material, 0, i, _copyBlock);
        SetViewProjection(view, projection);
    }

    /// <summary>Draws quads with one pass of a material. Each quad has four vertices.</summary>
    public static void DrawQuads(
        ReadOnlySpan<Vector3> vertices,
        ReadOnlySpan<Vector2> uv,
        ReadOnlySpan<Color> colors,
        in Matrix4x4 world,
        Material material,
        int pass = 0
    )
    {
        _stream ??= new Mesh("Quads");
        _stream.MarkDynamic();
        _stream.Clear();
        _stream.SetVertices(vertices);
        _stream.SetUv(0, uv);
        _stream.SetColors(colors);
        Span<int> indices = vertices.Length <= 256 ? stackalloc int[vertices.Length] : new int[vertices.Length];
        for (int i = 0; i < indices.Length; i++)
            indices[i] = i;
        _stream.SetIndices(indices, MeshTopology.Quads, 0, updateBounds: false);
        DrawMesh(_stream, world, material, 0, pass);
    }

    internal static State Save() => _state;

    internal static void Restore(in State state)
    {
        SetTarget(state.Target, state.X, state.Y, state.Width, state.Height);
        SetViewProjection(state.View, state.Projection);
    }

    internal static void SetTarget(in DrawTarget target, int x, int y, int width, int height)
    {
        _state.Target = target;
        _state.X = x;
        _state.Y = y;
        _state.Width = width;
        _state.Height = height;
        GraphicsDevice.Current.SetTarget(target, x, y, width, height);
        Shader.Globals.SetVector(_targetSize, new Vector4(width, height, 1f / Math.Max(1, width), 1f / Math.Max(1, height)));
    }

    internal static void Reset()
    {
        _state = new State { View = Matrix4x4.Identity, Projection = Matrix4x4.Identity };
        InvertCulling = false;
    }

    private static Mesh MakeQuad()
    {
        var quad = new Mesh("Quad") { Vertices = [default, Vector3.Right, new Vector3(1f, 1f, 0f), Vector3.Up] };
        quad.Uv = [default, Vector2.Right, Vector2.One, Vector2.Up];
        quad.Triangles = [0, 2, 1, 0, 3, 2];
        return quad;
    }
}

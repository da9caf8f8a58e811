namespace Zorvik.Assets;

/// <summary>Renders images of the game's 3D objects while content is built.</summary>
public sealed class MeshRasterizer
{
    /// <summary>Each pixel is the mean of this many rows and columns.</summary>
    private const int Supersampling = 2;

    /// <summary>The number of rows that are rendered together, in parallel with other bands.</summary>
    private const int BandHeight = 36;

    // In metres.
    private const float Near = 0.05f;
    private const float MaxDistance = 5000f;

    /// <param name="Rows">The rows that it may cover, in supersampled pixels.</param>
    private sealed record Shape(
        Vector3[] Vertices,
        Vector3[]? Shadows,
        Vector3[] Normals,
        Vector2[] Places,
        Color32[] Colors,
        Part[] Parts,
        float Gloss,
        (float Low, float High) Rows
    );

    private sealed record Part(int[] Corners, Paint Paint);

    /// <summary>A colour, or a texture with a tint.</summary>
    /// <param name="IsSolid">Whether the mesh's alpha isn't its opacity.</param>
    private sealed record Paint(Color Color, Color32[]? Pixels = null, int Width = 0, int Height = 0, bool IsSolid = false)
    {
        public static readonly Paint Plain = new(Color.White);

        /// <summary>
        /// For the ground of circuits and the objects on it. They store shade in their alpha. Their textures only add grain, whose repetition would be
        /// visible from the air.
        /// </summary>
        private static readonly Paint _ground = new(Color.White, IsSolid: true);

        public static Paint Of(Material material)
        {
            if (material.Shader.HasProperty(Lightmaps.TextureName))
                return _ground;
            if (material.MainTexture is { } texture)
                return new Paint(material.Color, texture.GetPixels32(), texture.Width, texture.Height);
            return new Paint(material.Color);
        }

        public Color At(float u, float v)
        {
            if (Pixels is null)
                return Color;
            int x = (int)(Maths.Repeat(u, 1f) * Width);
            int y = (int)(Maths.Repeat(v, 1f) * Height);
            return Color * Pixels[Math.Min(y, Height - 1) * Width + Math.Min(x, Width - 1)];
        }
    }

    private readonly record struct Corner(Vector3 Place, Vector3 Normal, Vector2 OnPaint, Color Tint);

    private readonly int _width;
    private readonly int _height;
    private readonly Matrix4x4 _camera;
    private readonly Matrix4x4 _view;
    private readonly Vector3 _cameraPosition;
    private readonly float _scale;
    private readonly List<Shape> _shapes = [];
    private readonly Dictionary<Material, Paint> _paints = [];
    private Func<Vector3, Color> _sky = static _ => Color.White;
    private Func<Vector3, Color> _ground = static _ => Color.White;
    private Color _haze;
    private float _hazeHalfDistance = float.MaxValue;
    private bool _isCutOut;
    private bool _isLit = true;

    /// <summary>The direction towards the sun.</summary>
    public Vector3 Sun { get; init; } = new Vector3(-0.45f, 0.75f, 0.5f).Normalized;

    /// <param name="fieldOfView">Vertical, in degrees.</param>
    /// <param name="lean">The camera's roll, in degrees.</param>
    public MeshRasterizer(int width, int height, Vector3 from, Vector3 to, float fieldOfView, float lean = 0f)
    {
        _width = width;
        _height = height;
        _cameraPosition = from;
        _camera = Matrix4x4.Compose(from, Quaternion.LookRotation(to - from) * Quaternion.Euler(0f, 0f, lean), Vector3.One);
        _view = _camera.Inverse;
        _scale = height * Supersampling / 2f / MathF.Tan(fieldOfView / 2f * Maths.ToRadians);
    }

    /// <summary>Blends distant objects into this colour: by half after this many metres.</summary>
    public MeshRasterizer Haze(Color color, float halfAfter)
    {
        _haze = color;
        _hazeHalfDistance = halfAfter;
        return this;
    }

    /// <summary>Sets the background: the sky's colour for each view direction, and the colour of the ground at height 0 for each position.</summary>
    public MeshRasterizer Behind(Func<Vector3, Color> sky, Func<Vector3, Color> ground)
    {
        _sky = sky;
        _ground = ground;
        return this;
    }

    /// <summary>Renders only the objects, on a transparent background.</summary>
    /// <param name="isLit">If false, objects have their own colours without lighting.</param>
    public MeshRasterizer CutOut(bool isLit = false)
    {
        _isCutOut = true;
        _isLit = isLit;
        return Behind(static _ => Color.Clear, static _ => Color.Clear);
    }

    /// <param name="throwsShadow">Whether it darkens the ground.</param>
    public MeshRasterizer Add(Mesh mesh, Matrix4x4 place, float gloss = 0.35f, bool throwsShadow = true) =>
        Add(mesh, [], place, gloss, throwsShadow);

    /// <summary>Adds the active objects of a template with their highest level of detail.</summary>
    /// <param name="throwsShadow">Whether it darkens the ground at height 0.</param>
    public MeshRasterizer Add(SceneObject template, Matrix4x4 place, float gloss = 0.35f, bool throwsShadow = true)
    {
        Lod[] levels = template.GetComponent<LodGroup>()?.GetLods() ?? [];
        HashSet<Renderer> hidden = [.. levels.Skip(1).SelectMany(static level => level.Renderers)];
        if (levels.Length > 0)
            hidden.ExceptWith(levels[0].Renderers);
        foreach (MeshRenderer renderer in template.GetComponentsInChildren<MeshRenderer>(includeInactive: true))
        {
            if (
                hidden.Contains(renderer)
                || !renderer.Enabled
                || !IsActive(renderer.Transform, template)
                || renderer.GetComponent<MeshFilter>()?.SharedMesh is not { } mesh
            )
                continue;
            Add(mesh, renderer.SharedMaterials, place * renderer.Transform.LocalToWorld, gloss, throwsShadow);
        }
        return this;
    }

    public Texture Finish(string name)
    {
        var pixels = new Color32[_width * _height];
        Parallel.For(0, (_height + BandHeight - 1) / BandHeight, band => new Band(this, band * BandHeight).Paint(pixels));
        var texture = new Texture(_width, _height) { Name = name };
        texture.SetPixels(pixels);
        return texture;
    }

    private MeshRasterizer Add(Mesh mesh, Material?[] materials, Matrix4x4 place, float gloss, bool throwsShadow)
    {
        Vector3[] vertices = [.. mesh.Vertices.Select(place.MultiplyPoint)];
        Vector3[]? shadows = throwsShadow ? [.. vertices.Select(point => point - Sun * (point.Y / Sun.Y))] : null;
        Vector3[] normals = [.. mesh.Normals.Select(normal => place.MultiplyVector(normal).Normalized)];
        (float, float) rows = shadows is null ? FindRows(vertices) : (float.MinValue, float.MaxValue);
        Part[] parts = Enumerable
            .Range(0, mesh.SubMeshCount)
            .Select(part => new Part(mesh.GetTriangles(part), PaintOf(part < materials.Length ? materials[part] : null)))
            .ToArray();
        _shapes.Add(new Shape(vertices, shadows, normals, mesh.Uv, mesh.Colors32, parts, gloss, rows));
        return this;
    }

    /// <summary>Returns whether an object would be visible if its template was. While content is built, nothing is active in the scene itself.</summary>
    private static bool IsActive(Transform at, SceneObject template) =>
        at == template.Transform || (at.SceneObject.ActiveSelf && IsActive(at.Parent!, template));

    private Paint PaintOf(Material? material)
    {
        if (material is null)
            return Paint.Plain;
        if (!_paints.TryGetValue(material, out Paint? paint))
        {
            paint = Paint.Of(material);
            _paints[material] = paint;
        }
        return paint;
    }

    /// <summary>Returns the rows that a shape may cover. The range is empty if the whole shape is beside the image or behind the camera.</summary>
    private (float Low, float High) FindRows(Vector3[] vertices)
    {
        Vector3 least = Vector3.One * float.MaxValue;
        Vector3 most = Vector3.One * float.MinValue;
        int behind = 0;
        foreach (Vector3 vertex in vertices)
        {
            Vector3 seen = Project(vertex);
            if (seen.Z < Near)
                behind++;
            else
            {
                least = Vector3.Min(least, seen);
                most = Vector3.Max(most, seen);
            }
        }
        if (behind > 0 && behind < vertices.Length)
            return (float.MinValue, float.MaxValue);
        return most.X < 0f || least.X > _width * Supersampling ? (float.MaxValue, float.MinValue) : (least.Y, most.Y);
    }

    private Color ApplyHaze(Color color, float distance) => Color.Lerp(_haze, color, MathF.Pow(0.5f, distance / _hazeHalfDistance));

    /// <summary>
    /// Returns a point's position in the image, in supersampled pixels from the lower left corner. Z is the distance from the camera.
    /// </summary>
    private Vector3 Project(Vector3 point)
    {
        Vector3 seen = _view.MultiplyPoint(point);
        float scale = _scale / seen.Z;
        return new Vector3(_width * Supersampling / 2f + seen.X * scale, _height * Supersampling / 2f + seen.Y * scale, seen.Z);
    }

    private Color Light(Color paint, Vector3 normal, Vector3 toEye, float gloss)
    {
        float sun = MathF.Max(0f, Vector3.Dot(normal, Sun));
        float sky = 0.5f + 0.5f * normal.Y;
        float shine = MathF.Pow(MathF.Max(0f, Vector3.Dot(normal, (Sun + toEye).Normalized)), 24f) * gloss;
        Color lit = paint * (0.22f + 0.3f * sky + 0.75f * sun) + Color.White * shine;
        return new Color(MathF.Min(1f, lit.R), MathF.Min(1f, lit.G), MathF.Min(1f, lit.B));
    }

    /// <summary>Renders a few rows of the image, independently of the other rows.</summary>
    private sealed class Band
    {
        private readonly MeshRasterizer _picture;
        private readonly int _firstRow;
        private readonly int _rows;
        private readonly int _width;
        private readonly int _bottom;
        private readonly int _height;
        private readonly Color[] _colors;
        private readonly float[] _depths;

        public Band(MeshRasterizer picture, int firstRow)
        {
            _picture = picture;
            _firstRow = firstRow;
            _rows = Math.Min(BandHeight, picture._height - firstRow);
            _width = picture._width * Supersampling;
            _bottom = firstRow * Supersampling;
            _height = _rows * Supersampling;
            _colors = new Color[_width * _height];
            _depths = new float[_width * _height];
            Array.Fill(_depths, float.MaxValue);
        }

        public void Paint(Color32[] pixels)
        {
            PaintBackground();
            foreach (Shape shape in _picture._shapes)
            {
                if (shape.Rows.High < _bottom || shape.Rows.Low > _bottom + _height)
                    continue;
                foreach (Part part in shape.Parts)
                {
                    int[] corners = part.Corners;
                    for (int i = 0; shape.Shadows is { } fallen && i < corners.Length; i += 3)
                        Fill(Shadow(fallen[corners[i]]), Shadow(fallen[corners[i + 1]]), Shadow(fallen[corners[i + 2]]), null, 0f);
                    for (int i = 0; i < corners.Length; i += 3)
                        Fill(At(shape, corners[i]), At(shape, corners[i + 1]), At(shape, corners[i + 2]), part.Paint, shape.Gloss);
                }
            }
            Span<Color32> finished = pixels.AsSpan(_firstRow * _picture._width);
            for (int row = 0; row < _rows; row++)
            {
                for (int x = 0; x < _picture._width; x++)
                    finished[row * _picture._width + x] = Mean(x * Supersampling, row * Supersampling);
            }
        }

        private void PaintBackground()
        {
            for (int y = 0; y < _height; y++)
            {
                for (int x = 0; x < _width; x++)
                {
                    float right = (x + 0.5f - _width / 2f) / _picture._scale;
                    float up = (y + _bottom + 0.5f - _picture._height * Supersampling / 2f) / _picture._scale;
                    Vector3 look = _picture._camera.MultiplyVector(new Vector3(right, up, 1f));
                    float distance = look.Y < 0f ? -_picture._cameraPosition.Y / look.Y : float.MaxValue;
                    _colors[y * _width + x] =
                        distance < MaxDistance
                            ? _picture.ApplyHaze(_picture._ground(_picture._cameraPosition + look * distance), distance)
                            : _picture._sky(look.Normalized);
                }
            }
        }

        private static Corner At(Shape shape, int vertex) =>
            new(
                shape.Vertices[vertex],
                shape.Normals[vertex],
                shape.Places.Length > 0 ? shape.Places[vertex] : default,
                shape.Colors.Length > 0 ? shape.Colors[vertex] : Color.White
            );

        private static Corner Shadow(Vector3 place) => new(place, default, default, default);

        /// <summary>Fills a triangle. Without paint, it is a shadow.</summary>
        private void Fill(in Corner a, in Corner b, in Corner c, Paint? paint, float gloss)
        {
            Vector3 toEye = (_picture._cameraPosition - a.Place).Normalized;
            if (paint is not null && Vector3.Dot(Vector3.Cross(b.Place - a.Place, c.Place - a.Place), toEye) <= 0f)
                return;
            Vector3 pa = _picture.Project(a.Place);
            Vector3 pb = _picture.Project(b.Place);
            Vector3 pc = _picture.Project(c.Place);
            float area = (pb.X - pa.X) * (pc.Y - pa.Y) - (pb.Y - pa.Y) * (pc.X - pa.X);
            if (MathF.Min(pa.Z, MathF.Min(pb.Z, pc.Z)) < Near || MathF.Abs(area) < 1e-6f)
                return;

            int low = Math.Max(0, (int)MathF.Min(pa.Y, MathF.Min(pb.Y, pc.Y)) - _bottom);
            int high = Math.Min(_height - 1, (int)MathF.Max(pa.Y, MathF.Max(pb.Y, pc.Y)) + 1 - _bottom);
            int left = Math.Max(0, (int)MathF.Min(pa.X, MathF.Min(pb.X, pc.X)));
            int right = Math.Min(_width - 1, (int)MathF.Max(pa.X, MathF.Max(pb.X, pc.X)) + 1);
            for (int y = low; y <= high; y++)
            {
                for (int x = left; x <= right; x++)
                {
                    float px = x + 0.5f;
                    float py = y + _bottom + 0.5f;
                    float wa = ((pb.X - px) * (pc.Y - py) - (pb.Y - py) * (pc.X - px)) / area / pa.Z;
                    float wb = ((pc.X - px) * (pa.Y - py) - (pc.Y - py) * (pa.X - px)) / area / pb.Z;
                    float wc = (1f - wa * pa.Z - wb * pb.Z) / pc.Z;
                    if (wa < 0f || wb < 0f || wc < 0f)
                        continue;
                    float depth = 1f / (wa + wb + wc);
                    int at = y * _width + x;
                    if (paint is null)
                        Darken(at, depth);
                    if (paint is null || depth >= _depths[at])
                        continue;
                    wa *= depth;
                    wb *= depth;
                    wc *= depth;
                    Vector2 place = a.OnPaint * wa + b.OnPaint * wb + c.OnPaint * wc;
                    Vector3 normal = (a.Normal * wa + b.Normal * wb + c.Normal * wc).Normalized;
                    Color tint = a.Tint * wa + b.Tint * wb + c.Tint * wc;
                    Color color = paint.At(place.X, place.Y) * tint;
                    if (paint.IsSolid)
                        color.A = 1f;
                    Color lit = _picture._isLit ? _picture.ApplyHaze(_picture.Light(color, normal, toEye, gloss), depth) : color;
                    // Glass and marks on the ground are blended with what is already there.
                    if (color.A < 0.99f)
                        _colors[at] = Color.Lerp(_colors[at], lit, color.A);
                    else
                    {
                        _depths[at] = depth;
                        _colors[at] = lit;
                    }
                }
            }
        }

        /// <summary>Darkens a pixel of visible ground. The depth buffer ensures that each pixel is darkened only once.</summary>
        private void Darken(int at, float depth)
        {
            if (_depths[at] <= depth + 0.02f)
                return;
            _depths[at] = depth;
            _colors[at] = Color.Lerp(_colors[at], Palette.Night, 0.55f);
        }

        private Color Mean(int left, int bottom)
        {
            Color sum = Color.Clear;
            for (int y = bottom; y < bottom + Supersampling; y++)
            {
                for (int x = left; x < left + Supersampling; x++)
                    sum += _colors[y * _width + x];
            }
            if (!_picture._isCutOut)
                return (sum * (1f / (Supersampling * Supersampling))).WithAlpha(1f);
            // Partly covered pixels have the colour of the covered part.
            return sum.A > 0f ? (sum * (1f / sum.A)).WithAlpha(sum.A / (Supersampling * Supersampling)) : Color.Clear;
        }
    }
}

namespace Zorvik.Assets;

/// <summary>
/// Photographs shapes while content is built: flat colours from their meshes, a low sun, a soft sky, and shadows on the ground. For
/// pictures of things that the game also shows in three dimensions.
/// </summary>
public sealed class MeshPicture
{
    /// <summary>Each pixel is the mean of this many rows and columns.</summary>
    private const int Fineness = 2;

    /// <summary>Rows of the finished picture that are painted side by side.</summary>
    private const int BandHeight = 36;

    // Metres.
    private const float Near = 0.05f, Farthest = 5000f;

    private static readonly Vector3 _toSun = new Vector3(-0.45f, 0.75f, 0.5f).Normalized;

    private sealed record Shape(Vector3[] Vertices, Vector3[]? Shadows, Color32[] Colors, int[][] Parts, float Gloss);

    private readonly int _width, _height;
    private readonly Matrix4x4 _camera, _view;
    private readonly Vector3 _eye;
    private readonly float _scale;
    private readonly List<Shape> _shapes = [];
    private Func<Vector3, Color> _sky = static _ => Color.White, _ground = static _ => Color.White;
    private Color _haze;
    private float _halfAfter = float.MaxValue;

    /// <param name="fieldOfView">Degrees from top to bottom.</param>
    /// <param name="lean">Degrees by which the camera is tilted.</param>
    public MeshPicture(int width, int height, Vector3 from, Vector3 to, float fieldOfView, float lean = 0f)
    {
        (_width, _height, _eye) = (width, height, from);
        _camera = Matrix4x4.Compose(from, Quaternion.LookRotation(to - from) * Quaternion.Euler(0f, 0f, lean), Vector3.One);
        _view = _camera.Inverse;
        _scale = height * Fineness / 2f / MathF.Tan(fieldOfView / 2f * Maths.ToRadians);
    }

    /// <summary>What is far away takes on this colour, half of it after so many metres.</summary>
    public MeshPicture Haze(Color color, float halfAfter)
    {
        (_haze, _halfAfter) = (color, halfAfter);
        return this;
    }

    /// <summary>Colours the sky by the direction of the look, and the ground at height 0 by its place.</summary>
    public MeshPicture Behind(Func<Vector3, Color> sky, Func<Vector3, Color> ground)
    {
        (_sky, _ground) = (sky, ground);
        return this;
    }

    /// <param name="throwsShadow">Darkens the ground.</param>
    public MeshPicture Add(Mesh mesh, Matrix4x4 place, float gloss = 0.35f, bool throwsShadow = true)
    {
        Vector3[] vertices = [.. mesh.Vertices.Select(place.MultiplyPoint)];
        Vector3[]? shadows = throwsShadow ? [.. vertices.Select(static point => point - _toSun * (point.Y / _toSun.Y))] : null;
        int[][] parts = [.. Enumerable.Range(0, mesh.SubMeshCount).Select(mesh.GetTriangles)];
        _shapes.Add(new Shape(vertices, shadows, mesh.Colors32, parts, gloss));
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

    private Color Hazy(Color color, float distance) => Color.Lerp(_haze, color, MathF.Pow(0.5f, distance / _halfAfter));

    /// <summary>In fine pixels from the picture's lower left corner, with the distance from the eye.</summary>
    private Vector3 Project(Vector3 point)
    {
        Vector3 seen = _view.MultiplyPoint(point);
        float scale = _scale / seen.Z;
        return new Vector3(_width * Fineness / 2f + seen.X * scale, _height * Fineness / 2f + seen.Y * scale, seen.Z);
    }

    private static Color Light(Color paint, Vector3 normal, Vector3 toEye, float gloss)
    {
        float sun = MathF.Max(0f, Vector3.Dot(normal, _toSun));
        float sky = 0.5f + 0.5f * normal.Y;
        float shine = MathF.Pow(MathF.Max(0f, Vector3.Dot(normal, (_toSun + toEye).Normalized)), 24f) * gloss;
        Color lit = paint * (0.22f + 0.3f * sky + 0.75f * sun) + Color.White * shine;
        return new Color(MathF.Min(1f, lit.R), MathF.Min(1f, lit.G), MathF.Min(1f, lit.B));
    }

    /// <summary>A few rows, in fine pixels.</summary>
    private sealed class Band
    {
        private readonly MeshPicture _picture;
        private readonly int _firstRow, _rows, _width, _bottom, _height;
        private readonly Color[] _colors;
        private readonly float[] _depths;

        public Band(MeshPicture picture, int firstRow)
        {
            (_picture, _firstRow, _rows) = (picture, firstRow, Math.Min(BandHeight, picture._height - firstRow));
            (_width, _bottom, _height) = (picture._width * Fineness, firstRow * Fineness, _rows * Fineness);
            (_colors, _depths) = (new Color[_width * _height], new float[_width * _height]);
            Array.Fill(_depths, float.MaxValue);
        }

        public void Paint(Color32[] pixels)
        {
            PaintBackground();
            foreach (Shape shape in _picture._shapes)
            {
                foreach (int[] corners in shape.Parts)
                {
                    for (int i = 0; shape.Shadows is { } fallen && i < corners.Length; i += 3)
                        Fill(fallen[corners[i]], fallen[corners[i + 1]], fallen[corners[i + 2]], null, 0f);
                    Vector3[] points = shape.Vertices;
                    for (int i = 0; i < corners.Length; i += 3)
                        Fill(points[corners[i]], points[corners[i + 1]], points[corners[i + 2]], shape.Colors[corners[i]], shape.Gloss);
                }
            }
            Span<Color32> finished = pixels.AsSpan(_firstRow * _picture._width);
            for (int row = 0; row < _rows; row++)
                for (int x = 0; x < _picture._width; x++) finished[row * _picture._width + x] = Mean(x * Fineness, row * Fineness);
        }

        private void PaintBackground()
        {
            for (int y = 0; y < _height; y++)
            {
                for (int x = 0; x < _width; x++)
                {
                    float right = (x + 0.5f - _width / 2f) / _picture._scale;
                    float up = (y + _bottom + 0.5f - _picture._height * Fineness / 2f) / _picture._scale;
                    Vector3 look = _picture._camera.MultiplyVector(new Vector3(right, up, 1f));
                    float distance = look.Y < 0f ? -_picture._eye.Y / look.Y : float.MaxValue;
                    _colors[y * _width + x] = distance < Farthest
                        ? _picture.Hazy(_picture._ground(_picture._eye + look * distance), distance) : _picture._sky(look.Normalized);
                }
            }
        }

        /// <summary>Without a colour, a shadow.</summary>
        private void Fill(Vector3 a, Vector3 b, Vector3 c, Color? color, float gloss)
        {
            Vector3 normal = Vector3.Cross(b - a, c - a).Normalized, toEye = (_picture._eye - a).Normalized;
            if (color is not null && Vector3.Dot(normal, toEye) <= 0f) return;
            (Vector3 pa, Vector3 pb, Vector3 pc) = (_picture.Project(a), _picture.Project(b), _picture.Project(c));
            float area = (pb.X - pa.X) * (pc.Y - pa.Y) - (pb.Y - pa.Y) * (pc.X - pa.X);
            if (MathF.Min(pa.Z, MathF.Min(pb.Z, pc.Z)) < Near || MathF.Abs(area) < 1e-6f) return;

            int low = Math.Max(0, (int)MathF.Min(pa.Y, MathF.Min(pb.Y, pc.Y)) - _bottom);
            int high = Math.Min(_height - 1, (int)MathF.Max(pa.Y, MathF.Max(pb.Y, pc.Y)) + 1 - _bottom);
            int left = Math.Max(0, (int)MathF.Min(pa.X, MathF.Min(pb.X, pc.X)));
            int right = Math.Min(_width - 1, (int)MathF.Max(pa.X, MathF.Max(pb.X, pc.X)) + 1);
            if (low > high || left > right) return;
            Color shade = color is { } paint ? Light(paint, normal, toEye, gloss) : default;
            for (int y = low; y <= high; y++)
            {
                for (int x = left; x <= right; x++)
                {
                    float px = x + 0.5f, py = y + _bottom + 0.5f;
                    float wa = ((pb.X - px) * (pc.Y - py) - (pb.Y - py) * (pc.X - px)) / area;
                    float wb = ((pc.X - px) * (pa.Y - py) - (pc.Y - py) * (pa.X - px)) / area;
                    float wc = 1f - wa - wb;
                    if (wa < 0f || wb < 0f || wc < 0f) continue;
                    float depth = 1f / (wa / pa.Z + wb / pb.Z + wc / pc.Z);
                    int at = y * _width + x;
                    if (color is null) Darken(at, depth);
                    else if (depth < _depths[at]) (_depths[at], _colors[at]) = (depth, _picture.Hazy(shade, depth));
                }
            }
        }

        /// <summary>Only ground that nothing hides, and each place once: its depth is marked as taken.</summary>
        private void Darken(int at, float depth)
        {
            if (_depths[at] <= depth + 0.02f) return;
            _depths[at] = depth;
            _colors[at] = Color.Lerp(_colors[at], Palette.Night, 0.55f);
        }

        private Color Mean(int left, int bottom)
        {
            Color sum = Color.Clear;
            for (int y = bottom; y < bottom + Fineness; y++)
                for (int x = left; x < left + Fineness; x++) sum += _colors[y * _width + x];
            return (sum * (1f / (Fineness * Fineness))).WithAlpha(1f);
        }
    }
}

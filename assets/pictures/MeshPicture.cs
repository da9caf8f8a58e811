namespace Zorvik.Assets;

/// <summary>
/// Photographs a shape while content is built: flat colours from the mesh, a low sun, a soft sky, and a shadow on the ground. For pictures of
/// things that the game also shows in three dimensions.
/// </summary>
public sealed class MeshPicture
{
    /// <summary>Each pixel is the mean of this many rows and columns.</summary>
    private const int Fineness = 3;
    private const float Near = 0.05f;

    private static readonly Vector3 _toSun = new Vector3(-0.45f, 0.75f, 0.5f).Normalized;

    private readonly int _width, _height;
    private readonly Color[] _colors;
    private readonly float[] _depths;
    private readonly Matrix4x4 _view;
    private readonly Vector3 _eye;
    private readonly float _scale;

    /// <param name="fieldOfView">Degrees from top to bottom.</param>
    public MeshPicture(int width, int height, Vector3 from, Vector3 to, float fieldOfView)
    {
        (_width, _height) = (width * Fineness, height * Fineness);
        (_colors, _depths) = (new Color[_width * _height], new float[_width * _height]);
        Array.Fill(_depths, float.MaxValue);
        (_eye, _view) = (from, Matrix4x4.LookAt(from, to, Vector3.Up).Inverse);
        _scale = _height / 2f / MathF.Tan(fieldOfView / 2f * Maths.ToRadians);
    }

    /// <summary>Paints what lies behind everything, by the place in the picture from 0 to 1.</summary>
    public MeshPicture Behind(Func<float, float, Color> colorAt)
    {
        Parallel.For(0, _height, y =>
        {
            for (int x = 0; x < _width; x++) _colors[y * _width + x] = colorAt((x + 0.5f) / _width, (y + 0.5f) / _height);
        });
        return this;
    }

    /// <param name="throwsShadow">Darkens the ground at height 0, wherever something was painted there before.</param>
    public MeshPicture Add(Mesh mesh, Matrix4x4 place, float gloss = 0.35f, bool throwsShadow = true)
    {
        Vector3[] vertices = [.. mesh.Vertices.Select(place.MultiplyPoint)];
        Color32[] colors = mesh.Colors32;
        for (int part = 0; part < mesh.SubMeshCount; part++)
        {
            int[] corners = mesh.GetTriangles(part);
            if (throwsShadow)
                for (int i = 0; i < corners.Length; i += 3)
                    Fill(Dropped(vertices[corners[i]]), Dropped(vertices[corners[i + 1]]), Dropped(vertices[corners[i + 2]]), null, 0f);
            for (int i = 0; i < corners.Length; i += 3)
                Fill(vertices[corners[i]], vertices[corners[i + 1]], vertices[corners[i + 2]], colors[corners[i]], gloss);
        }
        return this;
    }

    public Texture Finish(string name)
    {
        int width = _width / Fineness, height = _height / Fineness;
        return Picture.Compute(name, width, height, (u, v) =>
        {
            int left = (int)(u * width) * Fineness, bottom = (int)(v * height) * Fineness;
            Color sum = Color.Clear;
            for (int y = bottom; y < bottom + Fineness; y++)
                for (int x = left; x < left + Fineness; x++) sum += _colors[y * _width + x];
            return (sum * (1f / (Fineness * Fineness))).WithAlpha(1f);
        });
    }

    /// <summary>Where the sun throws the shadow of a point.</summary>
    private static Vector3 Dropped(Vector3 point) => point - _toSun * (point.Y / _toSun.Y);

    /// <summary>Without a colour, a shadow.</summary>
    private void Fill(Vector3 a, Vector3 b, Vector3 c, Color? color, float gloss)
    {
        Vector3 normal = Vector3.Cross(b - a, c - a).Normalized;
        Vector3 toEye = (_eye - a).Normalized;
        if (color is not null && Vector3.Dot(normal, toEye) <= 0f) return;
        (Vector3 pa, Vector3 pb, Vector3 pc) = (Project(a), Project(b), Project(c));
        if (MathF.Min(pa.Z, MathF.Min(pb.Z, pc.Z)) < Near) return;

        float area = (pb.X - pa.X) * (pc.Y - pa.Y) - (pb.Y - pa.Y) * (pc.X - pa.X);
        if (MathF.Abs(area) < 1e-6f) return;
        Color shade = color is { } paint ? Light(paint, normal, toEye, gloss) : default;
        int low = Math.Max(0, (int)MathF.Min(pa.Y, MathF.Min(pb.Y, pc.Y))), high = Math.Min(_height - 1, (int)MathF.Max(pa.Y, MathF.Max(pb.Y, pc.Y)) + 1);
        int left = Math.Max(0, (int)MathF.Min(pa.X, MathF.Min(pb.X, pc.X))), right = Math.Min(_width - 1, (int)MathF.Max(pa.X, MathF.Max(pb.X, pc.X)) + 1);
        for (int y = low; y <= high; y++)
        {
            for (int x = left; x <= right; x++)
            {
                float px = x + 0.5f, py = y + 0.5f;
                float wa = ((pb.X - px) * (pc.Y - py) - (pb.Y - py) * (pc.X - px)) / area;
                float wb = ((pc.X - px) * (pa.Y - py) - (pc.Y - py) * (pa.X - px)) / area;
                float wc = 1f - wa - wb;
                if (wa < 0f || wb < 0f || wc < 0f) continue;
                float depth = 1f / (wa / pa.Z + wb / pb.Z + wc / pc.Z);
                int at = y * _width + x;
                if (color is null) Darken(at, depth);
                else if (depth < _depths[at]) (_depths[at], _colors[at]) = (depth, shade);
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

    private static Color Light(Color paint, Vector3 normal, Vector3 toEye, float gloss)
    {
        float sun = MathF.Max(0f, Vector3.Dot(normal, _toSun));
        float sky = 0.5f + 0.5f * normal.Y;
        float shine = MathF.Pow(MathF.Max(0f, Vector3.Dot(normal, (_toSun + toEye).Normalized)), 24f) * gloss;
        Color lit = paint * (0.22f + 0.3f * sky + 0.75f * sun) + Color.White * shine;
        return new Color(MathF.Min(1f, lit.R), MathF.Min(1f, lit.G), MathF.Min(1f, lit.B));
    }

    /// <summary>In pixels, with the distance from the eye.</summary>
    private Vector3 Project(Vector3 point)
    {
        Vector3 seen = _view.MultiplyPoint(point);
        return new Vector3(_width / 2f + seen.X / seen.Z * _scale, _height / 2f + seen.Y / seen.Z * _scale, seen.Z);
    }
}

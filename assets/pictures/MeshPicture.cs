namespace Zorvik.Assets;

/// <summary>
/// Photographs a shape while content is built: flat colours from the mesh, a low sun, a soft sky, and a shadow on the ground. For
/// pictures of things that the game also shows in three dimensions.
/// </summary>
public sealed class MeshPicture
{
    /// <summary>Each pixel is the mean of this many rows and columns.</summary>
    private const int Fineness = 3;

    /// <summary>Rows that are painted side by side.</summary>
    private const int BandHeight = 180;
    private const float Near = 0.05f, Farthest = 5000f;

    private static readonly Vector3 _toSun = new Vector3(-0.45f, 0.75f, 0.5f).Normalized;

    private readonly int _width, _height;
    private readonly Color[] _colors;
    private readonly float[] _depths;
    private readonly Matrix4x4 _camera, _view;
    private readonly Vector3 _eye;
    private readonly float _scale;
    private Color _haze;
    private float _halfAfter = float.MaxValue;

    /// <param name="fieldOfView">Degrees from top to bottom.</param>
    /// <param name="lean">Degrees by which the camera is tilted.</param>
    public MeshPicture(int width, int height, Vector3 from, Vector3 to, float fieldOfView, float lean = 0f)
    {
        (_width, _height) = (width * Fineness, height * Fineness);
        (_colors, _depths) = (new Color[_width * _height], new float[_width * _height]);
        Array.Fill(_depths, float.MaxValue);
        Quaternion look = Quaternion.LookRotation(to - from) * Quaternion.Euler(0f, 0f, lean);
        (_eye, _camera) = (from, Matrix4x4.Compose(from, look, Vector3.One));
        _view = _camera.Inverse;
        _scale = _height / 2f / MathF.Tan(fieldOfView / 2f * Maths.ToRadians);
    }

    /// <summary>What is far away takes on this colour, half of it after so many metres.</summary>
    public MeshPicture Haze(Color color, float halfAfter)
    {
        (_haze, _halfAfter) = (color, halfAfter);
        return this;
    }

    /// <summary>Paints the sky by the direction of the look, and the ground at height 0 by its place.</summary>
    public MeshPicture Behind(Func<Vector3, Color> sky, Func<Vector3, Color> ground)
    {
        Parallel.For(0, _height, y =>
        {
            for (int x = 0; x < _width; x++)
            {
                var place = new Vector3((x + 0.5f - _width / 2f) / _scale, (y + 0.5f - _height / 2f) / _scale, 1f);
                Vector3 look = _camera.MultiplyVector(place);
                float distance = look.Y < 0f ? -_eye.Y / look.Y : float.MaxValue;
                _colors[y * _width + x] = distance < Farthest ? Hazy(ground(_eye + look * distance), distance) : sky(look.Normalized);
            }
        });
        return this;
    }

    /// <param name="throwsShadow">Darkens the ground at height 0, wherever something was painted there before.</param>
    public MeshPicture Add(Mesh mesh, Matrix4x4 place, float gloss = 0.35f, bool throwsShadow = true)
    {
        Vector3[] vertices = [.. mesh.Vertices.Select(place.MultiplyPoint)], shadows = [.. vertices.Select(Dropped)];
        Color32[] colors = mesh.Colors32;
        int[][] parts = [.. Enumerable.Range(0, mesh.SubMeshCount).Select(mesh.GetTriangles)];
        Parallel.For(0, (_height + BandHeight - 1) / BandHeight, band =>
        {
            (int Low, int High) rows = (band * BandHeight, Math.Min(_height, (band + 1) * BandHeight) - 1);
            foreach (int[] corners in parts)
            {
                for (int i = 0; throwsShadow && i < corners.Length; i += 3)
                    Fill(rows, shadows[corners[i]], shadows[corners[i + 1]], shadows[corners[i + 2]], null, 0f);
                for (int i = 0; i < corners.Length; i += 3)
                    Fill(rows, vertices[corners[i]], vertices[corners[i + 1]], vertices[corners[i + 2]], colors[corners[i]], gloss);
            }
        });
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
    private void Fill((int Low, int High) rows, Vector3 a, Vector3 b, Vector3 c, Color? color, float gloss)
    {
        Vector3 normal = Vector3.Cross(b - a, c - a).Normalized;
        Vector3 toEye = (_eye - a).Normalized;
        if (color is not null && Vector3.Dot(normal, toEye) <= 0f) return;
        (Vector3 pa, Vector3 pb, Vector3 pc) = (Project(a), Project(b), Project(c));
        if (MathF.Min(pa.Z, MathF.Min(pb.Z, pc.Z)) < Near) return;

        float area = (pb.X - pa.X) * (pc.Y - pa.Y) - (pb.Y - pa.Y) * (pc.X - pa.X);
        if (MathF.Abs(area) < 1e-6f) return;
        Color shade = color is { } paint ? Light(paint, normal, toEye, gloss) : default;
        int low = Math.Max(rows.Low, (int)MathF.Min(pa.Y, MathF.Min(pb.Y, pc.Y)));
        int high = Math.Min(rows.High, (int)MathF.Max(pa.Y, MathF.Max(pb.Y, pc.Y)) + 1);
        int left = Math.Max(0, (int)MathF.Min(pa.X, MathF.Min(pb.X, pc.X)));
        int right = Math.Min(_width - 1, (int)MathF.Max(pa.X, MathF.Max(pb.X, pc.X)) + 1);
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
                else if (depth < _depths[at]) (_depths[at], _colors[at]) = (depth, Hazy(shade, depth));
            }
        }
    }

    private Color Hazy(Color color, float distance) => Color.Lerp(_haze, color, MathF.Pow(0.5f, distance / _halfAfter));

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

namespace Engine;

public partial class Texture
{
    private const int FaceCount = 6;

    private static Texture? _emptyCube;

    [Authored]
    internal bool _isCube;

    /// <summary>
    /// Whether this is a cube texture, which is sampled by direction. Its six faces are stacked: +x at the bottom, then -x, +y, -y, +z, -z.
    /// </summary>
    public virtual bool IsCube => _isCube;

    /// <summary>A transparent cube texture.</summary>
    internal static Texture EmptyCube => _emptyCube ??= MakeCube("No surroundings", 1, static _ => Color.Clear);

    /// <summary>Creates a cube texture by calling a function for the colour in each direction.</summary>
    /// <param name="size">Width of each face in pixels.</param>
    public static Texture MakeCube(string name, int size, Func<Vector3, Color> look)
    {
        var cube = new Texture(size, size * FaceCount, mipMaps: true)
        {
            Name = name,
            _isCube = true,
            Filter = FilterMode.Trilinear,
            Wrap = WrapMode2D.Clamp,
        };
        var pixels = new Color[size * size * FaceCount];
        for (int i = 0; i < pixels.Length; i++)
        {
            float s = (i % size + 0.5f) / size * 2f - 1f;
            float t = (i / size % size + 0.5f) / size * 2f - 1f;
            int face = i / (size * size);
            Vector3 way = face switch
            {
                0 => new Vector3(1f, -t, -s),
                1 => new Vector3(-1f, -t, s),
                2 => new Vector3(s, 1f, t),
                3 => new Vector3(s, -1f, -t),
                4 => new Vector3(s, -t, 1f),
                _ => new Vector3(-s, -t, -1f),
            };
            pixels[i] = look(way.Normalized);
        }
        cube.SetPixels(pixels);
        return cube;
    }
}

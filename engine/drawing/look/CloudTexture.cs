namespace Engine;

/// <summary>Cloud density as a tileable texture, for machines that are too slow to compute the noise per pixel.</summary>
internal static class CloudTexture
{
    private const int Side = 512;

    /// <summary>Layers of the noise, coarse to fine: number of cells across the texture, and weight.</summary>
    private static readonly (int Cells, float Share)[] _layers = [(32, 0.55f), (67, 0.3f), (138, 0.15f)];

    private static Texture? _texture;

    public static Texture Get()
    {
        if (_texture is { IsDestroyed: false })
            return _texture;
        var thick = new float[Side * Side];
        foreach ((int cells, float share) in _layers)
            AddLayer(thick, cells, share);
        byte[] bytes = new byte[thick.Length];
        for (int i = 0; i < bytes.Length; i++)
            bytes[i] = (byte)(thick[i] * 255f + 0.5f);
        _texture = new Texture(Side, Side, TextureFormat.Alpha8) { Name = "Clouds" };
        _texture.SetBlock(0, 0, Side, Side, bytes);
        return _texture;
    }

    private static void AddLayer(float[] thick, int cells, float share)
    {
        var heights = new float[cells * cells];
        for (int i = 0; i < heights.Length; i++)
            heights[i] = HeightAt(i % cells, i / cells) * share;
        for (int y = 0; y < Side; y++)
        {
            (int row, int below, float down) = Find(y);
            for (int x = 0; x < Side; x++)
            {
                (int left, int right, float across) = Find(x);
                float one = Maths.Lerp(heights[row * cells + left], heights[row * cells + right], across);
                thick[y * Side + x] += Maths.Lerp(
                    one,
                    Maths.Lerp(heights[below * cells + left], heights[below * cells + right], across),
                    down
                );
            }
        }

        (int Cell, int Next, float Between) Find(int dot)
        {
            float at = (dot + 0.5f) / Side * cells;
            int cell = (int)at;
            float between = at - cell;
            return (cell, (cell + 1) % cells, between * between * (3f - 2f * between));
        }
    }

    /// <summary>Returns the pseudo-random height of a grid point, with the same hash as the sky's shader.</summary>
    private static float HeightAt(int x, int y)
    {
        float number = MathF.Sin(x * 127.1f + y * 311.7f) * 43758.5453f;
        return number - MathF.Floor(number);
    }
}

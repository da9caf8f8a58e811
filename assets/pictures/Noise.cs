namespace Zorvik.Assets;

/// <summary>Smooth noise for images of clouds, dirt or worn paint. The same position always has the same value, from 0 to 1.</summary>
public static class Noise
{
    /// <summary>Combines several layers, each with half the size and strength of the one before.</summary>
    public static float Cloudy(float x, float y, int layers = 4, int seed = 0)
    {
        float sum = 0f;
        float strength = 0.5f;
        float whole = 0f;
        for (int i = 0; i < layers; i++)
        {
            sum += Smooth(x, y, seed + i) * strength;
            whole += strength;
            x *= 2f;
            y *= 2f;
            strength *= 0.5f;
        }
        return sum / whole;
    }

    private static float Smooth(float x, float y, int seed)
    {
        int column = Maths.FloorToInt(x);
        int row = Maths.FloorToInt(y);
        float s = Maths.SmoothStep(0f, 1f, x - column);
        float t = Maths.SmoothStep(0f, 1f, y - row);
        float below = Maths.Lerp(At(column, row, seed), At(column + 1, row, seed), s);
        float above = Maths.Lerp(At(column, row + 1, seed), At(column + 1, row + 1, seed), s);
        return Maths.Lerp(below, above, t);
    }

    private static float At(int x, int y, int seed)
    {
        uint hash = (uint)x * 0x9E3779B1u ^ (uint)y * 0x85EBCA77u ^ (uint)seed * 0xC2B2AE3Du;
        hash = (hash ^ (hash >> 15)) * 0x2C1B3C6Du;
        hash = (hash ^ (hash >> 12)) * 0x297A2D39u;
        return (hash ^ (hash >> 15)) / (float)uint.MaxValue;
    }
}

namespace Engine;

/// <summary>The limits between which each particle gets its own value.</summary>
public struct ParticleRange(float min, float max)
{
    public float Min = min;
    public float Max = max;

    public static implicit operator ParticleRange(float value) => new(value, value);
}

/// <summary>Particles that appear all at once.</summary>
[Storable]
public struct ParticleBurst(float time, ParticleRange count)
{
    /// <summary>Seconds from the start of each round.</summary>
    [Authored] public float Time = time;
    [Authored] public ParticleRange Count = count;
}

/// <summary>Colours over a particle's life, by which its own colour is multiplied.</summary>
[Storable]
public sealed class ParticleColors
{
    [Authored] internal float[] _ages = [0f];
    [Authored] internal Color[] _colors = [Color.White];

    private ParticleColors()
    {
    }

    /// <summary>Ages run from 0 to 1, in order.</summary>
    public ParticleColors(params ReadOnlySpan<(float Age, Color Color)> points)
    {
        if (points.Length == 0) return;
        (_ages, _colors) = (new float[points.Length], new Color[points.Length]);
        for (int i = 0; i < points.Length; i++) (_ages[i], _colors[i]) = points[i];
    }

    public Color At(float age)
    {
        int next = 0;
        while (next < _ages.Length && _ages[next] < age) next++;
        if (next == 0) return _colors[0];
        if (next == _ages.Length) return _colors[next - 1];
        return Color.Lerp(_colors[next - 1], _colors[next], (age - _ages[next - 1]) / (_ages[next] - _ages[next - 1]));
    }
}

public enum ParticleSpace
{
    /// <summary>Particles stay where they were born when their emitter moves on.</summary>
    World,

    /// <summary>Particles move with their emitter.</summary>
    Local,
}

/// <summary>Where particles are born and which way they set out.</summary>
public enum ParticleShape
{
    /// <summary>Particles are born at one point, and go forward.</summary>
    Point,

    /// <summary>Particles are born on a disc, and go forward and outwards up to an angle.</summary>
    Cone,

    /// <summary>Particles are born in a ball, and go away from its middle.</summary>
    Sphere,

    /// <summary>The forward half of a ball.</summary>
    HalfSphere,

    /// <summary>Particles are born in a box, and go forward.</summary>
    Box,
}

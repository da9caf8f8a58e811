namespace Engine;

/// <summary>A range from which each particle gets a random value.</summary>
public struct ParticleRange(float min, float max)
{
    public float Min = min;
    public float Max = max;

    public static implicit operator ParticleRange(float value) => new(value, value);
}

/// <summary>Particles that are emitted all at once.</summary>
[Storable]
public struct ParticleBurst(float time, ParticleRange count)
{
    /// <summary>Seconds from the start of each loop.</summary>
    [Authored]
    public float Time = time;

    [Authored]
    public ParticleRange Count = count;
}

/// <summary>Colours over a particle's age, multiplied with its own colour.</summary>
[Storable]
public sealed class ParticleColors
{
    [Authored]
    internal float[] _ages = [0f];

    [Authored]
    internal Color[] _colors = [Color.White];

    private ParticleColors() { }

    /// <summary>Creates colours from points. Ages run from 0 to 1, in ascending order.</summary>
    public ParticleColors(params ReadOnlySpan<(float Age, Color Color)> points)
    {
        if (points.Length == 0)
            return;
        _ages = new float[points.Length];
        _colors = new Color[points.Length];
        for (int i = 0; i < points.Length; i++)
            (_ages[i], _colors[i]) = points[i];
    }

    public Color At(float age)
    {
        int next = 0;
        while (next < _ages.Length && _ages[next] < age)
            next++;
        if (next == 0)
            return _colors[0];
        if (next == _ages.Length)
            return _colors[next - 1];
        return Color.Lerp(_colors[next - 1], _colors[next], (age - _ages[next - 1]) / (_ages[next] - _ages[next - 1]));
    }
}

public enum ParticleSpace
{
    /// <summary>Particles stay in place when their emitter moves.</summary>
    World,

    /// <summary>Particles move with their emitter.</summary>
    Local,
}

/// <summary>Where particles are emitted and in which direction.</summary>
public enum ParticleShape
{
    /// <summary>Emits from a point, forwards.</summary>
    Point,

    /// <summary>Emits from a disc, forwards and outwards up to an angle.</summary>
    Cone,

    /// <summary>Emits from within a sphere, away from its centre.</summary>
    Sphere,

    /// <summary>Emits from the forward half of a sphere.</summary>
    HalfSphere,

    /// <summary>Emits from within a box, forwards.</summary>
    Box,
}

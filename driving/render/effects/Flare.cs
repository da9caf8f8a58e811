using Zorvik.Graphics;

namespace Zorvik.Rendering;

/// <summary>One image of a lens flare, on the line from the sun through the centre of the screen.</summary>
[Storable]
public sealed class Flare
{
    private const int Corners = 4;
    private const float SizeUnit = 1f / 200f;
    private const float Depth = 0.1f;

    private static readonly Vector3[] _quad = [new(-1f, -1f, 0f), new(1f, -1f, 0f), new(1f, 1f, 0f), new(-1f, 1f, 0f)];

    [Authored]
    internal float _flareSize = 20f;

    [Authored]
    internal float _flarePosition;

    [Authored]
    internal float _flareBrightness = 0.5f;

    [Authored]
    internal bool _rotate;

    [Authored]
    internal bool _keepSquare = true;

    [Authored]
    internal float _baseAngleDegree;

    [Authored]
    internal Vector2 _flareTextureOffset;

    [Authored]
    internal Vector2 _flareTextureSize = Vector2.One;

    private readonly Vector3[] _transformedVertex = new Vector3[Corners];

    /// <summary>The size of the flare in percent of the screen. Square flares are measured by the screen's shorter side.</summary>
    public float FlareSize
    {
        get => _flareSize;
        set => _flareSize = value;
    }

    /// <summary>The position between the sun (0) and the centre of the screen (1). Larger values lie beyond the centre.</summary>
    public float FlarePosition
    {
        get => _flarePosition;
        set => _flarePosition = value;
    }

    public float FlareBrightness
    {
        get => _flareBrightness;
        set => _flareBrightness = value;
    }

    /// <summary>Whether the flare rotates as the sun moves around the centre of the screen.</summary>
    public bool Rotate
    {
        get => _rotate;
        set => _rotate = value;
    }

    public bool KeepSquare
    {
        get => _keepSquare;
        set => _keepSquare = value;
    }

    public float BaseAngleDegree
    {
        get => _baseAngleDegree;
        set => _baseAngleDegree = value;
    }

    // The flare's area in the shared texture.
    public Vector2 FlareTextureOffset
    {
        get => _flareTextureOffset;
        set => _flareTextureOffset = value;
    }

    public Vector2 FlareTextureSize
    {
        get => _flareTextureSize;
        set => _flareTextureSize = value;
    }

    public Flare Clone() =>
        new()
        {
            _flareSize = _flareSize,
            _flarePosition = _flarePosition,
            _flareBrightness = _flareBrightness,
            _rotate = _rotate,
            _keepSquare = _keepSquare,
            _baseAngleDegree = _baseAngleDegree,
            _flareTextureOffset = _flareTextureOffset,
            _flareTextureSize = _flareTextureSize,
        };

    /// <summary>Writes the flare's quad to the arrays shared by all flares, and advances both offsets.</summary>
    public void InitializeGlobalFlaresMesh(
        IZorvikCamera camera,
        Vector3[] vertex,
        Color[] color,
        Vector2[] uv,
        int[] indices,
        ref int vertexOffset,
        ref int indexOffset
    )
    {
        Vector2 from = _flareTextureOffset;
        Vector2 to = _flareTextureOffset + _flareTextureSize;
        ((ReadOnlySpan<Vector2>)[from, new(to.X, from.Y), to, new(from.X, to.Y)]).CopyTo(uv.AsSpan(vertexOffset));
        color.AsSpan(vertexOffset, Corners).Fill(Color.White.WithAlpha(_flareBrightness));
        ComputeFlareVertex(camera, 0.5f, 0.5f, 0f, 1f, 1f).CopyTo(vertex.AsSpan(vertexOffset));
        int v = vertexOffset;
        ((ReadOnlySpan<int>)[v, v + 1, v + 2, v + 2, v + 3, v]).CopyTo(indices.AsSpan(indexOffset));
        vertexOffset += Corners;
        indexOffset += 6;
    }

    /// <param name="x">The sun's horizontal position on the screen, from 0 to 1.</param>
    /// <param name="angle">The angle of the sun around the centre, in radians.</param>
    public void UpdateFlare(
        IZorvikCamera camera,
        float x,
        float y,
        float angle,
        float strength,
        float scale,
        Vector3[] vertex,
        Color[] color,
        ref int vertexOffset
    )
    {
        float alpha = _flareBrightness * scale * strength;
        for (int i = 0; i < Corners; i++)
            color[vertexOffset + i] = color[vertexOffset + i].WithAlpha(alpha);
        ComputeFlareVertex(camera, x, y, angle, strength, scale).CopyTo(vertex.AsSpan(vertexOffset));
        vertexOffset += Corners;
    }

    public Vector3[] ComputeFlareVertex(IZorvikCamera camera, float x, float y, float angle, float strength, float scale)
    {
        Matrix4x4 place = ComputeFlareTransformation(camera, x, y, angle, strength, scale);
        for (int i = 0; i < Corners; i++)
            _transformedVertex[i] = place.MultiplyPoint(_quad[i]);
        return _transformedVertex;
    }

    /// <summary>Returns the transform of the flare. Rotates before scaling, so that the flare stays square on a wide screen.</summary>
    /// <param name="strength">Not used.</param>
    public Matrix4x4 ComputeFlareTransformation(IZorvikCamera camera, float x, float y, float angle, float strength, float scale)
    {
        Vector2 place = new(x + (0.5f - x) * _flarePosition, y + (0.5f - y) * _flarePosition);
        Quaternion turn = _rotate ? Quaternion.Euler(0f, 0f, angle * Maths.ToDegrees + _baseAngleDegree) : Quaternion.Identity;
        float size = _flareSize * scale * SizeUnit;
        float aspect = (float)camera.BufferHeight / camera.BufferWidth;
        Vector3 stretch = _keepSquare ? new Vector3(MathF.Min(aspect, 1f), MathF.Min(1f / aspect, 1f), 1f) : Vector3.One;
        return Matrix4x4.Translate(new Vector3(place.X, place.Y, Depth)) * Matrix4x4.Scale(stretch * size) * Matrix4x4.Rotate(turn);
    }
}

namespace Zorvik.TrackNetwork;

/// <summary>A type of utility pole in a track's environment, and its cables.</summary>
[Storable]
public sealed class ElectricalPole
{
    private const int DefaultTextureSize = 1024;

    [Authored]
    internal SceneObject? _model;

    [Authored]
    internal Material? _cableMaterial;

    /// <summary>The part of the texture that cables use: width, height, left and top.</summary>
    [Authored]
    internal Vector4 _cableUvTileOffset = new(1f, 1f, 0f, 0f);

    [Authored]
    internal float _cableRadius = 0.03f;

    [Authored]
    internal float _cableGravity = 1.5f;

    [Authored]
    internal float _rotationBias;

    [Authored]
    internal float _scaleBias;

    public SceneObject? Model
    {
        get => _model;
        set => _model = value;
    }

    public Material? CableMaterial
    {
        get => _cableMaterial;
        set => _cableMaterial = value;
    }

    public Vector4 CableUvTileOffset
    {
        get => _cableUvTileOffset;
        set => _cableUvTileOffset = value;
    }

    // The radius of a cable and its sag in the middle, in metres.

    public float CableRadius
    {
        get => _cableRadius;
        set => _cableRadius = value;
    }

    public float CableGravity
    {
        get => _cableGravity;
        set => _cableGravity = value;
    }

    // The random variation of rotation and scale, for tools that place poles.

    public float RotationBias
    {
        get => _rotationBias;
        set => _rotationBias = value;
    }

    public float ScaleBias
    {
        get => _scaleBias;
        set => _scaleBias = value;
    }

    public int TextureSize => _cableMaterial?.GetTexture("_MainTex")?.Width ?? DefaultTextureSize;

    // The texture area of the cables, in pixels.

    public int CableUv_X
    {
        get => ToPixels(_cableUvTileOffset.Z);
        set => _cableUvTileOffset.Z = value / (float)TextureSize;
    }

    public int CableUv_Y
    {
        get => ToPixels(_cableUvTileOffset.W);
        set => _cableUvTileOffset.W = value / (float)TextureSize;
    }

    public int CableUv_Width
    {
        get => ToPixels(_cableUvTileOffset.X);
        set => _cableUvTileOffset.X = value / (float)TextureSize;
    }

    public int CableUv_Height
    {
        get => ToPixels(_cableUvTileOffset.Y);
        set => _cableUvTileOffset.Y = value / (float)TextureSize;
    }

    private int ToPixels(float share) => (int)(share * TextureSize);
}

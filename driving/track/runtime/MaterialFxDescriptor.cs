/// <summary>The particle effects that cars cause on a surface.</summary>
public sealed class MaterialFxDescriptor : DataAsset
{
    [Authored]
    internal ParticleSystem? _fxGroundParticles;

    [Authored]
    internal ParticleSystem? _fxGroundDriftParticles;

    [Authored]
    internal ParticleSystem? _fxCollisionParticles;

    /// <summary>The particles behind rolling wheels.</summary>
    public ParticleSystem? FxGroundParticles
    {
        get => _fxGroundParticles;
        set => _fxGroundParticles = value;
    }

    /// <summary>The particles behind sliding wheels.</summary>
    public ParticleSystem? FxGroundDriftParticles
    {
        get => _fxGroundDriftParticles;
        set => _fxGroundDriftParticles = value;
    }

    /// <summary>The particles of car bodies that scrape along the surface.</summary>
    public ParticleSystem? FxCollisionParticles
    {
        get => _fxCollisionParticles;
        set => _fxCollisionParticles = value;
    }
}

[Storable]
public sealed class MaterialFxPair
{
    /// <summary>The name of the surface's material. Each circuit has its own materials.</summary>
    [Authored]
    internal string _material = "";

    [Authored]
    internal MaterialFxDescriptor _groundFx = null!;

    public string Material
    {
        get => _material;
        set => _material = value;
    }

    public MaterialFxDescriptor MaterialFxDescriptor
    {
        get => _groundFx;
        set => _groundFx = value;
    }
}

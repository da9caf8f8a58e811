/// <summary>What cars stir up from a surface.</summary>
public sealed class MaterialFxDescriptor : DataAsset
{
    [Authored(Optional = true)] internal ParticleSystem? _fxGroundParticles;
    [Authored(Optional = true)] internal ParticleSystem? _fxGroundDriftParticles;
    [Authored(Optional = true)] internal ParticleSystem? _fxCollisionParticles;

    /// <summary>What wheels that roll stir up.</summary>
    public ParticleSystem? FxGroundParticles { get => _fxGroundParticles; set => _fxGroundParticles = value; }

    /// <summary>What wheels that slide stir up.</summary>
    public ParticleSystem? FxGroundDriftParticles { get => _fxGroundDriftParticles; set => _fxGroundDriftParticles = value; }

    /// <summary>What bodies that scrape along the surface stir up.</summary>
    public ParticleSystem? FxCollisionParticles { get => _fxCollisionParticles; set => _fxCollisionParticles = value; }
}

[Storable]
public sealed class MaterialFxPair
{
    /// <summary>The name of the surface's material: each circuit has materials of its own.</summary>
    [Authored] internal string _material = "";
    [Authored] internal MaterialFxDescriptor _groundFx = null!;

    public string Material { get => _material; set => _material = value; }
    public MaterialFxDescriptor MaterialFxDescriptor { get => _groundFx; set => _groundFx = value; }
}

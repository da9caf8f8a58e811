namespace Zorvik.Assets.Effects;

/// <summary>Creates the four kinds of particle effects that the game uses. Each emits its particles forward from its object.</summary>
public static class ParticleRecipes
{
    /// <summary>Creates thin, rising clouds from slipping wheels.</summary>
    public static ParticleSystem TyreSmoke(string name, Color color)
    {
        ParticleSystem smoke = Make(name, ParticleLook.Cloud, rate: 42f, most: 140);
        smoke._startLifetime = new(1.3f, 2.4f);
        smoke._startSpeed = new(0.8f, 2.4f);
        smoke._startSize = new(0.55f, 0.95f);
        smoke._angle = 22f;
        smoke._radius = 0.14f;
        smoke._gravity = -0.05f;
        smoke._drag = 1.3f;
        smoke._inheritedVelocity = 0.28f;
        smoke._spin = new(-45f, 45f);
        smoke._sizeOverLife = AnimationCurve.Smooth((0f, 0.6f), (0.25f, 2f), (1f, 4f));
        smoke._colorOverLife = new ParticleColors((0f, Faint(0f)), (0.06f, Faint(0.5f)), (0.35f, Faint(0.3f)), (1f, Faint(0f)));
        smoke.SetStartColors(color, Color.Lerp(color, Color.White, 0.3f));
        return smoke;
    }

    /// <summary>Creates heavy clouds close to the ground: sand, gravel, dry earth.</summary>
    public static ParticleSystem Dust(string name, Color color)
    {
        ParticleSystem dust = Make(name, ParticleLook.Cloud, rate: 36f, most: 120);
        dust._startLifetime = new(0.9f, 2f);
        dust._startSpeed = new(1f, 3.2f);
        dust._startSize = new(0.5f, 1f);
        dust._angle = 32f;
        dust._radius = 0.16f;
        dust._gravity = 0.03f;
        dust._drag = 1.8f;
        dust._inheritedVelocity = 0.2f;
        dust._spin = new(-30f, 30f);
        dust._sizeOverLife = AnimationCurve.Smooth((0f, 0.5f), (0.3f, 1.7f), (1f, 3f));
        dust._colorOverLife = new ParticleColors((0f, Faint(0f)), (0.08f, Faint(0.75f)), (0.4f, Faint(0.5f)), (1f, Faint(0f)));
        dust.SetStartColors(color, Color.Lerp(color, Color.Black, 0.12f));
        return dust;
    }

    /// <summary>Creates glowing drops of metal, stretched along their flight.</summary>
    public static ParticleSystem Sparks(string name, Color color)
    {
        ParticleSystem sparks = Make(name, ParticleLook.Glow, rate: 160f, most: 140);
        sparks._startLifetime = new(0.2f, 0.6f);
        sparks._startSpeed = new(3f, 11f);
        sparks._startSize = new(0.018f, 0.04f);
        sparks._angle = 24f;
        sparks._radius = 0.05f;
        sparks._gravity = 1f;
        sparks._drag = 0.6f;
        sparks._inheritedVelocity = 0.8f;
        sparks._stretch = 0.03f;
        Color warm = new(1f, 0.7f, 0.4f);
        Color dying = new(1f, 0.3f, 0.1f, 0f);
        sparks._colorOverLife = new ParticleColors((0f, Color.White), (0.6f, warm), (1f, dying));
        sparks.SetStartColors(color, Color.Lerp(color, Color.White, 0.6f));
        return sparks;
    }

    /// <summary>Creates torn grass and bits of earth that fly up and fall.</summary>
    public static ParticleSystem Grass(string name, Color color)
    {
        ParticleSystem grass = Make(name, ParticleLook.Confetti, rate: 110f, most: 140);
        grass._startLifetime = new(0.5f, 1f);
        grass._startSpeed = new(2.5f, 6f);
        grass._startSize = new(0.06f, 0.17f);
        grass._angle = 28f;
        grass._radius = 0.18f;
        grass._gravity = 1f;
        grass._drag = 0.7f;
        grass._inheritedVelocity = 0.35f;
        grass._startRotation = new(0f, 360f);
        grass._spin = new(-540f, 540f);
        grass._colorOverLife = new ParticleColors((0f, Color.White), (0.8f, Color.White), (1f, Faint(0f)));
        grass.SetStartColors(color, Color.Lerp(color, Color.FromHex(0x6B5238), 0.5f));
        return grass;
    }

    private static Color Faint(float alpha) => Color.White.WithAlpha(alpha);

    private static ParticleSystem Make(string name, Material material, float rate, int most)
    {
        var system = new SceneObject(name).AddComponent<ParticleSystem>();
        system.SharedMaterial = material;
        system._rate = rate;
        system._maxParticles = most;
        system._shape = ParticleShape.Cone;
        return system;
    }
}

namespace Vehicle;

/// <summary>The particles of one surface, copied from a template. The template's rate is the maximum rate.</summary>
internal sealed class SurfaceFx(ParticleSystem particles)
{
    private readonly float _maxRate = particles.Rate.Max;

    public ParticleSystem Particles { get; } = particles;

    public void Play(float share)
    {
        Particles.Rate = _maxRate * share;
        if (!Particles.IsPlaying)
            Particles.Play();
    }

    public void Stop(bool clear = false)
    {
        if (clear || Particles.IsPlaying)
            Particles.Stop(clear: clear);
    }

    /// <summary>Copies the templates of the given materials, except those that were copied before.</summary>
    public static void AddMissing(
        Dictionary<string, SurfaceFx> made,
        Dictionary<string, ParticleSystem> templates,
        IReadOnlyCollection<string> materials,
        Transform at
    )
    {
        foreach ((string material, ParticleSystem template) in templates)
        {
            if (made.ContainsKey(material) || !materials.Contains(material))
                continue;
            ParticleSystem copy = EngineObject.Clone(template, at);
            copy.SceneObject.Name = $"{copy.Name}_{material}";
            made.Add(material, new SurfaceFx(copy));
        }
    }
}

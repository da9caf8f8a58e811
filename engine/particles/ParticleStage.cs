namespace Engine;

/// <summary>Updates all active particle systems, after all other objects have moved.</summary>
internal static class ParticleStage
{
    public static readonly HookList Systems = new(
        static component => ref ((ParticleSystem)component).Slot,
        static component => ((ParticleSystem)component).Advance()
    );

    public static void Run() => Systems.Run();

    public static void Clear() => Systems.Clear();
}

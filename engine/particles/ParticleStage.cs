namespace Engine;

/// <summary>Moves the particles of all systems at work, once everything else stands where the frame will show it.</summary>
internal static class ParticleStage
{
    public static readonly HookList Systems = new(static component => ref ((ParticleSystem)component).Slot,
        static component => ((ParticleSystem)component).Advance());

    public static void Run() => Systems.Run();

    public static void Clear() => Systems.Clear();
}

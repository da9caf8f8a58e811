/*
 * Holds the lists of active animation components and steps them, then the tweens, once per Run;
 * the ref to Slot lets a list keep each component's index in the component itself.
 */
namespace Engine;

/// <summary>Advances all active animations. Runs between the frame hooks and the late frame hooks.</summary>
internal static class AnimationStage
{
    /// <summary>
    /// A player whose last clip ends removes itself inside Advance, so this list can shrink during
    /// its own Run.
    /// </summary>
    public static readonly HookList Players = new(
        static component => ref ((ClipPlayer)component).Slot,
        static component => ((ClipPlayer)component).Advance()
    );
    public static readonly HookList Animators = new(
        static component => ref ((Animator)component).Slot,
        static component => ((Animator)component).Advance()
    );
    public static readonly HookList Sequences = new(
        static component => ref ((SequencePlayer)component).Slot,
        static component => ((SequencePlayer)component).Advance()
    );

    public static void Run()
    {
        // Where two kinds write the same property, the later call here wins the frame.
        Players.Run();
        Animators.Run();
        Sequences.Run();
        Tweens.Run();
    }

    public static void Clear()
    {
        Players.Clear();
        Animators.Clear();
        Sequences.Clear();
        Tweens.Clear();
        // Drops events collected but not yet called, which the next Call would otherwise raise.
        ClipEvents.Clear();
    }
}

/*
 * Does nothing except log a warning when it is enabled, which names the manager that replaces it.
 */
namespace Zorvik.Rendering;

/// <summary>Obsolete. Old scenes may still contain it.</summary>
public sealed class PostProcessEffectsSlave : Component
{
    protected override void OnEnable() =>
        Logger.LogWarning(
            nameof(PostProcessEffectsSlave),
            "Obsolet! Use PostProcessEffectsManager instead and put all your post effect in render settings!",
            this
        );
}

using Zorvik.Graphics;

namespace Zorvik.Rendering;

/// <summary>Puts a camera's picture together with a shader of its own.</summary>
public sealed class CompositerPostProcess : PostProcessEffect, ICompositerPostProcess
{
    public override PostProcessEffectType GetEffectType() => PostProcessEffectType.Compositer;

    public override void Initialize(ZorvikCamera zorvikCamera, Camera camera)
    {
        base.Initialize(zorvikCamera, camera);
        if (_enabled) CreateMaterial();
    }

    /// <summary>Puts all effects into one picture. False when it can't: the picture is then lost.</summary>
    public bool CompositeEffects(RenderTexture source, RenderTexture? destination, List<PostEffectResult> results)
    {
        if (!_enabled || Material is not { } material) return false;
        foreach (PostEffectResult result in results) material.SetTexture(result.Property, result.Texture);
        GraphicsHelper.Blit(source, destination, material, 0);
        return true;
    }

    // Switches an effect on in the material of this one.
    public void ActivateEffect(string keyword) => Material?.EnableKeyword(keyword);
    public void DisableEffect(string keyword) => Material?.DisableKeyword(keyword);
    public void DisableAllEffectsOnCompositer() => Material?.Keywords.Clear();
}

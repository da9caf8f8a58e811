using Zorvik.Graphics;

namespace Zorvik.Rendering;

/// <summary>Combines a camera's image and its effects with a custom shader.</summary>
public sealed class CompositerPostProcess : PostProcessEffect, ICompositerPostProcess
{
    public override PostProcessEffectType GetEffectType() => PostProcessEffectType.Compositer;

    public override void Initialize(ZorvikCamera zorvikCamera, Camera camera)
    {
        base.Initialize(zorvikCamera, camera);
        if (_enabled)
            CreateMaterial();
    }

    /// <summary>Combines the image and all effects. Returns false if nothing was drawn.</summary>
    public bool CompositeEffects(RenderTexture source, RenderTexture? destination, List<PostEffectResult> results)
    {
        if (!_enabled || Material is not { } material)
            return false;
        foreach (PostEffectResult result in results)
            material.SetTexture(result.Property, result.Texture);
        GraphicsHelper.Blit(source, destination, material, 0);
        return true;
    }

    // Keywords of this effect's own material.
    public void ActivateEffect(string keyword) => Material?.EnableKeyword(keyword);

    public void DisableEffect(string keyword) => Material?.DisableKeyword(keyword);

    public void DisableAllEffectsOnCompositer() => Material?.Keywords.Clear();
}

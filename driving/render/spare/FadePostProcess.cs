/*
 * Fades the image edges with a shader pass whose widths are fixed at initialization. Initialize
 * creates the material and stores both widths in it, and ApplyPostProcessEffect then runs the
 * pass, switches on the alpha keyword of the compositer and returns the texture for compositing.
 * While the effect is disabled or has no material, it returns Nothing.
 */
using Zorvik.Graphics;

namespace Zorvik.Rendering;

/// <summary>Fades the edges of the image into the background.</summary>
public sealed class FadePostProcess : PostProcessEffect
{
    /// <summary>
    /// Limits for the widths sent to the shader: a stored 0 becomes 0.01 and 1.5 becomes 0.99,
    /// while the properties still return the unclamped numbers.
    /// </summary>
    private const float MinWidth = 0.01f;
    private const float MaxWidth = 0.99f;

    [Authored]
    internal float _horizontalFadeSize = 0.1f;

    [Authored]
    internal float _verticalFadeSize = 0.1f;

    public static class Uniforms
    {
        public static readonly PropertyId FadeParametersProperty = "_FadeParameters";
        public static readonly PropertyId MainTexProperty = "_MaintTex";
    }

    // The widths of the fading edges, as fractions of the image.
    public float HorizontalFadeSize
    {
        get => _horizontalFadeSize;
        set => _horizontalFadeSize = value;
    }

    public float VerticalFadeSize
    {
        get => _verticalFadeSize;
        set => _verticalFadeSize = value;
    }

    public override PostProcessEffectType GetEffectType() => PostProcessEffectType.Global;

    public override void Initialize(ZorvikCamera zorvikCamera, Camera camera)
    {
        base.Initialize(zorvikCamera, camera);
        if (!_enabled)
            return;
        CreateMaterial();
        // The widths reach the material only here, so a width set later has no effect until
        // Initialize runs again.
        Material?.SetVector(
            Uniforms.FadeParametersProperty,
            new Vector4(Math.Clamp(_horizontalFadeSize, MinWidth, MaxWidth), Math.Clamp(_verticalFadeSize, MinWidth, MaxWidth), 0f, 0f)
        );
    }

    public override PostEffectResult ApplyPostProcessEffect(
        Camera camera,
        RenderTexture sourceEffectTexture,
        RenderTexture? downScaledSource
    )
    {
        if (!_enabled || Material is not { } material)
            return PostEffectResult.Nothing;
        ApplyPass(sourceEffectTexture, material, 0);
        ActivateEffectOnCompositer(ZorvikCamera.AlphaOnKeyword);
        return new PostEffectResult(Uniforms.MainTexProperty, sourceEffectTexture, false);
    }
}

/*
 * Builds the camera's final picture in two steps. PrepareEffects runs before the camera renders:
 * it resets the keywords of the compositer material, lets the enabled effects set theirs and binds
 * the buffers. Composite runs afterwards: additive effects yield textures, global effects work on
 * the source image, CompositeEffects merges both in one draw, and Finish runs the final effects on
 * that result before it goes to ColorDestination. The steps share _textures, which holds the
 * additive results until ReleaseTextures empties it.
 */
using Zorvik.Rendering;

namespace Zorvik.Graphics;

// Applies the effects to the camera's image and draws the result to the screen.
public sealed partial class ZorvikCamera
{
    public const string AlphaOnKeyword = "_ALPHA_ON";

    /// <summary>Selects a faster variant of the compositer, without any effects except bloom.</summary>
    private const string NoEffectsKeyword = "PLAIN";

    /// <summary>
    /// Keywords that rule out the plain variant in HasNoEffects. BLOOM_ON isn't listed, so bloom
    /// alone keeps that variant. An effect that sets a new keyword on the compositer needs an entry
    /// here, or PLAIN stays on beside it.
    /// </summary>
    private static readonly string[] _effectKeywords =
    [
        "DEPTH_OF_FIELD_ON",
        "LIGHTSHAFT_ON",
        "LENSFLARE_ON",
        "VIGNETTING_ON",
        "FILMGRAIN_ON",
        "TONEMAP_REINHARD",
        "TONEMAP_UNCHARTED",
        "TONEMAP_ACES_FITTED",
    ];

    private const int CompositePass = 0;
    private const int CopyPass = 1;
    private const int FadedPass = 2;
    /// <summary>
    /// Divides each side, so 1920x1080 becomes 480x270, a sixteenth of the pixels.
    /// </summary>
    private const int DownScale = 4;

    private static readonly PropertyId _viewportProperty = "_Viewport";

    /// <summary>Clears a texture but keeps its depth.</summary>
    public static void SoftwareClear(RenderTexture? texture, Color clearColor)
    {
        if (texture == null)
            return;
        RenderTexture? before = RenderTexture.Active;
        RenderTexture.Active = texture;
        Drawing.Clear(color: true, depth: false, clearColor);
        RenderTexture.Active = before;
    }

    /// <summary>
    /// Returns pooled textures to the allocator. An effect that keeps its texture, such as bloom,
    /// reports Clear as false and is passed over. Emptying the list keeps released textures out of
    /// the next frame.
    /// </summary>
    public static void ReleaseTextures(List<PostEffectResult> results)
    {
        foreach (PostEffectResult result in results)
            if (result is { Clear: true, Texture: RenderTexture texture })
                RenderTextureAllocator.ReleaseTemporary(texture);
        results.Clear();
    }

    private void PrepareEffects()
    {
        if (!_enabledPostEffects)
            return;
        // Must come first, because it may replace the effects and the compositer material that the
        // next lines work on.
        FollowLevel();
        // Keywords last on the material, so those of effects switched off since the last frame
        // have to go before the enabled ones set theirs again.
        DisableAllEffectsOnCompositer();
        var depths = DepthTextureMode.None;
        foreach (IPostProcessEffect effect in _allowedEffects)
        {
            if (!effect.IsEnabled())
                continue;
            try
            {
                effect.OnPreCameraRender(Camera, ColorSource);
            }
            catch (Exception error)
            {
                Log.Exception(error, effect);
            }
            depths |= effect.GetCameraFlags();
        }
        // Never set this to false here, because smoke and dust may need depths, too.
        if (depths != DepthTextureMode.None)
            Camera.NeedsDepthTexture = true;
        BindBuffersToCamera(Camera);
    }

    private void Composite()
    {
        if (!_enabledPostEffects || ColorSource is not { } source)
            return;
        RenderTexture? whole = null;
        RenderTexture? small = null;
        try
        {
            // 8 bits per channel suffice, because the composed image isn't HDR. Fewer bits would cause visible bands in the sky.
            if (HasFinalEffectEnable())
                whole = RenderTextureAllocator.GetTemporary(source.Width, source.Height, source.DepthBits, RenderTextureFormat.Rgba8);
            // Applying effects to each sample of each pixel would take several times as long.
            if (source.Samples > 1 && Array.Exists(_globalEffects, static effect => effect.IsEnabled()))
            {
                // From here on source is a copy with one sample, which the finally block has to
                // release. ColorSource stays with the camera.
                source = RenderTextureAllocator.GetTemporary(source.Description with { Samples = 1, DepthBits = 0 });
                Drawing.Copy(ColorSource, source);
            }
            if (NeedDownScaledSource())
                small = DownSample(source);
            // Additive effects are asked without a check of IsEnabled. A result without a texture,
            // such as that of a disabled bloom, is left out.
            foreach (IPostProcessEffect effect in _additiveEffects)
                if (Apply(effect, source, small) is { Texture: not null } result)
                    _textures.Add(result);
            _defaultCompositerMaterial?.DisableKeyword(AlphaOnKeyword);
            foreach (IPostProcessEffect effect in _globalEffects)
                if (effect.IsEnabled())
                    Apply(effect, source, small);

            CompositeEffects(source, whole);
            if (HasFinalEffectEnable())
                Finish(whole, small);
        }
        finally
        {
            RenderTextureAllocator.ReleaseTemporary(whole);
            ReleaseTextures(_textures);
            RenderTextureAllocator.ReleaseTemporary(small);
            if (source != ColorSource)
                RenderTextureAllocator.ReleaseTemporary(source);
        }
    }

    private RenderTexture DownSample(RenderTexture source)
    {
        RenderTexture small = RenderTextureAllocator.GetTemporary(
            source.Width / DownScale,
            source.Height / DownScale,
            24,
            source.ColorFormat
        );
        // The pass number belongs to the down sampler's shader, so a copy without that material
        // uses pass 0.
        Drawing.Copy(source, small, _defaultDownSamplerMaterial, _defaultDownSamplerMaterial is null ? 0 : _downSamplePass);
        return small;
    }

    /// <summary>
    /// Keeps a failing effect from ending the frame: the error is logged, and the remaining effects
    /// still run.
    /// </summary>
    private PostEffectResult Apply(IPostProcessEffect effect, RenderTexture source, RenderTexture? small)
    {
        try
        {
            return effect.ApplyPostProcessEffect(Camera, source, small);
        }
        catch (Exception error)
        {
            Log.Exception(error, effect);
            return PostEffectResult.Nothing;
        }
    }

    private void CompositeEffects(RenderTexture source, RenderTexture? whole)
    {
        if (_compositerEffect is { } compositer && compositer.IsEnabled())
        {
            compositer.CompositeEffects(source, whole, _textures);
            return;
        }
        if (_defaultCompositerMaterial is not { } material)
            return;
        foreach (PostEffectResult result in _textures)
            material.SetTexture(result.Property, result.Texture);
        // With final effects the image fills the whole temporary texture, and Finish applies the
        // viewport. Applying it in both draws would place the image twice.
        material.SetMatrix(_viewportProperty, whole is null ? CreateViewportMatrix() : CreateFullFrameViewportMatrix());
        material.Keywords[NoEffectsKeyword] = HasNoEffects(material);
        Drawing.Copy(source, whole ?? ColorDestination, material, material.IsKeywordEnabled(AlphaOnKeyword) ? FadedPass : CompositePass);
    }

    private static bool HasNoEffects(Material material)
    {
        foreach (string keyword in _effectKeywords)
            if (material.IsKeywordEnabled(keyword))
                return false;
        return true;
    }

    private void Finish(RenderTexture? whole, RenderTexture? small)
    {
        // Possible when a final effect became enabled after Composite had decided not to allocate
        // the texture.
        if (whole is null)
        {
            LogError("Temporary Destination cannot be null if there is Final Effects present in the stack.");
            return;
        }
        foreach (IPostProcessEffect effect in _finalEffects)
            if (effect.IsEnabled())
                Apply(effect, whole, small);
        if (_defaultCompositerMaterial is not { } material)
            return;
        material.SetMatrix(_viewportProperty, CreateViewportMatrix());
        Drawing.Copy(whole, ColorDestination, material, CopyPass);
    }
}

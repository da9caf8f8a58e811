/*
 * Keeps one shadow map's light values and writes them to the global shader properties again in
 * BeforeRender. ShadowMap.Render hands them over through SetParameters and also calls Bind
 * directly for its own drawing. Since the globals are shared, a Bind for another map overwrites
 * them, and binding again restores this map's values.
 */
namespace Zorvik.Graphics;

/// <summary>Sets the light parameters of a shadow map for all shaders, before its camera draws.</summary>
public sealed class ShadowMapCameraParameter : Component, ICameraHooks
{
    private ShadowMap.LightParameters _lightParameters;
    /// <summary>
    /// Null until the first SetParameters call; until then BindParameters leaves the globals
    /// untouched.
    /// </summary>
    private ShadowMap.ShadowUniforms? _uniforms;
    private float _shadowsDepthBias;
    private float _billboardShadowsDepthBias;
    private float _shadowsNormalBias;

    public ShadowMap? ShadowMap { get; set; }

    public void SetParameters(
        ShadowMap.LightParameters lightParameters,
        ShadowMap.ShadowUniforms uniforms,
        float shadowsDepthBias,
        float billboardShadowsDepthBias,
        float shadowsNormalBias
    )
    {
        // This copies a struct, so a later ShadowMap.UpdateLightParameters reaches this component
        // only with the next Render.
        _lightParameters = lightParameters;
        _uniforms = uniforms;
        _shadowsDepthBias = shadowsDepthBias;
        _billboardShadowsDepthBias = billboardShadowsDepthBias;
        _shadowsNormalBias = shadowsNormalBias;
    }

    public void BindParameters()
    {
        if (_uniforms is { } uniforms)
            Bind(_lightParameters, uniforms, _shadowsDepthBias, _billboardShadowsDepthBias, _shadowsNormalBias);
    }

    public void BeforeRender(Camera camera) => BindParameters();

    /// <summary>
    /// Both depth biases arrive in map depth, not metres: with a ZFar of 10, ShadowMap turns 0.02 m
    /// into 0.02 / 20 = 0.001.
    /// </summary>
    internal static void Bind(
        in ShadowMap.LightParameters light,
        ShadowMap.ShadowUniforms uniforms,
        float depthBias,
        float billboardDepthBias,
        float normalBias
    )
    {
        PropertyBlock all = Shader.Globals;
        all.SetMatrix(uniforms.ShadowMatrixProperty, light.ShadowMatrix);
        all.SetVector(uniforms.LmlightDirectionProperty, light.LightPosition);
        all.SetFloat(uniforms.ShadowDepthBiasProperty, depthBias);
        all.SetFloat(uniforms.BillboardShadowsDepthBiasProperty, billboardDepthBias);
        all.SetFloat(uniforms.ShadowsNormalBiasProperty, normalBias);
    }
}

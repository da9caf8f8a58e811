/*
 * Simulates drops as screen particles and composites them over the camera's image, refracting what
 * lies behind them. Initialize prepares the material, the particle system and the command list, or
 * turns the effect off if the shader or drop texture is missing. After that, OnPreCameraRender
 * advances the particles, and ApplyPostProcessEffect hands their current mesh to ApplyDroplets,
 * which draws, refracts, blurs and composites. One material carries the parameters through all
 * these passes, so the order of setting them and running the passes matters. The finished image
 * ends up in the source texture itself, not in the returned result.
 */
using Zorvik.Graphics;

namespace Zorvik.Rendering;

/// <summary>Draws raindrops that run over the image, as over a visor.</summary>
public sealed class RainDropletPostProcess : PostProcessEffect
{
    /// <summary>
    /// Indices of the shader's passes, so they must match the order in which the shader declares
    /// them. ApplyDroplets runs them as 0, 2, 1, 3, because the blur works on the refracted image.
    /// </summary>
    private const int DropsPass = 0;
    private const int BlurPass = 1;
    private const int RefractionPass = 2;
    private const int CompositePass = 3;

    /// <summary>
    /// The real ranges behind the distortion settings. SendParameters interpolates within them, so
    /// the default setting of 0.5 gives a frequency of 15.5, an amplitude of 0.055 and a variation
    /// of 30.
    /// </summary>
    private static readonly (float Min, float Max) _frequency = (1f, 30f);
    private static readonly (float Min, float Max) _amplitude = (0.01f, 0.1f);
    private static readonly (float Min, float Max) _variation = (10f, 50f);

    [Authored]
    internal Texture? _particleTexture;

    [Authored]
    internal Texture? _particleTrailTexture; // Stored, but not used.

    /// <summary>
    /// Read when Initialize sets up the particle system, so a later change has no effect until
    /// Initialize runs again.
    /// </summary>
    [Authored]
    internal int _maxParticlesCount = 10;

    [Authored]
    internal float _deformationPower = 100f;

    [Authored]
    internal RainDropletParticleEmitter _particleEmitter = new();

    [Authored]
    internal RainDropletParticleUpdater _particleUpdater = new();

    [Authored]
    internal Texture? _distortionTexture;

    [Authored]
    internal float _distortionFrequency = 0.5f;

    [Authored]
    internal float _distortionAmplitude = 0.5f;

    [Authored]
    internal float _distortionVariation = 0.5f;

    [Authored]
    internal int _blurDropletsPassCount = 1;

    [Authored]
    internal float _minRefraction = 0.02f;

    [Authored]
    internal float _maxRefraction = 0.4f;

    [Authored]
    internal float _densityThreshold = 0.6f;

    [Authored]
    internal float _blurSize = 0.8f;

    private readonly ScreenParticleSystem _screenParticleSystem = new();
    /// <summary>
    /// Exists from a successful Initialize until OnDisable. While it is null,
    /// ApplyPostProcessEffect leaves the image alone.
    /// </summary>
    private CommandList? _commandBuffer;
    private Matrix4x4 _orthoProjectionMatrix = Matrix4x4.Identity;

    public static class Uniforms
    {
        public static readonly PropertyId RainDropletTexProperty = "_RainDropletTex";
        public static readonly PropertyId ProjectionMatrixProperty = "_ProjectionMatrix";
        public static readonly PropertyId MainTexProperty = "_MainTex";
        public static readonly PropertyId DeformationPower = "_DeformationPower";
        public static readonly PropertyId DistortionParameters = "_DistortionParameters";
        public static readonly PropertyId DistortionTexProperty = "_DistortionTex";
        public static readonly PropertyId BlurDirectionProperty = "_BlurDirection";
        public static readonly PropertyId BlurParametersProperty = "_BlurParameters";
        public static readonly PropertyId DropletTexProperty = "_DropletTex";
        public static readonly PropertyId FramebufferDownscaledTexProperty = "_FrameBufDownTex";
        public static readonly PropertyId RefractionProperty = "_RefractionParams";
    }

    public Texture? ParticleTexture
    {
        get => _particleTexture;
        set => _particleTexture = value;
    }

    public Texture? ParticleTrailTexture
    {
        get => _particleTrailTexture;
        set => _particleTrailTexture = value;
    }

    public int MaxParticles
    {
        get => _maxParticlesCount;
        set => _maxParticlesCount = value;
    }

    /// <summary>How much drops distort the image. At 0 or less it stays unchanged.</summary>
    public float DeformationPower
    {
        get => _deformationPower;
        set => _deformationPower = value;
    }

    public RainDropletParticleEmitter ParticleEmitter
    {
        get => _particleEmitter;
        set => _particleEmitter = value;
    }

    public RainDropletParticleUpdater ParticleUpdater
    {
        get => _particleUpdater;
        set => _particleUpdater = value;
    }

    public Texture? DistortionTexture
    {
        get => _distortionTexture;
        set => _distortionTexture = value;
    }

    // How the distortion texture changes the shape of drops. Each value ranges from 0 to 1.
    public float DistortionFrequency
    {
        get => _distortionFrequency;
        set => _distortionFrequency = value;
    }

    public float DistortionAmplitude
    {
        get => _distortionAmplitude;
        set => _distortionAmplitude = value;
    }

    public float DistortionVariation
    {
        get => _distortionVariation;
        set => _distortionVariation = value;
    }

    public int BlurPassCount
    {
        get => _blurDropletsPassCount;
        set => _blurDropletsPassCount = value;
    }

    public float MinRefraction
    {
        get => _minRefraction;
        set => _minRefraction = value;
    }

    public float MaxRefraction
    {
        get => _maxRefraction;
        set => _maxRefraction = value;
    }

    /// <summary>The minimum opacity at which a drop refracts the image completely.</summary>
    public float DensityThreshold
    {
        get => _densityThreshold;
        set => _densityThreshold = value;
    }

    public float BlurSize
    {
        get => _blurSize;
        set => _blurSize = value;
    }

    /// <summary>Returns the drops' effector of this type; null if there is none.</summary>
    public T? GetScreenParticleEffector<T>()
        where T : class
    {
        // Searches the updater that the particle system holds, not _particleUpdater, and stops at
        // the first match in list order. A base class or interface as T also matches effectors
        // derived from it.
        if (_screenParticleSystem.Updater is { } updater)
            foreach (IScreenParticleEffector effector in updater.Effectors.Content)
                if (effector is T found)
                    return found;
        return null;
    }

    public override PostProcessEffectType GetEffectType() => PostProcessEffectType.Global;

    /// <summary>
    /// The drops are drawn, refracted and blurred at the size of the smaller copy. Without that
    /// copy, ApplyPostProcessEffect draws nothing.
    /// </summary>
    public override bool NeedDownScaledSource() => true;

    /// <summary>
    /// The pattern accepts two cases: no level settings, or settings that allow droplets. The base
    /// check runs first, so a second effect of this class is refused and logged whatever the
    /// quality level.
    /// </summary>
    public override bool IsAllowed(List<IPostProcessEffect> effects) =>
        base.IsAllowed(effects) && LevelSettings is null or { AllowRainDroplets: true };

    public override void Initialize(ZorvikCamera zorvikCamera, Camera camera)
    {
        base.Initialize(zorvikCamera, camera);
        if (!_enabled)
            return;
        // The built-in shader is only a fallback; an assigned shader is kept. This must precede
        // CreateMaterial, which builds the material from _shader.
        if (_shader == null)
            _shader = GraphicsManager.FindShader(GameShaders.RainDroplets);
        if (_shader == null || _particleTexture == null)
        {
            Logger.LogWarning(GetType().Name, "Some parameters are missing. Post effect cannot run.");
            // Clearing the flag also stops the particle updates in OnPreCameraRender, not just the
            // drawing.
            _enabled = false;
            return;
        }
        CreateMaterial();
        _screenParticleSystem.Initialize(_maxParticlesCount, _particleEmitter, _particleUpdater);
        _screenParticleSystem.Start();
        _commandBuffer = new CommandList("RainDropletPostProcess command buffer");
        // Maps the unit square to the whole target, so particle positions are fractions of the
        // screen: (0.5, 0.5), the emitter's default centre, lands in the middle at any resolution.
        _orthoProjectionMatrix = GraphicsHelper.CreateGPUOrthoMatrix(0f, 1f, 0f, 1f, -1f, 100f);
    }

    public override void OnPreCameraRender(Camera camera, RenderTexture? source)
    {
        if (_enabled)
            _screenParticleSystem.Update(camera);
    }

    public override PostEffectResult ApplyPostProcessEffect(
        Camera camera,
        RenderTexture sourceEffectTexture,
        RenderTexture? downScaledSource
    )
    {
        if (_enabled && _deformationPower > 0f && downScaledSource != null && Material is { } material && _commandBuffer is not null)
            ApplyDroplets(material, sourceEffectTexture, downScaledSource);
        // Carries no texture, because ApplyDroplets has already put the new image into
        // sourceEffectTexture.
        return new PostEffectResult(default, null, true);
    }

    protected override void OnDisable()
    {
        // The base method drops the material and detaches this copy from its parent. With the
        // command list gone too, nothing is drawn until Initialize has run again.
        base.OnDisable();
        _screenParticleSystem.Stop();
        _commandBuffer?.Clear();
        _commandBuffer = null;
    }

    /// <summary>
    /// Takes a temporary texture with the same size and colour format but no depth buffer. The
    /// caller must release it.
    /// </summary>
    private static RenderTexture Like(RenderTexture texture)
    {
        RenderTexture taken = RenderTextureAllocator.GetTemporary(texture.Width, texture.Height, 0, texture.ColorFormat);
        taken.Filter = FilterMode.Linear;
        return taken;
    }

    private void ApplyDroplets(Material material, RenderTexture source, RenderTexture small)
    {
        small.Filter = source.Filter = FilterMode.Linear;
        RenderTexture drops = Like(small);
        RenderTexture bent = Like(small);
        // Has the full description of the source, unlike the two smaller textures, because it
        // changes places with the source at the end.
        RenderTexture all = RenderTextureAllocator.GetTemporary(source.Description);
        // A temporary texture can still hold old pixels, and the mesh covers only the places with
        // drops. The rest must be transparent, or leftovers would count as drops.
        GraphicsHelper.ClearTexture(drops, Color.Clear, depth: false);
        // The material needs its matrix and textures before the command list runs, since the drops
        // pass reads them.
        SendParameters(material);
        // The list is reused for each image; without clearing, the draws recorded earlier would
        // run again.
        _commandBuffer!.Clear();
        _commandBuffer.SetTarget(drops);
        _commandBuffer.DrawMesh(_screenParticleSystem.ParticleMesh!.Mesh!, Matrix4x4.Identity, material, 0, DropsPass);
        _commandBuffer.Run();

        material.SetTexture(Uniforms.DropletTexProperty, drops);
        material.SetTexture(Uniforms.FramebufferDownscaledTexProperty, small);
        // Passes the refraction range as a start and a span, not as two limits: the defaults 0.02
        // and 0.4 become 0.02 and 0.38.
        material.SetVector(
            Uniforms.RefractionProperty,
            new Vector4(_minRefraction, _maxRefraction - _minRefraction, _densityThreshold, 0f)
        );
        // Reads the full-size source but writes at the reduced size, which makes the following
        // blur cheaper.
        GraphicsHelper.Blit(source, bent, material, RefractionPass);
        material.SetVector(Uniforms.BlurParametersProperty, new Vector4(_blurSize, 0f, 0f, 0f));
        // Each round blurs horizontally and then vertically, so a count of 2 means four draws. At
        // 0 or less the refracted image stays sharp.
        for (int i = 0; i < _blurDropletsPassCount; i++)
            BlurTexture(bent, material, Uniforms.BlurDirectionProperty, BlurPass);

        // The same property held the raw drops for the refraction pass. It must now point to the
        // refracted, blurred result, which the composite pass lays over the source.
        material.SetTexture(Uniforms.DropletTexProperty, bent);
        GraphicsHelper.Blit(source, all, material, CompositePass);
        // A pass can't safely read and write one texture, so the composite goes to a second one
        // and the two swap contents. Afterwards the variable all holds the old image, which is why
        // it can be released below.
        RenderTexture.Swap(source, all);
        ReadOnlySpan<RenderTexture> temporaryTextures = [drops, bent, all];
        foreach (RenderTexture texture in temporaryTextures)
            RenderTextureAllocator.ReleaseTemporary(texture);
    }

    private void SendParameters(Material material)
    {
        // Starts from a material without keywords, so none enabled earlier can select another
        // shader variant.
        material.Keywords.Clear();
        material.SetMatrix(Uniforms.ProjectionMatrixProperty, _orthoProjectionMatrix);
        _particleTexture!.Filter = FilterMode.Linear;
        material.SetTexture(Uniforms.RainDropletTexProperty, _particleTexture);
        material.SetFloat(Uniforms.DeformationPower, _deformationPower);
        material.SetVector(
            Uniforms.DistortionParameters,
            new Vector4(
                Between(_frequency, _distortionFrequency),
                Between(_amplitude, _distortionAmplitude),
                Between(_variation, _distortionVariation),
                0f
            )
        );
        material.SetTexture(Uniforms.DistortionTexProperty, _distortionTexture);

        static float Between((float Min, float Max) range, float share) => Maths.Lerp(range.Min, range.Max, share);
    }
}

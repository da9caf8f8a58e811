/*
 * Blurs what is out of focus in three passes at half resolution and gives the result to the
 * compositer. ApplyPostProcessEffect checks the quality settings, sends the lens values through
 * UpdateParameters and then draws back and forth between two temporary textures. GetCameraFlags
 * requests the depths, which PrepareEffects passes on before the camera renders. The keyword is
 * set during composition, which is early enough because additive effects run before the
 * compositer's draw.
 */
using Zorvik.Graphics;

namespace Zorvik.Rendering;

/// <summary>Blurs objects in front of and behind the plane of focus, as a lens does.</summary>
public sealed class DepthOfFieldPostProcess : PostProcessEffect
{
    public enum KernelSize
    {
        Small = 0,
        Medium = 1,
        Large = 2,
        VeryLarge = 3,
    }

    /// <summary>In metres.</summary>
    public const float FilmHeight = 0.024f;

    // The reference resolution, which makes the blur equally large on every screen.
    public const int DefaultScreenWidth = 1920;
    public const int DefaultScreenHeight = 1080;

    private const string Keyword = "DEPTH_OF_FIELD_ON";
    private const int FocusPass = 0;
    /// <summary>
    /// KernelSize is added to this, which gives passes 2 to 5. A fifth size would run into
    /// SmoothPass at 6.
    /// </summary>
    private const int FirstKernelPass = 2;
    private const int SmoothPass = 6;
    /// <summary>
    /// A share of the image's height: 54 of 1080 lines.
    /// </summary>
    private const float MaxCircleOfConfusion = 0.05f;

    /// <summary>
    /// Width and height of one pixel as shares of the frame, then the frame's size in pixels.
    /// </summary>
    public static readonly Vector4 DefaultFrameSize = new(
        1f / DefaultScreenWidth,
        1f / DefaultScreenHeight,
        DefaultScreenWidth,
        DefaultScreenHeight
    );

    [Authored]
    internal float _focusDistance = 3f;

    [Authored]
    internal float _aperture = 3f;

    [Authored]
    internal float _focalLength = 70f;

    [Authored]
    internal bool _useCameraFov;

    [Authored]
    internal KernelSize _kernelSize;

    public static class Uniforms
    {
        public static readonly PropertyId _DepthOfFieldTex = "_DepthOfFieldTex";
        public static readonly PropertyId _Distance = "_Distance";
        public static readonly PropertyId _LensCoeff = "_LensCoeff";
        public static readonly PropertyId _MaxCoC = "_MaxCoC";
        public static readonly PropertyId _RcpMaxCoC = "_RcpMaxCoC";
        public static readonly PropertyId _RcpAspect = "_RcpAspect";
        public static readonly PropertyId _MainTex = "_MainTex";
        public static readonly PropertyId _DefaultFrameSize = "_DefaultFrameSize";
    }

    /// <summary>In metres.</summary>
    public float FocusDistance
    {
        get => _focusDistance;
        set => _focusDistance = value;
    }

    /// <summary>The f-number. Smaller values blur more.</summary>
    public float Aperture
    {
        get => _aperture;
        set => _aperture = value;
    }

    /// <summary>The focal length in millimetres.</summary>
    public float FocalLength
    {
        get => _focalLength;
        set => _focalLength = value;
    }

    /// <summary>Whether the focal length is derived from the camera's field of view.</summary>
    public bool UseCameraFov
    {
        get => _useCameraFov;
        set => _useCameraFov = value;
    }

    public KernelSize BlurKernelSize
    {
        get => _kernelSize;
        set => _kernelSize = value;
    }

    public override PostProcessEffectType GetEffectType() => PostProcessEffectType.Additive;

    public override DepthTextureMode GetCameraFlags() => DepthTextureMode.Depth;

    public override void Initialize(ZorvikCamera zorvikCamera, Camera camera)
    {
        base.Initialize(zorvikCamera, camera);
        if (_enabled)
            CreateMaterial();
    }

    public override PostEffectResult ApplyPostProcessEffect(
        Camera camera,
        RenderTexture sourceEffectTexture,
        RenderTexture? downScaledSource
    )
    {
        // Checked for each image, because the settings can change. It can turn the effect off but
        // not on again.
        CheckQuality();
        if (!_enabled || Material is not { } material)
        {
            DisableEffectOnCompositer(Keyword);
            return new PostEffectResult(Uniforms._MainTex, null, true);
        }
        UpdateParameters(material, camera);
        ActivateEffectOnCompositer(Keyword);
        RenderTexture blurred = AllocateHalfSize(sourceEffectTexture);
        RenderTexture spread = AllocateHalfSize(sourceEffectTexture);
        sourceEffectTexture.Filter = spread.Filter = blurred.Filter = FilterMode.Linear;
        GraphicsHelper.Blit(sourceEffectTexture, blurred, material, FocusPass);
        // Each pass reads one texture and writes another, because it can't sample the one it draws
        // to. After the third pass the result is in blurred again.
        GraphicsHelper.Blit(blurred, spread, material, FirstKernelPass + (int)_kernelSize);
        GraphicsHelper.Blit(spread, blurred, material, SmoothPass);
        RenderTextureAllocator.ReleaseTemporary(spread);
        // The compositer still has to read blurred, so it isn't released here. True lets
        // ReleaseTextures give it back after the draw.
        return new PostEffectResult(Uniforms._DepthOfFieldTex, blurred, true);
    }

    private static RenderTexture AllocateHalfSize(RenderTexture source) =>
        RenderTextureAllocator.GetTemporary(source.Width / 2, source.Height / 2, 0, RenderTextureFormat.DefaultHdr);

    /// <summary>Disables the effect if the graphics API or the quality settings don't allow it.</summary>
    private void CheckQuality()
    {
        if (GraphicsCard.Api is GraphicsApi.OpenGlEs2)
        {
            Logger.LogError(GetType().Name, "Cannot run DOF as HDR render texture are not allowed.");
            _enabled = false;
        }
        else if (LevelSettings is { AllowDepthOfField: false })
            _enabled = false;
    }

    private void UpdateParameters(Material material, Camera camera)
    {
        material.Keywords.Clear();
        // In metres. A field of view of 60 degrees gives 0.012 / tan(30°) = 0.0208, or 20.8 mm.
        // Otherwise millimetres are converted, so 70 becomes 0.07.
        float focal = _useCameraFov ? FilmHeight * 0.5f / MathF.Tan(camera.FieldOfView * Maths.ToRadians * 0.5f) : _focalLength / 1000f;
        // A lens can't focus nearer than its focal length, and a smaller distance would make the
        // difference below negative.
        float distance = MathF.Max(_focusDistance, focal);
        material.SetFloat(Uniforms._Distance, distance);
        // Thin-lens formula for the circle of confusion. Dividing by FilmHeight makes it a share
        // of the image's height, and the 2 turns the diameter into a radius. The defaults give
        // 0.0049 / (2.93 * 3 * 0.024 * 2) = 0.0116.
        material.SetFloat(Uniforms._LensCoeff, focal * focal / ((distance - focal) * _aperture * FilmHeight * 2f));
        // The largest radius is 6, 10, 14 or 18 of 1080 lines, depending on the kernel. Small
        // gives 0.0056 and VeryLarge 0.0167, so these sizes stay under the limit of 0.05.
        float most = MathF.Min(MaxCircleOfConfusion, ((int)_kernelSize * 4f + 6f) / DefaultScreenHeight);
        material.SetFloat(Uniforms._MaxCoC, most);
        material.SetFloat(Uniforms._RcpMaxCoC, 1f / most);
        // The cast matters: as integers, 1080 / 1920 would be 0 and not 0.5625.
        material.SetFloat(Uniforms._RcpAspect, (float)DefaultScreenHeight / DefaultScreenWidth);
        material.SetVector(Uniforms._DefaultFrameSize, DefaultFrameSize);
    }
}

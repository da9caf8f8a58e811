/*
 * Recolours the composed image as a final effect. Finish calls ApplyPostProcessEffect with the
 * camera's temporary texture, and the pass changes that texture in place. The quality settings can
 * rule the effect out in IsAllowed and again in Initialize. LUTGenerator builds tables of the kind
 * that Grading takes.
 */
using Zorvik.Graphics;

namespace Zorvik.Rendering;

/// <summary>Changes the colours of the finished image by a lookup table.</summary>
public sealed class ColorGradingPostProcess : PostProcessEffect
{
    [Authored]
    internal Texture? _grading;

    /// <summary>
    /// Starts at 0, so the effect draws nothing until a strength is set.
    /// </summary>
    [Authored]
    internal float _gradingEffect;

    public static class Uniforms
    {
        public static readonly PropertyId ColorGradingProperty = "_ColorGrading";
        public static readonly PropertyId ColorGradingEffectProperty = "_ColorGradingEffect";
        public static readonly PropertyId MainTexProperty = "_MaintTex";
    }

    /// <summary>The lookup table for colours: a row of squares, one for each blue value. Red increases to the right, green upwards.</summary>
    public Texture? Grading
    {
        get => _grading;
        set
        {
            _grading = value;
            SendParameters();
        }
    }

    /// <summary>The strength of the colour change, from 0 for none to 1.</summary>
    public float GradingEffect
    {
        get => _gradingEffect;
        set
        {
            _gradingEffect = Maths.Clamp01(value);
            SendParameters();
        }
    }

    /// <summary>
    /// Missing level settings count as permission.
    /// </summary>
    private static bool IsQualityAllowed => LevelSettings is null or { AllowColorGrading: true };

    public override PostProcessEffectType GetEffectType() => PostProcessEffectType.Final;

    public override bool IsAllowed(List<IPostProcessEffect> effects) => base.IsAllowed(effects) && IsQualityAllowed;

    public override void Initialize(ZorvikCamera zorvikCamera, Camera camera)
    {
        base.Initialize(zorvikCamera, camera);
        // Can switch the effect off but not on, so one that was already disabled stays so.
        _enabled &= IsQualityAllowed;
        if (!_enabled)
            return;
        CreateMaterial();
        SendParameters();
    }

    /// <summary>
    /// Sends the values for each image, which also covers fields changed without the setters.
    /// </summary>
    public override void OnPreCameraRender(Camera camera, RenderTexture? source)
    {
        if (_enabled)
            SendParameters();
    }

    public override PostEffectResult ApplyPostProcessEffect(
        Camera camera,
        RenderTexture sourceEffectTexture,
        RenderTexture? downScaledSource
    )
    {
        // Without a table or a strength the image would stay as it is, so the pass is saved.
        if (!_enabled || _grading == null || _gradingEffect <= 0f || Material is not { } material)
            return new PostEffectResult(Uniforms.MainTexProperty, null, false);
        ApplyPass(sourceEffectTexture, material, 0);
        // Finish ignores this result, because the change is already in sourceEffectTexture.
        return new PostEffectResult(Uniforms.MainTexProperty, sourceEffectTexture, false);
    }

    private void SendParameters()
    {
        if (Material is not { } material)
            return;
        material.SetTexture(Uniforms.ColorGradingProperty, _grading);
        material.SetFloat(Uniforms.ColorGradingEffectProperty, _gradingEffect);
    }
}

/// <summary>Creates colour lookup tables.</summary>
public static class LUTGenerator
{
    /// <param name="colorAt">Returns the colour for a column and row.</param>
    public static Texture GenerateLut(int width, int height, Func<int, int, Color> colorAt)
    {
        var table = new Texture(width, height);
        var colors = new Color[width * height];
        // Rows lie one after another in the array, so a pixel's index is y * width + x. In a table
        // of 256x16, column 35 of row 5 is at 1315, and it lies at red 3 in the square for blue 2.
        for (int x = 0; x < width; x++)
        {
            for (int y = 0; y < height; y++)
                colors[y * width + x] = colorAt(x, y);
        }
        table.SetPixels(colors);
        return table;
    }
}

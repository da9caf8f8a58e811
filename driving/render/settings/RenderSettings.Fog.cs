/*
 * Holds the fog part of the level's settings and turns it into shader keywords and values. Each
 * property setter goes through `SetFog`, which stores the value and calls `ApplyFog` for all
 * materials, so a change shows without `ApplySettings`. `ApplyFog` picks the mode that the quality
 * profile allows, precomputes the factors for the linear and exponential formulas, and turns on
 * the keyword of one mode.
 */
using Zorvik.Graphics;

namespace Zorvik.Rendering;

public enum FogMode
{
    Linear = 1,
    Exponential = 2,
    ExponentialSquared = 3,
}

public partial class RenderSettings
{
    public const string LinearFogKeyword = "ZORVIK_FOG_LINEAR";
    public const string ExpFogKeyword = "ZORVIK_FOG_EXP";
    public const string Exp2FogKeyword = "ZORVIK_FOG_EXP2";

    /// <summary>The minimum length of the fog in metres, used if it ends where it starts.</summary>
    private const float MinFogLength = 0.01f;

    [Authored]
    internal bool _fog;

    [Authored]
    internal FogMode _fogMode = FogMode.Linear;

    [Authored]
    internal Color _fogColor = new(1f, 0.92f, 0.016f);

    [Authored]
    internal float _fogRatioMax = 1f;

    [Authored]
    internal float _fogDensity;

    [Authored]
    internal float _fogStartDistance;

    [Authored]
    internal float _fogEndDistance = 2000f;

    /// <summary>
    /// Its ramp begins at `_fogStartDistance`, like that of the normal fog.
    /// </summary>
    [Authored]
    internal float _backgroundFogEndDistance = 5000f;

    [Authored]
    internal float _fogTransitionRatio = 1f;

    public bool Fog
    {
        get => _fog;
        set => SetFog(ref _fog, value);
    }

    public FogMode FogMode
    {
        get => _fogMode;
        set => SetFog(ref _fogMode, value);
    }

    public Color FogColor
    {
        get => _fogColor;
        set => SetFog(ref _fogColor, value);
    }

    /// <summary>
    /// The maximum opacity of the fog. No shader uses this value, <see cref="BackgroundFogEndDistance"/> or <see cref="FogTransitionRatio"/>.
    /// </summary>
    public float FogRatioMax
    {
        get => _fogRatioMax;
        set => SetFog(ref _fogRatioMax, value);
    }

    /// <summary>The density of the fog in the exponential modes.</summary>
    public float FogDensity
    {
        get => _fogDensity;
        set => SetFog(ref _fogDensity, value);
    }

    /// <summary>The distance at which the fog starts in linear mode, in metres.</summary>
    public float FogStartDistance
    {
        get => _fogStartDistance;
        set => SetFog(ref _fogStartDistance, value);
    }

    public float FogEndDistance
    {
        get => _fogEndDistance;
        set => SetFog(ref _fogEndDistance, value);
    }

    public float BackgroundFogEndDistance
    {
        get => _backgroundFogEndDistance;
        set => SetFog(ref _backgroundFogEndDistance, value);
    }

    public float FogTransitionRatio
    {
        get => _fogTransitionRatio;
        set => SetFog(ref _fogTransitionRatio, value);
    }

    /// <param name="material">The material that gets its own fog; null sets the fog of all materials.</param>
    public virtual void ApplyFog(Material? material)
    {
        // Keywords and values must go to the same target, either the material or the global state.
        KeywordSet keywords = material != null ? material.Keywords : Shader.GlobalKeywords;
        if (!_fog)
        {
            // Zero is none of the modes, so this turns all three keywords off.
            Choose(0);
            return;
        }
        // The fallback changes only this copy, so the chosen mode survives a change of quality.
        // Without a profile the fog is linear too, hence the distances matter even for a level
        // with exponential fog.
        FogMode mode = _fogMode;
        if (
            mode is FogMode.Exponential or FogMode.ExponentialSquared
            && GraphicsQualityManager.QualityProfile is not { FogExponential: true }
        )
            mode = FogMode.Linear;
        IPropertyHolder values = material != null ? material : Shader.Globals;
        (float ramp, float rampOffset) = Ramp(_fogStartDistance, _fogEndDistance);
        (float far, float farOffset) = Ramp(_fogStartDistance, _backgroundFogEndDistance);
        // Dividing by these factors lets a shader use powers of two: e^(-d·x) equals 2^(-(d / ln
        // 2)·x), and the squared form needs d / √(ln 2). A density of 0.01 gives about 0.0144 and
        // 0.0120.
        float ln2 = MathF.Log(2f);
        values.SetVector(Uniforms.FogParamsProperty, new Vector4(_fogDensity / MathF.Sqrt(ln2), _fogDensity / ln2, ramp, rampOffset));
        values.SetColor(Uniforms.FogColor, ComputeFogColor());
        // The last two values are complements, so the default ratios of 1 are passed as 0, and a
        // maximum opacity of 0.8 as 0.2.
        values.SetVector(
            Uniforms.FogAdditionalParamsProperty,
            new Vector4(far, farOffset, 1f - Maths.Clamp01(_fogTransitionRatio), 1f - Maths.Clamp01(_fogRatioMax))
        );
        values.SetFloat(Uniforms.FogActivated, 1f);
        if (mode is >= FogMode.Linear and <= FogMode.ExponentialSquared)
            Choose(mode);

        void Choose(FogMode chosen)
        {
            keywords[LinearFogKeyword] = chosen == FogMode.Linear;
            keywords[ExpFogKeyword] = chosen == FogMode.Exponential;
            keywords[Exp2FogKeyword] = chosen == FogMode.ExponentialSquared;
        }
    }

    /// <summary>
    /// Overrides affect the global fog and that of single materials, because `ApplyFog` asks here
    /// in both cases.
    /// </summary>
    protected virtual Color ComputeFogColor() => _fogColor;

    /// <summary>
    /// Returns factors for distance * Scale + Offset, which is 1 at the start and 0 at the end.
    /// From 0 to 2000 they are -0.0005 and 1, so 500 m gives 0.75.
    /// </summary>
    private static (float Scale, float Offset) Ramp(float start, float end)
    {
        float length = end - start;
        // Prevents a division by zero. With both distances at 100, the ramp falls from 1 to 0
        // between 99.99 and 100.
        if (MathF.Abs(length) < MinFogLength)
            length = MinFogLength;
        return (-1f / length, end / length);
    }

    /// <summary>
    /// The field must be set first, since `ApplyFog` reads the fields and not the new value.
    /// </summary>
    private void SetFog<T>(ref T setting, T value)
    {
        setting = value;
        ApplyFog(null);
    }
}

/*
 * Translates between the editor-like choices for a standard material and the keywords, shader
 * properties and queue that store them. The static methods keep no state of their own: each getter
 * derives its answer from the material or colour it is given. Blend mode and queue are separate,
 * so after SetBlendMode a caller uses SetAlphaStatus to place a transparent material in the
 * drawing order. The mask methods convert between a texture coordinate set and the colour channel
 * that stands for it.
 */
namespace Zorvik.Graphics;

/// <summary>Interprets and sets the values of standard materials.</summary>
public sealed class StandardShaderHelper : Component
{
    public const string DetailKeyword = "_DETAIL";
    public const string CustomLightmapKeyword = "_CUSTOM_LIGHTMAP";
    public const string EmissiveKeyword = "_EMISSIVE";
    public const string ReflectiveKeyword = "_REFLECTIVE";

    // The values for blend factors and culling in stored materials.
    private const int Zero = 0;
    private const int One = 1;
    private const int SourceAlpha = 5;
    private const int OneMinusSourceAlpha = 10;
    private const int CullOff = 0;
    private const int CullBack = 2;

    private static readonly PropertyId _sourceBlend = "_SrcBlend";
    private static readonly PropertyId _destinationBlend = "_DstBlend";
    private static readonly PropertyId _depthWrite = "_ZWrite";
    private static readonly PropertyId _colorMask = "_ColorMask";
    private static readonly PropertyId _cull = "_Cull";

    /// <summary>The options with their keywords. If a material has several of the keywords, the first one counts.</summary>
    private static readonly (StandardOption Option, string Keyword)[] _options =
    [
        (StandardOption.Lightmap, CustomLightmapKeyword),
        (StandardOption.Detail, DetailKeyword),
        (StandardOption.Emissive, EmissiveKeyword),
    ];

    public enum StandardOption
    {
        None = 0,
        Detail = 1,
        Lightmap = 2,
        Emissive = 3,
    }

    public enum BlendMode
    {
        Opaque = 0,
        Transparent = 1,
    }

    /// <summary>The position of a transparent material in the drawing order.</summary>
    public enum AlphaStatus
    {
        Default = 0,
        ShadowReceiver = 1,
        BehindVegetation = 2,
    }

    [Flags]
    public enum ColorWriteMask
    {
        Alpha = 1,
        Blue = 2,
        Green = 4,
        Red = 8,
        All = 15,
    }

    public enum UVSet
    {
        UV0 = 0,
        UV1 = 1,
        UV2 = 2,
        UV3 = 3,
    }

    private StandardShaderHelper() { }

    public static StandardOption GetOption(Material material)
    {
        // The array order decides, so a material with both the detail and the lightmap keyword
        // counts as Lightmap.
        foreach ((StandardOption option, string keyword) in _options)
            if (material.Keywords[keyword])
                return option;
        return StandardOption.None;
    }

    public static void SetOption(Material material, StandardOption option)
    {
        // Writes all three keywords, which leaves at most one of them on. None matches no entry
        // and therefore clears them all. The reflective keyword is not in the array and keeps its
        // state.
        foreach ((StandardOption other, string keyword) in _options)
            material.Keywords[keyword] = other == option;
    }

    public static bool GetReflective(Material material) => material.Keywords[ReflectiveKeyword];

    public static void SetReflective(Material material, bool enabled) => material.Keywords[ReflectiveKeyword] = enabled;

    /// <summary>
    /// Default also covers every queue that is not one of the two special ones, including those of
    /// opaque materials.
    /// </summary>
    public static AlphaStatus GetAlphaStatus(Material material) =>
        material.Queue switch
        {
            SceneQueues.ShadowReceiver => AlphaStatus.ShadowReceiver,
            SceneQueues.BehindVegetation => AlphaStatus.BehindVegetation,
            _ => AlphaStatus.Default,
        };

    /// <summary>Sets the position of a transparent material in the drawing order. Opaque materials keep their queue.</summary>
    public static void SetAlphaStatus(Material material, AlphaStatus alphaStatus, BlendMode blendMode)
    {
        if (blendMode is not BlendMode.Transparent)
            return;
        material.Queue = alphaStatus switch
        {
            AlphaStatus.ShadowReceiver => SceneQueues.ShadowReceiver,
            AlphaStatus.BehindVegetation => SceneQueues.BehindVegetation,
            _ => RenderQueue.Transparent,
        };
    }

    /// <summary>
    /// Depth writing alone decides the mode, so SetBlendMode must keep writing 1 for opaque and 0
    /// for transparent materials, or the mode can't be read back.
    /// </summary>
    public static BlendMode GetBlendMode(Material material) => material.GetInt(_depthWrite) == 1 ? BlendMode.Opaque : BlendMode.Transparent;

    public static void SetBlendMode(Material material, BlendMode blendMode)
    {
        switch (blendMode)
        {
            case BlendMode.Opaque:
                // Factors One and Zero replace the colour behind the surface completely, and back
                // faces are culled.
                Set("", One, Zero, depthWrite: 1, ColorWriteMask.All, CullBack);
                break;
            case BlendMode.Transparent:
                // Mixes by source alpha: at alpha 0.25, a quarter of the new colour is added to
                // three quarters of the old one. The mask is 15 without 1, so 14, which leaves the
                // target's alpha untouched. Both sides of the surface are drawn.
                Set("Transparent", SourceAlpha, OneMinusSourceAlpha, depthWrite: 0, ColorWriteMask.All & ~ColorWriteMask.Alpha, CullOff);
                break;
        }

        void Set(string renderType, int source, int destination, int depthWrite, ColorWriteMask mask, int cull)
        {
            material.SetTag("RenderType", renderType);
            material.SetInt(_sourceBlend, source);
            material.SetInt(_destinationBlend, destination);
            material.SetInt(_depthWrite, depthWrite);
            material.SetFloat(_colorMask, (float)mask);
            material.SetFloat(_cull, cull);
        }
    }

    /// <summary>Returns the set of texture coordinates that a mask colour selects.</summary>
    public static UVSet GetDetailMask(Color colorMask)
    {
        const float full = 0.9f;
        // The first channel above 0.9 wins, in the order green, blue, alpha. Red is never tested,
        // because UV0 is the fallback. White therefore gives UV1, and red with full alpha gives
        // UV3.
        return colorMask.G > full ? UVSet.UV1
            : colorMask.B > full ? UVSet.UV2
            : colorMask.A > full ? UVSet.UV3
            : UVSet.UV0;
    }

    /// <summary>
    /// Inverse of GetDetailMask. Alpha must stay 0 for UV0, since an opaque red would be read back
    /// as UV3.
    /// </summary>
    public static Color GetColorForMask(UVSet mask) =>
        mask switch
        {
            UVSet.UV1 => new Color(0f, 1f, 0f, 0f),
            UVSet.UV2 => new Color(0f, 0f, 1f, 0f),
            UVSet.UV3 => new Color(0f, 0f, 0f, 1f),
            _ => new Color(1f, 0f, 0f, 0f),
        };
}

/*
 * Registers the effects that turn one image into another, and the compositer that joins their
 * results. Most passes come from the local Whole, which pairs the full-screen state with the
 * defines that select a part of the source. Simple effects go through the local Define, while the
 * compositer and FXAA list their own properties. Passes keep the order in which they are listed,
 * so code that picks a pass by its index depends on that order.
 */
namespace Zorvik.Graphics;

// Effects on whole images.
internal static partial class GameShaders
{
    public const string Fade = "Zorvik/Legacy/FX/Fade";
    public const string RadialBlur = "Zorvik/Legacy/FX/RadialBlur";
    public const string Bloom = "Zorvik/Legacy/FX/Bloom";
    public const string LightShaft = "Zorvik/Legacy/FX/LightShaft";
    public const string DepthOfField = "Zorvik/Legacy/FX/DepthOfField";
    public const string FXAA = "Zorvik/Legacy/FX/FXAA III";
    public const string ColorGrading = "Zorvik/Legacy/FX/ColorGrading";
    public const string LensFlares = "Zorvik/Legacy/FX/LensFlare/Flares";
    public const string LensFlareOccluder = "Zorvik/Legacy/FX/LensFlare/Occluder";
    public const string Compositer = "Zorvik/Legacy/FX/Compositer";

    /// <summary>
    /// Shared by the effects here, so that one keyword switches them all to HDR images.
    /// </summary>
    private static readonly ShaderKeyword _hdr = ShaderKeyword.Branch("_HDR_ON");

    private static void DefinePostProcessEffects()
    {
        // "Composite" and "Fade in" have no defines, so they run the same code and differ only in
        // blending. "Fade in" uses separate alpha factors to keep an opaque target opaque: an
        // alpha of 0.25 over 1 gives 0.25 + 1 * 0.75 = 1, whereas the colour factors would give
        // 0.0625 + 0.75 = 0.8125.
        Shader.Define(
            new ShaderDefinition(Compositer, "compositer.glsl")
            {
                Properties =
                [
                    ShaderProperty.Texture("_MainTex"),
                    ShaderProperty.Texture("_DepthOfFieldTex"),
                    ShaderProperty.Texture("_BloomTex"),
                    ShaderProperty.Texture("_LightShaftTex"),
                    ShaderProperty.Texture("_LensFlareTex"),
                    ShaderProperty.Texture("_VignetteTex"),
                    ShaderProperty.Float("_Exposure", 1f),
                ],
                Keywords =
                [
                    _hdr,
                    ShaderKeyword.Branch("_ALPHA_ON"),
                    ShaderKeyword.Branch("DEPTH_OF_FIELD_ON"),
                    ShaderKeyword.Branch("BLOOM_ON"),
                    ShaderKeyword.Branch("LIGHTSHAFT_ON"),
                    ShaderKeyword.Branch("LENSFLARE_ON"),
                    ShaderKeyword.Branch("VIGNETTING_ON"),
                    ShaderKeyword.Branch("FILMGRAIN_ON"),
                    ShaderKeyword.Branch("TONEMAP_REINHARD"),
                    ShaderKeyword.Branch("TONEMAP_UNCHARTED"),
                    ShaderKeyword.Branch("TONEMAP_ACES_FITTED"),
                    ShaderKeyword.Variant("PLAIN"),
                ],
                Passes =
                [
                    Whole("Composite"),
                    Whole("Copy", "COPY"),
                    // For images whose edges fade into the background. This is a separate pass, because blending takes longer.
                    new("Fade in")
                    {
                        State = RenderState.FullScreen with
                        {
                            SourceBlend = BlendFactor.SourceAlpha,
                            DestinationBlend = BlendFactor.OneMinusSourceAlpha,
                            SourceAlphaBlend = BlendFactor.One,
                            DestinationAlphaBlend = BlendFactor.OneMinusSourceAlpha,
                        },
                    },
                ],
            }
        );
        Define(Fade, "fade.glsl", Whole("Main"));
        Define(RadialBlur, "radial-blur.glsl", Whole("Main"));
        // "Combine" and "Downscale" run the same code, as neither has a define. The blend factor
        // One for the destination makes "Combine" add to what the target holds, while "Downscale"
        // keeps the plain full-screen state.
        Define(
            Bloom,
            "bloom.glsl",
            Whole("Threshold", "THRESHOLD"),
            Whole("Blur", "BLUR"),
            Whole("Combine") with
            {
                State = RenderState.FullScreen with { DestinationBlend = BlendFactor.One },
            },
            Whole("Downscale")
        );
        Define(LightShaft, "light-shaft.glsl", Whole("Shafts"), Whole("Blur", "BLUR"));
        // One source gives seven passes, each chosen by its own define, from index 0 for "Focus"
        // to index 6 for "Smooth".
        Define(
            DepthOfField,
            "depth-of-field.glsl",
            Whole("Focus", "FOCUS"),
            Whole("Sharp", "SHARP"),
            Whole("Small", "SMALL"),
            Whole("Medium", "MEDIUM"),
            Whole("Large", "LARGE"),
            Whole("Very large", "VERY_LARGE"),
            Whole("Smooth", "SMOOTH")
        );
        // Defined directly, because the edge settings are needed besides the image. "Low" is the
        // source without defines, and the other two passes each add one.
        Shader.Define(
            new ShaderDefinition(FXAA, "fxaa.glsl")
            {
                Properties =
                [
                    ShaderProperty.Texture("_MainTex"),
                    ShaderProperty.Float("_EdgeThreshold", 0.063f),
                    ShaderProperty.Float("_EdgeThresholdMin", 0.0312f),
                    ShaderProperty.Float("_EdgeSharpness", 6f),
                ],
                Keywords = [_hdr],
                // The last pass corrects the edges of images with a transparent background.
                Passes = [Whole("Low"), Whole("High", "HIGH"), Whole("Cut out", "CUT_OUT")],
            }
        );
        Define(ColorGrading, "color-grading.glsl", Whole("Main"));
        // Flares add their light to the image, so overlapping ones become brighter instead of
        // hiding each other. The occluder below shares this source, and its OCCLUDER define
        // selects the other part.
        Define(
            LensFlares,
            "lens-flare.glsl",
            new ShaderPass("Main") { State = RenderState.FullScreen with { DestinationBlend = BlendFactor.One } }
        );
        // Writes only to the image's alpha channel, so it is invisible.
        Define(
            LensFlareOccluder,
            "lens-flare.glsl",
            new ShaderPass("Main")
            {
                State = new RenderState
                {
                    DepthWrite = 0,
                    Cull = CullMode.Off,
                    ColorMask = ColorMask.Alpha,
                },
                Defines = ["OCCLUDER"],
            }
        );

        // Registers an effect whose only declared property is the image. An effect that needs more
        // declared properties must call Shader.Define itself.
        static void Define(string name, string source, params ShaderPass[] passes) =>
            Shader.Define(
                new ShaderDefinition(name, source)
                {
                    Properties = [ShaderProperty.Texture("_MainTex")],
                    Keywords = [_hdr],
                    Passes = passes,
                }
            );

        // Without further arguments, the list of defines is empty and the pass runs the plain
        // version of the source.
        static ShaderPass Whole(string name, params string[] defines) => new(name) { State = RenderState.FullScreen, Defines = defines };
    }
}

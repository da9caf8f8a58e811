/*
 * Registers the shaders that compute lightmaps. The depth shader has its own source, while the
 * others run lightmap.glsl, where a single define selects the step. The local Define gives these
 * steps the same textures, tiling and keywords, so a material can be set up alike for each of
 * them. The second blur exists once per colour channel, which lets four results share one texture.
 */
using Zorvik.TrackCommon;

namespace Zorvik.Graphics;

// Shaders for lightmaps, which are computed while a track loads.
internal static partial class GameShaders
{
    public const string LightDepths = "Zorvik/Lightmap/RenderZ";
    public const string LightPositions = "Zorvik/Lightmap/CreatePosition";
    public const string LightHits = "Zorvik/Lightmap/CreateDepth";
    public const string LightEdges = "Zorvik/Lightmap/ExtendDepth";
    public const string LightResult = "Zorvik/Lightmap/CreateLightmap";
    public const string LightBlur = "Zorvik/Lightmap/HBlur";

    /// <summary>The start of four shader names. A letter for the colour channel follows: R, G, B or A.</summary>
    public const string LightBlurInto = "Zorvik/Lightmap/VBlur";

    /// <summary>The tag of shaders whose objects cast shadows into lightmaps.</summary>
    private const string ShadeTag = "LMReplaceShader";

    /// <summary>
    /// The light depth shader and the ground shader both take this dictionary, so their tag values
    /// match.
    /// </summary>
    private static readonly Dictionary<string, string> _opaqueShadowTags = new() { [ShadeTag] = "Opaque" };

    private static void DefineLightmaps()
    {
        // With this state, triangles are drawn whichever way they face and whatever depth the
        // target holds.
        var flat = new RenderState
        {
            Cull = CullMode.Off,
            DepthTest = DepthTest.Always,
            DepthWrite = 0,
        };
        Shader.Define(
            new ShaderDefinition(LightDepths, "render-z.glsl")
            {
                Tags = _opaqueShadowTags,
                Defines = ["BIASED"],
                Passes = [new("Depth") { State = new RenderState { Cull = CullMode.Off } }],
            }
        );
        Define(LightPositions, "POSITIONS", flat);
        Define(LightHits, "HITS", flat);
        Define(LightEdges, "EDGES", RenderState.FullScreen);
        Define(LightResult, "RESULT", RenderState.FullScreen);
        Define(LightBlur, "BLUR_ALONG", RenderState.FullScreen);
        DefineBlurInto("R", ColorMask.Red);
        DefineBlurInto("G", ColorMask.Green);
        DefineBlurInto("B", ColorMask.Blue);
        DefineBlurInto("A", ColorMask.Alpha);

        // The letter and the mask must agree. "G" with ColorMask.Green defines
        // "Zorvik/Lightmap/VBlurG", which leaves the red, green-free and alpha contents of the
        // target alone.
        static void DefineBlurInto(string letter, ColorMask mask) =>
            Define(LightBlurInto + letter, "BLUR_ACROSS", RenderState.FullScreen with { ColorMask = mask });

        // The black texture is passed as a function, so this code doesn't fetch it while the
        // assembly loads. The default tiling of 1 and offset of 0 leave coordinates unchanged.
        static void Define(string name, string step, RenderState state) =>
            Shader.Define(
                new ShaderDefinition(name, "lightmap.glsl")
                {
                    Defines = [step],
                    Passes = [new("Main") { State = state }],
                    Properties =
                    [
                        ShaderProperty.Texture("_MainTex"),
                        ShaderProperty.Texture("positionTexture"),
                        ShaderProperty.Texture("additiveTexture", static () => RuntimeLightmapTools.BlackTexture),
                        ShaderProperty.Vector("bakeTilingOffset", new Vector4(1f, 1f, 0f, 0f)),
                    ],
                    Keywords = [ShaderKeyword.Branch("V_BLUR_BAKE_ON", "bake"), ShaderKeyword.Branch("V_BLUR_BAKE_OFF", "bake")],
                }
            );
    }
}

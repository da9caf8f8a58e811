/*
 * Registers the shaders for trails, curves, projected images and stickers. Trails, curves and
 * projections are drawn in the transparent queue, on top of the solid scene. The sticker and body
 * map shaders use the full-screen state instead, because they fill an image. Define in the main
 * part of the class calls DefineRibbons once, while the assembly loads.
 */
namespace Zorvik.Graphics;

// Shaders for ribbons, projected images and stickers.
internal static partial class GameShaders
{
    public const string Trail = "Zorvik/Legacy/FX/Trail";
    public const string BezierGraph = "Zorvik/Legacy/FX/BezierGraph";
    public const string Projected = "Zorvik/Legacy/FX/Projector";
    public const string BaseStickerShader = "Zorvik/Legacy/FX/StickerGenerator";
    public const string BodyMap = "Zorvik/Legacy/FX/StickerBodyMap";

    private static void DefineRibbons()
    {
        // Culling is off, because a ribbon is a flat strip that would vanish when seen from
        // behind. Both passes of the curve shader start from this state too, and only the depth
        // test tells them apart.
        RenderState over = RenderState.Transparent with { Cull = CullMode.Off };
        Shader.Define(
            new ShaderDefinition(Trail, "trail.glsl")
            {
                Queue = RenderQueue.Transparent,
                Properties =
                [
                    ShaderProperty.Float("_Radius", 1f),
                    ShaderProperty.Float("_Completion", 1f),
                    ShaderProperty.Float("_StartExtremityFade"),
                    ShaderProperty.Float("_EndExtremityFade"),
                    ShaderProperty.Color("_Color", Color.White),
                ],
                Passes = [new("Main") { State = over }],
            }
        );
        // The first pass is hidden by objects, the second one is drawn over them.
        Shader.Define(
            new ShaderDefinition(BezierGraph, "bezier-graph.glsl")
            {
                Queue = RenderQueue.Transparent,
                Properties = [ShaderProperty.Color("_Color", Color.White), ShaderProperty.Color("_HighlightColor", Color.White)],
                Passes = [new("Hidden") { State = over }, new("Ribbon") { State = over with { DepthTest = DepthTest.Always } }],
            }
        );
        // One shader serves stickers with different blending, because the material supplies the
        // blend factors and the colour mask as numbers. Unless a material changes them, the source
        // factors are 1.
        Shader.Define(
            new ShaderDefinition(BaseStickerShader, "sticker.glsl")
            {
                Properties =
                [
                    ShaderProperty.Texture("_MainTex"),
                    ShaderProperty.Texture("_MainTexMask"),
                    ShaderProperty.Vector("_Rect", new Vector4(0f, 0f, 1f, 1f)),
                    ShaderProperty.Color("_Color0", Color.White),
                    ShaderProperty.Color("_Color1", Color.White),
                    ShaderProperty.Color("_Color2", Color.White),
                    ShaderProperty.Float("_BlendSrcFactor", 1f),
                    ShaderProperty.Float("_BlendDstFactor"),
                    ShaderProperty.Float("_BlendSrcAlphaFactor", 1f),
                    ShaderProperty.Float("_BlendDstAlphaFactor"),
                    ShaderProperty.Float("_ColorMask", 15f),
                    ShaderProperty.Float("_StickerProjection"),
                ],
                Passes =
                [
                    new("Main")
                    {
                        // These strings are names of properties, not of blend modes. They must
                        // match the names declared above exactly, so rename both together.
                        State = RenderState.FullScreen with
                        {
                            SourceBlend = "_BlendSrcFactor",
                            DestinationBlend = "_BlendDstFactor",
                            SourceAlphaBlend = "_BlendSrcAlphaFactor",
                            DestinationAlphaBlend = "_BlendDstAlphaFactor",
                            ColorMask = "_ColorMask",
                        },
                    },
                ],
            }
        );
        Shader.Define(new ShaderDefinition(BodyMap, "body-map.glsl") { Passes = [new("Main") { State = RenderState.FullScreen }] });
        // Projected light is added to the surface below, so black parts of the image leave it
        // unchanged.
        Shader.Define(
            new ShaderDefinition(Projected, "projected.glsl")
            {
                Queue = RenderQueue.Transparent,
                Properties = [ShaderProperty.Texture("_MainTex"), ShaderProperty.Color("_Color", Color.White)],
                Passes = [new("Main") { State = RenderState.Additive }],
            }
        );
    }
}

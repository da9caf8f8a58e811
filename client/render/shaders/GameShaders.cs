using System.Runtime.CompilerServices;

namespace Zorvik.Graphics;

/// <summary>The game's own rows of the shader table.</summary>
internal static class GameShaders
{
    /// <summary>Shows a car's paint and its livery.</summary>
    public const string CarBody = "Vehicle/Kivo/Opaque";

    [ModuleInitializer]
    internal static void Define()
    {
        ShaderSources.Add(typeof(GameShaders).Assembly);
        Shader.Define(new ShaderSheet("Zorvik/Legacy/FX/Compositer", "compositer.glsl")
        {
            Properties = [ShaderProperty.Texture("_MainTex")],
            Keywords = [ShaderKeyword.Branch("_HDR_ON"), ShaderKeyword.Branch("_ALPHA_ON")],
            Passes = [new("Composite") { State = RenderState.FullScreen }, new("Copy") { State = RenderState.FullScreen, Defines = ["COPY"] }],
        });
        Shader.Define(new ShaderSheet("Zorvik/Legacy/FX/DownSampler", "down-sampler.glsl")
        {
            Properties = [ShaderProperty.Texture("_MainTex")],
            Passes = [new("Main") { State = RenderState.FullScreen }],
        });
        Shader.Define(new ShaderSheet("Zorvik/UI/Minimap", "minimap.glsl")
        {
            Queue = RenderQueue.Overlay,
            Properties = [ShaderProperty.Color("_Color", Color.White), ShaderProperty.Float("_Shape")],
            Passes = [new("Main") { State = RenderState.Transparent with { Cull = CullMode.Off, DepthTest = DepthTest.Always } }],
        });
        ShaderSheet surface = BuiltInShaders.Surface.Sheet;
        // Without a pass for depths it throws no shadow. Soft outlines need what lies behind to be drawn before.
        Shader.Define(surface with
        {
            Name = TrackCommon.BillboardTrackManager.DefaultShaderName, Source = "billboard.glsl", Queue = SceneQueues.FirstBillboard,
            Properties = [.. surface.Properties, ShaderProperty.Texture("_NormalTex"), ShaderProperty.Float("_tangentPosition")],
            Passes =
            [
                new("Main")
                {
                    State = RenderState.Transparent with { DepthWrite = 1, Cull = CullMode.Off, ColorMask = ColorMask.Red | ColorMask.Green | ColorMask.Blue },
                },
            ],
        });
        Shader.Define(surface with
        {
            Name = CarBody, Source = "car-body.glsl",
            Properties =
            [
                .. surface.Properties, ShaderProperty.Texture("_TatooTex", static () => Texture.Transparent), ShaderProperty.Texture("_CarbonTex"),
                ShaderProperty.Color("_carbonColor", Color.White), ShaderProperty.Color("_rampColorA", Color.White),
                ShaderProperty.Color("_rampColorB", Color.Black), ShaderProperty.Float("_rampExposant", 5f),
                ShaderProperty.Float("_reflectivity", 1f),
            ],
            Keywords =
            [
                .. surface.Keywords, ShaderKeyword.Branch("_MODE_BRIGHT", "paint"), ShaderKeyword.Branch("_MODE_MATTE", "paint"),
                ShaderKeyword.Branch("_MODE_CARBON", "paint"),
            ],
        });
    }
}

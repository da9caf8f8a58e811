using System.Runtime.CompilerServices;
using Zorvik.Racing.Rendering;

namespace Zorvik.Graphics;

/// <summary>The game's own rows of the shader table.</summary>
internal static class GameShaders
{
    /// <summary>Shows a car's paint and its livery.</summary>
    public const string CarBody = "Vehicle/Kivo/Opaque";

    /// <summary>A surface that mirrors its surroundings.</summary>
    public const string Mirror = "Vehicle/Kivo/Mirror";

    /// <summary>Gets wet in the rain.</summary>
    public const string Ground = "Track/Kivo/Ground";

    private static readonly ShaderProperty[] _surroundings =
    [
        ShaderProperty.Texture(ReflectionManager.CubeMapProperty), ShaderProperty.Texture("_DPMFrontTex"), ShaderProperty.Texture("_DPMBackTex"),
        ShaderProperty.Float("_LocalReflectionActivated"),
    ];

    private static readonly ShaderKeyword _inHalves = ShaderKeyword.Branch(ReflectionManager.DPM_ENVMAP_ON);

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
        Shader.Define(new ShaderSheet(ReflectionManager.ReflectionShader, "reflection-blur.glsl")
        {
            Properties = [ShaderProperty.Texture("_MainTex"), ShaderProperty.Texture("_DPMFrontTex"), ShaderProperty.Texture("_DPMBackTex")],
            Passes = [new("Flatten") { State = RenderState.FullScreen }, new("Blur") { State = RenderState.FullScreen, Defines = ["BLUR"] }],
        });
        Shader.Define(new ShaderSheet(ReflectionManager.ReflectionCubeShader, "reflection-blur.glsl")
        {
            Properties = [ShaderProperty.Texture("_MainTex")],
            Passes = [new("Flatten") { State = RenderState.FullScreen, Defines = ["FROM_CUBE"] }],
        });
        ShaderSheet surface = BuiltInShaders.Surface.Sheet;
        Shader.Define(surface with
        {
            Name = Mirror, Source = "mirror.glsl", Properties = [.. surface.Properties, .. _surroundings], Keywords = [.. surface.Keywords, _inHalves],
        });
        Shader.Define(surface with
        {
            Name = Ground, Source = "ground.glsl",
            Properties =
            [
                .. surface.Properties, .. _surroundings, ShaderProperty.Texture("_WetTexture"), ShaderProperty.Vector("_WetTextureTiling", Vector4.One),
                ShaderProperty.Float("_RainLevel"), ShaderProperty.Float("_Absorption"),
            ],
            Keywords =
            [
                .. surface.Keywords, _inHalves, ShaderKeyword.Branch(RainWeather.WetKeyword, "weather"), ShaderKeyword.Branch(RainWeather.DryKeyword, "weather"),
            ],
        });
        Shader.Define(surface with
        {
            Name = CarBody, Source = "car-body.glsl",
            Properties =
            [
                .. surface.Properties, .. _surroundings, ShaderProperty.Texture("_RoughCubeMapTex", static () => Texture.Transparent),
                ShaderProperty.Texture("_TatooTex", static () => Texture.Transparent), ShaderProperty.Texture("_CarbonTex"),
                ShaderProperty.Color("_carbonColor", Color.White), ShaderProperty.Color("_rampColorA", Color.White),
                ShaderProperty.Color("_rampColorB", Color.Black), ShaderProperty.Float("_rampExposant", 5f),
                ShaderProperty.Float("_reflectivity", 1f),
            ],
            Keywords =
            [
                .. surface.Keywords, _inHalves, ShaderKeyword.Branch("_MODE_BRIGHT", "paint"), ShaderKeyword.Branch("_MODE_MATTE", "paint"),
                ShaderKeyword.Branch("_MODE_CARBON", "paint"),
            ],
        });
    }
}

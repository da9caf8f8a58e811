/*
 * Registers the game's shaders by name when the assembly's module is initialised. Define first
 * adds the assembly as a place for sources, then enters the sheets for full-screen work and the
 * minimap, and last the car shaders. Those go through DefineWithGhost, which enters each sheet
 * twice: as it is, and as a changed copy under the same name with Ghost at its end.
 */
using System.Runtime.CompilerServices;

namespace Zorvik.Graphics;

/// <summary>The game's own rows of the shader table.</summary>
internal static class GameShaders
{
    /// <summary>Shows a car's paint and its livery.</summary>
    public const string CarBody = "Vehicle/Kivo/Opaque";

    /// <summary>Whatever cars and drivers are made of beside that.</summary>
    public const string CarOpaque = "Zorvik/Legacy/Vehicle/Opaque", CarWheel = "Zorvik/Legacy/Vehicle/Wheel",
        CarAlpha = "Zorvik/Legacy/Vehicle/Alpha";

    /// <summary>Ends the name of a shader's see-through twin.</summary>
    public const string Ghost = "Ghost";

    /// <summary>How much of a ghost is there: from 0, nothing, to 1.</summary>
    public const string Ghostitude = "_ghostitude";

    /// <summary>
    /// The runtime calls this by itself, once, before other code of the module touches its methods
    /// or static fields. It needs no caller, and must not count on anything that the game sets up
    /// later.
    /// </summary>
    [ModuleInitializer]
    internal static void Define()
    {
        ShaderSources.Add(typeof(GameShaders).Assembly);
        // Both passes share one source; the second is told apart by its COPY define.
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
        // Drawn whatever the depth buffer holds, and from both sides, so a mirrored or turned map
        // doesn't vanish.
        Shader.Define(new ShaderSheet("Zorvik/UI/Minimap", "minimap.glsl")
        {
            Queue = RenderQueue.Overlay,
            Properties = [ShaderProperty.Color("_Color", Color.White), ShaderProperty.Float("_Shape")],
            Passes = [new("Main") { State = RenderState.Transparent with { Cull = CullMode.Off, DepthTest = DepthTest.Always } }],
        });
        // The car sheets are copies of built-in ones, and what a copy doesn't name comes from
        // there. A change to the built-in sheet thus reaches the cars as well.
        ShaderSheet surface = BuiltInShaders.Surface.Sheet;
        DefineWithGhost(surface with { Name = CarOpaque, Source = "vehicle.glsl" });
        DefineWithGhost(surface with { Name = CarWheel, Source = "vehicle.glsl" });
        DefineWithGhost(BuiltInShaders.Glass.Sheet with { Name = CarAlpha, Source = "vehicle.glsl" });
        // Setting a list replaces it whole, so the built-in properties and keywords are spread in
        // first; without that the paint would lose them.
        DefineWithGhost(surface with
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

    /// <summary>One sees the road through a ghost, but never its inside: its depths are drawn first.</summary>
    private static void DefineWithGhost(ShaderSheet sheet)
    {
        Shader.Define(sheet);
        // Taken from the draw queue: sheets queued before Transparent count as solid.
        bool isSolid = sheet.Queue < RenderQueue.Transparent;
        ShaderPass seen = new("Main") { State = RenderState.Transparent }, depths = BuiltInShaders.Hull.Sheet.Passes[0] with { Name = "Hull" };
        // CarBody, if its queue is solid, becomes "Vehicle/Kivo/OpaqueGhost" with two passes, and
        // Underlay 1 is the index of "Hull" among them. Changing the order of the passes means
        // changing that number. A sheet that is already see-through gets the CLEAR define, a
        // single pass and -1, for no underlay. Ghostitude starts at 1, so a ghost is fully there
        // until somebody lowers it.
        Shader.Define(sheet with
        {
            Name = sheet.Name + Ghost,
            Defines = [.. sheet.Defines, "GHOST", .. isSolid ? (ReadOnlySpan<string>)[] : ["CLEAR"]],
            Properties = [.. sheet.Properties, ShaderProperty.Float(Ghostitude, 1f)],
            Passes = isSolid ? [seen, depths] : [seen],
            Underlay = isSolid ? 1 : -1,
        });
    }
}

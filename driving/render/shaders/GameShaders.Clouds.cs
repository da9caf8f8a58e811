/*
 * Registers an opaque and a blended cloud shader, which run the same source and differ in queue
 * and render state. Define in the main part of the class calls DefineClouds once, while the
 * assembly loads.
 */
namespace Zorvik.Graphics;

// Clouds over undiscovered parts of the world map.
internal static partial class GameShaders
{
    public const string CloudOpaque = "Zorvik/Legacy/Common/UnlitOpaqueScroller";
    public const string CloudAlpha = "Zorvik/Legacy/Common/UnlitAlphaBlendScroller";

    private static void DefineClouds()
    {
        // Both definitions take this one array, so a property added here reaches both shaders with
        // the same default.
        ShaderProperty[] properties =
        [
            ShaderProperty.Color("_Color", Color.White),
            ShaderProperty.Float("_Fade", 1f),
            ShaderProperty.Vector("_SunDirection", new Vector3(0.45f, 0.75f, -0.48f)),
        ];
        Shader.Define(new ShaderDefinition(CloudOpaque, "cloud.glsl") { Properties = properties, Passes = [new("Main")] });
        // Writes depths, so that a fading cloud doesn't show its inside.
        Shader.Define(
            new ShaderDefinition(CloudAlpha, "cloud.glsl")
            {
                Queue = RenderQueue.Transparent,
                Properties = properties,
                Passes = [new("Main") { State = RenderState.Transparent with { DepthWrite = 1 } }],
            }
        );
    }
}

/*
 * Supplies the shaders for RuntimeLightmappingInstance, whose camera draws with three of them
 * directly, while CreateLightmapping turns the other seven into materials.
 */
using Zorvik.Graphics;

namespace Zorvik.TrackCommon;

/// <summary>The shaders that compute lightmaps.</summary>
public sealed class RuntimeLightmappingManager : SingletonDataAsset<RuntimeLightmappingManager>
{
    [Authored]
    internal Shader renderZShader = Find(GameShaders.LightDepths);

    [Authored]
    internal Shader createPositionShader = Find(GameShaders.LightPositions);

    [Authored]
    internal Shader createDepthShader = Find(GameShaders.LightHits);

    [Authored]
    internal Shader extendDepthShader = Find(GameShaders.LightEdges);

    [Authored]
    internal Shader createLightmapShader = Find(GameShaders.LightResult);

    [Authored]
    internal Shader HBlurShader = Find(GameShaders.LightBlur);

    /// <summary>
    /// One vertical blur exists per colour channel. GetVBlurMaterial maps channels 0 to 3 to R, G,
    /// B and A.
    /// </summary>
    [Authored]
    internal Shader VBlurShaderA = Find(GameShaders.LightBlurInto + "A");

    [Authored]
    internal Shader VBlurShaderR = Find(GameShaders.LightBlurInto + "R");

    [Authored]
    internal Shader VBlurShaderG = Find(GameShaders.LightBlurInto + "G");

    [Authored]
    internal Shader VBlurShaderB = Find(GameShaders.LightBlurInto + "B");

    /// <summary>
    /// The ! only silences the compiler. A shader that isn't found leaves null in the field.
    /// </summary>
    private static Shader Find(string name) => Shader.Find(name)!;
}

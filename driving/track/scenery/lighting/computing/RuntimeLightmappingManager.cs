using Zorvik.Graphics;

namespace Zorvik.TrackCommon;

/// <summary>The shaders that compute lightmaps.</summary>
public sealed class RuntimeLightmappingManager : SingletonDataAsset<RuntimeLightmappingManager>
{
    [Authored]
    internal Shader renderZShader = Find(GameShaders.LightDepths), createPositionShader = Find(GameShaders.LightPositions),
        createDepthShader = Find(GameShaders.LightHits), extendDepthShader = Find(GameShaders.LightEdges),
        createLightmapShader = Find(GameShaders.LightResult), HBlurShader = Find(GameShaders.LightBlur),
        VBlurShaderA = Find(GameShaders.LightBlurInto + "A"), VBlurShaderR = Find(GameShaders.LightBlurInto + "R"),
        VBlurShaderG = Find(GameShaders.LightBlurInto + "G"), VBlurShaderB = Find(GameShaders.LightBlurInto + "B");

    private static Shader Find(string name) => Shader.Find(name)!;
}

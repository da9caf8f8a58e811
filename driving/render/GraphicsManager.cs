using System.Numerics;
using Zorvik.Rendering;

namespace Zorvik.Graphics;

/// <summary>Graphics settings that don't depend on the quality, such as the shaders and the effects for every camera.</summary>
public abstract class GraphicsManager : Singleton<GraphicsManager>
{
    [Authored]
    internal List<Shader> _shaders = [];

    [Authored]
    internal List<IPostProcessEffect> _globalPostProcessEffects = [];

    [Authored]
    internal int _mergeMeshMaxIndexSize = 65535;

    public List<Shader> Shaders => _shaders;
    public List<IPostProcessEffect> GlobalPostProcessEffects => _globalPostProcessEffects;

    /// <summary>The largest vertex index of a merged mesh. Rounded to 1 less than a power of two, for example from 100 to 127.</summary>
    public int MergeMeshMaxIndexSize
    {
        get => _mergeMeshMaxIndexSize;
        set =>
            _mergeMeshMaxIndexSize =
                value <= 0 ? 0
                : BitOperations.IsPow2(value + 1) ? value
                : (int)BitOperations.RoundUpToPowerOf2((uint)value) - 1;
    }

    public static Shader? FindShader(string name) =>
        TryGetInstance?._shaders.Find(shader => shader != null && shader.Name == name) ?? Shader.Find(name);

    public static void SetKeyword(Material material, string keyword, bool state) => material.Keywords[keyword] = state;

    public static void SetKeyword(string keyword, bool state) => Shader.GlobalKeywords[keyword] = state;

    /// <summary>Returns the camera from which distances to lights are measured.</summary>
    public abstract Camera? GetMainCamera();

    protected override void OnFirstFrame() => MemoryTools.MergeMeshMaxIndexSize = _mergeMeshMaxIndexSize;
}

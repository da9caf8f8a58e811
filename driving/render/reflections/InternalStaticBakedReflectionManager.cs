using Zorvik.Graphics;
using Zorvik.Rendering;

namespace Zorvik.Racing.Rendering;

/// <summary>Draws no reflections: all probes show the level's baked image of the surroundings.</summary>
public sealed class InternalStaticBakedReflectionManager(ReflectionManager reflectionManager) : InternalReflectionManager(reflectionManager)
{
    private Texture? _bakedReflection;

    public override void SetUp()
    {
        base.SetUp();
        SetCameraCullingMask(ReflectionManager.ReflectionCameraCullingMask);
        FindBakedTexture();
    }

    public override void Start() => FindBakedTexture();

    public override void RegisterReflection(Reflection reflection)
    {
        FindBakedTexture();
        reflection.RefreshChildrenRenderers();
        reflection.SetRenderTexture(_bakedReflection);
    }

    public override void Update() { }

    /// <summary>Does nothing, because these reflections are never drawn.</summary>
    public override void EnableReflectionCamera() { }

    public override void Shutdown()
    {
        base.Shutdown();
        _bakedReflection = null;
    }

    /// <summary>Finds the reflection in the level's lighting, which may load later than this manager.</summary>
    private void FindBakedTexture()
    {
        if (_bakedReflection == null)
            _bakedReflection = (IRenderSettings.CurrentRenderSettings as RenderSettings)?.GlobalReflection;
    }
}

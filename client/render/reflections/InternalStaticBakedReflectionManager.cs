using Zorvik.Graphics;
using Zorvik.Rendering;

namespace Zorvik.Racing.Rendering;

/// <summary>Nothing is drawn: all probes show the picture of the surroundings that the level brings.</summary>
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

    public override void Update()
    {
    }

    /// <summary>Does nothing: such reflections are never drawn.</summary>
    public override void EnableReflectionCamera()
    {
    }

    public override void Shutdown()
    {
        base.Shutdown();
        _bakedReflection = null;
    }

    /// <summary>The level's light may come later than its reflections.</summary>
    private void FindBakedTexture()
    {
        if (_bakedReflection == null) _bakedReflection = (IRenderSettings.CurrentRenderSettings as RenderSettings)?.GlobalReflection;
    }
}

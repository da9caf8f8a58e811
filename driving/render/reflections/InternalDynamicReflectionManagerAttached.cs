/*
 * Each update draws one reference probe per shape, chosen through SetReferenceReflection, and
 * shares its textures with the other probes of that shape. A shape without a reference is skipped,
 * and without a main camera both are.
 */
namespace Zorvik.Racing.Rendering;

/// <summary>Makes all reflection probes show the surroundings of the player's car.</summary>
public sealed class InternalDynamicReflectionManagerAttached(ReflectionManager reflectionManager)
    : InternalSharedReflectionManager(reflectionManager)
{
    public override void Update()
    {
        base.Update();
        UpdateReflection();
    }

    public void UpdateReflection()
    {
        UpdateDynamicParaboloidMap();
        UpdateDynamicCubeMap();
    }

    public void UpdateDynamicParaboloidMap()
    {
        if (GraphicsHelper.CameraMain is not null && _referenceDualParaboloidMap != null)
            Share(_dualParaboloids, _referenceDualParaboloidMap);
    }

    public void UpdateDynamicCubeMap()
    {
        if (GraphicsHelper.CameraMain is not null && _referenceCubeMap != null)
            Share(_cubeMaps, _referenceCubeMap);
    }
}

namespace Zorvik.Racing.Rendering;

/// <summary>Makes all reflection probes show the surroundings of the probe nearest to the main camera.</summary>
public sealed class InternalDynamicReflectionManagerClosest(ReflectionManager reflectionManager)
    : InternalSharedReflectionManager(reflectionManager)
{
    public override void Update()
    {
        base.Update();
        UpdateClosestReflection();
    }

    public void UpdateClosestReflection()
    {
        UpdateClosestDynamicParaboloidMap();
        UpdateClosestDynamicCubeMap();
    }

    public void UpdateClosestDynamicParaboloidMap()
    {
        if (FindClosestReflection(_dualParaboloids, _referenceDualParaboloidMap, ReflectionShape.DualParaboloidMap) is not { } closest)
            return;
        _referenceDualParaboloidMap = closest;
        Share(_dualParaboloids, closest);
    }

    public void UpdateClosestDynamicCubeMap()
    {
        if (FindClosestReflection(_cubeMaps, _referenceCubeMap, ReflectionShape.CubeMap) is not { } closest)
            return;
        _referenceCubeMap = closest;
        Share(_cubeMaps, closest);
    }

    /// <summary>
    /// Returns the probe nearest to the camera. Another probe must be clearly closer than the current one, so that the two don't alternate.
    /// </summary>
    public Reflection? FindClosestReflection(List<Reflection> reflections, Reflection? current, ReflectionShape shape)
    {
        if (GraphicsHelper.CameraMain is not { } camera)
            return null;
        Vector3 eye = camera.Transform.Position;
        if (current == null)
            current = null;
        float nearest = current is null ? float.MaxValue : Vector3.SquareDistance(current.Transform.Position, eye);
        float margin = _reflectionManager!.ClosestSwitchDistanceInMeter;
        foreach (Reflection probe in reflections)
        {
            float distance = Vector3.SquareDistance(probe.Transform.Position, eye);
            if (distance < nearest - margin * margin)
            {
                current = probe;
                nearest = distance;
            }
        }
        return current;
    }
}

/// <summary>Keeps its object facing a point on another object.</summary>
public sealed class LookAtTransform : Component
{
    [Authored]
    internal Transform? _target;

    /// <summary>
    /// In the target's local space, so the point aimed at turns and moves with the target.
    /// </summary>
    [Authored]
    internal Vector3 localTargetingOffset;

    public Transform? Target
    {
        get => _target;
        set => _target = value;
    }

    public Vector3 LocalTargetingOffset
    {
        get => localTargetingOffset;
        set => localTargetingOffset = value;
    }

    /// <summary>
    /// Runs late in the frame to aim at where OnFrame left the target.
    /// </summary>
    protected override void OnLateFrame()
    {
        if (_target != null)
            Transform.LookAt(_target.TransformPoint(localTargetingOffset));
    }
}

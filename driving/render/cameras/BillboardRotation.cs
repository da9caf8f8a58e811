namespace Zorvik.Graphics.Billboard;

/// <summary>Rotates a flat image towards a target.</summary>
public sealed class BillboardRotation : Component
{
    [Authored]
    internal Transform? _target;

    [Authored]
    internal bool _updateAtEachFrame = true;

    public Transform? Target
    {
        get => _target;
        set => _target = value;
    }

    /// <summary>Whether the image rotates every frame. Otherwise its owner calls <see cref="UpdateOrientation"/>.</summary>
    public bool UpdateAtEachFrame
    {
        get => _updateAtEachFrame;
        set => _updateAtEachFrame = value;
    }

    public void UpdateOrientation()
    {
        if (_target == null)
            return;
        Vector3 forward = (_target.Position - Transform.Position).Normalized;
        Vector3 side = Vector3.Cross(_target.Up, forward).Normalized;
        Transform.Rotation = Quaternion.LookRotation(forward, Vector3.Cross(forward, side).Normalized);
    }

    protected override void OnFirstFrame()
    {
        if (_updateAtEachFrame && _target == null)
            Log.Error("Cannot set billboard orientation with Target null.", this);
    }

    protected override void OnFrame()
    {
        if (_updateAtEachFrame)
            UpdateOrientation();
    }
}

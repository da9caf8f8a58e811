namespace Zorvik.Common.Tools;

/// <summary>Keeps its object at the same place beside another one. It never turns.</summary>
public sealed class FixedOffsetCam : Component
{
    [Authored(Optional = true)] internal Transform? _target;

    /// <summary>Distance from the target.</summary>
    [Authored] internal Vector3 _offset = Vector3.One;

    /// <summary>The next frame takes over the distance at which the object is then.</summary>
    [Authored] internal bool updateOffset;

    protected override void OnFrame()
    {
        if (_target == null) return;
        if (updateOffset) (_offset, updateOffset) = (Transform.Position - _target.Position, false);
        Transform.Position = _target.Position + _offset;
    }
}

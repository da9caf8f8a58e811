namespace Zorvik.Common.Tools;

/// <summary>Keeps its object at a fixed offset from another one, without rotating it.</summary>
public sealed class FixedOffsetCam : Component
{
    [Authored]
    internal Transform? _target;

    /// <summary>Offset from the target.</summary>
    [Authored]
    internal Vector3 _offset = Vector3.One;

    /// <summary>Makes the next frame store the object's current offset from the target.</summary>
    [Authored]
    internal bool updateOffset;

    protected override void OnFrame()
    {
        if (_target == null)
            return;
        if (updateOffset)
        {
            _offset = Transform.Position - _target.Position;
            updateOffset = false;
        }
        Transform.Position = _target.Position + _offset;
    }
}

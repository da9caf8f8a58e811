using System.Collections;

namespace Engine;

/// <summary>Position, rotation and scale of an object, and its place in the hierarchy.</summary>
public partial class Transform : Component, IEnumerable<Transform>
{
    private readonly List<Transform> _children = [];
    private Transform? _parent;

    [Authored]
    private Vector3 _localPosition;

    [Authored]
    private Quaternion _localRotation = Quaternion.Identity;

    [Authored]
    private Vector3 _localScale = Vector3.One;
    private Matrix4x4 _localToWorld;
    private bool _isStale = true;

    /// <summary>Set by a move, and cleared when the version of this transform or of a descendant is read.</summary>
    private bool _isVersionUnread;
    private int _version;

    /// <summary>A number that changes when this transform or one of its ancestors has moved.</summary>
    public int Version
    {
        get
        {
            for (Transform? seen = this; seen is { _isVersionUnread: true }; seen = seen._parent)
                seen._isVersionUnread = false;
            return _version;
        }
    }

    public Vector3 LocalPosition
    {
        get => _localPosition;
        set
        {
            if (_localPosition.Equals(value))
                return;
            MoveWithoutNotify(value);
            OnPlaced();
        }
    }

    public Quaternion LocalRotation
    {
        get => _localRotation;
        set
        {
            if (_localRotation.Equals(value))
                return;
            _localRotation = value;
            MarkMoved();
        }
    }

    public Vector3 LocalScale
    {
        get => _localScale;
        set
        {
            if (_localScale.Equals(value))
                return;
            _localScale = value;
            MarkMoved();
        }
    }

    public Vector3 LocalEulerAngles
    {
        get => _localRotation.EulerAngles;
        set => LocalRotation = Quaternion.Euler(value);
    }

    public Vector3 Position
    {
        get => _parent is null ? _localPosition : LocalToWorld.Position;
        set => LocalPosition = _parent is null ? value : _parent.InverseTransformPoint(value);
    }

    public Quaternion Rotation
    {
        get => _parent is null ? _localRotation : _parent.Rotation * _localRotation;
        set => LocalRotation = _parent is null ? value : (_parent.Rotation.Inverse * value).Normalized;
    }

    public Vector3 EulerAngles
    {
        get => Rotation.EulerAngles;
        set => Rotation = Quaternion.Euler(value);
    }

    public Vector3 LossyScale => LocalToWorld.LossyScale;

    public Vector3 Right => Rotation * Vector3.Right;
    public Vector3 Up => Rotation * Vector3.Up;

    public Vector3 Forward
    {
        get => Rotation * Vector3.Forward;
        set => Rotation = Quaternion.LookRotation(value);
    }

    public Matrix4x4 LocalMatrix => Matrix4x4.Compose(_localPosition, _localRotation, _localScale);

    public Matrix4x4 LocalToWorld
    {
        get
        {
            if (_isStale)
            {
                _localToWorld = _parent is null ? LocalMatrix : _parent.LocalToWorld * LocalMatrix;
                _isStale = false;
            }
            return _localToWorld;
        }
    }

    public Matrix4x4 WorldToLocal => LocalToWorld.Inverse;

    public void SetPositionAndRotation(Vector3 position, Quaternion rotation)
    {
        Rotation = rotation;
        Position = position;
    }

    public void LookAt(Vector3 target) => LookAt(target, Vector3.Up);

    public void LookAt(Vector3 target, Vector3 up) => Rotation = Quaternion.LookRotation(target - Position, up);

    public void Rotate(Vector3 degrees) => LocalRotation *= Quaternion.Euler(degrees);

    public Vector3 TransformPoint(Vector3 local) => LocalToWorld.MultiplyPoint3x4(local);

    public Vector3 InverseTransformPoint(Vector3 world) => WorldToLocal.MultiplyPoint3x4(world);

    /// <summary>Rotates a direction without changing its length.</summary>
    public Vector3 TransformDirection(Vector3 local) => Rotation * local;

    public Vector3 InverseTransformDirection(Vector3 world) => Rotation.Inverse * world;

    /// <summary>Rotates and scales a vector.</summary>
    public Vector3 TransformVector(Vector3 local) => LocalToWorld.MultiplyVector(local);

    public Vector3 InverseTransformVector(Vector3 world) => WorldToLocal.MultiplyVector(world);

    private protected void MoveWithoutNotify(Vector3 localPosition)
    {
        if (_localPosition.Equals(localPosition))
            return;
        _localPosition = localPosition;
        MarkMoved();
    }

    /// <summary>Called when the local position was set.</summary>
    private protected virtual void OnPlaced() { }

    private protected void MarkMoved()
    {
        // If nothing was read since the last move, the children are still marked as moved. UI rects must count every move, because a canvas compares
        // a graphic's version with its own to find out whether the graphic has moved on it.
        if (_isStale && _isVersionUnread && this is not UiRect)
            return;
        _version++;
        _isStale = true;
        _isVersionUnread = true;
        for (int i = 0; i < _children.Count; i++)
            _children[i].MarkMoved();
    }
}

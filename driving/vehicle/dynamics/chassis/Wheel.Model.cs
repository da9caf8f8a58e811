namespace Zorvik.Vehicle;

/// <summary>The visible wheel. Its model consists of a stator, which only steers, and a rotor, which also spins.</summary>
public sealed partial class Wheel
{
    /// <summary>Rolling radius as a fraction of the model's radius.</summary>
    private const float RollingRadius = 0.99f;

    /// <summary>No separate visual steering: the stator turns with the wheel.</summary>
    private const float NoVisualSteering = float.MaxValue;

    private Transform? _hotspot;
    private Transform? _transform;
    private Transform? _statorTransform;
    private Transform? _rotorTransform;
    private Vector3 _hotspotLocalPosition;
    private Vector3 _statorLocalPosition;
    private Vector3 _initialStatorLocalPosition;
    private Quaternion _statorLocalRotation = Quaternion.Identity;
    private float _visualSteeringAngle = NoVisualSteering;
    private Vector3 _localBoundsCenter;
    private Matrix4x4 _localToWorld = Matrix4x4.Identity;

    // Offset from the mount to the wheel, along the vehicle's axes.
    private Vector3 _localPosition;
    private Quaternion _localRotation = Quaternion.Identity;
    private LiteDynamics? _brokenWheelDynamics;

    /// <summary>The node to which the suspension is mounted.</summary>
    public Transform? HotSpot
    {
        set => _hotspot = value;
    }

    public Vector3 HotSpotLocalPosition
    {
        get => _hotspotLocalPosition;
        set
        {
            _hotspotLocalPosition = value;
            if (_hotspot is not null)
                _hotspot.LocalPosition = value;
        }
    }

    public Transform? Transform
    {
        get => _transform;
        set => SetTransform(value);
    }

    /// <summary>The body of the wheel after it has broken off. Null if it can't break.</summary>
    public LiteDynamics? BrokenWheelDynamics => _brokenWheelDynamics;

    public void SetTransform(Transform? transform)
    {
        _statorTransform = transform?.FindChildRecursively("Stator", allowIncompleteName: true);
        _rotorTransform = _statorTransform?.FindChild("Rotor", allowIncompleteName: true);
        _statorLocalPosition = _initialStatorLocalPosition = _statorTransform?.LocalPosition ?? Vector3.Zero;
        _transform = transform;
    }

    /// <summary>Measures the model. Returns false if it has no visible rotor.</summary>
    public bool TryInitialize(bool areDamagesEnabled)
    {
        if (_transform is null)
            return false;
        Bounds bounds = default;
        bool isFound = false;
        foreach (MeshRenderer renderer in _transform.FindComponentsRecursively<MeshRenderer>())
        {
            string name = renderer.Name;
            if (!name.Contains("Rotor", StringComparison.Ordinal) || !name.Contains("RES", StringComparison.Ordinal))
                continue;
            bounds.Encapsulate(_transform.GetLocalBounds(renderer));
            isFound = true;
        }
        if (!isFound)
            return false;
        _localBoundsCenter = bounds.Center;
        Radius = bounds.Extents.Y * RollingRadius;
        Width = bounds.Size.X;
        if (!areDamagesEnabled)
            return true;
        _brokenWheelDynamics?.Destroy();
        _brokenWheelDynamics = new LiteDynamics(_transform.Name, _dynamics, _transform, _localBoundsCenter);
        _ = new CylinderGeometry(_brokenWheelDynamics, Axis.Lateral, Radius, HalfWidth);
        _brokenWheelDynamics.Mass = Mass;
        return true;
    }

    public void InitializeTransform()
    {
        _localPosition = _localBoundsCenter;
        _localRotation = _transform?.LocalRotation ?? Quaternion.Identity;
        TryUpdateTransform();
    }

    /// <summary>Sets the steering angle of the wheel in radians, positive to the right.</summary>
    public void SetSteeringAngle(float steeringAngle)
    {
        _localRotation = Quaternion.AngleAxis(steeringAngle * Constants.RadToDeg, Vector3.Up);
        UpdateRotation();
    }

    /// <summary>Sets the visible steering angle. `float.MaxValue` shows the real steering angle.</summary>
    public void SetVisualSteeringAngle(float visualSteeringAngle)
    {
        if (_visualSteeringAngle == visualSteeringAngle)
            return;
        _visualSteeringAngle = visualSteeringAngle;
        _statorLocalRotation =
            visualSteeringAngle == NoVisualSteering
                ? Quaternion.Identity
                : Quaternion.AngleAxis(visualSteeringAngle * Constants.RadToDeg, Vector3.Up);
    }

    /// <summary>The body of a broken-off wheel. Null if the wheel is on the car or can't break off.</summary>
    private LiteDynamics? DetachedWheelDynamics => IsJointBroken ? _brokenWheelDynamics : null;

    // These methods move the wheel with the car. A broken-off wheel moves with its own body, and the methods return false.

    public bool TryUpdatePosition()
    {
        if (DetachedWheelDynamics is { } flying)
            SetPosition(flying.TransformPosition);
        else
            UpdatePosition();
        return !IsJointBroken;
    }

    public bool TryUpdateRotation()
    {
        if (DetachedWheelDynamics is { } flying)
        {
            SetRotation(flying.Rotation);
            Lateral = _dynamics.RightVector;
            Normal = _dynamics.UpVector;
            Longitudinal = _dynamics.ForwardVector;
        }
        else
        {
            UpdateRotation();
        }
        return !IsJointBroken;
    }

    public bool TryUpdateTransform()
    {
        if (DetachedWheelDynamics is { } flying)
        {
            SetPosition(flying.TransformPosition);
            SetRotation(flying.Rotation);
        }
        else
        {
            UpdatePosition();
            UpdateRotation();
        }
        return !IsJointBroken;
    }

    /// <summary>Moves the visible wheel. Called once per frame. A broken-off wheel is moved by its <see cref="LiteDynamics"/> instead.</summary>
    public void UpdateTransformComponent()
    {
        if (IsJointBroken || _transform is null)
            return;
        _transform.LocalPosition = _localPosition - _localBoundsCenter;
        _transform.LocalRotation = _localRotation;
        if (_statorTransform is null)
            return;
        _statorTransform.LocalPosition = _statorLocalPosition;
        if (_visualSteeringAngle == NoVisualSteering)
            _statorTransform.LocalRotation = Quaternion.Identity;
        else
            _statorTransform.Rotation = _statorLocalRotation * _dynamics.Rotation;
        if (_rotorTransform is null)
            return;
        _rotorTransform.LocalRotation = Quaternion.AngleAxis((Angle + DeltaAngle) * Constants.RadToDeg, Vector3.Right);
    }

    /// <summary>Breaks the wheel off. Returns false if it is broken off already or can't break.</summary>
    public bool TryBreakJoint()
    {
        if (IsJointBroken || _brokenWheelDynamics is null || !_dynamics.TryBreakDamageablePart(_brokenWheelDynamics))
            return false;
        IsJointBroken = true;
        // Without this wheel, the car's body can touch the ground, so enable this collision.
        _dynamics.DisableGroundCollision(false);
        _dynamics.TryRaiseEvent(EventType.BrokenWheel, true);
        return true;
    }

    /// <summary>Restores the wheel if a rewind has undone its break.</summary>
    internal void RestoreJoint() => IsJointBroken = IsJointBroken && _dynamics.IsBroken(_brokenWheelDynamics!);

    private void UpdatePosition() => SetPosition(_dynamics.GetPoint(_localPosition + _hotspotLocalPosition));

    private void UpdateRotation()
    {
        SetRotation(_localRotation * _dynamics.Rotation);
        Lateral = _localToWorld.GetRight();
        Normal = _localToWorld.GetUp();
        Longitudinal = _localToWorld.GetForward();
        Anchor = _localToWorld.PostMultiplyVector(_localPosition);
    }

    private void SetPosition(Vector3 position)
    {
        _localToWorld.SetPosition(position);
        Position = position;
    }

    private void SetRotation(Quaternion rotation)
    {
        _localToWorld.SetRotation(rotation);
        Rotation = rotation;
    }
}

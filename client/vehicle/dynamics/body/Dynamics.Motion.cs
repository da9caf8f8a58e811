/*
 * Keeps the vehicle's pose in one matrix and converts between its space and the world's. The
 * setters of Position and Rotation each write their own part of that matrix, and the conversions
 * read it, so they follow a new pose at once. The motion members further down are defaults, some
 * of which a subclass such as CarDynamics replaces.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Where a vehicle is and how it is turned.</summary>
public abstract partial class Dynamics
{
    private Matrix4x4 _localToWorld = Matrix4x4.Identity;
    /// <summary>
    /// Copies of the matrix's axes, refreshed only by the Rotation setter. Code that turned the
    /// matrix directly would leave them behind.
    /// </summary>
    private Vector3 _rightVector, _upVector, _forwardVector;
    private Vector3 _position;
    private Quaternion _rotation = Quaternion.Identity;

    public Vector3 RightVector => _rightVector;
    public Vector3 UpVector => _upVector;
    public Vector3 ForwardVector => _forwardVector;
    public ref readonly Matrix4x4 LocalToWorld => ref _localToWorld;

    public Vector3 Position
    {
        get => _position;
        set
        {
            _position = value;
            _localToWorld.SetPosition(value);
        }
    }

    public Quaternion Rotation
    {
        get => _rotation;
        set
        {
            // Normalised first, so that the matrix gets a pure turn. The axes come last because
            // they are read back from the matrix.
            _rotation = value.GetNormalized();
            _localToWorld.SetRotation(_rotation);
            _rightVector = _localToWorld.GetRight();
            _upVector = _localToWorld.GetUp();
            _forwardVector = _localToWorld.GetForward();
        }
    }

    public Vector3 GetVector(Vector3 localVector) => _localToWorld.PostMultiplyVector(localVector);
    public Vector3 GetLocalVector(Vector3 vector) => _localToWorld.PreMultiplyVector(vector);
    /// <summary>
    /// Points take the position along, vectors only turn: with the vehicle unturned at (10, 0, 0),
    /// a local (1, 0, 0) becomes (11, 0, 0) here but stays (1, 0, 0) in GetVector.
    /// </summary>
    public Vector3 GetPoint(Vector3 localPoint) => _localToWorld.PostMultiplyPoint3x4(localPoint);
    public Vector3 GetLocalPoint(Vector3 point) => _localToWorld.PreMultiplyPoint3x4(point);
    public Vector3 GetAxis(Axis localAxis) => _localToWorld.GetAxis(localAxis);

    /// <summary>The vehicle's own motion object; none where nothing but the body moves.</summary>
    public virtual BaseMotion? Motion => null;
    /// <summary>
    /// A subclass with its own motion overrides this together with Motion and
    /// GetMotionInstanceSize, as CarDynamics does, so that object and size agree.
    /// </summary>
    public virtual BaseMotion? CreateMotionInstance() => null;
    public virtual int GetMotionInstanceSize() => BaseMotion.DataBufferSize;
    public LiteMotion LiteMotion { get; } = new();
    public bool IsMotionInitialized => false;
    /// <summary>
    /// The pattern fails for null too, so having no context counts as inactive.
    /// </summary>
    public bool IsRollingStartContextActive => RollingStartContext is { IsActive: true };
    public bool IsSimulationSimplifiedOrRollingStartContextActive => IsSimulationModeSimplified || IsRollingStartContextActive;
    public float PositionLerpCoefficient { get; set; } = 0.01f;
    public float RotationLerpCoefficient { get; set; } = 0.01f;

    protected virtual void UpdatePosition() { }
    protected virtual void UpdateRotation() { }
    protected virtual void UpdateTransform() { }
    protected virtual void OnTransformComponentUpdated() { }

    public virtual BaseMotion SaveMotion(ref BaseMotion motion) => motion;
    public virtual void SetMotion(BaseMotion motion) { }
    public virtual void PostSetMotion() { }
    public virtual void PostSetLiteMotion(float deltaTime, bool updateGround) { }
    public virtual void SetLockedMotion(LockedMotion motion) { }
    public bool TryLockMotion(bool isMotionLocked) => false;
    public void SerializeMotion(SerializationWriter writer) { }
    public void DeserializeMotion(SerializationReader reader) { }
}

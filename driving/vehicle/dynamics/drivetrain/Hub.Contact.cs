namespace Zorvik.Vehicle;

/// <summary>Position of a hub and of its contact with the ground. Computed by the axles and wheels.</summary>
public abstract partial class Hub
{
    private Vector3 _contactLateral;
    private Vector3 _contactLocalLateral;
    private Vector3 _contactNormal;
    private Vector3 _contactLocalNormal;
    private Vector3 _contactLongitudinal;
    private Vector3 _contactLocalLongitudinal;
    private Vector3 _contactPosition;
    private Vector3 _contactLocalAnchor;

    /// <summary>Position of the hub's centre.</summary>
    public Vector3 Position { get; private protected set; }
    public Quaternion Rotation { get; private protected set; }
    public Vector3 Lateral { get; private protected set; }
    public Vector3 Normal { get; private protected set; }
    public Vector3 Longitudinal { get; private protected set; }

    /// <summary>Offset from the suspension's mount to the hub, in world axes.</summary>
    public Vector3 Anchor { get; private protected set; }

    // Axes of the contact, in world space and in the vehicle's space.
    public Vector3 ContactLateral
    {
        get => _contactLateral;
        private protected set => _contactLateral = value;
    }

    public Vector3 ContactLocalLateral
    {
        get => _contactLocalLateral;
        private protected set => _contactLocalLateral = value;
    }

    public Vector3 ContactNormal
    {
        get => _contactNormal;
        private protected set => _contactNormal = value;
    }

    public Vector3 ContactLocalNormal
    {
        get => _contactLocalNormal;
        private protected set => _contactLocalNormal = value;
    }

    public Vector3 ContactLongitudinal
    {
        get => _contactLongitudinal;
        private protected set => _contactLongitudinal = value;
    }

    public Vector3 ContactLocalLongitudinal
    {
        get => _contactLocalLongitudinal;
        private protected set => _contactLocalLongitudinal = value;
    }

    public Vector3 ContactPosition
    {
        get => _contactPosition;
        private protected set => _contactPosition = value;
    }

    /// <summary>Offset from the centre of mass to the contact, in the vehicle's axes.</summary>
    public Vector3 ContactLocalAnchor
    {
        get => _contactLocalAnchor;
        private protected set => _contactLocalAnchor = value;
    }

    private void ClearContact()
    {
        _contactLateral = _contactLocalLateral = Vector3.Right;
        _contactNormal = _contactLocalNormal = Vector3.Up;
        _contactLongitudinal = _contactLocalLongitudinal = Vector3.Forward;
        _contactPosition = Vector3.Zero;
        _contactLocalAnchor = Vector3.Zero;
    }
}

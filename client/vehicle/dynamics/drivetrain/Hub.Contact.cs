namespace Zorvik.Vehicle;

/// <summary>Where a hub is, and where and how it touches the ground. Axles and wheels work it out.</summary>
public abstract partial class Hub
{
    private Vector3 _contactLateral, _contactLocalLateral;
    private Vector3 _contactNormal, _contactLocalNormal;
    private Vector3 _contactLongitudinal, _contactLocalLongitudinal;
    private Vector3 _contactPosition, _contactLocalAnchor;

    /// <summary>Where the middle of the hub is.</summary>
    public Vector3 Position { get; private protected set; }
    public Quaternion Rotation { get; private protected set; }
    public Vector3 Lateral { get; private protected set; }
    public Vector3 Normal { get; private protected set; }
    public Vector3 Longitudinal { get; private protected set; }

    /// <summary>Where the tyre's impulses act: relative to the body, in the world's axes.</summary>
    public Vector3 Anchor { get; private protected set; }

    // The contact's own axes, in the world's and in the vehicle's frame.
    public Vector3 ContactLateral { get => _contactLateral; private protected set => _contactLateral = value; }
    public Vector3 ContactLocalLateral { get => _contactLocalLateral; private protected set => _contactLocalLateral = value; }
    public Vector3 ContactNormal { get => _contactNormal; private protected set => _contactNormal = value; }
    public Vector3 ContactLocalNormal { get => _contactLocalNormal; private protected set => _contactLocalNormal = value; }
    public Vector3 ContactLongitudinal { get => _contactLongitudinal; private protected set => _contactLongitudinal = value; }

    public Vector3 ContactLocalLongitudinal
    {
        get => _contactLocalLongitudinal;
        private protected set => _contactLocalLongitudinal = value;
    }

    public Vector3 ContactPosition { get => _contactPosition; private protected set => _contactPosition = value; }

    /// <summary>The way from the centre of mass to the contact, in the vehicle's axes.</summary>
    public Vector3 ContactLocalAnchor { get => _contactLocalAnchor; private protected set => _contactLocalAnchor = value; }

    private void ClearContact()
    {
        _contactLateral = _contactLocalLateral = Vector3.Right;
        _contactNormal = _contactLocalNormal = Vector3.Up;
        _contactLongitudinal = _contactLocalLongitudinal = Vector3.Forward;
        _contactPosition = _contactLocalAnchor = Vector3.Zero;
    }
}

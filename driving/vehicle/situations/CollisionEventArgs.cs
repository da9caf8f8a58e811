/*
 * Carries the data of one contact event, from the opponent and materials to the geometry and
 * strength of the hit. CollisionContext fills an instance before each impact or friction event and
 * resets it through Clear. The setters for impulse, speeds and slowdown limit their values, so
 * receivers can rely on fixed ranges. The remaining properties derive the kind of obstacle from
 * the references that are set, and the side of the hit from the local position.
 */
using Zorvik.TrackNetwork;

namespace Zorvik.Vehicle;

/// <summary>Data of a vehicle's collision. The instance is reused, so copy it if you keep it.</summary>
public sealed class CollisionEventArgs(Dynamics dynamics) : BaseEventArgs(EventType.Collision)
{
    /// <summary>
    /// Upper limits applied by the setters. An impulse of 1500 is stored as 999, and a negative one
    /// as 0.
    /// </summary>
    private const float MaxImpulse = 999f;
    private const float MaxVelocityInKmph = 399f;

    private float _normalImpulse;
    private float _normalVelocityInKmph;
    private float _tangentialVelocityInKmph;
    private float _absVelocityInKmph;
    private float _slowdownCoefficient;

    /// <summary>The vehicle that raises the event.</summary>
    public Dynamics Dynamics { get; } = dynamics;
    /// <summary>
    /// Count marks an instance that holds no event, both after construction and after Clear.
    /// </summary>
    public CollisionType CollisionType { get; set; } = CollisionType.Count;

    /// <summary>The vehicle's part that was hit.</summary>
    public Collider? ThisCollider { get; set; }
    public Dynamics? OpponentDynamics { get; set; }
    public TrackMaterialData? OpponentMaterialData { get; set; }
    public TrackMaterialData? GroundMaterialData { get; set; }
    public TrackMaterialData? WallMaterialData { get; set; }

    /// <summary>Position of the contact on the vehicle's body, in world space.</summary>
    public Vector3 Position { get; set; }
    public Vector3 LocalPosition { get; set; }
    public Vector3 Normal { get; set; }
    public Vector3 LocalNormal { get; set; }

    /// <summary>Direction of sliding. Zero if the vehicle doesn't slide.</summary>
    public Vector3 Tangent { get; set; }
    public Vector3 LocalTangent { get; set; }

    /// <summary>Impulse that would stop the vehicle's movement towards the obstacle.</summary>
    public float NormalImpulse
    {
        get => _normalImpulse;
        // Stores a magnitude without a sign. The direction of the hit has to be taken from Normal.
        set => _normalImpulse = Maths.Clamp(value, 0f, MaxImpulse);
    }

    public float NormalVelocityInKmph
    {
        get => _normalVelocityInKmph;
        set => _normalVelocityInKmph = Maths.Clamp(value, 0f, MaxVelocityInKmph);
    }

    public float TangentialVelocityInKmph
    {
        get => _tangentialVelocityInKmph;
        set => _tangentialVelocityInKmph = Maths.Clamp(value, 0f, MaxVelocityInKmph);
    }

    /// <summary>Speed of the vehicle.</summary>
    public float AbsVelocityInKmph
    {
        get => _absVelocityInKmph;
        // Limited separately from the normal speed. SlowdownCoefficient therefore shouldn't be
        // recomputed from the two stored speeds: at very high speed both may sit at the limit and
        // give a ratio of 1.
        set => _absVelocityInKmph = Maths.Clamp(value, 0f, MaxVelocityInKmph);
    }

    /// <summary>Fraction of the speed that is directed into the obstacle.</summary>
    public float SlowdownCoefficient
    {
        get => _slowdownCoefficient;
        // 0 means that the vehicle only slides along the obstacle, and 1 that it moves straight
        // into it.
        set => _slowdownCoefficient = Maths.Clamp01(value);
    }

    /// <summary>
    /// These three checks depend only on which references are set, so more than one can be true for
    /// the same event.
    /// </summary>
    public bool IsCollidingOpponent => OpponentDynamics is not null;
    public bool IsCollidingGround => GroundMaterialData is not null;
    public bool IsCollidingWall => WallMaterialData is not null;
    /// <summary>
    /// If several materials are set, the wall wins over the ground, and the ground over the
    /// opponent.
    /// </summary>
    public TrackMaterialData? MaterialData => WallMaterialData ?? GroundMaterialData ?? OpponentMaterialData;
    public string MaterialName => MaterialData?.MaterialName ?? "";
    /// <summary>
    /// The side checks compare the local position with half of the extents. With extents of 0.9 in
    /// X and 2.2 in Z, a hit at X = 0.8 and Z = 2 is both lateral and frontal, while one at X = 0.2
    /// and Z = 0.5 is neither lateral, frontal nor rear.
    /// </summary>
    public bool IsLateralCollision => MathF.Abs(LocalPosition.X) > Dynamics.LocalBounds.Extents.X * 0.5f;
    public bool IsFrontCollision => LocalPosition.Z > Dynamics.LocalBounds.Extents.Z * 0.5f;
    public bool IsRearCollision => LocalPosition.Z < Dynamics.LocalBounds.Extents.Z * -0.5f;

    public override void Clear()
    {
        // Dynamics is kept, because an instance belongs to the same vehicle for its whole life.
        base.Clear();
        OpponentDynamics = null;
        WallMaterialData = null;
        GroundMaterialData = null;
        OpponentMaterialData = null;
        CollisionType = CollisionType.Count;
        LocalTangent = Vector3.Zero;
        Tangent = Vector3.Zero;
        LocalNormal = Vector3.Zero;
        Normal = Vector3.Zero;
        LocalPosition = Vector3.Zero;
        Position = Vector3.Zero;
        _normalImpulse = 0f;
        _normalVelocityInKmph = 0f;
        _tangentialVelocityInKmph = 0f;
        _absVelocityInKmph = 0f;
        _slowdownCoefficient = 0f;
    }

    public override void Destroy()
    {
        base.Destroy();
        OpponentDynamics = null;
        WallMaterialData = null;
        GroundMaterialData = null;
    }
}

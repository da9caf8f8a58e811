/*
 * Makes two wheels look like one axle: loads are summed and split in halves, positions and
 * directions are averaged. UpdateGround updates the wheels first and then stores their combined
 * contact, which the lateral constraints read, so these work with the contact of the last
 * UpdateContactData. The TryUpdate methods do the same for the axle's position and axes, and use
 * one wheel alone if the other is lost. Both lateral constraint methods fill the same _constraint
 * object, so a later call overwrites the result of an earlier one.
 */
using Zorvik.TrackNetwork;

namespace Zorvik.Vehicle;

/// <summary>Position of an axle and its contact with the ground, combined from both wheels.</summary>
public sealed partial class Axle
{
    public bool IsGroundForced
    {
        // The setter gives both wheels the same value, so the left one answers for the axle. A
        // wheel that is set on its own breaks this.
        get => LeftWheel.IsGroundForced;
        set => LeftWheel.IsGroundForced = RightWheel.IsGroundForced = value;
    }

    public float GroundClearance
    {
        get => LeftWheel.GroundClearance;
        set => LeftWheel.GroundClearance = RightWheel.GroundClearance = value;
    }

    public float BumpDamping => LeftWheel.BumpDamping;
    public float ReboundDamping => LeftWheel.ReboundDamping;
    public float SpringStiffnessAtRest => LeftWheel.SpringStiffnessAtRest;
    public float SpringEmptyLength => LeftWheel.SpringEmptyLength;

    /// <summary>Force of both springs together while the car stands still, in newtons.</summary>
    public float SpringForceAtRest
    {
        get => LeftWheel.SpringForceAtRest * 2f;
        // 6000 N for the axle becomes 3000 N per wheel, and the getter doubles the left wheel's
        // share back to 6000 N.
        set => LeftWheel.SpringForceAtRest = RightWheel.SpringForceAtRest = value * 0.5f;
    }

    public float AeroLoadImpulse
    {
        get => LeftWheel.AeroLoadImpulse * 2f;
        set => LeftWheel.AeroLoadImpulse = RightWheel.AeroLoadImpulse = value * 0.5f;
    }

    public float NormalVelocity => (LeftWheel.NormalVelocity + RightWheel.NormalVelocity) * 0.5f;

    public float ContactNormalOffset
    {
        // The lower limit applies to the average, so a single wheel may still be below it.
        get => MathF.Max(Wheel.MinContactNormalOffset, (LeftWheel.ContactNormalOffset + RightWheel.ContactNormalOffset) * 0.5f);
        // NaN is replaced here because the average and MathF.Max in the getter would both pass it
        // on.
        set => LeftWheel.ContactNormalOffset = RightWheel.ContactNormalOffset = float.IsNaN(value) ? Wheel.MinContactNormalOffset : value;
    }

    /// <summary>
    /// A sum, not an average, because both springs push on the same vehicle.
    /// </summary>
    public Vector3 SuspensionImpulse => LeftWheel.SuspensionImpulse + RightWheel.SuspensionImpulse;
    public Vector3 SuspensionAngularImpulse => LeftWheel.SuspensionAngularImpulse + RightWheel.SuspensionAngularImpulse;

    public int GetWheelOnGroundCount() => (LeftWheel.IsOnGround ? 1 : 0) + (RightWheel.IsOnGround ? 1 : 0);

    public int GetWheelFarFromGroundCount() => (LeftWheel.IsFarFromGround ? 1 : 0) + (RightWheel.IsFarFromGround ? 1 : 0);

    public int GetWheelJointBrokenCount() => (LeftWheel.IsJointBroken ? 1 : 0) + (RightWheel.IsJointBroken ? 1 : 0);

    /// <summary>
    /// With just one wheel far from the ground, both this and NoWheelFarFromGround return false, so
    /// neither is the opposite of the other.
    /// </summary>
    public bool AllWheelsFarFromGround() => LeftWheel.IsFarFromGround && RightWheel.IsFarFromGround;

    public bool NoWheelFarFromGround() => !LeftWheel.IsFarFromGround && !RightWheel.IsFarFromGround;

    /// <summary>Returns whether all wheels that have their own drive shaft are on the ground.</summary>
    public bool AllDrivenWheelsOnGround() => (LeftWheel.IsFree || LeftWheel.IsOnGround) && (RightWheel.IsFree || RightWheel.IsOnGround);

    public void InitializeTransform()
    {
        LeftWheel.InitializeTransform();
        RightWheel.InitializeTransform();
    }

    public void UpdateGround(float deltaTime, DynamicsSimulationMode mode)
    {
        LeftWheel.UpdateGround(deltaTime, mode);
        RightWheel.UpdateGround(deltaTime, mode);
        // Has to come after both wheels, or the axle would combine one wheel's new contact with
        // the other's old one.
        UpdateContactData();
    }

    /// <summary>
    /// Changes the wheels only. The axle's combined contact stays as it was until UpdateContactData
    /// runs.
    /// </summary>
    public void ForceGround(Vector3 normal, float distance)
    {
        LeftWheel.ForceGround(normal, distance);
        RightWheel.ForceGround(normal, distance);
    }

    /// <summary>Combines the contacts of both wheels. With only one wheel on the ground, the axle is neither on the ground nor in the air.</summary>
    public void UpdateContactData()
    {
        Wheel left = LeftWheel;
        Wheel right = RightWheel;
        IsOnGround = left.IsOnGround && right.IsOnGround;
        IsOnAir = left.IsOnAir && right.IsOnAir;
        IsFarFromGround = left.IsFarFromGround && right.IsFarFromGround;
        // The normalized sum is the mean direction of the two unit vectors. Positions and anchors
        // are halved instead, because their length matters.
        ContactLateral = (left.ContactLateral + right.ContactLateral).Normalized;
        ContactLocalLateral = (left.ContactLocalLateral + right.ContactLocalLateral).Normalized;
        ContactNormal = (left.ContactNormal + right.ContactNormal).Normalized;
        ContactLocalNormal = (left.ContactLocalNormal + right.ContactLocalNormal).Normalized;
        ContactLongitudinal = (left.ContactLongitudinal + right.ContactLongitudinal).Normalized;
        ContactLocalLongitudinal = (left.ContactLocalLongitudinal + right.ContactLocalLongitudinal).Normalized;
        ContactPosition = (left.ContactPosition + right.ContactPosition) * 0.5f;
        ContactLocalAnchor = (left.ContactLocalAnchor + right.ContactLocalAnchor) * 0.5f;
    }

    public Plane GetAverageGround()
    {
        Plane left = LeftWheel.Ground;
        Plane right = RightWheel.Ground;
        // The distances are averaged separately from the normals: 1 and 3 give 2.
        return new Plane((left.Normal + right.Normal).Normalized, left.Distance * 0.5f + right.Distance * 0.5f);
    }

    // These methods move the axle to its wheels. They return false if the axle has lost both.

    public bool TryUpdatePosition() =>
        UpdateFromWheels(LeftWheel.TryUpdatePosition(), RightWheel.TryUpdatePosition(), position: true, axes: false);

    /// <summary>
    /// Both wheels are updated before UpdateFromWheels is entered, so a lost left wheel doesn't
    /// keep the right one from being updated.
    /// </summary>
    public bool TryUpdateRotation() =>
        UpdateFromWheels(LeftWheel.TryUpdateRotation(), RightWheel.TryUpdateRotation(), position: false, axes: true);

    public bool TryUpdateTransform() =>
        UpdateFromWheels(LeftWheel.TryUpdateTransform(), RightWheel.TryUpdateTransform(), position: true, axes: true);

    /// <summary>Moves the visible objects of one wheel or both.</summary>
    public void UpdateSceneObjectsTransform(AxleSide side)
    {
        // Testing for the opposite side lets a value that is neither Left nor Right move both
        // wheels.
        if (side != AxleSide.Right)
            LeftWheel.UpdateTransformComponent();
        if (side != AxleSide.Left)
            RightWheel.UpdateTransformComponent();
    }

    /// <summary>
    /// Returns whether both wheels are on a surface of the category. <see cref="TrackMaterialCategory.Count"/> stands for any category.
    /// </summary>
    public bool TryGetGroundMaterialData(TrackMaterialCategory category, out TrackMaterialData? left, out TrackMaterialData? right)
    {
        left = null;
        right = null;
        if (!IsOnGround)
            return false;
        // The out values are set per wheel, so one can be filled even though the method returns
        // false. With Count, a wheel without material passes the test but still leaves null.
        if (HasCategory(category, LeftWheel.GroundMaterialData))
            left = LeftWheel.GroundMaterialData;
        if (HasCategory(category, RightWheel.GroundMaterialData))
            right = RightWheel.GroundMaterialData;
        return left is not null && right is not null;
    }

    public TrackMaterialData? GetGroundMaterialData(TrackMaterialCategory category, int minWheelCount)
    {
        // The return value is ignored on purpose, as it demands both wheels, while here one may be
        // enough.
        TryGetGroundMaterialData(category, out TrackMaterialData? left, out TrackMaterialData? right);
        int count = (left is null ? 0 : 1) + (right is null ? 0 : 1);
        // If both wheels match, the right one's material is returned. With only the left wheel
        // matching, a minimum of 1 returns the left material and a minimum of 2 returns null.
        return count < minWheelCount ? null : right ?? left;
    }

    /// <summary>
    /// Returns the constraint that stops the axle from sliding sideways, or null in the air. The chassis solves both axles together.
    /// </summary>
    public JointConstraint? ComputeLateralFrictionConstraint()
    {
        // One wheel on the ground is enough to get a constraint, because IsOnAir needs both wheels
        // in the air.
        if (IsOnAir)
            return null;
        // The contact is stored in the vehicle's axes and turned into world space here, so it
        // follows the vehicle's current rotation.
        Vector3 anchor = _dynamics.GetVector(ContactLocalAnchor);
        Vector3 direction = _dynamics.GetVector(ContactLocalLateral);
        _constraint.FirstAnchor = anchor;
        _constraint.Vector = direction;
        // The negative sign asks for the change that cancels the slide: 2 m/s along the direction
        // gives -2.
        _constraint.VelocityOffset = -Vector3.Dot(_dynamics.GetVelocityAtAnchor(anchor), direction);
        // Reset to no limit on each call, so a limit for grip has to be set after this method
        // returns.
        _constraint.MaxImpulse = float.MaxValue;
        return _constraint;
    }

    /// <summary>Pushes the axle sideways regardless of its grip, for driving aids. Returns false in the air.</summary>
    /// <param name="applyFilter">Has no effect.</param>
    public bool TryApplyLateralConstraint(
        float lateralVelocity,
        bool applyFilter,
        out Vector3 impulse,
        out Vector3 angularImpulse,
        float antiPitchCoefficient,
        float antiRollCoefficient
    )
    {
        impulse = Vector3.Zero;
        angularImpulse = Vector3.Zero;
        if (IsOnAir)
            return false;
        Vector3 right = _dynamics.RightVector;
        _constraint.FirstAnchor = _dynamics.GetVector(ContactLocalAnchor);
        // Takes the part of the vehicle's right vector that lies in the ground plane, so the push
        // neither lifts nor presses the axle. Right (1, 0, 0) on a ground with normal (0.6, 0.8,
        // 0) leaves (0.64, -0.48, 0), normalized to (0.8, -0.6, 0).
        _constraint.Vector = (right - ContactNormal * Vector3.Dot(right, ContactNormal)).Normalized;
        // Taken as the change to make, not as the speed to reach; the current sideways speed isn't
        // subtracted.
        _constraint.VelocityOffset = lateralVelocity;
        _constraint.MaxImpulse = float.MaxValue;
        // If there is no solution, nothing is applied and both out impulses stay zero.
        if (!_constraint.TryCompute())
            return false;
        impulse = _constraint.Impulse;
        _dynamics.ApplyConstraint(_constraint, out angularImpulse, antiPitchCoefficient, antiRollCoefficient);
        return true;
    }

    private static bool HasCategory(TrackMaterialCategory category, TrackMaterialData? material) =>
        category == TrackMaterialCategory.Count || material?.MaterialCategory == category;

    /// <summary>
    /// The wheel that is left stands in for the lost one, so each average below becomes that
    /// wheel's own value: a right wheel at X = 0.8 gives (0.8 + 0.8) * 0.5 = 0.8.
    /// </summary>
    private bool UpdateFromWheels(bool hasLeft, bool hasRight, bool position, bool axes)
    {
        if (!hasLeft && !hasRight)
            return false;
        Wheel left = hasLeft ? LeftWheel : RightWheel;
        Wheel right = hasRight ? RightWheel : LeftWheel;
        if (position)
            Position = (left.Position + right.Position) * 0.5f;
        if (!axes)
            return true;
        Lateral = (left.Lateral + right.Lateral).Normalized;
        Normal = (left.Normal + right.Normal).Normalized;
        Longitudinal = (left.Longitudinal + right.Longitudinal).Normalized;
        // The anchor changes only together with the axes, so TryUpdatePosition leaves it as it
        // was.
        Anchor = (left.Anchor + right.Anchor) * 0.5f;
        return true;
    }
}

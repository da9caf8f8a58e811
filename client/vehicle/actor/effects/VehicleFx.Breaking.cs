using Zorvik.Common;
using Zorvik.Vehicle;

// Breaks the front wing and the wheel behind it after hard collisions.
public sealed partial class VehicleFx
{
    private const string Left = "FrontBumperLeft";
    private const string Middle = "FrontBumperMiddle";
    private const string Right = "FrontBumperRight";

    private readonly List<Dynamics> _dynamicsListImportantOpponents = [];
    private readonly List<Dynamics> _dynamicsListVeryImportantOpponents = [];
    private readonly List<ParticleSystem> _brokenPartParticleSystems = [];
    private ParticleSystem? _brokenPartParticleSystem;

    /// <summary>Minimum speed at which a collision with a human rival in a duel breaks parts.</summary>
    public float MinVelocityWithVeryImportantOpponentToBreakPartInKmph { get; set; } = 50f;

    /// <summary>Minimum speed at which a collision with an AI rival in a duel breaks parts.</summary>
    public float MinVelocityWithImportantOpponentToBreakPartInKmph { get; set; } = 50f;

    public void AddImportantOpponent(Dynamics opponent) => _dynamicsListImportantOpponents.Add(opponent);

    public void AddVeryImportantOpponent(Dynamics opponent) => _dynamicsListVeryImportantOpponents.Add(opponent);

    public void ClearImportantOpponents() => _dynamicsListImportantOpponents.Clear();

    public void ClearVeryImportantOpponents() => _dynamicsListVeryImportantOpponents.Clear();

    /// <summary>Breaks the front wing after a hard collision. Returns false if nothing broke.</summary>
    public bool TryBreakDamageablePart(CollisionEventArgs collision)
    {
        if (_dynamics is not { IsReadingReplay: false, IsControlledRemotely: false, HasDamageablePart: true } car)
            return false;
        if (collision.ThisCollider is not { } hit || !car.DamageablePartDynamicsByColliders!.TryGetValue(hit, out LiteDynamics? part))
            return false;
        if (collision.OpponentDynamics is { IsMovingIncoherently: true })
            return false;
        return collision.NormalVelocityInKmph >= FindBreakingVelocity(collision) && TryBreakFrontBumperPart(part);
    }

    /// <summary>Breaks the whole front wing, and the wheel behind the part that was hit.</summary>
    public bool TryBreakFrontBumperPart(LiteDynamics part)
    {
        bool isRight = part.Name.Contains(Right, StringComparison.Ordinal);
        if (!isRight && !part.Name.Contains(Left, StringComparison.Ordinal))
            return false;
        bool isAny = TryBreakDamageablePart(part);
        isAny |= TryBreakDamageablePart(Middle);
        isAny |= TryBreakDamageablePart(isRight ? Left : Right);
        return isAny | TryBreakWheelJoint(_dynamics!.GetWheels()![(int)(isRight ? FourWheel.FrontRight : FourWheel.FrontLeft)]);
    }

    public bool TryBreakDamageablePart(string name) =>
        _dynamics!.TryGetDamageablePartDynamicsByName(name, out LiteDynamics? part) && TryBreakDamageablePart(part!);

    public bool TryBreakDamageablePart(LiteDynamics part)
    {
        if (!_dynamics!.TryBreakDamageablePart(part))
            return false;
        part.Geometry!.FrictionCoefficient = VehicleFxSettings.Instance.BrokenPartFrictionCoefficient;
        return true;
    }

    /// <summary>Breaks a wheel off. The car drags it along.</summary>
    public bool TryBreakWheelJoint(Wheel wheel)
    {
        if (wheel.IsJointBroken || wheel.BrokenWheelDynamics is not { } broken)
            return false;
        VehicleFxSettings settings = VehicleFxSettings.Instance;
        broken.NoWallCollision = true;
        broken.Geometry!.FrictionCoefficient = settings.BrokenPartFrictionCoefficient;
        broken.Geometry.BouncinessCoefficient = settings.BrokenWheelBouncinessCoefficient;
        broken.RemoveJoints();
        float aside = wheel.IsLeft ? settings.BrokenWheelSpringJointLength : -settings.BrokenWheelSpringJointLength;
        broken.AddJoint(
            new SpringJoint(broken, _dynamics)
            {
                SecondLocalAnchor = wheel.HotSpotLocalPosition + new Vector3(aside, 0f, 0f),
                BumpDamping = settings.BrokenWheelSpringJointDamping,
                ReboundDamping = settings.BrokenWheelSpringJointDamping,
                Stiffness = settings.BrokenWheelSpringJointStiffness,
                EmptyLength = settings.BrokenWheelSpringJointLength,
            }
        );
        return wheel.TryBreakJoint();
    }

    /// <summary>Returns the minimum speed at which the collision breaks parts, in km/h. Infinity if the collision never breaks parts.</summary>
    private float FindBreakingVelocity(CollisionEventArgs collision)
    {
        VehicleFxSettings settings = VehicleFxSettings.Instance;
        if (collision.OpponentDynamics is not { } opponent)
            return collision.IsCollidingWall ? settings.MinVelocityWithWallToBreakPartInKmph : float.PositiveInfinity;
        if (_dynamicsListVeryImportantOpponents.Contains(opponent))
            return MinVelocityWithVeryImportantOpponentToBreakPartInKmph;
        if (_dynamicsListImportantOpponents.Contains(opponent))
            return MinVelocityWithImportantOpponentToBreakPartInKmph;
        return settings.MinVelocityWithOpponentToBreakPartInKmph;
    }

    /// <summary>Stops the particles of a broken part. Returns false if there are none.</summary>
    public bool TryStopBrokenPartParticleSystem(bool clear)
    {
        if (_brokenPartParticleSystem is null)
            return false;
        _brokenPartParticleSystem.Stop(clear);
        _brokenPartParticleSystem = null;
        return true;
    }

    private void PrepareBrokenPartParticleSystems()
    {
        var templates = new List<ParticleSystem>();
        RaceFxManager.FillBrokenPartParticleSystems(templates);
        foreach (ParticleSystem template in templates)
            _brokenPartParticleSystems.Add(Clone(template, Transform));
    }

    private void TryPlayBrokenPartParticleSystem(CollisionEventArgs collision)
    {
        if (_brokenPartParticleSystem is not null || _brokenPartParticleSystems.Count == 0)
            return;
        _brokenPartParticleSystem = _brokenPartParticleSystems[0];
        _brokenPartParticleSystem.Transform.LocalPosition = collision.LocalPosition;
        _brokenPartParticleSystem.Play();
    }

    /// <summary>Makes particles that have ended available again.</summary>
    private void UpdateBrokenPartParticleSystems()
    {
        if (_brokenPartParticleSystem is { IsStopped: true })
            TryStopBrokenPartParticleSystem(clear: true);
    }
}

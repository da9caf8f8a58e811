using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>The simplest vehicle: a body without wheels. It records the first five stages of its simulation.</summary>
internal sealed class Cart : Dynamics
{
    public readonly List<string> Stages = [];
    public int StepCount;
    public int StepsOnWorkers;

    /// <summary>Whether the vehicle stands on the ground, where it can become inactive.</summary>
    public bool OnGround;
    public bool IsFlying = true;
    public bool IsBesideTheRoad;
    public bool HasWeight;
    public Vector3 PitchImpulse;

    /// <summary>The speed that is allowed in every curve, in m/s.</summary>
    public float CurveVelocity;

    /// <summary>The acceleration in m/s².</summary>
    public Vector3 Push;

    public override bool IsOnGround => OnGround;

    public override bool AllDrivenWheelsOnGround() => OnGround;

    public override bool IsOnAir => IsFlying;
    public override bool IsFarFromGround => IsFlying;
    public override bool IsOnRoadSide => IsBesideTheRoad;

    public override float GetCurveMaxVelocity(float absCurvatureRadius, Vector3 curveRight, bool useSteeringControlAngle) => CurveVelocity;

    /// <summary>Ignores the weight by default, because the cart has no wheels to stand on.</summary>
    public override void UpdateWeightImpulse()
    {
        if (HasWeight)
            base.UpdateWeightImpulse();
    }

    public override Vector3 SuspensionAngularImpulse => PitchImpulse;
    public override BaseMotion Motion => _motion;

    public override BaseMotion CreateMotionInstance() => new();

    private BaseMotion _motion = new();

    /// <summary>Makes a cart with its own scene object.</summary>
    /// <param name="isReady">Whether the cart is ready to drive.</param>
    public static Cart Make(bool isHero = false, bool hasBody = true, bool isReady = true)
    {
        var sceneObject = new SceneObject("Cart");
        if (hasBody)
            sceneObject.AddComponent<RigidBody>();
        var cart = sceneObject.AddComponent<Cart>();
        cart.InstantiateComponents(isHero);
        cart.StartMaxVelocityInKmph = 1000f;
        cart.MinVelocityInKmph = -1000f;
        if (isReady)
            cart.GetReady();
        return cart;
    }

    public void GetReady()
    {
        TryStart();
        IsMotionValid = true;
        SetInitialMotion(SaveMotion(), raiseEvent: false);
        TryLockMotion(false);
    }

    protected override void PreSimulate(float deltaTime) => Note(nameof(PreSimulate), () => base.PreSimulate(deltaTime));

    protected override void PreSimulateStep(float timeStep) => Note(nameof(PreSimulateStep), () => base.PreSimulateStep(timeStep));

    protected override void PostSimulateStep(float timeStep) => Note(nameof(PostSimulateStep), () => base.PostSimulateStep(timeStep));

    protected override void PostSimulate(float deltaTime)
    {
        Note(nameof(PostSimulate), () => base.PostSimulate(deltaTime));
        SaveMotion(ref _motion);
        CheckMotion();
    }

    public override void PostSetMotion()
    {
        base.PostSetMotion();
        SaveMotion(ref _motion);
        CheckMotion();
    }

    protected override void SimulateStep(float timeStep)
    {
        Note(nameof(SimulateStep), () => base.SimulateStep(timeStep));
        StepCount++;
        if (!MainThread.IsCurrent)
            StepsOnWorkers++;
        if (!IsDeactivated)
            Velocity += Push * timeStep;
    }

    private void Note(string stage, Action work)
    {
        if (Stages.Count < 5)
            Stages.Add(stage);
        work();
    }
}

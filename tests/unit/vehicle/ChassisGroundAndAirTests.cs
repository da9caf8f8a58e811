/*
 * Calls the chassis and axles of a Buggy directly, one step at a time, instead of running frames.
 * MakeOn lays a square of road, roadside or kerb under each wheel, places the buggy and lets the
 * chassis look up its ground. The tests then set curves or scales, call the method that applies
 * grip, drag, downforce or shaking, and read the resulting speed, impulse, angle or event. After
 * the buggy has been moved, UpdateGround has to run again, because the last lookup is kept.
 */
using Zorvik.Tests.EnginePhysics;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>How surfaces and air affect a car.</summary>
public sealed class ChassisGroundAndAirTests : EngineTest
{
    private const float Step = 1f / 60f;

    /// <summary>
    /// The keys are the letters that MakeOn accepts; a letter without an entry makes it throw. In
    /// the expected output, '-' finds no entry and so stands for null.
    /// </summary>
    private readonly Dictionary<char, TrackMaterialData> _surfaces = new()
    {
        ['r'] = new()
        {
            MaterialCategory = TrackMaterialCategory.Road,
            PhysicMaterial = DataAsset.Create<PhysicsMaterial>(),
            IsGround = true,
        },
        ['g'] = new()
        {
            MaterialCategory = TrackMaterialCategory.RoadSide,
            PhysicMaterial = DataAsset.Create<PhysicsMaterial>(),
            IsGround = true,
            IsOffRoad = true,
            FrontAxleExtraLateralFrictionScale = -0.5f,
            RearAxleExtraLateralFrictionScale = -0.25f,
            DampingCoefficientAtMaxCurvatureRadius = 400f,
            LateralDampingCoefficient = 100f,
            PitchOscillationAmplitudeAt200Kmph = 2f,
            PitchOscillationFrequencyAt200Kmph = 3f,
            RandomAmplitudeCoefficient = 0.5f,
        },
        ['k'] = new()
        {
            MaterialCategory = TrackMaterialCategory.Rumble,
            PhysicMaterial = DataAsset.Create<PhysicsMaterial>(),
            IsGround = true,
            FrontAxleExtraLateralFrictionScale = 0.5f,
            RearAxleExtraLateralFrictionScale = 0.5f,
            DampingCoefficientAtMaxCurvatureRadius = 900f,
        },
    };

    /// <summary>Makes a buggy with a surface under each wheel: front left, front right, rear left, rear right.</summary>
    private Buggy MakeOn(string surfaces)
    {
        var track = new SceneObject("track").AddComponent<TrackMeshColliderToMaterial>();
        for (int i = 0; i < 4; i++)
        {
            // Index 0 covers x from -2 to 0 and z from 0 to 3 (front left); index 3 covers x from
            // 0 to 2 and z from -3 to 0 (rear right).
            float x = i % 2 == 0 ? -2f : 0f;
            float z = i < 2 ? 0f : -3f;
            Vector3[] corners = [new(x, 0f, z), new(x, 0f, z + 3f), new(x + 2f, 0f, z + 3f), new(x + 2f, 0f, z)];
            MeshCollider square = PhysicsScene.Mesh($"{surfaces[i]}", corners, [0, 1, 2, 0, 2, 3]);
            track.AddMeshCollider(square, _surfaces[surfaces[i]]);
        }
        Buggy buggy = Buggy.MakeUnplaced();
        buggy.TryStart();
        buggy.TryLockMotion(false);
        buggy.MeshColliderToMaterial = track;
        buggy.SetPosition(Vector3.Zero);
        buggy.Rotation = Quaternion.Identity;
        buggy.Chassis.UpdateTransform();
        // The lookup comes last, since it needs the wheels in place and the track that maps
        // colliders to materials.
        buggy.Chassis.UpdateGround(Step, DynamicsSimulationMode.Normal);
        return buggy;
    }

    // A surface changes the grip and drag only if it lies under both front wheels. Kerbs ('k') never change them. The car is beside the road only if
    // all four wheels are.
    [Theory]
    [InlineData("gggg", -0.5f, -0.25f, 400f, 100f, true, 'g')]
    [InlineData("ggrr", -0.5f, -0.25f, 400f, 100f, false, 'r')]
    [InlineData("rgrr", 0f, 0f, 0f, 0f, false, 'r')]
    [InlineData("rrgg", 0f, 0f, 0f, 0f, false, 'r')]
    [InlineData("kkkk", 0f, 0f, 0f, 0f, false, '-')]
    public void SurfaceUnderFrontWheelsChangesGripAndDrag(
        string surfaces,
        float front,
        float rear,
        float damping,
        float lateralDamping,
        bool isBeside,
        char output
    )
    {
        Buggy buggy = MakeOn(surfaces);
        FourWheelElement chassis = buggy.Chassis;
        Assert.True(chassis.TryApplyGroundMaterialData(out TrackMaterialData? material, out float extra, out float extraLateral));
        Assert.Equal(front, chassis.FrontAxle.OneStepExtraLateralFrictionScale);
        Assert.Equal(rear, chassis.RearAxle.LeftWheel.OneStepExtraLateralFrictionScale);
        Assert.Equal((damping, lateralDamping), (extra, extraLateral));
        Assert.Equal(isBeside, chassis.IsOnRoadSide);
        Assert.Equal(isBeside, chassis.IsOnOffRoad);
        Assert.False(chassis.IsOnPenaltyMaterial);
        // The reported material can differ from the one that sets the grip: "ggrr" has the grip of
        // 'g' but reports 'r', and kerbs report null.
        Assert.Same(_surfaces.GetValueOrDefault(output), material);

        // A new step begins. In simplified mode, the surface must then change neither the drag nor
        // the front grip, even on "gggg".
        chassis.PreSimulate(Step);
        buggy.ForceSimulationMode(DynamicsSimulationMode.Simplified);
        chassis.TryApplyGroundMaterialData(out _, out extra, out _);
        Assert.Equal((0f, 0f), (extra, chassis.FrontAxle.OneStepExtraLateralFrictionScale));
    }

    [Theory]
    [InlineData(0f, 0f)]
    [InlineData(100f, 1f)]
    [InlineData(400f, 2f)]
    public void RoughGroundShakesFastCars(float kmph, float most)
    {
        Buggy buggy = MakeOn("gggg");
        float highest = 0f;
        for (int i = 0; i < 120; i++)
        {
            // The amplitude grows with speed up to 200 km/h and no further: 1° at 100 km/h, 2° at
            // 400 km/h. Two simulated seconds are long enough to reach the peak.
            buggy.Chassis.UpdatePitchAndRollAngles(Step, _surfaces['g'], kmph);
            highest = MathF.Max(highest, MathF.Abs(buggy.Chassis.PitchAngleInDeg));
        }
        Assert.Equal(most, highest, 0.02f);
        buggy.Chassis.UpdatePitchAndRollAngles(Step, null, kmph);
        Assert.Equal(0f, buggy.Chassis.PitchAngleInDeg);
    }

    // A drag of 100 kg is a force of 981 N. The drag never exceeds the force that stops the car.
    [Theory]
    [InlineData(50f, 0f, 0f, 0f, 100f * 9.81f)]
    [InlineData(-50f, 0f, 0f, 0f, -100f * 9.81f)]
    [InlineData(50f, -1f, 0f, 0f, 0f)]
    [InlineData(50f, 0f, 0.25f, 0f, 75f * 9.81f)]
    [InlineData(50f, 0f, 1.5f, 0f, -50f * 9.81f)]
    [InlineData(50f, -1f, 0f, 20f, 50f * 20f)]
    [InlineData(1e-5f, 0f, 0f, 0f, 7000f * 6e-5f)]
    public void AirDragDependsOnSlipstreamAndNeverReversesCar(
        float speed,
        float extraScale,
        float drafting,
        float extraDamping,
        float force
    )
    {
        Buggy buggy = MakeOn("rrrr");
        FourWheelElement chassis = buggy.Chassis;
        // Both curves are the same constant, so the drag starts from 100 kg whatever speed is
        // passed to SetAeroFromCurves.
        chassis._endAeroDampingInKgCurve = AnimationCurve.Constant(100f);
        chassis._startAeroDampingInKgCurve = chassis._endAeroDampingInKgCurve;
        chassis._draftingEffectFrontCoefficientCurve = AnimationCurve.Linear((0f, drafting), (50f, 0f));
        chassis._draftingEffectLateralCoefficientCurve = AnimationCurve.Linear((0f, 1f), (2f, 0f));
        buggy.Analyzer.FrontOpponentRaceData = new OpponentRaceData { IsValid = true };
        // A scale of -5 removes the whole drag, so the -1 in the test data is multiplied by 5.
        chassis.ExtraAeroDampingScale = extraScale * 5f;
        buggy.IsMovingSlowly = false;
        buggy.SetLocalVelocity(new Vector3(0f, 0f, speed));
        chassis.SetAeroFromCurves(180f);
        Assert.True(chassis.TryApplyAeroDampingImpulse(Step, speed, 9.81f * Step, extraDamping, 0f));
        // The force follows from the lost speed: mass × change / time. 981 N take 0.023 m/s from
        // 700 kg in one step, which would reverse a car at 1e-5 m/s, so there the limit is 0.42 N.
        // Near 50 m/s, the smallest change of a float already amounts to 0.16 N, hence a tolerance
        // of at least 1 N.
        Assert.Equal(force, (speed - buggy.LongitudinalVelocity) * 700f / Step, MathF.Max(1f, MathF.Abs(force) * 0.01f));
        Assert.Equal(drafting, chassis.DraftingEffectCoefficient);

        // In the simplified simulation, the car's acceleration comes from tables. They already include the drag of the air, but not the slipstream.
        float includedForce = Maths.Sign(speed) * MathF.Min(100f * 9.81f, MathF.Abs(speed) * 700f / Step);
        buggy.ForceSimulationMode(DynamicsSimulationMode.Simplified);
        // The first call has changed the speed in most cases, so it is set again.
        buggy.SetLocalVelocity(new Vector3(0f, 0f, speed));
        Assert.True(chassis.TryApplyAeroDampingImpulse(Step, speed, 9.81f * Step, extraDamping, 0f));
        // A slipstream of 0.25 gives 736 - 981 = -245 N, which means that the car is pushed
        // forward.
        Assert.Equal(force - includedForce, (speed - buggy.LongitudinalVelocity) * 700f / Step, MathF.Max(1f, MathF.Abs(force) * 0.01f));
        buggy.IsMovingSlowly = true;
        Assert.False(chassis.TryApplyAeroDampingImpulse(Step, speed, 9.81f * Step, extraDamping, 0f));
    }

    [Fact]
    public void DownforceIsSplitBetweenAxlesAndHigherOnGround()
    {
        Buggy buggy = MakeOn("rrrr");
        FourWheelElement chassis = buggy.Chassis;
        chassis._aeroLoadInKgCurve = AnimationCurve.Linear((0f, 0f), (200f, 400f));
        chassis._aeroGroundLoadInKgCurve = AnimationCurve.Constant(100f);
        chassis._aeroLoadBalance = 0.4f;
        chassis._endAeroLoadScale = 2f;
        chassis.AeroLoadScaleLevel = 1.5f;
        // The curve gives 200 kg at 100, the end scale doubles it because a level of 1.5 counts as
        // 1, and the ground adds 100 kg: 200 × 2 + 100 = 500.
        Assert.Equal(500f, chassis.ComputeAeroLoadInKg(100f), 0.01f);
        chassis.SetAeroFromCurves(100f);
        chassis.PreSimulate(Step);
        chassis.ApplyAeroLoad(Step, massToImpulse: 1f);
        Assert.Equal(200f, chassis.FrontAxle.AeroLoadImpulse);
        Assert.Equal(300f, chassis.RearAxle.AeroLoadImpulse);
        buggy.SetPosition(new Vector3(0f, 5f, 0f));
        chassis.UpdateGround(Step, DynamicsSimulationMode.Normal);
        chassis.ExtraAeroLoadScale = -0.5f;
        // In the air, the 100 kg from the ground are gone and -0.5 halves the other 400 kg; 40% of
        // 200 is 80. The new impulse replaces the old one, although no PreSimulate runs in
        // between.
        chassis.ApplyAeroLoad(Step, massToImpulse: 1f);
        Assert.Equal(80f, chassis.FrontAxle.AeroLoadImpulse, 0.01f);
    }

    [Fact]
    public void AxleEventContainsSurfaceAndLandingState()
    {
        Buggy buggy = MakeOn("rgrr");
        AxleEventArgs? axleEvent = null;
        buggy.AreFxEventsRaised = true;
        // An event of another type sets the variable to null, so the checks need the axle event to
        // be the last one raised.
        buggy.FxEventHandler += (_, data) => axleEvent = data as AxleEventArgs;
        Axle axle = buggy.Chassis.FrontAxle;
        var tuning = new DynamicSettings(0.5f);
        axle.SetDynamicSettings(tuning);
        axle.StartRec();
        axle.UpdateGround(Step, DynamicsSimulationMode.Normal);
        buggy.IsLanding = true;
        axle.UpdateRec(Step);
        Assert.True(axleEvent is { IsFrontAxle: true, LandingState: true, HasLandingStateChanged: true, BrakingLevel: 0.5f });
        // The right wheel on 'g' is enough for the event here, although it doesn't change the
        // grip.
        Assert.Same(_surfaces['g'], axleEvent.MaterialData);
        axle.UpdateRec(Step);
        Assert.False(axleEvent.HasLandingStateChanged);
        // Cleared so that an event from the earlier calls can't be mistaken for one raised in the
        // air.
        axleEvent = null;
        buggy.SetPosition(new Vector3(0f, 3f, 0f));
        axle.UpdateGround(Step, DynamicsSimulationMode.Normal);
        axle.UpdateRec(Step);
        Assert.Null(axleEvent);
    }
}

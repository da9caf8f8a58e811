/*
 * Checks that the detector reports a driving mistake when a contact with a wall costs much speed,
 * and that it then ignores further mistakes for a while. The constructor makes the car the main
 * racer of a race before Init passes that race to the detector. Touch plays one contact by setting
 * the car's speed and calling OnFx directly, and _errors counts the reports.
 */
using Vehicle;
using Zorvik.Kivo.Race;
using Zorvik.Tests.Vehicle;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Ai;

public sealed class BadDrivingTests : GameTest
{
    private readonly CarDynamics _car;
    private readonly DuelRaceMode _race = new SceneObject("race").AddComponent<DuelRaceMode>();
    private readonly BadDrivingDetector _detector = new SceneObject("detector").AddComponent<BadDrivingDetector>();
    private int _errors;

    public BadDrivingTests()
    {
        _car = RoadCar.MakeUnplaced(instantiate: static car => car.SceneObject.AddComponent<Actor>().Initialize("Ada", profile: null));
        RoadCar.Place(_car, Vector3.Zero, 0f, RoadCar.MakePlain());
        _race.MainRacer = new Racer(
            _race,
            _car.GetComponent<Actor>(),
            RacerViewType.UnRendered,
            0,
            Racer.NoDevice,
            TouchController.Config.None,
            null,
            0
        );
        _detector.ErrorDetected += () => _errors++;
        _detector.Init(_race);
    }

    // Speeds in m/s before and after the contact.
    [Theory]
    [InlineData(40f, 30f, false, 1)]
    [InlineData(40f, 35f, false, 0)]
    [InlineData(8f, 2f, false, 0)]
    [InlineData(40f, 30f, true, 0)]
    public void BadDrivingIsDetectedWhenWallImpactCostsSpeed(float before, float after, bool isGround, int errors)
    {
        // Losing 10 of 40 m/s counts, losing 5 of 40 or 6 of 8 doesn't. The share lost isn't
        // decisive alone, as 6 of 8 is 75%.
        Touch(before, after, isGround);
        Assert.Equal(errors, _errors);
        // After a mistake, further mistakes are ignored for some seconds. A harmless contact has no such effect.
        StepFrames(3 * 60);
        Touch(40f, 20f, isGround: false);
        // Holds in all cases, for different reasons: the one error comes from the first contact if
        // that counted, otherwise from this second one.
        Assert.Equal(1, _errors);
        StepFrames(8 * 60);
        Touch(40f, 20f, isGround: false);
        Assert.Equal(2, _errors);
    }

    private void Touch(float before, float after, bool isGround)
    {
        _car.Velocity = Vector3.Forward * before;
        // An engine event isn't a contact and must not count as one.
        _detector.OnFx(_car, new EngineEventArgs());
        _detector.OnFx(
            _car,
            new CollisionEventArgs(_car)
            {
                CollisionType = CollisionType.Impact,
                GroundMaterialData = isGround ? new TrackNetwork.TrackMaterialData() : null,
            }
        );
        // The contact is reported at the old speed, so the loss shows only in the frames after it.
        // The speed is set again in each of the 12 frames to keep the simulation from changing it.
        for (int i = 0; i < 12; i++)
        {
            _car.Velocity = Vector3.Forward * after;
            StepFrames(1);
        }
    }
}

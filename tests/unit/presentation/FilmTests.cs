/*
 * Plays short camera shots around two cars and checks which shots run, in which direction and on
 * which side. MakeCinematic puts the controller and its shots on one shared object, whose position
 * the tests read as the camera's. A test then chooses a segment type, hands over the cars and
 * launches the film, in that order. Shots differ in their heights, so the height shows which shot
 * is playing and whether it runs backwards.
 */
using Zorvik.Kivo.Cameras;
using Zorvik.Kivo.Race;
using Zorvik.Tests.Vehicle;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Presentation;

/// <summary>Shots of two cars.</summary>
public sealed class FilmTests : GameTest
{
    private readonly SceneObject _eye = new("Eye");
    private readonly List<string> _shown = [];

    [Fact]
    public void PingPongCinematicReversesEveryOtherMatchingShot()
    {
        CameraAnimationController film = MakeCinematic(
            SegmentType.RaceStart,
            SegmentType.PitStop,
            SegmentType.RaceStart,
            SegmentType.RaceStart
        );
        film._animationTransitions = CameraAnimationController.AnimationSwitchMode.Ping_Pong;
        int rounds = 0;
        film.AllShown += () => rounds++;
        film.SetSequence(SegmentType.RaceStart);
        film.SetDynamicEntities(MakeCars(side: 4f));
        film.LaunchCameraAnimation();

        // The camera rises by 1 m/s in each shot. When a shot plays backwards, the camera sinks.
        AssertHeights((0.25f, 0.25f), (0.75f, 0.75f), (1.25f, 2.75f), (1.75f, 2.25f), (2.25f, 3.25f));
        Assert.Equal(0, rounds);
        // Three shots take 3 s. The last check was at 2.25 s, so another second passes the end
        // once.
        StepFrames(60);
        Assert.Equal(1, rounds);
    }

    [Fact]
    public void CinematicWithoutAMatchingShotEndsAtOnce()
    {
        CameraAnimationController film = MakeCinematic(SegmentType.PitStop);
        bool isOver = false;
        film.AllShown += () => isOver = true;
        film.SetSequence(SegmentType.Qualifying);
        film.SetDynamicEntities(MakeCars(side: 4f));
        film.LaunchCameraAnimation();
        // No frame has been stepped, so the event must come from within the launch.
        Assert.True(isOver);
    }

    [Theory]
    [InlineData(4f, 3f)]
    [InlineData(-4f, -3f)]
    public void CameraShotIsMirroredForACarOnTheOtherSide(float side, float expected)
    {
        CameraAnimationController film = MakeCinematic(SegmentType.RaceStart);
        film.SetSequence(SegmentType.RaceStart);
        film.SetDynamicEntities(MakeCars(side));
        film.LaunchCameraAnimation();
        Assert.Equal(expected, _eye.Transform.Position.X, 0.01f);
    }

    private void AssertHeights(params ReadOnlySpan<(float Time, float Height)> expected)
    {
        float time = 0f;
        foreach ((float at, float height) in expected)
        {
            // Times count from the launch and must ascend, because only the difference is stepped:
            // from 0.25 s to 0.75 s is 30 frames.
            StepFrames((int)MathF.Round((at - time) * 60f));
            Assert.Equal(height, _eye.Transform.Position.Y, 0.06f);
            time = at;
        }
    }

    /// <summary>Creates shots of one second. Each shot starts one metre higher than the previous one.</summary>
    private CameraAnimationController MakeCinematic(params ReadOnlySpan<SegmentType> segments)
    {
        var film = _eye.AddComponent<CameraAnimationController>();
        film._useAnimator = false;
        film._randomize = false;
        var shots = new List<CameraProceduralAnimation>();
        foreach (SegmentType segment in segments)
        {
            var shot = _eye.AddComponent<CameraProceduralAnimation>();
            shot._animTime = 1f;
            // A constant 0 keeps the camera at the first of the two points. It therefore stands at
            // 0 + 3 m beside the first car, not at 4 + 3 m beside the second.
            shot._interpolations = [AnimationCurve.Linear((0f, 0f), (1f, 0f))];
            shot._availableSegments.Add(segment);
            var rising = new Animation3DCurve
            {
                _interpolationX = AnimationCurve.Linear((0f, 3f), (1f, 3f)),
                _interpolationY = AnimationCurve.Linear((0f, shots.Count), (1f, shots.Count + 1f)),
            };
            shot._dynamicPoints = [new() { _relativeOffset = rising }, new() { _entityIndex = 1, _relativeOffset = rising }];
            shots.Add(shot);
        }
        film._proceduralAnimation = [.. shots];
        return film;
    }

    private static Transform[] MakeCars(float side) =>
        [
            .. new[] { 0f, side }.Select(static x =>
            {
                CarDynamics car = RoadCar.MakeUnplaced();
                // There is no ground here. Kinematic bodies don't fall, so the cars stay where
                // they are put.
                car.GetComponent<RigidBody>()!.IsKinematic = true;
                car.Transform.SetPositionAndRotation(new Vector3(x, 0f, 0f), Quaternion.Identity);
                return car.Transform;
            }),
        ];
}

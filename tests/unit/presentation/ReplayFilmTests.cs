/*
 * Films a car with replay cameras and checks where they stand, where they look, how far they zoom
 * and which one is shown. The constructor puts one car on a straight road. AddCamera and
 * AddCinematic build on inactive objects, and the tests activate a camera or a film only after it
 * is set up. Shots change in two ways: Move takes the car into a trigger, and Direct advances the
 * ReplaySmartEditor by hand. The CameraManager then tells which camera is on top.
 */
using Vehicle;
using Zorvik.Tests.Vehicle;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Presentation;

/// <summary>A car on a straight road along z, filmed from beside it.</summary>
public sealed class ReplayFilmTests : GameTest
{
    private readonly Actor _car;
    private readonly LineRoad _road = LineRoad.Straight();
    private readonly CameraManager _manager = new SceneObject("Cameras").AddComponent<CameraManager>();

    public ReplayFilmTests()
    {
        // The car is made in three steps: it gets its Actor in the callback, then the analyzer for
        // the racing line, and only then its place at the origin.
        CarDynamics car = RoadCar.MakeUnplaced(isHero: true, instantiate: static car =>
            car.SceneObject.AddComponent<Actor>().Initialize("Ada", profile: null)
        );
        car.Analyzer.CreateRacingLineAnalyzer(
            _road.Line,
            reversedRacingLine: null,
            cloneRacingLines: false,
            noWrongWay: false,
            stayOnMainItemSeries: false,
            checkpoints: null,
            raceLapCount: 1
        );
        _car = RoadCar.Place(car, Vector3.Zero, 0f, _road.Plain).GetComponent<Actor>()!;
        StepFrames(1);
    }

    /// <summary>
    /// A ratio of -1 gives the same result as 1: the camera follows fully. With 0.5, a car that
    /// moves 40 m takes the camera 20 m along. With 0, the camera stays in place and only turns
    /// toward the car.
    /// </summary>
    [Theory]
    [InlineData(1f, 1f)]
    [InlineData(-1f, 1f)]
    [InlineData(0.5f, 0.5f)]
    [InlineData(0f, 0f)]
    public void SpeedRatioSetsHowFarTheCameraFollowsTheCar(float ratio, float share)
    {
        ReplayCamera camera = AddCamera();
        var place = (ReplayCameraPositioningOnSpline)camera._positioning!;
        place._ratioSpeedCar = ratio;
        place._offset = new Vector3(6f, 3f, 10f);
        var aim = camera.SceneObject.AddComponent<ReplayCameraTargetingOnSpline>();
        camera.Initialize(_car);
        camera.SceneObject.SetActive(true);
        // After one frame the camera stands at the car's position plus the offset. The later shift
        // is measured from here.
        StepFrames(1);
        Vector3 before = camera.Transform.Position;
        Vector3 car = _car.Transform.Position;
        AssertNear(car + place._offset, before);
        Move(40f);
        AssertNear(before + (_car.Transform.Position - car) * share, camera.Transform.Position);
        AssertNear((_car.Transform.Position - camera.Transform.Position).Normalized, camera.Transform.Forward);
        // The test never assigned `aim` to the camera, so the camera has found the component on
        // its own object.
        Assert.Same(aim, camera.Targeting);
        Assert.Equal(camera.Camera, CameraManager.MainFrameCurrentCamera);

        camera.SceneObject.SetActive(false);
        Assert.Null(_manager.TopCamera);
    }

    /// <summary>The ray that looks for the ground starts 5 m above the camera.</summary>
    [Theory]
    [InlineData(2f, 2f)]
    [InlineData(0.2f, 0.3f)]
    [InlineData(-1f, 0.3f)]
    [InlineData(7f, 7f)]
    public void ReplayCameraStaysAboveTheGround(float height, float expected)
    {
        // The lowest result is 0.3 m, and greater heights stay as they are. At -1 m the ray still
        // starts at 4 m, so it can find the ground although the camera is below it.
        ReplayCamera camera = AddCamera();
        camera.Initialize(_car);
        camera.SceneObject.SetActive(true);
        Assert.Equal(
            expected,
            ((ReplayCameraPositioningOnSpline)camera._positioning!).AvoidGround(new Vector3(30f, height, 200f)).Y,
            0.01f
        );
    }

    [Fact]
    public void OnboardCameraReturnsToItsParentAfterTheShot()
    {
        ReplayCamera camera = AddCamera(isOnCar: true);
        // The parent has to be remembered here, because the camera hangs on the car once it is
        // active.
        Transform home = camera.Transform.Parent!;
        var place = (ReplayCameraPositioningOnVehicle)camera._positioning!;
        // The number 9 selects the node whose name is checked below.
        place._vehicleTransformType = (ReplayCameraPositioningOnVehicle.VehicleTransformType)9;
        place._offset = Vector3.Up;
        camera.Initialize(_car);
        camera.SceneObject.SetActive(true);
        Assert.Equal("H_WheelFR", camera.Transform.Parent!.Name);
        // The offset counts from the node on the car, not from the world's origin.
        Assert.Equal(Vector3.Up, camera.Transform.LocalPosition);
        camera.ReattachToOriginalParent();
        Assert.Same(home, camera.Transform.Parent);
    }

    /// <summary>
    /// The field of view falls evenly between the two distances and stays at the end values outside
    /// them. At 30 m, half of the way from 10 m to 50 m is done, so half of the 40 degrees is taken
    /// off: 60 - 20 = 40.
    /// </summary>
    [Theory]
    [InlineData(5f, 60f)]
    [InlineData(10f, 60f)]
    [InlineData(30f, 40f)]
    [InlineData(50f, 20f)]
    [InlineData(90f, 20f)]
    public void ReplayCameraZoomsInOnDistantCars(float distance, float expected)
    {
        var eye = new SceneObject("Eye").AddComponent<Camera>();
        var zoom = eye.SceneObject.AddComponent<ReplayCameraFOV>();
        zoom._minDistance = 10f;
        zoom._maxDistance = 50f;
        zoom._FOVAtMinDistance = 60f;
        zoom._FOVAtMaxDistance = 20f;
        zoom.UpdateCamera(distance, eye);
        Assert.Equal(expected, eye.FieldOfView, 0.01f);
    }

    [Fact]
    public void ReplayCameraTakesOverAfterTheCarEntersItsTrigger()
    {
        ReplayCameraSequencer film = AddCinematic(out ReplayCamera[] cameras, 30f, 10f, 20f);
        film.SceneObject.SetActive(true);
        // The film sorts its cameras by time, which gives cameras[1], cameras[2], cameras[0]. The
        // neighbors form a ring: after the last camera, at 30, comes the first one, at 10.
        Assert.Equal([10f, 20f, 30f], film.Cameras.Select(static camera => camera.SplineTime));
        Assert.Equal((cameras[1], cameras[2]), (cameras[0].NextCamera, cameras[0].PreviousCamera));
        Assert.Equal(film.DefaultCamera!, film.CurrentCamera!.SceneObject);
        Assert.Single(_manager.StackedCameras!);

        // The car enters the first trigger. The trigger's camera takes over when the current shot has lasted 2 s.
        Move(100f);
        Assert.Equal(film.DefaultCamera, film.CurrentCamera!.SceneObject);
        Direct(1.9f);
        Assert.Equal(film.DefaultCamera, film.CurrentCamera!.SceneObject);
        Direct(0.2f);
        Assert.Equal(cameras[0], film.CurrentCamera);
        Assert.Equal(cameras[0].Camera, _manager.TopCamera);

        film.SceneObject.SetActive(false);
        Assert.Null(_manager.TopCamera);
    }

    [Fact]
    public void ReplayUsesTheOnboardCameraInTunnels()
    {
        ReplayCameraSequencer film = AddCinematic(out ReplayCamera[] cameras, 10f);
        ReplayCamera onCar = AddCamera(isOnCar: true);
        AddTrigger(film, onCar, 600f);
        // Without this flag, the default camera could be chosen as a fallback too.
        film.DefaultCamera!.GetComponent<ReplayCamera>()!._dontUseForFallback = true;
        film.SceneObject.SetActive(true);
        ReplaySmartEditor editor = ReplaySmartEditor.Instance;
        // Each wait of 2.1 s takes the current shot past its 2 s. Otherwise a change could be
        // refused because of the time, and the test would prove nothing about tunnels. The car
        // stays at its start and enters no trigger, so the calls to the editor alone change the
        // shot.
        Direct(2.1f);
        editor.PushCamera(cameras[0]);
        Direct(2.1f);
        Assert.Equal(cameras[0], film.CurrentCamera);

        // In a tunnel, only the camera on the car may be shown.
        editor.OnReplayStarted(true);
        editor.OnTunnelEntered(true);
        // The change happens within the call, with no Direct in between.
        Assert.Equal(onCar, film.CurrentCamera);
        Direct(2.1f);
        editor.ChangeCamera(cameras[0]);
        Assert.Equal(onCar, film.CurrentCamera);
        editor.OnTunnelEntered(false);

        // If no camera is allowed, the current one stays.
        onCar._dontUseForFallback = true;
        cameras[0]._dontUseForFallback = true;
        Direct(2.1f);
        editor.ChangeCamera(cameras[0]);
        Assert.Equal(onCar, film.CurrentCamera);
    }

    private static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.1f, $"{actual}, not {expected}");

    private static void Direct(float seconds)
    {
        // The margin of 0.01 absorbs the rounding errors that add up in `time`. Without it, a sum
        // just below the limit could add another step. For 0.2 s there are two steps.
        for (float time = 0f; time < seconds - 0.01f; time += 0.1f)
            ReplaySmartEditor.Instance.UpdateCamera(0.1f);
    }

    /// <summary>
    /// The camera gets a parent of its own, so that one taken onto the car has a place to return
    /// to. The caller has to activate it.
    /// </summary>
    private static ReplayCamera AddCamera(bool isOnCar = false)
    {
        var holder = new SceneObject("Camera");
        holder.SetActive(false);
        holder.Transform.SetParent(new SceneObject("Place").Transform);
        holder.AddComponent<Camera>();
        var camera = holder.AddComponent<ReplayCamera>();
        camera._positioning = isOnCar
            ? holder.AddComponent<ReplayCameraPositioningOnVehicle>()
            : holder.AddComponent<ReplayCameraPositioningOnSpline>();
        return camera;
    }

    private static void AddTrigger(ReplayCameraSequencer film, ReplayCamera camera, float z)
    {
        var trigger = new SceneObject("Trigger").AddComponent<ReplayCameraTrigger>();
        // The position is set after the parent, and `z` counts from the place where the car
        // starts.
        trigger.Transform.SetParent(film.Transform);
        trigger.Transform.Position = Vector3.Forward * z;
        trigger._cameraSceneObject = camera.SceneObject;
        trigger.SceneObject.AddComponent<ReplayCameraTriggerVolume>().Size = new Vector3(20f, 10f, 20f);
    }

    /// <summary>Adds a cinematic whose first trigger is 100 m ahead of the car.</summary>
    private ReplayCameraSequencer AddCinematic(out ReplayCamera[] cameras, params float[] times)
    {
        // The film's director has to exist as well: Direct and the tests reach it through its
        // static Instance.
        new SceneObject("Editor").AddComponent<ReplaySmartEditor>();
        var holder = new SceneObject("Film");
        holder.SetActive(false);
        var film = holder.AddComponent<ReplayCameraSequencer>();
        cameras = Array.ConvertAll(times, time =>
        {
            ReplayCamera camera = AddCamera();
            camera.SplineTime = time;
            return camera;
        });
        // The triggers stand at 100 m, 300 m and 500 m, so their volumes of 20 m cannot overlap.
        for (int i = 0; i < cameras.Length; i++)
            AddTrigger(film, cameras[i], 100f + i * 200f);
        film._defaultCamera = AddCamera().SceneObject;
        // The default camera is not in the array, so it is appended here to get the car as its
        // target too.
        foreach (ReplayCamera camera in cameras.Append(film._defaultCamera.GetComponent<ReplayCamera>()!))
            camera.SetVehicleActorTarget(_car);
        return film;
    }

    /// <summary>
    /// The car jumps `way` meters on from where it is now, so several calls add up. Two frames pass
    /// before the caller looks at the cameras.
    /// </summary>
    private void Move(float way)
    {
        _car.Dynamics.SetMotion(
            _car.Transform.Position + Vector3.Forward * way,
            Quaternion.Identity,
            true,
            true,
            Vector3.Zero,
            true,
            0f,
            50,
            -1
        );
        StepFrames(2);
    }
}

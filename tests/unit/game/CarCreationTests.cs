/*
 * Builds cars from the shipped content and checks them as races and menus use them. The
 * constructor restarts the game loop on that content and fills the database that car creation
 * reads. Tests then call Make, which returns an unfinished actor together with its operation, and
 * Finish, which steps frames until the operations are done. Only after that are driving, merging,
 * damage, part openers, draw calls, helmets and steering examined. The tests drive cars by giving
 * them a controller and stepping a fixed number of frames.
 */
using Database;
using QuorProfile;
using Vehicle;
using Zorvik.Assets;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Series;
using Zorvik.Assets.Startup;
using Zorvik.Common;
using Zorvik.Driving;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Race;
using Zorvik.Tests.Vehicle;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Game;

/// <summary>Creates cars of the catalog from the shipped content, as races and menus do.</summary>
public sealed class CarCreationTests : EngineTest
{
    /// <summary>
    /// Lies next to the test assembly, so the content is found whatever the working directory is.
    /// </summary>
    private static readonly string _folder = Path.Combine(AppContext.BaseDirectory, "shipped");

    private readonly Catalog _catalog;

    /// <summary>
    /// xUnit runs this before each test, so every test starts with a new loop, managers and
    /// database. The order matters: content before the loop, the loop before the managers, and the
    /// managers before the database.
    /// </summary>
    public CarCreationTests()
    {
        AssetsBuilder.Build(_folder);
        // The loop has to be started again with the content folder as an option, so that resources
        // are loaded from there.
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = _folder });
        StaticConstructorAttribute.Initialize();
        var source = new Database.Database();
        foreach (IDatabaseData data in CatalogDatabase.BuildData())
            source._databaseData.Add(data);
        var holder = new SceneObject("managers");
        StartData.AddManagers(holder);
        QualityProfiles.AddManager(holder);
        DatabaseManager manager = holder.GetComponent<DatabaseManager>()!;
        // The database takes the same way through serialization as stored data would, instead of
        // being used directly. The manager must already exist, because its catalogs are handed to
        // the deserializer.
        manager._database = Database.Database._Deserialize(DtdTools.Serialize(source), manager.Catalogs)!;
        _catalog = manager.GetCatalog<Catalog>()!;
        // The database was put straight into the field, so the loaded event is raised by hand.
        _catalog.RaiseLoadedEvent();
    }

    [Fact]
    public void CreatedCarsMatchTheirProfilesAndDrive()
    {
        Actor player = Make(VehicleTemplates.Player, SeriesIds.GenericCar, out IAsyncOperation first);
        Actor rival = Make(VehicleTemplates.Rival, SeriesIds.Cars + 4, out IAsyncOperation second);
        // Make only prepares the creation. The actor exists at once, but its car is complete only
        // after the operation has run.
        Assert.False(player.IsCreationComplete);
        Finish(first, second);
        Assert.True(first.IsSuccessFull && player.IsCreationComplete && rival.IsCreationComplete);
        Assert.True(player.IsHero);
        Assert.False(rival.IsHero);
        Assert.Equal("Brontide B4", rival.ModelDescription!.Name);
        // The rival comes with a controller of its own, while the player's has to be set from
        // outside.
        Assert.True(player.Controller is null && rival.Controller is not null);

        var plain = RoadCar.MakePlain();
        float x = 0f;
        foreach (Actor actor in new[] { player, rival })
        {
            // The cars stand at 10 and 20, far enough apart not to touch each other.
            x += 10f;
            actor.Dynamics.MeshColliderToMaterial = plain;
            var place = new SceneObject("place").Transform;
            place.Position = new Vector3(x, 0f, 0f);
            actor.SetMotion(place, initializeTransform: true, isRestartTransform: true, forcePhysXTransform: true, Vector3.Zero, 0f, -1);
            actor.SetGameController(new Driver { Throttle = 1f });
            actor.OnStartIntroSequence();
            // Motion is released last, after the place, the controller and the intro have been
            // set.
            actor.IsMotionLocked = false;
        }
        StepFrames(240);
        // The range proves that both cars really accelerate, and that neither reaches an absurd
        // speed.
        Assert.All([player, rival], static actor => Assert.InRange(actor.Dynamics.LongitudinalVelocity, 25f, 80f));
    }

    [Fact]
    public void PlayerWithAnUnknownCarGetsTheGenericOneAndRivalsNone()
    {
        Actor player = Make(VehicleTemplates.Player, 5, out IAsyncOperation first);
        Actor rival = Make(VehicleTemplates.Rival, 5, out IAsyncOperation second);
        Finish(first, second);
        // A frame passes so that the destruction of the failed rival takes effect.
        StepFrames(1);
        Assert.Equal(SeriesIds.GenericCar, player.ModelDescription!.UniqueID);
        // The variable still refers to an object, but an engine object compares equal to null once
        // it has been destroyed.
        Assert.True(rival == null && !second.IsSuccessFull);
        ExpectError("no car 5");

        // A model that lacks a wheel creates no car, either.
        Actor lame = Make(VehicleTemplates.Rival, SeriesIds.Cars, out IAsyncOperation lacking);
        // Removes the wheel as soon as the model's objects exist, which is before the car is read
        // from them. Later, the car would already be complete.
        lame.HierarchyObjectInstantiated += () =>
            EngineObject.DestroyNow(lame.Transform.FindChildRecursively("H_WheelFL", allowIncompleteName: false)!.SceneObject);
        Finish(lacking);
        StepFrames(1);
        Assert.True(lame == null && !lacking.IsSuccessFull);
        ExpectError("can't read the car");
        ClearErrors();

        Actor left = Make(VehicleTemplates.Rival, SeriesIds.Cars, out IAsyncOperation third);
        // Started by hand so that the creation is already running when its actor is destroyed.
        // Finish doesn't start a running operation again and only requires that it ends, not that
        // it succeeds.
        third.Execute();
        EngineObject.DestroyNow(left.SceneObject);
        Finish(third);
    }

    [Fact]
    public void ActorInstantiatorShowsAndDestroysAllItsCars()
    {
        var maker = new SceneObject("Maker").AddComponent<ActorInstantiator>();
        maker._actorTemplate = Resources.Load<SceneObject>(VehicleTemplates.Menu)!.GetComponent<Actor>()!;
        // The unknown model 5 stands in the middle, to show that it is skipped without stopping
        // the cars after it.
        maker._vehicleModelUIDs = [SeriesIds.Cars, 5, SeriesIds.Cars + 4];
        // Lets the component begin its own creation, so that the next call meets cars in progress.
        StepFrames(1);
        // A second call replaces the cars that are still being created.
        maker.InstantiateActors();
        // An empty list would end this loop at once, as All is true for no elements. The exact
        // comparison below would then fail.
        for (int i = 0; i < 600 && !maker.LoadedActors.All(static car => car.IsCreationComplete); i++)
            StepFrames(1);
        Assert.Equal([SeriesIds.Cars, SeriesIds.Cars + 4], maker.LoadedActors.Select(static car => car.ModelDescription!.UniqueID));
        // Counts the actors of the whole scene, so remains of the first round or of the unknown
        // model would be noticed.
        Assert.Equal(2, Scenes.FindComponents<Actor>().Count);
        maker.DestroyActors();
        // Destroyed objects disappear only with the next frame.
        StepFrames(1);
        Assert.Empty(Scenes.FindComponents<Actor>());
    }

    /// <summary>Merging a car's parts changes neither its size nor its triangles. The livery can still be changed afterwards.</summary>
    [Fact]
    public void MergingACarsPartsKeepsItsSizeAndTriangles()
    {
        Actor car = Make(VehicleTemplates.Menu, SeriesIds.GenericCar, out IAsyncOperation making);
        Finish(making);
        Assert.Equal(ActorMergeStatus.Merged, car.CurrentMergeStatus);
        (Vector3 size, int triangles, int pieces) = Measure();
        Assert.InRange(pieces, 10, 20);
        CapsuleCollider capsule = car.GetComponent<CapsuleCollider>()!;
        // The capsule lies along the car: its height is the car's length, and its radius is half
        // the car's width. A car 2 wide needs a radius of 1, give or take 0.02.
        Assert.Equal(size.Z, capsule.Height, 0.02f);
        Assert.Equal(size.X * 0.5f, capsule.Radius, 0.02f);

        // A preventer is known by the object that added it, so the same object has to remove it.
        // While it is there, the car is split into its parts again.
        car.AddMergePreventer(this);
        // The number of pieces is ignored here, because it has to differ while the parts are
        // separate. After merging again, it must be the same as before.
        Await(ActorMergeStatus.Merged_Prevented);
        (Vector3 separateSize, int separateTriangles, _) = Measure();
        Assert.Equal(size, separateSize);
        Assert.Equal(triangles, separateTriangles);
        car.RemoveMergePreventer(this);
        Await(ActorMergeStatus.Merged);
        Assert.Equal((size, triangles, pieces), Measure());

        DecalDescription other = car.ModelDescription!.VehicleDescription.DecalDescriptions[1];
        // The livery is switched while the car is merged, so the change must reach the merged
        // materials too, not only the profile.
        Finish(car.SwitchDecal(DecalTarget.BodyComplete, other));
        Assert.Equal(other.UniqueID, car.Profile!.DecalBodyCompleteUniqueID);
        // The texture is known by the file name of its bundle path. Upper and lower case may
        // differ between the two.
        Assert.Contains(Path.GetFileName(other.TextureBundlePath), FindLivery(), StringComparison.OrdinalIgnoreCase);

        // Waits up to 600 frames. If the status never comes, the assertion shows the one that was
        // reached. Two more frames then let the renderers follow the new status before they are
        // measured.
        void Await(ActorMergeStatus status)
        {
            for (int i = 0; i < 600 && car.CurrentMergeStatus != status; i++)
                StepFrames(1);
            Assert.Equal(status, car.CurrentMergeStatus);
            StepFrames(2);
        }

        string FindLivery() =>
            car.GetComponentsInChildren<MeshRenderer>()
                .SelectMany(static shown => shown.SharedMaterials)
                .First(static material => material!.HasProperty("_TatooTex"))!
                .GetTexture("_TatooTex")!
                .Name;

        (Vector3 Size, int Triangles, int Pieces) Measure()
        {
            IEnumerable<MeshRenderer> renderers = GetClosestLod(car).Renderers.OfType<MeshRenderer>();
            MeshRenderer[] shown = [.. renderers.Where(static renderer => renderer != null && renderer.SceneObject.ActiveInHierarchy)];
            // Starts with the first renderer's box rather than an empty one, which would draw the
            // origin into the size. At least one renderer must be visible.
            Bounds all = shown[0].Bounds;
            foreach (MeshRenderer renderer in shown)
                all.Encapsulate(renderer.Bounds);
            int triangles = shown.Sum(static renderer => renderer.GetComponent<MeshFilter>()!.SharedMesh!.Triangles.Length);
            return (all.Size, triangles, shown.Length);
        }
    }

    [Fact]
    public void CarPictureIsTakenWithTheEngineCoverClosed()
    {
        Actor car = Make(VehicleTemplates.Menu, SeriesIds.GenericCar, out IAsyncOperation operation);
        Finish(operation);
        PartOpener cover = Assert.Single(car.PartOpeners);
        // The cover has to be open first, or closing it for the picture would prove nothing.
        cover.OpenPart(stopCurrentMotion: false);
        PartOpener.State opened = cover.CurrentOpenState;
        var maker = new SceneObject("Pictures").AddComponent<VehicleSnapshotMaker>();
        // The closed state is read right after the call without stepping a frame, so the picture
        // never has to wait for a closing motion.
        maker.ClosePartOpeners(car);
        PartOpener.State onPicture = cover.CurrentOpenState;
        // Brings back the state from before the picture, here Opened.
        maker.RestorePartOpeners(car);
        Assert.Equal(PartOpener.State.Opened, opened);
        Assert.Equal(PartOpener.State.Closed, onPicture);
        Assert.Equal(opened, cover.CurrentOpenState);
        // Unlike for the picture, this closing may take time, so frames are stepped before the
        // state is read.
        ActorHelper.ClosePartOpeners(car, 0.1f);
        // Adds up the clock's frame times instead of counting frames, so the wait is the same
        // length at any frame rate.
        for (float time = 0f; time < 0.5f; time += Clock.FrameTime)
            StepFrames(1);
        Assert.Equal(onPicture, cover.CurrentOpenState);
    }

    /// <summary>However often cars are hidden, each keeps its own wheels.</summary>
    [Fact]
    public void RacingCarNeedsFewDrawCallsAndKeepsItsOwnWheels()
    {
        Actor[] cars =
        [
            Make(VehicleTemplates.Rival, SeriesIds.Cars, out IAsyncOperation first),
            Make(VehicleTemplates.Player, SeriesIds.Cars + 3, out IAsyncOperation second),
        ];
        // A race shows its cars once all of them are ready.
        foreach (Actor car in cars)
            car.HierarchyObjectInstantiated += () => car.HierarchyObject!.SetActive(false);
        Finish(first, second);
        foreach (Actor car in cars)
            car.HierarchyObject!.SetActive(true);
        Assert.All(cars, static car =>
        {
            // The car's shadow depends on this size.
            Vector3 size = GetClosestLod(car).Renderers[1].Bounds.Size;
            Assert.InRange(size.X, 1.8f, 2.2f);
            Assert.InRange(size.Z, 5f, 6f);
        });
        var eye = new SceneObject("Eye").AddComponent<Camera>();
        // Behind the cars and looking along them, so that both are in view and get rendered.
        eye.Transform.Position = new Vector3(0f, 1f, -12f);
        for (int i = 0; i < cars.Length; i++)
            cars[i].Transform.Position = new Vector3(i * 4f - 2f, 0f, 0f);
        StepFrames(3);
        foreach (Actor car in cars)
        {
            // Each material of a renderer costs a draw call, so their sum over the closest level
            // stands for the cost of the car.
            int drawCalls = GetClosestLod(car).Renderers.Sum(static renderer => renderer.SharedMaterials.Length);
            Assert.InRange(drawCalls, 3, 5);
        }

        var block = new PropertyBlock();
        for (int i = 0; i < 10; i++)
        {
            // Hides the cars in turn, the first in even rounds and the second in odd ones, but the
            // second car is always examined. Its wheels must stay right when the other car is
            // hidden, too.
            cars[i % 2].SceneObject.SetActive(false);
            StepFrames(2);
            cars[i % 2].SceneObject.SetActive(true);
            Transform wheel = cars[1].Transform.FindChildRecursively("RotorFL", allowIncompleteName: false)!;
            // A new angle in each round makes matrices left over from the round before differ from
            // the expected one.
            wheel.LocalEulerAngles = new Vector3(i * 10f, 0f, 0f);
            StepFrames(2);
            Renderer[] renderers = GetClosestLod(cars[1]).Renderers;
            Renderer wheels = renderers.Single(static renderer => renderer.SharedMaterial!.Name.StartsWith("Car_ow_Wheel"));
            wheels.GetPropertyBlock(block);
            // The wheels are drawn with matrices from the property block. Finding this wheel's own
            // matrix there shows that the block belongs to this car and is up to date.
            Assert.Contains(wheel.LocalToWorld, block.GetMatrices("_matrices"));
        }
    }

    /// <summary>The right half of the wing hits the rear of a standing car.</summary>
    [Theory]
    [InlineData(18f, false)]
    [InlineData(90f, true)]
    public void HardCollisionBreaksTheWingAndAWheelUntilTheRestart(float runUp, bool isBroken)
    {
        // Contacts between cars are switched on for the whole simulation. Without this the player
        // would drive through the rival, and nothing would break.
        DynamicsManager.Instance.IsCollisionBetweenVehiclesEnabled = true;
        Actor player = Make(
            VehicleTemplates.Player,
            SeriesIds.GenericCar,
            out IAsyncOperation first,
            ["H_FrontBumperLeft", "H_FrontBumperRight"]
        );
        Actor rival = Make(VehicleTemplates.Rival, SeriesIds.Cars, out IAsyncOperation second);
        Finish(first, second);
        TrackMeshColliderToMaterial plain = RoadCar.MakePlain();
        foreach (Actor actor in new[] { player, rival })
        {
            actor.Dynamics.MeshColliderToMaterial = plain;
            // Accepts every contact, so that only the force of the hit decides about the damage.
            actor.Dynamics.Collider.CollisionValidationEventHandler += static (_, _, _, ref isValid) => isValid = true;
            var place = new SceneObject("place").Transform;
            // The rival stands 1.1 to the side, so only part of the wing meets it. The run-up sets
            // the speed of the hit: 18 is too short for damage, 90 is enough.
            place.Position = actor == player ? Vector3.Zero : new Vector3(1.1f, 0f, runUp);
            actor.SetMotion(place, initializeTransform: true, isRestartTransform: true, forcePhysXTransform: true, Vector3.Zero, 0f, -1);
            actor.SetGameController(new Driver { Throttle = actor == player ? 1f : 0f });
            actor.OnStartIntroSequence();
            actor.IsMotionLocked = false;
        }
        // Taken before the start and relative to the car, so the car's own movement doesn't count
        // as a displaced wing.
        Vector3 wing = WingPlace();
        StepFrames(360);
        Wheel[] wheels = player.Dynamics.GetWheels()!;
        Assert.Equal(isBroken, player.Dynamics.HasBrokenPart);
        // Only the wheel with index 1 may break, since the hit is on one side. Index 0 stays
        // intact in both cases.
        Assert.False(wheels[0].IsJointBroken);
        Assert.Equal(isBroken, wheels[1].IsJointBroken);
        Assert.Equal(isBroken, Vector3.Distance(wing, WingPlace()) > 0.5f);
        Assert.Equal(isBroken, player.Dynamics.IsBrakingControlForced);

        // A restart must undo all the damage: the wing, the wheel and the forced braking. The
        // wheels fetched before are still the ones checked afterwards.
        player.Dynamics.Restart();
        StepFrames(2);
        Assert.False(player.Dynamics.HasBrokenPart);
        Assert.False(wheels[1].IsJointBroken);
        Assert.False(player.Dynamics.IsBrakingControlForced);
        Assert.Equal(0f, Vector3.Distance(wing, WingPlace()), 0.05f);

        Vector3 WingPlace()
        {
            Transform bumper = player.Transform.FindChildRecursively("H_FrontBumperLeft", allowIncompleteName: false)!;
            return player.Transform.InverseTransformPoint(bumper.Position);
        }
    }

    /// <summary>Drivers steer and wear their own helmets. If a helmet can't be loaded, the driver keeps the former helmet.</summary>
    [Fact]
    public void DriversHoldTheSteeringWheelAndWearTheirOwnHelmets()
    {
        // Must exist before the seats are set up, because the choice of camera later decides which
        // helmets are visible.
        var cameras = new SceneObject("Cameras").AddComponent<CameraManager>();
        Actor player = Make(VehicleTemplates.Player, SeriesIds.GenericCar, out IAsyncOperation first);
        Actor rival = Make(VehicleTemplates.Rival, SeriesIds.Cars, out IAsyncOperation second);
        Finish(first, second);
        KivoHelmet[] helmets = [.. SeasonRecords.Build().Helmets.Values];
        // Hide this car, because helmets may load before a race shows its cars.
        rival.SceneObject.SetActive(false);
        RacerModelInitializer own = Seat(player, helmets[0]);
        RacerModelInitializer other = Seat(rival, helmets[1]);
        StepFrames(20);
        rival.SceneObject.SetActive(true);
        Assert.NotEqual(PaintOf(own), PaintOf(other));
        string former = PaintOf(own);
        // Neither the mesh nor the texture of this helmet exists, so loading it fails and the
        // former paint must stay.
        own.SetPilotHelmet(new KivoHelmet(1) { MeshBundlePath = "vehicles/helmets/none", TexturePath = "none" });
        StepFrames(20);
        ExpectError("AssetBundle is null");
        Assert.Equal(former, PaintOf(own));
        Assert.True(own.PilotAnimation!.HelmetObject!.ActiveInHierarchy);

        // A driver's own view doesn't show that driver's helmet.
        LookFrom("Cockpit(Clone)", player);
        Assert.False(own.PilotAnimation.HelmetObject.ActiveInHierarchy);
        Assert.True(other.PilotAnimation!.HelmetObject!.ActiveInHierarchy);
        LookFrom("Follow", player);
        Assert.True(own.PilotAnimation.HelmetObject.ActiveInHierarchy);
        Assert.True(other.PilotAnimation.HelmetObject.ActiveInHierarchy);
        // A cockpit view counts with or without the clone suffix in its name. Which helmet it
        // hides depends on the car that the camera is attached to.
        LookFrom("Cockpit", rival);
        Assert.True(own.PilotAnimation.HelmetObject.ActiveInHierarchy);
        Assert.False(other.PilotAnimation.HelmetObject.ActiveInHierarchy);
        // Comes last, because it gives the player's car a new place and a controller and steps
        // many frames.
        HoldTheSteeringWheel(player);

        void LookFrom(string name, Actor car)
        {
            Camera camera = new SceneObject(name).AddComponent<Camera>();
            camera.Transform.SetParent(car.Transform, keepWorldPlace: false);
            cameras.ReplaceCamera(camera, CameraTransition.Cut);
        }

        static RacerModelInitializer Seat(Actor car, KivoHelmet helmet)
        {
            var seat = car.SceneObject.AddComponent<RacerModelInitializer>();
            seat.Initialize(car);
            seat.SetPilotHelmet(helmet);
            return seat;
        }

        // Helmets are told apart by the name of their main texture.
        static string PaintOf(RacerModelInitializer seat) => seat.PilotAnimation!.HelmetRenderer!.SharedMaterials[0]!.MainTexture!.Name;
    }

    /// <summary>Steers a little to both sides, and checks that the hands stay where they hold the wheel.</summary>
    private static void HoldTheSteeringWheel(Actor player)
    {
        var hands = new Driver();
        player.Dynamics.MeshColliderToMaterial = RoadCar.MakePlain();
        player.SetMotion(
            new SceneObject("place").Transform,
            initializeTransform: true,
            isRestartTransform: true,
            forcePhysXTransform: true,
            Vector3.Zero,
            0f,
            -1
        );
        player.SetGameController(hands);
        player.OnStartIntroSequence();
        player.IsMotionLocked = false;
        Transform wheel = player.Transform.FindChildRecursively("SteeringWheel", allowIncompleteName: false)!;
        // The grip is stored relative to the steering wheel before any steering, so hands that
        // turn along with the wheel keep the same point.
        Vector3 middle = GripOfRightHand();
        Assert.Equal(0f, wheel.Up.X, 0.02f);
        // At full lock, the wheel would be upside down.
        foreach (float steering in new[] { 0.3f, -0.3f })
        {
            hands.Steering = steering;
            StepFrames(90);
            // The product is positive only if the wheel turns to the side of the steering. With
            // 0.3 the sideways part of its up direction must exceed 1/3, with -0.3 it must be
            // below -1/3.
            Assert.True(wheel.Up.X * steering > 0.1f, $"{wheel.Up}");
            Assert.InRange(Vector3.Distance(middle, GripOfRightHand()), 0f, 0.03f);
        }

        Vector3 GripOfRightHand()
        {
            Transform arm = player.Transform.FindChildRecursively("ForeArmRight", allowIncompleteName: false)!;
            // The hand is taken as the point 0.29 along the forearm, and it may slip by at most
            // 0.03 on the wheel.
            return wheel.InverseTransformPoint(arm.TransformPoint(Vector3.Forward * 0.29f));
        }
    }

    /// <summary>
    /// Level 0 is the most detailed one. It is what the size, draw call and wheel checks look at.
    /// </summary>
    private static Lod GetClosestLod(Actor car) => car.GetComponent<LodGroup>()!.GetLods()[0];

    /// <summary>
    /// Starts the operations that aren't running or done yet, then steps up to 600 frames until all
    /// are done. It doesn't check for success, because some tests expect a creation to fail. Those
    /// look at IsSuccessFull themselves.
    /// </summary>
    private static void Finish(params IAsyncOperation[] operations)
    {
        foreach (IAsyncOperation operation in operations)
            if (!operation.IsRunning && !operation.IsDone)
                operation.Execute();
        for (int i = 0; i < 600 && !Array.TrueForAll(operations, static operation => operation.IsDone); i++)
            StepFrames(1);
        Assert.All(operations, static operation => Assert.True(operation.IsDone));
    }

    /// <summary>
    /// Returns the actor at once and leaves the operation for the caller to run, so a test can
    /// subscribe to events or destroy the actor before the car is complete. Without part names,
    /// null is passed on.
    /// </summary>
    private static Actor Make(string template, int model, out IAsyncOperation operation, string[]? damageable = null)
    {
        operation = Actor.CreateInstanceAsyncOperation(
            Resources.Load<SceneObject>(template)!.GetComponent<Actor>()!,
            new QuorVehicleProfile { ModelDescUniqueID = model },
            out Actor actor,
            parentTransform: null,
            $"{template} {model}",
            damageablePartNames: damageable
        );
        return actor;
    }
}

using Vehicle;
using Zorvik.Assets;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Circuits;
using Zorvik.Assets.Series;
using Zorvik.Assets.Sounds;
using Zorvik.Localization;
using Zorvik.Tests.Game;
using Zorvik.Tests.Vehicle;
using Zorvik.TrackNetwork;
using Zorvik.UI;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Assets;

/// <summary>Loads and instantiates the shipped content.</summary>
public sealed class ShippedContentTests : ShippedGameTest
{
    [Fact]
    public void ContentBuildsWithoutFailuresOrEmptyReferences()
    {
        Assert.Empty(Content.Failed);
        Assert.Empty(Content.EmptyReferences);
    }

    [Fact]
    public void EveryTemplateCanBeCopied()
    {
        Launch();
        AwaitMode(GameManager.DunvikGameModes.EULA);
        string bundles = Path.Combine(ShippedFolder, ContentPaths.Bundles);
        ContentManifest manifest = ContentBundle.Open(Path.Combine(bundles, ContentPaths.ManifestName))!.LoadAll<ContentManifest>()[0];
        string[] files =
        [
            .. manifest.BundleNames.Select(name => Path.Combine(bundles, name)).Where(File.Exists),
            .. ContentFolder.Bundles(ContentFolder.ResourcesFolder),
        ];
        // Open all of them first: one may need another.
        ContentBundle[] open = [.. files.Select(static file => ContentBundle.Open(file)!)];
        IEnumerable<SceneObject> templates = open.Where(static bundle => !bundle.ContainsScenes)
            .SelectMany(static bundle => bundle.LoadAll<SceneObject>());
        foreach (SceneObject template in templates)
        {
            SceneObject copy = EngineObject.Clone(template);
            GameLoop.Step();
            // The player's volume settings only affect sounds that belong to a group.
            foreach (SoundSource sound in copy.GetComponentsInChildren<SoundSource>(includeInactive: true))
                Assert.True(sound.Group is not null, $"{template.Name}: {sound.Name} belongs to no group of sounds");
            CheckSpinners(template.Name);
            EngineObject.DestroyNow(copy);
            Assert.True(Errors.Count == 0, $"{template.Name}: {string.Join(" | ", Errors)}");
        }
        CheckTexts();
    }

    /// <summary>Assembles each car from its parts and drives it. No piece of a part may be left over.</summary>
    [Fact]
    public void EveryCarDrivesWhenAssembledFromItsParts()
    {
        TrackMeshColliderToMaterial track = RoadCar.MakePlain();
        Open("vehicles/materials");
        foreach (string piece in new[] { nameof(SoundMixers), nameof(EngineCover) })
            ContentBundle.Open(Path.Combine(ShippedFolder, ContentPaths.ResourcesOf(piece) + ContentFolder.BundleExtension));
        VehicleCatalogData catalog = VehicleRecords.Build();
        foreach (Description description in catalog.Descriptions.Values.DistinctBy(static car => car.HierarchyBundlePath))
        {
            SceneObject model = EngineObject.Clone(Open(description.HierarchyBundlePath).LoadAll<SceneObject>()[0]);
            foreach (PartDescription part in description.PartDescriptions)
            {
                SceneObject pieces = EngineObject.Clone(Open($"{part.BundlePath}_res0").LoadAll<SceneObject>()[0]);
                foreach (ParentingRule rule in catalog.PartTypes[part.PartTypeUID].PartParenting!.ParentingRules)
                {
                    Transform piece = pieces.Transform.FindChildRecursively(rule.BundleRootTransformName, allowIncompleteName: true)!;
                    piece.SetParent(
                        model.Transform.FindChildRecursively(rule.ParentHotspotName, allowIncompleteName: true),
                        keepWorldPlace: false
                    );
                }
                Assert.Equal(0, pieces.Transform.ChildCount);
            }
            CarDynamics car = RoadCar.Place(
                RoadCar.Build(model, [.. description.PhysicsDescription!.Content], isHero: false),
                Vector3.Zero,
                0f,
                track
            );
            var driver = new Driver { Throttle = 1f };
            car.Inputs = driver;
            StepFrames(180);
            Assert.True(car.IsInitialized && car.LongitudinalVelocity > 25f, $"{description.Name}: {car.LongitudinalVelocity} m/s");
            Assert.InRange(car.Position.Y, -0.02f, 0.02f);
            Assert.InRange(car.LocalBounds.Size.Z, 4.5f, 6f);
            EngineObject.DestroyNow(model);
        }
    }

    [Fact]
    public void EveryShippedSceneLoadsAndRunsWithoutErrors()
    {
        Launch();
        AwaitMode(GameManager.DunvikGameModes.EULA);
        Downloaded.Open();
        IEnumerable<string> levels = ContentFolder
            .Bundles(ContentFolder.ScenesFolder)
            .Concat(DownloadableCircuits.All.Select(static circuit => circuit.LevelPath));
        foreach (string file in levels)
        {
            string name = Path.GetFileNameWithoutExtension(file);
            if (name is "PreStart" or "StartLevel")
                continue;
            Scene? scene = Scenes.Load(name, additive: true);
            Assert.NotNull(scene);
            StepFrames(3);
            // The scene's game mode doesn't run here.
            if (name == SceneNames.MainMenu)
                ExpectError("Main menu header was found in a scene not set as MainMenu game mode");
            Assert.True(Errors.Count == 0, $"{file}: {string.Join(" | ", Errors)}");
            CheckSpinners(name);
            // Check each circuit and unload it, because only one can be open at a time.
            if (!file.Contains("Circuits"))
                continue;
            CircuitDesign design = SeriesCircuits
                .All.Select(static plan => plan.Design)
                .Concat(SeriesCircuits.Reversed.Select(static each => each.Design))
                .First(design => design.LevelName == name);
            Road road = design.BuildRoad();
            CheckGrid(name, road);
            CheckRoadside(name, road, design.BuildRoadside(road));
            CheckSight(name, road, design.BuildRoadside(road));
            Assert.True(
                Track.Current!.Transform!.GetComponentsInChildren<SoundSource>().Length > 50,
                $"{name}: nothing is heard in passing"
            );
            if (name == "Larkmoor")
                CheckMissingClimate();
            Scenes.Unload(scene);
        }
        CheckTexts();
    }

    /// <summary>Checks that the grid is in the sun at each time of day. The start gantry may shade two positions.</summary>
    private static void CheckGrid(string circuit, Road road)
    {
        IDeformedTrack track = Track.Current!;
        int azimuth = Climates.CurrentShadowProbeIndex / Climates.SunElevations.Length;
        foreach (Climates.DayTimeElevation time in track.Environment!.Climates!.Items[0].DayTimeElevations)
        {
            int dark = 0;
            for (int place = 0; place < StartArea.GridPlaces; place++)
            {
                Vector3 at = StartArea.GridPlace(road, place).Position;
                ShadowProbes probes = track.ShadowProbes![NearestSpline.GetNearest(Track.Current!.RoadGraph, at, default).ArcIndex];
                probes.ShadowIndex = Climates.GetShadowProbeIndex(time.Elevation, azimuth);
                probes.GetIntensity(at, out float light);
                if (light < 0.7f)
                    dark++;
            }
            Assert.True(dark <= 2, $"{circuit}, {time.Name}: {dark} places lie in the shade");
        }
    }

    /// <summary>Checks that no stand, sign or building reaches over a barrier, except at the height of bridges and lamps.</summary>
    private static void CheckRoadside(string circuit, Road road, Roadside sides)
    {
        const float tolerance = 1f;
        const float bridge = 5f;
        foreach (MeshFilter part in Track.Current!.Transform!.GetComponentsInChildren<MeshFilter>(includeInactive: true))
        {
            if (part.SharedMesh is not { Name: "Buildings" or "Signs" or "Crowd" } mesh)
                continue;
            foreach (Vector3 corner in mesh.Vertices)
            {
                Vector3 at = part.Transform.TransformPoint(corner);
                int nearest = road.Nearest(at.X, at.Z, out float square);
                RoadPoint point = road[nearest];
                int side = Vector3.Dot(at - point.Position, point.Right) >= 0f ? 1 : -1;
                float reach = point.HalfWidth + sides.Barrier(nearest, side) - MathF.Sqrt(square);
                Assert.True(
                    reach < tolerance || at.Y - point.Position.Y > bridge,
                    $"{circuit}: {mesh.Name} reach {reach} m over the barrier, {nearest * road.Step} m after the start line"
                );
            }
        }
    }

    /// <summary>Checks that drivers who approach a corner see its exit between the trees.</summary>
    private static void CheckSight(string circuit, Road road, Roadside sides)
    {
        Occluders[] woods =
        [
            .. Track
                .Current!.Transform!.Find("Trunks")!
                .Select(static trunk => trunk.Find("MergedLocators"))
                .OfType<Transform>()
                .Select(static plants => new Occluders(plants.SceneObject)),
        ];
        Assert.NotEmpty(woods);
        foreach (Corner corner in sides.Corners)
        {
            foreach (float before in new[] { 50f, 30f, 10f })
            {
                RoadPoint from = road[corner.Start - sides.Steps(before)];
                Vector3 eye = from.Position + Vector3.Up * 1.1f;
                Vector3 way = road[corner.End].Position + Vector3.Up * 0.5f - eye;
                // Drivers don't see what is behind them.
                if (Vector3.Dot(way.Normalized, from.Forward) < 0.6f)
                    continue;
                Assert.True(
                    woods.All(wood => wood.IsFree(eye, way.Normalized, way.Length)),
                    $"{circuit}: a plant hides the exit of a corner from {from.Distance} m"
                );
            }
        }
    }

    /// <summary>Checks a damaged download. The race then uses the circuit's own light, and the log names what is missing.</summary>
    private void CheckMissingClimate()
    {
        Track track = Track.Current!;
        Light sun = track.SceneObject!.GetComponentInChildren<Light>()!;
        foreach (Climates.DayTimeElevation time in track.Environment!.Climates!.Items[0].DayTimeElevations)
            time.AssetBundle = "Kivo/Climates/Larkmoor/Gone_High";
        Climates.Choose(track);
        StepFrames(5);
        Assert.True(sun != null && sun.IsActiveAndEnabled);
        Assert.All(Errors, static error => Assert.Contains("gone_high", error));
        Assert.InRange(Errors.Count, 1, 2);
        ClearErrors();
    }

    /// <summary>Checks that the loading indicators turn around their centre. Placed in a corner, an indicator would swing around it.</summary>
    private static void CheckSpinners(string place) =>
        Assert.All(Scenes.FindComponents<UIRotator>(includeInactive: true), spinner =>
            Assert.True(((UiRect)spinner.Transform).Pivot == new Vector2(0.5f, 0.5f), $"{place}: {spinner.Transform.Parent?.Name}")
        );

    private static ContentBundle Open(string path) => ContentBundle.Open(Path.Combine(ShippedFolder, ContentPaths.Bundles, path))!;

    /// <summary>Checks the text identifiers of all labels. A label with a wrong identifier would stay empty without an error.</summary>
    private static void CheckTexts()
    {
        LocalizationCatalog texts = Database.DatabaseManager.Instance.GetCatalog<LocalizationCatalog>()!;
        string[] ids = [.. LocalizedStringsManager.Instance.GetAliveStrings().Select(static text => text.Identifier).Distinct()];
        Assert.True(ids.Length > 100, $"only {ids.Length} texts");
        Assert.DoesNotContain(ids, id => id.Length > 0 && !texts.HasString(id));
    }
}

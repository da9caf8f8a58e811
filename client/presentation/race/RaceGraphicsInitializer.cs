using Vehicle;
using Zorvik.Graphics;
using Zorvik.Racing.Rendering;
using Zorvik.Rendering;
using Zorvik.TrackCommon;

/// <summary>Sets up the graphics of a race for the player's car, once the cars are on the grid.</summary>
public sealed class RaceGraphicsInitializer(
    IRaceMode raceMode,
    Transform? vehicleSpawnPoint,
    VehicleProjectorManager? vehicleProjectorManager,
    BillboardTrackManager? billboardTrackManager
) : IDeletable
{
    private IRaceMode? _raceMode = raceMode;
    private VehicleProjectorManager? _vehicleProjectorManager = vehicleProjectorManager;
    private BillboardTrackManager? _billboardTrackManager = billboardTrackManager;
    private Transform? _vehicleSpawnPoint = vehicleSpawnPoint;

    /// <summary>Sets up the graphics. Returns the player's car, or null if there is no player.</summary>
    public Transform? InitializeGraphics()
    {
        if (_raceMode?.MainRacer?.Actor is not { } player)
        {
            Log.Error("[IRaceMode] The transform of the player is null. Graphics cannot be initialized.");
            return null;
        }
        Actor[] cars = [.. _raceMode.Racers.Select(static racer => racer.Actor).OfType<Actor>()];
        InitializeReflections(player, cars);
        if (IRenderSettings.CurrentRenderSettings is TrackRenderSettings { WeatherManager.Weather: { } weather })
            weather.ApplyWeatherOnActor(player);
        if (_vehicleProjectorManager != null)
        {
            bool isAlone = !_raceMode.IsLocalMultiplayer;
            _vehicleProjectorManager.Initialize(cars, isAlone ? player : null, isOnTrack: isAlone);
        }
        WarmUpBillboards(forceDirectUpdateMode: false);
        PreloadMeshes();
        return player.Transform;
    }

    /// <summary>Uploads all meshes behind the loading screen. Otherwise each would be uploaded when it comes into view.</summary>
    private static void PreloadMeshes()
    {
        foreach (MeshFilter shown in Scenes.FindComponents<MeshFilter>(includeInactive: true))
            if (shown.SharedMesh is { } mesh && mesh != null)
                mesh.Upload();
        DrawWarmUp.Run(
            Scenes.FindComponents<Renderer>(includeInactive: true),
            VehicleWheelBlurer._highSpeedPropertyOn,
            VehicleWheelDirtinessTransition.Uniforms.BlendKeyword
        );
    }

    /// <param name="forceDirectUpdateMode">Whether all billboards are updated in each frame, for flying cameras.</param>
    public void WarmUpBillboards(bool forceDirectUpdateMode)
    {
        CurrentTrack.VisibiltyEnabled = true;
        if (_billboardTrackManager == null)
        {
            Logger.LogWarning(nameof(RaceGraphicsInitializer), "Cannot reset graphics billboard correctly.");
            return;
        }
        Vector3 grid = _vehicleSpawnPoint != null ? _vehicleSpawnPoint.Position : Vector3.Zero;
        _billboardTrackManager.ShowAllBillboards(grid, sort: true, ignoreVisibilityCulling: true);
        _billboardTrackManager.UpdateModeProp =
            forceDirectUpdateMode ? BillboardTrackManager.UpdateMode.Direct
            : _raceMode is { IsLocalMultiplayer: true } ? BillboardTrackManager.UpdateMode.None
            : BillboardTrackManager.UpdateMode.TimeSliced;
    }

    /// <summary>Sets up the reflections on the cars. The player's own car never appears in them.</summary>
    private static void InitializeReflections(Actor player, Actor[] cars)
    {
        if (ReflectionManager.TryGetInstance is not { IsActiveAndEnabled: true } manager)
            return;
        switch (manager.UpdateMode)
        {
            case ReflectionManagerMode.Closest or ReflectionManagerMode.Attached:
                (manager.InternalManager as InternalSharedReflectionManager)?.SetReferenceReflection(player.Transform);
                break;
            case ReflectionManagerMode.Static:
                manager.InternalManagerStatic?.RefreshReflections();
                break;
        }
        bool areRivalsHidden = manager is TrackReflectionManager track && track.GetOpponentsHiddenInReflection();
        foreach (Actor car in cars)
        {
            RefreshReflection(car.BundleRoot);
            if (!areRivalsHidden && car != player)
                continue;
            // Hiding an object changes its layer. The car's own object must keep its layer, which the rays of the wheels ignore.
            ReflectionManager.HideInReflection(car.BundleRoot, includeChildren: true, includeTarget: car.BundleRoot != car.Transform);
        }
    }

    private static void RefreshReflection(Transform car)
    {
        if (car.GetComponentInChildren<Reflection>(includeInactive: true) is { } reflection)
            reflection.IsRefreshTexturesAsked = true;
    }

    /// <summary>Draws the race's ghosts as transparent cars, or the AI's cars if the race has no ghosts.</summary>
    public void InitializeGhostRenderer(Transform player)
    {
        VehicleManager cars = VehicleManager.Instance;
        InitializeGhosts(player, _raceMode?.Opponents == OpponentsMode.Ghosts ? cars.GhostVehicleActors : cars.AIVehicleActors);
    }

    public void InitializeGhostRendererForOpponentOnly(Transform player, Actor? opponent) => InitializeGhosts(player, [opponent]);

    private static void InitializeGhosts(Transform player, IReadOnlyList<Actor?> cars)
    {
        if (GhostRenderManager.TryGetInstance is not { IsActiveAndEnabled: true } ghosts)
        {
            Log.Warning("[GhostRenderManager] There is no GhostRenderManager in the scene. Add one to have the nice ghost render.");
            return;
        }
        var shown = new List<Transform>(cars.Count);
        foreach (Actor? car in cars)
        {
            if (car != null)
                shown.Add(car.Transform);
            else
                Log.Error("[IRaceMode] Some ghosts present in the ghost manager are null!");
        }
        ghosts.Target = player;
        ghosts.InitializeGhosts(shown, QuorGraphicsQualityHelper.CurrentProfile?.MaxTransparentGhost ?? 0);
        ghosts.ShowActor(player);
        RefreshReflection(player);
    }

    public void Delete()
    {
        _raceMode = null;
        _vehicleSpawnPoint = null;
        _vehicleProjectorManager = null;
        _billboardTrackManager = null;
    }
}

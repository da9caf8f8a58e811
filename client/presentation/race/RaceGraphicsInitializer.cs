using Vehicle;
using Zorvik.Graphics;
using Zorvik.Racing.Rendering;
using Zorvik.TrackCommon;

/// <summary>Connects what is drawn in a race with the player's car, once the cars stand on the grid.</summary>
public sealed class RaceGraphicsInitializer(IRaceMode raceMode, Transform? vehicleSpawnPoint) : IDeletable
{
    private IRaceMode? _raceMode = raceMode;
    private Transform? _vehicleSpawnPoint = vehicleSpawnPoint;

    /// <summary>The player's car; none when nobody plays.</summary>
    public Transform? InitializeGraphics()
    {
        if (_raceMode?.MainRacer?.Actor is not { } player)
        {
            Log.Error("[IRaceMode] The transform of the player is null. Graphics cannot be initialized.");
            return null;
        }
        Actor[] cars = [.. _raceMode.Racers.Select(static racer => racer.Actor).OfType<Actor>()];
        InitializeReflections(player, cars);
        if (IRenderSettings.CurrentRenderSettings is TrackRenderSettings { WeatherManager.Weather: { } weather }) weather.ApplyWeatherOnActor(player);
        WarmUpBillboards(forceDirectUpdateMode: false);
        return player.Transform;
    }

    /// <param name="forceDirectUpdateMode">For cameras that fly: all that stands far away is there in each picture.</param>
    public void WarmUpBillboards(bool forceDirectUpdateMode) => CurrentTrack.VisibiltyEnabled = true;

    /// <summary>All mirror what lies around the player's car, and none ever mirrors the car itself.</summary>
    private static void InitializeReflections(Actor player, Actor[] cars)
    {
        if (ReflectionManager.TryGetInstance is not { IsActiveAndEnabled: true } manager) return;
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
            if (car.BundleRoot.GetComponent<Reflection>() is { } reflection) reflection.IsRefreshTexturesAsked = true;
            if (areRivalsHidden || car == player) ReflectionManager.HideInReflection(car.BundleRoot, includeChildren: true, includeTarget: true);
        }
    }

    public void Delete() => (_raceMode, _vehicleSpawnPoint) = (null, null);
}

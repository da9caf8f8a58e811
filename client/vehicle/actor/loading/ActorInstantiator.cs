using QuorProfile;
using Vehicle;

namespace Zorvik.Vehicle;

/// <summary>Puts cars of certain models into a scene, for who works on them.</summary>
public sealed class ActorInstantiator : Component
{
    [Authored] internal Actor _actorTemplate = null!;
    [Authored] internal List<int> _vehicleModelUIDs = [];

    private readonly List<Actor> _loadedActors = [];

    /// <summary>All cars whose loading has begun.</summary>
    public IReadOnlyList<Actor> LoadedActors => _loadedActors;

    // Makes cars. Bound to buttons.

    public void InstantiateActors()
    {
        if (DatabaseManager.TryGetInstance is not { } database)
        {
            Logger.LogError(nameof(ActorInstantiator), "InstantiateActors cannot be done with no DatabaseManager");
            return;
        }
        DestroyActors();
        Catalog? cars = database.GetCatalog<Catalog>();
        foreach (int model in _vehicleModelUIDs)
        {
            if (cars?.FindModelDescription(model)?.CreateDefaultProfile(randomPaint: true) is not { } profile) continue;
            Actor.CreateInstanceAsyncOperation(_actorTemplate, profile, out Actor actor, Transform, "Car").Execute();
            _loadedActors.Add(actor);
        }
    }

    /// <summary>Removes all cars, also those that aren't complete yet.</summary>
    public void DestroyActors()
    {
        foreach (Actor actor in _loadedActors)
            if (actor != null) Destroy(actor.SceneObject);
        _loadedActors.Clear();
    }

    protected override void OnFirstFrame() => InstantiateActors();
    protected override void OnDestroy() => DestroyActors();
}

using QuorProfile;
using Vehicle;

namespace Zorvik.Vehicle;

/// <summary>Creates cars of certain models in a scene, for developers.</summary>
public sealed class ActorInstantiator : Component
{
    [Authored]
    internal Actor _actorTemplate = null!;

    [Authored]
    internal List<int> _vehicleModelUIDs = [];

    private readonly List<Actor> _loadedActors = [];

    /// <summary>All cars, including those that are still being loaded.</summary>
    public IReadOnlyList<Actor> LoadedActors => _loadedActors;

    // Creates the cars. Called at the start and by buttons.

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
            if (cars?.FindModelDescription(model)?.CreateDefaultProfile(randomPaint: true) is not { } profile)
                continue;
            Actor.CreateInstanceAsyncOperation(_actorTemplate, profile, out Actor actor, Transform, "Car").Execute();
            _loadedActors.Add(actor);
        }
    }

    /// <summary>Removes all cars, including incomplete ones.</summary>
    public void DestroyActors()
    {
        foreach (Actor actor in _loadedActors)
            if (actor != null)
                Destroy(actor.SceneObject);
        _loadedActors.Clear();
    }

    protected override void OnFirstFrame() => InstantiateActors();

    protected override void OnDestroy() => DestroyActors();
}

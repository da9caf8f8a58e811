using Zorvik.Serialization;
using Zorvik.TrackNetwork;

namespace Zorvik.Vehicle;

/// <summary>Called for each contact with the ground or a wall. The contact only counts if a listener sets the last parameter to true.</summary>
public delegate void CollisionValidationEventHandler(
    object sender,
    TrackMaterialData materialData,
    ContactReport collision,
    ref bool isCollisionValid
);

/// <summary>The collider of a vehicle, and its current contacts.</summary>
public partial class BaseCollider
{
    public const int NB_PREVENTER_DEFAULT = 20;

    /// <summary>Minimum length of a body, in metres.</summary>
    private const float MinBodyLength = 0.1f;

    /// <summary>Renderers whose name contains one of these belong to the body.</summary>
    private static readonly string[] BodyMeshRendererNames = ["Body", "Roof", "SideSkirt", "Frame_RES"];

    protected readonly List<Collider> _colliders = [];
    private List<Collider> _damageablePartColliders = [];

    private readonly CollisionContext _groundCollisionContext;
    private readonly CollisionContext _wallCollisionContext;
    private readonly CollisionContext _opponentCollisionContext;
    private Listeners<CollisionValidationEventHandler> _collisionValidationEventHandler;

    public BaseCollider(Dynamics dynamics, int nbPreventersInPool)
    {
        Dynamics = dynamics;
        _groundCollisionContext = new CollisionContext(dynamics);
        _wallCollisionContext = new CollisionContext(dynamics);
        _opponentCollisionContext = new CollisionContext(dynamics);
        for (int i = 0; i < nbPreventersInPool; i++)
            _preventersFreePool.Enqueue(new PreventerCollision());
    }

    public event CollisionValidationEventHandler CollisionValidationEventHandler
    {
        add => _collisionValidationEventHandler.Add(value);
        remove => _collisionValidationEventHandler.Remove(value);
    }

    public Dynamics Dynamics { get; private set; }

    /// <summary>The body's bounds along the vehicle's own axes.</summary>
    public Bounds LocalBounds { get; protected set; }

    public bool IsCollidingGround => IsTouching(_groundCollisionContext);
    public bool IsCollidingWall => IsTouching(_wallCollisionContext);
    public bool IsCollidingOpponent => IsTouching(_opponentCollisionContext);
    public bool IsColliding => IsCollidingGround || IsCollidingWall || IsCollidingOpponent;

    /// <summary>The other vehicle in the current contact, or null if there is none.</summary>
    public Dynamics? OpponentDynamics => _opponentCollisionContext.OpponentDynamics;

    internal IReadOnlyList<Collider> Colliders => _colliders;

    private static bool IsTouching(CollisionContext context) => !context.IsDisabled || context.IsActivatable();

    /// <summary>Builds the collider from the visible model. Parts that can break off get their own boxes.</summary>
    public bool TryInitialize(
        bool isSimplified,
        string[]? damageablePartNames,
        out Dictionary<string, Collider>? damageablePartColliderByNames
    )
    {
        damageablePartColliderByNames = null;
        Transform vehicle = Dynamics.Transform;
        Transform? bundle = vehicle.FindChildRecursively("Bundle", allowIncompleteName: false);
        MeshRenderer[] renderers = bundle?.FindComponentsRecursively<MeshRenderer>() ?? [];
        if (renderers.Length == 0)
            return false;
        foreach (Collider collider in vehicle.FindComponentsRecursively<Collider>())
            EngineObject.DestroyNow(collider);

        var bodyRenderers = new List<MeshRenderer>(renderers);
        if (TryCreateDamageablePartColliders(bodyRenderers, damageablePartNames, out damageablePartColliderByNames))
            _damageablePartColliders = [.. damageablePartColliderByNames!.Values];
        if (!TryComputeBodyLocalBounds(bodyRenderers, out Bounds localBounds))
        {
            Log.Error("BaseCollider.TryInitialize: No valid mesh renderer to generate colliders !");
            return false;
        }
        foreach (MeshRenderer renderer in bodyRenderers)
            if (renderer.Name.Contains("Rotor", StringComparison.Ordinal))
                localBounds.Encapsulate(vehicle.GetLocalBounds(renderer));
        // The rays of the wheels must not hit the car's own colliders.
        Dynamics.SceneObject.Layer = DynamicsManager.Instance.DynamicsCollisionLayer;
        Initialize([.. bodyRenderers], localBounds, isSimplified);
        TryIgnoreGroundCollision(true, _damageablePartColliders);
        return true;
    }

    public virtual void Initialize(MeshRenderer[] meshRenderers, Bounds localBounds, bool isSimplified)
    {
        LocalBounds = localBounds;
        if (Dynamics.Rigidbody is not { } body)
            return;
        Vector3 center = Dynamics.LocalCenterOfMass;
        center.Y = localBounds.Center.Y;
        body.CenterOfMass = center;
    }

    public virtual void Start()
    {
        _groundCollisionContext.Start();
        _wallCollisionContext.Start();
        _opponentCollisionContext.Start();
    }

    public virtual void Clear()
    {
        _groundCollisionContext.Clear();
        _wallCollisionContext.Clear();
        _opponentCollisionContext.Clear();
    }

    public virtual void Destroy()
    {
        _groundCollisionContext.Destroy();
        _wallCollisionContext.Destroy();
        _opponentCollisionContext.Destroy();
        _colliders.Clear();
        _damageablePartColliders = [];
        _dynamicsToPreventCollisions.Clear();
        _preventersFreePool.Clear();
        _collisionValidationEventHandler = default;
        _collisionIgnoreStateEventHandler = default;
        Dynamics = null!;
    }

    public virtual void SerializeDescription(SerializationWriter writer)
    {
        _groundCollisionContext.SerializeDescription(writer);
        _wallCollisionContext.SerializeDescription(writer);
        _opponentCollisionContext.SerializeDescription(writer);
    }

    public virtual void DeserializeDescription(SerializationReader reader)
    {
        _groundCollisionContext.DeserializeDescription(reader);
        _wallCollisionContext.DeserializeDescription(reader);
        _opponentCollisionContext.DeserializeDescription(reader);
    }

    public virtual void DeserializeOutdatedDescription(SerializationReader reader)
    {
        _groundCollisionContext.DeserializeOutdatedDescription(reader);
        _wallCollisionContext.DeserializeOutdatedDescription(reader);
        _opponentCollisionContext.DeserializeOutdatedDescription(reader);
    }

    public virtual void PostDeserializeDescription()
    {
        _groundCollisionContext.PostDeserializeDescription();
        _wallCollisionContext.PostDeserializeDescription();
        _opponentCollisionContext.PostDeserializeDescription();
    }

    public virtual void WriteDescriptionFile(TextWriter fileWriter)
    {
        fileWriter.WriteLine("----- Start Collider -----");
        Write("GroundCollisionContext", _groundCollisionContext);
        Write("WallCollisionContext", _wallCollisionContext);
        Write("OpponentCollisionContext", _opponentCollisionContext);
        fileWriter.WriteLine("------ End Collider ------");

        void Write(string name, CollisionContext context)
        {
            fileWriter.WriteLine("----- Start {0} -----", name);
            context.WriteDescriptionFile(fileWriter);
            fileWriter.WriteLine("------ End {0} ------", name);
        }
    }

    /// <summary>Adds a collider without friction and bounciness, which the game's own tyres and damping simulate.</summary>
    protected static T AddCollider<T>(SceneObject sceneObject)
        where T : Collider, new()
    {
        T collider = sceneObject.AddComponent<T>();
        PhysicsMaterial material = collider.Material;
        material.Bounciness = 0f;
        material.StaticFriction = 0f;
        material.DynamicFriction = 0f;
        return collider;
    }

    private bool TryComputeBodyLocalBounds(List<MeshRenderer> renderers, out Bounds localBounds)
    {
        MeshRenderer[] body = [.. renderers.Where(IsBody)];
        return Dynamics.Transform.TryGetLocalBounds(body, out localBounds) && localBounds.Size.Z > MinBodyLength;
    }

    private static bool IsBody(MeshRenderer renderer) =>
        BodyMeshRendererNames.Any(name => renderer.Name.Contains(name, StringComparison.Ordinal));

    /// <summary>
    /// Creates the colliders of the parts that can break off. Removes the parts' renderers from the list, because they don't belong to the body.
    /// </summary>
    private bool TryCreateDamageablePartColliders(
        List<MeshRenderer> renderers,
        string[]? names,
        out Dictionary<string, Collider>? colliderByNames
    )
    {
        colliderByNames = null;
        if (names is null)
            return false;
        colliderByNames = [];
        foreach (string name in names)
        {
            if (string.IsNullOrEmpty(name) || Dynamics.Transform.FindChildRecursively(name, allowIncompleteName: false) is not { } part)
                continue;
            MeshRenderer[] partRenderers = part.FindComponentsRecursively<MeshRenderer>();
            if (!Dynamics.Transform.TryGetLocalBounds(partRenderers, out Bounds bounds))
                continue;
            foreach (MeshRenderer renderer in partRenderers)
                renderers.Remove(renderer);
            BoxCollider box = AddCollider<BoxCollider>(Dynamics.SceneObject);
            box.Center = bounds.Center;
            box.Size = bounds.Size;
            colliderByNames[name] = box;
        }
        return true;
    }
}

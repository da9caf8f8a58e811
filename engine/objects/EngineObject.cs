namespace Engine;

/// <summary>How tools and the serialisation treat an object.</summary>
[Flags]
public enum HideFlags
{
    None = 0,
    HideInHierarchy = 1,
    HideInInspector = 2,
    DontSave = 4,
    DontUnload = 8,
}

/// <summary>Base class of scene objects, components and assets. A destroyed object equals null.</summary>
public abstract class EngineObject
{
    private static int _lastAssetId = -1;
    private static int _lastRuntimeId;

    /// <summary>The copy of this object. Only set while copying.</summary>
    internal EngineObject? PendingCopy;

    private string _name = "";

    /// <summary>Identifies the object: 0 and above for loaded assets, negative for objects created at runtime. Never reused.</summary>
    public int InstanceId { get; private set; } = Interlocked.Decrement(ref _lastRuntimeId);

    public HideFlags HideFlags { get; set; }

    internal bool IsDestroyed { get; private protected set; }

    public virtual string Name
    {
        get => _name;
        set => _name = value ?? "";
    }

    /// <summary>Whether the object was loaded from a bundle or the built-in resources.</summary>
    public bool IsStoredAsset => InstanceId >= 0;

    /// <summary>
    /// Copies an asset, or a scene object with its children. A component is copied with its whole object. The copied object becomes a child of the
    /// parent, or a root of the active scene. If it is active there, its components wake up before this method returns.
    /// </summary>
    public static T Clone<T>(T original, Transform? parent = null)
        where T : EngineObject
    {
        if (original == null)
            throw new ArgumentNullException(nameof(original), "There is nothing to clone");
        return original switch
        {
            SceneObject sceneObject => (T)(EngineObject)Cloning.CopyTree(sceneObject, sceneObject, parent),
            Component component => (T)Cloning.CopyTree(component.SceneObject, component, parent),
            _ => (T)Cloning.CopyAsset(original),
        };
    }

    /// <summary>Destroys an object after the late-frame hooks, before the frame is drawn. The delay is in seconds of game time.</summary>
    public static void Destroy(EngineObject? target, float delay = 0f)
    {
        if (target != null)
            DestructionQueue.Add(target, delay);
    }

    /// <summary>Destroys an object within this call.</summary>
    public static void DestroyNow(EngineObject? target)
    {
        if (target != null)
            target.End();
    }

    /// <summary>Keeps an object's whole tree when its scene is replaced by another one.</summary>
    public static void KeepAcrossScenes(EngineObject target)
    {
        SceneObject sceneObject = target as SceneObject ?? ((Component)target).SceneObject;
        Scenes.Persistent.MoveHere(sceneObject.Transform.Root.SceneObject);
    }

    internal void MarkAsStoredAsset()
    {
        if (InstanceId < 0)
            InstanceId = Interlocked.Increment(ref _lastAssetId);
    }

    /// <summary>Called when the object is destroyed.</summary>
    private protected virtual void End() => IsDestroyed = true;

    public static bool operator ==(EngineObject? a, EngineObject? b)
    {
        if (ReferenceEquals(a, b))
            return true;
        if (a is null)
            return b!.IsDestroyed;
        return b is null && a.IsDestroyed;
    }

    public static bool operator !=(EngineObject? a, EngineObject? b) => !(a == b);

    public static implicit operator bool(EngineObject? target) => target is not null && !target.IsDestroyed;

    public override bool Equals(object? obj) => ReferenceEquals(this, obj) || (obj is null && IsDestroyed);

    public override int GetHashCode() => InstanceId;

    public override string ToString() => IsDestroyed ? "null" : $"{Name} ({GetType().Name})";
}

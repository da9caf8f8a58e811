namespace Engine;

public abstract partial class EngineObject
{
    /// <summary>The copy made of this object, while the tree that holds it is being copied.</summary>
    internal EngineObject? CopyInWork;

    /// <summary>
    /// Copies an object: a scene object with all below it, a component with its whole object, or an asset. References inside the copied
    /// tree lead to the copies, all others stay. Without a parent the copy becomes a root of the active scene; it wakes inside this call.
    /// </summary>
    public static T Clone<T>(T original, Transform? parent = null) where T : EngineObject
    {
        if (original == null) throw new ArgumentNullException(nameof(original), "There is nothing to clone");
        return original switch
        {
            SceneObject sceneObject => (T)(EngineObject)Cloning.CopyTree(sceneObject, sceneObject, parent),
            Component component => (T)Cloning.CopyTree(component.SceneObject, component, parent),
            _ => (T)Cloning.CopyAsset(original),
        };
    }
}

/// <summary>Makes copies from the same description that storing uses.</summary>
internal static class Cloning
{
    private const string Suffix = "(Clone)";

    private readonly record struct Pair(Component Source, Component Copy, StoredType Type);

    private static List<Pair>? _spare;

    /// <summary>Copies a whole tree and answers the copy of one object or component in it.</summary>
    public static EngineObject CopyTree(SceneObject root, EngineObject wanted, Transform? parent)
    {
        TellBeforeStore(root);
        List<Pair> pairs = _spare ?? [];
        _spare = null;
        SceneObject copy;
        EngineObject answer;
        try
        {
            copy = Create(root, null, pairs);
            copy.Name = root.Name + Suffix;
            foreach (Pair pair in pairs) pair.Type.Copy(pair.Source, pair.Copy);
            answer = wanted.CopyInWork!;
        }
        finally
        {
            foreach (Pair pair in pairs) pair.Source.CopyInWork = pair.Source.SceneObject.CopyInWork = null;
        }
        foreach (Pair pair in pairs)
            if (pair.Type.HearsAfterLoad) Guard.Run(pair.Copy, static component => ((IAfterLoad)component).AfterLoad());
        pairs.Clear();
        _spare = pairs;

        if (parent == null) Scenes.Active.Add(copy);
        else copy.Transform.LinkQuietly(parent!);
        copy.Transform.SetScene(copy.Scene);
        copy.MatchParent();
        return answer;
    }

    public static EngineObject CopyAsset(EngineObject original)
    {
        StoredType type = StoredType.Of(original.GetType());
        if (type.HearsBeforeStore) Guard.Run(original, static asset => ((IBeforeStore)asset).BeforeStore());
        var copy = (EngineObject)type.Create();
        copy.Name = original.Name + Suffix;
        copy.HideFlags = original.HideFlags;
        original.CopyInWork = copy;
        try
        {
            type.Copy(original, copy);
        }
        finally
        {
            original.CopyInWork = null;
        }
        if (copy is IPayload payload) payload.CopyPayload(original);
        if (type.HearsAfterLoad) Guard.Run(copy, static asset => ((IAfterLoad)asset).AfterLoad());
        if (copy is DataAsset data) data.EnableOnce();
        else LoadedAssets.Add(copy);
        return copy;
    }

    private static void TellBeforeStore(SceneObject source)
    {
        for (int i = 0; i < source.Components.Count; i++)
            if (source.Components[i] is IBeforeStore)
                Guard.Run(source.Components[i], static component => ((IBeforeStore)component).BeforeStore());
        for (int i = 0; i < source.Transform.ChildCount; i++) TellBeforeStore(source.Transform.GetChild(i).SceneObject);
    }

    private static SceneObject Create(SceneObject source, Transform? parent, List<Pair> pairs)
    {
        List<Component> components = source.Components;
        var copy = new SceneObject((Transform)CreateComponent(components[0], pairs), source);
        source.CopyInWork = copy;
        if (parent is not null) copy.Transform.LinkQuietly(parent);
        for (int i = 1; i < components.Count; i++) copy.Join(CreateComponent(components[i], pairs));
        for (int i = 0; i < source.Transform.ChildCount; i++) Create(source.Transform.GetChild(i).SceneObject, copy.Transform, pairs);
        return copy;
    }

    private static Component CreateComponent(Component source, List<Pair> pairs)
    {
        StoredType type = StoredType.Of(source.GetType());
        var copy = (Component)type.Create();
        copy.SetEnabledBeforeWake(source.Enabled);
        copy.HideFlags = source.HideFlags;
        source.CopyInWork = copy;
        pairs.Add(new Pair(source, copy, type));
        return copy;
    }
}

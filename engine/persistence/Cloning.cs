/*
 * Clones scene trees and single assets by copying the stored fields of each object. CopyTree first
 * builds the whole tree with Create and CreateComponent, which note each source's counterpart in
 * its PendingCopy and list the pairs. Only then does it copy the fields, run the AfterLoad hooks
 * and link the new root to its parent or scene. PendingCopy lives on the originals, so it is
 * cleared even if copying throws.
 */
namespace Engine;

/// <summary>Copies objects field by field, using the same type descriptions as the serialisation.</summary>
internal static class Cloning
{
    private const string Suffix = "(Clone)";

    private readonly record struct Pair(Component Source, Component Copy, StoredType Type);

    /// <summary>
    /// A list kept for reuse. It is taken out while in use, so a hook that clones something itself
    /// gets a list of its own.
    /// </summary>
    private static List<Pair>? _pool;

    /// <summary>Copies a whole tree. Returns the copy of the wanted object or component.</summary>
    public static EngineObject CopyTree(SceneObject root, EngineObject target, Transform? parent)
    {
        NotifyBeforeStore(root);
        List<Pair> pairs = _pool ?? [];
        _pool = null;
        SceneObject copy;
        EngineObject answer;
        try
        {
            copy = Create(root, null, pairs);
            copy.Name = root.Name + Suffix;
            // Waits until the whole tree exists, so that even a reference to a later object can be
            // matched with its copy.
            foreach (Pair pair in pairs)
                pair.Type.Copy(pair.Source, pair.Copy);
            // The target has to be the root or an object or component within its tree; nothing
            // else was given a counterpart by Create.
            answer = target.PendingCopy!;
        }
        finally
        {
            foreach (Pair pair in pairs)
            {
                pair.Source.SceneObject.PendingCopy = null;
                pair.Source.PendingCopy = null;
            }
        }
        foreach (Pair pair in pairs)
            if (pair.Type.HasAfterLoadHook)
                Guard.Run(pair.Copy, static component => ((IAfterLoad)component).AfterLoad());
        pairs.Clear();
        _pool = pairs;

        if (parent == null)
            Scenes.Active.Add(copy);
        else
            copy.Transform.LinkWithoutActivating(parent!);
        copy.Transform.SetScene(copy.Scene);
        // Comes last, when the fields, the parent and the scene are all set.
        copy.UpdateActiveTree();
        return answer;
    }

    public static EngineObject CopyAsset(EngineObject original)
    {
        StoredType type = StoredType.Of(original.GetType());
        if (type.HasBeforeStoreHook)
            Guard.Run(original, static asset => ((IBeforeStore)asset).BeforeStore());
        var copy = (EngineObject)type.Create();
        copy.Name = original.Name + Suffix;
        copy.HideFlags = original.HideFlags;
        original.PendingCopy = copy;
        try
        {
            type.Copy(original, copy);
        }
        finally
        {
            original.PendingCopy = null;
        }
        // Comes before AfterLoad, so that the hook finds the payload in place.
        if (copy is IPayload payload)
            payload.CopyPayload(original);
        if (type.HasAfterLoadHook)
            Guard.Run(copy, static asset => ((IAfterLoad)asset).AfterLoad());
        if (copy is DataAsset data)
            data.EnableOnce();
        else
            LoadedAssets.Add(copy);
        return copy;
    }

    private static void NotifyBeforeStore(SceneObject source)
    {
        // Reads the count anew each time, so a hook that adds a component doesn't break the loop
        // as it would a foreach.
        for (int i = 0; i < source.Components.Count; i++)
            if (source.Components[i] is IBeforeStore)
                Guard.Run(source.Components[i], static component => ((IBeforeStore)component).BeforeStore());
        for (int i = 0; i < source.Transform.ChildCount; i++)
            NotifyBeforeStore(source.Transform.GetChild(i).SceneObject);
    }

    private static SceneObject Create(SceneObject source, Transform? parent, List<Pair> pairs)
    {
        List<Component> components = source.Components;
        // The cast relies on the transform being the first component.
        var copy = new SceneObject((Transform)CreateComponent(components[0], pairs), source);
        source.PendingCopy = copy;
        // The root stays unlinked here, because CopyTree attaches it after the hooks have run.
        if (parent is not null)
            copy.Transform.LinkWithoutActivating(parent);
        for (int i = 1; i < components.Count; i++)
            copy.Join(CreateComponent(components[i], pairs));
        for (int i = 0; i < source.Transform.ChildCount; i++)
            Create(source.Transform.GetChild(i).SceneObject, copy.Transform, pairs);
        return copy;
    }

    private static Component CreateComponent(Component source, List<Pair> pairs)
    {
        StoredType type = StoredType.Of(source.GetType());
        var copy = (Component)type.Create();
        copy.SetEnabledBeforeWake(source.Enabled);
        copy.HideFlags = source.HideFlags;
        source.PendingCopy = copy;
        pairs.Add(new Pair(source, copy, type));
        return copy;
    }
}

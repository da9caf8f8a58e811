/*
 * Maintains the hierarchy: a transform with a parent is listed in that parent's `_children`, while
 * a root's object is listed in its scene. `SetParent` moves a transform between these lists, then
 * marks it as moved, restores its world place if asked, and notifies components before the active
 * state is updated. `LinkWithoutActivating` and `Replace` are shorter paths for new objects and
 * for swapping an object's transform.
 */
using System.Collections;

namespace Engine;

public partial class Transform
{
    public int ChildCount => _children.Count;

    public Transform? Parent
    {
        get => _parent;
        set => SetParent(value);
    }

    public Transform Root
    {
        get
        {
            Transform root = this;
            while (root._parent is { } above)
                root = above;
            return root;
        }
    }

    /// <summary>Index among the siblings; for roots, index within the scene.</summary>
    public int SiblingIndex
    {
        get => _parent is null ? SceneObject.Scene.IndexOf(SceneObject) : _parent._children.IndexOf(this);
        // The index applies to the list without this transform, because it is removed first.
        // Setting 2 on A in A, B, C leaves B, C and inserts at 2, giving B, C, A. Values out of
        // range are clamped, which `SetAsLastSibling` relies on.
        set
        {
            if (_parent is null)
            {
                SceneObject.Scene.Move(SceneObject, value);
                return;
            }
            _parent._children.Remove(this);
            _parent._children.Insert(Math.Clamp(value, 0, _parent._children.Count), this);
            _parent.OnChildrenChanged();
        }
    }

    public void SetAsFirstSibling() => SiblingIndex = 0;

    public void SetAsLastSibling() => SiblingIndex = int.MaxValue;

    public Transform GetChild(int index) => _children[index];

    /// <summary>Finds an object by its path from this one, such as "Panel/Title" or "../Title". Includes inactive objects.</summary>
    public Transform? Find(string path)
    {
        // Empty parts are skipped, so an empty path returns this transform. Going above a root
        // returns null.
        Transform? at = this;
        foreach (Range part in path.AsSpan().Split('/'))
        {
            ReadOnlySpan<char> name = path.AsSpan(part);
            if (name.IsEmpty)
                continue;
            at = name is ".." ? at._parent : at.FindChild(name);
            if (at is null)
                return null;
        }
        return at;
    }

    /// <summary>
    /// Takes the first sibling with the name. `Find` doesn't go back to try a later one if the rest
    /// of the path fails.
    /// </summary>
    private Transform? FindChild(ReadOnlySpan<char> name)
    {
        foreach (Transform child in _children)
            if (name.SequenceEqual(child.SceneObject.Name))
                return child;
        return null;
    }

    /// <summary>
    /// Also true for the transform itself, so `SetParent` rejects an object as its own parent too.
    /// </summary>
    public bool IsChildOf(Transform ancestor)
    {
        for (Transform? at = this; at is not null; at = at._parent)
            if (ReferenceEquals(at, ancestor))
                return true;
        return false;
    }

    /// <summary>Sets the parent; null makes this object a root of its scene. By default, the object keeps its place in the world.</summary>
    public void SetParent(Transform? parent, bool keepWorldPlace = true)
    {
        if (parent is not null && parent.IsDestroyed)
            parent = null;
        if (ReferenceEquals(parent, _parent))
            return;
        if (parent is not null && parent.IsChildOf(this))
            throw new InvalidOperationException($"{Name} can't be moved below itself");

        // World values depend on `_parent`, so they must be read before the link changes.
        Vector3 position = Position;
        Vector3 scale = keepWorldPlace ? LossyScale : _localScale;
        Quaternion rotation = Rotation;
        // Must run while the object still has its old scene, because a root is removed from that
        // scene's list.
        Unlink();
        _parent = parent;
        if (parent is null)
            SceneObject.Scene.Add(SceneObject);
        else
        {
            parent._children.Add(this);
            if (!ReferenceEquals(SceneObject.Scene, parent.SceneObject.Scene))
                SetScene(parent.SceneObject.Scene);
        }

        // Discards world matrices computed below the old parent, here and in descendants, before
        // anything reads them again.
        MarkMoved();
        OnLinked(keepWorldPlace);
        if (keepWorldPlace)
        {
            // Divides out the new parent's scale: world scale 2 below a parent of scale 4 becomes
            // local 0.5. On an axis where the parent's scale is 0, the world value is used as it
            // is.
            Vector3 above = parent?.LossyScale ?? Vector3.One;
            LocalScale = new Vector3(Ratio(scale.X, above.X), Ratio(scale.Y, above.Y), Ratio(scale.Z, above.Z));
            SetPositionAndRotation(position, rotation);
        }
        parent?.OnChildrenChanged();
        NotifyParentChanged();
        SceneObject.UpdateActiveTree();

        static float Ratio(float own, float above) => above == 0f ? own : own / above;
    }

    /// <summary>
    /// Walks the live list, so adding or removing children inside a `foreach` over a transform
    /// throws.
    /// </summary>
    public IEnumerator<Transform> GetEnumerator() => _children.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>Called when a child was activated or deactivated.</summary>
    internal void NotifyChildSwitched() => OnChildrenChanged();

    /// <summary>Called when children were added, removed, reordered, activated or deactivated.</summary>
    private protected virtual void OnChildrenChanged() { }

    /// <summary>Called when the transform has got a new parent, before its local values are adapted.</summary>
    private protected virtual void OnLinked(bool keepsWorldPlace) { }

    /// <summary>Adds a new object to its parent with its current local values, without activating it.</summary>
    internal void LinkWithoutActivating(Transform parent)
    {
        // Expects an object that is in no list yet, since nothing is unlinked. The parent's scene
        // must already be set, because it is copied to this object only, not to descendants.
        _parent = parent;
        parent._children.Add(this);
        SceneObject.Scene = parent.SceneObject.Scene;
        OnLinked(keepsWorldPlace: false);
        if (parent.SceneObject.ActiveInHierarchy)
            parent.OnChildrenChanged();
    }

    /// <summary>
    /// Leaves the object in no list but keeps its `Scene` value, which `SetParent` uses to add a
    /// new root to the same scene.
    /// </summary>
    internal void Unlink()
    {
        if (_parent is null)
            SceneObject.Scene.Remove(SceneObject);
        else
        {
            _parent._children.Remove(this);
            _parent.OnChildrenChanged();
            _parent = null;
        }
    }

    /// <summary>Replaces the object's previous transform.</summary>
    internal void Replace(Transform old)
    {
        // Writes the fields directly, since the place in the world stays the same and the children
        // needn't be marked as moved. The old slot among the siblings is reused, which keeps the
        // order. A root needs no list change, as scenes list objects instead of transforms.
        _localPosition = old._localPosition;
        _localRotation = old._localRotation;
        _localScale = old._localScale;
        _parent = old._parent;
        if (_parent is not null)
            _parent._children[_parent._children.IndexOf(old)] = this;
        foreach (Transform child in old._children)
        {
            child._parent = this;
            _children.Add(child);
        }
        old._children.Clear();
        old._parent = null;
        old.MarkDestroyed();
        OnPlaced();
    }

    /// <summary>
    /// Sets the flag directly because `End` throws for transforms. `SceneObject.End` and `Replace`
    /// finish a transform this way.
    /// </summary>
    internal void MarkDestroyed() => IsDestroyed = true;

    /// <summary>
    /// Changes the scene of the whole tree but not the scenes' root lists, which the caller must
    /// update.
    /// </summary>
    internal void SetScene(Scene scene)
    {
        SceneObject.Scene = scene;
        foreach (Transform child in _children)
            child.SetScene(scene);
    }

    /// <summary>
    /// Descendants are notified too, after this object's own components. Indexed loops tolerate
    /// hooks that add or remove components or children, where `foreach` would throw.
    /// </summary>
    private void NotifyParentChanged()
    {
        List<Component> components = SceneObject.Components;
        for (int i = 0; i < components.Count; i++)
            if (components[i].Class.HasParentChanged)
                Guard.Run(components[i], Component.ParentChanged);
        for (int i = 0; i < _children.Count; i++)
            _children[i].NotifyParentChanged();
    }

    private protected override void End() => throw new InvalidOperationException("A transform can only be destroyed with its object");
}

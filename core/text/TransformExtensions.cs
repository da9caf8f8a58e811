namespace Zorvik.Common;

/// <summary>Finds nodes and components, and converts values to a node's local space.</summary>
public static class TransformExtensions
{
    /// <summary>Returns whether another node is below this one. Also true for the node itself.</summary>
    public static bool IsParentOf(this Transform transform, Transform childCandidate) => childCandidate.IsChildOf(transform);

    /// <summary>Returns the nearest ancestor with this name. An empty name returns the node itself.</summary>
    /// <param name="allowIncompleteName">Whether the ancestor's name only has to contain the given name.</param>
    public static Transform? FindParentRecursively(this Transform transform, string name, bool allowIncompleteName)
    {
        if (name.Length == 0)
            return transform;
        Transform? parent = transform.Parent;
        while (parent is not null && !IsNamed(parent, name, allowIncompleteName))
            parent = parent.Parent;
        return parent;
    }

    /// <summary>Finds a child by its name or path.</summary>
    /// <param name="allowIncompleteName">Whether the child's name only has to contain the given name.</param>
    public static Transform? FindChild(this Transform transform, string name, bool allowIncompleteName)
    {
        if (!allowIncompleteName)
            return transform.Find(name);
        for (int i = 0; i < transform.ChildCount; i++)
            if (IsNamed(transform.GetChild(i), name, allowIncompleteName: true))
                return transform.GetChild(i);
        return null;
    }

    /// <summary>Finds a node below this one by its name, depth first.</summary>
    public static Transform? FindChildRecursively(this Transform transform, string name, bool allowIncompleteName)
    {
        for (int i = 0; i < transform.ChildCount; i++)
        {
            Transform child = transform.GetChild(i);
            if (IsNamed(child, name, allowIncompleteName))
                return child;
            if (child.FindChildRecursively(name, allowIncompleteName) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>Finds components on the node and everything below it, on inactive objects too.</summary>
    public static T[] FindComponentsRecursively<T>(this Transform transform)
        where T : class
    {
        return transform.GetComponentsInChildren<T>(includeInactive: true);
    }

    public static T? FindComponentRecursively<T>(this Transform transform)
        where T : class
    {
        return transform.GetComponentInChildren<T>(includeInactive: true);
    }

    /// <summary>Finds a component below the node, on active objects only.</summary>
    public static T? FindChildComponentRecursively<T>(this Transform transform)
        where T : class
    {
        for (int i = 0; i < transform.ChildCount; i++)
            if (transform.GetChild(i).GetComponentInChildren<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>Finds components below the node, on active objects only.</summary>
    public static T[] FindChildrenComponentsRecursively<T>(this Transform transform)
        where T : class
    {
        var components = new List<T>();
        for (int i = 0; i < transform.ChildCount; i++)
            components.AddRange(transform.GetChild(i).GetComponentsInChildren<T>());
        return [.. components];
    }

    /// <summary>Destroys all children immediately, the last one first.</summary>
    public static void DestroyChildren(this Transform transform)
    {
        while (transform.ChildCount > 0)
            EngineObject.DestroyNow(transform.GetChild(transform.ChildCount - 1).SceneObject);
    }

    public static void SetLocalMatrix(this Transform transform, Matrix4x4 matrix)
    {
        transform.LocalPosition = matrix.GetPosition();
        transform.LocalRotation = matrix.GetRotation();
        transform.LocalScale = matrix.GetScale();
    }

    public static Matrix4x4 GetLocalMatrix(this Transform transform) =>
        Matrix4x4.Compose(transform.LocalPosition, transform.LocalRotation, transform.LocalScale);

    public static Vector3 GetLocalPoint(this Transform transform, Vector3 point) => transform.InverseTransformPoint(point);

    /// <summary>Converts a vector to local space. Applies only the rotation, not position and scale.</summary>
    public static Vector3 GetLocalVector(this Transform transform, Vector3 vector) => transform.InverseTransformDirection(vector);

    /// <summary>
    /// Converts the centre and the size of a box to local space. On a rotated node, the new size may be too small or even negative.
    /// </summary>
    public static Bounds GetLocalBounds(this Transform transform, Bounds bounds) =>
        new(transform.GetLocalPoint(bounds.Center), transform.GetLocalVector(bounds.Size));

    /// <summary>Returns a box around a rendered mesh in the node's space. The box may be larger than necessary.</summary>
    public static Bounds GetLocalBounds(this Transform transform, MeshRenderer renderer)
    {
        Mesh? mesh = renderer.GetComponent<MeshFilter>()?.SharedMesh;
        Bounds bounds = mesh is null ? default : mesh.Bounds;
        return bounds.Transformed(transform.WorldToLocal * renderer.Transform.LocalToWorld);
    }

    /// <summary>Gets the box around several rendered meshes in the node's space. Returns false if there are none.</summary>
    public static bool TryGetLocalBounds(this Transform transform, ReadOnlySpan<MeshRenderer> renderers, out Bounds bounds)
    {
        bounds = default;
        if (renderers.IsEmpty)
            return false;
        bounds = transform.GetLocalBounds(renderers[0]);
        foreach (MeshRenderer renderer in renderers[1..])
            bounds.Encapsulate(transform.GetLocalBounds(renderer));
        return true;
    }

    private static bool IsNamed(Transform transform, string name, bool allowIncompleteName) =>
        allowIncompleteName ? transform.Name.Contains(name, StringComparison.Ordinal) : transform.Name == name;
}

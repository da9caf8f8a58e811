namespace Zorvik.Common;

/// <summary>Finds nodes and components by name and type, and turns places, directions and boxes into a node's own space.</summary>
public static class TransformExtensions
{
    /// <summary>A node counts as its own parent.</summary>
    public static bool IsParentOf(this Transform transform, Transform childCandidate) => childCandidate.IsChildOf(transform);

    /// <summary>The nearest node above with this name, or with a name that contains it. An empty name finds the node itself.</summary>
    public static Transform? FindParentRecursively(this Transform transform, string name, bool allowIncompleteName)
    {
        if (name.Length == 0) return transform;
        Transform? parent = transform.Parent;
        while (parent is not null && !IsNamed(parent, name, allowIncompleteName)) parent = parent.Parent;
        return parent;
    }

    /// <summary>A direct child. With an incomplete name the first one whose name contains it; otherwise the name may be a path.</summary>
    public static Transform? FindChild(this Transform transform, string name, bool allowIncompleteName)
    {
        if (!allowIncompleteName) return transform.Find(name);
        for (int i = 0; i < transform.ChildCount; i++)
            if (IsNamed(transform.GetChild(i), name, allowIncompleteName: true)) return transform.GetChild(i);
        return null;
    }

    /// <summary>Depth first; a child is looked at before its own children, and these before its next sibling.</summary>
    public static Transform? FindChildRecursively(this Transform transform, string name, bool allowIncompleteName)
    {
        for (int i = 0; i < transform.ChildCount; i++)
        {
            Transform child = transform.GetChild(i);
            if (IsNamed(child, name, allowIncompleteName)) return child;
            if (child.FindChildRecursively(name, allowIncompleteName) is { } found) return found;
        }
        return null;
    }

    /// <summary>Finds components on the node and everything below it, on inactive objects too.</summary>
    public static T[] FindComponentsRecursively<T>(this Transform transform) where T : class =>
        transform.GetComponentsInChildren<T>(includeInactive: true);

    public static T? FindComponentRecursively<T>(this Transform transform) where T : class =>
        transform.GetComponentInChildren<T>(includeInactive: true);

    /// <summary>Finds a component below the node, on active objects only.</summary>
    public static T? FindChildComponentRecursively<T>(this Transform transform) where T : class
    {
        for (int i = 0; i < transform.ChildCount; i++)
            if (transform.GetChild(i).GetComponentInChildren<T>() is { } found) return found;
        return null;
    }

    /// <summary>Finds components below the node, on active objects only.</summary>
    public static T[] FindChildrenComponentsRecursively<T>(this Transform transform) where T : class
    {
        var components = new List<T>();
        for (int i = 0; i < transform.ChildCount; i++) components.AddRange(transform.GetChild(i).GetComponentsInChildren<T>());
        return [.. components];
    }

    /// <summary>Destroys everything below the node inside this call, the last child first.</summary>
    public static void DestroyChildren(this Transform transform)
    {
        while (transform.ChildCount > 0) EngineObject.DestroyNow(transform.GetChild(transform.ChildCount - 1).SceneObject);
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

    /// <summary>Turned only: place and scale don't matter.</summary>
    public static Vector3 GetLocalVector(this Transform transform, Vector3 vector) => transform.InverseTransformDirection(vector);

    /// <summary>The centre as a place and the size as a direction. The size is not fitted anew, and may be negative.</summary>
    public static Bounds GetLocalBounds(this Transform transform, Bounds bounds) =>
        new(transform.GetLocalPoint(bounds.Center), transform.GetLocalVector(bounds.Size));

    /// <summary>
    /// The box around a drawn mesh in the node's space, fitted to the mesh's own box, so that it holds however the node is turned.
    /// </summary>
    public static Bounds GetLocalBounds(this Transform transform, MeshRenderer renderer)
    {
        Mesh? mesh = renderer.GetComponent<MeshFilter>()?.SharedMesh;
        Bounds bounds = mesh is null ? default : mesh.Bounds;
        return bounds.Transformed(transform.WorldToLocal * renderer.Transform.LocalToWorld);
    }

    /// <summary>The box around several drawn meshes in the node's space; false without any.</summary>
    public static bool TryGetLocalBounds(this Transform transform, ReadOnlySpan<MeshRenderer> renderers, out Bounds bounds)
    {
        bounds = default;
        if (renderers.IsEmpty) return false;
        bounds = transform.GetLocalBounds(renderers[0]);
        foreach (MeshRenderer renderer in renderers[1..]) bounds.Encapsulate(transform.GetLocalBounds(renderer));
        return true;
    }

    private static bool IsNamed(Transform transform, string name, bool allowIncompleteName) =>
        allowIncompleteName ? transform.Name.Contains(name, StringComparison.Ordinal) : transform.Name == name;
}

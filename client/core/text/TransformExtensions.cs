namespace Zorvik.Common;

/// <summary>Finds nodes by name, and turns boxes into a node's own space.</summary>
public static class TransformExtensions
{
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

    /// <summary>On the node and everything below it, inactive objects too.</summary>
    public static T[] FindComponentsRecursively<T>(this Transform transform) where T : class => transform.GetComponentsInChildren<T>(includeInactive: true);

    public static T? FindComponentRecursively<T>(this Transform transform) where T : class => transform.GetComponentInChildren<T>(includeInactive: true);

    /// <summary>Below the node, active objects only.</summary>
    public static T[] FindChildrenComponentsRecursively<T>(this Transform transform) where T : class
    {
        var components = new List<T>();
        for (int i = 0; i < transform.ChildCount; i++) components.AddRange(transform.GetChild(i).GetComponentsInChildren<T>());
        return [.. components];
    }

    /// <summary>The box around a drawn mesh in the node's space, fitted to the mesh's own box, so that it holds however the node is turned.</summary>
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

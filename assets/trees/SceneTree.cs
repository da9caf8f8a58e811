namespace Zorvik.Assets;

/// <summary>Builds hierarchies of scene objects: <c>car.Child("wheel", at: left).With&lt;Spinner&gt;(spinner => spinner.Speed = 3f)</c>.</summary>
public static class SceneTree
{
    /// <summary>Creates a child object. Position and rotation, in degrees, are relative to the parent.</summary>
    public static SceneObject Child(this SceneObject parent, string name, Vector3 at = default, Vector3 turned = default, float scale = 1f)
    {
        var child = new SceneObject(name);
        child.Transform.SetParent(parent.Transform, keepWorldPlace: false);
        child.Transform.LocalPosition = at;
        child.Transform.LocalEulerAngles = turned;
        child.Transform.LocalScale = Vector3.One * scale;
        return child;
    }

    /// <summary>Configures a component, which is added if the object has none of this type.</summary>
    public static SceneObject With<T>(this SceneObject at, Action<T>? set = null)
        where T : Component, new()
    {
        T component = at.GetComponent<T>() ?? at.AddComponent<T>();
        set?.Invoke(component);
        return at;
    }

    /// <summary>Returns the object's component of a type, which is added if it is missing.</summary>
    public static T GetOrAdd<T>(this SceneObject at)
        where T : Component, new()
    {
        return at.GetComponent<T>() ?? at.AddComponent<T>();
    }

    /// <summary>Adds a mesh, with one material for each of its parts.</summary>
    public static SceneObject WithMesh(this SceneObject at, Mesh mesh, params Material[] materials) =>
        at.With<MeshFilter>(filter => filter.SharedMesh = mesh).With<MeshRenderer>(renderer => renderer.SharedMaterials = materials);

    public static SceneObject Deactivate(this SceneObject at)
    {
        at.SetActive(false);
        return at;
    }

    /// <summary>Returns the descendant at this path. Throws if it is missing, so that the mistake is found when the assets are built.</summary>
    public static SceneObject FindRequired(this SceneObject at, string path) =>
        (at.Transform.Find(path) ?? throw new KeyNotFoundException($"{at.Name} has no {path}")).SceneObject;
}

using Zorvik.Assets;

namespace Zorvik.Visual;

/// <summary>Base class of the visual scenes, which show one feature each. The command "./look lit-street" opens the scene "LitStreet".</summary>
public abstract class VisualScene
{
    /// <summary>What a person should see, in one line.</summary>
    public abstract string Shows { get; }

    /// <summary>Environment variables that the scene reads, one per line, each with a sample value and its effect.</summary>
    public virtual string Variables => "";

    /// <summary>Game time in seconds after which the screenshot is taken.</summary>
    public virtual float ScreenshotTime => 1f;

    /// <summary>Whether the scene needs the shipped content, which is built first.</summary>
    public virtual bool NeedsContent => false;

    /// <summary>Builds the scene from ordinary objects and components. The engine is already running.</summary>
    public abstract void Build();

    /// <summary>Returns the image that --shot saves.</summary>
    public virtual Texture TakePicture() => Screen.Capture();

    public string Name =>
        string.Concat(GetType().Name.Select((letter, i) => i > 0 && char.IsUpper(letter) ? $"-{letter}" : $"{letter}")).ToLowerInvariant();

    /// <summary>Loads an asset from the shipped bundle of the same name. Also opens the bundle's dependencies.</summary>
    protected static T LoadShipped<T>(string path)
        where T : class => LoadShipped<T>(path, Path.GetFileName(path));

    protected static T LoadShipped<T>(string bundle, string name)
        where T : class => Open(bundle).Load<T>(name)!;

    private static ContentBundle Open(string path)
    {
        if (ContentBundle.FindOpen(path) is { } open)
            return open;
        ContentBundle bundle = ContentBundle.Open(Path.Combine(Device.ReadOnlyFolder, ContentPaths.Bundles, path))!;
        foreach (string needed in bundle.Dependencies)
            if (!needed.StartsWith(ContentFolder.ResourcesFolder, StringComparison.Ordinal))
                Open(needed);
        return bundle;
    }

    /// <summary>Adds a main camera with sun shadows. The mouse rotates it around its target, the wheel zooms.</summary>
    protected static Camera AddCamera(Vector3 from, Vector3 target)
    {
        var holder = new SceneObject("Main camera") { Tag = Camera.MainTag };
        holder.Transform.Position = from;
        holder.Transform.LookAt(target);
        var camera = holder.AddComponent<Camera>();
        holder.AddComponent<SunShadows>();
        holder.AddComponent<Orbit>().Target = target;
        return camera;
    }

    protected static SceneObject Add(string name, Mesh mesh, Material material, Vector3 place, Transform? parent = null)
    {
        var thing = new SceneObject(name, typeof(MeshFilter), typeof(MeshRenderer));
        if (parent is not null)
            thing.Transform.SetParent(parent, keepWorldPlace: false);
        thing.Transform.LocalPosition = place;
        thing.GetComponent<MeshFilter>()!.SharedMesh = mesh;
        thing.GetComponent<MeshRenderer>()!.SharedMaterial = material;
        return thing;
    }

    protected static Material Paint(Color color, float gloss = 0.25f, float shine = 0.15f)
    {
        var material = new Material(BuiltInShaders.Surface) { Color = color };
        material.SetFloat("_Gloss", gloss);
        material.SetFloat("_Shine", shine);
        return material;
    }
}

using Zorvik.Assets;

namespace Zorvik.Visual;

/// <summary>
/// One small thing worth looking at. A class that derives from this appears in ./look by its name in small letters:
/// "LitStreet" becomes "lit-street".
/// </summary>
public abstract class VisualScene
{
    /// <summary>What a person should see, in one line.</summary>
    public abstract string Shows { get; }

    /// <summary>Environment variables that steer it, each with a value and what that does. A line each.</summary>
    public virtual string Variables => "";

    /// <summary>Game seconds until the saved picture shows something worth seeing.</summary>
    public virtual float ScreenshotTime => 1f;

    /// <summary>The scene shows what the game ships, which is made first.</summary>
    public virtual bool NeedsContent => false;

    /// <summary>Builds the scene with ordinary objects and components. The engine runs already.</summary>
    public abstract void Build();

    /// <summary>What --shot saves.</summary>
    public virtual Texture TakePicture() => Screen.Capture();

    public string Name => string.Concat(GetType().Name.Select((letter, i) => i > 0 && char.IsUpper(letter) ? $"-{letter}"
        : $"{letter}")).ToLowerInvariant();

    /// <summary>An asset that ships in a bundle, named like that bundle. The bundles that it depends on are opened too.</summary>
    protected static T LoadShipped<T>(string path) where T : class => LoadShipped<T>(path, Path.GetFileName(path));

    protected static T LoadShipped<T>(string bundle, string name) where T : class => Open(bundle).Load<T>(name)!;

    private static ContentBundle Open(string path)
    {
        if (ContentBundle.FindOpen(path) is { } open) return open;
        ContentBundle bundle = ContentBundle.Open(Path.Combine(Device.ReadOnlyFolder, ContentPaths.Bundles, path))!;
        foreach (string needed in bundle.Dependencies)
            if (!needed.StartsWith(ContentFolder.ResourcesFolder, StringComparison.Ordinal)) Open(needed);
        return bundle;
    }

    /// <summary>A main camera with sun shadows. The mouse turns and the wheel moves it around its target.</summary>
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
        if (parent is not null) thing.Transform.SetParent(parent, keepWorldPlace: false);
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

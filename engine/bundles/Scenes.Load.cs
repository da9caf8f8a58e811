namespace Engine;

public static partial class Scenes
{
    /// <summary>Raised when a scene was loaded and its objects are active.</summary>
    public static event Action<Scene>? Entered;

    /// <summary>Returns the scene's name, which is the last part of its path.</summary>
    public static string NameOf(string path) => path[(path.LastIndexOf('/') + 1)..];

    /// <summary>Returns whether a scene with this name or path can be loaded.</summary>
    public static bool Exists(string nameOrPath) => SceneLoading.Locate(nameOrPath, out _) is not null;

    /// <summary>Loads a scene immediately, or returns null if there is none. Creates all objects before activating them.</summary>
    /// <param name="additive">Whether to keep the scenes that are already loaded.</param>
    public static Scene? Load(string nameOrPath, bool additive = false)
    {
        SceneLoading loading = Begin(nameOrPath, additive);
        loading.Complete();
        return loading.Scene;
    }

    public static SceneLoading LoadInBackground(string nameOrPath, bool additive = false)
    {
        SceneLoading loading = Begin(nameOrPath, additive);
        loading.Start();
        return loading;
    }

    /// <summary>Unloads a scene in a later frame.</summary>
    public static LoadOperation UnloadInBackground(Scene scene)
    {
        var unloading = new SceneUnloading(scene);
        unloading.Start();
        return unloading;
    }

    internal static void Enter(Scene scene, bool additive)
    {
        Scene[] old = additive ? [] : [.. _loaded];
        _loaded.Add(scene);
        if (!additive)
            Active = scene;
        foreach (Scene replaced in old)
            Unload(replaced);
        scene.Wake();
        Guard.InvokeEach(Entered, scene);
    }
}

/// <summary>A scene that is being loaded.</summary>
public sealed class SceneLoading : LoadOperation
{
    private readonly DocumentsLoad? _load;
    private bool _isBuilt;

    internal SceneLoading(string nameOrPath)
    {
        Name = nameOrPath;
        if (Locate(nameOrPath, out StoredDocument? document) is { } bundle)
            _load = new DocumentsLoad(bundle, [document!]);
    }

    internal string Name { get; }

    /// <summary>Whether the scene is added to the others instead of replacing them.</summary>
    internal bool IsAdditive { get; set; }

    /// <summary>The scene once it is loaded; null if that failed.</summary>
    public Scene? Scene { get; private set; }

    private protected override float Prepared => _load?.Prepared ?? 0f;

    private protected override void Prepare() => _load?.Prepare();

    private protected override void Finish()
    {
        if (_load is null)
            Log.Error($"Scenes: there is no scene {Name}");
        Build();
        if (Scene is not null)
            Scenes.Enter(Scene, IsAdditive);
    }

    internal void BeginPreparation() => StartPreparation();

    /// <summary>Creates the scene's objects without activating them. Returns false if this isn't possible yet or was already done.</summary>
    internal bool BuildPrepared()
    {
        if (_isBuilt || (!IsPrepared && GameLoop.Options.HasWindow))
            return false;
        AwaitPreparation();
        Build();
        return true;
    }

    internal void Drop() => Scene?.DestroyObjects();

    private void Build()
    {
        if (_isBuilt || _load is null)
            return;
        _isBuilt = true;
        _load.Finish();
        Scene = _load.Scene;
        _load.Release();
    }

    /// <summary>Returns the bundle that contains a scene. Searches the open bundles first, then the scenes that ship with the game.</summary>
    internal static ContentBundle? Locate(string nameOrPath, out StoredDocument? document)
    {
        foreach (ContentBundle bundle in ContentBundle.AllOpen)
            if ((document = bundle.FindScene(nameOrPath)) is not null)
                return bundle;
        foreach (string file in ContentFolder.Bundles(ContentFolder.ScenesFolder))
        {
            if (!Path.GetFileNameWithoutExtension(file).Equals(Scenes.NameOf(nameOrPath), StringComparison.OrdinalIgnoreCase))
                continue;
            if (ContentBundle.Open(file) is { } bundle && (document = bundle.FindScene(nameOrPath)) is not null)
                return bundle;
        }
        document = null;
        return null;
    }
}

internal sealed class SceneUnloading(Scene scene) : LoadOperation
{
    private protected override void Prepare() { }

    private protected override void Finish() => Scenes.Unload(scene);
}

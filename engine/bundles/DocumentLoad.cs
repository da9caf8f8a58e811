using System.Text.Json;

namespace Engine;

/// <summary>Loads one document of a bundle.</summary>
internal sealed class DocumentLoad(ContentBundle bundle, StoredDocument entry)
    : ObjectReader($"{bundle.Name}: {entry.ScenePath ?? entry.Name ?? $"object {entry.Index}"}")
{
    private readonly record struct PendingObject(EngineObject Target, StoredType Type, JsonElement Stored);

    // The objects by their index in the document; null for those that couldn't be created.
    private readonly List<EngineObject?> _objects = [];
    private readonly List<PendingObject> _pendingObjects = [];
    private JsonDocument? _json;
    private EngineObject? _asset;

    public StoredDocument Entry { get; } = entry;

    /// <summary>
    /// The scene that contains the created objects; null for an asset. Inactive until loading ends; always inactive for a template.
    /// </summary>
    public Scene? Scene { get; private set; }

    public void Prepare()
    {
        try
        {
            if (bundle.ReadFile(Entry.File) is not { } text)
                return;
            _json = JsonDocument.Parse(text);
            JsonElement root = _json.RootElement;
            if (root.TryGetProperty(StoredKeys.Objects, out JsonElement objects))
                DescribeTypes(objects);
            if (!root.TryGetProperty(StoredKeys.Payload, out JsonElement file))
                return;
            // Assets with a payload file, such as images, can be created on any thread.
            if (StoredTypes.Find(root.GetProperty(StoredKeys.Type).GetString()!) is not { } type || !type.IsAssignableTo(typeof(IPayload)))
                return;
            _asset = ReadPayload(type, file.GetString()!);
            if (_asset is null)
                Drop();
        }
        catch (Exception error)
        {
            Log.Error($"ContentBundle: {Document} is damaged: {error.Message}", error);
            Drop();
        }
    }

    public void Create()
    {
        if (_json is null)
            return;
        try
        {
            if (_json.RootElement.TryGetProperty(StoredKeys.Objects, out JsonElement objects))
                CreateTree(objects);
            else
                CreateAsset(_json.RootElement);
        }
        catch (Exception error)
        {
            Log.Error($"ContentBundle: {Document} can't be built: {(error.InnerException ?? error).Message}", error);
            _pendingObjects.Clear();
            Drop();
            return;
        }
        if (Entry.ScenePath is not null || _objects is not [{ } whole, ..])
            return;
        Entry.Loaded = whole;
        if (Entry.Name is { } name)
            AssetAddresses.Set(whole, bundle.Name, name);
    }

    public void Fill()
    {
        foreach (PendingObject filling in _pendingObjects)
            ReadFields(filling.Type, ref StoredType.GetFieldData(filling.Target), filling.Stored);
        Drop();
    }

    public void NotifyLoaded()
    {
        foreach (PendingObject filling in _pendingObjects)
            if (filling.Type.HasAfterLoadHook)
                Guard.Run(filling.Target, static target => ((IAfterLoad)target).AfterLoad());
        if (Entry.ScenePath is null && _objects is [SceneObject template, ..])
            LoadedAssets.Add(template);
        if (_objects is not [not null and not SceneObject and var asset])
            return;
        if (asset is DataAsset data)
            Guard.Run(data, static it => it.EnableOnce());
        else
            LoadedAssets.Add(asset);
    }

    /// <summary>Releases the parsed JSON.</summary>
    public void Drop()
    {
        _json?.Dispose();
        _json = null;
    }

    public override EngineObject? Resolve(string address, Type type)
    {
        if (address.StartsWith('='))
            return ResolveByName(address, type);
        int colon = address.LastIndexOf(':');
        int hash = address.IndexOf('#', colon + 1);
        int number = hash < 0 ? 0 : int.Parse(address.AsSpan(hash + 1));
        EngineObject? found;
        if (hash == 0)
            found = (uint)number < (uint)_objects.Count ? _objects[number] : null;
        else
        {
            string asset = hash < 0 ? address[(colon + 1)..] : address[(colon + 1)..hash];
            EngineObject? whole =
                colon < 0 ? bundle.DocumentAt(int.Parse(asset)).Loaded : LoadFromOtherBundle(address[..colon], asset, type);
            found =
                hash < 0 ? whole
                : whole is SceneObject root ? ObjectWriter.Numbered([root]).ElementAtOrDefault(number)
                : null;
        }
        return Fit(found, type) ?? StandIns.For(type);
    }

    /// <summary>Returns the object if it has the type. If it is a template, returns its component of this type. Otherwise returns null.</summary>
    public static EngineObject? Fit(EngineObject? found, Type type)
    {
        if (type.IsInstanceOfType(found))
            return found;
        return found is SceneObject template && type.IsAssignableTo(typeof(Component)) ? template.GetComponent(type) : null;
    }

    private EngineObject? ResolveByName(string address, Type type)
    {
        int colon = address.IndexOf(':');
        EngineObject? found = StoredTypes.Find(address[1..colon], address[(colon + 1)..]);
        if (found is null)
            Log.Error($"ContentBundle: {Document} needs {address[1..]}, which doesn't exist");
        return Fit(found, type);
    }

    /// <summary>Loads a referenced asset from another bundle. For a component type, returns the whole template.</summary>
    private EngineObject? LoadFromOtherBundle(string name, string asset, Type type)
    {
        Resources.Open();
        ContentBundle? other = ContentBundle.FindOpen(name);
        EngineObject? found = other?.Load(asset, type.IsAssignableTo(typeof(Component)) ? typeof(EngineObject) : type);
        if (found is null)
            Log.Error($"ContentBundle: {Document} needs {asset} of {name}, which {(other is null ? "isn't open" : "doesn't contain it")}");
        return found;
    }

    /// <summary>Reads the component types in advance, because reflection would be too slow on the main thread.</summary>
    private static void DescribeTypes(JsonElement objects)
    {
        foreach (JsonElement stored in objects.EnumerateArray())
        {
            foreach (JsonElement component in stored.GetProperty(StoredKeys.Components).EnumerateArray())
            {
                if (StoredTypes.Find(component.GetProperty(StoredKeys.Type).GetString()!) is not { } type)
                    continue;
                StoredType.Of(type);
                ComponentType.Of(type);
            }
        }
    }

    private EngineObject? ReadPayload(Type type, string file)
    {
        var asset = (EngineObject)StoredType.Of(type).Create();
        var payload = (IPayload)asset;
        try
        {
            if (bundle.ReadFile(file) is not { } content)
                return null;
            payload.ReadPayload(content);
        }
        catch (Exception error)
        {
            Log.Error($"ContentBundle: {Document} can't be read and is replaced by a stand-in: {error.Message}", error);
            payload.BecomeStandIn();
        }
        return asset;
    }

    private void CreateAsset(JsonElement stored)
    {
        string typeName = stored.GetProperty(StoredKeys.Type).GetString()!;
        if (StoredTypes.Find(typeName) is not { } type || !type.IsAssignableTo(typeof(EngineObject)))
        {
            Log.Error($"ContentBundle: {Document} is a {typeName}, which this game doesn't know");
            return;
        }
        EngineObject asset = _asset ?? (EngineObject)StoredType.Of(type).Create();
        asset.MarkAsStoredAsset();
        asset.Name = stored.GetProperty(StoredKeys.Name).GetString()!;
        if (stored.TryGetProperty(StoredKeys.Hide, out JsonElement hide))
            asset.HideFlags = (HideFlags)hide.GetInt32();
        _objects.Add(asset);
        _pendingObjects.Add(new PendingObject(asset, StoredType.Of(type), stored));
    }

    private void CreateTree(JsonElement objects)
    {
        Scene = new Scene(Entry.ScenePath is { } path ? Scenes.NameOf(path) : Entry.Name ?? "", Entry.ScenePath ?? "") { IsLoaded = false };
        var made = new List<SceneObject>(objects.GetArrayLength());
        foreach (JsonElement stored in objects.EnumerateArray())
        {
            int place = _objects.Count;
            _objects.Add(null);
            JsonElement.ArrayEnumerator components = stored.GetProperty(StoredKeys.Components).EnumerateArray();
            if (!components.MoveNext())
                throw new FormatException("an object has no transform");
            var at = new SceneObject(CreateComponent(components.Current) as Transform ?? new Transform());
            _objects[place] = at;
            at.MarkAsStoredAsset();
            ReadSettings(at, stored);
            if (stored.TryGetProperty(StoredKeys.Parent, out JsonElement parent))
                at.Transform.LinkWithoutActivating(made[parent.GetInt32()].Transform);
            else
                Scene.Add(at);
            made.Add(at);
            while (components.MoveNext())
                if (CreateComponent(components.Current) is { } component)
                    at.Join(component);
        }
    }

    private static void ReadSettings(SceneObject at, JsonElement stored)
    {
        at.Name = stored.GetProperty(StoredKeys.Name).GetString()!;
        if (stored.TryGetProperty(StoredKeys.Tag, out JsonElement tag))
            at.Tag = tag.GetString()!;
        if (stored.TryGetProperty(StoredKeys.Layer, out JsonElement layer))
            at.Layer = layer.GetInt32();
        if (stored.TryGetProperty(StoredKeys.Hide, out JsonElement hide))
            at.HideFlags = (HideFlags)hide.GetInt32();
        at.IsStatic = stored.TryGetProperty(StoredKeys.Static, out _);
        if (stored.TryGetProperty(StoredKeys.Active, out _))
            at.SetActiveBeforeWake(false);
    }

    private Component? CreateComponent(JsonElement stored)
    {
        string name = stored.GetProperty(StoredKeys.Type).GetString()!;
        if (StoredTypes.Find(name) is not { } type || !type.IsAssignableTo(typeof(Component)))
        {
            Log.Error($"ContentBundle: {Document} has a component {name}, which this game doesn't know");
            _objects.Add(null);
            return null;
        }
        StoredType description = StoredType.Of(type);
        var component = (Component)description.Create();
        component.MarkAsStoredAsset();
        if (stored.TryGetProperty(StoredKeys.Enabled, out _))
            component.SetEnabledBeforeWake(false);
        _objects.Add(component);
        _pendingObjects.Add(new PendingObject(component, description, stored));
        return component;
    }
}

/*
 * Records the references of engine objects by handing them, with a label, to the MemoryParser.
 * ParseEngineObject is the dispatcher: it looks up the exact runtime type in a static table, then
 * tries game and UI components, data assets, skipped base types, materials and animator
 * controllers, and otherwise falls back to reading fields. The static constructor fills the table
 * and RegisterSealed can extend it. IsScript and AreFieldsSkipped read the same table, so
 * registering a type changes how it is classified as well as how it is parsed.
 */
namespace Zorvik.MemoryProfiler;

/// <summary>Finds the objects to which engine objects refer. For most engine classes, it reads the properties instead of the fields.</summary>
public sealed class EngineObjectParser
{
    /// <summary>
    /// Labels references from a scene object to the parts of its template, whereas Templates labels
    /// the reference from a component to the template's root.
    /// </summary>
    private const string Template = "Template";
    private const string Templates = "templates";

    /// <summary>Text of a scene object without a name.</summary>
    private const string PlaceholderText = $" ({nameof(SceneObject)})";

    /// <summary>Base types whose fields are skipped. These fields would lead to nearly every other object.</summary>
    private static readonly HashSet<Type> _bases =
    [
        typeof(EngineObject),
        typeof(Component),
        typeof(DataAsset),
        typeof(Transform),
        typeof(Renderer),
        typeof(Collider),
        typeof(SolidCollider),
        typeof(Texture),
        typeof(TextAsset),
    ];

    /// <summary>
    /// Registered types whose parsers call ParseFields. AreFieldsSkipped returns true for a
    /// registered type without an entry here: true for Mesh, false for AnimationClip. A new
    /// registered parser that relies on ParseFields needs its type in this set too.
    /// </summary>
    private static readonly HashSet<Type> _typesParsedByField = [typeof(AnimationClip), typeof(TextStyles)];
    /// <summary>
    /// Keyed by exact type, so a lookup doesn't find a parser that was registered for a base class.
    /// </summary>
    private static readonly Dictionary<Type, ParserDelegate> _sealedTypes = [];
    /// <summary>
    /// Types that ParseEngineObject has already logged. The set is static, so it carries over from
    /// one parser to the next until Reset is called.
    /// </summary>
    private static readonly HashSet<Type> _unknownTypes = [];

    /// <summary>
    /// Runs after the field initializers, so the table already exists. A type may be registered
    /// only once: a duplicate throws, and an exception here makes the class unusable for the rest
    /// of the process.
    /// </summary>
    static EngineObjectParser()
    {
        RegisterSealed<SceneObject>(ParseSceneObject);
        RegisterSealed<Shader>(EmptyParser);
        RegisterSealed<RenderTexture>(EmptyParser);
        RegisterSealed<MeshFilter>(ParseMeshFilter);
        RegisterSealed<Mesh>(EmptyParser);
        RegisterSealed<MeshRenderer>(ParseMeshRenderer);
        RegisterSealed<ParticleSystem>(ParseParticleSystem);
        RegisterSealed<MeshCollider>(ParseMeshCollider);
        // These colliders can share a parser because it reads nothing beyond the members of
        // Collider.
        RegisterSealed<BoxCollider>(ParseCollider);
        RegisterSealed<SphereCollider>(ParseCollider);
        RegisterSealed<CapsuleCollider>(ParseCollider);
        RegisterSealed<PhysicsMaterial>(EmptyParser);
        RegisterSealed<Camera>(ParseCamera);
        RegisterSealed<Light>(EmptyParser);
        RegisterSealed<Animator>(ParseAnimator);
        RegisterSealed<SoundListener>(EmptyParser);
        RegisterSealed<SoundClip>(EmptyParser);
        RegisterSealed<SoundSource>(ParseAudioSource);
        RegisterSealed<Sprite>(ParseSprite);
        RegisterSealed<TextStyles>(ParseGUISkin);
        RegisterSealed<AnimationClip>(ParseAnimationClip);
        RegisterSealed<ClipPlayer>(ParseAnimation);
        RegisterSealed<Font>(EmptyParser);
        RegisterSealed<CanvasRenderer>(ParseCanvasRenderer);
        RegisterSealed<CanvasGroup>(EmptyParser);
        RegisterSealed<Canvas>(ParseCanvas);
        RegisterSealed<UiRect>(EmptyParser);
        RegisterSealed<LodGroup>(ParseLODGroup);
        RegisterSealed<RigidBody>(EmptyParser);
    }

    /// <summary>Registers a parser for exactly this type, which has to be sealed.</summary>
    public static void RegisterSealed<T>(ParserDelegate parser)
        where T : EngineObject
    {
        // A type that isn't sealed is logged but still registered. Objects of its subclasses miss
        // the exact lookup and take the later branches of ParseEngineObject.
        if (!typeof(T).IsSealed)
            Log.Error($"{typeof(T).FullName} is not sealed");
        // Throws if the type is already registered, so a built-in parser can't be replaced this
        // way.
        _sealedTypes.Add(typeof(T), parser);
    }

    /// <summary>Clears the list of unknown types, so that they are logged again.</summary>
    public static void Reset() => _unknownTypes.Clear();

    public static void ParseEngineObject(MemoryParser parser, ParseParent parent, Item item)
    {
        // This tests the managed type, so a destroyed object still passes. The truth tests below
        // are what tell destroyed objects from live ones.
        if (item.Instance is not EngineObject instance)
            return;
        // A live component of a template also refers to the template's root, in addition to what
        // its own parser records. The truth test comes first, so that the transform of a destroyed
        // component isn't read here.
        if (instance is Component component && component && parser.Assets.Contains(component))
            parser.ParseInstance(parent, item, Templates, component.Transform.Root.SceneObject);
        // There is no return after this call, so the dispatch below also runs for destroyed
        // objects. The fields of a destroyed script are therefore still read, and a registered
        // parser can receive a destroyed object.
        if (!instance)
            ParseDestroyed(parser, parent, item);
        Type kind = instance.GetType();
        // The table comes first, so a registered parser wins over the general rules.
        // ParseComponent and ParseDataAsset do their work inside the condition and return true if
        // they handled the item. An object whose exact type is in _bases ends there without a
        // field scan.
        if (_sealedTypes.TryGetValue(kind, out ParserDelegate? parse))
            parse(parser, parent, item);
        else if (ParseComponent(parser, parent, item) || ParseDataAsset(parser, parent, item) || _bases.Contains(kind))
            return;
        else if (kind == typeof(Material))
            ParseMaterial(parser, parent, item);
        else if (kind == typeof(AnimatorController))
            ParseRuntimeAnimatorController(parser, parent, item);
        else if (instance.ToString() != PlaceholderText)
        {
            // Add returns true only the first time: ten objects of one unknown class give one log
            // line, but the fields of all ten are read.
            if (_unknownTypes.Add(kind))
                parser.WriteLineParseLog($"Unknown engine class: {kind.FullName}");
            parser.ParseFields(parent, item);
        }
    }

    /// <summary>
    /// Registering a type with this parser differs from leaving it out: the dispatch ends here,
    /// instead of going on to the later branches that can log the type and read its fields.
    /// </summary>
    public static void EmptyParser(MemoryParser parser, ParseParent parent, Item item) { }

    /// <summary>
    /// The result tells the dispatcher whether the item was handled. The instance must not be null.
    /// </summary>
    public static bool ParseComponent(MemoryParser parser, ParseParent parent, Item item)
    {
        if (!IsScript(item.Instance!.GetType()))
            return false;
        parser.ParseFields(parent, item);
        return true;
    }

    /// <summary>
    /// Accepts DataAsset itself and all subclasses, so the dispatcher never gets as far as the
    /// DataAsset entry in _bases. That entry takes effect in AreFieldsSkipped.
    /// </summary>
    public static bool ParseDataAsset(MemoryParser parser, ParseParent parent, Item item)
    {
        if (item.Instance is not DataAsset)
            return false;
        parser.ParseFields(parent, item);
        return true;
    }

    /// <summary>Returns whether a type is a component of the game or of the UI.</summary>
    internal static bool IsScript(Type kind) =>
        kind.IsAssignableTo(typeof(Component))
        && !_sealedTypes.ContainsKey(kind)
        && (kind.Assembly != typeof(Component).Assembly || kind.IsAssignableTo(typeof(UiBehaviour)));

    /// <summary>Returns whether the fields of this type are skipped.</summary>
    internal static bool AreFieldsSkipped(Type level) =>
        _bases.Contains(level) || (_sealedTypes.ContainsKey(level) && !_typesParsedByField.Contains(level));

    /// <summary>
    /// Follows the references between a destroyed scene object and its components. These references can keep the objects in memory.
    /// </summary>
    private static void ParseDestroyed(MemoryParser parser, ParseParent parent, Item item)
    {
        if (item.Instance is SceneObject sceneObject)
            parser.ParseInstance(parent, item, "Transform", sceneObject.Transform);
        else if (item.Instance is Component component)
            parser.ParseInstance(parent, item, "SceneObject", component.SceneObject);
    }

    /// <summary>
    /// Parses all objects and components of the template to which a scene object belongs. Objects in scenes are skipped, because they are found
    /// through their scene.
    /// </summary>
    private static void ParseSceneObject(MemoryParser parser, ParseParent parent, Item item)
    {
        var sceneObject = (SceneObject)item.Instance!;
        if (!sceneObject || !parser.Assets.Contains(sceneObject))
            return;
        SceneObject root = sceneObject.Transform.Root.SceneObject;
        // Keeps the root from getting a reference to itself.
        if (root != sceneObject)
            parser.ParseInstance(parent, item, Template, root);
        // The search starts at the root, so any part leads to the whole template. For child C of
        // root R with sibling D and one component each, the references are R, R's component, C's
        // component, C, D's component and D.
        foreach (Component component in root.GetComponentsInChildren<Component>(includeInactive: true))
        {
            // Caught per component, so one failure is logged and the remaining components are
            // still parsed.
            try
            {
                parser.ParseInstance(parent, item, Template, component);
                if (component.SceneObject != root)
                    parser.ParseInstance(parent, item, Template, component.SceneObject);
            }
            catch (Exception error)
            {
                parser.WriteLineParseException(error.ToString());
            }
        }
    }

    private static void ParseRenderer(MemoryParser parser, ParseParent parent, Item item)
    {
        // Entries can be null and are passed on as they are.
        foreach (Material? material in ((Renderer)item.Instance!).SharedMaterials)
            parser.ParseInstance(parent, item, "Materials", material);
    }

    private static void ParseMeshFilter(MemoryParser parser, ParseParent parent, Item item) =>
        parser.ParseInstance(parent, item, "Mesh", ((MeshFilter)item.Instance!).SharedMesh);

    private static void ParseMeshRenderer(MemoryParser parser, ParseParent parent, Item item) => ParseRenderer(parser, parent, item);

    /// <summary>Parses a particle system like a renderer, because it is its own renderer.</summary>
    private static void ParseParticleSystem(MemoryParser parser, ParseParent parent, Item item) => ParseRenderer(parser, parent, item);

    private static void ParseCollider(MemoryParser parser, ParseParent parent, Item item)
    {
        var collider = (Collider)item.Instance!;
        parser.ParseInstance(parent, item, "attachedRigidbody", collider.Body);
        parser.ParseInstance(parent, item, "sharedMaterial", collider.SharedMaterial);
    }

    private static void ParseMeshCollider(MemoryParser parser, ParseParent parent, Item item)
    {
        ParseCollider(parser, parent, item);
        var collider = (MeshCollider)item.Instance!;
        parser.ParseInstance(parent, item, "Mesh", collider.Mesh);
        parser.ParseInstance(parent, item, "SharedMaterial", collider.SharedMaterial);
    }

    private static void ParseCamera(MemoryParser parser, ParseParent parent, Item item) =>
        parser.ParseInstance(parent, item, "TargetTexture", ((Camera)item.Instance!).TargetTexture);

    private static void ParseAnimator(MemoryParser parser, ParseParent parent, Item item) =>
        parser.ParseInstance(parent, item, nameof(AnimatorController), ((Animator)item.Instance!).Controller);

    private static void ParseAudioSource(MemoryParser parser, ParseParent parent, Item item)
    {
        var source = (SoundSource)item.Instance!;
        parser.ParseInstance(parent, item, "clip", source.Clip);
        parser.ParseInstance(parent, item, "outputAudioMixerGroup", source.Group);
    }

    private static void ParseSprite(MemoryParser parser, ParseParent parent, Item item) =>
        parser.ParseInstance(parent, item, "texture", ((Sprite)item.Instance!).Texture);

    /// <summary>Parses text styles.</summary>
    private static void ParseGUISkin(MemoryParser parser, ParseParent parent, Item item) => parser.ParseFields(parent, item);

    /// <summary>Parses an animation clip. Clips can contain references to images.</summary>
    private static void ParseAnimationClip(MemoryParser parser, ParseParent parent, Item item)
    {
        // The events are passed separately under their own label. The field scan that follows
        // depends on the entry for AnimationClip in _typesParsedByField.
        parser.ParseInstance(parent, item, "events", ((AnimationClip)item.Instance!).Events);
        parser.ParseFields(parent, item);
    }

    private static void ParseAnimation(MemoryParser parser, ParseParent parent, Item item)
    {
        // Clips are reached through the states, so a clip used by two states is passed twice under
        // the same label.
        foreach (ClipState state in ((ClipPlayer)item.Instance!).States)
            parser.ParseInstance(parent, item, "Clips", state.Clip);
    }

    private static void ParseCanvasRenderer(MemoryParser parser, ParseParent parent, Item item)
    {
        foreach (Material? material in ((CanvasRenderer)item.Instance!).SharedMaterials)
            parser.ParseInstance(parent, item, "materials", material);
    }

    private static void ParseCanvas(MemoryParser parser, ParseParent parent, Item item)
    {
        var canvas = (Canvas)item.Instance!;
        // A destroyed canvas gets here because the dispatch continues after ParseDestroyed, which
        // has already recorded its scene object.
        if (!canvas)
            return;
        parser.ParseInstance(parent, item, "rootCanvas", canvas.Root);
        parser.ParseInstance(parent, item, "worldCamera", canvas.Camera);
    }

    private static void ParseLODGroup(MemoryParser parser, ParseParent parent, Item item)
    {
        foreach (Lod lod in ((LodGroup)item.Instance!).GetLods())
        {
            // A renderer that belongs to several levels of detail is passed once for each of them.
            foreach (Renderer renderer in lod.Renderers)
                parser.ParseInstance(parent, item, "lods", renderer);
        }
    }

    private static void ParseMaterial(MemoryParser parser, ParseParent parent, Item item)
    {
        var material = (Material)item.Instance!;
        parser.ParseInstance(parent, item, "Shader", material.Shader);
        // If the material's shader is missing, its replacement declares no textures. The main texture is still set, so it's parsed separately.
        Texture? pending = material.Shader.IsSupported ? null : material.MainTexture;
        // The names come from the parser and not from the material, so those that the material
        // lacks are skipped.
        foreach (string property in parser.TexturesProperties)
        {
            if (!material.HasProperty(property))
                continue;
            Texture? texture = material.GetTexture(property);
            parser.ParseInstance(parent, item, "Textures", texture);
            // Avoids recording the main texture twice. With an unsupported shader and main texture
            // A, finding A under a property clears pending; if no property yields A, it is
            // recorded after the loop as mainTexture. With a supported shader, pending is null
            // from the start.
            if (texture == pending)
                pending = null;
        }
        if (pending != null)
            parser.ParseInstance(parent, item, "mainTexture", pending);
    }

    private static void ParseRuntimeAnimatorController(MemoryParser parser, ParseParent parent, Item item)
    {
        foreach (AnimationClip clip in ((AnimatorController)item.Instance!).Clips)
            parser.ParseInstance(parent, item, "AnimationClips", clip);
    }
}

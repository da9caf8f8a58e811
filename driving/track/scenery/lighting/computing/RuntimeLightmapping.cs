using Zorvik.Common;
using Zorvik.TrackNetwork;

namespace Zorvik.TrackCommon;

/// <summary>Computes the lighting of a track on the player's device when the track has been built.</summary>
public sealed class RuntimeLightmapping : Singleton<RuntimeLightmapping>
{
    private static Listeners<Action> _createEvent;

    /// <summary>Raised when an instance awakes. Handlers can set its <see cref="LightMapper"/> to compute the lighting differently.</summary>
    public static event Action CreateEvent
    {
        add => _createEvent.Add(value);
        remove => _createEvent.Remove(value);
    }

    public static string LightmapPropertyName => Engine.Lightmaps.TextureName;
    public static PropertyId LightmapPropertyId { get; } = Engine.Lightmaps.TextureName;
    public static RuntimeLightmappingManager Manager => RuntimeLightmappingManager.Instance;

    public RuntimeLightmappingInstance? LightMapper { get; set; }
    public SceneObject? RootSceneObject
    {
        get => LightMapper!.RootSceneObject;
        set => LightMapper!.RootSceneObject = value;
    }

    public RuntimeLightmapSettings Settings => LightMapper!.Settings;
    public RenderTexture? DepthTexture => LightMapper!.DepthTexture;
    public IReadOnlyList<Lightmap> Lightmaps => LightMapper!.Lightmaps;
    public int LightmapSize => LightMapper!.LightmapSize;

    /// <summary>Creates an instance that isn't saved with the level.</summary>
    public static RuntimeLightmapping CreateDefaultInstance() =>
        new SceneObject(nameof(RuntimeLightmapping)) { Tag = DontSave.TagName }.AddComponent<RuntimeLightmapping>();

    public static RuntimeLightmapping ForceGetInstance() => TryGetInstance ?? CreateDefaultInstance();

    /// <summary>Creates new lighting before a track is built. Tools and streamed tracks use the existing lighting instead, if any.</summary>
    public static void PrepareFor(SceneObject track, DeformContext context)
    {
        RuntimeLightmapping? lightmapping = TryGetInstance;
        if (!TrackTools.EditorMode && !context.Streaming)
        {
            // A track that is built again is also lit again, so remove its earlier lighting.
            if (lightmapping is not null)
                DestroyNow(lightmapping.SceneObject);
            lightmapping = CreateDefaultInstance();
        }
        lightmapping?.TakeOver(track);
    }

    /// <summary>Selects the track to light. Also moves this object into the track's level, so that both are destroyed together.</summary>
    public void TakeOver(SceneObject track)
    {
        RootSceneObject = track;
        Transform.SetParent(track.Transform.Parent, keepWorldPlace: true);
    }

    public void Compute(Light? light, int cullingMask) => LightMapper!.Compute(light, cullingMask);

    public void ComputeInEditor() => LightMapper!.ComputeInEditor();

    protected override void OnWake()
    {
        base.OnWake();
        _createEvent.Alive?.Invoke();
        LightMapper ??= new RuntimeLightmappingInstance(SceneObject);
        RuntimeLightmapTools.EnableRuntimeLightmaps(false);
    }

    /// <summary>Queues the computation after the track's construction.</summary>
    protected override void OnFirstFrame() => AsyncOperationManager.Instance.AddQueuedOperation(LightMapper!.ComputeRoutine(), "");

    protected override void OnDestroy()
    {
        base.OnDestroy();
        LightMapper?.Destroy();
    }
}

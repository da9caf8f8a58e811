using Zorvik.Common;

namespace Zorvik.TrackCommon;

/// <summary>Computes the light of a track on the device that shows it, once the track is built.</summary>
public sealed class RuntimeLightmapping : Singleton<RuntimeLightmapping>
{
    private static Listeners<Action> _createEvent;

    /// <summary>Raised when one wakes: a track may bring its own way to compute.</summary>
    public static event Action CreateEvent { add => _createEvent.Add(value); remove => _createEvent.Remove(value); }

    public static string LightmapPropertyName => Engine.Lightmaps.TextureName;
    public static PropertyId LightmapPropertyId { get; } = Engine.Lightmaps.TextureName;
    public static RuntimeLightmappingManager Manager => RuntimeLightmappingManager.Instance;

    public RuntimeLightmappingInstance? LightMapper { get; set; }
    public SceneObject? RootSceneObject { get => LightMapper!.RootSceneObject; set => LightMapper!.RootSceneObject = value; }
    public RuntimeLightmapSettings Settings => LightMapper!.Settings;
    public RenderTexture? DepthTexture => LightMapper!.DepthTexture;
    public IReadOnlyList<Lightmap> Lightmaps => LightMapper!.Lightmaps;
    public int LightmapSize => LightMapper!.LightmapSize;

    /// <summary>It is never stored.</summary>
    public static RuntimeLightmapping CreateDefaultInstance() =>
        new SceneObject(nameof(RuntimeLightmapping)) { Tag = DontSave.TagName }.AddComponent<RuntimeLightmapping>();

    public static RuntimeLightmapping ForceGetInstance() => TryGetInstance ?? CreateDefaultInstance();

    public void Compute(Light? light, int cullingMask) => LightMapper!.Compute(light, cullingMask);
    public void ComputeInEditor() => LightMapper!.ComputeInEditor();

    protected override void OnWake()
    {
        base.OnWake();
        _createEvent.Alive?.Invoke();
        LightMapper ??= new RuntimeLightmappingInstance(SceneObject);
        RuntimeLightmapTools.EnableRuntimeLightmaps(false);
    }

    /// <summary>Behind the building of the track.</summary>
    protected override void OnFirstFrame() => AsyncOperationManager.Instance.AddQueuedOperation(LightMapper!.ComputeRoutine(), "");

    protected override void OnDestroy()
    {
        base.OnDestroy();
        LightMapper?.Destroy();
    }
}

using Zorvik.Common;
using Zorvik.TrackNetwork;

namespace Zorvik.TrackCommon;

/// <summary>Computes the light of a track on the device that shows it, once the track is built.</summary>
public sealed class RuntimeLightmapping : Singleton<RuntimeLightmapping>
{
    private static Listeners<Action> _createEvent;

    /// <summary>An instance has woken: a track may bring its own way to compute.</summary>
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

    /// <summary>Makes an instance that is never stored.</summary>
    public static RuntimeLightmapping CreateDefaultInstance() =>
        new SceneObject(nameof(RuntimeLightmapping)) { Tag = DontSave.TagName }.AddComponent<RuntimeLightmapping>();

    public static RuntimeLightmapping ForceGetInstance() => TryGetInstance ?? CreateDefaultInstance();

    /// <summary>A track is about to be built. What streams is lit by what was computed before, if anything.</summary>
    public static void PrepareFor(SceneObject track, DeformContext context)
    {
        RuntimeLightmapping? lightmapping = TryGetInstance;
        if (!TrackTools.EditorMode && !context.Streaming)
        {
            // A second build is lit anew.
            if (lightmapping is not null) DestroyNow(lightmapping.SceneObject);
            lightmapping = CreateDefaultInstance();
        }
        lightmapping?.TakeOver(track);
    }

    /// <summary>Goes with the track's level.</summary>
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

    /// <summary>Computes the light behind the building of the track.</summary>
    protected override void OnFirstFrame() => AsyncOperationManager.Instance.AddQueuedOperation(LightMapper!.ComputeRoutine(), "");

    protected override void OnDestroy()
    {
        base.OnDestroy();
        LightMapper?.Destroy();
    }
}

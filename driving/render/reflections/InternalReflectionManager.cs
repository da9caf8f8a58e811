/*
 * Keeps the registered probes in two lists, one per way of drawing, and owns the hidden camera and
 * the sun's disc. SetUp and Start create these two, and Shutdown destroys them and drops the
 * reference to the reflection manager, so the object can't be set up again afterwards.
 * UpdateReflection checks a probe, raises the events and draws it. The rough copy and the handing
 * of textures to the child renderers are separate steps, which callers take after it. The basic
 * Update draws only the probes in the one-time queue.
 */
using Zorvik.Graphics;
using Zorvik.Graphics.Billboard;
using Zorvik.Rendering;

namespace Zorvik.Racing.Rendering;

/// <summary>Draws a level's reflection probes with one camera. Subclasses decide which probes are drawn and when.</summary>
public abstract partial class InternalReflectionManager(ReflectionManager reflectionManager)
{
    /// <summary>
    /// Holds the probes of any mode other than DualParaboloidMap, as ListFor decides.
    /// </summary>
    private protected readonly List<Reflection> _cubeMaps = [];
    private protected readonly List<Reflection> _dualParaboloids = [];
    private protected ReflectionManager? _reflectionManager = reflectionManager;
    /// <summary>
    /// Null before SetUp and after Shutdown. The drawing methods check for this and then do
    /// nothing.
    /// </summary>
    private protected Camera? _reflectionCamera;

    private BillboardRotation? _specularSunQuad;
    private MeshRenderer? _specularSunRenderer;
    private Action<Reflection>? _preEnvironmentMapUpdateEvent;
    private Action<Reflection>? _postEnvironmentMapUpdateEvent;

    /// <summary>Raised before a probe is drawn.</summary>
    public event Action<Reflection> PreEnvironmentMapUpdateEvent
    {
        // Removing the handler before adding it means that it runs once even if it subscribes
        // twice. It moves to the end: adding A to A, B gives B, A.
        add => _preEnvironmentMapUpdateEvent = _preEnvironmentMapUpdateEvent - value + value;
        remove => _preEnvironmentMapUpdateEvent -= value;
    }

    /// <summary>Raised after a probe was drawn.</summary>
    public event Action<Reflection> PostEnvironmentMapUpdateEvent
    {
        add => _postEnvironmentMapUpdateEvent = _postEnvironmentMapUpdateEvent - value + value;
        remove => _postEnvironmentMapUpdateEvent -= value;
    }

    public virtual void SetUp()
    {
        // An existing camera is reused, so a second call only sets its state, mask and parent
        // again.
        if (_reflectionCamera == null)
        {
            SceneObject holder = Hidden("ReflectionCamera");
            _reflectionCamera = holder.AddComponent<Camera>();
        }
        // The camera stays off between updates, or the engine would also draw with it by itself.
        DisableReflectionCamera();
        SetCameraCullingMask(ReflectionManager.ReflectionCameraCullingMask);
        _reflectionCamera.Transform.SetParent(_reflectionManager!.Transform, keepWorldPlace: true);
    }

    public virtual void Start()
    {
        // Creates a new disc on each call, so Start should run once per manager.
        BuildSpecularSun();
        if (!GraphicsQualityManager.HasQualityProfile)
            Logger.LogWarning(GetType().Name, "Cannot retrieve GraphicsQualityManager or its current profile.");
    }

    public virtual void Update() => UpdateOneTimeReflection();

    /// <summary>Removes the camera and all probes. The probes have to register with another manager.</summary>
    public virtual void Shutdown()
    {
        // This must come before the lists are cleared, because afterwards the probes can't be
        // reached from here.
        foreach (Reflection probe in _dualParaboloids)
            probe.ResetRegistration();
        foreach (Reflection probe in _cubeMaps)
            probe.ResetRegistration();
        // Remove the camera and the sun's disc, because the reflection manager creates new ones when it is enabled again.
        if (_reflectionCamera != null)
            EngineObject.Destroy(_reflectionCamera.SceneObject);
        if (_specularSunQuad != null)
            EngineObject.Destroy(_specularSunQuad.SceneObject);
        _specularSunQuad = null;
        _specularSunRenderer = null;
        _reflectionCamera = null;
        _reflectionManager = null;
        _cubeMaps.Clear();
        _dualParaboloids.Clear();
        // Drops the handlers so that this manager no longer keeps their owners in memory.
        _preEnvironmentMapUpdateEvent = null;
        _postEnvironmentMapUpdateEvent = null;
    }

    public virtual void PreUpdate() => EnableReflectionCamera();

    public virtual void PostUpdate() => DisableReflectionCamera();

    public abstract void RegisterReflection(Reflection reflection);

    public virtual void UnregisterReflection(Reflection reflection)
    {
        // Tries both lists instead of asking ListFor, so a probe is found even if its mode changed
        // after it registered. An unknown probe has no effect.
        if (!_dualParaboloids.Remove(reflection))
            _cubeMaps.Remove(reflection);
    }

    /// <summary>Draws the queued probes that are due. The others stay in the queue.</summary>
    public virtual void UpdateOneTimeReflection()
    {
        Queue<(Reflection Probe, int FrameDelay)> queue = ReflectionManager.OneTimeCubeMap;
        // The count is taken once at the start. Probes put back during the loop wait for the next
        // update, otherwise the loop would not end while one of them is waiting.
        for (int left = queue.Count; left > 0; left--)
        {
            (Reflection probe, int delay) = queue.Dequeue();
            if (probe == null)
                continue;
            // A delay of 2 is put back as 1, then as 0, and the probe is drawn in the third
            // update. An unregistered probe keeps counting below zero and is drawn in the first
            // update after it registers.
            if (delay < 1 && probe.IsRegistered)
                UpdateReflectionNow(probe, refreshTexture: true);
            else
                queue.Enqueue((probe, delay - 1));
        }
    }

    /// <summary>Draws a probe immediately, even if it is disabled or out of sight.</summary>
    public virtual void UpdateReflectionNow(Reflection reflection, bool refreshTexture)
    {
        // Disabled or hidden probes are drawn too, but one on an inactive object is not. The
        // result isn't checked, so the steps below then use what the textures already hold.
        UpdateReflection(reflection, ignoreDisable: true);
        RenderRoughReflection(reflection);
        if (refreshTexture)
            WriteTextures(reflection);
    }

    /// <summary>Draws a probe. Returns false if it is inactive, disabled or out of sight.</summary>
    /// <param name="ignoreDisable">Whether to draw the probe even if it is disabled or out of sight.</param>
    public virtual bool UpdateReflection(Reflection reflection, bool ignoreDisable)
    {
        if (_reflectionCamera == null)
            return false;
        if (!ignoreDisable && (!reflection.Enabled || !reflection.IsVisible))
            return false;
        if (!reflection.SceneObject.ActiveInHierarchy)
            return false;
        // True means here that the probe passed the checks, not that something was drawn.
        if (reflection.RenderTexture is null)
            return true;
        // The flag also covers the event handlers. It is cleared even if one of them throws, or
        // the normal view would count as a reflection.
        Zorvik.Graphics.GraphicsHelper.InsideReflectionRendering = true;
        try
        {
            _preEnvironmentMapUpdateEvent.Alive?.Invoke(reflection);
            RenderDynamicReflection(reflection);
            _postEnvironmentMapUpdateEvent.Alive?.Invoke(reflection);
        }
        finally
        {
            Zorvik.Graphics.GraphicsHelper.InsideReflectionRendering = false;
        }
        return true;
    }

    public virtual void EnableReflectionCamera() => Switch(isOn: true);

    public virtual void DisableReflectionCamera() => Switch(isOn: false);

    public void SetCameraCullingMask(int mask)
    {
        if (_reflectionCamera != null)
            _reflectionCamera.CullingMask = mask;
    }

    /// <summary>Clears a new probe to its background colour.</summary>
    public void InitializeReflection(Reflection reflection)
    {
        if (_reflectionCamera == null)
            return;
        int mask = _reflectionCamera.CullingMask;
        // With an empty mask the camera draws no objects, so only its clearing remains.
        // RenderDynamicReflection is called directly, so the events aren't raised.
        SetCameraCullingMask(0);
        RenderDynamicReflection(reflection);
        SetCameraCullingMask(mask);
    }

    private protected static void WriteTextures(Reflection reflection)
    {
        if (reflection.Mode == ReflectionShape.DualParaboloidMap)
        {
            reflection._SetTexturesToChildren(
                ReflectionManager.Uniforms.DualParaboloidFrontMapProperty,
                reflection.RenderTexture,
                ReflectionManager.Uniforms.DualParaboloidBackMapProperty,
                reflection.BackRenderTexture
            );
        }
        else
        {
            reflection._SetTextureToChildren(ReflectionManager.Uniforms.CubeMapProperty, reflection.RenderTexture);
        }
    }

    private protected static void WriteRoughTexture(Reflection reflection, RenderTexture? rough) =>
        reflection._SetTextureToChildren(ReflectionManager.Uniforms.RoughReflectionTexProperty, rough);

    private protected void RegisterWithOwnTextures(Reflection reflection)
    {
        // The textures must exist before InitializeReflection draws into them. The check below
        // keeps a probe that registers again from being drawn twice per update.
        reflection.CreateRenderTextures(-1);
        List<Reflection> probes = ListFor(reflection);
        if (!probes.Contains(reflection))
            probes.Add(reflection);
        InitializeReflection(reflection);
    }

    private protected List<Reflection> ListFor(Reflection reflection) =>
        reflection.Mode == ReflectionShape.DualParaboloidMap ? _dualParaboloids : _cubeMaps;

    private static SceneObject Hidden(string name) => new(name) { HideFlags = HideFlags.DontSave, Tag = DontSave.TagName };

    private void Switch(bool isOn)
    {
        if (_reflectionCamera == null)
            return;
        _reflectionCamera.SceneObject.SetActive(isOn);
        _reflectionCamera.Enabled = isOn;
    }

    private void BuildSpecularSun()
    {
        SceneObject sun = Hidden("Dynamic Env Map Specular Sun");
        _specularSunRenderer = sun.AddComponent<MeshRenderer>();
        sun.AddComponent<MeshFilter>().SharedMesh = Zorvik.Graphics.GraphicsHelper.BuildQuadMesh(5, horizontal: false, createUv2: false);
        _specularSunQuad = sun.AddComponent<BillboardRotation>();
        // The disc has to face the probe being drawn, so SetSpecularSunPosition turns it on
        // demand.
        _specularSunQuad.UpdateAtEachFrame = false;
        sun.Layer = Layers.Find(ReflectionManager.OnlyReflectionLayer);
        sun.Transform.SetParent(_reflectionManager!.Transform);
        sun.SetActive(false);
    }
}

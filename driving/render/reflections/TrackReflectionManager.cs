/*
 * Ties the drawing of reflections to the life of the track and reports materials to listeners.
 * OnEnable lets the base class create the internal manager, then either processes a track that is
 * already deformed or subscribes to the deform events. OnLateFrame holds drawing back until
 * _trackDeformed is set. The internal manager's events call OnPreReflection, which settles the
 * block count, and OnPostReflection, which hands out the materials of each part.
 */
using Zorvik.Rendering;
using Zorvik.TrackCommon;

namespace Zorvik.Racing.Rendering;

/// <summary>Draws the reflections of a track. Waits until the track has been built.</summary>
public sealed partial class TrackReflectionManager : ReflectionManager
{
    private const int NotRequested = -1;

    [Authored]
    internal bool _hideOpponentsInReflection = true;

    private int _visibilityBlockCount = NotRequested;
    private bool _trackDeformed;
    private Action<Material?[]>? _onPostInstallBlock;
    private Action<Reflection, Material?[]>? _onPostReflectionUpdateByBlock;
    private Action? _onPreDisable;

    /// <summary>Raised with the materials of a new part of the track.</summary>
    public event Action<Material?[]> OnPostInstallBlockEvent
    {
        // Removing first keeps a handler that is added twice from being called twice.
        add => _onPostInstallBlock = _onPostInstallBlock - value + value;
        remove => _onPostInstallBlock -= value;
    }

    /// <summary>Raised once for each part of the track after a reflection was drawn. Passes the reflection and the materials of the part.</summary>
    public event Action<Reflection, Material?[]> OnPostReflectionUpdateByBlock
    {
        add => _onPostReflectionUpdateByBlock = _onPostReflectionUpdateByBlock - value + value;
        remove => _onPostReflectionUpdateByBlock -= value;
    }

    public event Action OnPreDisable
    {
        add => _onPreDisable = _onPreDisable - value + value;
        remove => _onPreDisable -= value;
    }

    public bool HideOpponentsInReflection
    {
        get => _hideOpponentsInReflection;
        set => _hideOpponentsInReflection = value;
    }

    /// <summary>
    /// Without a profile the pattern doesn't match, so the authored setting decides alone.
    /// </summary>
    public bool GetOpponentsHiddenInReflection() =>
        _hideOpponentsInReflection || GraphicsQualityProfile.CurrentProfile is { OpponentsInReflection: false };

    protected override void OnEnable()
    {
        base.OnEnable();
        // The base class creates no internal manager when the graphics paradigm doesn't match.
        // Reading InternalManager further down would create one after all.
        if (!HasInternalManager)
            return;
        // A track that is already deformed won't raise these events for that deform again, so both
        // handlers are called directly, in the order they depend on.
        if (CurrentTrack.HasInstance && CurrentTrack.Deformed)
        {
            OnTrackPreDeform();
            OnTrackPostDeform();
        }
        else
        {
            CurrentTrack.StaticPreDeformEvent += OnTrackPreDeform;
            CurrentTrack.StaticPostDeformEvent += OnTrackPostDeform;
        }
        InternalManager.PreEnvironmentMapUpdateEvent += OnPreReflection;
        InternalManager.PostEnvironmentMapUpdateEvent += OnPostReflection;
    }

    protected override void OnLateFrame()
    {
        if (_trackDeformed)
            base.OnLateFrame();
    }

    protected override void OnDisable()
    {
        // Listeners run first, while the material tables are still filled.
        _onPreDisable.Alive?.Invoke();
        CurrentTrack.StaticPreDeformEvent -= OnTrackPreDeform;
        CurrentTrack.StaticPostDeformEvent -= OnTrackPostDeform;
        CleanReferences();
        // This also removes this class's listeners from the internal manager's events.
        DropInternalManager();
    }

    protected override void OnDestroy()
    {
        CleanReferences();
        base.OnDestroy();
    }

    private void OnPreReflection(Reflection reflection)
    {
        // Once the count is 0 or more it is left alone. Before that, the choice waits until there
        // is a track.
        if (_visibilityBlockCount > NotRequested || !TrackGraphicsHelper.HasInstance)
            return;
        switch (GraphicsQualityProfile.CurrentProfile)
        {
            case null:
                Logger.LogWarning(GetType().Name, "Cannot retrieve the GraphicsQualityManager.");
                _visibilityBlockCount = 1;
                break;
            case { ReflectionManagerMode: GraphicsQualityProfile.ReflectionManagerUpdateMode.Static }:
                // With a static profile the camera is limited to the skybox mask, so the count of
                // blocks is 0.
                _visibilityBlockCount = 0;
                InternalManager.SetCameraCullingMask(Skydome.SkyboxCullingMask);
                break;
            case { } profile:
                _visibilityBlockCount = profile.ReflectionBlockCount;
                break;
        }
    }

    private void OnPostReflection(Reflection reflection)
    {
        if (!Utils.IsActionValid(ref _onPostReflectionUpdateByBlock))
            return;
        // With 20 parts, each drawn reflection leads to 20 calls. A handler must not add a part
        // meanwhile, as that would break the enumeration.
        foreach (Material?[] materials in _blocksMaterials.Values)
            _onPostReflectionUpdateByBlock(reflection, materials);
    }
}

/*
 * Works out how bright a car should look from the track's shadow probes and writes that to its
 * renderers. OnFirstFrame sets everything up: the parameter id, the point to read at, the
 * renderers, and the probes, at once or when the track has been deformed. From then on
 * UpdateShadowProbes averages the readings of GetShadow, and Show passes a changed result on
 * through property blocks. _track and _trackShadowProbes are set and cleared together, so a check
 * of one covers both.
 */
using Zorvik.Common;
using Zorvik.Graphics;
using Zorvik.Racing.Rendering;
using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Darkens a car by the shade that was measured where it drives. Each car has its own, though cars share their materials.</summary>
public sealed class ShadowProbesReceiver : IShadowProbesReceiver, IPausable
{
    private static readonly Vector4 _lit = Vector4.One;

    [Authored] internal string ShadowParamName = "_shadow";
    [Authored] internal float shadowReflection = 0.2f;
    [Authored] internal float shadowFactor = 0.8f;
    [Authored] internal float shadowOffset;
    [Authored] internal bool IsGhost;
    [Authored] internal bool _enabled;

    private readonly List<Renderer> _renderers = [];
    private readonly List<ProbeReceiver> _receivers = [];
    private readonly PropertyBlock _block = new();
    private PropertyId _shadowParamId;
    private bool _isGamePaused;
    private Track? _track;
    private TrackShadowProbes? _trackShadowProbes;
    /// <summary>
    /// Both start fully lit, so nothing is written to the renderers until a reading differs from
    /// that.
    /// </summary>
    private Vector4 _currentShadowParam = _lit, _shownShadowParam = _lit;

    /// <summary>A point at which the shade is read.</summary>
    public sealed class ProbeReceiver(Transform transform)
    {
        /// <summary>Where on the road it was last.</summary>
        public SplineLocation location;
        public readonly Transform transform = transform;
    }

    /// <summary>The light, how much of it mirrors get, and twice 1.</summary>
    public override Vector4 CurrentShadowParam => _currentShadowParam;
    public Color CurrentShadowColor => new(_currentShadowParam.X, _currentShadowParam.X, _currentShadowParam.X);

    /// <summary>Takes all renderers below an object whose materials know of the shade.</summary>
    public void SetTarget(SceneObject target)
    {
        _renderers.Clear();
        foreach (Renderer renderer in target.GetComponentsInChildren<Renderer>(includeInactive: true))
            if (Array.Exists(renderer.SharedMaterials, material => material != null && material!.HasProperty(_shadowParamId))) _renderers.Add(renderer);
        // Renderers taken just now haven't been given the present shade, and UpdateShadowProbes
        // would write it only at the next change.
        if (_currentShadowParam != _lit) Show();
    }

    /// <summary>The car was put together anew.</summary>
    public void UpdateGraphics() => SetTarget(SceneObject);

    /// <summary>What was measured on another road tells nothing.</summary>
    public void UpdateTrackShadowProbes(Track track)
    {
        var probes = track.SceneObject!.GetComponent<TrackShadowProbes>();
        // GetShadow uses the arc's number as an index into this list, so the counts must agree.
        // Probes that couldn't be unpacked leave the list empty.
        bool fits = probes != null && probes!.ShadowProbes.Count == track.RoadGraph.Arcs.Count;
        (_track, _trackShadowProbes) = fits ? (track, probes) : (null, null);
    }

    public void UpdateShadowProbes()
    {
        if (_isGamePaused || _trackShadowProbes == null) return;
        float sum = 0f;
        int count = 0;
        for (int i = 0; i < _receivers.Count; i++)
        {
            if (!GetShadow(i, out float shadow)) continue;
            // With the default factor of 0.8 and no offset, a reading of 1 gives 0.8 and a reading
            // of 0 gives 0.
            sum += Maths.Clamp01((shadow + shadowOffset) * shadowFactor);
            count++;
        }
        // Without any reading the car is fully lit, which also avoids a division by zero.
        float light = count > 0 ? sum / count : 1f;
        // Mirrors lose just a part of the light: at 0.8 with a reflection of 0.2 they get 1 - 0.2
        // + 0.16 = 0.96.
        _currentShadowParam = new Vector4(light, 1f - shadowReflection + light * shadowReflection, 1f, 1f);
        if (_currentShadowParam != _shownShadowParam) Show();
    }

    /// <summary>
    /// Needs the track and its probes to be set, which UpdateShadowProbes checks first. The
    /// location found last is handed to the search and replaced by the new one.
    /// </summary>
    public bool GetShadow(int index, out float shadow)
    {
        ProbeReceiver receiver = _receivers[index];
        Vector3 position = receiver.transform.Position;
        receiver.location = NearestSpline.GetNearest(_track!.RoadGraph, position, receiver.location);
        return _trackShadowProbes!.ShadowProbes[receiver.location.ArcIndex].GetIntensity(position, out shadow);
    }

    public void OnGamePaused() => _isGamePaused = true;
    public void OnGameResumed() => _isGamePaused = false;

    protected override void OnEnable()
    {
        base.OnEnable();
        if (!MatchParadigm()) DisableGraphicsComponent(this);
    }

    protected override void OnFirstFrame()
    {
        if (GraphicsQualityManager.QualityProfile is { } quality) _enabled = quality.UseShadowProbes;
        if (!_enabled || Track.Current is not { } track) return;
        // Must come before SetTarget, which picks renderers by this id.
        _shadowParamId = ShadowParamName;
        // Ghosts are updated from here and other cars in OnFrame, so no car is updated by both.
        if (IsGhost) TimeSlicedUpdater.Instance.Updatables.Add(UpdateShadowProbes);
        _receivers.Add(new ProbeReceiver(Transform));
        SetTarget(SceneObject);
        this.RegisterToActor(UpdateGraphics);
        if (track.Deformer.Deformed) UpdateTrackShadowProbes(track);
        else TrackDeformer.StaticPostDeformEvent += PostDeformTrack;
        PauseManager.Instance.RegisterPausable(this);
    }

    protected override void OnFrame()
    {
        if (_enabled && !IsGhost) UpdateShadowProbes();
    }

    protected override void OnDestroy()
    {
        PauseManager.Instance.UnregisterPausable(this);
        TrackDeformer.StaticPostDeformEvent -= PostDeformTrack;
        this.UnregisterToActor(UpdateGraphics);
        if (IsGhost) TimeSlicedUpdater.TryGetInstance?.Updatables.Remove(UpdateShadowProbes);
        _renderers.Clear();
        _receivers.Clear();
        (_track, _trackShadowProbes) = (null, null);
    }

    private void PostDeformTrack(Track track, DeformContext context)
    {
        // The event is static and one call is enough, so the handler takes itself off.
        TrackDeformer.StaticPostDeformEvent -= PostDeformTrack;
        UpdateTrackShadowProbes(track);
    }

    private void Show()
    {
        _shownShadowParam = _currentShadowParam;
        var color = new Color(_currentShadowParam.X, _currentShadowParam.Y, _currentShadowParam.Z, _currentShadowParam.W);
        foreach (Renderer renderer in _renderers)
        {
            if (renderer == null) continue;
            // The renderer's block is read first so that its other values outlast the write. One
            // block serves all renderers in turn.
            renderer.GetPropertyBlock(_block);
            _block.SetColor(_shadowParamId, color);
            renderer.SetPropertyBlock(_block);
        }
    }
}

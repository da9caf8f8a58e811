/*
 * Turns the light of the shadow probes at a car's position into a shader parameter on its
 * renderers. OnFirstFrame picks the current or the older kind of track, adds a receiver, selects
 * the renderers and connects the probes, if necessary only after the track has been deformed.
 * UpdateShadowProbes then runs every frame, or through TimeSlicedUpdater for ghosts. It averages
 * the light of the receivers and calls Show if the result has changed. Receivers must exist before
 * UpdateTrackShadowProbes is called, because it gives a lookup only to those already in the list.
 */
using Zorvik.Common;
using Zorvik.Graphics;
using Zorvik.Racing.Rendering;
using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Darkens a car by the shadow data at its position. Each car has its own value, even if cars share materials.</summary>
public sealed class ShadowProbesReceiver : IShadowProbesReceiver, IPausable
{
    private static readonly Vector4 _fullyLit = Vector4.One;

    [Authored]
    internal string ShadowParamName = "_shadow";

    [Authored]
    internal float shadowReflection = 0.2f;

    /// <summary>
    /// Applied after shadowOffset is added, so it scales the offset too. With the default values, a
    /// probe's light of 1 gives 0.8.
    /// </summary>
    [Authored]
    internal float shadowFactor = 0.8f;

    [Authored]
    internal float shadowOffset;

    /// <summary>
    /// Must not change between OnFirstFrame and OnDestroy, because it decides both whether the
    /// update is added to TimeSlicedUpdater and whether it is removed.
    /// </summary>
    [Authored]
    internal bool IsGhost;

    /// <summary>
    /// The authored value counts only if there is no quality profile, as OnFirstFrame otherwise
    /// replaces it.
    /// </summary>
    [Authored]
    internal bool _enabled;

    private readonly List<Renderer> _renderers = [];
    private readonly List<ProbeReceiver> _receivers = [];
    private readonly PropertyBlock _block = new();
    private PropertyId _shadowParamId;
    /// <summary>
    /// Stays null for an older track, which turns off the check for a destroyed road in
    /// UpdateShadowProbes.
    /// </summary>
    private Track? _track;
    private bool _isGamePaused;
    private bool _hasProbes;
    private Vector4 _currentShadowParam = _fullyLit;
    /// <summary>
    /// The value last written to the renderers. Comparing it with the current value avoids writing
    /// property blocks when nothing has changed.
    /// </summary>
    private Vector4 _shownShadowParam = _fullyLit;

    /// <summary>A position at which the shadow data is read.</summary>
    public sealed class ProbeReceiver(Transform transform)
    {
        public readonly Transform transform = transform;

        /// <summary>Returns the probes around a position. Caches the last position on the road.</summary>
        public Func<Vector3, ShadowProbes>? findProbes;
    }

    /// <summary>X is the light and y the strength of reflections. Z and w are 1.</summary>
    public override Vector4 CurrentShadowParam => _currentShadowParam;
    public Color CurrentShadowColor => new(_currentShadowParam.X, _currentShadowParam.X, _currentShadowParam.X);

    /// <summary>Selects the renderers that can be darkened, in an object and its children.</summary>
    public void SetTarget(SceneObject target)
    {
        _renderers.Clear();
        foreach (Renderer renderer in target.GetComponentsInChildren<Renderer>(includeInactive: true))
            if (Array.Exists(renderer.SharedMaterials, material => material != null && material.HasProperty(_shadowParamId)))
                _renderers.Add(renderer);
        // Newly selected renderers haven't received the current value yet, and UpdateShadowProbes
        // wouldn't write it while it stays the same.
        if (_currentShadowParam != _fullyLit)
            Show();
    }

    /// <summary>Selects the renderers again after the car was rebuilt.</summary>
    public void UpdateGraphics() => SetTarget(SceneObject);

    /// <summary>Uses the shadow probes of a track. If their number doesn't match the arcs of the road, they are outdated and ignored.</summary>
    public void UpdateTrackShadowProbes(Track track)
    {
        List<ShadowProbes>? probes = track.SceneObject!.GetComponent<TrackShadowProbes>()?.ShadowProbes;
        // The lookup below uses the arc's index for the list of probes, so both must have the same
        // number of entries.
        _hasProbes = probes is not null && probes.Count == track.RoadGraph.Arcs.Count;
        _track = track;
        foreach (ProbeReceiver receiver in _receivers)
        {
            // Declared inside the loop so that each receiver's lambda captures its own location.
            // With a shared one, each search would start from another receiver's place.
            SplineLocation location = default;
            receiver.findProbes = position =>
            {
                location = NearestSpline.GetNearest(track.RoadGraph, position, location);
                return probes![location.ArcIndex];
            };
        }
    }

    /// <summary>Uses the probes of an older track.</summary>
    public void UpdateTrackShadowProbes(OlderTrack.Track track)
    {
        List<ShadowProbes>? probes = track.GetComponent<OlderTrack.TrackShadowProbes>()?.ShadowProbes;
        // Two empty lists would also match in number, so at least one entry is required.
        _hasProbes = probes is { Count: > 0 } && probes.Count == track.Blocks.Count;
        _track = null;
        foreach (ProbeReceiver receiver in _receivers)
        {
            var nearest = new OlderTrack.NearestBlock(track);
            receiver.findProbes = position => probes![nearest.Get(position)];
        }
    }

    public void UpdateShadowProbes()
    {
        // When the player leaves a race, the road may be destroyed before the car.
        if (_isGamePaused || !_hasProbes || _track is { RoadGraph.Arcs.Count: 0 })
            return;
        float sum = 0f;
        int count = 0;
        for (int i = 0; i < _receivers.Count; i++)
        {
            // A receiver without probe data is left out of both sum and count, so it doesn't
            // darken the average.
            if (!GetShadow(i, out float shadow))
                continue;
            sum += Maths.Clamp01((shadow + shadowOffset) * shadowFactor);
            count++;
        }
        // Without any usable receiver the car is fully lit, which also avoids dividing 0 by 0.
        float light = count > 0 ? sum / count : 1f;
        // Reflections fade less than light. With a shadowReflection of 0.2, a light of 0.5 gives 1
        // - 0.2 + 0.1 = 0.9, and no light at all still gives 0.8.
        _currentShadowParam = new Vector4(light, 1f - shadowReflection + light * shadowReflection, 1f, 1f);
        if (_currentShadowParam != _shownShadowParam)
            Show();
    }

    /// <summary>
    /// Needs a receiver whose findProbes has been set. Despite the name, a higher value means more
    /// light, and it is 1 if the method returns false.
    /// </summary>
    public bool GetShadow(int index, out float shadow)
    {
        Vector3 position = _receivers[index].transform.Position;
        return _receivers[index].findProbes!(position).GetIntensity(position, out shadow);
    }

    public void OnGamePaused() => _isGamePaused = true;

    public void OnGameResumed() => _isGamePaused = false;

    protected override void OnEnable()
    {
        base.OnEnable();
        if (!MatchParadigm())
            DisableGraphicsComponent(this);
    }

    protected override void OnFirstFrame()
    {
        if (GraphicsQualityManager.QualityProfile is { } quality)
            _enabled = quality.UseShadowProbes;
        Track? track = Track.Current;
        OlderTrack.Track? older = track is null ? OlderTrack.Track.Current : null;
        if (!_enabled || (track is null && older is null))
            return;
        // Must be set before SetTarget, which uses it to find the materials that have this
        // property.
        _shadowParamId = ShadowParamName;
        // Calls that come before the probes are connected return early, because _hasProbes is
        // still false.
        if (IsGhost)
            TimeSlicedUpdater.Instance.Updatables.Add(UpdateShadowProbes);
        _receivers.Add(new ProbeReceiver(Transform));
        SetTarget(SceneObject);
        this.RegisterToActor(UpdateGraphics);
        if (older is not null)
            UpdateTrackShadowProbes(older);
        else if (track!.Deformer.Deformed)
            UpdateTrackShadowProbes(track);
        else
            TrackDeformer.StaticPostDeformEvent += PostDeformTrack;
        PauseManager.Instance.RegisterPausable(this);
    }

    protected override void OnFrame()
    {
        if (_enabled && !IsGhost)
            UpdateShadowProbes();
    }

    protected override void OnDestroy()
    {
        PauseManager.Instance.UnregisterPausable(this);
        // The event is static and would keep a reference to this component. Removing a handler
        // that was never added, or is already gone, has no effect.
        TrackDeformer.StaticPostDeformEvent -= PostDeformTrack;
        this.UnregisterToActor(UpdateGraphics);
        if (IsGhost)
            TimeSlicedUpdater.TryGetInstance?.Updatables.Remove(UpdateShadowProbes);
        _renderers.Clear();
        _receivers.Clear();
        _hasProbes = false;
    }

    /// <summary>
    /// Unsubscribes first, so it responds to a single deformation only.
    /// </summary>
    private void PostDeformTrack(Track track, DeformContext context)
    {
        TrackDeformer.StaticPostDeformEvent -= PostDeformTrack;
        UpdateTrackShadowProbes(track);
    }

    private void Show()
    {
        _shownShadowParam = _currentShadowParam;
        var color = new Color(_currentShadowParam.X, _currentShadowParam.Y, _currentShadowParam.Z, _currentShadowParam.W);
        foreach (Renderer renderer in _renderers)
        {
            if (renderer == null)
                continue;
            // Loads the renderer's existing block first, so that other properties set on it are
            // kept when the block is written back.
            renderer.GetPropertyBlock(_block);
            _block.SetColor(_shadowParamId, color);
            renderer.SetPropertyBlock(_block);
        }
    }
}

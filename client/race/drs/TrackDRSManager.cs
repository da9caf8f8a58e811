/*
 * Passes on to listeners that a car has crossed a DRS marker, and works out which zones still lie
 * ahead of a player. OnFirstFrame subscribes to the detection markers and to both markers of their
 * complete zones; OnDestroy undoes this. FindClosestDrsDetector first renews _nearestBlockTrack,
 * which turns positions into spline times, then picks a detection marker and counts its zones.
 * Spline times start again from 0 after a full lap of 1, so the comparisons have to allow for
 * markers beyond that point.
 */
using Vehicle;
using Zorvik.TrackCommon;

namespace Zorvik.Kivo.Race;

/// <summary>Manages a track's DRS zones: raises events when the player passes their markers, and finds the zones ahead.</summary>
public sealed class TrackDRSManager : Singleton<TrackDRSManager>
{
    public const float MAX_SPLINE_TIME_VALUE = 1f;

    private const string LogTag = $"[{nameof(TrackDRSManager)}]";
    /// <summary>
    /// A marker more than this far ahead in driving direction counts as behind.
    /// </summary>
    private const float HalfLap = MAX_SPLINE_TIME_VALUE * 0.5f;

    [Authored]
    internal KivoPlayerDRSSettings? _drsSettings;

    [Authored]
    internal List<TrackDRSDetectionMarker> _detectionMarkers = [];

    /// <summary>
    /// Renewed by each call of FindClosestDrsDetector. Until the first call it is null, and
    /// IsMarkerBehind takes 0 as the marker's spline time.
    /// </summary>
    private INearestBlock? _nearestBlockTrack;
    private Listeners<Action<TrackDRSDetectionMarker, Actor>> _drsDetectionMarkerPassedEvent;
    private Listeners<Action<TrackDRSZoneMarker, Actor>> _drsActivationMarkerPassedEvent;
    private Listeners<Action<TrackDRSZoneMarker, Actor>> _drsDeactivationMarkerPassedEvent;

    public event Action<TrackDRSDetectionMarker, Actor> DRSDetectionMarkerPassedEvent
    {
        add => _drsDetectionMarkerPassedEvent.Add(value);
        remove => _drsDetectionMarkerPassedEvent.Remove(value);
    }

    public event Action<TrackDRSZoneMarker, Actor> DRSActivationMarkerPassedEvent
    {
        add => _drsActivationMarkerPassedEvent.Add(value);
        remove => _drsActivationMarkerPassedEvent.Remove(value);
    }

    public event Action<TrackDRSZoneMarker, Actor> DRSDeactivationMarkerPassedEvent
    {
        add => _drsDeactivationMarkerPassedEvent.Add(value);
        remove => _drsDeactivationMarkerPassedEvent.Remove(value);
    }

    /// <summary>
    /// A track without settings of its own uses the shared instance.
    /// </summary>
    public KivoPlayerDRSSettings DRSSettings => _drsSettings.Alive ?? KivoPlayerDRSSettings.Instance;

    /// <summary>Finds the marker whose zones the player is approaching or driving through.</summary>
    /// <param name="splineTimePlayer">From 0 to 1.</param>
    /// <param name="nextZone">Unchanged if there is no zone ahead.</param>
    public bool FindClosestDrsDetector(
        float splineTimePlayer,
        out TrackDRSDetectionMarker? closestDrsDetectionMarker,
        out int nbZoneLeft,
        ref TrackDRSZone? nextZone
    )
    {
        closestDrsDetectionMarker = null;
        nbZoneLeft = 0;
        _nearestBlockTrack = CurrentTrack.NewNearestBlock();
        if (_nearestBlockTrack is null)
            return false;
        float nearest = float.MaxValue;
        bool isNearestBehind = false;
        foreach (TrackDRSDetectionMarker marker in _detectionMarkers)
        {
            if (marker == null)
            {
                Logger.LogWarning(LogTag, "Marker shouldn't be null");
                continue;
            }
            bool isBehind = IsMarkerBehind(splineTimePlayer, marker.Transform.Position, out float distance);
            // A marker behind the player replaces a chosen one ahead, whatever the distances,
            // since its zones are the ones the player may be using. In the other cases the smaller
            // distance wins, and on a tie the earlier marker stays.
            if ((!isBehind || isNearestBehind) && distance >= nearest)
                continue;
            closestDrsDetectionMarker = marker;
            nearest = distance;
            isNearestBehind = isBehind;
        }
        if (closestDrsDetectionMarker is null)
            return false;
        nbZoneLeft = CountDrsZoneAheadPlayer(closestDrsDetectionMarker, splineTimePlayer, ref nextZone);
        // The marker is set even if this returns false, which happens when the player has passed
        // the end of all its complete zones.
        return nbZoneLeft != 0;
    }

    /// <summary>Returns whether a marker lies behind the player. Call <see cref="FindClosestDrsDetector"/> first.</summary>
    public bool IsMarkerBehind(float splineTimePlayer, Vector3 markerPosition, out float currentMarkerDistance) =>
        IsMarkerBehindSplineTime(out currentMarkerDistance, splineTimePlayer, _nearestBlockTrack?.GetNormalizedTime(markerPosition) ?? 0f);

    internal static bool IsMarkerBehindSplineTime(out float markerDistance, float playerSplineTime, float markerSplineTime)
    {
        float way = markerSplineTime - playerSplineTime;
        // Adding a lap turns a negative difference into the way ahead. A player at 0.9 and a
        // marker at 0.1 give -0.8, then 0.2: ahead. A player at 0.5 and a marker at 0.3 give -0.2,
        // then 0.8: behind. Exactly half a lap still counts as ahead.
        bool isBehind = (way < 0f ? way + MAX_SPLINE_TIME_VALUE : way) > HalfLap;
        markerDistance = isBehind ? MathF.Abs(way) : MAX_SPLINE_TIME_VALUE - MathF.Abs(way);
        return isBehind;
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        // The race goes on without markers; FindClosestDrsDetector then returns false.
        if (_detectionMarkers.Count == 0)
            Logger.LogWarning(LogTag, "No detection markers on this track");
        foreach (TrackDRSDetectionMarker marker in _detectionMarkers)
            Register(marker);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _nearestBlockTrack = null;
        foreach (TrackDRSDetectionMarker marker in _detectionMarkers)
        {
            if (marker == null)
                continue;
            marker.MarkerPassedEvent -= OnDetectionPassed;
            foreach (TrackDRSZone zone in marker.LinkedTrackDRSZones ?? [])
            {
                // Register skipped the same zones, so there is nothing to remove, and one of their
                // markers may be null.
                if (!zone.IsComplete)
                    continue;
                zone.activationMarker!.MarkerPassedEvent -= OnActivationPassed;
                zone.deactivationMarker!.MarkerPassedEvent -= OnDeactivationPassed;
            }
        }
    }

    private void Register(TrackDRSDetectionMarker marker)
    {
        if (marker == null)
        {
            Logger.LogWarning(LogTag, "Marker shouldn't be null");
            return;
        }
        marker.MarkerPassedEvent += OnDetectionPassed;
        if (marker.LinkedTrackDRSZones is null)
            Logger.LogWarning(LogTag, $"{marker.Name} have no track DRS zone linked");
        // A marker without zones is still registered above, so passing it raises the detection
        // event.
        foreach (TrackDRSZone zone in marker.LinkedTrackDRSZones ?? [])
        {
            if (!zone.IsComplete)
            {
                Logger.LogWarning(LogTag, $"one of {marker.Name}'s zone have no activation/deactivation marker");
                continue;
            }
            zone.activationMarker!.MarkerPassedEvent += OnActivationPassed;
            zone.deactivationMarker!.MarkerPassedEvent += OnDeactivationPassed;
        }
    }

    /// <summary>Counts the marker's zones that end ahead of the player. Sets <paramref name="nextZone"/> to the zone that ends first.</summary>
    private int CountDrsZoneAheadPlayer(TrackDRSDetectionMarker marker, float splineTimePlayer, ref TrackDRSZone? nextZone)
    {
        if (marker.LinkedTrackDRSZones is not { } zones)
            return 0;
        float from = _nearestBlockTrack!.GetNormalizedTime(marker.Transform.Position);
        // Places the player on a scale that starts at the detection marker. With the marker at
        // 0.9, a player at 0.95 stays there, while a player at 0.1 has begun the next lap and
        // becomes 1.1.
        float player = from < splineTimePlayer ? splineTimePlayer : splineTimePlayer + MAX_SPLINE_TIME_VALUE;
        float nearest = float.MaxValue;
        int count = 0;
        foreach (TrackDRSZone zone in zones)
        {
            if (!zone.IsComplete)
                continue;
            float end = _nearestBlockTrack.GetNormalizedTime(zone.deactivationMarker!.Transform.Position);
            // The zone's end moves to the same scale. With the detection marker at 0.9, an end at
            // 0.2 becomes 1.2: a player at 1.1 still has the zone ahead, a player at 1.3 doesn't.
            if (end <= from)
                end += MAX_SPLINE_TIME_VALUE;
            // Only the end is compared, so a zone the player is driving through still counts.
            if (player > end)
                continue;
            count++;
            if (end < nearest)
            {
                nearest = end;
                nextZone = zone;
            }
        }
        return count;
    }

    /// <summary>
    /// The cast holds because Register attaches this handler to detection markers only. The two
    /// handlers below likewise rely on being attached only to zone markers. Time correction and
    /// sign aren't passed on.
    /// </summary>
    private void OnDetectionPassed(IRaceMarker marker, Actor actor, float timeCorrection, float sign) =>
        _drsDetectionMarkerPassedEvent.Alive?.Invoke((TrackDRSDetectionMarker)marker, actor);

    private void OnActivationPassed(IRaceMarker marker, Actor actor, float timeCorrection, float sign) =>
        _drsActivationMarkerPassedEvent.Alive?.Invoke((TrackDRSZoneMarker)marker, actor);

    private void OnDeactivationPassed(IRaceMarker marker, Actor actor, float timeCorrection, float sign) =>
        _drsDeactivationMarkerPassedEvent.Alive?.Invoke((TrackDRSZoneMarker)marker, actor);
}

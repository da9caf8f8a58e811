using Vehicle;
using Zorvik.Kivo.Tools;
using Zorvik.TrackCommon;

namespace Zorvik.Kivo.Race;

// A player who passes a detection marker close behind another car may use DRS in all zones of that marker.
public partial class KivoRacerProgression
{
    /// <param name="Time">On the car's own clock.</param>
    /// <param name="IsOpen">Whether the car is in the zone.</param>
    private readonly record struct DRSSnapshot(float Time, TrackDRSDetectionMarker? Marker, TrackDRSZone? Zone, int ZonesLeft, bool IsOpen);

    private readonly List<DRSSnapshot> _drsSnapshots = [];

    /// <summary>Restores the DRS state of the moment to which the race was rewound.</summary>
    internal void RestoreDRSAt(float time)
    {
        int last = _drsSnapshots.FindLastIndex(moment => moment.Time <= time);
        if (last < 0 || Racer.Actor is not { } actor)
            return;
        // In an open zone, the player may already have used DRS after this moment.
        if (last == _drsSnapshots.Count - 1 && !_drsSnapshots[last].IsOpen)
            return;
        _drsSnapshots.RemoveRange(last + 1, _drsSnapshots.Count - last - 1);
        DRSSnapshot restored = _drsSnapshots[last];
        _lastDrsDetectMarker = restored.Marker;
        _nextDrsZone = restored.Zone;
        _drsZonesLeft = restored.ZonesLeft;
        _disableDRSEvent.Alive?.Invoke(actor);
        if (restored.IsOpen)
            RequestRaiseEnableDrsEvent();
        else if (_lastDrsDetectMarker is { } marker && _drsZonesLeft > 0)
        {
            _prepareDRSEvent.Alive?.Invoke(actor);
            _prepareDRSMarkerEvent.Alive?.Invoke(marker);
        }
    }

    private void OnRewind(bool started, int rewindsLeft, bool rewindConsumed)
    {
        if (!started && rewindConsumed && Racer.Actor is { HasDynamics: true } car)
            RestoreDRSAt(car.Dynamics.Time);
    }

    private void RecordDRS(bool isOpen) =>
        _drsSnapshots.Add(
            new DRSSnapshot(
                Racer.Actor is { HasDynamics: true } car ? car.Dynamics.Time : 0f,
                _lastDrsDetectMarker,
                _nextDrsZone,
                _drsZonesLeft,
                isOpen
            )
        );

    private void SubscribeToTrack()
    {
        if (!_allowedDRS || TrackDRSManager.TryGetInstance is not { } track)
            return;
        track.DRSDetectionMarkerPassedEvent += OnDRSDetectionCrossed;
        track.DRSActivationMarkerPassedEvent += OnDRSZoneCrossed;
        track.DRSDeactivationMarkerPassedEvent += OnDRSZoneCrossed;
    }

    private void UnsubscribeFromTrack()
    {
        if (TrackDRSManager.TryGetInstance is not { } track)
            return;
        track.DRSDetectionMarkerPassedEvent -= OnDRSDetectionCrossed;
        track.DRSActivationMarkerPassedEvent -= OnDRSZoneCrossed;
        track.DRSDeactivationMarkerPassedEvent -= OnDRSZoneCrossed;
    }

    /// <summary>Prepares DRS if the player's grid position is already past a detection marker.</summary>
    private void ArmAtStart()
    {
        _lastDrsDetectMarker = null;
        _drsZonesLeft = NotMeasured;
        _drsSnapshots.Clear();
        bool isInZone = TryArmAtStart();
        // Applies from the very beginning.
        _drsSnapshots.Add(new DRSSnapshot(float.MinValue, _lastDrsDetectMarker, _nextDrsZone, _drsZonesLeft, isInZone));
    }

    private bool TryArmAtStart()
    {
        if (!IsMainRacer || !IsDRSAvailableForCurrentLap())
            return false;
        if (_playerStartGridPosition == NotMeasured && _raceMode!.Ranking is { } ranking)
        {
            ranking.UpdateRanking();
            _playerStartGridPosition = ranking.PlayerRank;
        }
        bool isFirst = _playerStartGridPosition <= 1;
        if (!_allowedDRS || (isFirst && !_isDRSAlwaysOn))
            return false;
        if (TrackDRSManager.TryGetInstance is not { } track || Racer.Actor is not { } car)
            return false;
        if (_playerSplineTime < 0f)
            _playerSplineTime = CurrentTrack.NewNearestBlock()?.GetNormalizedTime(car.Transform.Position) ?? 0f;
        if (!track.FindClosestDrsDetector(_playerSplineTime, out _lastDrsDetectMarker, out _drsZonesLeft, ref _nextDrsZone))
            return false;
        if (
            _nextDrsZone is not { activationMarker: { } begin }
            || !track.IsMarkerBehind(_playerSplineTime, begin.Transform.Position, out _)
        )
            return false;
        TriggerDRS();
        return true;
    }

    private void OnDRSDetectionCrossed(TrackDRSDetectionMarker marker, Actor actor)
    {
        if (!ReferenceEquals(actor, Racer.Actor) || VehicleManager.Instance.IsRewinding)
            return;
        _lastDrsDetectMarker = null;
        bool isAllowed = IsMainRacer && (_isDRSAlwaysOn || IsCloseBehindCar(actor));
        if (isAllowed)
        {
            _lastDrsDetectMarker = marker;
            _nextDrsZone = null;
            _drsZonesLeft = marker.LinkedTrackDRSZones?.Length ?? 0;
        }
        RecordDRS(isOpen: false);
        if (!isAllowed)
            return;
        _prepareDRSEvent.Alive?.Invoke(actor);
        _prepareDRSMarkerEvent.Alive?.Invoke(marker);
    }

    private bool IsCloseBehindCar(Actor player)
    {
        if (CurrentLap < _minLapForDRS || _raceMode is not { RacersCount: > 0 } || TrackDRSManager.TryGetInstance is not { } track)
            return false;
        float seconds = FindGapAhead(player) / KivoConstants.METER_TO_SECONDS;
        return seconds > track.DRSSettings.MinimumGapInSecond && seconds < track.DRSSettings.MaximumGapInSecond;
    }

    /// <summary>Returns the distance to the next car ahead on the circuit, in metres. That car may be in a different lap.</summary>
    private float FindGapAhead(Actor player)
    {
        float place = GetLapDistance(player);
        float ahead = float.MaxValue;
        float last = float.MaxValue;
        foreach (Racer racer in _raceMode!.Racers)
        {
            if (racer.Actor is not { } other)
                continue;
            float distance = GetLapDistance(other);
            last = MathF.Min(last, distance);
            if (distance > place)
                ahead = MathF.Min(ahead, distance);
        }
        return ahead < float.MaxValue ? ahead - place : last + player.RaceLapLength - place;
    }

    private static float GetLapDistance(Actor actor) => Maths.Repeat(actor.RacingLineDistance, MathF.Max(1f, actor.RaceLapLength));

    private void OnDRSZoneCrossed(TrackDRSZoneMarker marker, Actor actor)
    {
        // A rewind passes markers in both directions. Only the state at its end counts.
        if (!ReferenceEquals(actor, Racer.Actor) || VehicleManager.Instance.IsRewinding)
            return;
        if (marker.Type == DRSZoneMarkerType.Activation)
            EnableDRSIfAvailable(marker);
        else if (marker.Type == DRSZoneMarkerType.Deactivation)
            DisableDRS(marker, actor);
    }

    private void EnableDRSIfAvailable(TrackDRSZoneMarker marker)
    {
        if (_drsZonesLeft <= 0 || _lastDrsDetectMarker?.LinkedTrackDRSZones is not { } zones)
            return;
        _nextDrsZone = null;
        foreach (TrackDRSZone zone in zones)
        {
            if (!ReferenceEquals(zone.activationMarker, marker))
                continue;
            _nextDrsZone = zone;
            RecordDRS(isOpen: true);
            TriggerDRS();
            return;
        }
    }

    /// <summary>Disables DRS, and ends the current zone if the marker belongs to it.</summary>
    private void DisableDRS(TrackDRSZoneMarker marker, Actor actor)
    {
        _disableDRSEvent.Alive?.Invoke(actor);
        if (_nextDrsZone is not { } zone || !ReferenceEquals(zone.deactivationMarker, marker))
            return;
        _nextDrsZone = null;
        _drsZonesLeft--;
        RecordDRS(isOpen: false);
        if (_lastDrsDetectMarker is not null && _drsZonesLeft > 0)
            _prepareDRSEvent.Alive?.Invoke(actor);
    }

    /// <summary>Enables DRS for the player, but not before the race or the qualifying lap has started.</summary>
    private void TriggerDRS()
    {
        if (CanActivateDrsNow())
        {
            RequestRaiseEnableDrsEvent();
            return;
        }
        if (!_raceMode!.IsRaceStarted)
            _raceMode.RaceStartedEvent += OnStartedWithDRS;
        if (IsQualifying && !_raceMode.HasCrossedStartingLine)
            StartLineCrossedEvent += OnLineCrossedWithDRS;
    }

    private void OnStartedWithDRS()
    {
        _raceMode!.RaceStartedEvent -= OnStartedWithDRS;
        RequestRaiseEnableDrsEvent();
    }

    private void OnLineCrossedWithDRS(Racer racer)
    {
        if (!ReferenceEquals(racer, Racer))
            return;
        StartLineCrossedEvent -= OnLineCrossedWithDRS;
        _raceMode!.HasCrossedStartingLine = true;
        RequestRaiseEnableDrsEvent();
    }

    private void RequestRaiseEnableDrsEvent()
    {
        // The car may have left the zone during a rolling start.
        if (_nextDrsZone is not null && CanActivateDrsNow() && Racer.Actor is { } actor)
            _enableDRSEvent.Alive?.Invoke(actor);
    }
}

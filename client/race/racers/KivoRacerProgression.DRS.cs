using Vehicle;
using Zorvik.Kivo.Tools;
using Zorvik.TrackCommon;

namespace Zorvik.Kivo.Race;

// Who was near enough behind another car at a detection marker may lower his drag in all zones that belong to it.
public partial class KivoRacerProgression
{
    private void ListenToTrack()
    {
        if (!_allowedDRS || TrackDRSManager.TryGetInstance is not { } track) return;
        track.DRSDetectionMarkerPassedEvent += OnDRSDetectionCrossed;
        track.DRSActivationMarkerPassedEvent += OnDRSZoneCrossed;
        track.DRSDeactivationMarkerPassedEvent += OnDRSZoneCrossed;
    }

    private void IgnoreTrack()
    {
        if (TrackDRSManager.TryGetInstance is not { } track) return;
        track.DRSDetectionMarkerPassedEvent -= OnDRSDetectionCrossed;
        track.DRSActivationMarkerPassedEvent -= OnDRSZoneCrossed;
        track.DRSDeactivationMarkerPassedEvent -= OnDRSZoneCrossed;
    }

    /// <summary>A car may stand on the grid between a detection marker and the end of its zones.</summary>
    private void ArmAtStart()
    {
        (_lastDrsDetectMarker, _drsZonesLeft) = (null, NotMeasured);
        if (!IsMainRacer || !IsDRSAvailableForCurrentLap()) return;
        if (_playerStartGridPosition == NotMeasured && _raceMode!.Ranking is { } ranking)
        {
            ranking.UpdateRanking();
            _playerStartGridPosition = ranking.PlayerRank;
        }
        bool isFirst = _playerStartGridPosition <= 1;
        if (!_isDRSAlwaysOn && isFirst || !_allowedDRS || TrackDRSManager.TryGetInstance is not { } track || Racer.Actor is not { } car) return;
        if (_playerSplineTime < 0f) _playerSplineTime = CurrentTrack.NewNearestBlock()?.GetNormalizedTime(car.Transform.Position) ?? 0f;
        if (!track.FindClosestDrsDetector(_playerSplineTime, out _lastDrsDetectMarker, out _drsZonesLeft, ref _nextDrsZone)) return;
        if (_nextDrsZone is { activationMarker: { } begin } && track.IsMarkerBehind(_playerSplineTime, begin.Transform.Position, out _)) TriggerDRS();
    }

    private void OnDRSDetectionCrossed(TrackDRSDetectionMarker marker, Actor actor)
    {
        if (!ReferenceEquals(actor, Racer.Actor)) return;
        _lastDrsDetectMarker = null;
        if (!IsMainRacer || !_isDRSAlwaysOn && !IsNearBehindAnother(actor)) return;
        (_lastDrsDetectMarker, _nextDrsZone, _drsZonesLeft) = (marker, null, marker.LinkedTrackDRSZones?.Length ?? 0);
        _prepareDRSEvent.Alive?.Invoke(actor);
        _prepareDRSMarkerEvent.Alive?.Invoke(marker);
    }

    private bool IsNearBehindAnother(Actor player)
    {
        if (CurrentLap < _minLapForDRS || _raceMode is not { RacersCount: > 0 } || TrackDRSManager.TryGetInstance is not { } track) return false;
        float seconds = FindGapAhead(player) / KivoConstants.METER_TO_SECONDS;
        return seconds > track.DRSSettings.MinimumGapInSecond && seconds < track.DRSSettings.MaximumGapInSecond;
    }

    /// <summary>In metres. Whoever leads the lap has the last of it a lap ahead.</summary>
    private float FindGapAhead(Actor player)
    {
        float place = GetPlaceInLap(player), ahead = float.MaxValue, last = float.MaxValue;
        foreach (Racer racer in _raceMode!.Racers)
        {
            if (racer.Actor is not { } other) continue;
            float distance = GetPlaceInLap(other);
            last = MathF.Min(last, distance);
            if (distance > place) ahead = MathF.Min(ahead, distance);
        }
        return ahead < float.MaxValue ? ahead - place : last + player.RaceLapLength - place;
    }

    private static float GetPlaceInLap(Actor actor) => Maths.Repeat(actor.RacingLineDistance, MathF.Max(1f, actor.RaceLapLength));

    private void OnDRSZoneCrossed(TrackDRSZoneMarker marker, Actor actor)
    {
        if (!ReferenceEquals(actor, Racer.Actor)) return;
        if (marker.Type == DRSZoneMarkerType.Activation) EnableDRSIfAvailable(marker);
        else if (marker.Type == DRSZoneMarkerType.Deactivation) DisableDRS(marker, actor);
    }

    private void EnableDRSIfAvailable(TrackDRSZoneMarker marker)
    {
        if (_drsZonesLeft <= 0 || _lastDrsDetectMarker?.LinkedTrackDRSZones is not { } zones) return;
        _nextDrsZone = null;
        foreach (TrackDRSZone zone in zones)
        {
            if (!ReferenceEquals(zone.activationMarker, marker)) continue;
            _nextDrsZone = zone;
            TriggerDRS();
            return;
        }
    }

    /// <summary>Zones are counted whether anybody listens or not.</summary>
    private void DisableDRS(TrackDRSZoneMarker marker, Actor actor)
    {
        _disableDRSEvent.Alive?.Invoke(actor);
        if (_nextDrsZone is not { } zone || !ReferenceEquals(zone.deactivationMarker, marker)) return;
        _nextDrsZone = null;
        _drsZonesLeft--;
        if (_lastDrsDetectMarker is not null && _drsZonesLeft > 0) _prepareDRSEvent.Alive?.Invoke(actor);
    }

    /// <summary>At once, or as soon as the race has begun and, in a qualifying, the timed lap too.</summary>
    private void TriggerDRS()
    {
        if (CanActivateDrsNow())
        {
            RequestRaiseEnableDrsEvent();
            return;
        }
        if (!_raceMode!.IsRaceStarted) _raceMode.RaceStartedEvent += OnStartedWithDRS;
        if (IsQualifying && !_raceMode.HasCrossedStartingLine) StartLineCrossedEvent += OnLineCrossedWithDRS;
    }

    private void OnStartedWithDRS()
    {
        _raceMode!.RaceStartedEvent -= OnStartedWithDRS;
        RequestRaiseEnableDrsEvent();
    }

    private void OnLineCrossedWithDRS(Racer racer)
    {
        if (!ReferenceEquals(racer, Racer)) return;
        StartLineCrossedEvent -= OnLineCrossedWithDRS;
        _raceMode!.HasCrossedStartingLine = true;
        RequestRaiseEnableDrsEvent();
    }

    private void RequestRaiseEnableDrsEvent()
    {
        // Whoever rolls to the start may have left the zone meanwhile.
        if (_nextDrsZone is not null && CanActivateDrsNow() && Racer.Actor is { } actor) _enableDRSEvent.Alive?.Invoke(actor);
    }
}

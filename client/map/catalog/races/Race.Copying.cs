using Purchase;
using Zorvik.Brenik.Catalogs.MapElement;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Brenik.Catalogs;

public partial class Race
{
    /// <summary>Copies the settings of another race except its ID and type.</summary>
    public virtual void CloneRace(Race source)
    {
        (_position, _isVisible, _overridePosition) = (source._position, source._isVisible, source._overridePosition);
        (_trackId, _playableInCheckpoint, _playableInDerby) = (source._trackId, source._playableInCheckpoint, source._playableInDerby);
        (_cooldownMinutes, _checkpointCount, _markerTimes) = (source._cooldownMinutes, source._checkpointCount, [.. source._markerTimes]);
        (_reverseTrack, _dontLoop, _mode, _lapCount) = (source._reverseTrack, source._dontLoop, source._mode, source._lapCount);
        (_difficultyGaugeBonus, _returnCheckpointIndices) = (source._difficultyGaugeBonus, [.. source._returnCheckpointIndices]);
        if (source._instantReward is { } reward)
        {
            _instantReward = reward is RewardStar ? new RewardStar() : new RewardPool();
            _instantReward.Clone(reward);
        }
        (_scoreMin, _scoreMax, _minScoreRatio, _maxScoreRatio) = (source._scoreMin, source._scoreMax, source._minScoreRatio, source._maxScoreRatio);
        (_minPartUpgradesRequirement, _neededRacesToUnlock) = (source._minPartUpgradesRequirement, [.. source._neededRacesToUnlock]);
        (_introCameraName, _overrideVehicleProfiles) = (source._introCameraName, source._overrideVehicleProfiles);
        (_predifinedModelDescUIDs, _aiSetup) = ([.. source._predifinedModelDescUIDs], source._aiSetup?.Clone());
        (_ipRequirement, _wearRequirement) = (source._ipRequirement, source._wearRequirement);
        _aiControllerTimeScaleAtFullAssistance = source._aiControllerTimeScaleAtFullAssistance;
        (_derbyMinIP, _derbyMaxIP, _suggestedIPOverride) = (source._derbyMinIP, source._derbyMaxIP, source._suggestedIPOverride);
#pragma warning disable CS0618 // Stored data may still contain a RaceDerby.
        (_opponentCount, _playerStartingPosition) = source is RaceDerby derby
            ? (derby.DerbyOpponentCount, derby.DerbyPlayerStartingPosition) : (source._opponentCount, source._playerStartingPosition);
#pragma warning restore CS0618
        _playerSide = source._playerSide;
        if (source._checkpointRaceData is { } checkpoints) _checkpointRaceData = checkpoints.Clone();
        _climateSettings = source._climateSettings?.Clone();
        (_hasSpecialVehicleProfile, _vehicleprofileSettings) = (source._hasSpecialVehicleProfile, source._vehicleprofileSettings);
    }

    public override JSONClass ToJSONString(MapElementCatalog catalog)
    {
        JSONClass json = base.ToJSONString(catalog);
        json[Keys.Track.Value] = JSONNode.Text(_trackId);
        json[Keys.CoolDown.Value] = JSONNode.Text(_cooldownMinutes);
        json[Keys.PlayableInCheckpoint.Value] = JSONNode.Text(_playableInCheckpoint);
        json[Keys.PlayableInDerby.Value] = JSONNode.Text(_playableInDerby);
        json[Keys.Event.Value] = JSONNode.Text(catalog.FindEventFromRace(_uniqueID, excludeDailyEvent: true)?.UniqueID ?? None);
        if (_instantReward is not null) json[Keys.Rewards.Value] = _instantReward.ToJSONString();
        json[Keys.Races.Value] = CatalogTools.LintIntToJSONArray(_neededRacesToUnlock);
        return json;
    }
}

/*
 * Copies one race's settings into another and writes a race as JSON. CloneRace assigns simple
 * values directly but rebuilds lists and clones several nested objects, so that editing the copy
 * leaves the source alone. ToJSONString extends the base element's JSON and asks the catalog which
 * event contains the race. A new field of the race needs its own line in CloneRace to be copied.
 */
using Purchase;
using Zorvik.Brenik.Catalogs.MapElement;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Brenik.Catalogs;

public partial class Race
{
    /// <summary>Copies the settings of another race except its ID and type.</summary>
    public virtual void CloneRace(Race source)
    {
        _position = source._position;
        _isVisible = source._isVisible;
        _overridePosition = source._overridePosition;
        _trackId = source._trackId;
        _playableInCheckpoint = source._playableInCheckpoint;
        _playableInDerby = source._playableInDerby;
        _cooldownMinutes = source._cooldownMinutes;
        _checkpointCount = source._checkpointCount;
        // The spread builds a new list; assigning the reference would let both races edit the same
        // entries. The source list must not be null.
        _markerTimes = [.. source._markerTimes];
        _reverseTrack = source._reverseTrack;
        _dontLoop = source._dontLoop;
        _mode = source._mode;
        _lapCount = source._lapCount;
        _difficultyGaugeBonus = source._difficultyGaugeBonus;
        _returnCheckpointIndices = [.. source._returnCheckpointIndices];
        if (source._instantReward is { } reward)
        {
            // Clone fills an existing object, so one of the matching kind has to be created first.
            // Any reward that isn't a RewardStar is copied into a RewardPool.
            _instantReward = reward is RewardStar ? new RewardStar() : new RewardPool();
            _instantReward.Clone(reward);
        }
        _scoreMin = source._scoreMin;
        _scoreMax = source._scoreMax;
        _minScoreRatio = source._minScoreRatio;
        _maxScoreRatio = source._maxScoreRatio;
        _minPartUpgradesRequirement = source._minPartUpgradesRequirement;
        _neededRacesToUnlock = [.. source._neededRacesToUnlock];
        _introCameraName = source._introCameraName;
        _overrideVehicleProfiles = source._overrideVehicleProfiles;
        _predifinedModelDescUIDs = [.. source._predifinedModelDescUIDs];
        // A source without an AI setup clears the setup here.
        _aiSetup = source._aiSetup?.Clone();
        _ipRequirement = source._ipRequirement;
        _wearRequirement = source._wearRequirement;
        _aiControllerTimeScaleAtFullAssistance = source._aiControllerTimeScaleAtFullAssistance;
        _derbyMinIP = source._derbyMinIP;
        _derbyMaxIP = source._derbyMaxIP;
        _suggestedIPOverride = source._suggestedIPOverride;
#pragma warning disable CS0618 // Stored data may still contain a RaceDerby.
        // Null for any race that isn't a RaceDerby, which makes the next two lines use the
        // ordinary fields. For a RaceDerby its own values win, even 0, because ?? only replaces
        // null.
        var derby = source as RaceDerby;
        _opponentCount = derby?.DerbyOpponentCount ?? source._opponentCount;
        _playerStartingPosition = derby?.DerbyPlayerStartingPosition ?? source._playerStartingPosition;
#pragma warning restore CS0618
        _playerSide = source._playerSide;
        if (source._checkpointRaceData is { } checkpoints)
            _checkpointRaceData = checkpoints.Clone();
        _climateSettings = source._climateSettings?.Clone();
        _hasSpecialVehicleProfile = source._hasSpecialVehicleProfile;
        _vehicleprofileSettings = source._vehicleprofileSettings;
    }

    public override JSONClass ToJSONString(MapElementCatalog catalog)
    {
        JSONClass json = base.ToJSONString(catalog);
        json[Keys.Track.Value] = JSONNode.Text(_trackId);
        json[Keys.CoolDown.Value] = JSONNode.Text(_cooldownMinutes);
        json[Keys.PlayableInCheckpoint.Value] = JSONNode.Text(_playableInCheckpoint);
        json[Keys.PlayableInDerby.Value] = JSONNode.Text(_playableInDerby);
        // Daily events are left out of the search. A race found in no other event gets None as its
        // event ID, so the key is present either way.
        json[Keys.Event.Value] = JSONNode.Text(catalog.FindEventFromRace(_uniqueID, excludeDailyEvent: true)?.UniqueID ?? None);
        // The Rewards key is added here only if the race has an instant reward.
        if (_instantReward is not null)
            json[Keys.Rewards.Value] = _instantReward.ToJSONString();
        json[Keys.Races.Value] = CatalogTools.LintIntToJSONArray(_neededRacesToUnlock);
        return json;
    }
}
